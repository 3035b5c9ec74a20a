/*
 * An insert widens the band of its parent frame as it is built, then fills that band in two parts.
 * getDrawRegions splits its bounds into a margin around the visible children and the rest. draw
 * paints the rest with the insert's own paint and the margin with the parent's, so that the title
 * stands free of what runs through the band. The background brush comes from further up, from the
 * parent of the frame.
 */
#include "framework/controls/frames/frame_insert.h"

#include "framework/controls/draw_part.h"
#include "framework/controls/frames/frame_pane.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

// Between the frame and what interrupts it.
constexpr int32_t kGap = 2;

const CPaneBuilder<CFrameInsert> builder("CFrameInsert");

// Vertical goes before horizontal: First vertically with Last horizontally gives kTop. So do
// attributes that name no side.
CFrameInsert::Band readBand(const CLayoutAttributes& attributes)
{
    enum : int32_t { First = 1, Last = 2 };
    if (attributes.vertical == First)
        return CFrameInsert::kTop;
    if (attributes.vertical == Last)
        return CFrameInsert::kBottom;
    if (attributes.horizontal == First)
        return CFrameInsert::kLeft;
    return attributes.horizontal == Last ? CFrameInsert::kRight : CFrameInsert::kTop;
}

}

CFrameInsert::CFrameInsert(CView& parent, const ViewParameters& parameters, Band band)
    : CPane(parent, parameters.with(kView_Target))
{
    widenBand(band);
}

CFrameInsert::CFrameInsert(CView& parent, const CBuildContext& context)
    : CPane(parent, context, readViewParameters(context, &parent).with(kView_Target))
{
    widenBand(readBand(context.attributes));
}

void CFrameInsert::widenBand(Band band)
{
    // Below any other parent the insert is a plain pane and changes nothing.
    auto* frame = dynamic_cast<CFramePane*>(getParent());
    if (!frame)
        return;
    CRect insets = frame->getInsets();
    const CPoint size { widthOf(getContentRect()), heightOf(getContentRect()) };
    // A band only grows. With an inset of 8 a content height of 16 makes it 16, and one of 5
    // leaves it at 8, so several inserts can share a band.
    const auto widen = [](int32_t& inset, int32_t wanted) { inset = std::max(inset, wanted); };
    switch (band) {
    case kLeft:
        widen(insets.left, size.x);
        break;
    case kTop:
        widen(insets.top, size.y);
        break;
    case kRight:
        widen(insets.right, size.x);
        break;
    case kBottom:
        widen(insets.bottom, size.y);
        break;
    }
    frame->setInsets(insets);
}

CFrameInsert::DrawRegions CFrameInsert::getDrawRegions() const
{
    DrawRegions regions { .frame = CRegion(getBounds()) };
    for (uint32_t index = 0; index < getChildCount(); ++index) {
        const CPane& child = *getChildAt(index);
        if (!child.isVisible())
            continue;
        // A child at 10 to 50 across and 2 to 14 down frees 8 to 52 and 0 to 16.
        const CRect place = child.localToParent(child.getOuterRegion().getBounds());
        CRegion::unite(regions.behind,
            CRegion(place.left - kGap, place.top - kGap, place.right + kGap, place.bottom + kGap),
            regions.behind);
    }
    // The margin may reach over the edge of the insert, so it is cut to the bounds first.
    CRegion::intersect(regions.behind, regions.frame, regions.behind);
    CRegion::subtract(regions.frame, regions.behind, regions.frame);
    return regions;
}

void CFrameInsert::draw(const CPaintRecord& record)
{
    auto* frame = dynamic_cast<CPane*>(getParent());
    if (!frame)
        return paint(record);
    const DrawRegions regions = getDrawRegions();
    drawPart(record, regions.frame, [this](const CPaintRecord& part) { paint(part); });
    drawPart(record, regions.behind, [&](const CPaintRecord& part) {
        const CRegion region = localToParent(part.region);
        // The parent paints in its own coordinates, so the region, the origin and the clip all
        // have to change over to them.
        part.port.moveOrigin(getOriginInParent());
        part.port.setClip(region);
        frame->paint({ part.port, region });
    });
}

Background CFrameInsert::getBackgroundBrush() const
{
    const CView* frame = getParent();
    const CView* behind = frame ? frame->getParent() : nullptr;
    if (!behind)
        return CPane::getBackgroundBrush();
    Background background = behind->getBackgroundBrush();
    // Goes down two levels, from the frame's parent to the frame and on to the insert, so that a
    // pattern continues without a seam.
    background.patternOrigin = parentToLocal(frame->parentToLocal(background.patternOrigin));
    return background;
}

}
