#pragma once

#include "standins/windows/menu.h"
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct Menu
{
    struct Item
    {
        UINT type = MFT_STRING;
        UINT state = MFS_ENABLED;
        UINT id = 0;
        HMENU submenu = nullptr;
        UINT_PTR data = 0;
        std::u16string text = {};
    };

    std::vector<Item> items;
};

// All menus. Handles are not used again.
class MenuTable
{
public:
    static MenuTable& instance();

    HMENU add(Menu menu);
    // Null, with ERROR_INVALID_MENU_HANDLE, for a handle that is none.
    std::shared_ptr<Menu> find(HMENU menu) const;
    bool remove(HMENU menu) { return m_menus.erase(menu); }
    std::size_t count() const { return m_menus.size(); }

private:
    std::unordered_map<HMENU, std::shared_ptr<Menu>> m_menus;
    UINT_PTR m_lastHandle = 0x40000;
};

// Without the sign that marks the letter to press: one "&" of each.
std::u16string withoutMnemonic(std::u16string_view text);
// What an item is called: its text, without that and without the shortcut behind a TAB.
std::u16string labelOf(const Menu::Item& item);
