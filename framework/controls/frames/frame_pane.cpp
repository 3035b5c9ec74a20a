/*
 * Works out the room that a frame takes, where its parts lie, and in which order they are drawn.
 * The insets asked for are raised to what the style needs, and both the layout and the interior
 * rectangles start from that result. draw hands what the frame does not cover to drawInterior,
 * which derived panes override, and puts the frame graphic on last.
 */
#include "framework/controls/frames/frame_pane.h"

#include "framework/controls/draw_part.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CFramePane> builder("CFramePane");

}

CRect frameInsets(uint32_t style, const CRect& insets)
{
    // Each side is taken by itself: where the style needs 2, a wanted 0 becomes 2 and a wanted 16
    // stays 16.
    const CRect ring = CFrameGraphic::getStyleInsets(style);
    return { std::max(insets.left, ring.left), std::max(insets.top, ring.top),
        std::max(insets.right, ring.right), std::max(insets.bottom, ring.bottom) };
}

FrameLayout frameLayout(uint32_t style, const CRect& insets, const CRect& rect)
{
    const CRect ring = CFrameGraphic::getStyleInsets(style);
    const CRect all = frameInsets(style, insets);
    // Gives the free room outside the frame line. With 16 in all and 2 for the line it is 14 - 7 =
    // 7; with 15 it is 13 - 6 = 7, so an odd pixel goes outside. It is never negative, since
    // frameInsets gives at least the ring.
    const auto outside = [](int32_t whole, int32_t own) { return whole - own - (whole - own) / 2; };
    const CRect outer = shrunkRect(rect,
        { outside(all.left, ring.left), outside(all.top, ring.top), outside(all.right, ring.right),
            outside(all.bottom, ring.bottom) });
    return { outer, shrunkRect(outer, ring), shrunkRect(rect, all) };
}

CFramePane::CFramePane(
    CView& parent, const ViewParameters& parameters, uint32_t frameStyle, const CRect& insets)
    : CPane(parent, parameters.with(kView_Target))
    , m_frameStyle(frameStyle)
    , m_insets(insets)
{
}

CFramePane::CFramePane(CView& parent, const CBuildContext& context)
    : CFramePane(parent, context, readViewParameters(context, &parent),
        static_cast<uint32_t>(readFrameStyle(context, kFrameEmpty)), readFrameSize(context, {}))
{
}

CFramePane::CFramePane(CView& parent, const CBuildContext& context, const ViewParameters& parameters,
    uint32_t frameStyle, const CRect& insets)
    : CPane(parent, context, parameters.with(kView_Target))
    , m_frameStyle(frameStyle)
    , m_insets(insets)
{
}

// Static, because fillDefaults has only the description to work from and no pane.
CRect CFramePane::readEffectiveInsets(const CBuildContext& context)
{
    const auto style = static_cast<uint32_t>(readFrameStyle(context, kFrameEmpty));
    return frameInsets(style, readFrameSize(context, {}));
}

void CFramePane::fillDefaults(CBuildContext& context)
{
    const CRect insets = readEffectiveInsets(context);
    context.attributes.setDefaultSize(insets.left + insets.right, insets.top + insets.bottom);
    context.attributes.setDefaultMargins(insets);
}

void CFramePane::setInsets(const CRect& insets)
{
    // getInteriorRect works from this value, so its answers change from the next call on.
    m_insets = insets;
    if (isVisible())
        invalidateAllClipped();
}

CRect CFramePane::getEffectiveInsets() const
{
    return frameInsets(m_frameStyle, m_insets);
}

CRect CFramePane::getInteriorRect(int32_t part) const
{
    const CRect content = getContentRect();
    const CRect interior = shrunkRect(content, getEffectiveInsets());
    // Top and bottom bands have the full width and side bands the full height, so they overlap in
    // the corners. A content of 100 by 60 with insets 4, 16, 4, 4 has its interior at 4, 16, 96,
    // 56 and its top band at 0, 0, 100, 16. An unknown part gives the interior.
    switch (part) {
    case kInterior_FrameInsertTop:
        return { content.left, content.top, content.right, interior.top };
    case kInterior_FrameInsertLeft:
        return { content.left, content.top, interior.left, content.bottom };
    case kInterior_FrameInsertBottom:
        return { content.left, interior.bottom, content.right, content.bottom };
    case kInterior_FrameInsertRight:
        return { interior.right, content.top, content.right, content.bottom };
    default:
        return interior;
    }
}

Background CFramePane::getBackgroundBrush() const
{
    // The test is for a range, so the divider styles must keep consecutive values with these two
    // at the ends.
    if (m_frameStyle >= kDividerLeftUIB && m_frameStyle <= kDividerBottomUIB)
        return { CFrameGraphic::getLineBrush(), {} };
    return CPane::getBackgroundBrush();
}

void CFramePane::draw(const CPaintRecord& record)
{
    if (m_frameStyle == kFrameEmpty)
        return drawInterior(record);
    const FrameLayout layout = frameLayout(m_frameStyle, m_insets, getContentRect());
    CFrameGraphic frame(layout.outer, m_frameStyle);
    // Stays empty for a frame that needs a backdrop, and then drawInterior gets the whole record.
    // Otherwise the ring is left out and is painted only once, by the frame.
    CRegion covered;
    if (!frame.needsBackdrop())
        covered.setRectMinusRect(layout.outer, layout.inner);
    drawOutside(record, covered, [this](const CPaintRecord& rest) { drawInterior(rest); });
    // Must follow the interior, which would otherwise cover a frame that needs a backdrop. Passing
    // the record's own region clips the graphic to it.
    drawPart(record, record.region, [&](const CPaintRecord&) { record.port.drawGraphic(frame); });
}

}
