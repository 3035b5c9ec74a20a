#pragma once

#include "standins/windows/drawing/region.h"
#include <vector>

// A rectangle of pixels with corners that are quarters of an ellipse; with the greatest radii it is one.
class RoundedBox
{
public:
    RoundedBox(const RECT& bounds, double radiusX, double radiusY);
    static RoundedBox ellipse(const RECT& bounds);

    const RECT& bounds() const { return m_bounds; }
    // What is left when so much is taken off at the sides, and at the top and the bottom.
    RoundedBox shrunk(INT width, INT height) const;

    // Within the limits, as rectangles that do not overlap.
    std::vector<RECT> pixels(const RECT& limits) const;
    // Without what lies in a smaller box.
    std::vector<RECT> pixelsAround(const RoundedBox& hole, const RECT& limits) const;

private:
    struct Row
    {
        INT left;
        INT right;

        friend bool operator==(const Row&, const Row&) = default;
    };

    Row at(INT y) const;

    RECT m_bounds;
    double m_radiusX;
    double m_radiusY;
};
