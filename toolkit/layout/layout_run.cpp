/*
 * Places a run of children on one axis and keeps their sizes within their limits. layOut stacks
 * the children at their present sizes, walks them once to apply surplus and alignment, and then
 * adds the room that outsets need beyond the gaps. The walk carries its state in m_size, m_shift,
 * m_lead and m_trail, so the order of the children matters. A run holds plain pointers, so its
 * children must not move in memory while it is used.
 */
#include "toolkit/layout/layout_run.h"

namespace Vantix {

namespace {

bool isAtEnd(int alignment)
{
    return alignment == kBottom || alignment == kRight;
}

}

Length LayoutExtent::setPreferred(Length wanted)
{
    const Length overlapping = whole(overlap.lead + overlap.trail);
    // The limits count with the overlap, the wanted length without it. With an overlap of 2 + 2
    // and limits of 20 and 100, wanting 50 gives 54 outside and 50 inside; wanting 10 gives 20 and
    // 16.
    outerExtent = wanted < minimum ? minimum : wanted > maximum ? maximum : wanted + overlapping;
    extent = outerExtent - overlapping;
    return extent;
}

void LayoutExtent::set(Length wanted)
{
    extent = wanted < minimum ? minimum : std::min(wanted, maximum);
}

LayoutRun::LayoutRun(Axis axis, int alignment, Lies lies, Length spacing)
    : m_axis(axis)
    , m_alignment(alignment)
    , m_isAlong(lies == Lies::Along)
    , m_spacing(spacing)
{
}

void LayoutRun::setGaps(Length lead, Length trail)
{
    m_leadGap = lead;
    m_trailGap = trail;
}

// A child never moves back over the one before it, or out of the container.
void LayoutRun::shift(std::size_t index, Length distance)
{
    LayoutExtent& child = at(index);
    child.position += distance;
    if (distance < 0)
        child.position =
            std::max(child.position, m_isAlong && index > 0 ? at(index - 1).end() + m_spacing : m_leadGap);
}

void LayoutRun::moveTo(Length position)
{
    for (std::size_t i = 0; i < m_children.size(); ++i)
        shift(i, position);
}

void LayoutRun::layOut(Length available)
{
    m_size = stack();
    m_lead = m_leadGap;
    m_trail = m_trailGap;
    m_shift = 0;
    Length share = 0;
    if (available != 0 && available != m_size) {
        // The extra space is what an earlier layOut found, so a second call with a given length
        // leaves room for those outsets.
        const Length inner = available - m_extraLead - m_extraTrail;
        const Length surplus = inner - m_size;
        m_size = inner;
        if (m_alignment == kFill)
            share = getShare(surplus);
        else if (m_alignment == kCenter)
            m_shift = surplus / 2;
        else if (isAtEnd(m_alignment))
            m_shift = surplus;
    }

    for (std::size_t i = 0; i < m_children.size(); ++i) {
        shift(i, m_shift);
        if (m_isAlong)
            alignAlong(i, share);
        else
            alignAcross(i);
    }

    // Only what exceeds the given gap is extra: an outset of 12 beside a gap of 8 adds 4.
    if (m_lead > m_leadGap)
        m_extraLead = m_lead - m_leadGap;
    if (m_trail > m_trailGap)
        m_extraTrail = m_trail - m_trailGap;
    moveTo(m_extraLead);
    m_extent = m_extraLead + m_extraTrail + m_size;
}

// The space that the children take as they are.
Length LayoutRun::stack()
{
    Length size = 0;
    Length next = 0;
    double previousOutset = 0;
    for (std::size_t i = 0; i < m_children.size(); ++i) {
        LayoutExtent& child = at(i);
        child.position = next;
        if (!m_isAlong) {
            if (m_alignment == kLeft || m_alignment == kTop)
                shift(i, m_children[i]->indent);
            size = std::max(size, child.end());
            continue;
        }
        const double outsets = previousOutset + child.outset.lead;
        // Outsets of neighbours must not run into each other: a trailing 4 and a leading 6 at a
        // spacing of 5 push the child 5 further, so the gap becomes 10.
        if (i > 0 && outsets > static_cast<double>(m_spacing))
            shift(i, whole(outsets - static_cast<double>(m_spacing)));
        size = child.end();
        next = size + m_spacing;
        previousOutset = child.outset.trail;
    }
    return size;
}

// What each child that can change its size gets more.
Length LayoutRun::getShare(Length surplus) const
{
    const auto flexibleCount = std::ranges::count_if(
        m_children, [this](const LayoutChild* child) { return !child->axes[m_axis].isFixed(); });
    // The count is signed, so missing space gives a negative share: -30 among two children is -15
    // each.
    return flexibleCount ? surplus / flexibleCount : 0;
}

void LayoutRun::alignAlong(std::size_t index, Length share)
{
    LayoutExtent& child = at(index);
    const Length added = m_alignment != kFill || child.isFixed() ? 0 : share;
    const Length wanted = child.extent + added;
    const Length refused = child.setPreferred(wanted) - wanted;
    // What a child gains or refuses moves those after it. Children of 40 and 60 with a spacing of
    // 10 get 20 more each in 150. If the first may only reach 50, it refuses 10: the second begins
    // at 60 instead of 70, and the size drops to 140.
    m_shift += added + refused;
    m_size += refused;
    if (index == 0)
        m_lead = std::max(m_lead, whole(child.outset.lead));
    if (index == m_children.size() - 1)
        m_trail = std::max(m_trail, whole(child.outset.trail));
}

void LayoutRun::alignAcross(std::size_t index)
{
    LayoutExtent& child = at(index);
    if (m_alignment == kFill) {
        const Length extent = child.setPreferred(m_size);
        // A child that its maximum keeps smaller is centred: 60 in 100 moves by 20.
        if (extent < m_size)
            shift(index, (m_size - extent) / 2);
        m_size = std::max(m_size, extent);
    } else {
        m_size = std::max(m_size, child.extent);
        if (m_alignment == kCenter)
            shift(index, (m_size - child.extent) / 2);
        else if (isAtEnd(m_alignment))
            shift(index, m_size - child.extent);
    }

    const auto position = static_cast<double>(child.position);
    // An outset counts only as far as it passes the child's own offset: 10 at position 2 needs a
    // lead of 8.
    if (child.outset.lead > static_cast<double>(m_lead) + position)
        m_lead = whole(child.outset.lead - position);
    const Length end = whole(static_cast<double>(child.end()) + child.outset.trail);
    if (end > m_trail + m_size)
        m_trail = end - m_size;
}

}
