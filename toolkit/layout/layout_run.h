#pragma once

#include "toolkit/elements/element_base.h"
#include "toolkit/layout/alignment.h"

namespace Vantix {

// Lengths of the automatic layout: 64 bits, since scripts may set any 32-bit spacings and margins, which are
// summed.
using Length = int64_t;
inline Length whole(double length)
{
    return static_cast<Length>(length);
}

enum Axis { kHorizontal, kVertical };
constexpr Axis kAxes[] = { kHorizontal, kVertical };

// The space before and after a child on one axis.
struct Edges
{
    double lead = 0;
    double trail = 0;
};
inline Edges edgesOf(const VxCore::Rect& rect, Axis axis)
{
    return axis == kHorizontal ? Edges { rect.left, rect.right } : Edges { rect.top, rect.bottom };
}

// Size and position of a child on one axis.
struct LayoutExtent
{
    // Both clamp to the child's minimum and maximum. setPreferred includes the overlap, and returns the new
    // extent.
    Length setPreferred(Length wanted);
    void set(Length wanted);

    bool isFixed() const { return keepsSize || minimum == maximum; }
    Length end() const { return position + extent; }

    int alignment = 0;
    // The container's alignment is "fill", but the child has not asked for it.
    bool keepsSize = false;
    // How far the child draws outside of its bounds.
    Edges outset;
    // The part of the child that may overlap the spacing to its neighbours.
    Edges overlap;
    Length minimum = 0;
    Length maximum = 0;
    // Without the overlap:
    Length position = 0;
    Length extent = 0;
    // With the overlap:
    Length outerExtent = 0;
};

struct LayoutChild
{
    Ref<ElementBase> element;
    LayoutExtent axes[2];
    Size measured;
    Length indent = 0;
    // A container whose minimum is more than its children need, such as a panel with a long title.
    bool isWidened = false;
};

// Neighbouring children with the same alignment on one axis. The run is either along the axis on which the
// container arranges its children, or across it.
class LayoutRun
{
public:
    enum class Lies { Along, Across };

    LayoutRun(Axis axis, int alignment, Lies lies, Length spacing);

    void add(LayoutChild& child) { m_children.push_back(&child); }
    void setGaps(Length lead, Length trail);

    // Places the children one after the other, beginning at 0. They share surplus or missing space according
    // to their alignment; 0 means exactly the space that they need.
    void layOut(Length available);
    void moveTo(Length position);

    int getAlignment() const { return m_alignment; }
    bool isAlong() const { return m_isAlong; }
    Length getExtent() const { return m_extent; }
    Length getTrailGap() const { return m_trailGap; }
    // The space that the children's outsets need in addition to the gaps.
    Length getExtraLead() const { return m_extraLead; }
    Length getExtraTrail() const { return m_extraTrail; }

private:
    LayoutExtent& at(std::size_t index) const { return m_children[index]->axes[m_axis]; }
    void shift(std::size_t index, Length distance);
    Length stack();
    Length getShare(Length surplus) const;
    void alignAlong(std::size_t index, Length share);
    void alignAcross(std::size_t index);

    Axis m_axis;
    int m_alignment;
    bool m_isAlong;
    Length m_spacing;
    std::vector<LayoutChild*> m_children;
    Length m_leadGap = 0;
    Length m_trailGap = 0;
    Length m_extraLead = 0;
    Length m_extraTrail = 0;
    Length m_extent = 0;

    // Only during layOut(): the space of the children, the gaps around them, and the offset of the next
    // child.
    Length m_size = 0;
    Length m_lead = 0;
    Length m_trail = 0;
    Length m_shift = 0;
};

}
