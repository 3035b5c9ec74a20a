/*
 * Turns a box with elliptic corners into rectangles of whole pixels. For each row of pixels, at()
 * finds where the box begins and ends; pixelsAround() walks down the rows, joins equal ones and
 * leaves out those of a hole. A plain filling is the same walk around an empty hole.
 */
#include "standins/windows/drawing/rounded_box.h"
#include <algorithm>
#include <cmath>

// Empty bounds become zero first, so that the upper limit of the clamps is never below 0.
RoundedBox::RoundedBox(const RECT& bounds, double radiusX, double radiusY)
    : m_bounds(isEmpty(bounds) ? RECT {} : bounds)
    , m_radiusX(std::clamp(radiusX, 0.0, (m_bounds.right - m_bounds.left) / 2.0))
    , m_radiusY(std::clamp(radiusY, 0.0, (m_bounds.bottom - m_bounds.top) / 2.0))
{
}

RoundedBox RoundedBox::ellipse(const RECT& bounds)
{
    // The radii are twice too large on purpose: the constructor cuts them to half the size.
    return { bounds, static_cast<double>(bounds.right) - bounds.left,
        static_cast<double>(bounds.bottom) - bounds.top };
}

RoundedBox RoundedBox::shrunk(INT width, INT height) const
{
    const RECT rest { m_bounds.left + width, m_bounds.top + height, m_bounds.right - width,
        m_bounds.bottom - height };
    // Radii below 0 become square corners, and sides that cross give an empty box.
    return { rest, m_radiusX - width, m_radiusY - height };
}

RoundedBox::Row RoundedBox::at(INT y) const
{
    if (y < m_bounds.top || y >= m_bounds.bottom)
        return {};
    const double middle = y + 0.5;
    const double intoCorner =
        std::max(m_bounds.top + m_radiusY - middle, middle - (m_bounds.bottom - m_radiusY)) / m_radiusY;
    if (!(m_radiusY > 0 && intoCorner > 0))
        return { m_bounds.left, m_bounds.right };
    const double gap = m_radiusX * (1 - std::sqrt(std::max(1 - intoCorner * intoCorner, 0.0)));
    // A pixel belongs to the box if its middle does. A circle 10 wide has in its top row
    // intoCorner 0.9 and gap 2.82, so the inset is 3 and the row goes from 3 to 7.
    const INT inset = static_cast<INT>(std::ceil(gap - 0.5));
    return { m_bounds.left + inset, m_bounds.right - inset };
}

std::vector<RECT> RoundedBox::pixels(const RECT& limits) const
{
    return pixelsAround({ RECT {}, 0, 0 }, limits);
}

std::vector<RECT> RoundedBox::pixelsAround(const RoundedBox& hole, const RECT& limits) const
{
    std::vector<RECT> parts;
    const RECT range = intersection(m_bounds, limits);
    for (INT y = range.top; y < range.bottom;) {
        const Row row = at(y);
        const Row gap = hole.at(y);
        const INT top = y;
        // Rows that are alike in both boxes become one rectangle.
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
