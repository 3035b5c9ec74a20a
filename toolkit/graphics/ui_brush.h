#pragma once

#include "toolkit/graphics/color_source.h"

namespace Vantix {

// With what scripts fill.
class UIBrush : public ColorSource<UIBrush, Brush>
{
public:
    static constexpr uint32_t kInterfaceID = 'BrID';

    explicit UIBrush(const Color& color);
    explicit UIBrush(int themeID);
    // From the arguments of "newBrush".
    explicit UIBrush(const BasicArray& arguments);
    UIBrush(const UIBrush& brush);

    ColorType getBrushType() const { return m_type; }
    const Brush& getFGfxBrush() const { return m_value; }
};

}
