/*
 * Works out which pixels a box with rounded corners covers, optionally leaving out a second box as
 * a hole. The constructor limits the radii to half the size, which the ellipse and shrunk forms
 * rely on. One row is computed at a time, and equal neighbouring rows are merged into rectangles.
 */
#include "standins/windows/rounded_box.h"

#include <algorithm>
#include <cmath>

RoundedBox::RoundedBox(const RECT& bounds, double radiusX, double radiusY)
    : bounds_(isEmpty(bounds) ? RECT {} : bounds)
    , radiusX_(std::clamp(radiusX, 0.0, (bounds_.right - bounds_.left) / 2.0))
    , radiusY_(std::clamp(radiusY, 0.0, (bounds_.bottom - bounds_.top) / 2.0))
{
}

RoundedBox RoundedBox::ellipse(const RECT& bounds)
{
    // The full size is passed as radii and cut to half: a width of 10 ends up with radius 5.
    return { bounds, double(bounds.right) - bounds.left, double(bounds.bottom) - bounds.top };
}

RoundedBox RoundedBox::shrunk(INT width, INT height) const
{
    const RECT rest { bounds_.left + width, bounds_.top + height, bounds_.right - width,
        bounds_.bottom - height };
    // A radius that falls below 0 becomes 0, giving square corners.
    return { rest, radiusX_ - width, radiusY_ - height };
}

RoundedBox::Row RoundedBox::at(INT y) const
{
    if (y < bounds_.top || y >= bounds_.bottom)
        return {};
    const double middle = y + 0.5;
    const double intoCorner =
        std::max(bounds_.top + radiusY_ - middle, middle - (bounds_.bottom - radiusY_)) / radiusY_;
    if (!(radiusY_ > 0 && intoCorner > 0))
        return { bounds_.left, bounds_.right };
    const double gap = radiusX_ * (1 - std::sqrt(std::max(1 - intoCorner * intoCorner, 0.0)));
    // A pixel counts when its middle is not outside the curve. In a 10 by 10 circle, row 0 has
    // intoCorner 0.9 and gap 2.82, so inset 3 and pixels 3 to 6.
    const INT inset = static_cast<INT>(std::ceil(gap - 0.5));
    return { bounds_.left + inset, bounds_.right - inset };
}

std::vector<RECT> RoundedBox::pixels(const RECT& limits) const
{
    // The empty hole has no rows, so nothing is cut out.
    return pixelsAround({ RECT {}, 0, 0 }, limits);
}

std::vector<RECT> RoundedBox::pixelsAround(const RoundedBox& hole, const RECT& limits) const
{
    std::vector<RECT> parts;
    const RECT range = intersection(bounds_, limits);
    for (INT y = range.top; y < range.bottom;) {
        const Row row = at(y);
        const Row gap = hole.at(y);
        const INT top = y;
        // Moves on at least one row, then past equal ones; that circle gives five rectangles. The
        // limits choose rows only and don't narrow them.
        while (++y < range.bottom && at(y) == row && hole.at(y) == gap) { }
        if (gap.left >= gap.right) {
            parts.push_back({ row.left, top, row.right, y });
            continue;
        }
        parts.push_back({ row.left, top, gap.left, y });
        parts.push_back({ gap.right, top, row.right, y });
    }
    return parts;
}
