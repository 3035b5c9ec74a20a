/*
 * Joins an editable number field with an arrow that opens a slider for the same value. The
 * constructor places the field so that it ends where the arrow begins, and the size methods add
 * the same margins and arrow width to what the field asks for. A press on the arrow hands the
 * present values to the popup opener, and a command from the popup reports its closing. Keyboard
 * focus and steps are passed on to the field.
 */
#include "framework/panes/popups/edit_popup_slider.h"

#include "framework/controls/axis.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/values/numbers.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/screen_port.h"
#include "framework/drawing/widget_skin.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CEditPopupSlider> builder("CEditPopupSlider");

constexpr int32_t kArrowWidth = 17;
constexpr int32_t kMargin = 2;

// The widest number within the limits, in digits; what stands behind the point does not count.
int32_t countDigits(const SliderValues& values)
{
    const double minimum = roundToNearest(values.minimum);
    double rest = std::max(std::abs(minimum), std::abs(roundToNearest(values.maximum)));
    // A minus sign counts as one digit. Limits of 0 and 100 give 3, and -50 and 50 give 2 + 1 = 3.
    int32_t digits = minimum < 0 ? 2 : 1;
    for (; rest >= 10; rest /= 10)
        ++digits;
    return digits;
}

}

CEditPopupSlider::CEditPopupSlider(CView& parent, const CBuildContext& context)
    : CNumberCompound(parent, context)
    , m_look(CSliderPopup::Look::read(context))
{
    // Size and direction are set after the attributes are read, so the popup is small and
    // horizontal whatever they say.
    m_look.shape = { kControlSize_Small, kControlOrient_Horizontal };
    const CRect frame = getContentRect();
    // In a content rect of 80 by 22 at the origin the field runs from 3 to 80 - 17 - 2 = 61 across
    // and from 3 to 20 down.
    makeField({ .frame = { frame.left + kMargin + 1, frame.top + kMargin + 1,
                    frame.right - kArrowWidth - kMargin, frame.bottom - kMargin },
                  .binding = kBind_Sizeable,
                  .id = "zalmo/editPopupSlider/edit" },
        readControlFont(context),
        { .options = kEdit_NoFrame,
            .alignment = readTextAlignX(context, kAlign_Default),
            .margins = CEditString::unitMargins(),
            .maxCharacters = readMaxCharacters(context, 0) },
        CEditNumber::readFormat(context));
}

void CEditPopupSlider::fillDefaults(CBuildContext& context)
{
    const CLayoutAttributes& attributes = context.attributes;
    // Measuring text is needed just when the width or the height is missing.
    if (attributes.width != kKelUndefined && attributes.height != kKelUndefined)
        return;
    const CFont font = readControlFont(context);
    // There is no pane yet to measure with, so the text is measured with a port of the desktop.
    CDesktopPort port;
    const FontMetrics metrics = port.getFontMetrics(font);
    const int32_t digit = port.getTextWidth("0", font);
    // The largest of three wishes wins: the digits of the limits, a number of digits and a number
    // of characters. With digits 6 wide, limits of 0 and 100 ask for 18 and a wish for 5 digits
    // asks for 30, so 30 is taken.
    const int32_t text = std::max({ digit * countDigits(readSliderValues(context)),
        digit * readTextDigits(context, 0), metrics.maximumWidth * readTextCharacters(context, 0) });
    context.attributes.setDefaultSize(
        readPadWidth(context, 0) + kMargin + CEditString::frameInset(true) + kArrowWidth + text,
        CEditString::heightForLines(metrics, 1, true) + readPadHeight(context, 0));
}

CPoint CEditPopupSlider::getSizeFor(CPoint (CView::*sizeOf)() const) const
{
    // The member pointer still makes a virtual call, so one method serves both sizes. A field of
    // 40 by 16 gives 40 + 17 + 4 = 61 by 20, and without a field 21 by 4 remains.
    const CPoint field = getField() ? (getField()->*sizeOf)() : CPoint();
    return { field.x + kArrowWidth + 2 * kMargin, field.y + 2 * kMargin };
}

CRect CEditPopupSlider::getArrowRect() const
{
    const CRect frame = getContentRect();
    // The left edge equals the right edge of the field as the constructor places it, so a change
    // to one needs the same change to the other.
    return { frame.right - kArrowWidth - kMargin, frame.top, frame.right, frame.bottom };
}

void CEditPopupSlider::draw(const CPaintRecord& record)
{
    const CRect frame = getContentRect();
    record.port.fillRect(frame, CDrawTools::instance(true)->getBrush(kBrush_Face));
    CWidgetSkin(record.port, frame)
        .paintPopupButton(
            frame, kArrowWidth, { .isPressed = m_isOpen, .isEnabled = isEnabled() && isReachable() });
}

// The keyboard.

bool CEditPopupSlider::isForField() const
{
    // When clicks are not to take the focus, or the field is missing or inactive, the messenger
    // search stays with the base class.
    return !isNoFocusOnClick() && getField() && getField()->isActiveAndVisible();
}

CMessenger* CEditPopupSlider::getSelfIfActiveVisible()
{
    return isForField() ? getField() : CNumberCompound::getSelfIfActiveVisible();
}

CMessenger* CEditPopupSlider::findActiveVisibleAncestor()
{
    return isForField() ? getField() : CNumberCompound::findActiveVisibleAncestor();
}

void CEditPopupSlider::step(double delta)
{
    if (getField())
        getField()->stepBy(delta);
}

// The popup.

CObjID CEditPopupSlider::getPartID() const
{
    // An empty id stands for no popup.
    return m_popup.get() ? m_popup.get()->getID() : CObjID();
}

void CEditPopupSlider::showOpen(bool isOpen)
{
    // A repeated call with the same state draws nothing, and a change redraws just the arrow, not
    // the field.
    if (std::exchange(m_isOpen, isOpen) != isOpen)
        redrawSelfRegion(CRegion(getArrowRect()), Paint::Now);
}

void CEditPopupSlider::primaryMouseDown(const CMouseEvent& event)
{
    // A press that does not open the slider still has to close popups that belong to others.
    if (!isEnabled() || !isActive() || !containsPoint(getArrowRect(), event.position.floorToPoint()))
        return SliderPopupOpener::closeOthers(*this);
    constexpr int32_t kGap = 3;
    const CRect frame = getContentRect();
    m_popup.press(*this, event,
        { .id = "zalmo/editPopupSlider/popup",
            .look = m_look,
            .values = getValues(),
            .anchor = { { frame.right, frame.bottom + kGap }, 1, 0 } },
        [this](bool isOpen) { showOpen(isOpen); });
}

bool CEditPopupSlider::handleCommand(const CCommandMessage& message)
{
    // The same command from another popup is not this pane's to consume, so it goes on to the base
    // class.
    if (message.id() != frameworkIDs().popupClosed || !m_popup.owns(message.source()))
        return CNumberCompound::handleCommand(message);
    showOpen(false);
    return true;
}

}
