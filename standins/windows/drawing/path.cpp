/*
 * Builds figures as a list of steps and keeps the bounds of their points up to date. The public
 * methods go through goOnFrom, which begins a figure or continues the open one, and through add,
 * the one place where steps, bounds and the last point change. Whether a figure is open decides if
 * the next point becomes a move or a line.
 */
#include "standins/windows/drawing/path.h"
#include <algorithm>

void Path::add(Kind kind, std::initializer_list<PathPoint> points)
{
    // The bounds start at the first point; starting from zero would stretch them to the origin.
    if (m_steps.empty() && points.size())
        m_lowest = m_highest = *points.begin();
    PathStep& step = m_steps.emplace_back(kind);
    std::ranges::copy(points, step.points);
    for (const auto& [x, y] : points) {
        // Control points count as well. A curve never leaves the hull of its points, so the bounds
        // hold it, if sometimes loosely.
        m_lowest = { std::min(m_lowest.x, x), std::min(m_lowest.y, y) };
        m_highest = { std::max(m_highest.x, x), std::max(m_highest.y, y) };
        m_last = { x, y };
    }
}

void Path::closeFigure()
{
    if (m_isFigureOpen)
        add(Kind::Close, {});
    m_isFigureOpen = false;
}

// Three cases: a move when no figure is open, a line when the point is elsewhere, and no step when
// the figure is already there.
void Path::goOnFrom(PathPoint point)
{
    if (!m_isFigureOpen)
        add(Kind::Move, { point });
    else if (point != m_last)
        add(Kind::Line, { point });
    m_isFigureOpen = true;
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

void Path::addRectangle(PathPoint corner, double width, double height)
{
    startFigure();
    const PathPoint opposite { corner.x + width, corner.y + height };
    addLine(corner, { opposite.x, corner.y });
    addLine({ opposite.x, corner.y }, opposite);
    addLine(opposite, { corner.x, opposite.y });
    // Closing draws the fourth side.
    closeFigure();
}

void Path::addEllipse(PathPoint corner, double width, double height)
{
    // How far the control points of a quarter lie from its ends, in radii.
    constexpr double kQuarter = 0.5522847498;
    startFigure();
    const PathPoint centre { corner.x + width / 2, corner.y + height / 2 };
    // Maps a circle of radius 1 onto the box: with the corner at 0, 0, width 10 and height 6,
    // at(1, 0) is 10, 3.
    const auto at = [&](double x, double y) {
        return PathPoint { centre.x + x * width / 2, centre.y + y * height / 2 };
    };
    addCurve(at(1, 0), at(1, kQuarter), at(kQuarter, 1), at(0, 1));
    addCurve(at(0, 1), at(-kQuarter, 1), at(-1, kQuarter), at(-1, 0));
    addCurve(at(-1, 0), at(-1, -kQuarter), at(-kQuarter, -1), at(0, -1));
    addCurve(at(0, -1), at(kQuarter, -1), at(1, -kQuarter), at(1, 0));
    closeFigure();
}

// `figure` must be at a Move. A curve counts as slanted, and so does a slanted way back to the
// first point, even without a Close.
bool Path::hasSlantedLine(Steps::const_iterator figure, Steps::const_iterator end)
{
    const auto isSlanted = [](PathPoint from, PathPoint to) { return from.x != to.x && from.y != to.y; };
    const PathPoint first = figure->points[0];
    PathPoint last = first;
    for (auto step = figure + 1; step != end && step->kind != Kind::Move; ++step) {
        if (step->kind == Kind::Curve || (step->kind == Kind::Line && isSlanted(last, step->points[0])))
            return true;
        if (step->kind == Kind::Line)
            last = step->points[0];
    }
    return isSlanted(last, first);
}

Path::Steps Path::stepsWithSlantsMoved(double distance) const
{
    Steps moved = m_steps;
    double shift = 0;
    for (auto step = m_steps.begin(); step != m_steps.end(); ++step) {
        // Decided once for each figure, so that it moves as a whole and keeps its form.
        if (step->kind == Kind::Move)
            shift = hasSlantedLine(step, m_steps.end()) ? distance : 0;
        for (PathPoint& point : moved[step - m_steps.begin()].points)
            point = { point.x + shift, point.y + shift };
    }
    return moved;
}
