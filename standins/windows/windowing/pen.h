#pragma once

#include "standins/windows/pointer_input.h"

// The one pen there is: its samples since the last message about it.
BOOL getPointerType(UINT pointer, DWORD* type);
BOOL getPointerPenInfo(UINT pointer, POINTER_PEN_INFO* info);
BOOL getPointerPenInfoHistory(UINT pointer, UINT* count, POINTER_PEN_INFO* infos);
