/*
 * Shows a pane with a message in place of a list, and makes the frame large enough for it.
 */
#include "toolkit_backend/widgets/tree_view_widget.h"

#include "toolkit_backend/widgets/message_frame_pane.h"
#include <algorithm>

namespace Vantix {

using namespace Zalmo;

ZalmoTreeViewWidget::ZalmoTreeViewWidget(ElementBase& element)
    : ZalmoListWidget(element, "Vantix/ObjIDs/TreeView")
{
    auto& pane =
        *new CMessageFramePane(getParentView(), parametersWith(kView_Target), uint32_t { kFrameEmpty });
    setControl(pane, pane);
    CStr text("$$$/Dirivo/ZalmoAdapter/TreeViewSupportMessage=TreeView is not supported");
    pane.setText(text.localize(), Paint::Now);
}

Size ZalmoTreeViewWidget::getFrameSize(Size content)
{
    const CPoint text = controlAs<CMessageFramePane>().getMinimumSize();
    // Each side takes the larger value: content of 50 by 200 and a text of 180 by 20 give 180 by
    // 200.
    return { std::max(content.width, text.x), std::max(content.height, text.y) };
}

}
