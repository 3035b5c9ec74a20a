/*
 * Holds rows of names, ids and flags for a set of members and finds them by name or id. m_keys
 * repeats the id and the name's hash of each row of m_members at the same index, so a search runs
 * over small entries and looks at a row only when its key matches. Adding, replacing and removing
 * keep both lists in step, and a row keeps its index until an earlier one is removed.
 */
#include "standins/engine/live_property_manager.h"
#include <algorithm>
#include <utility>

namespace VxCore {

namespace {

uint32_t hashOf(std::u16string_view name)
{
    // Cut to 32 bits, so different names may share a hash, and findByName compares the names too.
    return static_cast<uint32_t>(std::hash<std::u16string_view>()(name));
}

// A row without naming forms is known in all of them.
bool isNamedIn(uint32_t memberFlags, uint32_t flags)
{
    uint32_t forms = memberFlags & kNamingMask;
    return forms == 0 || (flags & kNamingMask) == 0 || (forms & flags & kNamingMask);
}

}

LivePropertyManager::LivePropertyManager(const LivePropertyInfo* table)
{
    // The table ends with a row whose name is null.
    for (; table->name; ++table)
        append({ table->name, static_cast<uint32_t>(table->id), table->flags, table->signature });
}

void LivePropertyManager::append(Member member)
{
    // Both lists have room, or neither gets longer.
    if (m_keys.size() == m_keys.capacity())
        m_keys.reserve(2 * m_keys.size() + 1);
    const Key key { member.id, hashOf(member.name) };
    m_members.push_back(std::move(member));
    m_keys.push_back(key);
}

void LivePropertyManager::registerProperty(
    const String& name, uint32_t id, uint32_t flags, const String& signature)
{
    Member member { name, id, flags, signature };
    const Member* known = findByName(name, flags);
    if (!known)
        return append(std::move(member));
    // Replaced in place, because LiveObject keeps its values by the same index. The hash stays
    // right, since the name is the same.
    auto index = static_cast<std::size_t>(known - m_members.data());
    m_keys[index].id = id;
    m_members[index] = std::move(member);
}

void LivePropertyManager::unregisterAt(std::size_t index)
{
    auto position = static_cast<std::ptrdiff_t>(index);
    m_keys.erase(m_keys.begin() + position);
    m_members.erase(m_members.begin() + position);
}

const LivePropertyManager::Member* LivePropertyManager::findByName(const String& name, uint32_t flags) const
{
    if (name.isEmpty())
        return nullptr;
    uint32_t hash = hashOf(name);
    for (std::size_t i = 0; i < m_keys.size(); ++i)
        if (m_keys[i].hash == hash && m_members[i].name == name && isNamedIn(m_members[i].flags, flags))
            return &m_members[i];
    return nullptr;
}

const LivePropertyManager::Member* LivePropertyManager::findByID(uint32_t id) const
{
    const Member* found = nullptr;
    for (std::size_t i = 0; i < m_keys.size(); ++i) {
        if (m_keys[i].id != id)
            continue;
        if (!(m_members[i].flags & kSecondName))
            return &m_members[i];
        // A second name answers only if no other row has this id as its first. With rows (7,
        // second) and (7, first) the later one is found.
        if (!found)
            found = &m_members[i];
    }
    return found;
}

namespace {

bool isListed(const LivePropertyManager::Member& member, uint32_t flags)
{
    if (member.name.isEmpty() || !isNamedIn(member.flags, flags))
        return false;
    if ((member.flags & (kNotEnumerated | kSecondName)) && !(flags & kListHidden))
        return false;
    ListingFlags wanted = member.kind() == kMethod ? kListMethods
        : member.kind() == kReadOnlyProperty       ? kListReadOnly
                                                   : kListReadWrite;
    // Without one of the three kinds in flags, all of them are listed.
    bool listsAll = !(flags & (kListMethods | kListReadOnly | kListReadWrite));
    return listsAll || (flags & wanted);
}

}

void LivePropertyManager::list(SimpleArray<uint32_t>& ids, uint32_t flags) const
{
    // Ids that are already in the list, also from an earlier call, are not added again.
    for (const Member& member : m_members)
        if (isListed(member, flags) && std::find(ids.begin(), ids.end(), member.id) == ids.end())
            ids.push_back(member.id);
}

}
