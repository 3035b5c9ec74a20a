#pragma once

#include "standins/windows/types.h"

namespace Zalmo {

// 0x00RRGGBB. The top byte is the transparency: 0 is opaque, 0xFF invisible for GDI+, and GDI never sees it.
// Colours that were read from GDI have 0xFF there.
struct CColor
{
    uint32_t value = 0;

    constexpr CColor() = default;
    constexpr explicit CColor(uint32_t value)
        : value(value)
    {
    }
    constexpr CColor(uint8_t red, uint8_t green, uint8_t blue)
        : value(uint32_t { red } << 16 | uint32_t { green } << 8 | blue)
    {
    }

    constexpr uint8_t red() const { return static_cast<uint8_t>(value >> 16); }
    constexpr uint8_t green() const { return static_cast<uint8_t>(value >> 8); }
    constexpr uint8_t blue() const { return static_cast<uint8_t>(value); }
    // As GDI+ wants it, with the opacity on top.
    constexpr uint32_t argb() const { return value ^ 0xFF000000; }

    friend constexpr bool operator==(CColor, CColor) = default;
};

constexpr CColor kBlack(0x000000);
constexpr CColor kWhite(0xFFFFFF);

// GDI has red in the lowest byte; the 2 on top asks for the nearest colour of the palette.
constexpr DWORD rgbToCOLORREF(uint8_t red, uint8_t green, uint8_t blue)
{
    return 0x02000000 | uint32_t { blue } << 16 | uint32_t { green } << 8 | red;
}
constexpr DWORD colorToCOLORREF(CColor color)
{
    return rgbToCOLORREF(color.red(), color.green(), color.blue());
}
constexpr CColor colorFromCOLORREF(DWORD colorref)
{
    return CColor(0xFF000000 | (colorref & 0xFF) << 16 | (colorref & 0xFF00) | (colorref >> 16 & 0xFF));
}

}
