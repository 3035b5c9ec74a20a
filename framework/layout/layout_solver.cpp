/*
 * Works out the boxes of a tree of views in three walks, which solveLayout runs in order.
 * Measuring goes from the children up and makes views large enough for their contents; placing
 * goes from the parents down, hands out the room that is left and sets positions; publishing
 * writes the results into the scopes. The walks share the members of the nodes: the sums of
 * lengths, the outsets and the label widths found by the first are what the second divides and
 * lines up. Columns and rows use the same code along their direction and differ across it.
 */
#include "framework/layout/layout_node.h"

#include <algorithm>
#include <cmath>

namespace Zalmo {

// Measures the views from the innermost on, then places them from the outermost on.
class LayoutSolver
{
public:
    using Node = CKelViewProxy;

    // To be run once for a tree: it adds to the sums of the children's lengths and turns reversed
    // children round in place, so a second run would count and turn them again.
    static void measure(Node& node);
    // Needs the final size of the view, since its children are aligned and stretched by it. Their
    // own children follow once that is done.
    static void place(Node& node);
    static void publish(Node& node);

private:
    static void measureColumn(Node& node);
    static void measureRow(Node& node);
    static void measureOffscreen(Node& node);
    static void placeColumn(Node& node);
    static void placeRow(Node& node);
    static void placeOffscreen(Node& node);

    // Along which the views of a column or a row follow one another.
    struct Axis
    {
        // Pointers to members let one function serve both directions: place is top or left, length
        // is height or width.
        int64_t Node::*place;
        int64_t Node::*length;
        int64_t Node::*childrenLength;
        int64_t Node::*alignment;
        // Stands in for KelAlign::NotGiven.
        int64_t usualAlignment;
        int64_t Node::Edges::*start;
        int64_t Node::Edges::*end;
    };
    static const Axis kDown;
    static const Axis kAcross;
    static void placeAlong(const Axis& axis, Node& node);

