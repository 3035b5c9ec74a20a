/*
 * Draws frames, dividers and pane borders whose look and width both come from one table row per
 * style. Measuring, insetting and drawing all find that row through rowOf, so the room a style
 * takes and the pixels it fills are kept in one place. Rows hold functions that make brushes, and
 * drawRing calls them at each draw, so the draw tools are asked anew every time. CFrameBorder
 * works outwards from a pane's frame: it grows the rectangle by the insets, has the owner paint
 * behind a frame that leaves a gap, and hands the graphic to the port.
 */
#include "framework/drawing/frame_graphic.h"

#include "framework/core/process/process.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/paint_record.h"
#include "framework/drawing/system_port.h"
#include <algorithm>

namespace Zalmo {

namespace {

constexpr CRect kOnePixel { 1, 1, 1, 1 };
constexpr CRect kTwoPixels { 2, 2, 2, 2 };

using MakeBrush = CBrush();

// Each brush kind gets a plain function of its own, so that the constexpr table can hold its
// address before there are any draw tools to ask.
template <BrushKind kind> CBrush themed()
{
    return CDrawTools::instance(true)->getBrush(kind);
}

CBrush makeRingBrush()
{
    const CColor shadow = CDrawTools::instance(true)->getColor(kColor_Shadow);
    // The product is an int, so it does not wrap at 8 bits: 200 becomes 600 / 4 = 150.
    const auto darkened = [](uint8_t part) { return static_cast<uint8_t>(part * 3 / 4); };
    return CBrush(CColor(darkened(shadow.red()), darkened(shadow.green()), darkened(shadow.blue())));
}

// The edges of what stands out or is sunk in. The system's own colours are made for light windows.
template <ColorKind inTheme1, ColorKind inDarkThemes, ColorKind inOthers> CBrush edge()
{
    // Without a current process the theme counts as 0, which takes the colour for the others, as 4
    // would.
    const int32_t theme = CProcess::getCurrent() ? CProcess::getCurrent()->getUIBrightness() : 0;
    const ColorKind kind = theme == 1 ? inTheme1 : theme == 2 || theme == 3 ? inDarkThemes : inOthers;
    return CBrush(CDrawTools::instance(true)->getColor(kind));
}

// A line of one pixel around a rectangle.
struct Ring
{
    enum Form : uint8_t {
        None,
        Plain,
        // The first brush at the left and the top, the second at the right and the bottom; one of them has
        // the two corners in between.
        FirstInCorners,
        SecondInCorners,
        // The second brush in all four corners.
        Corners,
        // Only on the sides where the style takes room.
        Sides,
    };

