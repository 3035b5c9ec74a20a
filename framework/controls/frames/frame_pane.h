#pragma once

#include "framework/views/pane.h"

namespace Zalmo {

// The room of a frame on each side: what its style needs, or more where that is asked for.
CRect frameInsets(uint32_t style, const CRect& insets);

// Where a frame and what is in it lie in a rectangle.
struct FrameLayout
{
    CRect outer;
    CRect inner;
    CRect interior;
};

// A frame is drawn in the middle of the room that it has on each side.
FrameLayout frameLayout(uint32_t style, const CRect& insets, const CRect& rect);

// A pane with a frame around its interior. Other panes can be put into the interior, and into the bands
// beside it that the frame runs through (see InteriorPart and CFrameInsert). All but the frame shows the
// parent.
class CFramePane : public CPane
{
public:
    CFramePane(
        CView& parent, const ViewParameters& parameters, uint32_t frameStyle, const CRect& insets = {});
    CFramePane(CView& parent, const CBuildContext& context);
    CFramePane(CView& parent, const CBuildContext& context, const ViewParameters& parameters,
        uint32_t frameStyle, const CRect& insets = {});
    static void fillDefaults(CBuildContext& context);

    uint32_t getFrameStyle() const { return m_frameStyle; }
    // What was asked for on each side.
    CRect getInsets() const { return m_insets; }
    void setInsets(const CRect& insets);
    // With what the style needs.
    CRect getEffectiveInsets() const;

    // All but the frame. Clipped to the record's region.
    virtual void drawInterior(const CPaintRecord& record) { paint(record); }

    CRect getInteriorRect(int32_t part) const override;
    Background getBackgroundBrush() const override;
    void draw(const CPaintRecord& record) override;

protected:
    // With the frame of a description.
    static CRect readEffectiveInsets(const CBuildContext& context);

private:
    uint32_t m_frameStyle;
    CRect m_insets;
};

}
