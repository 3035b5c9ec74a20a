/*
 * Makes GDI+ brushes, pens and paths that free themselves, and throws when the library leaves the
 * pointer null. The path makers build on one another, from an empty path through joined lines to a
 * closed figure. GDI+ has to be started first.
 */
#include "framework/drawing/smooth_tools.h"

#include "framework/core/errors/exception.h"

namespace Zalmo::Smooth {

Brush makeBrush(uint32_t argb)
{
    GpSolidFill* brush = nullptr;
    GdipCreateSolidFill(argb, &brush);
    OSThrowNull(brush);
    return Brush(brush);
}

Pen makePen(uint32_t argb)
{
    GpPen* pen = nullptr;
    GdipCreatePen1(argb, 1, UnitPixel, &pen);
    OSThrowNull(pen);
    GdipSetPenLineCap197819(pen, LineCapRound, LineCapRound, DashCapRound);
    GdipSetPenLineJoin(pen, LineJoinRound);
    return Pen(pen);
}

Path makePath()
{
    GpPath* path = nullptr;
    GdipCreatePath(FillModeAlternate, &path);
    OSThrowNull(path);
    return Path(path);
}

Path makeLines(Points points)
{
    Path made = makePath();
    GpPath* const path = made.get();
    // Three points make two lines; a single one leaves the path empty.
    for (const GpPointF* to = points.begin() + 1; to < points.end(); ++to)
        GdipAddPathLine(path, to[-1].X, to[-1].Y, to->X, to->Y);
    return made;
}

Path makePolygon(Points points)
{
    Path path = makeLines(points);
    GdipClosePathFigure(path.get());
    return path;
}

Path makeChamferedRect(const CFloatRect& rect)
{
    // A rectangle from 0, 0 to 10, 6 gives 1, 0 and 9, 0, then 10, 1 and so on clockwise. Below
    // two units of width or height the points cross.
    const auto [l, t, r, b] = rect;
    return makePolygon({ { l + 1, t }, { r - 1, t }, { r, t + 1 }, { r, b - 1 }, { r - 1, b }, { l + 1, b },
        { l, b - 1 }, { l, t + 1 } });
}

}
