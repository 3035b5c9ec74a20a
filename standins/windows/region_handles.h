#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Regions as drawing objects; DeleteObject deletes them.

// The kind of a region, answered by whatever makes or copies one.
constexpr INT RGN_ERROR = 0;
constexpr INT NULLREGION = 1;
constexpr INT SIMPLEREGION = 2;
constexpr INT COMPLEXREGION = 3;

constexpr INT RGN_AND = 1;
constexpr INT RGN_OR = 2;
constexpr INT RGN_XOR = 3;
constexpr INT RGN_DIFF = 4;
constexpr INT RGN_COPY = 5;

struct RGNDATAHEADER
{
    DWORD dwSize;
    DWORD iType;
    DWORD nCount;
    DWORD nRgnSize;
    RECT rcBound;
};

// The rectangles, in bands, follow the header.
struct RGNDATA
{
    RGNDATAHEADER rdh;
    char Buffer[1];
};

constexpr DWORD RDH_RECTANGLES = 1;

STANDIN_API HRGN CreateRectRgn(INT left, INT top, INT right, INT bottom);
STANDIN_API INT CombineRgn(HRGN target, HRGN first, HRGN second, INT mode);
STANDIN_API INT GetRgnBox(HRGN region, RECT* bounds);
// Answers the size needed when there is no place to write to, or too little.
STANDIN_API DWORD GetRegionData(HRGN region, DWORD size, RGNDATA* data);
