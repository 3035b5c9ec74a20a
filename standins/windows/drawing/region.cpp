/*
 * Keeps a region as rectangles that do not overlap, sorted in bands from top to bottom and from
 * left to right within a band. Rectangles of a band share their top and bottom. The set operators
 * differ only in the rule they give to combine, which goes down both regions at once and builds
 * the result band by band. The other methods rely on this order or keep it.
 */
#include "standins/windows/drawing/region.h"
#include <algorithm>
#include <limits>

namespace {

// The rectangles of a region that lie at one height, and down to where that is so.
struct Band
{
    // A view into the region's own rectangles, valid as long as these are not changed.
    std::span<const RECT> spans;
    INT until;
};

// Goes down a region band by band.
class BandReader
{
public:
    explicit BandReader(std::span<const RECT> rectangles)
        : m_rest(rectangles)
    {
    }

    INT nextTop() const { return m_rest.empty() ? kBottom : m_rest.front().top; }

    // `y` must not decrease between calls, as bands above it are dropped. For a band from 10 to
    // 20, at(5) gives no spans until 10 and at(12) gives its spans until 20.
    Band at(INT y)
    {
        while (!m_rest.empty() && m_rest.front().bottom <= y)
            m_rest = m_rest.subspan(1);
        if (m_rest.empty() || m_rest.front().top > y)
            return { {}, nextTop() };
        const auto end = std::ranges::find_if(
            m_rest, [&](const RECT& rectangle) { return rectangle.top != m_rest.front().top; });
        return { m_rest.first(end - m_rest.begin()), m_rest.front().bottom };
    }

    static constexpr INT kBottom = std::numeric_limits<INT>::max();

private:
    std::span<const RECT> m_rest;
};

// The left and right edges of a band's rectangles, in turn.
INT edge(std::span<const RECT> spans, std::size_t index)
{
    // Past the last edge the other region's edges are always the smaller ones.
    if (index >= spans.size() * 2)
        return std::numeric_limits<INT>::max();
    return index % 2 ? spans[index / 2].right : spans[index / 2].left;
}

bool isSameSpan(const RECT& first, const RECT& second)
{
    return first.left == second.left && first.right == second.right;
}

}

Region::Region(const RECT& rectangle)
{
    // Corners may come in either order; a rectangle without width or height gives an empty region.
    const auto [left, right] = std::minmax(rectangle.left, rectangle.right);
    const auto [top, bottom] = std::minmax(rectangle.top, rectangle.bottom);
    if (left < right && top < bottom)
        m_rectangles.push_back({ left, top, right, bottom });
}

bool Region::contains(POINT point) const
{
    return std::ranges::any_of(
        m_rectangles, [&](const RECT& rectangle) { return ::contains(rectangle, point); });
}

bool Region::intersects(const RECT& rectangle) const
{
    return std::ranges::any_of(
        m_rectangles, [&](const RECT& own) { return !::isEmpty(intersection(own, rectangle)); });
}

RECT Region::bounds() const
{
    if (isEmpty())
        return {};
    RECT bounds = m_rectangles.front();
    // The order of the bands gives top and bottom, but left and right have to be searched for.
    bounds.bottom = m_rectangles.back().bottom;
    for (const RECT& rectangle : m_rectangles) {
        bounds.left = std::min(bounds.left, rectangle.left);
        bounds.right = std::max(bounds.right, rectangle.right);
    }
    return bounds;
}

Region& Region::operator|=(const Region& other)
{
    combine(other, [](bool first, bool second) { return first || second; });
    return *this;
}

Region& Region::operator&=(const Region& other)
{
    combine(other, [](bool first, bool second) { return first && second; });
    return *this;
}

Region& Region::operator-=(const Region& other)
{
    combine(other, [](bool first, bool second) { return first && !second; });
    return *this;
}

Region& Region::operator^=(const Region& other)
{
    combine(other, [](bool first, bool second) { return first != second; });
    return *this;
}

void Region::translate(INT dx, INT dy)
{
    for (RECT& rectangle : m_rectangles)
        rectangle = moved(rectangle, dx, dy);
}

// The rule must be false for two falses. Past the last edge both counts are even, so the last
// rectangle is then sure to be closed.
void Region::combine(const Region& other, Rule rule)
{
    std::vector<RECT> result;
    std::size_t previousBand = 0;
    BandReader first(m_rectangles);
    BandReader second(other.m_rectangles);

    for (INT y = std::min(first.nextTop(), second.nextTop()); y != BandReader::kBottom;) {
        const Band ours = first.at(y);
        const Band theirs = second.at(y);
        // Down to here neither region changes, so one pass over the edges is enough.
        const INT until = std::min(ours.until, theirs.until);

        const std::size_t band = result.size();
        bool isInside = false;
        for (std::size_t i = 0, j = 0; i < ours.spans.size() * 2 || j < theirs.spans.size() * 2;) {
            const INT x = std::min(edge(ours.spans, i), edge(theirs.spans, j));
            // An odd count means inside. Edges at the same x are passed together, so 0 to 5 joined
            // with 5 to 10 becomes a single span from 0 to 10.
            i += edge(ours.spans, i) == x;
            j += edge(theirs.spans, j) == x;
            if (rule(i % 2, j % 2) == isInside)
                continue;
            isInside = !isInside;
            // The right edge is provisional until the rule turns false.
            if (isInside)
                result.push_back({ x, y, x, until });
            else
                result.back().right = x;
        }

        // A band like the one above it only makes that one taller.
        const std::span above = std::span(result).subspan(previousBand, band - previousBand);
        const std::span below = std::span(result).subspan(band);
        // Bands from 0 to 10 and 10 to 20 with equal spans become one from 0 to 20. previousBand
        // then stays, so the next band can join it too.
        if (!above.empty() && above.front().bottom == y && std::ranges::equal(above, below, isSameSpan)) {
            for (RECT& rectangle : above)
                rectangle.bottom = until;
            result.resize(band);
        } else {
            previousBand = band;
        }
        y = until;
    }
    // Stored only now, because both readers look into the old rectangles, even when `other` is
    // this region.
    m_rectangles = std::move(result);
}
