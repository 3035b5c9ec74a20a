#pragma once

#include "standins/windows/types.h"
#include <span>
#include <vector>

// A part of a plane as a list of rectangles that do not overlap, in bands from the top: the rectangles of one
// band have the same top and bottom, are ordered from the left and do not touch. So equal areas have equal
// lists.
class Region
{
public:
    Region() = default;
    // An empty rectangle gives an empty region; the sides may be given the other way round.
    explicit Region(const RECT& rectangle);
    Region(INT left, INT top, INT right, INT bottom)
        : Region(RECT { left, top, right, bottom })
    {
    }

    bool isEmpty() const { return m_rectangles.empty(); }
    bool contains(POINT point) const;
    bool intersects(const RECT& rectangle) const;
    RECT bounds() const;
    std::span<const RECT> rectangles() const { return m_rectangles; }

    Region& operator|=(const Region& other);
    Region& operator&=(const Region& other);
    Region& operator-=(const Region& other);
    Region& operator^=(const Region& other);
    void translate(INT dx, INT dy);

    friend Region operator|(Region first, const Region& second) { return first |= second; }
    friend Region operator&(Region first, const Region& second) { return first &= second; }
    friend Region operator-(Region first, const Region& second) { return first -= second; }
    friend Region operator^(Region first, const Region& second) { return first ^= second; }
    friend Region moved(Region region, INT dx, INT dy)
    {
        region.translate(dx, dy);
        return region;
    }
    friend bool operator==(const Region&, const Region&) = default;

private:
    // Which points of two regions belong to the result, by whether the first and the second have them.
    using Rule = bool (*)(bool inFirst, bool inSecond);
    void combine(const Region& other, Rule rule);

    std::vector<RECT> m_rectangles;
};

constexpr bool isEmpty(const RECT& rectangle)
{
    return rectangle.left >= rectangle.right || rectangle.top >= rectangle.bottom;
}

constexpr RECT intersection(const RECT& first, const RECT& second)
{
    const RECT common { first.left > second.left ? first.left : second.left,
        first.top > second.top ? first.top : second.top,
        first.right < second.right ? first.right : second.right,
        first.bottom < second.bottom ? first.bottom : second.bottom };
    return isEmpty(common) ? RECT {} : common;
}

constexpr RECT moved(const RECT& rectangle, INT dx, INT dy)
{
    return { rectangle.left + dx, rectangle.top + dy, rectangle.right + dx, rectangle.bottom + dy };
}

constexpr bool contains(const RECT& rectangle, POINT point)
{
    return point.x >= rectangle.left && point.x < rectangle.right && point.y >= rectangle.top
        && point.y < rectangle.bottom;
}
