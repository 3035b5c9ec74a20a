#include "toolkit_backend/widgets/player_widget.h"

#include "toolkit_backend/widgets/message_frame_pane.h"

namespace Vantix {

using namespace Zalmo;

ZalmoMoviraPlayerWidget::ZalmoMoviraPlayerWidget(ElementBase& element)
    : ZalmoWidget(element, "Vantix/ObjIDs/MoviraPlayer")
{
    auto* pane = new CMessageFramePane(getParentView(), parametersWith(0), uint32_t { kFrameEmpty });
    setFrameworkControl(pane);
    CStr text("$$$/Dirivo/ZalmoAdapter/MoviraPlayerSupportMessage=MoviraPlayer is not supported");
    pane->setText(text.localize(), Paint::Now);
}

void* ZalmoMoviraPlayerWidget::getInterface(UIWidgetInterfaceID id) const
{
    if (id == kMoviraPlayer)
        return const_cast<UIWidgetMoviraPlayerInterface*>(
            static_cast<const UIWidgetMoviraPlayerInterface*>(this));
    return ZalmoWidget::getInterface(id);
}

}
