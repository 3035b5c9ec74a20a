#pragma once

#include "framework/core/values/rect.h"

namespace Zalmo {

// A number that a description of a layout does not give.
constexpr int32_t kKelUndefined = INT32_MIN;

// What a description says of a view's place. The first five are codes, 0 when they are not given; the rest
// are lengths, or kKelUndefined.
struct CLayoutAttributes
{
    int32_t placement = 0; // 1 column, 2 row, 3 offscreen
    int32_t horizontal = 0; // 1 left or top, 2 right or bottom, 3 centre, 4 fill, 5 proportional
    int32_t vertical = 0;
    int32_t childHorizontal = 0;
    int32_t childVertical = 0;
    int32_t width = kKelUndefined;
    int32_t height = kKelUndefined;
    int32_t left = kKelUndefined;
    int32_t top = kKelUndefined;
    int32_t right = kKelUndefined;
    int32_t bottom = kKelUndefined;
    int32_t leftOffset = kKelUndefined;
    int32_t topOffset = kKelUndefined;
    int32_t margin = kKelUndefined;
    int32_t marginWidth = kKelUndefined;
    int32_t marginHeight = kKelUndefined;
    int32_t marginLeft = kKelUndefined;
    int32_t marginTop = kKelUndefined;
    int32_t marginRight = kKelUndefined;
    int32_t marginBottom = kKelUndefined;
    int32_t outset = kKelUndefined;
    int32_t outsetWidth = kKelUndefined;
    int32_t outsetHeight = kKelUndefined;
    int32_t outsetLeft = kKelUndefined;
    int32_t outsetTop = kKelUndefined;
    int32_t outsetRight = kKelUndefined;
    int32_t outsetBottom = kKelUndefined;
    int32_t cushion = kKelUndefined;
    int32_t cushionX = kKelUndefined;
    int32_t cushionY = kKelUndefined;
    int32_t cushionLeft = kKelUndefined;
    int32_t cushionTop = kKelUndefined;
    int32_t cushionRight = kKelUndefined;
    int32_t cushionBottom = kKelUndefined;
    int32_t spacing = kKelUndefined;
    int32_t inset = kKelUndefined;
    int32_t topInset = kKelUndefined;

    // For builders: only what the description leaves open.
    void setDefaultSize(int32_t defaultWidth, int32_t defaultHeight)
    {
        if (width == kKelUndefined)
            width = defaultWidth;
        if (height == kKelUndefined)
            height = defaultHeight;
    }
    void setDefaultMargins(const CRect& margins)
    {
        if (margin != kKelUndefined)
            return;
        const auto fill = [](int32_t& side, int32_t both, int32_t value) {
            if (side == kKelUndefined && both == kKelUndefined)
                side = value;
        };
        fill(marginLeft, marginWidth, margins.left);
        fill(marginRight, marginWidth, margins.right);
        fill(marginTop, marginHeight, margins.top);
        fill(marginBottom, marginHeight, margins.bottom);
    }
};

}
