#pragma once

#include "framework/controls/sliders/custom_slider.h"
#include "framework/controls/sliders/track_fill.h"

namespace Zalmo {

class CMemoryPixmap;

// The sliders of dialogs and popups, in three styles. A mark can stand at one value, and the track can show
// colours.
class COxbelSlider : public CCustomSlider
{
public:
    struct Look
    {
        int32_t style = kSlider_Standard;
        Shape shape = {};
        int32_t ticks = kTicks_None;
        CNumber tickLocation = 0;
        // The track runs through the middle, however high the slider is, and not along an edge.
        bool isCentered = false;
    };

    COxbelSlider(CView& parent, const ViewParameters& parameters, const SliderValues& values)
        : COxbelSlider(parent, parameters, {}, values)
    {
    }
    COxbelSlider(
        CView& parent, const ViewParameters& parameters, const Look& look, const SliderValues& values);
    COxbelSlider(CView& parent, const CBuildContext& context);
    ~COxbelSlider() override;
    static void fillDefaults(CBuildContext& context);

    // For views that lay out a slider beside something else: along the slider, and across.
    static int32_t thumbWidth(int32_t style, int32_t size);
    static int32_t thumbHeight(int32_t style, int32_t size);
    // With a pixel for each position.
    static int32_t defaultLength(int32_t style, int32_t size, int32_t positions);
    // As a description has it, or as its range wants it.
    static int32_t naturalLength(const CBuildContext& context, int32_t style, int32_t size);

    void setFill(TrackFill fill, Paint paint);
    void setFillHook(TrackFill::Painter painter, Paint paint);
    void clearFill(Paint paint) { setFill({}, paint); }
    // The painter has other colours now.
    void invalidateFill(Paint paint);
    void setTicks(int32_t count, CNumber location, Paint paint);

    Track getTrackRange() const override;
    CRegion getTrackRegion() const override;
    CRegion getThumbRegion(int32_t position) const override;
    CRect getFillRect() const;
    CRect getTickRect(int32_t position) const;
    // In the thumbs of the block style the colour of their place shows.
    CRect getNotchRect(int32_t position) const;
    bool pressAreaContains(const CPointerEvent& event) const override;
    CPoint getMinimumSize() const override;
    CPoint getPreferredSize() const override;

    void draw(const CPaintRecord& record) override;
    void drawThumb(const CPaintRecord& record, int32_t position) override;
    void drawTrack(const CPaintRecord& record) override;

private:
    struct Geometry;

    const Geometry& getGeometry() const;
    CRect acrossFromThumb(const CRect& rect, int32_t from, int32_t to) const;
    CRect along(int32_t inset, int32_t from, int32_t to) const;
    CRect around(int32_t position, int32_t before, int32_t after, int32_t from, int32_t to) const;
    CPoint getSizeFor(int32_t fewest, int32_t most) const;
    void drawFill(const CPaintRecord& record, const CRect& rect);

    Look m_look;
    TrackFill m_fill;
    // What the fill looks like, one pixel wide; null when it has to be made anew.
    std::unique_ptr<CMemoryPixmap> m_strip;
};

}
