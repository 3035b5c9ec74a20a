/*
 * Answers for an object's members by name and by id, and adds or removes members of this one
 * object. A lookup asks its sources in turn, and the first that knows the member decides. In
 * m_extras, which may be null, the rows of properties and the entries of values belong together by
 * index, so a change to one list needs the same change at the same place in the other.
 */
#include "standins/engine/live_object.h"

#include "standins/engine/live/live_object_extras.h"
#include <utility>

namespace VxCore {

// Names and ids. The object's own table goes first, then the components from the last one on, then what was
// added to this one object.

int LiveObject::getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags)
{
    auto answer = [&](const LivePropertyManager& manager) {
        const auto* member = manager.findByName(name, flags);
        if (member) {
            id = member->id;
            kind = member->kind();
        }
        return member != nullptr;
    };
    if (getPropertyManager() && answer(*getPropertyManager()))
        return kDone;
    if (m_extras) {
        auto& components = m_extras->components;
        for (auto component = components.rbegin(); component != components.rend(); ++component)
            if ((*component)->getIDForName(name, id, kind, flags) == kDone)
                return kDone;
        if (answer(m_extras->properties))
            return kDone;
    }
    id = 0;
    kind = kUnknownMemberKind;
    return kUnknownMember;
}

int LiveObject::getNameForID(uint32_t id, String& name, uint32_t flags) const
{
    auto answer = [&](const LivePropertyManager& manager) {
        const auto* member = manager.findByID(id);
        if (!member || member->name.isEmpty())
            return false;
        name = member->name;
        return true;
    };
    if (getPropertyManager() && answer(*getPropertyManager()))
        return kDone;
    // The component in charge of the id has the last word: when it has no name for it, m_extras is
    // not asked.
    if (const LiveComponent* component = lookupComponent(id))
        return component->getNameForID(id, name, flags);
    return m_extras && answer(m_extras->properties) ? kDone : kUnknownMember;
}

uint32_t LiveObject::getType(uint32_t id) const
{
    const auto* member = getPropertyManager() ? getPropertyManager()->findByID(id) : nullptr;
    if (member)
        return member->kind();
    if (const LiveComponent* component = lookupComponent(id))
        return component->getType(id);
    member = m_extras ? m_extras->properties.findByID(id) : nullptr;
    return member ? member->kind() : kUnknownMemberKind;
}

int LiveObject::getClassInfo(uint32_t id, String& signature) const
{
    const auto* member = getPropertyManager() ? getPropertyManager()->findByID(id) : nullptr;
    if (!member) {
        if (const LiveComponent* component = lookupComponent(id))
            return component->getServiceInfo(id, signature);
        member = m_extras ? m_extras->properties.findByID(id) : nullptr;
    }
    if (!member)
        return kUnknownMember;
    signature = member->signature;
    return kDone;
}

int LiveObject::enumerate(SimpleArray<uint32_t>& ids, uint32_t flags)
{
    if (getPropertyManager())
        getPropertyManager()->list(ids, flags);
    // An error ends the listing, and ids keeps what was added up to then.
    for (LiveComponent* component : getComponents())
        if (int code = component->enumerate(ids, flags))
            return code;
    if (m_extras)
        m_extras->properties.list(ids, flags);
    return kDone;
}

// Properties added to this one object.

int LiveObject::createProperty(const String& name, const Variant& value, uint32_t flags)
{
    uint32_t id = 0;
    uint32_t kind = 0;
    // A known name is only written to, and its flags stay as they are. A new one gets the next id
    // first.
    if (getIDForName(name, id, kind, kJavaScriptNames) != kDone) {
        id = getNextID();
        if (int code = defineIDForName(name, id, flags))
            return code;
    }
    return put(id, value, nullptr);
}

int LiveObject::createIDForName(const String& name, uint32_t& id, uint32_t flags)
{
    uint32_t kind = 0;
    int code = getIDForName(name, id, kind, kJavaScriptNames);
    if (code != kUnknownMember)
        return code;
    if (!m_takesNewProperties)
        return kReadOnly;
    id = getNextID();
    return defineIDForName(name, id, flags);
}

int LiveObject::defineIDForName(const String& name, uint32_t id, uint32_t flags)
{
    if (name.isEmpty())
        return kBadArgument;
    // A property made without a kind can be read and written.
    if ((flags & 0x7) == 0)
        flags |= kReadWriteProperty;
    LivePropertyManager& names = extras().properties;
    // No name is without its value, also when memory ends here.
    m_extras->values.resize(names.getMembers().size() + 1);
    names.registerProperty(name, id, flags);
    // registerProperty adds a row for a new name but replaces the row of a known one. With two
    // rows the values first grow to three; a new name makes three rows and nothing changes here,
    // while a known one leaves two and the spare value goes.
    m_extras->values.resize(names.getMembers().size());
    return kDone;
}

int LiveObject::deleteID(uint32_t id)
{
    // Finds only what was added to this object. Ids of its table or of a component get
    // kUnknownMember.
    if (!m_extras || !m_extras->findValue(id))
        return kUnknownMember;
    // The end of a removed value may drop the last other reference to this object, which the loop
    // still uses.
    const Ref<LiveObject> keep(this);
    // Several names may have the same id, so this goes on until no value has it. The pointer is
    // looked up anew each time, since erasing moves the entries.
    while (Variant* value = m_extras->findValue(id)) {
        auto index = value - m_extras->values.data();
        // Goes last: it may hold an object whose end comes back here.
        const Variant removed = std::move(*value);
        m_extras->values.erase(m_extras->values.begin() + index);
        m_extras->properties.unregisterAt(static_cast<std::size_t>(index));
    }
    return kDone;
}

void LiveObject::deleteDynamicProperties()
{
    if (!m_extras)
        return;
    // The old values die at the end of the method, when both lists are already empty, so that code
    // run by their end finds nothing half removed.
    std::vector<Variant> removed = std::exchange(m_extras->values, {});
    m_extras->properties = LivePropertyManager();
}

}
