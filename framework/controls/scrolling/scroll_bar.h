#pragma once

#include "framework/controls/axis.h"
#include "framework/controls/sliders/slider_control.h"
#include "framework/controls/system_control.h"
#include "framework/drawing/widget_skin.h"
#include "standins/windows/scroll.h"
#include <optional>

namespace Zalmo {

// A scroll bar in the system's way: its window has the numbers as whole steps and tells its parent by
// messages what the user does; the parent's window gives them back to this class, which changes the value. It
// draws itself in the colours of the theme and follows the mouse itself.
class CScrollBar : public CSystemControl, public CScrollbarControl
{
public:
    CScrollBar(CView& parent, const ViewParameters& parameters, int32_t orientation = kSlider_AutoOrient,
        const SliderValues& values = {}, CNumber pageSize = 0);
    CScrollBar(CView& parent, const CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    CPane& getPane() override { return *this; }
    void setAll(const SliderValues& values, CNumber pageSize) override;
    bool isVertical() const { return m_axis.isVertical; }
    // What the user has done, as the parent hears it: SB_LINEUP and so on.
    bool handleScrollCode(WORD code, WORD position) override;

    void onEnable() override;
    void onDisable() override;
    CPoint getMinimumSize() const override { return m_axis.size(kDefaultLength, kDefaultThickness); }

protected:
    virtual void drawBar(CSystemPort& port, const ScrollBarParts& parts);
    bool isUsable() const override { return CSystemControl::isUsable() && getMaximum() > getMinimum(); }
    LRESULT onPaint(const CNativeMessage& message) override;
    LRESULT onOtherMessage(const CNativeMessage& message) override;
    LRESULT onCancelMode(const CNativeMessage& message) override;
    LRESULT onLeftButtonDown(const CNativeMessage& message) override;
    LRESULT onLeftButtonUp(const CNativeMessage& message) override;
    LRESULT onLeftButtonDoubleClick(const CNativeMessage& message) override
    {
        return onLeftButtonDown(message);
    }
    LRESULT onRightButtonUp(const CNativeMessage& message) override;

private:
    enum class Part : uint8_t { None, LessArrow, MoreArrow, LessArea, MoreArea, Thumb };

    void createBar(int32_t orientation);

    // The value in whole steps of the system's bar.
    int32_t getUnits() const;
    int32_t positionOf(CNumber value) const;
    CNumber valueOf(int32_t position) const;
    void sendNumbers();
    int32_t getLastPosition() const;

    // In the bar's own coordinates.
    ScrollBarParts getParts() const;
    CRect getPartRect(Part part) const;
    Part partAt(CPoint point) const;
    int32_t positionAt(int32_t place) const;
    CPoint getMousePlace() const;
    void paintInto(HDC context);

    LRESULT changeNumbers(const CNativeMessage& message);
    LRESULT readNumbers(SCROLLINFO* info) const;
    void send(WORD code, int32_t position = 0);
    void hold(Part part);
    void repeat(CPoint mouse);
    void dragThumb(CPoint mouse);
    void endPress();

    Axis m_axis;
    // What the system's bar has.
    SCROLLINFO m_numbers { .cbSize = sizeof(SCROLLINFO) };
    Part m_pressed = Part::None;
    Part m_interrupted = Part::None;
    // Of the thumb: from its beginning to the mouse, and where it begins.
    int32_t m_grabOffset = 0;
    int32_t m_thumbStart = 0;
    int32_t m_thumbStartAtPress = 0;
    int32_t m_positionAtPress = 0;
    // The value when the user began.
    std::optional<CNumber> m_startValue;
    bool m_isHandling = false;
};

}
