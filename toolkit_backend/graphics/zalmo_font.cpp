#include "toolkit_backend/graphics/zalmo_font.h"

#include "framework/drawing/draw_tools.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/peers/ui_widget_gstate.h"
#include "toolkit_backend/conversions.h"

namespace Vantix {

namespace {

Zalmo::CFont makeFont(const UIFont& description)
{
    constexpr uint32_t kStyles[] = { Zalmo::CFont::kPlain, Zalmo::CFont::kBold, Zalmo::CFont::kItalic,
        Zalmo::CFont::kBold | Zalmo::CFont::kItalic };
    const Zalmo::CFont font(toFrameworkString(description.getFontName()),
        VxCore::toInt32(description.getFontSize()), kStyles[description.getStyle()]);
    // Where it is the font of the interface, it shares what that has from the system.
    const Zalmo::CFont& usual = Zalmo::CDrawTools::instance(true)->getUIFont();
    const bool isUsual = font.getFaceName() == usual.getFaceName() && font.getSize() == usual.getSize()
        && font.getStyle() == usual.getStyle();
    return isUsual ? usual : font;
}

}

ZalmoUIFont::ZalmoUIFont(const BasicArray& arguments)
    : UIFont(arguments)
    , m_font(makeFont(*this))
{
}

VxCore::Point ZalmoUIFont::measureString(const UIWidget& widget, const String& text, double width) const
{
    return widget.getGState().measureString(text, width != 0);
}

}
