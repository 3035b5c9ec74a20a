#pragma once

#include "toolkit/graphics/color_source.h"

namespace Vantix {

// With what scripts fill.
class UIBrush : public ColorSource<Brush>
{
public:
    explicit UIBrush(const Color& color)
        : ColorSource("VantixBrush", color)
    {
    }
    explicit UIBrush(int themeID)
        : ColorSource("VantixBrush", themeID)
    {
    }

    const Brush& getFGfxBrush() const { return m_value; }
};

}
