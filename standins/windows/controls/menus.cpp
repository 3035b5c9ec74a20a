/*
 * Keeps menus in one table and implements the Win32 menu functions on top of it. A call turns its
 * handle into a shared Menu through MenuTable::find, finds the item by position or by id as an
 * ItemPlace, and reads or changes it there. Submenus are stored as handles, so searching and
 * destroying go back through the table for each level. The functions at the end tie menus to
 * windows: the menu bar, its redrawing and the system menu, which is made when first asked for.
 */
#include "standins/windows/controls/menu_table.h"
#include "standins/windows/errors.h"
#include "standins/windows/windowing/window_list.h"
#include <algorithm>
#include <optional>

namespace {

// Holds the menu itself, so the item stays reachable even if its handle is removed meanwhile. The
// index holds only until items are inserted or erased.
struct ItemPlace
{
    std::shared_ptr<Menu> menu;
    std::size_t index = 0;

    explicit operator bool() const { return menu != nullptr; }
    Menu::Item& operator*() const { return menu->items[index]; }
    Menu::Item* operator->() const { return &menu->items[index]; }
};

ItemPlace findById(HMENU handle, UINT id)
{
    const auto menu = MenuTable::instance().find(handle);
    if (!menu)
        return {};
    // The menu's own items come before those of its submenus, so an id used in both is found in
    // the outer one.
    const auto found = std::ranges::find(menu->items, id, &Menu::Item::id);
    if (found != menu->items.end())
        return { menu, static_cast<std::size_t>(found - menu->items.begin()) };
    for (const Menu::Item& item : menu->items)
        if (item.submenu)
            if (const ItemPlace place = findById(item.submenu, id))
                return place;
    return {};
}

ItemPlace itemOf(HMENU handle, UINT item, bool byPosition)
{
    // Looked up first to keep the errors apart: an unknown handle leaves
    // ERROR_INVALID_MENU_HANDLE, a missing item sets ERROR_MENU_ITEM_NOT_FOUND.
    const auto menu = MenuTable::instance().find(handle);
    if (!menu)
        return {};
    ItemPlace place = !byPosition   ? findById(handle, item)
        : item < menu->items.size() ? ItemPlace { menu, item }
                                    : ItemPlace {};
    if (!place)
        SetLastError(ERROR_MENU_ITEM_NOT_FOUND);
    return place;
}

bool isValid(const MENUITEMINFOW* info)
{
    if (info && info->cbSize == sizeof(MENUITEMINFOW))
        return true;
    SetLastError(ERROR_INVALID_PARAMETER);
    return false;
}

// Only the fields named in the mask change; the others keep their values.
void change(Menu::Item& item, const MENUITEMINFOW& info)
{
    const UINT mask = info.fMask;
    if (mask & MIIM_STATE)
        item.state = info.fState;
    if (mask & MIIM_ID)
        item.id = info.wID;
    if (mask & MIIM_SUBMENU)
        item.submenu = info.hSubMenu;
    if (mask & MIIM_DATA)
        item.data = info.dwItemData;
    if (mask & (MIIM_TYPE | MIIM_FTYPE))
        item.type = info.fType;
    // MIIM_TYPE carries type and text together, but for a separator or an owner-drawn item
    // dwTypeData is no string, so the text is left alone.
    const bool hasText =
        mask & MIIM_STRING || (mask & MIIM_TYPE && !(info.fType & (MFT_SEPARATOR | MFT_OWNERDRAW)));
    if (hasText)
        item.text = info.dwTypeData ? info.dwTypeData : u"";
}

void copyText(const std::u16string& text, MENUITEMINFOW& info)
{
    // cch is the room on the way in and the full length on the way out: "Close" with a cch of 4
    // stores "Clo" and a final 0, then sets cch to 5. Without a buffer only the length is given,
    // and a cch of 0 must not reach the subtraction.
    if (info.dwTypeData && info.cch)
        info.dwTypeData[text.copy(info.dwTypeData, info.cch - 1)] = 0;
    info.cch = static_cast<UINT>(text.size());
}

struct SystemItem
{
    WPARAM command;
    const WCHAR* text;
};

// A command of 0 stands for a separator.
constexpr SystemItem kSystemItems[] = {
    { SC_RESTORE, u"&Restore" },
    { SC_MOVE, u"&Move" },
    { SC_SIZE, u"&Size" },
    { SC_MINIMIZE, u"Mi&nimize" },
    { SC_MAXIMIZE, u"Ma&ximize" },
    { 0, u"" },
    { SC_CLOSE, u"&Close\tAlt+F4" },
};

HMENU makeSystemMenu()
{
    Menu menu;
    for (const auto& [command, text] : kSystemItems)
        menu.items.push_back(
            { .type = command ? MFT_STRING : MFT_SEPARATOR, .id = static_cast<UINT>(command), .text = text });
    return MenuTable::instance().add(std::move(menu));
}

}

MenuTable& MenuTable::instance()
{
    // Never deleted, so the table can still be used while other static objects are destroyed.
    static auto& table = *new MenuTable;
    return table;
}

HMENU MenuTable::add(Menu menu)
{
    // Counts up by 2, the first handle being 0x40002, so an old handle does not come to mean a
    // newer menu.
    const HMENU handle = reinterpret_cast<HMENU>(m_lastHandle += 2);
    m_menus.emplace(handle, std::make_shared<Menu>(std::move(menu)));
    return handle;
}

std::shared_ptr<Menu> MenuTable::find(HMENU menu) const
{
    const auto found = m_menus.find(menu);
    if (found != m_menus.end())
        return found->second;
    SetLastError(ERROR_INVALID_MENU_HANDLE);
    return nullptr;
}

