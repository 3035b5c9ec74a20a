/*
 * Lists window classes with the procedures that run their windows. The controls share one
 * template, controlProcedure, which is given the type that handles their messages.
 */
#include "standins/windows/controls/system_classes.h"

#include "standins/windows/controls/button_control.h"
#include "standins/windows/controls/combo_control.h"
#include "standins/windows/controls/edit_control.h"
#include "standins/windows/controls/popup_menu.h"
#include "standins/windows/controls/scroll_bar_control.h"
#include "standins/windows/controls/static_control.h"
#include "standins/windows/controls/tool_tip_control.h"
#include "standins/windows/windowing/mdi_client.h"

namespace {

// An entry that names no cursor gets the arrow from SystemClass; only EDIT asks for another.
const SystemClass kClasses[] = {
    { u"STATIC", CS_DBLCLKS, controlProcedure<StaticControl>, 0 },
    { u"BUTTON", CS_DBLCLKS | CS_VREDRAW | CS_HREDRAW, controlProcedure<ButtonControl>, 0 },
    { u"EDIT", CS_DBLCLKS | CS_VREDRAW | CS_HREDRAW, controlProcedure<EditControl>, 0, IDC_IBEAM },
    { u"SCROLLBAR", CS_DBLCLKS | CS_VREDRAW | CS_HREDRAW, controlProcedure<ScrollBarControl>, 0 },
    { u"COMBOBOX", CS_DBLCLKS | CS_VREDRAW | CS_HREDRAW, controlProcedure<ComboControl>, 0 },
    { kComboListClass, 0, controlProcedure<ComboListControl>, 0 },
    { u"tooltips_class32", 0, controlProcedure<ToolTipControl>, 0 },
    { u"MDICLIENT", 0, mdiClientProcedure, sizeof(HWND) },
    { kMenuClass, 0, DefWindowProcW, 0 },
};

}

// The span points into a static array, so it stays valid and nobody has to free it.
std::span<const SystemClass> systemClasses()
{
    return kClasses;
}
