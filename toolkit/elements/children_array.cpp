/*
 * Shows a script the children of an element as an array, without copying them as long as the
 * owner's own list still fits. Each array enters itself in the owner's getArrays() and remembers
 * the owner's insertion count. Reads go through findChildren(), which hands out the owner's list
 * or falls back to a copy in items(); writes call copy() first. Once copied, an array never goes
 * back to the owner's list, but names are still looked up there until the array leaves its owner.
 */
#include "toolkit/elements/children_array.h"

#include "toolkit/properties/childname_properties.h"

namespace Vantix {

ChildrenArray::ChildrenArray(ElementBase& owner)
    : TMemoryHolder("Collection", 'lnth')
    , m_owner(owner)
    , m_place(owner.getArrays().insert(owner.getArrays().end(), this))
    , m_insertions(owner.countInsertions())
{
}

ChildrenArray::~ChildrenArray()
{
    leaveOwner();
}

void ChildrenArray::leaveOwner()
{
    if (m_owner)
        m_owner->getArrays().erase(m_place);
    // Keeps the destructor from erasing m_place a second time after endWithOwner().
    m_owner = nullptr;
}

void ChildrenArray::visitReferences(VxCore::ReferenceVisitor& visitor)
{
    if (m_owner)
        visitor.visitNeighbour(*m_owner.get());
}

int ChildrenArray::getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags)
{
    ChildnameProperties* names = m_owner ? m_owner->getNamedChildren() : nullptr;
    // Names of children come first; the array's own members answer only when no child matches.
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
    // No Error is passed here, since a miss is not a failure yet: LiveArray tries next and reports
    // into the caller's.
    if (names && names->get(*m_owner.get(), id, value, nullptr) == VxCore::kDone)
        return VxCore::kDone;
    return LiveArray::get(id, value, error);
}

void ChildrenArray::toString(String& text)
{
    copy();
    LiveArray::toString(text);
}

int ChildrenArray::getLength(uint32_t& length, Error* error)
{
    const auto* children = findChildren();
    if (!children)
        return LiveArray::getLength(length, error);
    length = static_cast<uint32_t>(children->size());
    return VxCore::kDone;
}

int ChildrenArray::putLength(uint32_t length, Error* error)
{
    copy();
    return LiveArray::putLength(length, error);
}

int ChildrenArray::getByIndex(uint32_t index, Variant& value, Error* error)
{
    const auto* children = findChildren();
    if (!children)
        return LiveArray::getByIndex(index, value, error);
    if (index >= children->size())
        return VxCore::kOutOfRange;
    value = (*children)[index];
    return VxCore::kDone;
}

int ChildrenArray::putByIndex(uint32_t index, const Variant& value, Error* error)
{
    copy();
    return LiveArray::putByIndex(index, value, error);
}

int ChildrenArray::deleteByIndex(uint32_t index, Error* error)
{
    copy();
    return LiveArray::deleteByIndex(index, error);
}

void ChildrenArray::endWithOwner()
{
    // This erases the array's entry from the owner's list, so a loop over getArrays() must not
    // step on from that entry afterwards.
    leaveOwner();
    m_isCopied = true;
    items().clear();
    invalidate();
}

const std::vector<ElementBase*>* ChildrenArray::findChildren()
{
    // A changed insertion count means that the list may hold children which this array must not
    // show, and mayHoldDead() that some may have to be left out.
    if (!m_isCopied && m_owner && !m_owner->mayHoldDead() && m_owner->countInsertions() == m_insertions)
        return &m_owner->getChildren();
    copy();
    return nullptr;
}

void ChildrenArray::copy()
{
    // Only the first call takes children over; later ones just drop the dead. With m_insertions at
    // 3, a child whose insertion is 3 is taken and one with 4 is left out.
    if (!std::exchange(m_isCopied, true) && m_owner)
        for (ElementBase* child : m_owner->getChildren())
            if (child->getInsertion() <= m_insertions)
                items().append(child);
    // Runs backwards because erasing moves the later items down. Values that are not elements
    // stay.
    for (std::size_t i = items().length(); i-- > 0;) {
        const ElementBase* child = elementOf(items()[i]);
        if (child && !child->isAlive())
            items().erase(i);
    }
}

}