std::u16string withoutMnemonic(std::u16string_view text)
{
    std::u16string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // Skips the "&" and takes whatever follows it: "&File" becomes "File", "A && B" becomes "A
        // & B", and a lone "&" at the end is dropped.
        if (text[i] == '&' && ++i == text.size())
            break;
        plain += text[i];
    }
    return plain;
}

std::u16string labelOf(const Menu::Item& item)
{
    // Without a TAB, find gives npos and the whole text is taken: "&Close\tAlt+F4" becomes
    // "Close".
    return withoutMnemonic(std::u16string_view(item.text).substr(0, item.text.find(u'\t')));
}

HMENU CreatePopupMenu()
{
    return MenuTable::instance().add({});
}

BOOL DestroyMenu(HMENU handle)
{
    const auto menu = MenuTable::instance().find(handle);
    if (!menu)
        return FALSE;
    // Removed before its submenus, so a menu that is reached again on the way down is no longer
    // found. The shared pointer keeps the items alive for the loop.
    MenuTable::instance().remove(handle);
    for (const Menu::Item& item : menu->items)
        if (item.submenu)
            DestroyMenu(item.submenu);
    return TRUE;
}

BOOL InsertMenuItemW(HMENU handle, UINT item, BOOL byPosition, const MENUITEMINFOW* info)
{
    const auto menu = MenuTable::instance().find(handle);
    if (!menu || !isValid(info))
        return FALSE;
    // What is not there is the end.
    ItemPlace place { menu, std::min<std::size_t>(item, menu->items.size()) };
    if (!byPosition)
        if (const ItemPlace found = findById(handle, item))
            place = found;
    Menu::Item added;
    // Starts from the defaults, so what the mask leaves out is an enabled string item with id 0.
    change(added, *info);
    place.menu->items.insert(place.menu->items.begin() + static_cast<std::ptrdiff_t>(place.index), added);
    return TRUE;
}

BOOL SetMenuItemInfoW(HMENU menu, UINT item, BOOL byPosition, const MENUITEMINFOW* info)
{
    // A wrong structure is refused before the item is looked up.
    const ItemPlace place = isValid(info) ? itemOf(menu, item, byPosition) : ItemPlace {};
    if (place)
        change(*place, *info);
    return bool { place };
}

BOOL GetMenuItemInfoW(HMENU menu, UINT item, BOOL byPosition, MENUITEMINFOW* info)
{
    const ItemPlace place = isValid(info) ? itemOf(menu, item, byPosition) : ItemPlace {};
    if (!place)
        return FALSE;
    const UINT mask = info->fMask;
    if (mask & MIIM_STATE)
        info->fState = place->state;
    if (mask & MIIM_ID)
        info->wID = place->id;
    if (mask & MIIM_SUBMENU)
        info->hSubMenu = place->submenu;
    if (mask & MIIM_DATA)
        info->dwItemData = place->data;
    if (mask & (MIIM_TYPE | MIIM_FTYPE))
        info->fType = place->type;
    // The text is given for either flag, while MIIM_FTYPE alone leaves the buffer and cch
    // untouched.
    if (mask & (MIIM_TYPE | MIIM_STRING))
        copyText(place->text, *info);
    return TRUE;
}

INT GetMenuItemCount(HMENU handle)
{
    const auto menu = MenuTable::instance().find(handle);
    return menu ? static_cast<INT>(menu->items.size()) : -1;
}

BOOL RemoveMenu(HMENU menu, UINT item, UINT flags)
{
    // Takes out the item only; its submenu stays in the table and can be used elsewhere.
    const ItemPlace place = itemOf(menu, item, flags & MF_BYPOSITION);
    if (place)
        place.menu->items.erase(place.menu->items.begin() + static_cast<std::ptrdiff_t>(place.index));
    return bool { place };
}

BOOL DeleteMenu(HMENU menu, UINT item, UINT flags)
{
    const ItemPlace place = itemOf(menu, item, flags & MF_BYPOSITION);
    // Unlike RemoveMenu, this takes the submenu with it. That comes first, while the item still
    // tells its handle.
    if (place && place->submenu)
        DestroyMenu(place->submenu);
    return place && RemoveMenu(menu, item, flags);
}

BOOL SetMenu(HWND handle, HMENU menu)
{
    const WindowHold window = windowOf(handle);
    // Null is allowed and takes the menu away. The one that was set before is not destroyed.
    if (!window || !window->isTopLevel() || (menu && !MenuTable::instance().find(menu)))
        return FALSE;
    window->menu = menu;
    // Moves and sizes nothing; SWP_FRAMECHANGED has the frame worked out again, since the menu bar
    // is part of it.
    SetWindowPos(handle, nullptr, 0, 0, 0, 0,
        SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
    return TRUE;
}

BOOL DrawMenuBar(HWND handle)
{
    const WindowHold window = windowOf(handle);
    // Only marks the frame as due. A hidden window is not marked, yet the call succeeds.
    if (window && window->isVisible())
        window->isFrameDue = true;
    return window != nullptr;
}

HMENU GetSystemMenu(HWND handle, BOOL revert)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return nullptr;
    if (revert) {
        // The window lets go of the handle before the menu is destroyed, and the next call without
        // revert makes a new one.
        if (window->systemMenu)
            DestroyMenu(std::exchange(window->systemMenu, nullptr));
        return nullptr;
    }
    if (!window->systemMenu)
        window->systemMenu = makeSystemMenu();
    return window->systemMenu;
}
