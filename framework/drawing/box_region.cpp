/*
 * Does set arithmetic on pixel areas kept as sorted bands of boxes. The four set operations run
 * through one sweep, combine, which steps a Band down each operand, cuts the plane into strips in
 * which neither operand changes, and passes each strip to closeBand, which joins it to the strip
 * above when both have the same boxes. Shrinking and growing are built from moved copies with
 * intersections or unions, and fromPolygon fills the same kind of list one row of pixels at a
 * time.
 */
#include "framework/drawing/box_region.h"

#include "framework/core/values/rect_math.h"
#include <limits>

namespace Zalmo {

// A band of a region during a walk from the top down.
struct CBRVRegion::Band
{
    // Members are initialised in the order of their declaration, and bandEnd reads m_end and
    // m_begin, so m_next has to stay the last of the three.
    explicit Band(const CBRVRegion& region)
        : m_end(region.m_boxes.data() + region.m_boxes.size())
        , m_begin(region.m_boxes.data())
        , m_next(bandEnd())
    {
    }

    bool isOver() const { return m_begin == m_end; }
    // Once the walk is over, top and bottom are as far down as possible, so a minimum taken with
    // the other region picks the other one's edge.
    int32_t top() const { return isOver() ? kFarBelow : m_begin->top; }
    int32_t bottom() const { return isOver() ? kFarBelow : m_begin->bottom; }
    std::span<const CRect> boxesAt(int32_t y) const
    {
        // Empty while y lies in the gap above this band.
        return top() <= y && y < bottom() ? std::span(m_begin, m_next) : std::span<const CRect>();
    }
    // The next place below y where this region changes.
    int32_t changeBelow(int32_t y) const { return top() > y ? top() : bottom(); }
    // One band a call is enough, because combine stops at every bottom of either region and so
    // cannot pass two at once.
    void leaveAbove(int32_t y)
    {
        if (isOver() || m_begin->bottom > y)
            return;
        m_begin = m_next;
        m_next = bandEnd();
    }

    static constexpr int32_t kFarBelow = std::numeric_limits<int32_t>::max();

private:
    const CRect* bandEnd() const
    {
        const CRect* box = m_begin;
        while (box != m_end && box->top == m_begin->top)
            ++box;
        return box;
    }

