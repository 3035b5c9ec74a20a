#pragma once

#include "exposure/component_table.h"
#include "toolkit/elements/element_base.h"

namespace Vantix {

// The numbers are those that scripts pass.
enum class LayoutMode {
    // Nothing happens when the container has bounds already.
    Auto = 0,
    // As large as the children need, from the innermost container on.
    Recalculate = 1,
    // The container keeps its size, the children are measured anew.
    Refit = 2,
    // The children move to their places in the container's present size; those that fill it share the change.
    Resize = 3,
};

// What happens to an alignment that is unknown, or that does not fit to those before it.
enum class BadWords { Repair, Refuse };

// A child of a container that was resized. The next resize begins with the original sizes again, so that all
// is back in its place when the container is, whatever could not follow it for a time.
struct ResizedChild
{
    Zalmo::AliveGuard<ElementBase> element;
    Size original;
    Size result;
};
using ResizedChildren = std::vector<ResizedChild>;

// What a container has as its "layout" until a script gives it another: gives the children their places and
// sizes.
class AutoLayoutManager : public Plexa::TableObject<AutoLayoutManager>
{
public:
    explicit AutoLayoutManager(ElementBase& container);

    // Both throw what is wrong; error -33 without a living container.
    void layout(LayoutMode mode, BadWords badWords);
    void resize(BadWords badWords);

    // Whether another refit of this container would change nothing while its size stays. Without asking, each
    // level of nested groups would double the work.
    bool isSettledFor(const ElementBase& container) const
    {
        return m_isSettled && m_container.get() == &container;
    }

private:
    template <class Work> void run(const char* name, Work work);

    // Scripts keep the manager longer than the container.
    const Zalmo::AliveGuard<ElementBase> m_container;
    int m_depth = 0;
    bool m_isSettled = false;
    // Since the last layout.
    ResizedChildren m_resizedChildren;
};

Ref<LiveObject> newAutoLayoutManager(ElementBase& container);

// Run the element's "layout", whatever a script has put there; nothing for null.
void layoutElement(
    ElementBase& element, LayoutMode mode = LayoutMode::Auto, BadWords badWords = BadWords::Repair);
void resizeElement(ElementBase& element, BadWords badWords = BadWords::Repair);
// False as well for a manager of a script.
bool isLayoutSettled(ElementBase& element);

}
