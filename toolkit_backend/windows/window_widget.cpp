/*
 * Ties an element to its framework window: makes the window or takes over one, passes geometry and
 * state between the two, and turns what happens to the window into events for the script. What the
 * script sets goes straight to the window; a move or resize comes in as a message to handleValue,
 * which updates the properties before it tells the handlers. Activation, the keyboard and keys are
 * handed on by the window itself. A handler may close the window or destroy the widget, so guards
 * are tested where work goes on after one.
 */
#include "toolkit_backend/windows/window_widget.h"

#include "framework/core/messages/message.h"
#include "framework/core/process/input_turn.h"
#include "framework/core/values/framework_ids.h"
#include "framework/drawing/draw_tools.h"
#include "framework/platform/keyboard_message.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/window_button.h"
#include "standins/windows/painting.h"
#include "standins/windows/window.h"
#include "toolkit/elements/element_log.h"
#include "toolkit/elements/windows/window_element.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/factory.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/event_dispatcher.h"
#include "toolkit_backend/vantix_for_zalmo.h"
#include "toolkit_backend/windows/toolkit_windows.h"
#include "toolkit_backend/windows/window_stack.h"
#include <algorithm>

namespace Vantix {

using namespace Zalmo;

namespace {

// The components go from 0 to 1 here, so this is black text on white.
constexpr FrameworkGState::Theme kTheme { .background = { 1, 1, 1 }, .text = { 0, 0, 0 } };

// The user may have changed the theme since the last window.
void registerBackgroundTheme()
{
    // The framework counts colors up to 255 and the theme up to 1: a red of 240 is registered as
    // about 0.94.
    const CColor face = CDrawTools::instance(true)->getColor(kColor_Face);
    VantixForZalmo::get().registerTheme("brush", "appDialogBackground",
        Array { face.red() / 255.0, face.green() / 255.0, face.blue() / 255.0 });
}

}

// Life.

ZalmoWindowWidget::ZalmoWindowWidget(ElementBase& element)
    : FrameworkWidget(element, "Vantix/ObjIDs/Window", element.getElementType(), kTheme)
    , UIWidgetWindowInterface(static_cast<WindowElementBase&>(element))
    , m_closeKey(parseShortcutKey(element.getCreationProperty("closeOnKey").isUndefined()
              ? String()
              : element.getCreationProperty("closeOnKey").toString()))
{
    // The window takes the scale that was read last, so it has to be read before.
    getInterfaceScale();
    registerBackgroundTheme();
    CWindow* window = makeWindow();
    // The destructor does not run for an object whose constructor throws, so the window has to be
    // let go of here before the failure goes on.
    try {
        take(*window);
        window->start();
    } catch (...) {
        letGo();
        throw;
    }
}

// Takes over a window that exists already. The widget owns it from then on: letGo() deletes it
// like one that was made here.
ZalmoWindowWidget::ZalmoWindowWidget(ElementBase& element, CWindow& window)
    : FrameworkWidget(element, "Vantix/ObjIDs/Window", element.getElementType(), kTheme)
    , UIWidgetWindowInterface(static_cast<WindowElementBase&>(element))
    , m_isVantixCreated(false)
{
    registerBackgroundTheme();
    take(window);
    // It has not come up through bringUp(), which otherwise puts a window on the stack.
    if (window.isVisible())
        WindowStack::get().push(window);
}

ZalmoWindowWidget::~ZalmoWindowWidget()
{
    letGo();
}

void ZalmoWindowWidget::invalidate()
{
    letGo();
    UIWidget::invalidate();
}

void ZalmoWindowWidget::take(CWindow& window)
{
    m_window = &window;
    registerSource(window);
}

// May be called again: the destructor, invalidate() and a failing constructor all come here, and
// the second call finds no window. The member is cleared first, so that whatever the window still
// calls while it is deleted finds the widget without one.
void ZalmoWindowWidget::letGo()
{
    CWindow* window = m_window.get();
    m_window = nullptr;
    if (!window)
        return;
    unregisterSource(*window);
    WindowStack::get().remove(*window);
    delete window;
}

bool ZalmoWindowWidget::isDialog() const
{
    return getWindowElement().isDialog();
}

// A creation property that is undefined leaves the usual value. An element of type "window" can
// thus be maximized and minimized unless the script says no, and a palette only if it says yes. A
// dialog can never be minimized, whatever the script wants.
uint32_t ZalmoWindowWidget::readFeatures() const
{
    const ElementBase& element = getElement();
    const auto wants = [&](const char* name, bool isUsual) {
        const Variant value = element.getCreationProperty(name);
        return value.isUndefined() ? isUsual : value.toBoolean();
    };
    const bool isPlainWindow = element.getElementType() == "window";
    const std::pair<uint32_t, bool> features[] = {
        { kWin_CanMove | kWin_CanBullseye | kWin_OpenHidden, true },
        { kWin_CanClose, wants("closeButton", true) },
        { kWin_CanMaximize, wants("maximizeButton", isPlainWindow) },
        { kWin_CanMinimize, !isDialog() && wants("minimizeButton", isPlainWindow) },
        { kWin_CanSize, wants("resizeable", false) },
    };
    uint32_t result = 0;
    for (const auto& [feature, isWanted] : features)
        result |= isWanted ? feature : 0;
    return result;
}

// The caller owns the result, which is not started yet. The dispatcher becomes the supervisor of
// each kind of window.
CWindow* ZalmoWindowWidget::makeWindow()
{
    ZalmoEventDispatcher& dispatcher = *VantixForZalmo::get().getEventDispatcher();
    WindowParameters parameters { .kind = kWin_Document, .features = readFeatures() };
    if (isDialog()) {
        parameters.id = "Vantix/ObjIDs/Dialog";
        return new VantixZalmoDialog(*this, dispatcher, parameters);
    }
    if (getElement().getElementType() == "palette") {
        parameters.id = "Vantix/ObjIDs/Palette";
        return new VantixZalmoPalette(*this, dispatcher, parameters);
    }
    parameters.id = getObjectID();
    return new VantixZalmoWindow(*this, dispatcher, parameters);
}

void* ZalmoWindowWidget::getInterface(UIWidgetInterfaceID id) const
{
    // The interface is another base class and may lie at another address than the widget. The
    // conversion has to happen before the type is lost in void*.
    if (id == kWindow)
        return const_cast<UIWidgetWindowInterface*>(static_cast<const UIWidgetWindowInterface*>(this));
    return FrameworkWidget::getInterface(id);
}

// Geometry.

Size ZalmoWindowWidget::getPreferredSize() const
{
    return frameworkInfo().getElementPreferredSize(getElement());
}

VxCore::Rect ZalmoWindowWidget::getBounds() const
{
    return toToolkitRect(m_window->getInnerFrame());
}

void ZalmoWindowWidget::setBounds(const VxCore::Rect& bounds)
{
    m_window->setInnerFrame(toFrameworkRect(bounds));
    // From now on place() only keeps the window on the screen and no longer centers it.
    m_isPlaced = true;
}

Place ZalmoWindowWidget::getLocation() const
{
    const CRect frame = m_window->getInnerFrame();
    return { frame.left, frame.top };
}

void ZalmoWindowWidget::setLocation(Place location)
{
    m_window->moveInnerTo(toFrameworkPoint(location.x, location.y));
    m_isPlaced = true;
    // Both frames have moved together, so both properties are read again before the handlers hear
    // of it.
    getElement().refreshPropertyFromWidget(kVnProperty_FrameLocation);
    getElement().refreshPropertyFromWidget(kVnProperty_Location);
    doNotify("onMove");
}

Size ZalmoWindowWidget::getSize() const
{
    const CPoint size = m_window->getInnerSize();
    return { size.x, size.y };
}

void ZalmoWindowWidget::setSize(Size size)
{
    // A size without an area is ignored, and no event tells of it: 0 by 200 leaves the window as
    // it was.
    if (size.width <= 0 || size.height <= 0)
        return;
    const CPoint inner = toFrameworkPoint(size.width, size.height);
    m_window->setInnerSize(inner.x, inner.y);
    // A window without a place of its own has to be centred.
    if (m_isPlaced)
        getElement().refreshPropertyFromWidget(kVnProperty_FrameLocation);
    getElement().refreshPropertyFromWidget(kVnProperty_FrameSize);
    doNotify("onResize");
}

// The usual limit holds where the script has set none, or something that is no Dimension. For the
// minimum, the window then takes the larger value of each axis: 300 by 50 wanted and 120 by 80
// needed gives 300 by 80.
CPoint ZalmoWindowWidget::getSizeLimit(PropertyID id, CPoint usual) const
{
    const Variant value = getElement().getPropertyValue(id);
    const Dimension* limit = valueAs<Dimension>(value);
    if (!limit)
        return usual;
    const Size size = toDeviceUnits(limit->getSize());
    return toFrameworkPoint(size.width, size.height);
}

VxCore::Rect ZalmoWindowWidget::getFrameBounds() const
{
    return toToolkitRect(m_window->getOuterFrame());
}

// Uses the corner only; the window keeps its size.
void ZalmoWindowWidget::setFrameBounds(const VxCore::Rect& bounds)
{
    const CRect frame = toFrameworkRect(bounds);
    setFrameLocation({ frame.left, frame.top });
}

Place ZalmoWindowWidget::getFrameLocation() const
{
    const CRect frame = m_window->getOuterFrame();
    return { frame.left, frame.top };
}

void ZalmoWindowWidget::setFrameLocation(Place location)
{
    m_window->moveOuterTo(toFrameworkPoint(location.x, location.y));
    m_isPlaced = true;
    doNotify("onMove");
}

// State.

void ZalmoWindowWidget::setActive(bool isActive)
{
    // Activation comes back through activationChanged(), whose handlers may close the window.
    const AliveGuard self(*this);
    // A hidden window is not brought up by this, only by show(). The property is read back at the
    // end all the same.
    if (isActive && m_window->isVisible())
        m_window->bringToFront();
    // Its owner takes over, unless that one waits.
    else if (!isActive && GetActiveWindow() == m_window->getHandle())
        SetActiveWindow(m_window->getOwnerHandle());
    // The system may have refused.
    if (self && m_window)
        getElement().refreshPropertyFromWidget(kVnProperty_Active);
}

// While the window is hidden, the state it is going to open in counts. For a visible one, any
// state but maximized is taken as the question whether it is minimized, so do not ask for the
// normal state here.
bool ZalmoWindowWidget::hasState(int32_t state) const
{
    if (!m_window->isVisible())
        return m_window->getPlacement().state == state;
    return state == kWinState_Maximized ? m_window->isZoomed() : m_window->isCollapsed();
}

// The system would show a hidden window, and the loop of a dialog does not run yet: it opens in that state
// later.
void ZalmoWindowWidget::setState(int32_t state)
{
    if (!m_window->isVisible()) {
        // Read first and written back with another state, so that the rest of the placement stays.
        CWindowPlacement placement = m_window->getPlacement();
        placement.state = state;
        return m_window->setPlacement(placement);
    }
    state == kWinState_Maximized       ? m_window->maximize()
        : state == kWinState_Minimized ? m_window->minimize()
                                       : m_window->restore();
}

void ZalmoWindowWidget::setMaximized(bool isMaximized)
{
    setState(isMaximized ? kWinState_Maximized : kWinState_Normal);
}

void ZalmoWindowWidget::setMinimized(bool isMinimized)
{
    // A dialog that a script waits for would be gone, together with its owner as well.
    if (isMinimized && (isDialog() || CWindow::findDialogOver(m_window->getHandle())))
        return getElement().refreshPropertyFromWidget(kVnProperty_Minimized);
    setState(isMinimized ? kWinState_Minimized : kWinState_Normal);
}

void ZalmoWindowWidget::setOpacity(double opacity)
{
    if (opacity == m_opacity)
        return;
    m_opacity = opacity;
    const HWND window = m_window->getHandle();
    SetWindowLongW(window, GWL_EXSTYLE, WS_EX_LAYERED);
    // The system wants 0 to 255, and the fraction is cut off: 0.5 gives 127. Values out of range
    // count as the nearest limit, so 1.7 gives 255.
    SetLayeredWindowAttributes(window, 0, static_cast<BYTE>(std::clamp(opacity, 0.0, 1.0) * 255), LWA_ALPHA);
}

void ZalmoWindowWidget::update()
{
    // A copy, since painting may run a draw handler that does away with the widget and its member.
    const AliveGuard<CWindow> window = m_window;
    window->refresh(Paint::Now);
    if (window)
        UpdateWindow(window->getHandle());
}

String ZalmoWindowWidget::getTitle()
{
    return toVxString(m_window->getTitle());
}

void ZalmoWindowWidget::setTitle(const String& title)
{
    m_window->setTitle(toFrameworkString(title));
}

// Null for no widget, for one that is not of the framework and for one whose control is no button.
// The setters below hand that on to the window as it is.
WindowButton* ZalmoWindowWidget::dialogButtonOf(const UIWidget* widget) const
{
    const auto* button = dynamic_cast<const FrameworkWidget*>(widget);
    return button ? dynamic_cast<WindowButton*>(button->getFrameworkView()) : nullptr;
}

void ZalmoWindowWidget::setCancelWidget(const UIWidget* widget)
{
    if (isDialog())
        m_window->setCancelButton(dialogButtonOf(widget));
}

void ZalmoWindowWidget::setDefaultWidget(const UIWidget* widget)
{
    if (isDialog())
        m_window->setDefaultButton(dialogButtonOf(widget));
}

// Events.

void ZalmoWindowWidget::doNotifyWithDetails(const String& event, const BasicArray&)
{
    // Only moves and resizes go on from here; other events end without a message. The window sends
    // these two as its own message, which handleValue() receives and tells the script. What a
    // script does to the window is thus told in the same way as what the user does.
    const FrameworkIDs& ids = frameworkIDs();
    const CObjID id = event == "onMove" ? ids.windowMove : event == "onResize" ? ids.windowResize : CObjID();
    if (id)
        m_window->dispatchValue(CValueMessage(m_window.get(), id, CValueMessage::kChanged));
}

bool ZalmoWindowWidget::handleValue(const CValueMessage& message)
{
    const bool isMove = message.id() == frameworkIDs().windowMove;
    // Anything else is left to others; a move or resize counts as handled from here on, even in a
    // phase that tells nobody.
    if (!isMove && message.id() != frameworkIDs().windowResize)
        return false;
    const uint32_t phase = message.value();
    // Relies on the order of the constants: those from kChanged to kTextChanged end a change,
    // while kTracked is a step on the way.
    const bool isOver = phase >= CValueMessage::kChanged && phase <= CValueMessage::kTextChanged;
    if (!isOver && phase != CValueMessage::kTracked)
        return true;
    // Once set it stays. bringUp() then leaves a palette where the user has put it.
    m_isPlacedByUser |= isMove && m_window->isInSizeMoveLoop();

    ElementBase& element = getElement();
    // Whether the inner frame has changed decides about the events; the answer for the outer frame
    // is not needed.
    const bool hasChanged =
        element.updatePropertyFromWidget(isMove ? kVnProperty_Location : kVnProperty_Size);
    element.updatePropertyFromWidget(isMove ? kVnProperty_FrameLocation : kVnProperty_FrameSize);
    // Maximizing, minimizing and restoring change the size, so the two states are read again with
    // it.
    if (!isMove && hasChanged) {
        element.refreshPropertyFromWidget(kVnProperty_Maximized);
        element.refreshPropertyFromWidget(kVnProperty_Minimized);
    }
    // The end is told even if nothing is new, a step only if something is: the same place tracked
    // twice gives one "onMoving", and "onMove" at the end. It comes last, as the handler may do
    // away with the widget.
    if (isOver)
        uiElementNotifyEvent(isMove ? "onMove" : "onResize");
    else if (hasChanged)
        uiElementNotifyEvent(isMove ? "onMoving" : "onResizing");
    return true;
}

// Called after the framework has done its own part. When the user leaves, the active element stays
// what it is.
void ZalmoWindowWidget::activationChanged(bool isActive)
{
    // The element gives the keyboard back to the one that it takes for active. The user may be on the way to
    // another.
    if (const FrameworkWidget* chosen = isActive ? findWidget(m_window->getChosenTarget()) : nullptr)
        getElement().setActiveElement(&chosen->getElement());
    logFrameworkEvent(getElement(), isActive ? "Vantix/Cmnds/Activate" : "Vantix/Cmnds/Deactivate");
    getElement().notifyWindowActivation(isActive);
}

// A control keeps the keyboard while the user is in another window, and hears nothing of that.
void ZalmoWindowWidget::keyboardMoved(FrameworkWidget& control, bool hasKeyboard)
{
    // The handler of a control may disable it while it is busy. Told of its return, it would do so for ever.
    const bool isLeft = !m_window->isEnabled() || GetActiveWindow() != m_window->getHandle()
        || m_toldHolder.get() == &control;
    const AliveGuard<FrameworkWidget> holder = m_keyboardHolder;
    // Nothing to tell when the control that gets the keyboard holds it already, when one loses it
    // that does not hold it, or when the loss is only apparent: the window is disabled or not
    // active, or the control's own "onActivate" still runs.
    if (hasKeyboard ? holder.get() == &control : holder.get() != &control || isLeft)
        return;
    const AliveGuard self(*this);
    // Set before the handlers run, because one that moves the keyboard comes in here again and has
    // to find the new holder. On the way from A to B, A hears "onDeactivate" first and B
    // "onActivate" after it.
    m_keyboardHolder = hasKeyboard ? &control : nullptr;
    if (holder)
        holder->uiElementNotifyEvent("onDeactivate");
    // Unless the handler has moved it on.
    if (!hasKeyboard || !self || m_keyboardHolder.get() != &control)
        return;
    // These calls nest when the handler of A gives the keyboard to B, so the former control is
    // kept and put back, not just cleared.
    const AliveGuard<FrameworkWidget> outer = std::exchange(m_toldHolder, &control);
    control.uiElementNotifyEvent("onActivate");
    if (!self)
        return;
    // Put back before the check below: while the control still counts as being told, the call
    // there would take the loss for an apparent one and return.
    m_toldHolder = outer;
    // It may have stayed disabled, or be gone together with the window.
    if (m_window && m_keyboardHolder.get() == &control && control.isValid() && !control.getActive())
        keyboardMoved(control, false);
}

// A visible palette that shows progress also hears keys while the keyboard is in another window.
// They are then told to the widget of the control that has it, not to the palette's. Without such
// a widget the answer is false, and the window goes on with the key.
bool ZalmoWindowWidget::tellKey(const CKeyboardMessage& message)
{
    const bool isForLeft = !m_window->isInTargetChain() && m_window->isVisible() && m_window->showsProgress();
    FrameworkWidget* widget = isForLeft ? findWidget(CMessenger::getCurrentTarget()) : this;
    return widget && widget->notifyKey(message);
}

bool ZalmoWindowWidget::pressShortcut(const CKeyboardMessage& message)
{
    // Letters typed in a list look for an item, and not for a button.
    const ElementBase* active = getElement().getActiveElement();
    const bool isTyped = message.id() == frameworkIDs().keyChar && message.keyStroke().isPrintable();
    if (isTyped && active && active->has(kHoldsItems))
        return false;
    // It may click a button.
    const InputTurn::Listener listener;
    // A key without a valid code does not reach the element. After false the framework's own
    // answer gets its turn, and then closeForKey().
    const KeyState key = shortcutOf(message);
    return key.hasValidCode() && getElement().handleShortcutKey(key);
}

// Escape closes a dialog; other windows have only the key from "closeOnKey", and a key code of 0
// means that there is none. Repeats are rejected for that key, or holding it down would ask the
// script again and again.
bool ZalmoWindowWidget::closeForKey(const CKeyboardMessage& message)
{
    const bool isCloseKey = isDialog() ? message.isEscapeChar()
                                       : m_closeKey.keyCode
            && message.isKeyDownWith(m_closeKey.keyCode, m_closeKey.modifiers, Repeats::Reject);
    if (isCloseKey)
        close();
    // Worked out before close(), whose handlers may have destroyed the widget. The key counts as
    // used even if the script has refused.
    return isCloseKey;
}

}
