#pragma once

#include "framework/controls/sliders/slider_control.h"
#include "framework/core/layout_constants.h"
#include "framework/views/pane.h"

namespace Zalmo {

// A scroll bar that the framework draws itself.
class CCustomScrollbar : public CPane, public CScrollbarControl
{
public:
    // The areas are the parts of the track on both sides of the thumb.
    enum class Part : uint8_t { None, Track, Thumb, LessArrow, MoreArrow, LessArea, MoreArea };

    struct Look
    {
        int32_t style = kScrollbarStyle_Default;
        int32_t orientation = kControlOrient_Default;
        // Dragging the thumb gives whole numbers only.
        bool isIntegral = true;
    };

    CCustomScrollbar(CView& parent, const ViewParameters& parameters, Look look,
        const SliderValues& values = {}, CNumber pageSize = 0);
    CCustomScrollbar(CView& parent, const CBuildContext& context);
    static void fillDefaults(CBuildContext& context);

    static int32_t widthForStyle(int32_t style);

    CPane& getPane() override { return *this; }
    void setAll(const SliderValues& values, CNumber pageSize) override;
    bool isVertical() const { return m_isVertical; }
    // kSlider_Horizontal or kSlider_Vertical; with neither the longer side of the bounds counts.
    void setOrientation(const CRect& bounds, int32_t orientation);
    bool hasRange() const { return getMaximum() > getMinimum(); }

    // Where the parts are. Without a range there is only the track.
    struct Parts
    {
        CRect track;
        CRect thumb;
        CRect lessArrow;
        CRect moreArrow;
    };
    Parts computeParts(const SliderValues& values, CNumber pageSize) const;
    Parts getParts() const { return computeParts(getValues(), getPageSize()); }
    // The areas end at the thumb, or below it in the middle, where they meet.
    enum class Areas : bool { BesideThumb, MeetBelowThumb };
    CRect getPartRect(Part part, Areas areas = Areas::BesideThumb) const;
    Part hitTest(CPoint point) const;

    // How far the thumb is from the beginning of the track, in pixels, and what value that stands for.
    int32_t thumbOffsetForValue(CNumber value) const;
    CNumber valueForThumbOffset(int64_t offset) const;

    // Which part the mouse is over, and which one is pressed.
    struct Highlight
    {
        Part hovered = Part::None;
        Part pressed = Part::None;

        friend bool operator==(const Highlight&, const Highlight&) = default;
    };
    const Highlight& getHighlight() const { return m_highlight; }
    void setHighlight(const Highlight& highlight) { setState(getValue(), highlight); }
    // Shows all of it at once.
    void setState(CNumber value, const Highlight& highlight);

    CPoint getMinimumSize() const override;
    void draw(const CPaintRecord& record) override;
    void mouseEnter(const CPointerEvent& event) override { hover(event); }
    void mouseMoved(const CPointerEvent& event) override { hover(event); }
    void mouseHover(const CPointerEvent& event) override { hover(event); }
    void mouseLeave() override { setHighlight({ Part::None, m_highlight.pressed }); }
    void adjustTrackingCursor(const CPointerEvent& event) override { adjustCursor(event); }
    void primaryMouseDown(const CMouseEvent& event) override;
    void contextMouseDown(const CMouseEvent& event) override { primaryMouseDown(event); }

private:
    void hover(const CPointerEvent& event);
    void invalidatePart(Part part);
    void drawThemed(CSystemPort& port) const;
    void drawPlain(CSystemPort& port) const;

    int32_t m_style;
    bool m_isIntegral;
    bool m_isVertical;
    Highlight m_highlight;
};

}
