/*
 * Turns a mouse position into an angle on an arc and that into a value, and back again to draw the
 * dot. During a drag CAngleTracker calls holdAngle, which stores the value and keeps the angle as
 * well; currentAngle prefers that held angle until releaseAngle drops it, and then follows the
 * value. Values from outside pass through turned first, which brings them round into the limits,
 * while those of a drag are within the arc already.
 */
#include "framework/panes/values/angle_slider.h"

#include "framework/controls/axis.h"
#include "framework/controls/sliders/value_tracker.h"
#include "framework/core/values/numbers.h"
#include "framework/drawing/widget_skin.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include <cmath>

namespace Zalmo {

namespace {

const CPaneBuilder<CAngleSlider> builder("CAngleSlider");

// From 0 on.
double turnedInto(double value, double range)
{
    // std::fmod keeps the sign of the value, so a negative rest is moved up: -30 in 360 gives 330.
    // The range must be above 0, which the callers see to.
    const double rest = std::fmod(value, range);
    return rest < 0 ? rest + range : rest;
}

CAngleSlider::Dial limited(CAngleSlider::Dial dial)
{
    // Keeps the sign, so -450 becomes -90; that is enough for an angle that is only added or
    // subtracted.
    dial.offset = std::fmod(dial.offset, 360);
    dial.range = clampDouble(dial.range, 0, 360);
    return dial;
}

// The dot follows the mouse from where it was on the dial.
class CAngleTracker : public CValueTracker
{
public:
    explicit CAngleTracker(CAngleSlider& slider)
        : CValueTracker(slider, 0)
        , m_slider(slider)
        , m_startAngle(slider.currentAngle())
    {
    }

    bool begin() override { return follow(false); }
    bool move(bool, bool haveModifiersChanged) override { return follow(haveModifiersChanged); }
    void end(bool isCancelled) override
    {
        const double before = m_slider.getValue();
        isCancelled ? putBack() : m_slider.releaseAngle();
        if (m_isTracking)
            reportEnd(before);
    }

private:
    void putBack()
    {
        // Released first, since a held angle would hide the value that is set next.
        m_slider.releaseAngle();
        m_slider.setValue(getStartValue());
    }

    bool follow(bool haveModifiersChanged)
    {
        const double before = m_slider.getValue();
        // A press beside the dial changes nothing yet: the start angle is held until the pointer
        // comes onto the dial. From then on m_isTracking stays set, and the dot follows outside
        // the dial too, as far as isNearDial allows.
        const bool begins = !m_isTracking && m_slider.hitsDial(m_latest.position);
        m_isTracking |= begins;
        if (m_isTracking && !m_slider.isNearDial(m_latest.position))
            putBack();
        else
            m_slider.holdAngle(m_isTracking ? m_slider.angleAt(m_latest.position) : m_startAngle);
        if (begins && !reportBeginning())
            return false;
        // A move that leaves the value as it was is reported only if the modifiers have changed.
        // Before the dial is reached nothing is reported, but tracking goes on.
        return !m_isTracking || (m_slider.getValue() == before && !haveModifiersChanged)
            || reportStep(before);
    }

