#pragma once

#include "standins/windows/drawing/context_object.h"
#include <string_view>

// How the system's own controls write.
INT textWidth(HFONT font, std::u16string_view text);
INT lineHeight(HFONT font);

// Draws what is the system's own: controls, menus, frames. In pixels of the client area or of the whole
// window.
class ControlPainter
{
public:
    explicit ControlPainter(HWND window, TargetPart part = TargetPart::Client);

    void fill(const Region& area, uint32_t color);
    void write(HFONT font, std::u16string_view text, POINT place, const RECT& clip);

private:
    ContextObject m_context;
};
