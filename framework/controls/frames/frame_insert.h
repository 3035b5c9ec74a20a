#pragma once

#include "framework/views/pane.h"

namespace Zalmo {

// Lies in one of the bands around the interior of a frame pane, which gets as wide as it needs: the title of
// a group. The frame leaves room around what is in it.
class CFrameInsert : public CPane
{
public:
    enum Band : int32_t { kLeft, kTop, kRight, kBottom };

    CFrameInsert(CView& parent, const ViewParameters& parameters, Band band);
    CFrameInsert(CView& parent, const CBuildContext& context);

    // Where the frame pane shows, and where what is behind it does, in the insert's coordinates.
    struct DrawRegions
    {
        CRegion frame;
        CRegion behind;
    };
    DrawRegions getDrawRegions() const;

    void draw(const CPaintRecord& record) override;
    Background getBackgroundBrush() const override;

private:
    void widenBand(Band band);
};

}
