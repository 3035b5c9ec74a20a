#pragma once

#include "toolkit/graphics/ui_pen.h"

namespace Vantix {

// Scripts read its color as an opaque one, also where a theme gives it.
class ZalmoUIPen : public UIPen
{
public:
    using UIPen::UIPen;

    Variant getColorValue() const override
    {
        const Color& color = getFGfxPen().color;
        return colorToVariant({ color.red, color.green, color.blue, 1 });
    }
};

}
