#pragma once

#include "toolkit/layout/layout_manager_base.h"

namespace Vantix {

// What a container has as its "layout" until a script gives it another.
class AutoLayoutManager : public LayoutManagerBase
{
public:
    explicit AutoLayoutManager(ElementBase& container)
        : LayoutManagerBase("AutoLayoutManager", container)
    {
    }
};

Ref<LiveObject> newAutoLayoutManager(ElementBase& container);

// Run the element's "layout", whatever a script has put there; nothing for null.
void layoutElement(
    ElementBase& element, LayoutMode mode = LayoutMode::Auto, BadWords badWords = BadWords::Repair);
void resizeElement(ElementBase& element, BadWords badWords = BadWords::Repair);
// False as well for a manager of a script.
bool isLayoutSettled(ElementBase& element);

}
