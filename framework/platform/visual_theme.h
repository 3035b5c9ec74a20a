#pragma once

#include "framework/platform/color.h"
#include "standins/windows/types.h"
#include <memory>

namespace Zalmo {

// Parts that the system draws in the look that the user has chosen. Where there is none nothing is open,
// nothing is drawn, and colors are black. Copies share what they have opened.
class CVisualTheme
{
public:
    CVisualTheme() = default;
    // A list of classes such as "SCROLLBAR"; the first one that has a theme counts. Without a window, that of
    // the process.
    CVisualTheme(HWND window, const char16_t* classList);
    explicit CVisualTheme(const char16_t* classList);
    // What the window itself has open.
    explicit CVisualTheme(HWND window);

    bool isOpen() const { return m_theme != nullptr; }
    void drawBackground(
        HDC context, int32_t part, int32_t state, const RECT& rect, const RECT* clip = nullptr) const;
    CColor getColor(int32_t part, int32_t state, int32_t property) const;

private:
    void drawThroughBitmap(HDC context, int32_t part, int32_t state, const RECT& rect) const;

    std::shared_ptr<void> m_theme;
    // Combo boxes and scroll bars come out wrong on fine displays.
    bool m_needsBitmap = false;
};

bool isAppThemed();
// Whether the system draws its parts without visual styles.
inline bool usesClassicLook()
{
    return !isAppThemed();
}

}
