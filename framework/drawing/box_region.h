#pragma once

#include "framework/core/values/point.h"
#include "framework/core/values/rect.h"
#include <span>
#include <vector>

namespace Zalmo {

// An area as a list of boxes in bands: the boxes of one band have the same top and bottom, stand from left to
// right and do not touch; bands follow each other downwards, and two that touch differ. So equal areas have
// equal lists, and every operation is one walk over the boxes.
class CBRVRegion
{
public:
    enum class FillRule { EvenOdd, Winding };
    enum class Overlap { None, Whole, Part };

    CBRVRegion() = default;
    // An empty rectangle gives an empty region.
    explicit CBRVRegion(const CRect& rect);
    // What a polygon encloses; the last point is joined to the first.
    static CBRVRegion fromPolygon(std::span<const CPoint> points, FillRule rule);

    bool isEmpty() const { return m_boxes.empty(); }
    std::span<const CRect> boxes() const { return m_boxes; }
    CRect bounds() const;
    bool contains(CPoint point) const;
    Overlap overlapWith(const CRect& rect) const;

    void offset(int32_t dx, int32_t dy);
    // Positive distances take as much off each side of every run of pixels, negative ones add it.
    void shrink(int32_t dx, int32_t dy);

    friend CBRVRegion intersectRegion(const CBRVRegion& a, const CBRVRegion& b);
    friend CBRVRegion unionRegion(const CBRVRegion& a, const CBRVRegion& b);
    friend CBRVRegion subtractRegion(const CBRVRegion& a, const CBRVRegion& b);
    friend CBRVRegion xorRegion(const CBRVRegion& a, const CBRVRegion& b);
    friend bool operator==(const CBRVRegion&, const CBRVRegion&) = default;

private:
    struct Band;

    // Calls the rule with whether a point lies in a and in b.
    template <class Rule> static CBRVRegion combine(const CBRVRegion& a, const CBRVRegion& b, Rule rule);
    void shrinkAlong(CPoint step, int32_t distance);
    // Ends the band that begins with the box of that index.
    void closeBand(std::size_t first);

    std::vector<CRect> m_boxes;
    // Where the band before the open one begins.
    std::size_t m_lastBand = 0;
};

CBRVRegion intersectRegion(const CBRVRegion& a, const CBRVRegion& b);
CBRVRegion unionRegion(const CBRVRegion& a, const CBRVRegion& b);
CBRVRegion subtractRegion(const CBRVRegion& a, const CBRVRegion& b);
CBRVRegion xorRegion(const CBRVRegion& a, const CBRVRegion& b);

}
