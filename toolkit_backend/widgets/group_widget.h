#pragma once

#include "framework/controls/frames/group_pane.h"
#include "toolkit_backend/widgets/widget_control.h"

namespace Vantix {

// A container that shows nothing of itself. Its radio buttons are the elements' affair: there can be several
// runs of them in one group.
class CVNGroupPane : public WidgetControl<Zalmo::CGroupPane>
{
public:
    using WidgetControl::WidgetControl;

    bool handleCommand(const Zalmo::CCommandMessage&) override { return false; }
};

class ZalmoGroupWidget : public ZalmoWidget
{
public:
    explicit ZalmoGroupWidget(ElementBase& element)
        : ZalmoWidget(element, "Vantix/ObjIDs/Group")
    {
        constexpr uint32_t kNoFrame = 0;
        setFrameworkControl(new CVNGroupPane(*this, getParentView(), parametersWith(0), kNoFrame));
    }
};

}
