/*
 * Measures text, writes it and fills areas for the controls, without a context from the program.
 * Each ControlPainter has a context of its own, bound to one window and one part of it. Measuring
 * and writing both find their font through selectedFont, so that widths agree with what is drawn.
 */
#include "standins/windows/controls/control_painter.h"

#include "standins/windows/bitmap.h"
#include "standins/windows/drawing/drawing_step.h"
#include "standins/windows/drawing/text_painter.h"
#include "standins/windows/windowing/screen.h"
#include <map>

namespace {

// No font is the one that interfaces are written in, as large as the screen wants it.
Selected<FontObject> selectedFont(HFONT font)
{
    if (auto object = font ? holdGdiObjectOf<FontObject>(font) : nullptr)
        return { font, std::move(object) };
    // Never freed, so the typefaces in it stay valid for those who hold a reference. Each height
    // has its own entry, and a changed scale adds one beside the old.
    static auto& fonts = *new std::map<INT, std::shared_ptr<FontObject>>;
    const INT height = Screen::instance().scaled(-11);
    auto& interface = fonts[height];
    if (!interface)
        interface = FontObject::interface(height);
    return { GetStockObject(DEFAULT_GUI_FONT), interface };
}

}

Typeface& typefaceOf(HFONT font)
{
    return selectedFont(font).object->typeface();
}

INT textWidth(HFONT font, std::u16string_view text)
{
    return widthOf(text, typefaceOf(font));
}

INT lineHeight(HFONT font)
{
    const Typeface::Measures& measures = typefaceOf(font).measures();
    return measures.ascent + measures.descent;
}

std::vector<INT> placesOf(HFONT font, std::u16string_view text)
{
    std::vector<INT> places(text.size() + 1);
    measureUnits(text, typefaceOf(font), places.data());
    return places;
}

ControlPainter::ControlPainter(HWND window, TargetPart part)
    : m_context(ContextObject::Ground::Window, ContextObject::Owner::System)
{
    m_context.window = window;
    m_context.part = part;
    m_context.state.backMode = TRANSPARENT;
}

void ControlPainter::fill(const Region& area, uint32_t color)
{
    const DrawingTarget& target = m_context.target();
    // The area is moved from window to surface coordinates and cut to what is visible. Without a
    // surface nothing is drawn.
    if (target.surface)
        target.surface->fill(moved(area, target.origin.x, target.origin.y) & target.visible, color);
}

void ControlPainter::fill(const RECT& area, HBRUSH handle)
{
    if (const auto brush = fillingBrush(handle))
        DrawingStep(m_context).paint(area, *brush, RasterOperation(PATCOPY));
}

void ControlPainter::write(
    HFONT font, std::u16string_view text, POINT place, const RECT& clip, TextDirection direction)
{
    m_context.state.font = selectedFont(font);
    Typeface& typeface = m_context.state.font.object->typeface();
    // The caller gives the top of the line, but writing starts from the baseline: a top of 10 and
    // an ascent of 12 give 22.
    writeLine(m_context, { text, widthOf(text, typeface, direction), std::nullopt, direction },
        { place.x, place.y + typeface.measures().ascent }, &clip);
}
