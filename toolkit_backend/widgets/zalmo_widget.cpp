/*
 * Ties an element to one pane of the framework and carries calls both ways. A derived widget makes
 * the pane and hands it to setFrameworkControl, which owns it from then on; geometry and state
 * calls go straight to that pane and need it to be there. The other way, controls report the
 * mouse, the focus and changed values, which become events for scripts, and drawCustom lets a
 * script paint. A script may destroy the widget while it runs, so code that follows such a call
 * has to ask a guard before it touches members.
 */
#include "toolkit_backend/widgets/zalmo_widget.h"

#include "framework/core/messages/message.h"
#include "framework/core/process/input_turn.h"
#include "framework/core/process/key_modifiers.h"
#include "framework/core/process/mouse.h"
#include "standins/windows/input.h"
#include "toolkit/events/event_objects.h"
#include "toolkit/graphics/ui_graphics.h"
#include "toolkit/runtime_error.h"
#include "toolkit/script_values.h"
#include "toolkit_backend/conversions.h"
#include "toolkit_backend/keys.h"
#include "toolkit_backend/windows/window_widget.h"
#include <algorithm>
#include <optional>

namespace Vantix {

using namespace Zalmo;

namespace {

constexpr FrameworkGState::Theme kTheme { .background = { 0.3f, 0.3f, 0.3f }, .text = { 1, 1, 1 } };

}

ZalmoWidget::ZalmoWidget(ElementBase& element, const char* objectID)
    : FrameworkWidget(element, objectID, "dialog", kTheme)
{
}

ZalmoWidget::~ZalmoWidget()
{
    // Does nothing more when invalidate() has already deleted the pane.
    setFrameworkControl(nullptr);
}

void ZalmoWidget::invalidate()
{
    setFrameworkControl(nullptr);
    UIWidget::invalidate();
}

// Takes ownership of the pane, and null only removes the old one. Hand over a different pane than
// the present one, because that is deleted here.
void ZalmoWidget::setFrameworkControl(CPane* control)
{
    if (CPane* old = m_control.get()) {
        // Emptied before the delete, so that a call coming back from the dying pane finds no
        // control; notifyMouse and focusChanged test for that.
        m_control = nullptr;
        unregisterSource(*old);
        delete old;
    }
    m_control = control;
    if (control)
        registerSource(*control);
}

CView& ZalmoWidget::getParentView() const
{
    const FrameworkWidget* parent = FrameworkWidget::of(getElement().getParent());
    CView* view = parent ? parent->getContentView() : nullptr;
    // So a parent needs its widget and its content view before its children can be made.
    if (!view)
        throw RuntimeError(VxCore::kInternalError);
    return *view;
}

ViewParameters ZalmoWidget::parametersWith(uint32_t options) const
{
    return { .options = options, .id = getObjectID() };
}

int32_t ZalmoWidget::alignmentOf(const String& justify)
{
    if (justify == "center")
        return kAlign_Center;
    // Any word that is not known means left.
    return justify == "right" ? kAlign_Right : kAlign_Left;
}

// Geometry.

Size ZalmoWidget::getMaximumSize() const
{
    // On a screen of 1920 by 1080 the limit is 15360 by 8640.
    constexpr int kScreens = 8;
    const Size screen = getScreenSize();
    return { kScreens * screen.width, kScreens * screen.height };
}

Size ZalmoWidget::getPreferredSize() const
{
    const CPoint size = m_control->getPreferredSize();
    return clampToHalfScreen({ size.x, size.y });
}

VxCore::Rect ZalmoWidget::getWindowBounds() const
{
    return toToolkitRect(m_control->localToWindow(m_control->getContentRect()));
}

VxCore::Rect ZalmoWidget::getBounds() const
{
    const VxCore::Rect bounds = toToolkitRect(m_control->getFrame());
    // Reading also renews the bounds stored with the widget, which may be behind when the
    // framework has moved the pane.
    replaceCompleteBounds(bounds);
    return bounds;
}

void ZalmoWidget::setBounds(const VxCore::Rect& bounds)
{
    m_control->setFrame(toFrameworkRect(bounds));
    m_control->update();
}

// State.

void ZalmoWidget::setActive(bool isActive)
{
    if (isActive)
        m_control->takeTargetSoon();
    else
        m_control->resignIfTarget(Resign::Ask);
}

bool ZalmoWidget::canBecomeActive() const
{
    const CWindow* window = m_control->getWindow();
    // Without a visible and enabled window the pane's own state says nothing yet, so the answer is
    // yes. Otherwise the pane decides.
    return !window || !window->isVisible() || !window->isEnabled() || m_control->isActiveAndVisible();
}

void ZalmoWidget::setHelpTip(const String& text)
{
    m_helpTip = text == "undefined" ? String() : text;
    // Clears what an earlier call attached, so that a new tip replaces the old one.
    m_control->deleteAttachments();
    if (!m_helpTip.isEmpty())
        m_control->addTip(toFrameworkString(m_helpTip), CView::kTip_Any);
}

// Events.

void ZalmoWidget::doNotifyWithDetails(const String& event, const BasicArray&)
{
    // Sends what the control itself would send, under its own id, so that isChange() accepts the
    // change as if the user had made it. Other events are ignored here.
    if (event == "onClick")
        m_control->dispatchCommand(CCommandMessage(m_control.get(), getObjectID()));
    else if (event == "onChange")
        m_control->dispatchValue(CValueMessage(m_control.get(), getObjectID(), CValueMessage::kChanged));
    else if (event == "onDraw")
        m_control->redraw(Paint::Now);
}

bool ZalmoWidget::handleValue(const CValueMessage& message)
{
    // The order matters: no script is called for a message that is not a change of this control.
    return isChange(message) && uiElementNotifyEvent("") == VxCore::kDone;
}

bool ZalmoWidget::isChange(const CValueMessage& message) const
{
    // Takes the whole run from kChanged to kTextChanged, so this depends on the order of those
    // values.
    const uint32_t change = message.value();
    return message.id() == getObjectID() && change >= CValueMessage::kChanged
        && change <= CValueMessage::kTextChanged;
}

void ZalmoWidget::notifyMouse(MouseState::EventType type, int button)
{
    // It may follow the mouse itself, until the button goes up.
    std::optional<InputTurn::Listener> listener;
    // Only a press needs the listener, which lasts until this method returns and so covers the
    // handler's whole run.
    if (type == MouseState::EventType::MouseDown)
        listener.emplace();
    const CPoint screen = getCursorPosition();
    const CPoint client = m_control ? m_control->screenToLocal(screen) : CPoint();
    const CKeyModifiers keys(Zalmo::KeyState::Now);
    MouseEventNotifier({ .type = type,
                           .button = button,
                           .screenX = screen.x,
                           .screenY = screen.y,
                           .clientX = client.x,
                           .clientY = client.y,
                           .detail = 1,
                           .target = Ref<LiveObject>(&getElement()) },
        toolkitModifiers(keys), toolkitLocks(keys));
}

bool ZalmoWidget::notifyClick()
{
    const AliveGuard self(*this);
    notifyMouse(MouseState::EventType::Click, 0);
    // Scripts hear of a click twice, as an event of the mouse and then as onClick. When the first
    // handler destroys the widget, the second is left out and the click counts as handled.
    return !self || uiElementNotifyEvent("onClick") == VxCore::kDone;
}

void ZalmoWidget::focusChanged(bool hasFocus)
{
    // Scripts give the keyboard back to a field that holds something wrong, and so does a window that comes
    // back.
    ElementBase& element = getElement();
    element.refreshPropertyFromWidget(kVnProperty_Active);
    ElementBase* window = element.getWindow();
    // Losing the keyboard leaves the window's active element as it is; only a gain replaces it.
    if (hasFocus && window)
        window->setActiveElement(&element);
    // Also while it closes, when its element has no widget any more.
    if (auto* frame = m_control ? findWidget(m_control->getWindow()) : nullptr)
        static_cast<ZalmoWindowWidget*>(frame)->keyboardMoved(*this, hasFocus);
}

OwnColors ZalmoWidget::getOwnColors() const
{
    using State = UIWidgetGState::State;
    // A control that is gone counts as disabled.
    const State state = m_control && m_control->isEnabled() ? State::Enabled : State::Disabled;
    Pen text;
    Brush ground;
    // A color that is not set for this state stays as OwnColors starts out, so the caller can tell
    // it from a chosen one.
    OwnColors colors;
    if (getGState().getTextColor(state, text))
        colors.text = toFrameworkColor(text.color);
    if (getGState().getBGColor(state, ground))
        colors.ground = toFrameworkColor(ground.color);
    return colors;
}

bool ZalmoWidget::hasDrawHandler() const
{
    // False while a canvas is set, which is while onDraw runs. A handler that has the control
    // paint itself thus gets the control's own drawing and is not entered again.
    return !getGraphics().hasCanvas() && getElement().canInvoke("onDraw");
}

bool ZalmoWidget::drawCustom(const ZalmoGraphics::Canvas& canvas)
{
    const ElementBase* window = uiElementGetWindow(ElementBase::Ancestors::Alive);
    if (!window || !window->hasValidWidget() || !hasDrawHandler())
        return false;
    const Variant value = getElement().readProperty(kVnProperty_Graphics);
    auto* graphics = objectAs<UIGraphics>(value);
    const auto isPressed = [](INT button) { return isVirtualKeyDown(button, Zalmo::KeyState::Now); };
    const CKeyModifiers keys(Zalmo::KeyState::OfMessage);
    // Takes the canvas back on every way out, exceptions included, because it belongs to the
    // caller and ends with the call. The guard skips this when the script has destroyed the
    // widget.
    const struct Painting
    {
        ~Painting()
        {
            if (widget)
                widget->getGraphics().setCanvas(nullptr);
        }
        AliveGuard<ZalmoWidget> widget;
    } painting { AliveGuard<ZalmoWidget>(*this) };
    getGraphics().setCanvas(&canvas);
    // Only kDone counts as drawn. Without a graphics object, or with another result, the caller
    // gets false and the control draws itself if it is still there.
    return graphics
        && graphics->invokeOnDraw({
               .isMouseOver = CView::getMouseOverView() == m_control.get(),
               .isLeftButtonPressed = isPressed(VK_LBUTTON),
               .isMiddleButtonPressed = isPressed(VK_MBUTTON),
               .isRightButtonPressed = isPressed(VK_RBUTTON),
               .hasFocus = m_control->isActive() && m_control->isTarget(),
               .modifierKeys = toolkitModifiers(keys),
               .lockKeys = toolkitLocks(keys),
           })
        == VxCore::kDone;
}

}
