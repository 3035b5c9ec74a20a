/*
 * Does the geometry of rectangles and of regions made from them. A region is a list of rectangles
 * that are not empty and do not overlap; adding and subtracting a single rectangle keep it so, and
 * the other operations are built on these two. The same area can be cut up in different ways,
 * depending on the order of the steps.
 */
#include "standins/host/model/region.h"
#include <algorithm>

namespace host {

Rectangle Rectangle::intersect(const Rectangle& other) const
{
    // Rectangles that do not meet give one with its sides crossed, such as left 8 and right 5,
    // which isEmpty recognizes.
    return { std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
        std::min(bottom, other.bottom) };
}

Rectangle Rectangle::unite(const Rectangle& other) const
{
    return { std::min(left, other.left), std::min(top, other.top), std::max(right, other.right),
        std::max(bottom, other.bottom) };
}

Rectangle Rectangle::withContentOf(const Rectangle& other) const
{
    // A plain unite would stretch the result to the corners of an empty rectangle, for example to
    // 0, 0.
    if (isEmpty() || other.isEmpty())
        return isEmpty() ? other : *this;
    return unite(other);
}

Rectangle Region::bounds() const
{
    // It starts from a real part, since a default rectangle would pull the point 0, 0 into the
    // bounds.
    Rectangle bounds = m_parts.front();
    for (const Rectangle& part : m_parts)
        bounds = bounds.unite(part);
    return bounds;
}

double Region::area() const
{
    double area = 0;
    for (const Rectangle& part : m_parts)
        area += part.area();
    return area;
}

void Region::add(const Rectangle& rectangle)
{
    if (rectangle.isEmpty())
        return;
    // Cutting the place free first keeps the parts from overlapping; otherwise area would count
    // the shared pixels twice.
    subtract(rectangle);
    m_parts.push_back(rectangle);
}

void Region::subtract(const Rectangle& hole)
{
    std::vector<Rectangle> rest;
    const auto keep = [&rest](const Rectangle& part) {
        if (!part.isEmpty())
            rest.push_back(part);
    };
    for (const Rectangle& part : m_parts) {
        const Rectangle gone = part.intersect(hole);
        if (gone.isEmpty()) {
            keep(part);
            continue;
        }
        // What remains are the strips above, left, right and below. A hole of 2, 3, 5, 6 in a part
        // of 0, 0, 10, 10 leaves areas of 30, 6, 15 and 40, which is 100 less 9.
        keep({ part.left, part.top, part.right, gone.top });
        keep({ part.left, gone.top, gone.left, gone.bottom });
        keep({ gone.right, gone.top, part.right, gone.bottom });
        keep({ part.left, gone.bottom, part.right, part.bottom });
    }
    m_parts = std::move(rest);
}

void Region::add(const Region& other)
{
    // The copy allows a region to be added to itself, as the loop changes m_parts.
    for (const Rectangle& part : std::vector(other.m_parts))
        add(part);
}

void Region::subtract(const Region& other)
{
    for (const Rectangle& part : std::vector(other.m_parts))
        subtract(part);
}

void Region::intersect(const Region& other)
{
    Region common;
    for (const Rectangle& part : m_parts) {
        for (const Rectangle& otherPart : other.m_parts)
            common.add(part.intersect(otherPart));
    }
    *this = std::move(common);
}

void Region::invertIn(const Rectangle& whole)
{
    Region inverse(whole);
    inverse.subtract(*this);
    *this = std::move(inverse);
}

void Region::growIn(const Rectangle& whole, double by)
{
    if (by < 0) {
        // What lies outside gets larger. Along the edge of the image nothing does.
        invertIn(whole);
        // With -5, a part from 20 to 40 ends up from 25 to 35, but one that begins at the image's
        // edge keeps that side.
        growIn(whole, -by);
        invertIn(whole);
        return;
    }
    Region grown;
    for (const Rectangle& part : m_parts)
        grown.add(part.grown(by).intersect(whole));
    *this = std::move(grown);
}

}