    static void limitHeight(Node& node);
    static void alignLabel(const Node& node, Node& child);
    static void placeAcross(const Node& node, Node& child);
};

using Node = CKelViewProxy;

namespace {

void raise(int64_t& value, int64_t other)
{
    // A size from the description is thus a least size: contents can enlarge it, but they do not
    // make it smaller.
    value = std::max(value, other);
}

int64_t spacesIn(const Node& node, int64_t spacing)
{
    // Needs at least one child, for none would give minus one space. Both measure and place turn
    // such views away first.
    return (static_cast<int64_t>(node.children.size()) - 1) * spacing;
}

// Where there is no room to be proportional to, a view keeps the running position.
int64_t proportionalPlace(int64_t position, int64_t start, int64_t room, int64_t share)
{
    constexpr double kFarthest = 1e12;
    // In floating point, so that a room of 0 gives an infinity or no number instead of a failing
    // division; the comparison below is then false and the position stays. With position 30, start
    // 10, room 80 and share 20, a quarter of the share is added, which gives 35.
    const double part = static_cast<double>(position - start) / static_cast<double>(room);
    const double place = part * static_cast<double>(share) + static_cast<double>(position);
    return std::abs(place) < kFarthest ? std::llround(place) : position;
}

}

// Sizes.

void LayoutSolver::measure(Node& node)
{
    if (node.children.empty())
        return;
    for (const auto& child : node.children)
        measure(*child);
    // From here on the first and the last child are those that stand first and last in the layout,
    // which the outsets and the group at the end depend on.
    if (node.m_isReversed)
        std::ranges::reverse(node.children);

    if (node.m_placement == KelPlacement::Column)
        measureColumn(node);
    else if (node.m_placement == KelPlacement::Row)
        measureRow(node);
    else if (node.m_placement == KelPlacement::Offscreen)
        measureOffscreen(node);
}

void LayoutSolver::limitHeight(Node& node)
{
    if (node.m_maxHeight > 0)
        node.height = std::min(node.height, node.m_maxHeight);
}

void LayoutSolver::measureColumn(Node& node)
{
    const Node::Edges& margins = node.m_margins;
    Node::Edges& outsets = node.m_outsets;
    // Only what the margin does not cover is passed on: an outset of 8 over a margin of 5 leaves
    // 3. At the top the first child counts, at the bottom the last one.
    raise(outsets.top, node.children.front()->m_outsets.top - margins.top);
    raise(outsets.bottom, node.children.back()->m_outsets.bottom - margins.bottom);

    // Labels, what follows them, and views without a label.
    int64_t label = 0, rest = 0, plain = 0;
    for (const auto& child : node.children) {
        raise(outsets.left, child->m_outsets.left - margins.left);
        raise(outsets.right, child->m_outsets.right - margins.right);
        node.m_childrenHeight += child->height;
        const int64_t align = child->m_horizontal;
        const bool isAtStart =
            align == KelAlign::NotGiven || align == KelAlign::Fill || align == KelAlign::Start;
        if (!isAtStart) {
            raise(plain, child->width);
        } else if (child->m_hasLabel) {
            // Labels and what follows them are measured apart, because the labels will be made
            // equally wide. A view of 100 with a label of 60 and one of 120 with a label of 40
            // need 60 + 80 = 140, more than either alone.
            node.m_hasLabel = true;
            raise(label, child->m_labelWidth);
            raise(rest, child->width - child->m_labelWidth);
        } else {
            raise(plain, child->m_inset + child->width);
        }
    }
    // Counted from the outer edge of this column, so that a container around it can compare it
    // with other labels. alignLabel takes the margin off again.
    if (node.m_hasLabel)
        raise(node.m_labelWidth, margins.left + label);
    raise(node.height, node.m_childrenHeight + spacesIn(node, node.m_spacing) + margins.top + margins.bottom);
    raise(node.width, std::max(label + rest, plain) + margins.left + margins.right);
    limitHeight(node);
}

void LayoutSolver::measureRow(Node& node)
{
    const Node::Edges& margins = node.m_margins;
    Node::Edges& outsets = node.m_outsets;
    const auto reach = [](int64_t childOutset, int64_t margin, int64_t outset) {
        return std::max(std::max<int64_t>(childOutset - margin, 0) - outset, outset);
    };
    const Node& first = *node.children.front();
    outsets.left = reach(first.m_outsets.left, margins.left, outsets.left);
    outsets.right = reach(node.children.back()->m_outsets.right, margins.right, outsets.right);
    // The first view lends its label to the whole row, so that rows in a column can line up
    // theirs. placeRow takes the same margin and outset off again.
    if (first.m_hasLabel && first.m_horizontal != KelAlign::Center) {
        node.m_hasLabel = true;
        node.m_labelWidth = first.m_labelWidth + margins.left + outsets.left;
    }

    // Views hang from a common line, so the largest parts above and below it are added. Heights 20
    // and 30 with top insets 5 and 2 need 5 + 28 = 33.
    int64_t below = 0;
    for (const auto& child : node.children) {
        raise(node.m_topInset, child->m_topInset);
        raise(below, child->height - child->m_topInset);
        raise(outsets.top, child->m_outsets.top - margins.top);
        raise(outsets.bottom, child->m_outsets.bottom - margins.bottom);
        node.m_childrenWidth += child->width;
    }
    raise(node.height, node.m_topInset + below + margins.top + margins.bottom);
    raise(node.width, node.m_childrenWidth + spacesIn(node, node.m_spacing) + margins.left + margins.right);
    limitHeight(node);
}

void LayoutSolver::measureOffscreen(Node& node)
{
    const Node::Edges& margins = node.m_margins;
    // The views lie over one another, so the largest one counts and not the sum.
    int64_t width = 0, height = 0;
    for (const auto& child : node.children) {
        raise(node.m_outsets.left, child->m_outsets.left - margins.left);
        raise(node.m_outsets.top, child->m_outsets.top - margins.top);
        raise(node.m_outsets.right, child->m_outsets.right - margins.right);
        raise(node.m_outsets.bottom, child->m_outsets.bottom - margins.bottom);
        raise(width, child->width);
        raise(height, child->height);
    }
    raise(node.height, height + margins.top + margins.bottom);
    raise(node.width, width + margins.left + margins.right);
    limitHeight(node);
}

// Places.

void LayoutSolver::place(Node& node)
{
    if (node.children.empty())
        return;
    if (node.m_placement == KelPlacement::Column)
        placeColumn(node);
    else if (node.m_placement == KelPlacement::Row)
        placeRow(node);
    else if (node.m_placement == KelPlacement::Offscreen)
        placeOffscreen(node);

    for (const auto& child : node.children) {
        // Added after the siblings have been placed, so an offset moves this view and what is in
        // it, but nothing beside it.
        child->left += child->m_leftOffset;
        child->top += child->m_topOffset;
        place(*child);
    }
}

// In a column and in a stack.
void LayoutSolver::placeAcross(const Node& node, Node& child)
{
    const int64_t start = node.m_outsets.left + node.m_margins.left;
    switch (child.m_horizontal) {
    case KelAlign::NotGiven:
    case KelAlign::Start:
        child.left = start + child.m_inset;
        break;
    case KelAlign::Fill:
        // The width is set whatever was measured, and the inset is not used.
        child.left = start;
        child.width = node.width - node.m_margins.left - node.m_margins.right;
        break;
    case KelAlign::Center:
    case KelAlign::Proportional:
        child.left = (node.width - child.width) / 2 + node.m_outsets.left;
        break;
    case KelAlign::End:
        // Existing descriptions count on the left margin at this side, too.
        child.left = node.width - child.width - start;
        break;
    }
}

// Makes the label as wide as the widest one in the column.
void LayoutSolver::alignLabel(const Node& node, Node& child)
{
    if (!node.m_hasLabel)
        return;
    // With a left margin of 10 and labels of 40 and 60, the column holds 70 and this gives 60; the
    // view with the shorter label grows by 20, so that what follows its label keeps its width.
    const int64_t labelWidth = node.m_labelWidth - node.m_margins.left;
    const bool isAtStart = child.m_horizontal == KelAlign::NotGiven || child.m_horizontal == KelAlign::Start;
    if (isAtStart && child.m_hasLabel)
        child.width += labelWidth - child.m_labelWidth;
    // A filling view gets its width from placeAcross, so only its label changes here. If the view
    // is a row, placeRow finds the new label width when its turn comes and widens its first view.
    if (child.m_horizontal == KelAlign::Fill || (isAtStart && child.m_hasLabel))
        child.m_labelWidth = labelWidth;
}

namespace {

// What each view that can be larger gets of the room that is left.
int64_t shareOf(int64_t room, int64_t used, std::ptrdiff_t takers)
{
    // A room of 100 with 70 used and three takers gives 10 each. What the division leaves over
    // stays empty, and contents that are too large give 0, so nothing shrinks.
    return takers > 0 && room > used ? (room - used) / takers : 0;
}

bool isFlexible(int64_t alignment)
{
    // Fill grows by its share; the other two keep their length and move within it.
    return alignment == KelAlign::Fill || alignment == KelAlign::Center
        || alignment == KelAlign::Proportional;
}

}

// Views in a column are in the middle unless they say otherwise.
constexpr LayoutSolver::Axis LayoutSolver::kDown { &Node::top, &Node::height, &Node::m_childrenHeight,
    &Node::m_vertical, KelAlign::Center, &Node::Edges::top, &Node::Edges::bottom };
// Views in a row follow one another from the left unless they say otherwise.
constexpr LayoutSolver::Axis LayoutSolver::kAcross { &Node::left, &Node::width, &Node::m_childrenWidth,
    &Node::m_horizontal, KelAlign::Start, &Node::Edges::left, &Node::Edges::right };

void LayoutSolver::placeAlong(const Axis& axis, Node& node)
{
    const auto alignmentOf = [&axis](const Node& child) {
        const int64_t alignment = child.*axis.alignment;
        return alignment == KelAlign::NotGiven ? axis.usualAlignment : alignment;
    };
    const int64_t length = node.*axis.length;
    const int64_t startMargin = node.m_margins.*axis.start, endMargin = node.m_margins.*axis.end;
    const int64_t share = shareOf(length - spacesIn(node, node.m_spacing) - startMargin - endMargin,
        node.*axis.childrenLength, std::ranges::count_if(node.children, [&](const auto& child) {
            return isFlexible(alignmentOf(*child));
        }));

    // The last views may stand at the end, from there on.
    std::size_t last = node.children.size();
    // Goes backwards and stops at the first view with another known alignment; numbers that are no
    // alignment are passed over and get no place. In a length of 100 with end margin 10 and
    // spacing 5, a last view of 30 goes to 60, and one of 20 before it to 35.
    for (int64_t fromEnd = endMargin; last > 0; --last) {
        Node& child = *node.children[last - 1];
        const int64_t alignment = alignmentOf(child);
        if (alignment >= KelAlign::NotGiven && alignment < KelAlign::End)
            break;
        if (alignment != KelAlign::End)
            continue;
        child.*axis.place = length - child.*axis.length - fromEnd;
        fromEnd += child.*axis.length + node.m_spacing;
    }

    const int64_t start = node.m_outsets.*axis.start + startMargin;
    const int64_t range = length - start - node.m_outsets.*axis.end - endMargin;
    int64_t position = start;
    for (std::size_t index = 0; index < last; ++index) {
        Node& child = *node.children[index];
        int64_t taken = 0;
        switch (alignmentOf(child)) {
        case KelAlign::Fill:
            // The share becomes part of the length, so taken stays 0. Where the limit cuts the
            // height, the following view moves up and no gap remains.
            child.*axis.length += share;
            if (&axis == &kDown)
                limitHeight(child);
            child.*axis.place = position;
            break;
        case KelAlign::Center:
            // Two views of 20 in a length of 100 without margins or spacing have a share of 30
            // each: the first goes to 15, the position moves on to 50, and the second goes to 65.
            child.*axis.place = position + share / 2;
            taken = share;
            break;
        case KelAlign::Proportional:
            child.*axis.place = proportionalPlace(position, start, range - child.*axis.length - share, share);
            taken = share;
            break;
        case KelAlign::Start:
        // Reached by an End view with others after it that are not at the end; it simply follows
        // the view before it.
        case KelAlign::End:
            child.*axis.place = position;
            break;
        }
        position += taken + child.*axis.length + node.m_spacing;
    }
}

void LayoutSolver::placeColumn(Node& node)
{
    placeAlong(kDown, node);
    for (const auto& child : node.children) {
        alignLabel(node, *child);
        placeAcross(node, *child);
    }
}

void LayoutSolver::placeRow(Node& node)
{
    const Node::Edges& margins = node.m_margins;
    const int64_t start = node.m_outsets.left + margins.left;
    Node& first = *node.children.front();
    if (node.m_labelWidth > 0 && first.m_hasLabel && first.m_horizontal != KelAlign::Center) {
        // The reverse of the sum in measureRow. If a row with margin 5 and a first label of 40 is
        // given the label width 65 by its column, the first view grows by 20.
        const int64_t growth = node.m_labelWidth - start - first.m_labelWidth;
        first.width += growth;
        first.m_labelWidth += growth;
        // Has to be counted before placeAlong shares out the room, or the growth would be handed
        // out a second time.
        node.m_childrenWidth += growth;
    }

    placeAlong(kAcross, node);
    for (const auto& child : node.children) {
        // A view with a smaller top inset starts lower, which brings the insets of all views to
        // the same line.
        const int64_t line = node.m_outsets.top + margins.top + node.m_topInset - child->m_topInset;
        const int64_t bottom = node.m_outsets.top + node.height - margins.bottom;
        switch (child->m_vertical) {
        case KelAlign::Fill:
            child->top = line;
            child->height = bottom - line;
            limitHeight(*child);
            break;
        case KelAlign::NotGiven:
        case KelAlign::Center:
            // Centred between the line and the bottom, not in the whole row: with the line at 3,
            // the bottom at 50 and a height of 20, the top is 3 + 13 = 16.
            child->top = line + (bottom - child->height - line) / 2;
            break;
        case KelAlign::Start:
            child->top = line;
            break;
        case KelAlign::End:
            child->top = bottom - child->height;
            break;
        }
    }
}

void LayoutSolver::placeOffscreen(Node& node)
{
    for (const auto& child : node.children) {
        placeAcross(node, *child);
        child->top = node.m_outsets.top + node.m_margins.top;
        // Views over one another get the full height, whatever their vertical alignment says.
        child->height = node.height - node.m_margins.top - node.m_margins.bottom;
        limitHeight(*child);
    }
}

// Results.

void LayoutSolver::publish(Node& node)
{
    const auto define = [&node](const char* name, int64_t value) {
        // The sums have 64 bits and the scope takes 32, so values too large stop at the ends of
        // the range instead of wrapping round.
        node.scope.defineInt(name, static_cast<int32_t>(std::clamp<int64_t>(value, -INT32_MAX, INT32_MAX)));
    };
    // The solved numbers take the place of those that the description gave under the same names.
    define("left", node.left);
    define("top", node.top);
    define("width", node.width);
    define("height", node.height);
    define("max_height", node.m_maxHeight);
    define("left_outset", node.m_outsets.left);
    define("top_outset", node.m_outsets.top);
    define("right_outset", node.m_outsets.right);
    define("bottom_outset", node.m_outsets.bottom);
    define("label_width", node.m_labelWidth);
    for (const auto& child : node.children)
        publish(*child);
}

void solveLayout(CKelViewProxy& top)
{
    LayoutSolver::measure(top);
    LayoutSolver::place(top);
    LayoutSolver::publish(top);
}

}
