#pragma once

#include "framework/platform/gdi_handle.h"

namespace Zalmo {

struct PaintStyle;

// The system's objects for a style: made once, selected as often as something is drawn with it.
struct PaintTools
{
    GdiHandle brush;
    GdiHandle pen;
    // Its colours are those of the context, not the brush's or the pen's own.
    bool hasPattern = false;
    // The pen draws the thinnest line there is.
    bool isThin = false;

    // With a pen of one pixel. A pattern has so many pixels for each of its own.
    static PaintTools forBrush(const PaintStyle& style, double patternScale = 1);
    static PaintTools forPen(const PaintStyle& style, int32_t width);
};

// How new pixels are put on, and the colours of patterns.
void selectStyle(HDC context, const PaintStyle& style, const PaintStyle& colors);

}
