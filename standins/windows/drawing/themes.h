#pragma once

#include "standins/windows/types.h"

// The functions of uxtheme.dll, which programs look up by name. There is one theme, of scroll bars, with one
// part: the corner by which a window is resized.
using HTHEME = HANDLE;

BOOL isAppThemed();
HTHEME openThemeData(HWND window, const WCHAR* classes);
HRESULT closeThemeData(HTHEME theme);
HTHEME getWindowTheme(HWND window);
HRESULT drawThemeBackground(
    HTHEME theme, HDC context, INT part, INT state, const RECT* rectangle, const RECT* clip);
HRESULT getThemeColor(HTHEME theme, INT part, INT state, INT property, DWORD* color);
BOOL isThemeBackgroundPartiallyTransparent(HTHEME theme, INT part, INT state);
