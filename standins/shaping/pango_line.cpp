#include "standins/shaping/pango_line.h"

#include "standins/rendering/cairo_canvas.h"
#include "standins/windows/drawing/letter_reader.h"
#include <algorithm>
#include <numeric>
#include <optional>

namespace {

template <auto release> struct Release
{
    void operator()(auto* object) const { release(object); }
};

// Stands for something that is no letter.
constexpr char kObject[] = "\uFFFC";

// Half a letter is no character, and what ends a line is a blank.
char32_t readable(char32_t letter)
{
    if (letter == U'\t')
        return U'\uFFFC';
    if (letter >= 0xD800 && letter < 0xE000)
        return U'\uFFFD';
    return letter < U' ' || letter == U'\u2028' || letter == U'\u2029' ? U' ' : letter;
}

// The text as Pango reads it.
struct Characters
{
    std::string utf8;
    // Where each character begins, in units of the text, and where the last one ends.
    std::vector<std::size_t> starts;

    explicit Characters(std::u16string_view text)
    {
        for (LetterReader letters(text); !letters.isAtEnd();) {
            starts.push_back(text.size() - letters.left());
            const char32_t letter = letters.next();
            char bytes[6];
            utf8.append(bytes, g_unichar_to_utf8(readable(letter), bytes));
        }
        starts.push_back(text.size());
    }
};

using Attributes = std::unique_ptr<PangoAttrList, Release<pango_attr_list_unref>>;

Attributes tabsIn(const std::string& text, INT width)
{
    Attributes attributes(pango_attr_list_new());
    const PangoRectangle gap { 0, 0, width * PANGO_SCALE, 0 };
    for (std::size_t tab = text.find(kObject); tab != text.npos; tab = text.find(kObject, tab + 1)) {
        PangoAttribute* shape = pango_attr_shape_new(&gap, &gap);
        shape->start_index = static_cast<guint>(tab);
        shape->end_index = shape->start_index + sizeof(kObject) - 1;
        pango_attr_list_insert(attributes.get(), shape);
    }
    return attributes;
}

// Thai and Lao put a tone on top of a vowel, which is higher than a line of the interface. A tone that is cut
// off makes another word, so their letters get the size for which the line has room.
double scaleOfStacks(PangoLayout* layout, INT ascent)
{
    pango_layout_set_text(layout, "\u0E1B\u0E35\u0E49", -1);
    PangoRectangle ink;
    pango_layout_line_get_pixel_extents(pango_layout_get_line_readonly(layout, 0), &ink, nullptr);
    return std::min(1., static_cast<double>(ascent) / -ink.y);
}

void fitStacks(PangoAttrList* attributes, const std::string& text, PangoLayout* layout, INT ascent)
{
    const auto isStacked = [](gunichar letter) { return letter >= 0xE00 && letter < 0xF00; };
    std::optional<double> scale;
    for (const char* letter = text.c_str(); *letter; letter = g_utf8_next_char(letter)) {
        if (!isStacked(g_utf8_get_char(letter)))
            continue;
        if (!scale)
            scale = scaleOfStacks(layout, ascent);
        PangoAttribute* attribute = pango_attr_scale_new(*scale);
        attribute->start_index = static_cast<guint>(letter - text.c_str());
        attribute->end_index = static_cast<guint>(g_utf8_next_char(letter) - text.c_str());
        // One with its neighbours, or their letters would be shaped apart.
        pango_attr_list_change(attributes, attribute);
    }
}

}

PangoLine::PangoLine(std::u16string_view text, PangoLayout* layout, const Shaper::Font& font)
    : m_layout(layout)
    , m_letters(text.size())
{
    const Characters characters(text);
    const std::string& utf8 = characters.utf8;
    const Attributes attributes = tabsIn(utf8, font.tabWidth);
    fitStacks(attributes.get(), utf8, m_layout, font.ascent);
    pango_layout_set_single_paragraph_mode(m_layout, TRUE);
    pango_layout_set_text(m_layout, utf8.c_str(), static_cast<int>(utf8.size()));
    pango_layout_set_attributes(m_layout, attributes.get());

    std::vector<Letter> places(characters.starts.size());
    int x = 0;
    for (const GSList* next = line()->runs; next; next = next->next) {
        auto* run = static_cast<PangoGlyphItem*>(next->data);
        std::vector<int> widths(run->item->num_chars);
        pango_glyph_item_get_logical_widths(run, utf8.c_str(), widths.data());
        const int end = std::accumulate(widths.begin(), widths.end(), x);
        const bool isFromRight = run->item->analysis.level % 2;
        int place = isFromRight ? end : x;
        auto letter =
            places.begin() + g_utf8_pointer_to_offset(utf8.c_str(), utf8.c_str() + run->item->offset);
        for (const int width : widths) {
            const int start = std::exchange(place, isFromRight ? place - width : place + width);
            *letter++ = { PANGO_PIXELS(start), PANGO_PIXELS(place) };
        }
        x = end;
    }
    m_width = PANGO_PIXELS(x);

    // What belongs together is as wide as its parts, and there is no place for the caret in it.
    int count = 0;
    const PangoLogAttr* breaks = pango_layout_get_log_attrs_readonly(m_layout, &count);
    for (std::size_t start = 0, end; start + 1 < places.size(); start = end) {
        end = start + 1;
        while (end + 1 < places.size() && !breaks[end].is_cursor_position)
            ++end;
        const auto first = m_letters.begin() + characters.starts[start];
        const Letter whole { places[start].start, places[end - 1].end, breaks[start].is_line_break != 0 };
        std::fill(first, m_letters.begin() + characters.starts[end], Letter { whole.end, whole.end });
        *first = whole;
    }
}

void PangoLine::draw(const Canvas& canvas, uint32_t color) const
{
    const CairoCanvas opened = open(canvas);
    useColor(opened.get(), color);
    pango_cairo_show_layout_line(opened.get(), line());
}
