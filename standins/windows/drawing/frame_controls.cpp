/*
 * Draws the size grip in the lower right corner of a rectangle and refuses other controls. Single
 * pixels are first gathered into a dark and a light list, then each list is painted with its own
 * system colour in one drawing step.
 */
#include "standins/windows/bitmap.h"
#include "standins/windows/drawing.h"
#include "standins/windows/drawing/drawing_step.h"
#include "standins/windows/monitor.h"
#include <algorithm>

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
    // Each length is one diagonal from the bottom edge up to the right edge. Lengths 3, 6, 7, 10
    // and 11 are dark, 4, 8 and 12 light, and 5 and 9 stay unpainted; a smaller rectangle ends the
    // run earlier.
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
