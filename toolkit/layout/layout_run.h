#pragma once

#include "toolkit/elements/element_base.h"
#include "toolkit/layout/alignment.h"

namespace Vantix {

// Lengths of an automatic layout. Scripts may ask for any 32-bit spacing and margin, and those are added up.
using Length = int64_t;
inline Length whole(double length)
{
    return static_cast<Length>(length);
}

enum Axis { kHorizontal, kVertical };
constexpr Axis kAxes[] = { kHorizontal, kVertical };

// What lies around something on one axis.
struct Edges
{
    double lead = 0;
    double trail = 0;
};
inline Edges edgesOf(const VxCore::Rect& rect, Axis axis)
{
    return axis == kHorizontal ? Edges { rect.left, rect.right } : Edges { rect.top, rect.bottom };
}

// Where a child goes on one axis.
struct LayoutExtent
{
    // Both keep to the minimum and the maximum of the child. The preferred extent is also what the child gets
    // in the end; it answers how much of it counts.
    Length setPreferred(Length wanted);
    void set(Length wanted);

    bool isFixed() const { return keepsSize || minimum == maximum; }
    Length end() const { return position + extent; }

    int alignment = 0;
    // It stands among those that fill, but has not asked to.
    bool keepsSize = false;
    // How far the child draws beyond its bounds.
    Edges outset;
    // The part of the child that may lie in its neighbours' space.
    Edges overlap;
    Length minimum = 0;
    Length maximum = 0;
    // Without the overlap.
    Length position = 0;
    Length extent = 0;
    // With it.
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

// Children that follow each other and share an alignment on one axis. A run lies along the axis on which its
// container lines the children up, or across it.
class LayoutRun
{
public:
    enum class Lies { Along, Across };

    LayoutRun(Axis axis, int alignment, Lies lies, Length spacing);

    void add(LayoutChild& child) { m_children.push_back(&child); }
    void setGaps(Length lead, Length trail);

    // Places the children one after the other from 0 on. Where there is other space than they need they share
    // it as their alignment says; 0 stands for as much as they need.
    void layOut(Length available);
    void moveTo(Length position);

    int getAlignment() const { return m_alignment; }
    bool isAlong() const { return m_isAlong; }
    Length getExtent() const { return m_extent; }
    Length getTrailGap() const { return m_trailGap; }
    // What the children's outsets need beyond the gaps.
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

    // While it is laid out: the space of the children, that around them, and how far the next one moves.
    Length m_size = 0;
    Length m_lead = 0;
    Length m_trail = 0;
    Length m_shift = 0;
};

}
