#pragma once

#include "standins/windows/types.h"
#include <initializer_list>
#include <vector>

struct PathPoint
{
    double x;
    double y;

    friend bool operator==(const PathPoint&, const PathPoint&) = default;
};

// A line to one point, or a curve by way of two others.
struct PathStep
{
    enum class Kind { Move, Line, Curve, Close };

    Kind kind;
    PathPoint points[3] = {};
};

// Figures of lines and curves.
class Path
{
public:
    using Steps = std::vector<PathStep>;

    bool isEmpty() const { return m_steps.empty(); }
    const Steps& steps() const { return m_steps; }
    // Figures are moved, to the right and down, unless all their lines are upright or level.
    Steps stepsWithSlantsMoved(double distance) const;

    // Ends the figure begun last; what is added next begins another one.
    void startFigure() { m_isFigureOpen = false; }
    void closeFigure();
    // Each of these goes on from where the figure is, with a line to the first point if that is elsewhere.
    void addLine(PathPoint from, PathPoint to);
    void addCurve(PathPoint from, PathPoint firstControl, PathPoint secondControl, PathPoint to);
    // Figures of their own.
    void addRectangle(PathPoint corner, double width, double height);
    void addEllipse(PathPoint corner, double width, double height);

    // All points lie between these two.
    PathPoint lowest() const { return m_lowest; }
    PathPoint highest() const { return m_highest; }

private:
    using Kind = PathStep::Kind;

    static bool hasSlantedLine(Steps::const_iterator figure, Steps::const_iterator end);

    void goOnFrom(PathPoint point);
    void add(Kind kind, std::initializer_list<PathPoint> points);

    Steps m_steps;
    PathPoint m_last = {};
    PathPoint m_lowest = {};
    PathPoint m_highest = {};
    bool m_isFigureOpen = false;
};
