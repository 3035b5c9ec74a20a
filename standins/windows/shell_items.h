#pragma once

#include "standins/windows/com.h"

// What the shell shows, each named by an item id list. There are files and folders here, but no shortcuts.

struct ITEMIDLIST;

struct IShellFolder : IUnknown
{
    virtual HRESULT GetUIObjectOf(HWND owner, UINT count, const ITEMIDLIST** items, const GUID& interface,
        UINT* reserved, void** object) = 0;
};

struct IShellLinkW : IUnknown
{
    // The caller frees the list with CoTaskMemFree.
    virtual HRESULT GetIDList(ITEMIDLIST** target) = 0;
};

constexpr GUID IID_IShellFolder = { 0x000214E6, 0, 0, { 0xC0, 0, 0, 0, 0, 0, 0, 0x46 } };
constexpr GUID IID_IShellLinkW = { 0x000214F9, 0, 0, { 0xC0, 0, 0, 0, 0, 0, 0, 0x46 } };

// Null when nothing is there. Freed with CoTaskMemFree.
STANDIN_API ITEMIDLIST* ILCreateFromPathW(const WCHAR* path);
// The buffer holds MAX_PATH units.
STANDIN_API BOOL SHGetPathFromIDListW(const ITEMIDLIST* item, WCHAR* buffer);
// The folder is the caller's to release, the child is a part of the item.
STANDIN_API HRESULT SHBindToParent(
    const ITEMIDLIST* item, const GUID& interface, void** folder, const ITEMIDLIST** child);
