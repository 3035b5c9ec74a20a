#pragma once

#include "toolkit/graphics/color_source.h"

namespace Vantix {

// With what scripts draw lines and texts.
class UIPen : public ColorSource<Pen>
{
public:
    explicit UIPen(const Color& color, double lineWidth = 1)
        : ColorSource("VantixPen", color)
    {
        m_value.lineWidth = lineWidth;
    }
    UIPen(int themeID, double lineWidth)
        : ColorSource("VantixPen", themeID)
    {
        m_value.lineWidth = lineWidth;
    }

    const Pen& getFGfxPen() const { return m_value; }
    double getLineWidth() const { return m_value.lineWidth; }
};

}
