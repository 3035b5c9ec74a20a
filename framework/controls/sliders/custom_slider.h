#pragma once

#include "framework/controls/axis.h"
#include "framework/controls/sliders/slider_control.h"
#include "framework/core/layout_constants.h"
#include "framework/views/pane.h"
#include <cmath>
#include <functional>

namespace Zalmo {

// A slider that the framework draws itself. This class moves the thumb; the subclass says where the track and
// the thumb are and what they look like.
//
// Positions are those of the thumb's middle, in pixels along the slider.
class CCustomSlider : public CPane, public CSliderControl
{
public:
    struct Shape
    {
        int32_t size = kControlSize_Normal;
        // Also which way the thumb points.
        int32_t orientation = kControlOrient_Default;
    };

    CCustomSlider(CView& parent, const ViewParameters& parameters, Shape shape, const SliderValues& values);
    CCustomSlider(CView& parent, const CBuildContext& context);

    CPane& getPane() override { return *this; }
    void setValues(const SliderValues& values) override;
    static constexpr bool isVerticalOrientation(int32_t orientation)
    {
        return orientation >= kControlOrient_Vertical && orientation <= kControlOrient_Right;
    }
    bool isVertical() const { return isVerticalOrientation(m_shape.orientation); }
    bool isHorizontal() const { return !isVertical(); }
    bool pointsRightOrDown() const;
    Axis getAxis() const { return { isVertical() }; }
    int32_t getControlSize() const { return m_shape.size; }

    // What a double click on the thumb brings back, and what one with Shift does.
    void setDefaultValue(CNumber value) { m_defaultValue = value; }
    void clearDefaultValue() { m_defaultValue.reset(); }
    void setAlternateDefault(CNumber value) { m_alternateDefault = value; }
    void clearAlternateDefault() { m_alternateDefault.reset(); }
    using MultiClickHook = std::function<void(const CMouseEvent& event, uint32_t count)>;
    void setMultiClickHook(MultiClickHook hook) { m_multiClickHook = std::move(hook); }

    // For values that do not lie evenly along the track. The offset counts from its beginning, and each is
    // given what it would be on an even one.
    struct PositionMapper
    {
        std::function<int32_t(int32_t offset, CNumber value, int32_t length)> toOffset;
        std::function<CNumber(CNumber value, int32_t offset, int32_t length)> toValue;
    };
    void setPositionMapper(PositionMapper mapper);
    int32_t valueToPosition(CNumber value) const;
    CNumber positionToValue(int32_t position) const;
    int32_t clampPosition(int32_t position) const;
    int32_t getThumbPosition() const;

    // How the slider is drawn.
    enum DrawBit : uint32_t {
        kTracking = 0x1,
        // The thumb follows the mouse.
        kPressed = 0x2,
        kRollover = 0x4,
        // The thumb is where the mouse holds it, not where the value is.
        kHeld = 0x8,
    };
    struct DrawState
    {
        uint32_t bits = 0;
        CNumber value = 0;
        int32_t position = 0;
    };
    DrawState getDrawState() const { return { m_drawBits, getValue(), getThumbPosition() }; }
    void setDrawState(const DrawState& state, Paint paint);

    // Whether a press there takes hold of the thumb, whether it moves the thumb there, and whether the thumb
    // still follows the mouse.
    bool thumbContains(const CPointerEvent& event) const;
    virtual bool pressAreaContains(const CPointerEvent& event) const;
    bool isNear(const CPointerEvent& event) const;

    void stepUp(CNumber delta) { step(std::abs(delta)); }
    void stepDown(CNumber delta) { step(-std::abs(delta)); }

    // The first and the last position.
    struct Track
    {
        int32_t start;
        int32_t end;
    };
    virtual Track getTrackRange() const = 0;
    virtual CRegion getTrackRegion() const = 0;
    virtual CRegion getThumbRegion(int32_t position) const = 0;
    // The record's region is the part to draw.
    virtual void drawThumb(const CPaintRecord& record, int32_t position) = 0;
    virtual void drawTrack(const CPaintRecord& record) = 0;
    void drawBackground(const CPaintRecord& record);

    void draw(const CPaintRecord& record) override;
    void mouseEnter(const CPointerEvent& event) override { setRollover(true); }
    void mouseMoved(const CPointerEvent& event) override { setRollover(true); }
    void mouseHover(const CPointerEvent& event) override { setRollover(true); }
    void mouseLeave() override { setRollover(false); }
    void primaryMouseDown(const CMouseEvent& event) override;
    void contextMouseDown(const CMouseEvent& event) override { primaryMouseDown(event); }
    bool primaryMultiClick(const CMouseEvent& event, uint32_t count) override;
    // The arrow keys.
    bool handleKey(const CKeyboardMessage& message) override;
    void onTargetChainHook1() override;
    void onResignedTarget() override;

private:
    void step(CNumber delta);
    void change(CNumber value, uint32_t how);
    void setRollover(bool isOver);

    Shape m_shape;
    uint32_t m_drawBits = 0;
    int32_t m_thumbPosition = 0;
    PositionMapper m_mapper;
    MultiClickHook m_multiClickHook;
    std::optional<CNumber> m_defaultValue;
    std::optional<CNumber> m_alternateDefault;
};

}
