/*
 * Keeps the properties of an element and puts the rules of its class in front of them. Reading
 * asks the reader of a rule first and then the kept properties; writing goes to the writer of a
 * rule or, without one, to merge, which checks types. Changes to kept properties go through keep
 * or drop, which note the former value in the change log, if there is one, before they touch
 * anything.
 */
#include "standins/host/model/element.h"

#include "standins/host/model/host_error.h"
#include "standins/host/model/type_ids.h"
#include <algorithm>

namespace host {

const Element::Rule* Element::ruleFor(HostID key) const
{
    // The pointer outlives the span, so rules has to return a view of lasting data, such as a
    // static table. Of two rules with one key, the first counts.
    const auto all = rules();
    const auto rule = std::ranges::find(all, key, &Rule::key);
    return rule != all.end() ? &*rule : nullptr;
}

void Element::rememberProperty(HostID key)
{
    if (!m_changes)
        return;
    const Value* before = m_properties.find(key);
    // The change swaps the stored value with the one it holds, so the same change can undo and
    // redo. If a side went from 504 to 252, the first run puts back 504 and holds 252, the next
    // does the reverse. No value means that the property was absent.
    m_changes->add({ [this, key, other = before ? std::optional(*before) : std::nullopt]() mutable {
                        const Value* now = m_properties.find(key);
                        auto replaced = now ? std::optional(*now) : std::nullopt;
                        if (other)
                            m_properties.put(key, *std::move(other));
                        else
                            m_properties.erase(key);
                        other = std::move(replaced);
                    },
        { this, key }, true, weak_from_this() });
}

void Element::keep(HostID key, Value value)
{
    rememberProperty(key);
    m_properties.put(key, std::move(value));
}

void Element::drop(HostID key)
{
    if (!m_properties.has(key))
        return;
    rememberProperty(key);
    m_properties.erase(key);
}

void Element::keepAll(const Descriptor& properties)
{
    for (const Entry& entry : properties.entries())
        keep(entry.key, entry.value);
}

std::optional<Value> Element::read(HostID key) const
{
    if (const Rule* rule = ruleFor(key); rule && rule->read)
        return rule->read(*this);
    const Value* value = m_properties.find(key);
    return value ? std::optional(*value) : std::nullopt;
}

Descriptor Element::readAll() const
{
    Descriptor all = m_properties;
    for (const Rule& rule : rules()) {
        if (!rule.read)
            continue;
        if (auto value = rule.read(*this))
            all.put(rule.key, *std::move(value));
    }
    return all;
}

void Element::writeAll(const Descriptor& properties)
{
    for (const Entry& entry : properties.entries())
        write(entry.key, entry.value);
}

void Element::write(HostID key, const Value& sent)
{
    // Some values come in an object of their own name.
    const auto* wrapping = std::get_if<Object>(&sent);
    // An object of class K with a part K stands for that part; other objects are passed on whole.
    const Value* wrapped = wrapping && wrapping->classID == key ? wrapping->descriptor.find(key) : nullptr;
    const Value& value = wrapped ? *wrapped : sent;
    const Rule* rule = ruleFor(key);
    if (rule && rule->write)
        rule->write(*this, value);
    else
        merge(key, value);
}

namespace {

// Of a choice, the type says what can be chosen.
bool areAlike(const Value& value, const Value& other)
{
    // The index is compared first, as std::get would throw if the other value were not a choice.
    const auto* choice = std::get_if<Enumerated>(&value);
    return value.index() == other.index() && (!choice || choice->type == std::get<Enumerated>(other).type);
}

// A color may come in another model, but what is named after its class, such as a group of preferences, keeps
// it.
bool hasOwnClass(HostID key, const Value& value)
{
    const auto* object = std::get_if<Object>(&value);
    return object && object->classID == key;
}

// The editor and its plug-ins read the property as what it was.
void requireAlike(HostID key, const Value* before, const Value& sent)
{
    // A property that is not there yet accepts a value of whatever type.
    if (before && (!areAlike(*before, sent) || (hasOwnClass(key, *before) && !hasOwnClass(key, sent))))
        throw Refusal { kWrongType, u"The property " + quoted(key) + u" has values of another type." };
}

}

void Element::merge(HostID key, const Value& value)
{
    requireAlike(key, m_properties.find(key), value);
    const auto* sent = std::get_if<Object>(&value);
    const auto* before = m_properties.getIf<Object>(key);
    if (!sent || !before || sent->classID != before->classID)
        return keep(key, value);
    // All parts are checked before anything is kept, so a refusal leaves the property as it was.
    for (const Entry& part : sent->descriptor.entries())
        requireAlike(part.key, before->descriptor.find(part.key), part.value);
    // Merged in a copy, because keep still has to note the former value for undo.
    Object merged = *before;
    merged.descriptor.merge(sent->descriptor);
    keep(key, std::move(merged));
}

}
