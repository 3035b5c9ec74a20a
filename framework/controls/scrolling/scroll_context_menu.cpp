/*
 * Builds a popup menu from one table of titles and scroll codes, shows it, and turns the chosen
 * command back into its code. The constructor and choose number the rows by the same function, so
 * the table's order settles both sides and rows can be moved or added together with their codes.
 */
#include "framework/controls/scrolling/scroll_context_menu.h"

#include "framework/core/values/framework_ids.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/menus/command_item.h"
#include "standins/windows/menu.h"
#include "standins/windows/scroll.h"

namespace Zalmo {

namespace {

struct Row
{
    const char* title;
    WORD code;
    bool endsSection = false;
};

constexpr Row kRows[] = {
    { "$$$/Zalmo/Scrollbar/ScrollHere=Scroll Here", SB_THUMBPOSITION, true },
    { "$$$/Zalmo/Scrollbar/Top=Top", SB_TOP },
    { "$$$/Zalmo/Scrollbar/Bottom=Bottom", SB_BOTTOM, true },
    { "$$$/Zalmo/Scrollbar/PageUp=Page Up", SB_PAGEUP },
    { "$$$/Zalmo/Scrollbar/PageDown=Page Down", SB_PAGEDOWN, true },
    { "$$$/Zalmo/Scrollbar/ScrollUp=Scroll Up", SB_LINEUP },
    { "$$$/Zalmo/Scrollbar/ScrollDown=Scroll Down", SB_LINEDOWN },
};

// The first of the reserved commands belongs to none.
uint32_t commandOf(const Row& row)
{
    // Counts from the row's place in the table: the first row gets the base plus 1, the third the
    // base plus 3. The row must be a reference into kRows, as a copy has no place there to
    // subtract.
    return frameworkIDs().scrollBarCommands.number() + 1 + static_cast<uint32_t>(&row - kRows);
}

}

CScrollContextMenu::CScrollContextMenu()
    : CMenu({ .id = frameworkIDs().scrollBarMenu })
{
    for (const Row& row : kRows) {
        new CCommandItem(*this,
            { .id = CObjID::fromNumber(commandOf(row)), .title = row.title, .options = kItem_Enabled });
        if (row.endsSection)
            new CSeparatorItem(*this);
    }
}

std::optional<WORD> CScrollContextMenu::choose(HWND bar, CPoint place)
{
    // TPM_RETURNCMD makes the call answer with the command itself, or 0 when the menu is closed
    // without a choice; 0 fits no row, so the answer is then empty.
    const auto command = static_cast<uint32_t>(ZalmoSDKWrapper::instance().TrackPopupMenuEx(
        getMenuHandle(), TPM_RETURNCMD | TPM_NONOTIFY, place.x, place.y, bar, nullptr));
    for (const Row& row : kRows)
        if (commandOf(row) == command)
            return row.code;
    return {};
}

}