    const CRect* m_end;
    const CRect* m_begin;
    const CRect* m_next;
};

CBRVRegion::CBRVRegion(const CRect& rect)
{
    if (!isEmptyRect(rect))
        m_boxes.push_back(rect);
}

// Bands run downwards, so the first box has the highest top and the last one the lowest bottom;
// left and right can come from any band.
CRect CBRVRegion::bounds() const
{
    if (isEmpty())
        return {};
    CRect result = m_boxes.front();
    result.bottom = m_boxes.back().bottom;
    for (const CRect& box : m_boxes) {
        result.left = std::min(result.left, box.left);
        result.right = std::max(result.right, box.right);
    }
    return result;
}

bool CBRVRegion::contains(CPoint point) const
{
    return std::any_of(m_boxes.begin(), m_boxes.end(), [&](const CRect& box) {
        return point.x >= box.left && point.x < box.right && point.y >= box.top && point.y < box.bottom;
    });
}

// Whole means that the region covers all of the rectangle. A region of {0, 0, 10, 10} gives Whole
// for {2, 2, 4, 4} and Part for {5, 5, 15, 15}; an empty rectangle gives None.
CBRVRegion::Overlap CBRVRegion::overlapWith(const CRect& rect) const
{
    const CBRVRegion whole(rect);
    const CBRVRegion common = intersectRegion(*this, whole);
    if (common.isEmpty())
        return Overlap::None;
    return common == whole ? Overlap::Whole : Overlap::Part;
}

void CBRVRegion::offset(int32_t dx, int32_t dy)
{
    for (CRect& box : m_boxes)
        box = movedRect(box, dx, dy);
}

// Joins the new band to the one before if they touch and have the same lefts and rights; this
// keeps equal areas equal as lists. In both cases m_lastBand ends as the start of the last band,
// which matters because operator== compares it too.
void CBRVRegion::closeBand(std::size_t first)
{
    const std::size_t count = m_boxes.size() - first;
    if (count == 0)
        return;
    auto sameSpan = [](const CRect& above, const CRect& below) {
        return above.bottom == below.top && above.left == below.left && above.right == below.right;
    };
    const auto band = m_boxes.begin() + static_cast<std::ptrdiff_t>(first);
    const auto above = m_boxes.begin() + static_cast<std::ptrdiff_t>(m_lastBand);
    if (first - m_lastBand == count && std::equal(above, band, band, sameSpan)) {
        // Read before the resize, which removes the boxes that band points to.
        const int32_t bottom = band->bottom;
        m_boxes.resize(first);
        for (std::size_t i = m_lastBand; i < first; ++i)
            m_boxes[i].bottom = bottom;
    } else {
        m_lastBand = first;
    }
}

// The rule must be false for a point in neither region, or the last box of a strip would stay
// open. For {0, 0, 10, 10} and {5, 5, 15, 15} the strips are 0 to 5, 5 to 10 and 10 to 15; an
// intersection finds a box only in the middle one, {5, 5, 10, 10}.
template <class Rule> CBRVRegion CBRVRegion::combine(const CBRVRegion& a, const CBRVRegion& b, Rule rule)
{
    CBRVRegion result;
    result.m_boxes.reserve(2 * std::max(a.m_boxes.size(), b.m_boxes.size()));
    Band bandOfA(a);
    Band bandOfB(b);
    int32_t y = std::min(bandOfA.top(), bandOfB.top());
    while (!bandOfA.isOver() || !bandOfB.isOver()) {
        const int32_t bottom = std::min(bandOfA.changeBelow(y), bandOfB.changeBelow(y));
        const std::size_t first = result.m_boxes.size();
        const std::span<const CRect> inA = bandOfA.boxesAt(y);
        const std::span<const CRect> inB = bandOfB.boxesAt(y);

        // Each box has two edges; behind an odd number of them one is inside.
        auto edge = [](std::span<const CRect> boxes, std::size_t i) {
            const CRect& box = boxes[i / 2];
            return i % 2 ? box.right : box.left;
        };
        bool isInside = false;
        for (std::size_t i = 0, j = 0; i < 2 * inA.size() || j < 2 * inB.size();) {
            const int32_t xOfA = i < 2 * inA.size() ? edge(inA, i) : Band::kFarBelow;
            const int32_t xOfB = j < 2 * inB.size() ? edge(inB, j) : Band::kFarBelow;
            const int32_t x = std::min(xOfA, xOfB);
            // Edges at the same x are taken together. In a union of 0 to 5 with 5 to 10, one box
            // ends and the other begins at 5, the rule stays true, and a single box 0 to 10
            // results.
            i += i < 2 * inA.size() && xOfA == x;
            j += j < 2 * inB.size() && xOfB == x;
            if (rule(i % 2 != 0, j % 2 != 0) == isInside)
                continue;
            isInside = !isInside;
            if (isInside)
                result.m_boxes.push_back({ x, y, x, bottom });
            else
                result.m_boxes.back().right = x;
        }
        result.closeBand(first);
        bandOfA.leaveAbove(bottom);
        bandOfB.leaveAbove(bottom);
        y = bottom;
    }
    return result;
}

CBRVRegion intersectRegion(const CBRVRegion& a, const CBRVRegion& b)
{
    return CBRVRegion::combine(a, b, [](bool inA, bool inB) { return inA && inB; });
}

CBRVRegion unionRegion(const CBRVRegion& a, const CBRVRegion& b)
{
    // With one side empty the other is already the answer, so the walk is saved.
    if (a.isEmpty())
        return b;
    if (b.isEmpty())
        return a;
    return CBRVRegion::combine(a, b, [](bool inA, bool inB) { return inA || inB; });
}

CBRVRegion subtractRegion(const CBRVRegion& a, const CBRVRegion& b)
{
    return CBRVRegion::combine(a, b, [](bool inA, bool inB) { return inA && !inB; });
}

CBRVRegion xorRegion(const CBRVRegion& a, const CBRVRegion& b)
{
    return CBRVRegion::combine(a, b, [](bool inA, bool inB) { return inA != inB; });
}

// A pixel stays when all of the 2n + 1 pixels around it belong to the region, or comes when any does. Copies
// of the region, each moved by as many pixels as the ones before cover together, say so in few steps.
void CBRVRegion::shrinkAlong(CPoint step, int32_t distance)
{
    // With a distance of 3, seven pixels count: copies moved by 1, 2 and 3 widen the cover from 1
    // to 2, 4 and 7. A run 0 to 10 becomes 0 to 4, and the last offset centres it to 3 to 7. With
    // -3 it becomes -6 to 10, then -3 to 13.
    if (distance == 0 || isEmpty())
        return;
    const int64_t reach = std::abs(int64_t { distance });
    const int64_t wanted = 2 * reach + 1;
    auto include = [&](int64_t pixels) {
        CBRVRegion moved = *this;
        const auto shift = static_cast<int32_t>(-pixels);
        moved.offset(step.x * shift, step.y * shift);
        *this = distance > 0 ? intersectRegion(*this, moved) : unionRegion(*this, moved);
    };
    int64_t covered = 1;
    for (; 2 * covered <= wanted; covered *= 2)
        include(covered);
    // The last copy may overlap what is covered; asking a pixel twice changes neither an
    // intersection nor a union.
    if (covered < wanted)
        include(wanted - covered);
    offset(step.x * static_cast<int32_t>(reach), step.y * static_cast<int32_t>(reach));
}

// Across first, then down. With distances of different sign the order shows: a run too narrow to
// survive the first pass is gone before the second could widen it.
void CBRVRegion::shrink(int32_t dx, int32_t dy)
{
    shrinkAlong({ 1, 0 }, dx);
    shrinkAlong({ 0, 1 }, dy);
}

namespace {

// One side of a polygon, followed downwards a row of pixels at a time in whole numbers.
class PolygonEdge
{
public:
    // The top must lie above the bottom, as the height is a divisor. Each row moves x by m_slope
    // or by m_steep, one further from zero, and m_error chooses between them, so that x is the
    // exact crossing rounded up. From (0, 0) to (1, 3) the rows give 0, 1, 1; to (-1, 3) they give
    // 0, 0, 0.
    PolygonEdge(CPoint top, CPoint bottom, int32_t direction)
        : direction(direction)
        , top(top.y)
        , bottom(bottom.y)
        , m_x(top.x)
        , m_slope((int64_t { bottom.x } - top.x) / (int64_t { bottom.y } - top.y))
    {
        const int64_t dx = int64_t { bottom.x } - top.x;
        const int64_t dy = int64_t { bottom.y } - top.y;
        m_steep = m_slope + (dx < 0 ? -1 : 1);
        const int64_t sign = dx < 0 ? -1 : 1;
        m_steepChange = sign * 2 * (dx - dy * m_steep);
        m_change = sign * 2 * (dx - dy * m_slope);
        m_error = dx < 0 ? 2 * m_slope * dy - 2 * dx - 2 * dy : -2 * m_slope * dy + 2 * dx;
    }

