/*
 * Prepares a Pango layout with font and direction for each text and hands it to a PangoLine, which
 * does the shaping. The three contexts, one for each TextDirection, are set up once and shared by
 * all layouts.
 */
#include "standins/export.h"
#include "standins/rendering/cairo_canvas.h"
#include "standins/shaping/pango_line.h"
#include "standins/windows/drawing/shaper.h"

namespace {

class PangoShaper final : public Shaper
{
public:
    PangoShaper()
    {
        // As all other letters are.
        cairo_font_options_t* options = cairo_font_options_create();
        cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
        cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_SLIGHT);
        for (PangoContext*& context : m_contexts) {
            context = pango_font_map_create_context(pango_cairo_font_map_get_default());
            pango_cairo_context_set_font_options(context, options);
        }
        cairo_font_options_destroy(options);
        // The third context keeps its default, as its layouts take the direction from the text.
        pango_context_set_base_dir(contextOf(TextDirection::LeftToRight), PANGO_DIRECTION_LTR);
        pango_context_set_base_dir(contextOf(TextDirection::RightToLeft), PANGO_DIRECTION_RTL);
    }

    std::unique_ptr<ShapedLine> shape(
        std::u16string_view text, const Font& font, TextDirection direction) override
    {
        // The comma ends the family, so a family whose last word is also a style, such as "Some
        // Light", is not split.
        const std::string name = font.family + ',' + font.style;
        PangoFontDescription* description = pango_font_description_from_string(name.c_str());
        // Absolute sizes are in Pango units, not points: 12 pixels are 12 * 1024.
        pango_font_description_set_absolute_size(description, font.size * PANGO_SCALE);
        PangoLayout* layout = pango_layout_new(contextOf(direction));
        // Has to be off for a fixed direction, or the letters of the text would overrule the
        // context.
        pango_layout_set_auto_dir(layout, direction == TextDirection::Automatic);
        pango_layout_set_font_description(layout, description);
        // The layout has its own copy by now.
        pango_font_description_free(description);
        // The only reference to the layout goes over to the line, which releases it.
        return std::make_unique<PangoLine>(text, layout, font);
    }

private:
    PangoContext* contextOf(TextDirection direction) const
    {
        // The enumerators are the indices, so they must stay within 0 to 2.
        return m_contexts[static_cast<std::size_t>(direction)];
    }

    // A change of one would lay out anew what was made with it.
    PangoContext* m_contexts[3];
};

}

extern "C" STANDIN_API Shaper* openShaper()
{
    return new PangoShaper;
}
