/*
 * Makes a framework font from the description that a script gives, and measures texts in it.
 * Splitting into lines is shared with the drawing of strings in ZalmoGraphics, so that measured
 * and drawn texts break at the same places.
 */
#include "toolkit_backend/graphics/zalmo_font.h"

#include "framework/drawing/draw_tools.h"
#include "framework/drawing/screen_port.h"
#include "toolkit_backend/conversions.h"

namespace Vantix {

namespace {

Zalmo::CFont makeFont(const UIFont& description)
{
    // The style is the index into this table, so it has to be from 0 to 3; 3 is bold and italic.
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

std::vector<Zalmo::CStr> ZalmoUIFont::linesOf(const String& text)
{
    constexpr int kScriptLines = 3;
    String whole = text;
    std::u16string_view rest = whole.convertLF(kScriptLines);
    for (std::vector<Zalmo::CStr> lines;;) {
        // Without a further line feed the rest is the last line. "a\n" gives "a" and an empty
        // line, and an empty text gives one empty line, so the result has at least one.
        const std::size_t end = std::min(rest.find(u'\n'), rest.size());
        lines.emplace_back(rest.data(), static_cast<uint32_t>(end));
        if (end == rest.size())
            return lines;
        rest.remove_prefix(end + 1);
    }
}

// The width passed in is not used: lines break at line feeds alone.
VxCore::Point ZalmoUIFont::measureString(const UIWidget&, const String& text, double) const
{
    Zalmo::CDesktopPort port;
    const std::vector<Zalmo::CStr> lines = linesOf(text);
    int32_t width = 0;
    for (const Zalmo::CStr& line : lines)
        width = std::max(width, port.getTextWidth(line, m_font));
    return { double(width), double(port.getFontMetrics(m_font).lineHeight()) * lines.size() };
}

}
