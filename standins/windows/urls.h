#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

constexpr DWORD URLIS_URL = 0;
// Whether a text has the form of a URL. It need not lead anywhere.
STANDIN_API BOOL UrlIsW(const WCHAR* url, DWORD kind);

constexpr DWORD URL_PART_SCHEME = 1;
constexpr DWORD URL_PART_HOSTNAME = 2;
constexpr DWORD URL_PART_USERNAME = 3;
constexpr DWORD URL_PART_PORT = 5;
constexpr DWORD URL_PART_QUERY = 6;
// Fails when the URL has no such part, or when it does not fit. The size counts the NUL, and becomes the
// length without it.
STANDIN_API HRESULT UrlGetPartW(const WCHAR* url, WCHAR* part, DWORD* size, DWORD kind, DWORD flags);

// The fragment with its "#", within the URL; null without one.
STANDIN_API const WCHAR* UrlGetLocationW(const WCHAR* url);

// What InternetCrackUrl finds: the path, with query and fragment, within the URL.
struct URL_COMPONENTS
{
    const WCHAR* lpszUrlPath;
    DWORD dwUrlPathLength;
};
STANDIN_API BOOL InternetCrackUrlW(const WCHAR* url, DWORD length, DWORD flags, URL_COMPONENTS* components);
