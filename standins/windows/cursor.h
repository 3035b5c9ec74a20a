#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Cursors and icons: a picture with a mask, and for a cursor the place that points. Drawing them is in
// drawing.h.

struct ICONINFO
{
    BOOL fIcon;
    DWORD xHotspot;
    DWORD yHotspot;
    HBITMAP hbmMask;
    HBITMAP hbmColor;
};

// Both bitmaps are copied, in and out: the caller deletes its own.
STANDIN_API HICON CreateIconIndirect(ICONINFO* info);
STANDIN_API BOOL GetIconInfo(HICON icon, ICONINFO* info);
STANDIN_API BOOL DestroyIcon(HICON icon);
STANDIN_API BOOL DestroyCursor(HCURSOR cursor);

// Answers the cursor shown before; null shows none.
STANDIN_API HCURSOR SetCursor(HCURSOR cursor);
STANDIN_API HCURSOR GetCursor();
// Only the system's own cursors, with no module.
STANDIN_API HCURSOR LoadCursorW(HINSTANCE module, const WCHAR* name);

inline const WCHAR* const IDC_ARROW = reinterpret_cast<const WCHAR*>(UINT_PTR { 32512 });
inline const WCHAR* const IDC_IBEAM = reinterpret_cast<const WCHAR*>(UINT_PTR { 32513 });
inline const WCHAR* const IDC_WAIT = reinterpret_cast<const WCHAR*>(UINT_PTR { 32514 });
inline const WCHAR* const IDC_SIZENWSE = reinterpret_cast<const WCHAR*>(UINT_PTR { 32642 });
inline const WCHAR* const IDC_SIZENESW = reinterpret_cast<const WCHAR*>(UINT_PTR { 32643 });
inline const WCHAR* const IDC_SIZEWE = reinterpret_cast<const WCHAR*>(UINT_PTR { 32644 });
inline const WCHAR* const IDC_SIZENS = reinterpret_cast<const WCHAR*>(UINT_PTR { 32645 });
