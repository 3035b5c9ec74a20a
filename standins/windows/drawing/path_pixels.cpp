#include "standins/windows/drawing/path_pixels.h"
#include <cairo.h>
#include <memory>

namespace {

struct Deleter
{
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* canvas) const { cairo_destroy(canvas); }
};

void draw(cairo_t* canvas, const GdiPath& path, double scale)
{
    path.lines.traceOn(canvas);
    if (!path.pen) {
        cairo_set_fill_rule(canvas, CAIRO_FILL_RULE_EVEN_ODD);
        return cairo_fill(canvas);
    }
    const DWORD style = path.pen->style;
    cairo_set_line_width(canvas, path.pen->width * scale);
    cairo_set_line_cap(canvas,
        style & PS_ENDCAP_SQUARE     ? CAIRO_LINE_CAP_SQUARE
            : style & PS_ENDCAP_FLAT ? CAIRO_LINE_CAP_BUTT
                                     : CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(canvas,
        style & PS_JOIN_MITER       ? CAIRO_LINE_JOIN_MITER
            : style & PS_JOIN_BEVEL ? CAIRO_LINE_JOIN_BEVEL
                                    : CAIRO_LINE_JOIN_ROUND);
    cairo_stroke(canvas);
}

}

std::vector<RECT> pixelsOf(const GdiPath& path, const RECT& limits, double scale)
{
    std::vector<RECT> parts;
    if (isEmpty(limits))
        return parts;
    const std::unique_ptr<cairo_surface_t, Deleter> mask(
        cairo_image_surface_create(CAIRO_FORMAT_A8, limits.right - limits.left, limits.bottom - limits.top));
    const std::unique_ptr<cairo_t, Deleter> canvas(cairo_create(mask.get()));
    // An edge through the middle of pixels belongs to the shape on the left and at the top only.
    constexpr double kHairBefore = 1.0 / 64;
    cairo_translate(canvas.get(), -limits.left - kHairBefore, -limits.top - kHairBefore);
    cairo_set_antialias(canvas.get(), CAIRO_ANTIALIAS_NONE);
    draw(canvas.get(), path, scale);

    cairo_surface_flush(mask.get());
    const uint8_t* row = cairo_image_surface_get_data(mask.get());
    if (!row)
        return parts;
    const INT width = limits.right - limits.left;
    for (INT y = limits.top; y < limits.bottom; ++y, row += cairo_image_surface_get_stride(mask.get()))
        for (INT x = 0; x < width; ++x) {
            if (!row[x])
                continue;
            const INT start = x;
            while (x < width && row[x])
                ++x;
            parts.push_back({ limits.left + start, y, limits.left + x, y + 1 });
        }
    return parts;
}
