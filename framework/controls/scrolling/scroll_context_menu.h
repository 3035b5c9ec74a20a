#pragma once

#include "framework/core/values/point.h"
#include "framework/views/menus/menu.h"
#include <optional>

namespace Zalmo {

// What a right click on a scroll bar offers.
class CScrollContextMenu : public CMenu
{
public:
    CScrollContextMenu();

    // Opens it at a place on the screen. The answer is the code that the bar gives its parent for what was
    // chosen (SB_TOP and so on), where SB_THUMBPOSITION stands for the place of the click.
    std::optional<WORD> choose(HWND bar, CPoint place);
};

}
