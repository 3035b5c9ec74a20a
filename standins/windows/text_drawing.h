#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Measuring and drawing text with the selected font, in the context's colours. Sizes are logical units and do
// not depend on the transform: text keeps its proportions at every scale.

struct TEXTMETRICW
{
    LONG tmHeight;
    LONG tmAscent;
    LONG tmDescent;
    LONG tmInternalLeading;
    LONG tmExternalLeading;
    LONG tmAveCharWidth;
    LONG tmMaxCharWidth;
    LONG tmWeight;
    LONG tmOverhang;
    LONG tmDigitizedAspectX;
    LONG tmDigitizedAspectY;
    WCHAR tmFirstChar;
    WCHAR tmLastChar;
    WCHAR tmDefaultChar;
    WCHAR tmBreakChar;
    BYTE tmItalic;
    BYTE tmUnderlined;
    BYTE tmStruckOut;
    BYTE tmPitchAndFamily;
    BYTE tmCharSet;
};

STANDIN_API BOOL GetTextMetricsW(HDC context, TEXTMETRICW* metrics);
STANDIN_API BOOL GetTextExtentPoint32W(HDC context, const WCHAR* text, INT length, SIZE* size);

// What of the text lies at the point given to TextOutW: the top left corner by default.
constexpr UINT TA_LEFT = 0;
constexpr UINT TA_RIGHT = 2;
constexpr UINT TA_CENTER = 6;
constexpr UINT TA_TOP = 0;
constexpr UINT TA_BOTTOM = 8;
constexpr UINT TA_BASELINE = 24;
constexpr UINT GDI_ERROR = 0xFFFFFFFF;
// The alignment before, or GDI_ERROR.
STANDIN_API UINT SetTextAlign(HDC context, UINT alignment);
STANDIN_API BOOL TextOutW(HDC context, INT x, INT y, const WCHAR* text, INT length);

constexpr UINT DT_LEFT = 0;
constexpr UINT DT_CENTER = 0x1;
constexpr UINT DT_RIGHT = 0x2;
constexpr UINT DT_WORDBREAK = 0x10;
constexpr UINT DT_SINGLELINE = 0x20;
constexpr UINT DT_CALCRECT = 0x400;
constexpr UINT DT_NOPREFIX = 0x800;
constexpr UINT DT_EDITCONTROL = 0x2000;
constexpr UINT DT_HIDEPREFIX = 0x100000;
// Answers the height of the text, 0 on failure. An "&" underlines the letter after it, "&&" is an "&".
// DT_EDITCONTROL breaks words that are too long for a line. DT_CALCRECT draws nothing but fits the right and
// bottom sides to the text. A length of -1 takes a terminated text.
STANDIN_API INT DrawTextW(HDC context, const WCHAR* text, INT length, RECT* rectangle, UINT format);
