/*
 * Keeps a shell item as one allocated block that holds nothing but its path. ILCreateFromPathW
 * makes the block and CoTaskMemFree releases it, while SHGetPathFromIDListW reads the path back
 * out. SHBindToParent answers with one shared folder and with the item itself as the child.
 */
#include "standins/windows/shell_items.h"

#include "standins/windows/files.h"
#include <algorithm>
#include <cstdlib>
#include <string_view>

struct ITEMIDLIST
{
    WCHAR path[MAX_PATH];
};

namespace {

// The one folder for all items: it has nothing more to tell about them.
struct PlainFolder final : IShellFolder
{
    HRESULT QueryInterface(const GUID&, void**) override { return E_NOINTERFACE; }
    ULONG AddRef() override { return 1; }
    ULONG Release() override { return 1; }
    HRESULT GetUIObjectOf(HWND, UINT, const ITEMIDLIST**, const GUID&, UINT*, void** object) override
    {
        *object = nullptr;
        return E_NOINTERFACE;
    }
};

}

void CoTaskMemFree(void* memory)
{
    std::free(memory);
}

ITEMIDLIST* ILCreateFromPathW(const WCHAR* path)
{
    const std::u16string_view text = path ? path : u"";
    if (text.size() >= MAX_PATH || GetFileAttributesW(path) == INVALID_FILE_ATTRIBUTES)
        return nullptr;
    // Zeroed memory ends the path: the copy brings no terminator, and at most MAX_PATH - 1 units
    // get here.
    auto* item = static_cast<ITEMIDLIST*>(std::calloc(1, sizeof(ITEMIDLIST)));
    if (item)
        std::ranges::copy(text, item->path);
    return item;
}

BOOL SHGetPathFromIDListW(const ITEMIDLIST* item, WCHAR* buffer)
{
    buffer[0] = 0;
    if (!item)
        return FALSE;
    // Copies the whole array, so the buffer needs room for MAX_PATH units however short the path
    // is.
    std::ranges::copy(item->path, buffer);
    return TRUE;
}

HRESULT SHBindToParent(const ITEMIDLIST* item, const GUID& interface, void** folder, const ITEMIDLIST** child)
{
    static PlainFolder plainFolder;
    if (!item || interface != IID_IShellFolder)
        return E_NOINTERFACE;
    *folder = static_cast<IShellFolder*>(&plainFolder);
    *child = item;
    return S_OK;
}
