/*
 * Draws one line of laid out text: the background if it is opaque, the letters, the bars for
 * underline, strike-out and mnemonic, and finally a note of the text on the surface. writeLine()
 * works in logical units from a place on the baseline, and LinePainter turns these into pixels and
 * clips them.
 */
#include "standins/windows/text_painter.h"

#include "standins/windows/bitmap.h"
#include "standins/windows/drawing_step.h"

namespace {

// Coverage is the weight of the colour, and adding 127 rounds to the nearest value. Black at
// coverage 64 on a white channel gives (255 * 191 + 127) / 255 = 191.
uint32_t blended(uint32_t below, uint32_t colour, uint32_t coverage)
{
    uint32_t result = 0xFF000000;
    for (const int shift : { 0, 8, 16 }) {
        const uint32_t sum = (colour >> shift & 0xFF) * coverage + (below >> shift & 0xFF) * (255 - coverage);
        result |= (sum + 127) / 255 << shift;
    }
    return result;
}

class LinePainter
{
public:
    LinePainter(ContextObject& context, const RECT* limits)
        : context_(context)
        , typeface_(context.state.font.object->typeface())
        , step_(context)
        , limits_(limits ? context.pixelsOf(*limits) : step_.limits())
        , colour_(pixelOf(context.state.textColour))
    {
    }

    void fill(const RECT& cell, COLORREF colour)
    {
        step_.paint(intersection(context_.pixelsOf(cell), limits_), BrushObject(pixelOf(colour)),
            RasterOperation(PATCOPY));
    }

    void write(char32_t letter, POINT place)
    {
        const Typeface::Glyph& glyph = typeface_.glyphOf(letter, context_.scaleY());
        const POINT start = context_.pixelOf(place);
        const POINT corner { start.x + glyph.corner.x, start.y + glyph.corner.y };
        const RECT pixels { corner.x, corner.y, corner.x + glyph.size.cx, corner.y + glyph.size.cy };
        // The callback below gets surface coordinates, so the glyph's corner is needed in these
        // too. A start of (10, 50), a glyph corner of (1, -7) and an origin of (100, 20) give
        // (111, 63); surface row 65 then reads row 2 of the coverage.
        const POINT onSurface { corner.x + step_.origin().x, corner.y + step_.origin().y };
        step_.change(intersection(pixels, limits_), [&](const RECT& changed) {
            for (INT y = changed.top; y < changed.bottom; ++y) {
                // One byte for each pixel, in rows of size.cx without padding.
                const uint8_t* coverage = &glyph.coverage[std::size_t(y - onSurface.y) * glyph.size.cx];
                uint32_t* row = step_.surface().row(y);
                for (INT x = changed.left; x < changed.right; ++x)
                    if (const uint8_t covered = coverage[x - onSurface.x])
                        row[x] = covered == 255 ? colour_ : blended(row[x], colour_, covered);
            }
        });
    }

    // So that it is known what can be read there.
    void note(std::u16string_view text, const RECT& cell)
    {
        // Text that is clipped away entirely is not noted; if part of its cell can be seen, the
        // whole text is noted with that part.
        const RECT seen = intersection(intersection(context_.pixelsOf(cell), limits_), step_.limits());
        if (isEmpty(seen))
            return;
        const RECT place = moved(seen, step_.origin().x, step_.origin().y);
        step_.surface().noteCover(place);
        step_.surface().noteText(text, place);
    }

private:
    ContextObject& context_;
    Typeface& typeface_;
    // Must stay declared before limits_, whose initialiser may read step_.limits().
    DrawingStep step_;
    RECT limits_;
    uint32_t colour_;
};

}

void writeLine(ContextObject& context, const TextLayout::Line& line, POINT place, const RECT* limits)
{
    const ContextState& state = context.state;
    const LOGFONTW& font = state.font.object->description();
    Typeface& typeface = state.font.object->typeface();
    const auto& [ascent, descent, averageWidth, greatestWidth] = typeface.measures();
    // With an ascent of 12 and a descent of 3, a baseline at 100 gives a cell from 88 to 103.
    const RECT cell { place.x, place.y - ascent, place.x + line.width, place.y + descent };
    const auto bar = [&](INT left, INT width, INT top) { return RECT { left, top, left + width, top + 1 }; };

    LinePainter painter(context, limits);
    if (state.backMode == OPAQUE)
        painter.fill(cell, state.backColour);
    // x adds up in logical units and each letter is turned into pixels on its own, so rounding
    // does not build up along the line.
    INT x = place.x;
    for (LetterReader letters(line.text); !letters.isAtEnd();) {
        const char32_t letter = letters.next();
        painter.write(letter, { x, place.y });
        x += typeface.widthOf(letter);
    }
    if (font.lfUnderline)
        painter.fill(bar(place.x, line.width, place.y + 1), state.textColour);
    if (font.lfStrikeOut)
        painter.fill(bar(place.x, line.width, place.y - ascent / 3), state.textColour);
    if (line.mnemonic) {
        // The mnemonic is an index into the line's text; the width of what precedes it is where
        // its bar starts.
        const INT before = widthOf(line.text.substr(0, *line.mnemonic), typeface);
        const INT width = widthOf(line.text.substr(*line.mnemonic, 1), typeface);
        painter.fill(bar(place.x + before, width, place.y + 1), state.textColour);
    }
    painter.note(line.text, cell);
}
