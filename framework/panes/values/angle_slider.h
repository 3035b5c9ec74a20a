#pragma once

#include "framework/controls/sliders/slider_control.h"
#include "framework/core/layout_constants.h"
#include "framework/views/pane.h"
#include <optional>

namespace Zalmo {

// A dial with a dot that the mouse moves around the middle. The values lie along an arc, whose angles count
// from its start; without limits that hold it (kAngleSlider_PinValue) a value goes round.
class CAngleSlider : public CPane, public CSliderControl
{
public:
    struct Dial
    {
        // AngleSliderOption bits.
        uint32_t options = kAngleSlider_Default;
        // Where the arc starts, in degrees against the clock from the right, and how long it is.
        double offset = 0;
        double range = 360;
    };

    CAngleSlider(
        CView& parent, const ViewParameters& parameters, const Dial& dial, const SliderValues& values);
    CAngleSlider(CView& parent, const CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    CPane& getPane() override { return *this; }
    void setValues(const SliderValues& values) override;
    void stepBy(double delta);

    // What the dot shows: the place of the mouse while it holds the dot, else that of the value.
    double currentAngle() const { return m_heldAngle.value_or(valueToAngle(getValue())); }
    void holdAngle(double angle);
    void releaseAngle();
    double angleAt(CDoublePoint point) const;
    bool hitsDial(CDoublePoint point) const;
    // Whether the dot follows a mouse that is there. Elsewhere it goes back to where it was at the press.
    virtual bool isNearDial(CDoublePoint) const { return true; }

    CPoint getMinimumSize() const override { return { kSize, kSize }; }
    void draw(const CPaintRecord& record) override;
    void primaryMouseDown(const CMouseEvent& event) override;
    void contextMouseDown(const CMouseEvent& event) override { primaryMouseDown(event); }

private:
    static constexpr int32_t kSize = 36;

    CPoint getMiddle() const;
    double valueToAngle(double value) const;
    double angleToValue(double angle) const;
    // Beside the arc the nearer end counts.
    double constrainAngle(double angle) const;
    // The limits may run the other way.
    SliderValues turned(const SliderValues& values) const;

    Dial m_dial;
    std::optional<double> m_heldAngle;
};

}
