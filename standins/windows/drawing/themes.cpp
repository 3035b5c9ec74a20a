/*
 * Offers a single theme, whose handle is the address of scrollBarTheme; the value stored there is
 * not used. openThemeData hands it out, and drawThemeBackground compares against it before it lets
 * DrawFrameControl draw the size grip.
 */
#include "standins/windows/drawing/themes.h"

#include "standins/windows/com.h"
#include "standins/windows/drawing.h"
#include <string_view>

namespace {

int scrollBarTheme;
constexpr INT kSizeBox = 10;
constexpr HRESULT kNotFound = static_cast<HRESULT>(0x80070490);

}

BOOL isAppThemed()
{
    return TRUE;
}

HTHEME openThemeData(HWND, const WCHAR* classes)
{
    // The word may stand anywhere in the list, so "EDIT;SCROLLBAR" gets the theme too.
    return std::u16string_view(classes).find(u"SCROLLBAR") == std::u16string_view::npos ? nullptr
                                                                                        : &scrollBarTheme;
}

HRESULT closeThemeData(HTHEME)
{
    return S_OK;
}

HTHEME getWindowTheme(HWND)
{
    return nullptr;
}

HRESULT drawThemeBackground(HTHEME theme, HDC context, INT part, INT, const RECT* rectangle, const RECT*)
{
    if (theme != &scrollBarTheme || part != kSizeBox)
        return kNotFound;
    // DrawFrameControl wants a rectangle it may write to, hence the copy.
    RECT corner = *rectangle;
    return DrawFrameControl(context, &corner, DFC_SCROLL, DFCS_SCROLLSIZEGRIP) ? S_OK : E_FAIL;
}

HRESULT getThemeColor(HTHEME, INT, INT, INT, DWORD*)
{
    return kNotFound;
}

BOOL isThemeBackgroundPartiallyTransparent(HTHEME, INT, INT)
{
    return TRUE;
}
