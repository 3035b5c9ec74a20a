/*
 * Draws lines, rectangles, ovals, regions, borders and frames through GDI, and scrolls or copies
 * pixels. Most GDI calls here use the pen and brush in the device context, so the paint is put
 * there first, with select or setPen, before the shape is drawn. Dots and region frames are fills,
 * for which paintInStyleOf briefly selects a brush made from the pen's style. The border helpers
 * work out rectangles or a region and leave the painting to fillRect and fillRegion.
 */
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/platform/gdi_handle.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include "standins/windows/drawing.h"
#include "standins/windows/region_handles.h"
#include <cmath>

namespace Zalmo {

const CBrush& CSystemPort::invertingBrush()
{
    return CDrawTools::instance(true)->getBrush(kBrush_Inverting);
}

namespace {

HBRUSH selectedBrush(HDC context)
{
    return GetCurrentObject(context, OBJ_BRUSH);
}

// Draws lines as they are, or for a wide pen as the area that it covers.
template <class Draw> void stroke(HDC context, const CPen& pen, Draw draw)
{
    if (pen.isThin()) {
        draw();
        return;
    }
    // Between these calls the lines are recorded, not drawn. WidenPath then makes them as wide as
    // the selected pen, and FillPath uses the selected brush, so both must be in the context
    // beforehand.
    BeginPath(context);
    draw();
    EndPath(context);
    WidenPath(context);
    FillPath(context);
}

// The system leaves out the last pixel of a line, so it gets one that lies a pixel further on.
CPoint beyondEnd(CPoint from, CPoint to)
{
    // Doubles, because the difference of two 32-bit coordinates may not fit in 32 bits.
    const double dx = static_cast<double>(to.x) - from.x;
    const double dy = static_cast<double>(to.y) - from.y;
    const int32_t right = dx > 0 ? 1 : -1;
    const int32_t down = dy > 0 ? 1 : -1;
    if (dx == 0)
        return movedPoint(to, 0, down);
    if (dy == 0)
        return movedPoint(to, right, 0);
    const double slope = dy / dx;
    // The longer direction advances by one pixel and the other follows the slope from the start.
    // (0, 0) to (4, 10) has slope 2.5, so y becomes 11 and x 11 / 2.5 = 4.4, rounded to 4; (0, 0)
    // to (10, 4) ends at (11, 4).
    if (std::abs(slope) >= 1) {
        const int32_t y = movedPoint(to, 0, down).y;
        const double x = from.x + roundToNearest((static_cast<double>(y) - from.y) / slope);
        return { truncateToInt32(x), y };
    }
    const int32_t x = movedPoint(to, right, 0).x;
    const double y = from.y + roundToNearest((static_cast<double>(x) - from.x) * slope);
    return { x, truncateToInt32(y) };
}

}

// The brush is made for this one call, so the pen takes its place in the context before it goes.
template <class Draw> void CSystemPort::paintInStyleOf(const CPen& pen, Draw draw)
{
    HDC context = getDC();
    const CBrush brush(pen.style());
    brush.selectInto(context);
    draw(context, selectedBrush(context));
    setPen(pen);
}

void CSystemPort::drawLineWithPen(int32_t x1, int32_t y1, int32_t x2, int32_t y2, const CPen& pen)
{
    // A line without length has no direction to extend, so it becomes a dot of the pen's size: a 3
    // by 3 pen at (10, 10) fills from 9 up to, but not including, 12 both ways.
    if (x1 == x2 && y1 == y2) {
        const CPoint size { pen.width(), pen.height() };
        const CRect dot = rectAt(movedPoint({ x1, y1 }, -(size.x / 2), -(size.y / 2)), size);
        paintInStyleOf(pen, [&](HDC context, HBRUSH brush) {
            const RECT rect { dot.left, dot.top, dot.right, dot.bottom };
            FillRect(context, &rect, brush);
        });
        return;
    }
    setPen(pen);
    HDC context = getDC();
    const CPoint end = pen.isThin() ? beyondEnd({ x1, y1 }, { x2, y2 }) : CPoint(x2, y2);
    stroke(context, pen, [&] {
        MoveToEx(context, x1, y1, nullptr);
        LineTo(context, end.x, end.y);
    });
}

void CSystemPort::drawLine(CPoint from, CPoint to, const CPen& pen)
{
    drawLineWithPen(from.x, from.y, to.x, to.y, pen);
    // Remembers the end that the caller gave, not the pixel beyond it.
    m_penPosition = to;
}

// The eraser counts only when there is neither brush nor pen. False means that there is nothing to
// paint with.
bool CSystemPort::select(Paint paint)
{
    if (paint.brush && paint.pen)
        setBrushAndPen(*paint.brush, *paint.pen);
    else if (paint.brush)
        setBrush(*paint.brush);
    else if (paint.pen)
        setPen(*paint.pen);
    else if (paint.eraser)
        setBackground(*paint.eraser);
    return paint.brush || paint.pen || paint.eraser;
}

void CSystemPort::drawRect(const CRect& rect, Paint paint)
{
    if (!select(paint))
        return;
    HDC context = getDC();
    if (paint.brush && paint.pen) {
        Rectangle(context, rect.left, rect.top, rect.right, rect.bottom);
        return;
    }
    if (paint.pen) {
        // The last line returns to the start, whose pixel the first one has drawn, so no end needs
        // extending.
        stroke(context, *paint.pen, [&] {
            MoveToEx(context, rect.left, rect.top, nullptr);
            LineTo(context, rect.right, rect.top);
            LineTo(context, rect.right, rect.bottom);
            LineTo(context, rect.left, rect.bottom);
            LineTo(context, rect.left, rect.top);
        });
        return;
    }
    // The cases with a pen have returned by now, so without a brush there must be an eraser.
    const CBrush& brush = paint.brush ? *paint.brush : *paint.eraser;
    if (brush.style().mode == TransferMode::Copy) {
        const RECT area { rect.left, rect.top, rect.right, rect.bottom };
        FillRect(context, &area, selectedBrush(context));
        return;
    }
    // Only regions follow the transfer mode.
    HRGN region = CRegion(rect).toHRGN();
    PaintRgn(context, region);
    DeleteObject(region);
}

void CSystemPort::drawOval(const CRect& rect, Paint paint)
{
    if (!select(paint))
        return;
    // Unless a thin pen draws the outline, the top left corner moves out by a pixel, from (10, 10)
    // to (9, 9), while right and bottom stay.
    const int32_t outline = paint.pen && paint.pen->isThin() ? 0 : 1;
    const CPoint corner = movedPoint(originOf(rect), -outline, -outline);
    Ellipse(getDC(), corner.x, corner.y, rect.right, rect.bottom);
}

void CSystemPort::drawRoundRect(const CRect& rect, Corner corner, Paint paint)
{
    if (!select(paint))
        return;
    // A negative width counts as 0 and a negative height as the width. Each then loses a pixel,
    // down to 0 at the least: width 8 with height -1 gives 7 and 7.
    const int32_t width = std::max(corner.width, 0);
    const int32_t height = corner.height < 0 ? width : corner.height;
    RoundRect(getDC(), rect.left, rect.top, rect.right, rect.bottom, std::max(width - 1, 0),
        std::max(height - 1, 0));
}

void CSystemPort::drawRegion(const CRegion& region, Paint paint)
{
    HDC context = getDC();
    const GdiHandle area(region.toHRGN());
    // The fill comes before the frame, which would otherwise be painted over. The pen is kept out
    // of select, as paintInStyleOf brings it in for the frame.
    if (paint.brush || (paint.eraser && !paint.pen)) {
        select({ paint.brush, nullptr, paint.eraser });
        PaintRgn(context, area.get());
    }
    if (paint.pen) {
        paintInStyleOf(*paint.pen, [&](HDC, HBRUSH brush) {
            FrameRgn(context, area.get(), brush, paint.pen->width(), paint.pen->height());
        });
    }
}

void CSystemPort::fillBorderParts(const CRect& outer, const CRect& insets, const BorderBrushes& brushes)
{
    // The eight parts meet without overlapping and leave out the middle. With outer 0 to 100 and
    // insets of 10, the top left part spans 0 to 10 both ways and the top one runs from 10 to 90.
    // A null brush leaves its part untouched.
    const CRect inner = shrunkRect(outer, insets);
    const std::pair<const CBrush*, CRect> parts[] = {
        { brushes.left, { outer.left, inner.top, inner.left, inner.bottom } },
        { brushes.topLeft, { outer.left, outer.top, inner.left, inner.top } },
        { brushes.top, { inner.left, outer.top, inner.right, inner.top } },
        { brushes.topRight, { inner.right, outer.top, outer.right, inner.top } },
        { brushes.right, { inner.right, inner.top, outer.right, inner.bottom } },
        { brushes.bottomRight, { inner.right, inner.bottom, outer.right, outer.bottom } },
        { brushes.bottom, { inner.left, inner.bottom, inner.right, outer.bottom } },
        { brushes.bottomLeft, { outer.left, inner.bottom, inner.left, outer.bottom } },
    };
    for (const auto& [brush, rect] : parts) {
        if (brush)
            fillRect(rect, *brush);
    }
}

// The edges run the full length and overlap in the corners. As listed, right covers top and bottom
// covers left; rotated by two, top covers right and left covers bottom. The other corners do not
// change: left lies over top, and right over bottom.
void CSystemPort::fillEdges(
    const CRect& outer, const CRect& insets, const EdgeBrushes& brushes, WinningEdges winning)
{
    const CRect inner = shrunkRect(outer, insets);
    std::pair<const CBrush*, CRect> edges[] = {
        { brushes.top, { outer.left, outer.top, outer.right, inner.top } },
        { brushes.left, { outer.left, outer.top, inner.left, outer.bottom } },
        { brushes.bottom, { outer.left, inner.bottom, outer.right, outer.bottom } },
        { brushes.right, { inner.right, outer.top, outer.right, outer.bottom } },
    };
    // The last one wins.
    if (winning == WinningEdges::TopLeft)
        std::rotate(edges, edges + 2, edges + 4);
    for (const auto& [brush, rect] : edges) {
        if (brush)
            fillRect(rect, *brush);
    }
}

void CSystemPort::fillFrame(const CRect& rect, const CRect& insets, const CBrush& brush)
{
    // As a single region the frame is painted once, corners included, which matters for a brush
    // that combines with the pixels below.
    CRegion frame;
    frame.setRectMinusRect(rect, shrunkRect(rect, insets));
    fillRegion(frame, brush);
}

// Pixels that move in from outside the rectangle are not available, so the area left uncovered is
// returned, in drawing coordinates, for the caller to paint.
CRegion CSystemPort::scroll(const CRect& rect, int32_t dx, int32_t dy)
{
    HDC context = resetDC();
    const RECT area { rect.left, rect.top, rect.right, rect.bottom };
    RECT bounds;
    const GdiHandle exposed(CreateRectRgn(0, 0, 0, 0));
    ScrollDC(context, dx, dy, &area, &area, exposed.get(), &bounds);

    CRegion result;
    result.setFromHRGN(
        exposed.get(), ZalmoSDKWrapper::instance().getDCScale(context), CRegion::Unreadable::Keep);
    localToDrawing(result);
    return result;
}

void CSystemPort::copyBits(CSystemPort& source, const CRect& sourceRect, const CRect& targetRect)
{
    HDC target = resetDC();
    const CPoint from { widthOf(sourceRect), heightOf(sourceRect) };
    const CPoint to { widthOf(targetRect), heightOf(targetRect) };
    // One shrinking side decides, even if the other grows: 40 by 40 into 80 by 20 takes HALFTONE.
    SetStretchBltMode(target, to.x < from.x || to.y < from.y ? HALFTONE : BLACKONWHITE);
    StretchBlt(target, targetRect.left, targetRect.top, to.x, to.y, source.getDC(), sourceRect.left,
        sourceRect.top, from.x, from.y, SRCCOPY);
}

}
