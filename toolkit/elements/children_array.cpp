#include "toolkit/elements/children_array.h"

#include "toolkit/properties/childname_properties.h"

namespace Vantix {

ChildrenArray::ChildrenArray(ElementBase& owner)
    : LiveArray("Collection", 'lnth')
    , m_owner(owner)
{
    owner.getBroadcaster().addListener(*this, VxCore::kObjectInvalidated);
    for (ElementBase* child : owner.getChildren())
        items().append(child);
}

int ChildrenArray::getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags)
{
    ChildnameProperties* names = m_owner ? m_owner->getNamedChildren() : nullptr;
    if (names && names->getIDForName(name, id, kind, flags) == VxCore::kDone)
        return VxCore::kDone;
    return LiveArray::getIDForName(name, id, kind, flags);
}

int ChildrenArray::getNameForID(uint32_t id, String& name, uint32_t flags) const
{
    const ChildnameProperties* names = m_owner ? m_owner->getNamedChildren() : nullptr;
    if (names && names->getNameForID(id, name, flags) == VxCore::kDone)
        return VxCore::kDone;
    return LiveArray::getNameForID(id, name, flags);
}

uint32_t ChildrenArray::getType(uint32_t) const
{
    return VxCore::kReadOnlyProperty;
}

int ChildrenArray::get(uint32_t id, Variant& value, Error* error)
{
    ChildnameProperties* names = m_owner ? m_owner->getNamedChildren() : nullptr;
    if (names && names->get(*m_owner.get(), id, value, nullptr) == VxCore::kDone)
        return VxCore::kDone;
    return LiveArray::get(id, value, error);
}

int ChildrenArray::getLength(uint32_t& length, Error* error)
{
    dropDead();
    return LiveArray::getLength(length, error);
}

int ChildrenArray::getByIndex(uint32_t index, Variant& value, Error* error)
{
    dropDead();
    return LiveArray::getByIndex(index, value, error);
}

bool ChildrenArray::notify(VxCore::Broadcaster*, VxCore::Message&)
{
    items().clear();
    invalidate();
    return true;
}

void ChildrenArray::dropDead()
{
    for (std::size_t i = items().length(); i-- > 0;) {
        const ElementBase* child = elementOf(items()[i]);
        if (child && !child->isAlive())
            items().erase(i);
    }
}

}
