#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// What one draws with: brushes, pens, fonts and palettes. Whatever makes one answers null when it cannot; the
// caller deletes it. Regions are in region_handles.h, bitmaps in bitmap.h.

// 0x00BBGGRR; a 2 in the top byte, which asks for the nearest colour of a palette, changes nothing.
using COLORREF = DWORD;
constexpr COLORREF CLR_INVALID = 0xFFFFFFFF;

constexpr COLORREF RGB(BYTE red, BYTE green, BYTE blue)
{
    return DWORD { blue } << 16 | DWORD { green } << 8 | red;
}
constexpr COLORREF PALETTERGB(BYTE red, BYTE green, BYTE blue)
{
    return 0x02000000 | RGB(red, green, blue);
}

// A context that draws with a deleted object goes on doing so until it gets another one; the handle stands
// for nothing at once. Stock objects belong to the system: deleting one does no harm and nothing.
STANDIN_API BOOL DeleteObject(HGDIOBJ object);
// Copies a BITMAP (bitmap.h) or a LOGFONTW and answers its size, which is all it does when `out` is null.
// Other objects have no description: 0.
STANDIN_API INT GetObjectW(HGDIOBJ object, INT size, void* out);

constexpr INT WHITE_BRUSH = 0;
constexpr INT BLACK_BRUSH = 4;
constexpr INT NULL_BRUSH = 5;
constexpr INT WHITE_PEN = 6;
constexpr INT BLACK_PEN = 7;
constexpr INT NULL_PEN = 8;
constexpr INT SYSTEM_FONT = 13;
constexpr INT DEFAULT_PALETTE = 15;
constexpr INT DEFAULT_GUI_FONT = 17;
STANDIN_API HGDIOBJ GetStockObject(INT kind);

// Brushes.
constexpr UINT BS_SOLID = 0;
constexpr UINT BS_NULL = 1;
constexpr UINT BS_PATTERN = 3;

struct LOGBRUSH
{
    UINT lbStyle;
    COLORREF lbColor;
    // The bitmap of a pattern. It is copied.
    UINT_PTR lbHatch;
};

STANDIN_API HBRUSH CreateSolidBrush(COLORREF color);
// A pattern starts at the brush origin of the context and is not scaled. The clear bits of a monochrome one
// get the text colour of the context, the set bits the background colour.
STANDIN_API HBRUSH CreateBrushIndirect(const LOGBRUSH* description);

// Pens draw unbroken lines.
constexpr DWORD PS_SOLID = 0;
constexpr DWORD PS_NULL = 5;
constexpr DWORD PS_INSIDEFRAME = 6;
constexpr DWORD PS_ENDCAP_ROUND = 0x000;
constexpr DWORD PS_ENDCAP_SQUARE = 0x100;
constexpr DWORD PS_ENDCAP_FLAT = 0x200;
constexpr DWORD PS_JOIN_ROUND = 0x0000;
constexpr DWORD PS_JOIN_BEVEL = 0x1000;
constexpr DWORD PS_JOIN_MITER = 0x2000;
constexpr DWORD PS_GEOMETRIC = 0x10000;

STANDIN_API HPEN CreatePen(INT style, INT width, COLORREF color);
STANDIN_API HPEN ExtCreatePen(
    DWORD style, DWORD width, const LOGBRUSH* brush, DWORD styleCount, const DWORD* styles);

// Fonts.
constexpr INT LF_FACESIZE = 32;
constexpr INT FW_NORMAL = 400;
constexpr INT FW_BOLD = 700;
constexpr BYTE ANSI_CHARSET = 0;
constexpr BYTE DEFAULT_CHARSET = 1;
constexpr BYTE OUT_TT_PRECIS = 4;
constexpr BYTE CLIP_DEFAULT_PRECIS = 0;
constexpr BYTE DRAFT_QUALITY = 1;
constexpr BYTE FIXED_PITCH = 1;

struct LOGFONTW
{
    // Less than 0 is the size of the letters, more than 0 the height of the lines.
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

// Any name does: an unknown face gets the one most like it.
STANDIN_API HFONT CreateFontIndirectW(const LOGFONTW* description);

// Palettes serve bitmaps of 8 bits that name their colours by the palette (DIB_PAL_COLORS).
using HPALETTE = HGDIOBJ;

struct PALETTEENTRY
{
    BYTE peRed;
    BYTE peGreen;
    BYTE peBlue;
    BYTE peFlags;
};

struct LOGPALETTE
{
    WORD palVersion;
    WORD palNumEntries;
    // As many as there are.
    PALETTEENTRY palPalEntry[1];
};

STANDIN_API HPALETTE CreatePalette(const LOGPALETTE* description);
