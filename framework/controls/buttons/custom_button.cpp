/*
 * Draws a labelled button by itself and turns presses into commands. What shows depends on the
 * value, the draw-state bits and the focus flag; the setters of all three compare first and
 * repaint only on a change. Mouse handlers feed the rollover bit, and a mouse press goes to
 * CButtonTracker. A press from code runs through press(), which shows the pressed look for a
 * moment and then calls sendClick().
 */
#include "framework/controls/buttons/custom_button.h"

#include "framework/controls/buttons/button_tracker.h"
#include "framework/core/process/process.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/drawing/widget_skin.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CCustomButton> builder("CCustomButton");

}

// The label stays empty here; only the constructor that takes both a context and ready parameters
// fills it.
CCustomButton::CCustomButton(
    CView& parent, const ViewParameters& parameters, uint32_t kind, EButtonValue value)
    : CPane(parent, parameters)
    , CButtonControl(kind)
    , m_value(value)
{
}

// Reads parameters, kind and value, then delegates, so that the label is read in one place for
// this class and for subclasses that bring their own parameters.
CCustomButton::CCustomButton(CView& parent, const CBuildContext& context)
    : CCustomButton(parent, context, readViewParameters(context, &parent),
        static_cast<uint32_t>(readButtonKind(context, kPushButton)),
        static_cast<EButtonValue>(readButtonValue(context, kOff)))
{
}

CCustomButton::CCustomButton(CView& parent, const CBuildContext& context, const ViewParameters& parameters,
    uint32_t kind, EButtonValue value)
    : CPane(parent, context, parameters)
    , CButtonControl(kind)
    , m_value(value)
    , m_label(readButtonLabel(context).localize())
{
}

void CCustomButton::fillDefaults(CBuildContext& context)
{
    context.attributes.setDefaultSize(18, 18);
}

bool CCustomButton::press()
{
    // A button that can't be used answers false, and the caller learns that nothing was pressed.
    if (!isVisible() || !isActive() || !isEnabled())
        return false;
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    // The bits are kept so that rollover survives the flash: 0x4 is shown as 0x6 while pressed,
    // then as 0x4 again.
    const uint32_t before = m_drawState;
    setDrawState(m_value, before | kPressed, Paint::Now);
    sleepFor({ 0.2 });
    setDrawState(m_value, before, Paint::Now);
    // Handlers may run during the pause, so the guard is asked before the click is sent.
    if (const CProcess* process = self ? CProcess::getCurrent() : nullptr)
        sendClick(process->getCurrentModifiers(), process->getLastMessageTime());
    return true;
}

void CCustomButton::setValue(EButtonValue value)
{
    if (value == m_value)
        return;
    // The value is stored even for a hidden button; only the repaint is left out.
    m_value = value;
    if (isVisible())
        invalidateRegionClipped(CRegion(getContentRect()));
}

void CCustomButton::setDrawState(EButtonValue value, uint32_t drawState, Paint paint)
{
    // Other bits go before the comparison, so they can neither be stored nor cause a redraw: 0x9
    // becomes 0x1.
    drawState &= kArmed | kPressed | kRollover;
    if (value == m_value && drawState == m_drawState)
        return;
    m_value = value;
    m_drawState = drawState;
    redrawRegion(CRegion(getContentRect()), paint);
}

bool CCustomButton::hitTest(const CPointerEvent& event) const
{
    return getBoundsRegion().containsPoint(event.position.floorToPoint());
}

void CCustomButton::sendClick(CKeyModifiers modifiers, CTime time)
{
    // Check kinds change their value before telling. A kCTAGroupButton matches neither branch and
    // sends nothing from here.
    if (isCheckKind())
        toggleAndTell(modifiers, time);
    // The handler of the command sets the values of a group of radio buttons.
    else if (getKind() != kCTAGroupButton)
        tellCommand(modifiers, time);
}

PictureState CCustomButton::getGraphicState() const
{
    // isActive is filled from isReachable(), and neither the value nor kArmed has a part in the
    // choice of picture.
    return pictureStateIndex({ .isEnabled = isEnabled(),
        .isActive = isReachable(),
        .isPressed = (m_drawState & kPressed) != 0,
        .isRollover = (m_drawState & kRollover) != 0 });
}

void CCustomButton::draw(const CPaintRecord& record)
{
    paint(record);
    const CRect bounds = getBounds();
    const CBrush background = getBackgroundBrush().brush;
    CWidgetSkin skin(record.port, bounds, &background);
    skin.paintButtonBody(bounds,
        { .isPressed = (m_drawState & kPressed) != 0,
            .isEnabled = isEnabledSelf() && isReachable(),
            .isFocused = isActive() && m_isFocused });
    // The inset of 2 on each side keeps the content off the border: the default 18 by 18 leaves 14
    // by 14, from 2 to 16.
    drawButton(record, { bounds.left + 2, bounds.top + 2, bounds.right - 2, bounds.bottom - 2 });
}

void CCustomButton::drawButton(const CPaintRecord& record, const CRect& rect)
{
    const bool isUsable = isEnabledSelf() && isReachable();
    drawLabel(record.port, m_label, rect, getLabelFont(), HorizontalAlignment::Center,
        getLabelPen(isUsable ? kColor_Text : kColor_DisabledText));
}

void CCustomButton::paintAtOnce()
{
    invalidateOuterInWindow();
    paintOuterNowInWindow();
}

void CCustomButton::setRollover(bool isOver)
{
    // Only kRollover changes, so a held press stays: 0x3 becomes 0x7 and back. Repeated calls from
    // mouse moves end early in setDrawState().
    setDrawState(m_value, isOver ? m_drawState | kRollover : m_drawState & ~kRollover, Paint::Now);
}

void CCustomButton::mouseEnter(const CPointerEvent&)
{
    setRollover(true);
    paintAtOnce();
}

void CCustomButton::mouseLeave()
{
    setRollover(false);
    paintAtOnce();
}

void CCustomButton::primaryMouseDown(const CMouseEvent& event)
{
    if (isActive() && isEnabled())
        CButtonTracker(*this).track(event);
}

void CCustomButton::setFocused(bool isFocused)
{
    // exchange() stores the new flag and hands back the old one, so gaining the focus twice paints
    // once.
    if (std::exchange(m_isFocused, isFocused) != isFocused)
        paintAtOnce();
}

void CCustomButton::onTargetChainHook1()
{
    CPane::onTargetChainHook1();
    setFocused(true);
}

void CCustomButton::onResignedTarget()
{
    CPane::onResignedTarget();
    setFocused(false);
}

}
