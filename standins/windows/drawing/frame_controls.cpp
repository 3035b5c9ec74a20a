#include "standins/windows/bitmap.h"
#include "standins/windows/drawing.h"
#include "standins/windows/drawing/drawing_step.h"
#include "standins/windows/monitor.h"
#include <algorithm>

namespace {

const BrushObject& dottedBrush()
{
    static const BrushObject brush(std::make_shared<const Tile>(
        Tile { 2, 2, { 0xFFFFFFFF, 0xFF000000, 0xFF000000, 0xFFFFFFFF }, false }));
    return brush;
}

}

BOOL DrawFocusRect(HDC handle, const RECT* rectangle)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    if (!rectangle)
        return refuse();
    const RECT all = context->pixelsOf(*rectangle);
    const INT width = thickness(context->scaleX(), 1);
    const INT height = thickness(context->scaleY(), 1);
    const Region frame =
        Region(all) - Region(all.left + width, all.top + height, all.right - width, all.bottom - height);
    DrawingStep(*context).paint(frame.rectangles(), dottedBrush(), RasterOperation::ofMixMode(R2_XORPEN));
    return TRUE;
}

BOOL DrawFrameControl(HDC handle, RECT* rectangle, UINT kind, UINT state)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    if (!rectangle || kind != DFC_SCROLL || !(state & DFCS_SCROLLSIZEGRIP))
        return refuse();
    // Three ridges across the corner, each dark with a light edge above it.
    constexpr INT kRidges = 3;
    constexpr INT kDistance = 4;
    std::vector<RECT> dark;
    std::vector<RECT> light;
    const INT longest = std::min(rectangle->right - rectangle->left, rectangle->bottom - rectangle->top);
    for (INT length = kDistance - 1; length <= std::min(kRidges * kDistance, longest); ++length) {
        const INT part = length % kDistance;
        for (INT i = 0; i < length && part != 1; ++i) {
            const INT x = rectangle->right - length + i;
            const INT y = rectangle->bottom - 1 - i;
            (part == 0 ? light : dark).push_back(context->pixelsOf({ x, y, x + 1, y + 1 }));
        }
    }
    DrawingStep step(*context);
    step.paint(dark, BrushObject(pixelOf(GetSysColor(COLOR_BTNSHADOW))), RasterOperation(PATCOPY));
    step.paint(light, BrushObject(pixelOf(GetSysColor(COLOR_BTNHIGHLIGHT))), RasterOperation(PATCOPY));
    return TRUE;
}
