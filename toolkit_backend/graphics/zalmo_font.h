#pragma once

#include "framework/platform/font.h"
#include "toolkit/graphics/ui_font.h"
#include <vector>

namespace Vantix {

// A font of scripts over one of the framework. Its size is in whole pixels.
class ZalmoUIFont : public UIFont
{
public:
    explicit ZalmoUIFont(const BasicArray& arguments);

    const Zalmo::CFont& getFrameworkFont() const { return m_font; }
    // They are drawn one below the other.
    static std::vector<Zalmo::CStr> linesOf(const String& text);
    VxCore::Point measureString(const UIWidget& widget, const String& text, double width) const override;

private:
    Zalmo::CFont m_font;
};

}
