/*
 * Draws one laid-out line of text on a device context. writeLine fills the background if the mode
 * is opaque, then draws the letters, either as one shaped line or glyph by glyph, then the bars
 * for underline, strike-out and mnemonic, and last notes the text on the surface. All of this goes
 * through one LinePainter, whose DrawingStep cuts the drawing to the drawable area and reports the
 * changed pixels when writeLine ends.
 */
#include "standins/windows/drawing/text_painter.h"

#include "standins/windows/bitmap.h"
#include "standins/windows/drawing/drawing_step.h"
#include "standins/windows/drawing/letter_reader.h"
#include "standins/windows/drawing/shaper.h"

namespace {

// Mixes the three 8-bit channels by coverage; adding 127 before the division rounds to the
// nearest. With 255 over 0 at coverage 128 the sum is 32640, and (32640 + 127) / 255 gives 128.
// The result is opaque, whatever the alpha below was.
uint32_t blended(uint32_t below, uint32_t color, uint32_t coverage)
{
    uint32_t result = 0xFF000000;
    for (const int shift : { 0, 8, 16 }) {
        const uint32_t sum = (color >> shift & 0xFF) * coverage + (below >> shift & 0xFF) * (255 - coverage);
        result |= (sum + 127) / 255 << shift;
    }
    return result;
}

class LinePainter
{
public:
    // m_limits may be read from m_step, so m_step has to stay declared before it: members are
    // initialised in the order of their declaration.
    LinePainter(ContextObject& context, const RECT* limits)
        : m_context(context)
        , m_typeface(context.state.font.object->typeface())
        , m_step(context)
        , m_limits(limits ? context.pixelsOf(*limits) : m_step.limits())
        , m_color(pixelOf(context.state.textColor))
    {
    }

    void fill(const RECT& cell, COLORREF color)
    {
        m_step.paint(intersection(m_context.pixelsOf(cell), m_limits), BrushObject(pixelOf(color)),
            RasterOperation(PATCOPY));
    }

    void write(char32_t letter, POINT place)
    {
        const Typeface::Glyph& glyph = m_typeface.glyphOf(letter, m_context.scaleY());
        const POINT start = m_context.pixelOf(place);
        const POINT corner { start.x + glyph.corner.x, start.y + glyph.corner.y };
        const RECT pixels { corner.x, corner.y, corner.x + glyph.size.cx, corner.y + glyph.size.cy };
        // The callback gets rectangles in pixels of the surface, so the corner is moved by the
        // origin before it is subtracted to find a row and column of the coverage.
        const POINT onSurface { corner.x + m_step.origin().x, corner.y + m_step.origin().y };
        m_step.change(intersection(pixels, m_limits), [&](const RECT& changed) {
            for (INT y = changed.top; y < changed.bottom; ++y) {
                // Coverage is stored row by row: with a glyph 7 wide whose top is at 20, row 22
                // begins at 2 * 7 = 14.
                const uint8_t* coverage =
                    &glyph.coverage[static_cast<std::size_t>(y - onSurface.y) * glyph.size.cx];
                uint32_t* row = m_step.surface().row(y);
                for (INT x = changed.left; x < changed.right; ++x)
                    if (const uint8_t covered = coverage[x - onSurface.x])
                        row[x] = covered == 255 ? m_color : blended(row[x], m_color, covered);
            }
        });
    }

    void write(const ShapedLine& line, POINT place, const RECT& cell)
    {
        const POINT start = m_context.pixelOf(place);
        const PathPoint onSurface { static_cast<double>(start.x + m_step.origin().x),
            static_cast<double>(start.y + m_step.origin().y) };
        // Some scripts reach further up and down than those that the font was made for.
        const INT more = (cell.bottom - cell.top) / 2;
        // A cell 13 high gets 6 more units on each side. The limits still cut what goes beyond
        // them.
        const RECT reached { cell.left - more, cell.top - more, cell.right + more, cell.bottom + more };
        m_step.change(intersection(m_context.pixelsOf(reached), m_limits), [&](const RECT& changed) {
            Canvas canvas = canvasOn(m_step.surface(), changed, onSurface);
            canvas.scale = { m_context.scaleX(), m_context.scaleY() };
            line.draw(canvas, m_color);
        });
    }

    // So that it is known what can be read there.
    void note(std::u16string_view text, const RECT& cell)
    {
        // Limits given by the caller may reach beyond the drawable area. Drawing is cut to that
        // area by the step, but a note is not, so it is done here.
        const RECT seen = intersection(intersection(m_context.pixelsOf(cell), m_limits), m_step.limits());
        if (isEmpty(seen))
            return;
        const RECT place = moved(seen, m_step.origin().x, m_step.origin().y);
        m_step.surface().noteCover(place);
        m_step.surface().noteText(text, place);
    }

private:
    ContextObject& m_context;
    Typeface& m_typeface;
    DrawingStep m_step;
    RECT m_limits;
    uint32_t m_color;
};

}

void writeLine(ContextObject& context, const TextLayout::Line& line, POINT place, const RECT* limits)
{
    const ContextState& state = context.state;
    const LOGFONTW& font = state.font.object->description();
    Typeface& typeface = state.font.object->typeface();
    const auto& [ascent, descent, averageWidth, greatestWidth] = typeface.measures();
    // The place is on the base line: with y at 20, an ascent of 10 and a descent of 3, the cell
    // goes from 10 to 23.
    const RECT cell { place.x, place.y - ascent, place.x + line.width, place.y + descent };
    const auto bar = [&](INT left, INT width, INT top) { return RECT { left, top, left + width, top + 1 }; };

    LinePainter painter(context, limits);
    if (state.backMode == OPAQUE)
        painter.fill(cell, state.backColor);
    if (const auto shaped = typeface.shape(line.text, line.direction)) {
        painter.write(*shaped, place, cell);
    } else {
        INT x = place.x;
        for (LetterReader letters(line.text); !letters.isAtEnd();) {
            const char32_t letter = letters.next();
            painter.write(letter, { x, place.y });
            // The pen moves in logical units and each place is turned into pixels on its own, so
            // rounding does not add up along the line.
            x += typeface.widthOf(letter);
        }
    }
    if (font.lfUnderline)
        painter.fill(bar(place.x, line.width, place.y + 1), state.textColor);
    if (font.lfStrikeOut)
        painter.fill(bar(place.x, line.width, place.y - ascent / 3), state.textColor);
    if (line.mnemonic) {
        // The direction must be the one the line was shaped with, or the bar could land under
        // another letter.
        const auto [left, width] = reachOf(*line.mnemonic, line.text, typeface, line.direction);
        painter.fill(bar(place.x + left, width, place.y + 1), state.textColor);
    }
    painter.note(line.text, cell);
}
