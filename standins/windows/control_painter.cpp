#include "standins/windows/control_painter.h"

namespace {

// The measures of the built-in face.
constexpr INT kLetterWidth = 7;
constexpr INT kLineHeight = 13;

}

INT textWidth(HFONT, std::u16string_view text)
{
    return kLetterWidth * static_cast<INT>(text.size());
}

INT lineHeight(HFONT)
{
    return kLineHeight;
}

void ControlPainter::fill(const Region& area, uint32_t colour)
{
    if (target_.surface)
        target_.surface->fill(moved(area, target_.origin.x, target_.origin.y) & target_.visible, colour);
}

void ControlPainter::write(HFONT font, std::u16string_view text, POINT place, const RECT& clip)
{
    const RECT whole { place.x, place.y, place.x + textWidth(font, text), place.y + lineHeight(font) };
    if (target_.surface)
        target_.surface->noteText(text, moved(intersection(whole, clip), target_.origin.x, target_.origin.y));
}
