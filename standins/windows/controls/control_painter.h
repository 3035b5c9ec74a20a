#pragma once

#include "standins/windows/drawing/context_object.h"
#include <string_view>
#include <vector>

// How the system's own controls write.
INT textWidth(HFONT font, std::u16string_view text);
INT lineHeight(HFONT font);
// How much text there is before each unit, and in all.
std::vector<INT> placesOf(HFONT font, std::u16string_view text);
// It lives as long as the process.
Typeface& typefaceOf(HFONT font);

// Draws what is the system's own: controls, menus, frames. In pixels of the client area or of the whole
// window.
class ControlPainter
{
public:
    explicit ControlPainter(HWND window, TargetPart part = TargetPart::Client);

    void fill(const Region& area, uint32_t color);
    void fill(const RECT& area, HBRUSH brush);
    void setTextColor(COLORREF color) { m_context.state.textColor = color; }
    void write(HFONT font, std::u16string_view text, POINT place, const RECT& clip,
        TextDirection direction = TextDirection::Automatic);

private:
    ContextObject m_context;
};
