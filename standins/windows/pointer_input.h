#pragma once

#include "standins/windows/types.h"

// Pens. Programs look these functions up by name in "user32.dll", as older systems do not have them.
// WM_POINTER messages give the pointer's id in the low word of wParam and its place on the screen in lParam.

constexpr DWORD PT_PEN = 3;

constexpr UINT PEN_FLAG_INVERTED = 2;
constexpr UINT PEN_FLAG_ERASER = 4;
constexpr UINT PEN_MASK_PRESSURE = 1;

struct POINTER_PEN_INFO
{
    POINT ptPixelLocation;
    // Before the system has smoothed it.
    POINT ptPixelLocationRaw;
    DWORD dwTime;
    // How many samples there are since the message before.
    UINT historyCount;
    UINT penFlags;
    UINT penMask;
    // Up to 1024.
    UINT pressure;
};

using GetPointerTypeFunction = BOOL (*)(UINT pointer, DWORD* type);
using GetPointerPenInfoFunction = BOOL (*)(UINT pointer, POINTER_PEN_INFO* info);
// The newest first. Takes the room there is, and answers how many there are.
using GetPointerPenInfoHistoryFunction = BOOL (*)(UINT pointer, UINT* count, POINTER_PEN_INFO* infos);
