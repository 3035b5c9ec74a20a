#pragma once

#include "framework/views/menus/menu.h"
#include "framework/views/view.h"
#include <functional>

namespace Zalmo {

// Opens a menu for a press on a view that can be used. The press that has just closed the menu does not open
// it again. The view shows meanwhile that it is pressed; what is chosen may delete it. The anchor is in the
// view's coordinates. The menu's commands go to the target, or to the view that has the keyboard.
void openMenuFor(CView& view, CMessenger* target, CMenu* menu, const CMouseEvent& press,
    const CView::Anchor& anchor, const std::function<void(bool isOpen)>& show);

}
