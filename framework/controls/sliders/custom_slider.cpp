#include "framework/controls/sliders/custom_slider.h"

#include "framework/controls/sliders/slider_tracker.h"
#include "framework/core/values/framework_ids.h"
#include "framework/drawing/system_port.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/input.h"

namespace Zalmo {

namespace {

// Descriptions can name the class, but only those that derive from it can be made.
class CustomSliderBuilder : public CPaneBuilderBase
{
public:
    using CPaneBuilderBase::CPaneBuilderBase;
    CPane* create(CView&, const CBuildContext&) const override { return nullptr; }
};
const CustomSliderBuilder builder("CCustomSlider");

}

CCustomSlider::CCustomSlider(
    CView& parent, const ViewParameters& parameters, Shape shape, const SliderValues& values)
    : CPane(parent, parameters.with(kView_MultiOnMouseUp))
    , CSliderControl(values)
    , m_shape(shape)
{
}

CCustomSlider::CCustomSlider(CView& parent, const CBuildContext& context)
    : CPane(parent, context)
    , CSliderControl(readSliderValues(context))
    , m_shape { readControlSize(context, kControlSize_Normal),
        readControlOrient(context, kControlOrient_Default) }
{
    setMultiOnMouseUp(true);
    if (context.find("slider_default"))
        m_defaultValue = context.getDoubleOr("slider_default", 0);
}

bool CCustomSlider::pointsRightOrDown() const
{
    return m_shape.orientation == kControlOrient_Right || m_shape.orientation == kControlOrient_Down;
}

void CCustomSlider::setValues(const SliderValues& values)
{
    if (!storeValues(values))
        return;
    m_thumbPosition = valueToPosition(getValue());
    if (isVisible())
        invalidateAllClipped();
}

void CCustomSlider::setPositionMapper(PositionMapper mapper)
{
    m_mapper = std::move(mapper);
    m_thumbPosition = valueToPosition(getValue());
    if (isVisible())
        invalidateAllClipped();
}

int32_t CCustomSlider::valueToPosition(CNumber value) const
{
    const auto [start, end] = getTrackRange();
    const double range = getValues().range();
    if (!(range > 0))
        return start;
    const int32_t length = end - start;
    const int32_t offset = truncateToInt32(roundToNearest((value - getMinimum()) * length / range));
    if (!m_mapper.toOffset)
        return saturateToInt32(int64_t { start } + offset);
    return clampPosition(saturateToInt32(int64_t { start } + m_mapper.toOffset(offset, value, length)));
}

CNumber CCustomSlider::positionToValue(int32_t position) const
{
    const auto [start, end] = getTrackRange();
    if (end == start)
        return getMinimum();
    const int32_t length = end - start;
    const int32_t offset = position - start;
    const CNumber value = getValues().range() * offset / length + getMinimum();
    if (!m_mapper.toValue)
        return value;
    return clampDouble(m_mapper.toValue(value, offset, length), getMinimum(), getMaximum());
}

int32_t CCustomSlider::clampPosition(int32_t position) const
{
    const auto [start, end] = getTrackRange();
    return position < start ? start : std::min(position, end);
}

int32_t CCustomSlider::getThumbPosition() const
{
    return m_drawBits & kHeld ? m_thumbPosition : valueToPosition(getValue());
}

void CCustomSlider::setDrawState(const DrawState& state, Paint paint)
{
    constexpr uint32_t kAllBits = kTracking | kPressed | kRollover | kHeld;
    const int32_t before = getThumbPosition();
    storeValues({ state.value, getMinimum(), getMaximum() });
    m_thumbPosition = clampPosition(state.position);
    const uint32_t former = std::exchange(m_drawBits, state.bits & kAllBits);
    if (former != m_drawBits)
        return redrawSelf(paint);
    const int32_t now = getThumbPosition();
    if (now == before || !isVisible())
        return;
    CRegion both;
    CRegion::unite(getThumbRegion(before), getThumbRegion(now), both);
    redrawSelfRegion(both, paint);
}

void CCustomSlider::setRollover(bool isOver)
{
    DrawState state = getDrawState();
    state.bits = isOver ? state.bits | kRollover : state.bits & ~kRollover;
    setDrawState(state, Paint::Now);
}

bool CCustomSlider::thumbContains(const CPointerEvent& event) const
{
    return getThumbRegion(getThumbPosition()).containsPoint(event.position.floorToPoint());
}

bool CCustomSlider::pressAreaContains(const CPointerEvent& event) const
{
    return getTrackRegion().containsPoint(event.position.floorToPoint());
}

bool CCustomSlider::isNear(const CPointerEvent& event) const
{
    constexpr int32_t kAlong = 100;
    constexpr int32_t kAcross = 50;
    const CPoint reach = getAxis().size(kAlong, kAcross);
    const CRect bounds = getBounds();
    return containsPoint(
        { bounds.left - reach.x, bounds.top - reach.y, bounds.right + reach.x, bounds.bottom + reach.y },
        event.position.floorToPoint());
}

void CCustomSlider::primaryMouseDown(const CMouseEvent& event)
{
    if (!isActive() || !isEnabled())
        return;
    // Only clicks on the thumb make a double click.
    if (!thumbContains(event))
        clearClickRecord();
    CSliderTracker(*this).track(event);
}

bool CCustomSlider::primaryMultiClick(const CMouseEvent& event, uint32_t count)
{
    const bool resets = m_defaultValue && count == 2 && thumbContains(event);
    const AliveGuard self(*this);
    if (m_multiClickHook)
        m_multiClickHook(event, count);
    if (!resets || !self || !m_defaultValue)
        return resets;
    const bool isAlternate = m_alternateDefault && event.modifiers.has(CKeyModifiers::kShift);
    change(isAlternate ? *m_alternateDefault : *m_defaultValue, CValueMessage::kSettled);
    return true;
}

void CCustomSlider::step(CNumber delta)
{
    change(getValue() + delta, CValueMessage::kStepped);
}

void CCustomSlider::change(CNumber value, uint32_t how)
{
    const CViewKeeper keeper;
    const CNumber before = getValue();
    setValue(value);
    if (getValue() == before)
        return;
    if (isVisible())
        updateClipped();
    sendValue(how, { getValue(), before, before });
}

bool CCustomSlider::handleKey(const CKeyboardMessage& message)
{
    const CKeyStroke& key = message.keyStroke();
    if (message.id() != frameworkIDs().keyDown || !key.isArrow() || !isVisible() || !isActive()
        || !isEnabled())
        return CPane::handleKey(message);
    // Small ranges have fractions, larger ones go by whole numbers at least.
    const double range = getValues().range();
    const double delta = range > 5 ? std::max(range / 100, 1.0) : range / 100;
    const bool isUp = key.virtualKey == VK_UP || key.virtualKey == VK_RIGHT;
    step(isUp ? delta : -delta);
    return true;
}

// The thumb shows who has the keyboard.
void CCustomSlider::onTargetChainHook1()
{
    CPane::onTargetChainHook1();
    invalidateAllClipped();
}

void CCustomSlider::onResignedTarget()
{
    CPane::onResignedTarget();
    invalidateAllClipped();
}

void CCustomSlider::draw(const CPaintRecord& record)
{
    CRegion rest = record.region;
    const auto take = [&](const CRegion& part) {
        const CRegion common = intersection(rest, part);
        CRegion::subtract(rest, common, rest);
        return common;
    };
    const int32_t position = getThumbPosition();
    if (const CRegion thumb = take(getThumbRegion(position)); !thumb.isEmpty())
        drawThumb({ record.port, thumb }, position);
    if (const CRegion track = take(getTrackRegion()); !track.isEmpty())
        drawTrack({ record.port, track });
    if (!rest.isEmpty())
        drawBackground({ record.port, rest });
}

void CCustomSlider::drawBackground(const CPaintRecord& record)
{
    if (usesDrawBuffer())
        eraseBackground(record);
    else
        paint(record);
}

}
