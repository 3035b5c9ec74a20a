#include "standins/display/display_cursor.h"

#include "standins/windows/bitmap.h"
#include "standins/windows/cursor.h"
#include "standins/windows/device_context.h"
#include "standins/windows/drawing.h"
#include "standins/windows/gdi_objects.h"
#include <algorithm>
#include <iterator>
#include <utility>

namespace {

const std::pair<const WCHAR*, SDL_SystemCursor> kSystemCursors[] = {
    { IDC_ARROW, SDL_SYSTEM_CURSOR_ARROW },
    { IDC_IBEAM, SDL_SYSTEM_CURSOR_IBEAM },
    { IDC_WAIT, SDL_SYSTEM_CURSOR_WAIT },
    { IDC_SIZENWSE, SDL_SYSTEM_CURSOR_SIZENWSE },
    { IDC_SIZENESW, SDL_SYSTEM_CURSOR_SIZENESW },
    { IDC_SIZEWE, SDL_SYSTEM_CURSOR_SIZEWE },
    { IDC_SIZENS, SDL_SYSTEM_CURSOR_SIZENS },
};

// Null for a cursor that has no picture.
SDL_Cursor* drawn(HCURSOR cursor)
{
    ICONINFO info {};
    if (!GetIconInfo(cursor, &info))
        return nullptr;
    BITMAP size {};
    GetObjectW(info.hbmMask, sizeof size, &size);
    const INT height = info.hbmColor ? size.bmHeight : size.bmHeight / 2;
    DeleteObject(info.hbmMask);
    DeleteObject(info.hbmColor);

    const BITMAPINFO format { { .biSize = sizeof(BITMAPINFOHEADER),
        .biWidth = size.bmWidth,
        .biHeight = -height,
        .biPlanes = 1,
        .biBitCount = 32 } };
    void* pixels = nullptr;
    const HDC context = CreateCompatibleDC(nullptr);
    const HBITMAP bitmap = CreateDIBSection(context, &format, DIB_RGB_COLORS, &pixels, nullptr, 0);
    SDL_Cursor* result = nullptr;
    if (bitmap) {
        const HGDIOBJ before = SelectObject(context, bitmap);
        DrawIconEx(context, 0, 0, cursor, 0, 0, 0, nullptr, DI_NORMAL);
        SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormatFrom(
            pixels, size.bmWidth, height, 32, size.bmWidth * 4, SDL_PIXELFORMAT_ARGB8888);
        result =
            SDL_CreateColorCursor(picture, static_cast<int>(info.xHotspot), static_cast<int>(info.yHotspot));
        SDL_FreeSurface(picture);
        SelectObject(context, before);
        DeleteObject(bitmap);
    }
    DeleteDC(context);
    return result;
}

}

void DisplayCursor::show(HCURSOR wanted)
{
    if (std::exchange(m_shown, wanted) == wanted)
        return;
    const auto known = std::ranges::find(
        kSystemCursors, reinterpret_cast<const WCHAR*>(wanted), [](const auto& row) { return row.first; });
    SDL_Cursor* const cursor =
        known == std::end(kSystemCursors) ? drawn(wanted) : SDL_CreateSystemCursor(known->second);
    SDL_SetCursor(cursor ? cursor : SDL_GetDefaultCursor());
    m_cursor.reset(cursor);
}
