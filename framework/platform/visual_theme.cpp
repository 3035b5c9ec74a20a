/*
 * Opens the parts that the system draws in its visual style, and draws them or reads their colors.
 * The functions of UxTheme.dll are looked up by name once, on first use, and are checked for null
 * before they are called, so a system without them shows nothing instead of failing. A theme
 * opened by class list sits in a shared pointer that closes it with the last copy. Drawing goes
 * straight to the context, except for combo boxes and scroll bars on fine displays, which are
 * drawn into a bitmap first.
 */
#include "framework/platform/visual_theme.h"

#include "framework/core/process/process.h"
#include "framework/platform/gdi_handle.h"
#include "framework/platform/library_loader.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include <string_view>

namespace Zalmo {

namespace {

using ThemeHandle = void*;

// Each is null where the system has no such function.
struct CThemeFunctions
{
    static const CThemeFunctions& instance()
    {
        static const CThemeFunctions functions;
        return functions;
    }

    // Must stay the first member: the initializers below run in order of declaration and look
    // their functions up in it.
    LibraryLoader library { u"UxTheme.dll" };
    BOOL (*isAppThemed)() = library.find<decltype(isAppThemed)>("IsAppThemed");
    ThemeHandle (*open)(HWND, const WCHAR*) = library.find<decltype(open)>("OpenThemeData");
    HRESULT (*close)(ThemeHandle) = library.find<decltype(close)>("CloseThemeData");
    ThemeHandle (*ofWindow)(HWND) = library.find<decltype(ofWindow)>("GetWindowTheme");
    HRESULT(*drawBackground)
    (ThemeHandle, HDC, INT part, INT state, const RECT*,
        const RECT* clip) = library.find<decltype(drawBackground)>("DrawThemeBackground");
    HRESULT(*getColor)
    (ThemeHandle, INT part, INT state, INT property, DWORD*) = library.find<decltype(getColor)>(
        "GetThemeColor");
    BOOL(*isPartlyTransparent)
    (ThemeHandle, INT part, INT state) = library.find<decltype(isPartlyTransparent)>(
        "IsThemeBackgroundPartiallyTransparent");
};

// Matches anywhere in the list, so "BUTTON;SCROLLBAR" counts too. The list must not be null.
bool isForBitmaps(std::u16string_view classList)
{
    return classList.find(u"COMBOBOX") != classList.npos || classList.find(u"SCROLLBAR") != classList.npos;
}

}

CVisualTheme::CVisualTheme(HWND window, const char16_t* classList)
    : m_needsBitmap(isForBitmaps(classList))
{
    const CThemeFunctions& functions = CThemeFunctions::instance();
    if (const ThemeHandle theme = functions.open ? functions.open(window, classList) : nullptr)
        m_theme = { theme, [](ThemeHandle theme) {
                       if (const auto close = CThemeFunctions::instance().close)
                           close(theme);
                   } };
}

CVisualTheme::CVisualTheme(const char16_t* classList)
    : CVisualTheme(CProcess::getCurrent() ? CProcess::getCurrent()->getWindowHandle() : nullptr, classList)
{
}

// No class list is known here, so m_needsBitmap stays false and the theme is drawn directly at
// every scale.
CVisualTheme::CVisualTheme(HWND window)
{
    // It belongs to the window.
    if (const auto ofWindow = CThemeFunctions::instance().ofWindow)
        m_theme = { ofWindow(window), [](ThemeHandle) {} };
}

void CVisualTheme::drawBackground(
    HDC context, int32_t part, int32_t state, const RECT& rect, const RECT* clip) const
{
    constexpr double kFineDisplay = 1.5;
    const auto draw = CThemeFunctions::instance().drawBackground;
    if (!draw || !m_theme)
        return;
    // At 1.25 even a scroll bar is drawn directly; from 1.5 on it goes through the bitmap.
    if (m_needsBitmap && ZalmoSDKWrapper::instance().getDCScale(context) >= kFineDisplay)
        drawThroughBitmap(context, part, state, rect);
    else
        draw(m_theme.get(), context, part, state, &rect, clip);
}

// Drawn at its usual size; the context makes it larger.
void CVisualTheme::drawThroughBitmap(HDC context, int32_t part, int32_t state, const RECT& rect) const
{
    const CThemeFunctions& functions = CThemeFunctions::instance();
    // For a rectangle from 10 to 27 at scale 2 the bitmap is 17 pixels wide, and the copy back, 17
    // units wide, covers 34 pixels.
    const INT width = rect.right - rect.left, height = rect.bottom - rect.top;
    const GdiHandle bitmap(CreateCompatibleBitmap(context, width, height));
    const HDC memory = CreateCompatibleDC(context);
    const HGDIOBJ before = SelectObject(memory, bitmap.get());
    const RECT place { 0, 0, width, height };
    // Not checked for null here, because drawBackground, the only caller, has done so.
    functions.drawBackground(m_theme.get(), memory, part, state, &place, nullptr);
    if (functions.isPartlyTransparent && functions.isPartlyTransparent(m_theme.get(), part, state))
        TransparentBlt(context, rect.left, rect.top, width, height, memory, 0, 0, width, height, 0);
    else
        StretchBlt(context, rect.left, rect.top, width, height, memory, 0, 0, width, height, SRCCOPY);
    // The bitmap has to leave the context before GdiHandle frees it at the end of the scope, since
    // the system does not delete a selected bitmap.
    SelectObject(memory, before);
    DeleteDC(memory);
}

CColor CVisualTheme::getColor(int32_t part, int32_t state, int32_t property) const
{
    const auto getColor = CThemeFunctions::instance().getColor;
    DWORD color = 0;
    // A failed call may have left something in the variable, so it is set back to black.
    if (!getColor || !m_theme || getColor(m_theme.get(), part, state, property, &color) != 0)
        color = 0;
    return colorFromCOLORREF(color);
}

bool isAppThemed()
{
    const auto isThemed = CThemeFunctions::instance().isAppThemed;
    return isThemed && isThemed();
}

}