    CAngleSlider& m_slider;
    const double m_startAngle;
    bool m_isTracking = false;
};

}

CAngleSlider::CAngleSlider(
    CView& parent, const ViewParameters& parameters, const Dial& dial, const SliderValues& values)
    : CPane(parent, parameters.with(kView_DrawBuffer))
    , CSliderControl(SliderValues())
    , m_dial(limited(dial))
{
    // Not done in the base's constructor, because turned needs m_dial, which is set up after the
    // bases.
    storeAsTheyAre(turned(values));
}

CAngleSlider::CAngleSlider(CView& parent, const CBuildContext& context)
    : CPane(parent, context)
    , CSliderControl(SliderValues())
    , m_dial(limited({ .options = readAngleSliderOptions(context),
          .offset = readAngleOffset(context, 0),
          .range = readAngleRange(context, 360) }))
{
    setDrawBuffer(true);
    storeAsTheyAre(turned(readSliderValues(context)));
}

void CAngleSlider::fillDefaults(CBuildContext& context)
{
    context.attributes.setDefaultSize(kSize, kSize);
}

// Values.

SliderValues CAngleSlider::turned(const SliderValues& values) const
{
    const auto [low, high] = std::minmax(values.minimum, values.maximum);
    const bool isOutside = values.value < low || values.value > high;
    // With limits of 0 and 100, a value of 130 becomes 30 and -10 becomes 90, while 100 itself is
    // not outside and stays. Equal limits leave no way round, and turnedInto could not divide by
    // their distance.
    const bool goesRound = isOutside && !(m_dial.options & kAngleSlider_PinValue) && high > low;
    SliderValues result =
        SliderValues { goesRound ? low + turnedInto(values.value - low, high - low) : values.value, low,
            high }
            .normalized();
    // The work above is done with ordered limits; here they get back the direction the caller gave
    // them.
    if (values.minimum > values.maximum)
        std::swap(result.minimum, result.maximum);
    return result;
}

void CAngleSlider::setValues(const SliderValues& values)
{
    if (storeAsTheyAre(turned(values)) && isVisible())
        invalidateAllClipped();
}

void CAngleSlider::stepBy(double delta)
{
    const CViewKeeper keeper;
    const double before = getValue();
    setValue(before + delta);
    if (getValue() == before)
        return;
    // The dot is shown at its new place before the receiver of the message gets to work.
    if (isVisible())
        updateClipped();
    sendValue(CValueMessage::kStepped, { getValue(), before, before });
}

// Angles.

double CAngleSlider::valueToAngle(double value) const
{
    const double range = getValues().range();
    // Limits of 0 and 100 on an arc of 270 degrees put 50 at 135. Equal limits would divide by 0,
    // so their one value lies at the start.
    return range == 0 ? 0 : (value - getMinimum()) * m_dial.range / range;
}

double CAngleSlider::angleToValue(double angle) const
{
    return getMinimum() + (m_dial.range > 0 ? getValues().range() * angle / m_dial.range : 0);
}

double CAngleSlider::constrainAngle(double angle) const
{
    const double turnedAngle = turnedInto(angle, 360);
    if (turnedAngle <= m_dial.range)
        return turnedAngle;
    // With an arc of 270 degrees the gap is 90 wide. 300 lies 30 past the end and becomes 270; 330
    // lies 60 past it, more than half the gap, and becomes 0.
    return turnedAngle - m_dial.range > (360 - m_dial.range) / 2 ? 0 : m_dial.range;
}

CPoint CAngleSlider::getMiddle() const
{
    const CRect frame = getContentRect();
    return { frame.left + widthOf(frame) / 2, frame.top + heightOf(frame) / 2 };
}

double CAngleSlider::angleAt(CDoublePoint point) const
{
    const CPoint middle = getMiddle();
    // Coordinates grow downwards but angles count upwards, so y is turned over. A mouse straight
    // below the middle is at 270, or at 90 with kAngleSlider_CW; the offset is then taken off, to
    // count from the start of the arc.
    const double x = std::trunc(point.x) - middle.x, y = middle.y - std::trunc(point.y);
    const double angle = turnedInto(radiansToDegrees(std::atan2(y, x)), 360);
    return constrainAngle((m_dial.options & kAngleSlider_CW ? 360 - angle : angle) - m_dial.offset);
}

bool CAngleSlider::hitsDial(CDoublePoint point) const
{
    return containsPoint(getContentRect(), point.floorToPoint());
}

void CAngleSlider::holdAngle(double angle)
{
    const double before = currentAngle();
    m_heldAngle = angle;
    storeAsTheyAre({ angleToValue(angle), getMinimum(), getMaximum() });
    // Compares angles, not values: with equal limits the value stays the same while the dot still
    // follows the mouse.
    if (angle != before)
        redrawSelf(Paint::Now);
}

void CAngleSlider::releaseAngle()
{
    const double before = currentAngle();
    m_heldAngle.reset();
    if (currentAngle() != before)
        redrawSelf(Paint::Now);
}

void CAngleSlider::primaryMouseDown(const CMouseEvent& event)
{
    if (isActive() && isEnabled())
        CAngleTracker(*this).track(event);
}

void CAngleSlider::draw(const CPaintRecord& record)
{
    constexpr double kDotDistance = 0.6;
    usesDrawBuffer() ? eraseBackground(record) : paint(record);

    const CRect frame = getContentRect();
    const CPoint middle = getMiddle();
    const double angle = m_dial.offset + currentAngle();
    const double radians = degreesToRadians(m_dial.options & kAngleSlider_CW ? -angle : angle);
    // A frame 36 wide gives 17 * 0.6 = 10.2, so at 0 degrees the dot is 10 pixels right of the
    // middle.
    const double radius = (widthOf(frame) / 2 - 1) * kDotDistance;
    CWidgetSkin(record.port, frame)
        .paintAngleDial(frame,
            { truncateToInt32(middle.x + roundToNearest(std::cos(radians) * radius)),
                truncateToInt32(middle.y - roundToNearest(std::sin(radians) * radius)) },
            { .isEnabled = isEnabled() && isReachable() });
}

}
