// Containers and what is in them.
#include "toolkit/elements/element_base.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/properties/childname_properties.h"
#include "toolkit/runtime_error.h"
#include <algorithm>

namespace Vantix {

// Up.

ElementBase* ElementBase::getParent() const
{
    ElementBase* parent = m_parent.get();
    return parent && parent->isAlive() ? parent : nullptr;
}

void ElementBase::setParent(ElementBase& parent)
{
    m_parent = &parent;
    m_containerClass = parent.getClassName();
}

ElementBase* ElementBase::getWindow(Ancestors ancestors) const
{
    const ElementBase* top = this;
    while (const ElementBase* parent = top->m_parent.get()) {
        if (ancestors == Ancestors::Alive && !parent->isAlive())
            return nullptr;
        top = parent;
    }
    return top->has(kIsWindow) ? const_cast<ElementBase*>(top) : nullptr;
}

// Children come and go.

namespace {

// Resource texts cannot nest them deeper either: each level takes room on the stack.
void requireRoomIn(const ElementBase& container)
{
    constexpr int kDeepest = 100;
    int depth = 0;
    for (const ElementBase* each = &container; each; each = each->getParent())
        if (++depth > kDeepest)
            throw RuntimeError(VxCore::kFailed, ": nested too deeply");
}

}

Ref<ElementBase> ElementBase::createChild(const String& type, const BasicArray& arguments)
{
    requireRoomIn(*this);
    const ElementRegistry& registry = ElementRegistry::get();
    ElementBase* prototype = registry.findType(type, getClassName());
    if (!prototype)
        prototype = registry.findType(type, "*");
    if (!prototype)
        throw RuntimeError(kUnknownType, type);

    Ref<ElementBase> child = prototype->newInstance(*this, type, arguments);
    ElementMessage message(kVnMsgCreateElement, child.get());
    if (auto* listener = registry.findListener(type, getClassName(), child->getClassName()))
        listener->notify(nullptr, message);
    return child;
}

bool ElementBase::isTypeRegisteredAnywhere(const String& type) const
{
    return isTypeRegistered(type, has(kHoldsItems) ? getClassName() : "*");
}

// Windows are children of their prototype, but belong to the script that made them.
void ElementBase::insertChild(ElementBase& child, int index)
{
    const bool isInside = index >= 0 && static_cast<std::size_t>(index) < m_children.size();
    m_children.insert(isInside ? m_children.begin() + index : m_children.end(), &child);
    child.m_holder = this;
    child.m_insertion = ++m_insertions;
    if (!child.has(kIsWindow))
        child.addRef();
}

void ElementBase::removeChild(ElementBase& child)
{
    const Ref<ElementBase> keep(&child);
    removeNamedChild(child);
    if (ElementBase* window = getWindow(Ancestors::Any))
        window->elementRemoved(child);
    letGoOf(child);
}

void ElementBase::elementRemoved(ElementBase&) { }

void ElementBase::letGoOf(ElementBase& child)
{
    // Long lists are emptied from their end.
    const auto found = std::find(m_children.rbegin(), m_children.rend(), &child);
    const bool isHeld = found != m_children.rend() && !child.has(kIsWindow);
    if (found != m_children.rend())
        m_children.erase(std::next(found).base());
    child.m_parent = nullptr;
    child.m_holder = nullptr;
    child.invalidate();
    if (isHeld)
        child.release();
}

bool ElementBase::containsElement(const ElementBase& element) const
{
    const ElementBase* around = element.m_holder.get();
    while (around && around != this)
        around = around->m_holder.get();
    return around;
}

void ElementBase::addNamedChild(const String& name, ElementBase& child)
{
    if (m_namedChildren)
        m_namedChildren->add(name, child);
}

void ElementBase::removeNamedChild(const ElementBase& child)
{
    if (m_namedChildren)
        m_namedChildren->remove(child);
}

// States of all children.

void ElementBase::disableForNow()
{
    const bool wasEnabled = readProperty(kVnProperty_Enabled).toBoolean();
    if (wasEnabled)
        writeProperty(kVnProperty_Enabled, false);
    m_wasEnabled = wasEnabled || m_wasEnabled.value_or(false);
}

void ElementBase::enableAgain()
{
    if (std::exchange(m_wasEnabled, std::nullopt).value_or(false))
        writeProperty(kVnProperty_Enabled, true);
}

// Whatever loses the keyboard has its handlers called, and these may turn back what is just being done to the
// container. That counts then, also for the children that have not had their turn yet.

void ElementBase::setChildrenEnabled(bool isEnabled)
{
    storeProperty(kVnProperty_Enabled, isEnabled);
    // A window asks its handlers first, so it is disabled after they have enabled it.
    refreshPropertyFromWidget(kVnProperty_Enabled);
    if (readProperty(kVnProperty_Enabled).toBoolean() == isEnabled)
        isEnabled ? enableChildren() : disableChildren();
}

void ElementBase::disableChildren()
{
    if (std::exchange(m_hasDisabledChildren, true))
        return;
    for (const Ref<ElementBase>& child : copyOfChildren()) {
        child->disableForNow();
        if (!m_hasDisabledChildren)
            return child->enableAgain();
    }
}

void ElementBase::enableChildren()
{
    if (!std::exchange(m_hasDisabledChildren, false))
        return;
    for (const Ref<ElementBase>& child : copyOfChildren()) {
        child->enableAgain();
        if (m_hasDisabledChildren)
            return;
    }
}

void ElementBase::hideChildren()
{
    if (std::exchange(m_hasHiddenChildren, true))
        return;
    for (const Ref<ElementBase>& child : copyOfChildren()) {
        const bool wasVisible = child->readProperty(kVnProperty_Visible).toBoolean();
        if (wasVisible)
            child->callMethod(kVnProperty_Hide);
        child->m_wasVisible = wasVisible || child->m_wasVisible.value_or(false);
        if (!m_hasHiddenChildren)
            return child->showAgain();
    }
}

void ElementBase::showChildren()
{
    if (!std::exchange(m_hasHiddenChildren, false))
        return;
    for (const Ref<ElementBase>& child : copyOfChildren()) {
        child->showAgain();
        if (m_hasHiddenChildren)
            return;
    }
}

void ElementBase::showAgain()
{
    if (std::exchange(m_wasVisible, std::nullopt).value_or(false))
        callMethod(kVnProperty_Show);
}

void ElementBase::resendLocations()
{
    for (const Ref<ElementBase>& child : copyOfChildren()) {
        child->resendPropertyToView(kVnProperty_Location);
        if (child->isContainer())
            child->resendLocations();
    }
}

namespace {

void spread(ElementBase& container, uint32_t id, void (UIWidget::*tell)(bool), bool isLTR)
{
    for (const Ref<ElementBase>& child : container.copyOfChildren()) {
        if (!child->getPropertyValue(id).isMissing())
            continue;
        if (UIWidget* widget = child->getValidWidget())
            (widget->*tell)(isLTR);
        if (child->isContainer())
            spread(*child, id, tell, isLTR);
    }
}

}

void ElementBase::spreadDirection(uint32_t id)
{
    Variant direction = getPropertyValue(id);
    if (direction.isMissing())
        direction = getInheritedValue(id, nullptr);
    const auto tell = id == 'tdir' ? &UIWidget::setTextDirection : &UIWidget::setLayoutDirection;
    spread(*this, id, tell, direction.toInteger() == 0);
}

}
