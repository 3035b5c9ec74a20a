/*
 * Holds the table of built-in window classes; it is static, so the span handed out stays valid.
 */
#include "standins/windows/system_classes.h"

#include "standins/windows/mdi_client.h"
#include "standins/windows/popup_menu.h"

namespace {

constexpr SystemClass kClasses[] = {
    { u"MDICLIENT", 0, mdiClientProcedure, sizeof(HWND) },
    { kMenuClass, 0, DefWindowProcW, 0 },
};

}

std::span<const SystemClass> systemClasses()
{
    return kClasses;
}
