#include "framework/platform/paint_tools.h"

#include "framework/platform/paint_style.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include <cmath>
#include <vector>

namespace Zalmo {

namespace {

LOGBRUSH solid(const PaintStyle& style)
{
    return { BS_SOLID, colorToCOLORREF(style.color), 0 };
}

LOGBRUSH patterned(const PaintStyle& style, HBITMAP bitmap)
{
    return { BS_PATTERN, colorToCOLORREF(style.color), reinterpret_cast<UINT_PTR>(bitmap) };
}

GdiHandle bitmapOf(Pattern pattern, double scale = 1)
{
    const PatternRows rows = patternToBitmapRows(pattern);
    const auto size = static_cast<INT>(std::lround(8 * scale));
    // Rows begin at whole words; the leftmost pixel is the highest bit of a byte.
    const INT rowBytes = (size + 15) / 16 * 2;
    std::vector<uint8_t> bits(static_cast<std::size_t>(size * rowBytes));
    for (INT y = 0; y < size; ++y)
        for (INT x = 0; x < size; ++x)
            if (rows[y * 8 / size] >> (7 - x * 8 / size) & 1)
                bits[y * rowBytes + x / 8] |= 0x80 >> x % 8;
    return GdiHandle(CreateBitmap(size, size, 1, 1, bits.data()));
}

GdiHandle geometricPen(const LOGBRUSH& brush, int32_t width)
{
    constexpr DWORD kStyle = PS_GEOMETRIC | PS_INSIDEFRAME | PS_ENDCAP_SQUARE | PS_JOIN_MITER;
    return GdiHandle(ExtCreatePen(kStyle, static_cast<DWORD>(width), &brush, 0, nullptr));
}

GdiHandle brushOf(const LOGBRUSH& brush)
{
    return GdiHandle(CreateBrushIndirect(&brush));
}

void addSolidPen(PaintTools& tools, const PaintStyle& style, int32_t width)
{
    tools.isThin = width < 2;
    if (tools.isThin)
        tools.pen.reset(CreatePen(PS_SOLID, width, colorToCOLORREF(style.color)));
    else
        tools.pen = geometricPen(solid(style), width);
}

}

PaintTools PaintTools::forBrush(const PaintStyle& style, double patternScale)
{
    PaintTools tools;
    tools.hasPattern = !style.bitmap && !style.pattern.isSolid();
    const GdiHandle pattern = tools.hasPattern ? bitmapOf(style.pattern, patternScale) : nullptr;
    if (const HBITMAP bitmap = style.bitmap ? style.bitmap.handle() : pattern.get()) {
        tools.brush = brushOf(patterned(style, bitmap));
        tools.pen = geometricPen(patterned(style, bitmap), 1);
    }
    // A plain colour, also where the system could make no pattern.
    if (!tools.brush)
        tools.brush = brushOf(solid(style));
    if (!tools.pen)
        tools.pen = geometricPen(solid(style), 1);
    return tools;
}

PaintTools PaintTools::forPen(const PaintStyle& style, int32_t width)
{
    PaintTools tools;
    if (style.bitmap) {
        tools.brush = brushOf(patterned(style, style.bitmap.handle()));
        tools.pen = geometricPen(patterned(style, style.bitmap.handle()), width);
    } else if (!style.pattern.isSolid()) {
        // Lines stay solid; the ports draw those with a pattern as areas, with the brush.
        tools.hasPattern = true;
        if (const GdiHandle pattern = bitmapOf(style.pattern))
            tools.brush = brushOf(patterned(style, pattern.get()));
        tools.pen = geometricPen(solid(style), width);
    }
    if (!tools.brush)
        tools.brush = brushOf(solid(style));
    if (!tools.pen)
        addSolidPen(tools, style, width);
    return tools;
}

void selectStyle(HDC context, const PaintStyle& style, const PaintStyle& colors)
{
    SetTextColor(context, colorToCOLORREF(colors.color));
    SetBkColor(context, colorToCOLORREF(colors.backColor));
    SetROP2(context, transferModeToGdi(style.mode));
    SetBkMode(context, OPAQUE);
}

}
