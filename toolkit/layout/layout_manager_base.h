#pragma once

#include "exposure/component_table.h"
#include "toolkit/layout/layout_pass.h"

namespace Vantix {

// Gives the children of a container their places and sizes, when it is the container's "layout". A class that
// derives from it changes single steps; each has the pass, and what the steps before have made of it. Steps
// throw what is wrong; what was set before stays.
class LayoutManagerBase : public Plexa::TableObject<LayoutManagerBase>
{
public:
    LayoutManagerBase(const char* className, ElementBase& container);

    // Scripts keep the manager longer than the container: null then.
    ElementBase* getContainer() const { return m_container.get(); }
    // Both throw what is wrong; error -33 without a living container.
    virtual void layout(LayoutMode mode, BadWords badWords);
    virtual void resize(BadWords badWords);

    // Whether another refit of this container would change nothing while its size stays. Without asking, each
    // level of nested groups would double the work.
    bool isSettledFor(const ElementBase& container) const
    {
        return m_isSettled && m_container.get() == &container;
    }

protected:
    // What the container says, when a pass begins.
    virtual Orientation getOrientation(const LayoutPass& pass);
    virtual int getLayoutDirection(const LayoutPass& pass);
    virtual bool isLayoutDirectionLTR(const LayoutPass& pass) { return getLayoutDirection(pass) == 0; }
    virtual Length getSpacing(const LayoutPass& pass);
    virtual VxCore::Rect getMargins(const LayoutPass& pass);

    // The children, and what they need as they are.
    virtual Lengths measureChildren(LayoutPass& pass);
    virtual void parseAlignment(const LayoutPass& pass, const Variant& value, Alignments& alignments);
    virtual int parseAlignmentName(const LayoutPass& pass, const String& word);
    virtual int resolveAlignment(int alignment) { return alignment; }
    // Along its axis a container lines children up in this order.
    virtual std::span<const int> getHorizontalAlignmentOrder(const LayoutPass& pass);

    // Neighbours with the same alignment are placed together.
    virtual void buildRuns(LayoutPass& pass, Axis axis);
    // Each by itself, in the space that it needs.
    virtual void layoutRuns(LayoutPass& pass, Axis axis);
    virtual Lengths getContentSizeFromRuns(const LayoutPass& pass);
    // What the children need, or more where the container has the room.
    virtual Lengths getContentSizeFromNatural(const LayoutPass& pass, Lengths needed);
    // Answers how much of the container's inside they take.
    virtual Length placeRuns(LayoutPass& pass, Axis axis, Length available);

    // Tells the children and the container.
    virtual void applyChildRecords(LayoutPass& pass);
    virtual void setPreferredSize(LayoutPass& pass, Lengths content);
    virtual void setSize(LayoutPass& pass, Lengths content);
    virtual void publishMarginOverlap(const LayoutPass& pass);

    // Margins and spacing that are too small for what the children draw beyond their bounds: what they have
    // to be, and the change of the container, which stays so.
    virtual void getOutsetMargins(LayoutPass& pass);
    virtual void growMarginsForOutsets(LayoutPass& pass);

    // The way in which dialogs of the toolkit's second version are laid out.
    virtual void layoutCompatible(LayoutPass& pass);
    virtual void placeChildrenCompatible(LayoutPass& pass, Lengths content);

private:
    template <class Work> void run(const char* name, Work work);
    LayoutPass beginPass(ElementBase& container, LayoutMode mode, BadWords badWords);
    void layoutChildren(LayoutPass& pass);
    void resizeChildren(LayoutPass& pass);
    std::span<const int> getOrder(const LayoutPass& pass, Axis axis);
    void measure(const LayoutPass& pass, LayoutChild& child, Alignments alignments);

    const Zalmo::AliveGuard<ElementBase> m_container;
    int m_depth = 0;
    bool m_isSettled = false;
    // Since the last layout.
    ResizedChildren m_resizedChildren;
};

}
