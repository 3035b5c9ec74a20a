/*
 * Measures text and draws filled areas and lines of text for controls, straight into their window.
 * Callers use coordinates of the window; the context that each painter holds supplies the target.
 */
#include "standins/windows/control_painter.h"

#include "standins/windows/text_painter.h"

namespace {

// No font is the one that interfaces are written in.
Selected<FontObject> selectedFont(HFONT font)
{
    // A handle that yields no font object falls back to the stock font, like a null handle.
    auto object = font ? holdGdiObjectOf<FontObject>(font) : nullptr;
    return object ? Selected<FontObject> { font, std::move(object) }
                  : Selected<FontObject>::stock(DEFAULT_GUI_FONT);
}

}

INT textWidth(HFONT font, std::u16string_view text)
{
    return widthOf(text, selectedFont(font).object->typeface());
}

INT lineHeight(HFONT font)
{
    const Typeface::Measures& measures = selectedFont(font).object->typeface().measures();
    return measures.ascent + measures.descent;
}

ControlPainter::ControlPainter(HWND window, TargetPart part)
    : context_(ContextObject::Ground::Window, ContextObject::Owner::System)
{
    context_.window = window;
    context_.part = part;
    context_.state.backMode = TRANSPARENT;
}

void ControlPainter::fill(const Region& area, uint32_t colour)
{
    const DrawingTarget& target = context_.target();
    // The area is moved to where the window lies on the surface and cut to its visible part.
    if (target.surface)
        target.surface->fill(moved(area, target.origin.x, target.origin.y) & target.visible, colour);
}

void ControlPainter::write(HFONT font, std::u16string_view text, POINT place, const RECT& clip)
{
    context_.state.font = selectedFont(font);
    Typeface& typeface = context_.state.font.object->typeface();
    // The place is the top left of the text, but the line is written from its baseline, so the
    // ascent is added.
    writeLine(context_, { text, widthOf(text, typeface), std::nullopt },
        { place.x, place.y + typeface.measures().ascent }, &clip);
}
