#include "toolkit_backend/widgets/button_widget.h"

#include "framework/core/messages/message.h"
#include "framework/drawing/screen_port.h"
#include "framework/drawing/widget_skin.h"
#include "framework/views/window.h"
#include "toolkit/elements/handler_failures.h"
#include "toolkit_backend/conversions.h"
#include <algorithm>
#include <utility>

namespace Vantix {

using namespace Zalmo;

// The control.

CVNCustomButton::CVNCustomButton(
    ZalmoWidget& widget, CView& parent, const ViewParameters& parameters, const CFont& font)
    : ButtonControl(widget, parent, parameters, int32_t { kButtonStyle_Push })
    , m_font(font)
{
    if (CWindow* window = getWindow())
        window->addButtonPane(this);
}

CVNCustomButton::~CVNCustomButton()
{
    CVNCustomButton::dispose();
}

void CVNCustomButton::dispose()
{
    if (CWindow* window = getWindow())
        window->removeButtonPane(this);
    ButtonControl::dispose();
}

void CVNCustomButton::setTitle(const CStr& title)
{
    m_title = title;
    setMnemonic(title.getMnemonic());
    invalidate();
}

void CVNCustomButton::setFont(const CFont& font)
{
    m_font = font;
    invalidateAllClipped();
}

CPoint CVNCustomButton::getMinimumSize() const
{
    constexpr CPoint kLabelSpace { 20, 4 };
    constexpr int32_t kUsualHeight = 25;
    CWindowPort* port = getWindowPort();
    if (!port)
        return {};
    return { port->getTextWidth(m_title, m_font, kTextHasMnemonic) + kLabelSpace.x,
        std::max(port->getFontMetrics(m_font).lineHeight() + kLabelSpace.y, kUsualHeight) };
}

void CVNCustomButton::sendClick(CKeyModifiers modifiers, CTime time)
{
    if (tellEarlyRelease() && tell(EventType::Click, kPrimary))
        ButtonControl::sendClick(modifiers, time);
}

// The buttons beside it change their looks as well.
void CVNCustomButton::changeRole(bool& role, bool isOn)
{
    if (std::exchange(role, isOn) != isOn && getParent())
        getParent()->invalidate();
}

bool CVNCustomButton::isDialogButton() const
{
    const CView* parent = getParent();
    for (uint32_t index = 0; parent && index < parent->getChildCount(); ++index) {
        const auto* button = dynamic_cast<const CVNCustomButton*>(parent->getChildAt(index));
        if (button && (button->isDefault() || button->isCancel()))
            return getWidth() > getHeight();
    }
    return false;
}

void CVNCustomButton::draw(const CPaintRecord& record)
{
    if (drawByScript(record))
        return;
    paint(record);
    const CRect rect = getContentRect();
    const WidgetState state { .isPressed = (getDrawState() & kPressed) != 0,
        .isEnabled = isEnabled() && isReachable(),
        .isFocused = isActive() && isFocused() };
    const CBrush background = getBackgroundBrush().brush;
    {
        CWidgetSkin skin(record.port, rect, &background);
        if (isDialogButton())
            skin.paintPushButton(rect, isDefault(), state);
        else
            skin.paintButtonBody(rect, state);
    }
    drawButton(record, { rect.left + 2, rect.top + 1, rect.right - 2, rect.bottom - 1 });
}

void CVNCustomButton::drawButton(const CPaintRecord& record, const CRect& rect)
{
    ColorKind color = kColor_DisabledText;
    if (isEnabled() && isReachable())
        color = getDrawState() & kPressed && isDialogButton() ? kColor_PushPressedText : kColor_ContentText;
    drawLabel(record.port, m_title, rect, m_font, HorizontalAlignment::Center, getLabelPen(color));
}

// The widget.

ZalmoButtonWidget::ZalmoButtonWidget(ElementBase& element)
    : ZalmoWidget(element, "Vantix/ObjIDs/Button")
{
    setFrameworkControl(
        new CVNCustomButton(*this, getParentView(), parametersWith(kFocusable), getFrameworkFont()));
}

void* ZalmoButtonWidget::getInterface(UIWidgetInterfaceID id) const
{
    if (id == kButton)
        return const_cast<UIWidgetButtonInterface*>(static_cast<const UIWidgetButtonInterface*>(this));
    return ZalmoWidget::getInterface(id);
}

Size ZalmoButtonWidget::getMinimumSize() const
{
    constexpr Size kSmallest { 30, 22 };
    const CPoint size = button().getMinimumSize();
    return { std::max(size.x, kSmallest.width), std::max(size.y, kSmallest.height) };
}

Size ZalmoButtonWidget::getPreferredSize() const
{
    constexpr int kComfort = 21;
    const Size usual = ZalmoWidget::getPreferredSize();
    const Size minimum = getMinimumSize();
    return { std::max(usual.width, minimum.width + kComfort), std::max(usual.height, minimum.height) };
}

String ZalmoButtonWidget::getTitle()
{
    return toVxString(button().getTitle());
}

void ZalmoButtonWidget::setTitle(const String& title)
{
    button().setTitle(toFrameworkString(title));
}

bool ZalmoButtonWidget::handleCommand(const CCommandMessage& message)
{
    if (message.id() != getObjectID())
        return false;
    const Ref<ElementBase> element(&getElement());
    const bool wantsOut = isCancel();
    Variant result;
    Error error;
    const int code = uiElementNotifyEvent("onClick", {}, result, &error);
    if (!hasFailed(code))
        return code == VxCore::kDone;
    // A dialog stays open when the script has failed, but cancelling always closes it.
    tellFailure(*element, "onClick", error);
    return !wantsOut;
}

}
