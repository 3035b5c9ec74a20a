/*
 * Keeps icons and cursors in one table under made-up handles, and the current cursor shape and
 * position in the Desktop. Bitmaps are copied on the way in and on the way out, so an icon shares
 * none with its callers. The system's own cursors have no entry in the table: their handles are
 * plain numbers below 0x10000.
 */
#include "standins/windows/cursor.h"
#include "standins/windows/drawing/icon_table.h"
#include "standins/windows/errors.h"
#include "standins/windows/windowing/desktop.h"
#include <unordered_map>

namespace {

struct IconTable
{
    static IconTable& instance()
    {
        static auto& table = *new IconTable;
        return table;
    }

    // The first handle is 0x60002 and each later one is 2 higher, which keeps them clear of the
    // system cursors' numbers.
    HICON add(Icon icon)
    {
        const HICON handle = reinterpret_cast<HICON>(lastHandle += 2);
        icons.emplace(handle, std::make_shared<const Icon>(std::move(icon)));
        return handle;
    }

    // Shared, so that an icon got from findIcon stays valid after DestroyIcon removes its entry.
    std::unordered_map<HICON, std::shared_ptr<const Icon>> icons;
    UINT_PTR lastHandle = 0x60000;
};

// The handle of one of the system's own cursors is its number.
bool isSystemCursor(HICON icon)
{
    return reinterpret_cast<UINT_PTR>(icon) < 0x10000;
}

std::unique_ptr<GdiObject> copyOf(HBITMAP bitmap)
{
    const GdiObject* object = findGdiObject(bitmap);
    return object ? object->copy() : nullptr;
}

HBITMAP handleForCopy(const std::unique_ptr<GdiObject>& picture)
{
    auto copy = picture ? picture->copy() : nullptr;
    return copy ? addGdiObject(std::move(copy)) : nullptr;
}

}

std::shared_ptr<const Icon> findIcon(HICON icon)
{
    const auto& icons = IconTable::instance().icons;
    const auto found = icons.find(icon);
    if (found != icons.end())
        return found->second;
    SetLastError(ERROR_INVALID_CURSOR_HANDLE);
    return nullptr;
}

std::size_t countIcons()
{
    return IconTable::instance().icons.size();
}

HICON CreateIconIndirect(ICONINFO* info)
{
    if (!info || !info->hbmMask) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return nullptr;
    }
    const POINT hotSpot { static_cast<LONG>(info->xHotspot), static_cast<LONG>(info->yHotspot) };
    Icon icon { !info->fIcon, hotSpot, copyOf(info->hbmMask), {} };
    if (info->hbmColor)
        icon.colors = copyOf(info->hbmColor);
    // The colour bitmap may be left out, but one that is given and cannot be copied makes the call
    // fail, as does a missing mask.
    if (!icon.mask || (info->hbmColor && !icon.colors))
        return nullptr;
    return IconTable::instance().add(std::move(icon));
}

// Every successful call makes new bitmaps, which the caller has to delete.
BOOL GetIconInfo(HICON handle, ICONINFO* info)
{
    const auto icon = findIcon(handle);
    if (!icon || !info)
        return FALSE;
    *info = { !icon->isCursor, static_cast<DWORD>(icon->hotSpot.x), static_cast<DWORD>(icon->hotSpot.y),
        handleForCopy(icon->mask), handleForCopy(icon->colors) };
    return TRUE;
}

BOOL DestroyIcon(HICON icon)
{
    // There is nothing to free for a system cursor, so this succeeds and changes nothing; null
    // counts as a failure.
    if (isSystemCursor(icon))
        return icon != nullptr;
    if (!findIcon(icon))
        return FALSE;
    IconTable::instance().icons.erase(icon);
    return TRUE;
}

BOOL DestroyCursor(HCURSOR cursor)
{
    return DestroyIcon(cursor);
}

HCURSOR SetCursor(HCURSOR cursor)
{
    return std::exchange(Desktop::instance().cursorShape, cursor);
}

HCURSOR GetCursor()
{
    return Desktop::instance().cursorShape;
}

HCURSOR LoadCursorW(HINSTANCE module, const WCHAR* name)
{
    const auto number = reinterpret_cast<UINT_PTR>(name);
    // A name below 0x10000 is really a number and becomes the handle: IDC_ARROW, 32512, returns as
    // handle 32512.
    if (!module && number < 0x10000)
        return reinterpret_cast<HCURSOR>(number);
    SetLastError(ERROR_RESOURCE_NAME_NOT_FOUND);
    return nullptr;
}

BOOL GetCursorPos(POINT* position)
{
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    *position = desktop.cursor;
    return TRUE;
}

BOOL SetCursorPos(INT x, INT y)
{
    reportCursor({ x, y });
    return TRUE;
}
