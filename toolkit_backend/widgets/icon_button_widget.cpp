/*
 * Shows a picture on a button and, for a toggle, keeps it on or off. A click arrives at
 * handleCommand(), which flips a toggle, updates the element's value and then tells the script.
 * The on state lives in the control and not in the widget; getState() and setState() pass it
 * through, and looksPressed() makes it visible.
 */
#include "toolkit_backend/widgets/icon_button_widget.h"

#include "framework/controls/buttons/icon_button.h"
#include "framework/core/messages/message.h"
#include "framework/drawing/draw_tools.h"
#include "toolkit_backend/graphics/zalmo_image.h"
#include "toolkit_backend/widgets/widget_control.h"

namespace Vantix {

using namespace Zalmo;

namespace {

// Looks the same under the mouse.
class CalmIconButton : public CIconButton
{
public:
    using CIconButton::CIconButton;

    // These overrides are empty on purpose: the base class does not hear of the pointer and so
    // cannot change the look.
    void mouseEnter(const CPointerEvent&) override { }
    void mouseMoved(const CPointerEvent&) override { }
    void mouseHover(const CPointerEvent&) override { }
    void mouseLeave() override { }
};

int32_t buttonStyleOf(const ElementBase& element)
{
    const Variant style = element.getCreationProperty("style");
    const String* name = style.getString();
    // A missing property, one that is no string and any name other than "button" all give the tool
    // style.
    return name && *name == "button" ? kButtonStyle_Bevel : kButtonStyle_Tool;
}

}

// One that is latched looks as if it were held down. Its value as a button stays off, for the look of a
// button that is on and pressed is that of a raised one.
class CVNIconButton : public ButtonControl<CalmIconButton>
{
public:
    CVNIconButton(ZalmoWidget& widget, CView& parent, const ViewParameters& parameters, int32_t style)
        : ButtonControl(widget, parent, parameters, Icon(), style)
        , m_isTool(style == kButtonStyle_Tool)
    {
    }

    bool isLatched() const { return m_isLatched; }
    void setLatched(bool isLatched)
    {
        m_isLatched = isLatched;
        invalidate();
    }

    // Tool buttons have no outline of their own that could show the keyboard.
    void drawButton(const CPaintRecord& record, const CRect& rect) override
    {
        // The base class draws first, so that the focus frame, one unit wide on each side, lies on
        // top of the button.
        ButtonControl::drawButton(record, rect);
        if (m_isTool && isActive() && isFocused())
            record.port.fillFrame(getContentRect(), { 1, 1, 1, 1 },
                CBrush(CDrawTools::instance(true)->getColor(kColor_ButtonFocused)));
    }

protected:
    bool looksPressed() const override { return m_isLatched || ButtonControl::looksPressed(); }

private:
    const bool m_isTool;
    bool m_isLatched = false;
};

ZalmoIconButtonWidget::ZalmoIconButtonWidget(ElementBase& element)
    : ZalmoWidget(element, "Vantix/ObjIDs/IconButton")
    , m_isToggle(element.getCreationProperty("toggle").toBoolean())
{
    setFrameworkControl(
        new CVNIconButton(*this, getParentView(), parametersWith(kFocusable), buttonStyleOf(element)));
}

CVNIconButton& ZalmoIconButtonWidget::button() const
{
    return controlAs<CVNIconButton>();
}

Size ZalmoIconButtonWidget::getMinimumSize() const
{
    // Added once to each dimension, not per side: a button that needs 24 by 24 reports 32 by 32.
    constexpr int kMargin = 8;
    const CPoint size = button().getMinimumSize();
    return { size.x + kMargin, size.y + kMargin };
}

void ZalmoIconButtonWidget::setImage(const UIImage& image)
{
    button().setIcon(ZalmoUIImage::pictureOf(image), Paint::Now);
}

bool ZalmoIconButtonWidget::getState() const
{
    return button().isLatched();
}

void ZalmoIconButtonWidget::setState(bool isOn)
{
    button().setLatched(isOn);
}

bool ZalmoIconButtonWidget::handleCommand(const CCommandMessage& message)
{
    if (message.id() != getObjectID())
        return false;
    if (m_isToggle) {
        // Flipped before notifyClick(), so that the script's handler already finds the new value.
        // setState() changes the look without telling the script.
        button().setLatched(!button().isLatched());
        uiElementUpdatePropertyFromWidget(kVnProperty_Value);
    }
    return notifyClick();
}

}
