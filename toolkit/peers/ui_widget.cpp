/*
 * Passes what is asked of an element's widget on to its delegate, and passes reports from the
 * widget back to the element. Without a delegate a method falls back on the widget's own state or
 * on the element, or throws kNotAvailable through backEnd. Location and size collect in a cache
 * shared by the setters and getters, and reach the control only when both are known. Key events go
 * down to the delegate first and then up through the containers.
 */
#include "toolkit/peers/ui_widget.h"

#include "toolkit/events/key_state.h"
#include "toolkit/peers/factory.h"
#include "toolkit/peers/ui_widget_gstate.h"
#include "toolkit/runtime_error.h"

namespace Vantix {

UIWidget::UIWidget(ElementBase& element)
    : m_element(element)
{
}

UIWidget::~UIWidget()
{
    // The delegate's destructor clears m_delegate here through its m_boss, so this must happen
    // while the boss still exists. A delegate that is deleted first clears the pointer the same
    // way, and the boss does not delete it again.
    delete m_delegate;
    if (m_boss)
        m_boss->m_delegate = nullptr;
}

UIWidget& UIWidget::backEnd() const
{
    if (!m_delegate)
        throw RuntimeError(VxCore::kNotAvailable);
    return *m_delegate;
}

// Delegation.

void UIWidget::becomeDelegate(UIWidget& boss)
{
    // Before the boss forwards to this widget.
    UIWidgetGState& bossState = boss.getGState();
    m_boss = &boss;
    boss.m_delegate = this;
    if (m_element.hasValidWidget())
        m_element.adoptBossWidget(boss);
    // Two widgets without a state of their own both give the shared one from getGState. Linked to
    // itself, it would forward each call to itself without end.
    if (&bossState != &getGState())
        getGState().becomeDelegate(bossState);
}

void UIWidget::attachEventHandlerToBoss()
{
    throw RuntimeError(VxCore::kNotAvailable);
}

void UIWidget::detachEventHandlerFromBoss()
{
    throw RuntimeError(VxCore::kNotAvailable);
}

void UIWidget::invalidate()
{
    if (m_delegate)
        return m_delegate->invalidate();
    m_isValid = false;
}

UIWidgetGState& UIWidget::getGState() const
{
    static DummyWidgetGState shared;
    return m_delegate ? m_delegate->getGState() : shared;
}

// Interfaces.

template <class Interface> Interface& UIWidget::requireInterface(UIWidgetInterfaceID id) const
{
    // The pointer comes as void*, so the cast cannot check it. An override of getInterface must
    // convert to the very interface class that belongs to the id before it returns; with several
    // base classes the address of the whole object may be a different one.
    void* found = getInterface(id);
    if (!found)
        throw RuntimeError(VxCore::kInternalError);
    return *static_cast<Interface*>(found);
}

UIWidgetGraphicsInterface& UIWidget::getGraphicsInterface() const
{
    return requireInterface<UIWidgetGraphicsInterface>(kGraphics);
}

UIWidgetWindowInterface& UIWidget::getWindowInterface() const
{
    return requireInterface<UIWidgetWindowInterface>(kWindow);
}

UIWidgetListInterface& UIWidget::getListInterface() const
{
    return requireInterface<UIWidgetListInterface>(kList);
}

UIWidgetListItemInterface& UIWidget::getListItemInterface() const
{
    return requireInterface<UIWidgetListItemInterface>(kListItem);
}

UIWidgetButtonInterface& UIWidget::getButtonInterface() const
{
    return requireInterface<UIWidgetButtonInterface>(kButton);
}

UIWidgetMoviraPlayerInterface& UIWidget::getMoviraPlayerInterface() const
{
    return requireInterface<UIWidgetMoviraPlayerInterface>(kMoviraPlayer);
}

UIWidgetTabInterface& UIWidget::getTabInterface() const
{
    return requireInterface<UIWidgetTabInterface>(kTab);
}

UIWidgetSelectionInterface& UIWidget::getSelectionInterface() const
{
    return requireInterface<UIWidgetSelectionInterface>(kSelection);
}

UIWidgetDocumentInterface& UIWidget::getDocumentInterface() const
{
    return requireInterface<UIWidgetDocumentInterface>(kDocument);
}

// Geometry.

Size UIWidget::getMaximumSize() const
{
    if (m_delegate)
        return m_delegate->getMaximumSize();
    return toScriptUnits(frameworkInfo().getScreenSize());
}

VxCore::Rect UIWidget::readBounds() const
{
    const VxCore::Rect bounds = getBounds();
    // While only one half is known, the cache holds a value that still waits to be sent. Taking
    // over the control's bounds then would lose it and mark both halves as known.
    if (haveCompleteBounds())
        replaceCompleteBounds(bounds);
    return bounds;
}

Place UIWidget::getLocation() const
{
    if (m_delegate)
        return m_delegate->getLocation();
    const VxCore::Rect bounds = readBounds();
    return { VxCore::toInt32(bounds.left), VxCore::toInt32(bounds.top) };
}

void UIWidget::setLocation(Place location)
{
    if (m_delegate)
        return m_delegate->setLocation(location);
    // The update comes first because it stores the value even when nothing can be sent yet. After
    // setLocation 10, 20 nothing goes out; setSize 100 x 50 then sends one setBounds with 10, 20,
    // 110, 70. A location that is already cached sends nothing.
    if (updateCachedLocation(location) && haveCompleteBounds())
        setBounds(m_bounds);
}

Size UIWidget::getSize() const
{
    if (m_delegate)
        return m_delegate->getSize();
    const VxCore::Rect bounds = readBounds();
    return { VxCore::toInt32(bounds.right - bounds.left), VxCore::toInt32(bounds.bottom - bounds.top) };
}

void UIWidget::setSize(Size size)
{
    if (m_delegate)
        return m_delegate->setSize(size);
    if (updateCachedSize(size) && haveCompleteBounds())
        setBounds(m_bounds);
}

bool UIWidget::updateCachedLocation(Place location)
{
    if ((m_knownBounds & kBoundsOrigin) && m_bounds.left == location.x && m_bounds.top == location.y)
        return false;
    // Right and bottom move first, as they need the old left and top. This keeps the size: 0, 0,
    // 100, 50 moved to 10, 20 becomes 10, 20, 110, 70. It also makes the order of the two setters
    // free, since a size that was stored first moves along with the origin.
    m_bounds.right += location.x - m_bounds.left;
    m_bounds.bottom += location.y - m_bounds.top;
    m_bounds.left = location.x;
    m_bounds.top = location.y;
    m_knownBounds |= kBoundsOrigin;
    return true;
}

bool UIWidget::updateCachedSize(Size size)
{
    if (haveCompleteBounds() && m_bounds.right - m_bounds.left == size.width
        && m_bounds.bottom - m_bounds.top == size.height)
        return false;
    m_bounds.right = m_bounds.left + size.width;
    m_bounds.bottom = m_bounds.top + size.height;
    m_knownBounds |= kBoundsSize;
    return true;
}

void UIWidget::replaceCompleteBounds(const VxCore::Rect& bounds) const
{
    m_bounds = bounds;
    m_knownBounds = kBoundsOrigin | kBoundsSize;
}

// Contents.

void UIWidget::setTitleLayout(LiveObject& layout)
{
    // Without a delegate the layout is ignored, where setTitle would throw.
    if (m_delegate)
        m_delegate->setTitleLayout(layout);
}

void UIWidget::doNotify(const String& event)
{
    if (m_delegate)
        return m_delegate->doNotify(event);
    doNotifyWithDetails(event, {});
}

// Focus.

bool UIWidget::canFocus() const
{
    if (m_delegate)
        return m_delegate->canFocus();
    // The flag is tested first, so an element that takes no focus does not ask the back end, which
    // would throw if there were none.
    return m_element.has(kTakesFocus) && getEnabled() && getVisible();
}

bool UIWidget::passFocusToParent(ElementBase::Direction direction, bool mayLeave)
{
    if (m_delegate)
        return m_delegate->passFocusToParent(direction, mayLeave);
    ElementBase* parent = m_element.getParent();
    return parent && parent->advanceFocus(&m_element, direction, mayLeave);
}

// Reports to the element.

std::vector<ElementBase*> UIWidget::uiElementGetChildren() const
{
    return getElement().getChildren();
}

ElementBase* UIWidget::uiElementGetParent() const
{
    return getElement().getParent();
}

ElementBase* UIWidget::uiElementGetWindow(ElementBase::Ancestors ancestors) const
{
    return getElement().getWindow(ancestors);
}

// The handler may let go of the element, and this widget with it.
template <class Report> int UIWidget::report(Report report)
{
    const Ref<ElementBase> element = &m_element;
    // A count and not a flag, because a handler can cause another report on the same widget;
    // isReporting stays true until the outermost one is back. The reference above keeps the
    // element until the count has been lowered. It is released on return, so the widget may be
    // gone when the caller goes on.
    ++m_reports;
    const int code = report(*element);
    --m_reports;
    return code;
}

int UIWidget::uiElementNotifyEvent(const String& event)
{
    // The delegate does the counting then, which is why isReporting asks it too.
    if (m_delegate)
        return m_delegate->uiElementNotifyEvent(event);
    return report([&](ElementBase& element) { return element.notify(event); });
}

int UIWidget::uiElementNotifyEvent(
    const String& event, const BasicArray& arguments, Variant& result, Error* error)
{
    if (m_delegate)
        return m_delegate->uiElementNotifyEvent(event, arguments, result, error);
    return report(
        [&](ElementBase& element) { return element.notifyWithArgs(event, arguments, result, error); });
}

void UIWidget::uiElementInvalidateProperty(uint32_t id)
{
    getElement().setValueStored(id, false);
}

bool UIWidget::uiElementUpdateProperty(uint32_t id, const Variant& value)
{
    bool hasChanged = false;
    getElement().storePropertyValue(id, value, ElementBase::From::Widget, &hasChanged);
    return hasChanged;
}

bool UIWidget::uiElementUpdatePropertyFromWidget(uint32_t id)
{
    return getElement().updatePropertyFromWidget(id);
}

bool UIWidget::uiElementAdvanceKeyboardFocus(UIWidget* from, ElementBase::Direction direction, bool mayLeave)
{
    return getElement().advanceFocus(from ? &from->getElement() : nullptr, direction, mayLeave);
}

// Events of the window system.

bool UIWidget::dispatchUIEvent(const UIEvent& event, int& result)
{
    // The delegate's dispatch has the first try; handleUIEvent follows only if that did not handle
    // the event.
    return backEnd().dispatchUIEvent(event, result) || handleUIEvent(event, result);
}

KeyState UIWidget::getEventKeyState(const UIEvent& event)
{
    return backEnd().getEventKeyState(event);
}

UIWidget* UIWidget::getParentWidget() const
{
    const ElementBase* parent = m_element.getParent();
    return parent ? parent->getValidWidget() : nullptr;
}

bool UIWidget::handleKeyDownEvent(const UIEvent& event, const KeyState& key)
{
    // A boss hands the key to its delegate. A widget without a delegate goes on to the container's
    // widget, not back to its boss, which would send the key round in a circle. An override that
    // does not want the key calls this to pass it on; at an element without a parent the answer is
    // false.
    UIWidget* next = m_delegate ? m_delegate : getParentWidget();
    return next && next->handleKeyDownEvent(event, key);
}

bool UIWidget::handleKeyUpEvent(const UIEvent& event, const KeyState& key)
{
    UIWidget* next = m_delegate ? m_delegate : getParentWidget();
    return next && next->handleKeyUpEvent(event, key);
}

bool UIWidget::handleInputCharEvent(const UIEvent& event, const KeyState& key)
{
    UIWidget* next = m_delegate ? m_delegate : getParentWidget();
    return next && next->handleInputCharEvent(event, key);
}

}
