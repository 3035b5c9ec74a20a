#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Bitmaps, and moving pixels from one device context to another.

struct BITMAP
{
    LONG bmType;
    LONG bmWidth;
    LONG bmHeight;
    LONG bmWidthBytes;
    WORD bmPlanes;
    WORD bmBitsPixel;
    // Only for a bitmap whose pixels the program can reach.
    void* bmBits;
};

// 1 or 32 bits a pixel, in one plane. Each row of the bits starts at an even address; without bits all is
// 0.
STANDIN_API HBITMAP CreateBitmap(INT width, INT height, UINT planes, UINT bitsPerPixel, const void* bits);
// In pixels, whatever the transform of the context. Like the bitmap selected into the context.
STANDIN_API HBITMAP CreateCompatibleBitmap(HDC context, INT width, INT height);

constexpr DWORD BI_RGB = 0;
constexpr DWORD BI_BITFIELDS = 3;
constexpr UINT DIB_RGB_COLORS = 0;
constexpr UINT DIB_PAL_COLORS = 1;

struct BITMAPINFOHEADER
{
    DWORD biSize;
    LONG biWidth;
    // Less than 0 when the top row comes first.
    LONG biHeight;
    WORD biPlanes;
    WORD biBitCount;
    DWORD biCompression;
    DWORD biSizeImage;
    LONG biXPelsPerMeter;
    LONG biYPelsPerMeter;
    DWORD biClrUsed;
    DWORD biClrImportant;
};

struct RGBQUAD
{
    BYTE rgbBlue;
    BYTE rgbGreen;
    BYTE rgbRed;
    BYTE rgbReserved;
};

struct BITMAPINFO
{
    BITMAPINFOHEADER bmiHeader;
    // As many as there are; 16-bit indices into the palette of the context for DIB_PAL_COLORS.
    RGBQUAD bmiColors[1];
};

struct CIEXYZTRIPLE
{
    LONG ciexyzCoordinates[9];
};

struct BITMAPV5HEADER
{
    DWORD bV5Size;
    LONG bV5Width;
    LONG bV5Height;
    WORD bV5Planes;
    WORD bV5BitCount;
    DWORD bV5Compression;
    DWORD bV5SizeImage;
    LONG bV5XPelsPerMeter;
    LONG bV5YPelsPerMeter;
    DWORD bV5ClrUsed;
    DWORD bV5ClrImportant;
    DWORD bV5RedMask;
    DWORD bV5GreenMask;
    DWORD bV5BlueMask;
    DWORD bV5AlphaMask;
    DWORD bV5CSType;
    CIEXYZTRIPLE bV5Endpoints;
    DWORD bV5GammaRed;
    DWORD bV5GammaGreen;
    DWORD bV5GammaBlue;
    DWORD bV5Intent;
    DWORD bV5ProfileData;
    DWORD bV5ProfileSize;
    DWORD bV5Reserved;
};

// 1, 8 or 32 bits a pixel; masks must name blue, green, red and alpha bytes in this order. Rows start at
// multiples of 4 bytes. `bits` gets the place of the pixels, which the program may read and write at any time
// until the bitmap is deleted. There are no file mappings: `section` is null.
STANDIN_API HBITMAP CreateDIBSection(
    HDC context, const BITMAPINFO* description, UINT usage, void** bits, HANDLE section, DWORD offset);

constexpr UINT IMAGE_BITMAP = 0;
constexpr UINT IMAGE_ICON = 1;
constexpr UINT LR_DEFAULTCOLOR = 0;
// A resource of the module; 0 x 0 is its natural size.
STANDIN_API HANDLE LoadImageW(
    HINSTANCE module, const WCHAR* name, UINT kind, INT width, INT height, UINT flags);

// Copying. Places and sizes are logical units, each side in those of its own context. What lies outside the
// source leaves the target as it is. Any of the 256 raster operations will do.
constexpr DWORD BLACKNESS = 0x000042;
constexpr DWORD NOTSRCCOPY = 0x330008;
constexpr DWORD DSTINVERT = 0x550009;
constexpr DWORD PATINVERT = 0x5A0049;
constexpr DWORD SRCINVERT = 0x660046;
constexpr DWORD SRCAND = 0x8800C6;
constexpr DWORD SRCCOPY = 0xCC0020;
constexpr DWORD SRCPAINT = 0xEE0086;
constexpr DWORD PATCOPY = 0xF00021;
constexpr DWORD WHITENESS = 0xFF0062;
STANDIN_API BOOL BitBlt(
    HDC target, INT x, INT y, INT width, INT height, HDC source, INT sourceX, INT sourceY, DWORD operation);
STANDIN_API BOOL StretchBlt(HDC target, INT x, INT y, INT width, INT height, HDC source, INT sourceX,
    INT sourceY, INT sourceWidth, INT sourceHeight, DWORD operation);

constexpr INT BLACKONWHITE = 1;
constexpr INT COLORONCOLOR = 3;
// Pixels of a smaller picture are the mean of what they stand for; otherwise each is one of the source.
constexpr INT HALFTONE = 4;
// The mode before, or 0.
STANDIN_API INT SetStretchBltMode(HDC context, INT mode);

constexpr BYTE AC_SRC_OVER = 0;
constexpr BYTE AC_SRC_ALPHA = 1;

struct BLENDFUNCTION
{
    BYTE BlendOp;
    BYTE BlendFlags;
    BYTE SourceConstantAlpha;
    // With AC_SRC_ALPHA each pixel has its own alpha, which its colours are multiplied by already.
    BYTE AlphaFormat;
};

// These two follow the stretch mode of the target as well.
STANDIN_API BOOL AlphaBlend(HDC target, INT x, INT y, INT width, INT height, HDC source, INT sourceX,
    INT sourceY, INT sourceWidth, INT sourceHeight, BLENDFUNCTION blend);
// Leaves out what has the colour.
STANDIN_API BOOL TransparentBlt(HDC target, INT x, INT y, INT width, INT height, HDC source, INT sourceX,
    INT sourceY, INT sourceWidth, INT sourceHeight, UINT transparentColor);
