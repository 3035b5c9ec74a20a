#include "standins/host/model/value.h"

#include "standins/host/model/host_error.h"
#include "standins/host/model/type_ids.h"
#include <algorithm>

namespace host {

Descriptor::Descriptor() = default;
Descriptor::Descriptor(const Descriptor&) = default;
Descriptor::Descriptor(Descriptor&&) noexcept = default;
Descriptor::~Descriptor() = default;
Descriptor& Descriptor::operator=(const Descriptor&) = default;
Descriptor& Descriptor::operator=(Descriptor&&) noexcept = default;

Descriptor::Descriptor(std::initializer_list<Entry> entries)
{
    m_entries.reserve(entries.size());
    for (const Entry& entry : entries)
        put(entry.key, entry.value);
}

void Descriptor::put(HostID key, Value value)
{
    auto entry = std::ranges::find(m_entries, key, &Entry::key);
    if (entry != m_entries.end())
        entry->value = std::move(value);
    else
        m_entries.push_back({ key, std::move(value) });
}

void Descriptor::erase(HostID key)
{
    std::erase_if(m_entries, [key](const Entry& entry) { return entry.key == key; });
}

void Descriptor::merge(const Descriptor& other)
{
    for (const Entry& entry : other.m_entries)
        put(entry.key, entry.value);
}

const Value* Descriptor::find(HostID key) const
{
    auto entry = std::ranges::find(m_entries, key, &Entry::key);
    return entry != m_entries.end() ? &entry->value : nullptr;
}

const Value& Descriptor::at(HostID key) const
{
    if (const Value* value = find(key))
        return *value;
    throw Refusal { kNoSuchValue, u"The value " + quoted(key) + u" is missing." };
}

bool operator==(const Descriptor& left, const Descriptor& right)
{
    return left.m_entries == right.m_entries;
}

bool operator==(const List& left, const List& right)
{
    return left.items == right.items;
}

HostID Value::type() const
{
    // In the order of the kinds.
    static constexpr HostID kTypes[] = { 'long', 'comp', 'doub', 'bool', 'TEXT', 'UntF', 'enum', 'type',
        'alis', 'tdta', 'obj ', 'VlLs', 'Objc' };
    static_assert(std::size(kTypes) == std::variant_size_v<ValueKinds>);
    return kTypes[index()];
}

void refuseType()
{
    throw Refusal { kWrongType, u"A value has the wrong type." };
}

void refuseTypeOf(HostID key)
{
    throw Refusal { kWrongType, u"The value " + quoted(key) + u" has the wrong type." };
}

}
