#include "standins/export.h"
#include "standins/rendering/cairo_canvas.h"
#include "standins/shaping/pango_line.h"
#include "standins/windows/drawing/shaper.h"

namespace {

class PangoShaper final : public Shaper
{
public:
    PangoShaper()
        : m_context(pango_font_map_create_context(pango_cairo_font_map_get_default()))
    {
        // As all other letters are.
        cairo_font_options_t* options = cairo_font_options_create();
        cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
        cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_SLIGHT);
        pango_cairo_context_set_font_options(m_context, options);
        cairo_font_options_destroy(options);
    }

    std::unique_ptr<ShapedLine> shape(std::u16string_view text, const Font& font) override
    {
        const std::string name = font.family + ',' + font.style;
        PangoFontDescription* description = pango_font_description_from_string(name.c_str());
        pango_font_description_set_absolute_size(description, font.size * PANGO_SCALE);
        PangoLayout* layout = pango_layout_new(m_context);
        pango_layout_set_font_description(layout, description);
        pango_font_description_free(description);
        return std::make_unique<PangoLine>(text, layout, font.tabWidth);
    }

private:
    PangoContext* const m_context;
};

}

extern "C" STANDIN_API Shaper* openShaper()
{
    return new PangoShaper;
}
