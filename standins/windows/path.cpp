/*
 * Records figures as a list of steps and replays them on a cairo canvas. Lines and curves first go
 * through goOnFrom, which connects them to the open figure, and then through add, the one place
 * here that stores steps and widens the bounds. Rectangles and ellipses are built from those same
 * calls. An ellipse's steps carry a mark, so that replaying can shift them alone.
 */
#include "standins/windows/path.h"

#include <algorithm>
#include <cairo.h>

void Path::add(Kind kind, std::initializer_list<PathPoint> points)
{
    // The first point seeds the bounds, so they don't reach back to values held before. A Close
    // has no points, but it needs an open figure and so is not the first step.
    if (steps_.empty() && points.size())
        lowest_ = highest_ = *points.begin();
    Step& step = steps_.emplace_back(kind, isAddingEllipse_);
    std::ranges::copy(points, step.points);
    // Control points count too, so the bounds may be wider than the curve itself. After the loop
    // last_ is the end point, since that comes last in a step.
    for (const auto& [x, y] : points) {
        lowest_ = { std::min(lowest_.x, x), std::min(lowest_.y, y) };
        highest_ = { std::max(highest_.x, x), std::max(highest_.y, y) };
        last_ = { x, y };
    }
}

void Path::closeFigure()
{
    if (isFigureOpen_)
        add(Kind::Close, {});
    isFigureOpen_ = false;
}

// Starts a figure at the point, or joins it to the open one. After a line to (10, 0), going on
// from (10, 0) adds nothing, while going on from (10, 5) first adds a line there.
void Path::goOnFrom(PathPoint point)
{
    if (!isFigureOpen_)
        add(Kind::Move, { point });
    else if (point != last_)
        add(Kind::Line, { point });
    isFigureOpen_ = true;
}

void Path::addLine(PathPoint from, PathPoint to)
{
    goOnFrom(from);
    add(Kind::Line, { to });
}

void Path::addCurve(PathPoint from, PathPoint firstControl, PathPoint secondControl, PathPoint to)
{
    goOnFrom(from);
    add(Kind::Curve, { firstControl, secondControl, to });
}

// Three sides are drawn and closing adds the fourth. Corner (10, 20) with size 30 by 40 runs
// through (40, 20) and (40, 60) to (10, 60).
void Path::addRectangle(PathPoint corner, double width, double height)
{
    startFigure();
    const PathPoint opposite { corner.x + width, corner.y + height };
    addLine(corner, { opposite.x, corner.y });
    addLine({ opposite.x, corner.y }, opposite);
    addLine(opposite, { corner.x, opposite.y });
    closeFigure();
}

void Path::addEllipse(PathPoint corner, double width, double height)
{
    // How far the control points of a quarter lie from its ends, in radii.
    constexpr double kQuarter = 0.5522847498;
    startFigure();
    // Has to be set before the first curve and cleared after closing, because add copies it into
    // each step.
    isAddingEllipse_ = true;
    const PathPoint centre { corner.x + width / 2, corner.y + height / 2 };
    const auto at = [&](double x, double y) {
        return PathPoint { centre.x + x * width / 2, centre.y + y * height / 2 };
    };
    // Each quarter starts at exactly the point where the one before ended, so no joining lines
    // arise. For a 20 by 10 box at the origin the ends are (20, 5), (10, 10), (0, 5), (10, 0) and
    // (20, 5) again.
    addCurve(at(1, 0), at(1, kQuarter), at(kQuarter, 1), at(0, 1));
    addCurve(at(0, 1), at(-kQuarter, 1), at(-1, kQuarter), at(-1, 0));
    addCurve(at(-1, 0), at(-1, -kQuarter), at(-kQuarter, -1), at(0, -1));
    addCurve(at(0, -1), at(kQuarter, -1), at(1, -kQuarter), at(1, 0));
    closeFigure();
    isAddingEllipse_ = false;
}

// Adds to the canvas's current path without stroking or filling it. The shift is not part of the
// recorded bounds.
void Path::traceOn(cairo_t* canvas, double ellipseShift) const
{
    for (const auto& [kind, isOfEllipse, points] : steps_) {
        const double shift = isOfEllipse ? ellipseShift : 0;
        const auto& [first, second, third] = points;
        switch (kind) {
        case Kind::Move:
            cairo_move_to(canvas, first.x + shift, first.y + shift);
            break;
        case Kind::Line:
            cairo_line_to(canvas, first.x + shift, first.y + shift);
            break;
        case Kind::Curve:
            cairo_curve_to(canvas, first.x + shift, first.y + shift, second.x + shift, second.y + shift,
                third.x + shift, third.y + shift);
            break;
        case Kind::Close:
            cairo_close_path(canvas);
            break;
        }
    }
}
