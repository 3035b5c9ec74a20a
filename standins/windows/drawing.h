#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

constexpr INT SYSTEM_FONT = 13;
constexpr BYTE ANSI_CHARSET = 0;
constexpr BYTE DEFAULT_CHARSET = 1;
constexpr INT LF_FACESIZE = 32;

struct LOGFONTW
{
    LONG lfHeight;
    LONG lfWidth;
    LONG lfEscapement;
    LONG lfOrientation;
    LONG lfWeight;
    BYTE lfItalic;
    BYTE lfUnderline;
    BYTE lfStrikeOut;
    BYTE lfCharSet;
    BYTE lfOutPrecision;
    BYTE lfClipPrecision;
    BYTE lfQuality;
    BYTE lfPitchAndFamily;
    WCHAR lfFaceName[LF_FACESIZE];
};

// Stock objects belong to the system: DeleteObject leaves them alone.
STANDIN_API HGDIOBJ GetStockObject(INT kind);
STANDIN_API INT GetObjectW(HGDIOBJ object, INT size, void* out);
STANDIN_API BOOL DeleteObject(HGDIOBJ object);

using COLORREF = DWORD;
constexpr COLORREF CLR_INVALID = 0xFFFFFFFF;

// Each answers the previous value; CLR_INVALID or 0 without a device context.
STANDIN_API COLORREF SetBkColor(HDC context, COLORREF colour);
STANDIN_API COLORREF SetTextColor(HDC context, COLORREF colour);
STANDIN_API INT SetROP2(HDC context, INT mode);
