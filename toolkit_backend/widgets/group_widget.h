#pragma once

#include "framework/controls/frames/group_pane.h"
#include "toolkit_backend/widgets/widget_control.h"

namespace Vantix {

// Where the controls of a container's children are. Its radio buttons are the elements' affair: there can be
// several runs of them in one container.
class ChildrenPane : public Zalmo::CGroupPane
{
public:
    using CGroupPane::CGroupPane;

    bool handleCommand(const Zalmo::CCommandMessage&) override { return false; }
};

using CVNGroupPane = WidgetControl<ChildrenPane>;

// A container that shows nothing of itself.
class ZalmoGroupWidget : public ZalmoWidget
{
public:
    explicit ZalmoGroupWidget(ElementBase& element)
        : ZalmoWidget(element, "Vantix/ObjIDs/Group")
    {
        setFrameworkControl(
            new CVNGroupPane(*this, getParentView(), parametersWith(0), uint32_t { Zalmo::kFrameEmpty }));
    }
};

}
