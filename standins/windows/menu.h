#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Menus. Who chooses from a popup menu, and what, is up to the driver (windows_driver.h).

constexpr UINT MF_BYCOMMAND = 0;
constexpr UINT MF_BYPOSITION = 0x400;

constexpr UINT MIIM_STATE = 0x01;
constexpr UINT MIIM_ID = 0x02;
constexpr UINT MIIM_SUBMENU = 0x04;
constexpr UINT MIIM_TYPE = 0x10;
constexpr UINT MIIM_DATA = 0x20;
constexpr UINT MIIM_STRING = 0x40;
constexpr UINT MIIM_FTYPE = 0x100;

constexpr UINT MFT_STRING = 0;
constexpr UINT MFT_OWNERDRAW = 0x100;
constexpr UINT MFT_SEPARATOR = 0x800;

constexpr UINT MFS_ENABLED = 0;
constexpr UINT MFS_GRAYED = 1;
constexpr UINT MFS_DISABLED = 3;
constexpr UINT MFS_CHECKED = 8;

struct MENUITEMINFOW
{
    UINT cbSize;
    UINT fMask;
    UINT fType;
    UINT fState;
    UINT wID;
    HMENU hSubMenu;
    HBITMAP hbmpChecked;
    HBITMAP hbmpUnchecked;
    UINT_PTR dwItemData;
    WCHAR* dwTypeData;
    UINT cch;
    HBITMAP hbmpItem;
};

STANDIN_API HMENU CreatePopupMenu();
// Takes the submenus along.
STANDIN_API BOOL DestroyMenu(HMENU menu);

// An item is named by its position, or by its id, which is looked for in the submenus too. The text is
// copied.
STANDIN_API BOOL InsertMenuItemW(HMENU menu, UINT item, BOOL byPosition, const MENUITEMINFOW* info);
STANDIN_API BOOL SetMenuItemInfoW(HMENU menu, UINT item, BOOL byPosition, const MENUITEMINFOW* info);
STANDIN_API BOOL GetMenuItemInfoW(HMENU menu, UINT item, BOOL byPosition, MENUITEMINFOW* info);
STANDIN_API INT GetMenuItemCount(HMENU menu);
// A submenu stays when its item is removed, and goes with the item when that is deleted.
STANDIN_API BOOL RemoveMenu(HMENU menu, UINT item, UINT flags);
STANDIN_API BOOL DeleteMenu(HMENU menu, UINT item, UINT flags);

STANDIN_API BOOL SetMenu(HWND window, HMENU menu);
STANDIN_API BOOL DrawMenuBar(HWND window);
// The window's own copy of the system menu; TRUE gives the changed copy up.
STANDIN_API HMENU GetSystemMenu(HWND window, BOOL revert);

constexpr UINT TPM_RIGHTBUTTON = 0x002;
constexpr UINT TPM_CENTERALIGN = 0x004;
constexpr UINT TPM_RIGHTALIGN = 0x008;
constexpr UINT TPM_VCENTERALIGN = 0x010;
constexpr UINT TPM_BOTTOMALIGN = 0x020;
constexpr UINT TPM_NONOTIFY = 0x080;
constexpr UINT TPM_RETURNCMD = 0x100;

struct TPMPARAMS
{
    UINT cbSize;
    RECT rcExclude;
};

// With TPM_RETURNCMD the id chosen, 0 for none.
STANDIN_API BOOL TrackPopupMenuEx(
    HMENU menu, UINT flags, INT x, INT y, HWND owner, const TPMPARAMS* parameters);