    int32_t x() const { return static_cast<int32_t>(m_x); }
    void step()
    {
        // The two comparisons differ so that a crossing exactly on a whole pixel is rounded alike
        // for sides leaning either way.
        const bool isSteep = m_steep > 0 ? m_error > 0 : m_error >= 0;
        m_x += isSteep ? m_steep : m_slope;
        m_error += isSteep ? m_steepChange : m_change;
    }

    // 1 when the polygon goes down along it, -1 when it goes up.
    int32_t direction;
    int32_t top;
    int32_t bottom;

private:
    int64_t m_x;
    int64_t m_slope;
    int64_t m_steep;
    int64_t m_steepChange;
    int64_t m_change;
    int64_t m_error;
};

// Needs at least one point, which fromPolygon ensures. Starting from the last point closes the
// outline; level sides are left out, since they cross no row.
std::vector<PolygonEdge> edgesOf(std::span<const CPoint> points)
{
    std::vector<PolygonEdge> edges;
    CPoint from = points.back();
    for (const CPoint to : points) {
        if (from.y < to.y)
            edges.emplace_back(from, to, 1);
        else if (from.y > to.y)
            edges.emplace_back(to, from, -1);
        from = to;
    }
    std::sort(edges.begin(), edges.end(),
        [](const PolygonEdge& left, const PolygonEdge& right) { return left.top < right.top; });
    return edges;
}

}

// For each row, the sides that cross it are sorted by x and the spans between neighbours are kept
// or dropped by the rule. Rows that give the same boxes are joined by closeBand, so an upright
// rectangle comes out as one box.
CBRVRegion CBRVRegion::fromPolygon(std::span<const CPoint> points, FillRule rule)
{
    CBRVRegion result;
    if (points.size() < 2)
        return result;
    const std::vector<PolygonEdge> edges = edgesOf(points);
    if (edges.empty())
        return result;

    std::vector<PolygonEdge> active;
    auto next = edges.begin();
    for (int32_t y = edges.front().top; next != edges.end() || !active.empty(); ++y) {
        // Jumps over rows without sides; the loop condition guarantees that there is a next one
        // here.
        if (active.empty())
            y = next->top;
        while (next != edges.end() && next->top == y)
            active.push_back(*next++);
        // Sorted again for every row, since sides may cross on the way down.
        std::stable_sort(active.begin(), active.end(),
            [](const PolygonEdge& left, const PolygonEdge& right) { return left.x() < right.x(); });

        const std::size_t first = result.m_boxes.size();
        int32_t winding = 0;
        for (std::size_t i = 0; i + 1 < active.size(); ++i) {
            winding += rule == FillRule::Winding ? active[i].direction : 1;
            const bool isInside = rule == FillRule::Winding ? winding != 0 : winding % 2 != 0;
            const int32_t left = active[i].x();
            const int32_t right = active[i + 1].x();
            if (!isInside || left == right)
                continue;
            // Boxes of a band must not touch. With Winding and sides at 0, 4, 8 and 12 going down,
            // down, up, up, the sums are 1, 2, 1, and the three spans become one box 0 to 12.
            if (result.m_boxes.size() > first && result.m_boxes.back().right == left)
                result.m_boxes.back().right = right;
            else
                result.m_boxes.push_back({ left, y, right, y + 1 });
        }
        result.closeBand(first);

        // A side does not count in the row of its bottom. It leaves before the side that continues
        // from that point joins, or the corner would be crossed twice.
        std::erase_if(active, [&](const PolygonEdge& edge) { return edge.bottom == y + 1; });
        for (PolygonEdge& edge : active)
            edge.step();
    }
    return result;
}

}