    Form form = None;
    // Needed by every form but None, since drawRing calls it without a test. A null second brush
    // means that the first one is used again.
    MakeBrush* first = nullptr;
    MakeBrush* second = nullptr;
};

struct FrameRow
{
    uint32_t style;
    // Besides giving the room taken, these choose the sides that a ring of the form Sides fills.
    CRect insets;
    Ring outer;
    Ring inner;
};

constexpr MakeBrush* kHighlight = themed<kBrush_Highlight>;
constexpr MakeBrush* kShadow = themed<kBrush_Shadow>;
constexpr MakeBrush* kLitEdge = edge<kColor_Button, kColor_ButtonOutline, kColor_Highlight>;
constexpr MakeBrush* kDarkEdge = edge<kColor_Divider, kColor_Divider, kColor_Shadow>;
constexpr Ring kThemedSides { Ring::Sides, themed<kBrush_Divider> };
constexpr Ring kLineSides { Ring::Sides, CFrameGraphic::getLineBrush };

// A row with two pixels of room and no inner ring leaves its second pixel unfilled, and
// needsBackdrop finds it by just that. Adding or removing an inner ring therefore also changes
// whether the owner paints first.
constexpr FrameRow kFrames[] = {
    { kFramePrimaryGroup, kTwoPixels, { Ring::Plain, themed<kBrush_Frame> }, {} },
    { kFrameSecondaryGroup, kTwoPixels, { Ring::Plain, themed<kBrush_Frame> }, {} },
    { kFrameSolidDark, kOnePixel, { Ring::Plain, themed<kBrush_Dark> }, {} },
    { kFrameSolidGray, kOnePixel, { Ring::Plain, kShadow }, {} },
    { kFrameSolidLight, kOnePixel, { Ring::Plain, kHighlight }, {} },
    { kFrameActiveBorder, kTwoPixels, { Ring::Plain, themed<kBrush_Frame> }, {} },
    { kFrameDimBorder, kTwoPixels, { Ring::Plain, themed<kBrush_DimFrame> }, {} },
    { kFrameOut3D, kOnePixel, { Ring::FirstInCorners, kLitEdge, kDarkEdge }, {} },
    { kFrameIn3D, kOnePixel, { Ring::SecondInCorners, kDarkEdge, kLitEdge }, {} },
    { kFrameScrollerWell, kOnePixel, { Ring::Plain, themed<kBrush_Frame> }, {} },
    { kFrameEtched, kTwoPixels, { Ring::SecondInCorners, kDarkEdge, kLitEdge },
        { Ring::SecondInCorners, kLitEdge, kDarkEdge } },
    { kFrameTargetRing, kTwoPixels, { Ring::Corners, kShadow, themed<kBrush_Face> },
        { Ring::Corners, makeRingBrush, kShadow } },
    { kFramePlacard, kTwoPixels, { Ring::Plain, themed<kBrush_DimFrame> }, {} },
    { kDividerLeft, { 1, 0, 0, 0 }, kThemedSides, {} },
    { kDividerTop, { 0, 1, 0, 0 }, kThemedSides, {} },
    { kDividerRight, { 0, 0, 1, 0 }, kThemedSides, {} },
    { kDividerBottom, { 0, 0, 0, 1 }, kThemedSides, {} },
    { kDividerLeftRight, { 1, 0, 1, 0 }, kThemedSides, {} },
    { kDividerTopBottom, { 0, 1, 0, 1 }, kThemedSides, {} },
    { kDividerLeftUIB, { 1, 0, 0, 0 }, kLineSides, {} },
    { kDividerTopUIB, { 0, 1, 0, 0 }, kLineSides, {} },
    { kDividerRightUIB, { 0, 0, 1, 0 }, kLineSides, {} },
    { kDividerBottomUIB, { 0, 0, 0, 1 }, kLineSides, {} },
};

const FrameRow& rowOf(uint32_t style)
{
    // Static because a reference to it is returned: it has to outlive the call, as the rows of the
    // table do.
    static constexpr FrameRow kNothing { kFrameEmpty, {}, {}, {} };
    const auto row = std::ranges::find(kFrames, style, &FrameRow::style);
    return row == std::end(kFrames) ? kNothing : *row;
}

void drawRing(CSystemPort& port, const CRect& rect, const Ring& ring, const CRect& sides)
{
    if (ring.form == Ring::None)
        return;
    // The port is given pointers to these brushes, so they are made ahead of the switch and live
    // until its call returns.
    const CBrush first = ring.first();
    const CBrush second = ring.second ? ring.second() : first;
    // A null brush leaves a side out: kDividerLeftRight has { 1, 0, 1, 0 }, which gives brush,
    // null, brush, null.
    const auto ifWanted = [&](int32_t width) { return width > 0 ? &first : nullptr; };
    // This lets the lit edge have both shared corners in kFrameOut3D, where it is the first brush,
    // and in kFrameIn3D, where it is the second.
    const CBrush& between = ring.form == Ring::FirstInCorners ? first : second;
    switch (ring.form) {
    case Ring::None:
        return;
    case Ring::Plain:
        return port.fillFrame(rect, kOnePixel, first);
    case Ring::FirstInCorners:
    case Ring::SecondInCorners:
        return port.fillBorderParts(rect, kOnePixel,
            { .left = &first,
                .topLeft = &first,
                .top = &first,
                .topRight = &between,
                .right = &second,
                .bottomRight = &second,
                .bottom = &second,
                .bottomLeft = &between });
    case Ring::Corners:
        // The parts go clockwise from the left side, so the first brush falls on the sides and the
        // second on the corners.
        return port.fillBorderParts(
            rect, kOnePixel, { &first, &second, &first, &second, &first, &second, &first, &second });
    case Ring::Sides:
        return port.fillEdges(rect, kOnePixel,
            { ifWanted(sides.left), ifWanted(sides.top), ifWanted(sides.right), ifWanted(sides.bottom) },
            CSystemPort::WinningEdges::BottomRight);
    }
}

}

void CFrameGraphic::draw(CSystemPort& port)
{
    const FrameRow& row = rowOf(m_style);
    drawRing(port, m_rect, row.outer, row.insets);
    // The inner ring lies directly inside the outer one: for (0, 0, 10, 10) it runs around (1, 1,
    // 9, 9). Rows without one return at once from drawRing.
    drawRing(port, shrunkRect(m_rect, kOnePixel), row.inner, row.insets);
}

bool CFrameGraphic::needsBackdrop() const
{
    const FrameRow& row = rowOf(m_style);
    // True for kFrameDimBorder, false for kFrameEtched, which fills both pixels, and for
    // kFrameSolidDark, which takes only one.
    return row.insets == kTwoPixels && row.inner.form == Ring::None;
}

CBrush CFrameGraphic::getLineBrush()
{
    const auto brightness = static_cast<float>(CProcess::getCurrent()->getScale());
    const float level = brightness < 0.47F ? brightness + 0.24F : brightness - 0.24F;
    const auto gray = static_cast<uint8_t>(static_cast<int32_t>(level * 255));
    return CBrush(CColor(gray, gray, gray));
}

CRect CFrameGraphic::getStyleInsets(uint32_t style)
{
    return rowOf(style).insets;
}

CRect CFrameGraphic::insetRect(const CRect& rect, uint32_t style)
{
    return shrunkRect(rect, getStyleInsets(style));
}

CRect CFrameGraphic::outsetRect(const CRect& rect, uint32_t style)
{
    return grownRect(rect, getStyleInsets(style));
}

CRegion CFrameBorder::getOuterRegion(const CRect& frame) const
{
    return CRegion(CFrameGraphic::outsetRect(frame, m_style));
}

CRegion CFrameBorder::getBorderRegion(const CRect& frame) const
{
    CRegion border;
    // Around (10, 10, 20, 20) a two-pixel style reaches (8, 8, 22, 22), and the band between them
    // is left. A style that takes no room leaves an empty region.
    CRegion::subtract(getOuterRegion(frame), CRegion(frame), border);
    return border;
}

void CFrameBorder::draw(const CPaintRecord& record, const CRect& frame)
{
    CFrameGraphic graphic(CFrameGraphic::outsetRect(frame, m_style), m_style);
    // The owner paints before the ring, which it would otherwise cover. A border of such a style
    // needs setOwner before its first draw.
    if (graphic.needsBackdrop())
        owner()->paint(record);
    record.port.drawGraphic(graphic);
}

}
