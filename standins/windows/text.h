#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Code pages, comparison, letter case and the user's locale. Nothing here depends on the locale of the C
// library.

constexpr UINT CP_ACP = 0;
constexpr UINT CP_UTF8 = 65001;

constexpr DWORD MB_ERR_INVALID_CHARS = 8;
constexpr DWORD WC_ERR_INVALID_CHARS = 0x80;

// 8-bit text is UTF-8 here, also as the system's own code page; there is no other. Damaged text becomes
// U+FFFD. A length of -1 takes a terminated text with its terminator; an output size of 0 asks for the size
// needed.
STANDIN_API INT MultiByteToWideChar(
    UINT codePage, DWORD flags, const char* text, INT length, WCHAR* out, INT outSize);
STANDIN_API INT WideCharToMultiByte(UINT codePage, DWORD flags, const WCHAR* text, INT length, char* out,
    INT outSize, const char* defaultCharacter, BOOL* usedDefault);
STANDIN_API UINT GetACP();

constexpr DWORD NORM_IGNORECASE = 0x1;
constexpr DWORD NORM_IGNORENONSPACE = 0x2;
constexpr DWORD NORM_IGNOREWIDTH = 0x20000;

constexpr INT CSTR_LESS_THAN = 1;
constexpr INT CSTR_EQUAL = 2;
constexpr INT CSTR_GREATER_THAN = 3;

constexpr LCID LOCALE_INVARIANT = 0x007F;
constexpr LCID LOCALE_USER_DEFAULT = 0x0400;
constexpr LCID LOCALE_SYSTEM_DEFAULT = 0x0800;

// 0 is a failure; a length of -1 takes a terminated text.
STANDIN_API INT CompareStringW(
    LCID locale, DWORD flags, const WCHAR* first, INT firstLength, const WCHAR* second, INT secondLength);

STANDIN_API DWORD CharLowerBuffW(WCHAR* text, DWORD length);
STANDIN_API DWORD CharUpperBuffW(WCHAR* text, DWORD length);

constexpr DWORD LOCALE_SDECIMAL = 14;
constexpr DWORD LOCALE_STHOUSAND = 15;
constexpr DWORD LOCALE_SPOSITIVESIGN = 80;
constexpr DWORD LOCALE_SNEGATIVESIGN = 81;
constexpr DWORD LOCALE_SISO639LANGNAME = 89;
constexpr DWORD LOCALE_SISO3166CTRYNAME = 90;

STANDIN_API LCID GetUserDefaultLCID();
STANDIN_API LANGID GetUserDefaultUILanguage();
STANDIN_API INT GetLocaleInfoW(LCID locale, DWORD kind, WCHAR* buffer, INT size);
