/*
 * Computes where points, rectangles and regions go under a mapping made of four factors and a
 * shift. Mappings are values: turning makes one, then joins two into a new one, and about is built
 * from two joins. Points are mapped exactly as computed, while rectangles, and through them
 * regions, are rounded to whole pixels.
 */
#include "standins/host/model/mapping.h"
#include <algorithm>
#include <cmath>
#include <numbers>

namespace host {

Mapping::Mapping(double xx, double xy, double yx, double yy, double right, double down)
    : m_xx(xx)
    , m_xy(xy)
    , m_yx(yx)
    , m_yy(yy)
    , m_right(right)
    , m_down(down)
{
}

Mapping Mapping::turning(double angle)
{
    // Quarter turns are exact, so that places stay whole numbers.
    const auto exact = [](double share) {
        const double whole = std::round(share);
        // The cosine of 90 degrees comes out near 6e-17 and becomes 0 here.
        return std::abs(share - whole) < 1e-15 ? whole : share;
    };
    const double radians = angle * std::numbers::pi / 180;
    const double sine = exact(std::sin(radians)), cosine = exact(std::cos(radians));
    return { cosine, -sine, sine, cosine, 0, 0 };
}

Mapping Mapping::about(Point place) const
{
    // Brings the place to the origin, applies this mapping there and brings the place back, so the
    // order matters.
    return moving(-place.x, -place.y).then(*this).then(moving(place.x, place.y));
}

Mapping Mapping::then(const Mapping& next) const
{
    // This mapping acts first and next second, so the shift made here is itself turned and scaled
    // by next.
    return { next.m_xx * m_xx + next.m_xy * m_yx, next.m_xx * m_xy + next.m_xy * m_yy,
        next.m_yx * m_xx + next.m_yy * m_yx, next.m_yx * m_xy + next.m_yy * m_yy,
        next.m_xx * m_right + next.m_xy * m_down + next.m_right,
        next.m_yx * m_right + next.m_yy * m_down + next.m_down };
}

Point Mapping::operator()(Point place) const
{
    return { m_xx * place.x + m_xy * place.y + m_right, m_yx * place.x + m_yy * place.y + m_down };
}

Rectangle Mapping::operator()(const Rectangle& rectangle) const
{
    if (rectangle.isEmpty())
        return {};
    const auto [left, top, right, bottom] = rectangle;
    const Point corners[] = { (*this)(Point { left, top }), (*this)(Point { right, top }),
        (*this)(Point { right, bottom }), (*this)(Point { left, bottom }) };
    const auto [leftmost, rightmost] = std::ranges::minmax(corners, {}, &Point::x);
    const auto [highest, lowest] = std::ranges::minmax(corners, {}, &Point::y);
    // The size counts more than the place, so that nothing grows by being turned about the middle of a pixel.
    const auto toPixel = [](double place) { return std::round(place + 1e-6); };
    // A rectangle 3 wide and 2 high at the origin, turned by 90 degrees about (1.5, 1), spans 0.5
    // to 2.5 and -0.5 to 2.5. It becomes 1 to 3 and 0 to 3; without the small addition, -0.5 would
    // round to -1.
    const double newLeft = toPixel(leftmost.x), newTop = toPixel(highest.y);
    return { newLeft, newTop, newLeft + std::max(std::round(rightmost.x - leftmost.x), 1.0),
        newTop + std::max(std::round(lowest.y - highest.y), 1.0) };
}

Region Mapping::operator()(const Region& region) const
{
    Region result;
    for (const Rectangle& part : region.parts())
        result.add(Region((*this)(part)));
    return result;
}

double Mapping::growth() const
{
    // The length that an upright step of 1 has afterwards; turning leaves it at 1.
    return std::hypot(m_xy, m_yy);
}

}
