#include "framework/views/menus/menu_opener.h"

namespace Zalmo {

void openMenuFor(CView& view, CMessenger* target, CMenu* menu, const CMouseEvent& press,
    const CView::Anchor& anchor, const std::function<void(bool isOpen)>& show)
{
    if (!menu || !view.isActive() || !view.isEnabled() || menu->closedSince(press.time))
        return;
    // Also when the menu fails.
    struct PressedLook
    {
        PressedLook(CView& view, const std::function<void(bool isOpen)>& show)
            : view(view)
            , show(show)
        {
            show(true);
        }
        ~PressedLook()
        {
            if (view)
                show(false);
        }
        const AliveGuard<CView> view;
        const std::function<void(bool isOpen)>& show;
    };
    const PressedLook look(view, show);
    CMouseEvent opening = press;
    opening.position = view.localToScreen(anchor.point);
    menu->popUp(target, opening, anchor.fx, anchor.fy);
}

}
