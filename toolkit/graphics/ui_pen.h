#pragma once

#include "toolkit/graphics/color_source.h"

namespace Vantix {

// With what scripts draw lines and texts.
class UIPen : public ColorSource<UIPen, Pen>
{
public:
    static constexpr uint32_t kInterfaceID = 'PnID';

    explicit UIPen(const Color& color, double lineWidth = 1);
    UIPen(int themeID, double lineWidth);
    // From the arguments of "newPen".
    explicit UIPen(const BasicArray& arguments);
    UIPen(const UIPen& pen);

    ColorType getPenType() const { return m_type; }
    const Pen& getFGfxPen() const { return m_value; }
    double getLineWidth() const { return m_value.lineWidth; }
    void setLineWidth(const Variant& value);
};

}
