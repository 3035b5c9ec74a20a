/*
 * Fills and strokes paths, blends pictures and writes PNGs with Cairo, and leaves fonts to
 * FreeTypeFile. Each drawing call opens a context of its own on the caller's pixels, so no colour,
 * path or line style is carried from one call to the next. The renderer itself holds no state.
 */
#include "standins/export.h"
#include "standins/rendering/cairo_canvas.h"
#include "standins/rendering/free_type_file.h"

namespace {

void trace(cairo_t* canvas, std::span<const PathStep> path)
{
    for (const auto& [kind, points] : path) {
        const auto& [first, second, third] = points;
        switch (kind) {
        case PathStep::Kind::Move:
            cairo_move_to(canvas, first.x, first.y);
            break;
        case PathStep::Kind::Line:
            cairo_line_to(canvas, first.x, first.y);
            break;
        // Two control points, then the end. The curve starts where the step before it ended.
        case PathStep::Kind::Curve:
            cairo_curve_to(canvas, first.x, first.y, second.x, second.y, third.x, third.y);
            break;
        case PathStep::Kind::Close:
            cairo_close_path(canvas);
            break;
        }
    }
}

class CairoRenderer final : public Renderer
{
public:
    void fill(const Canvas& canvas, std::span<const PathStep> path, Overlap overlap, uint32_t color) override
    {
        const CairoCanvas opened = open(canvas);
        trace(opened.get(), path);
        // Even-odd leaves a hole where two parts of the path overlap; winding fills it if both run
        // the same way.
        cairo_set_fill_rule(
            opened.get(), overlap == Overlap::Free ? CAIRO_FILL_RULE_EVEN_ODD : CAIRO_FILL_RULE_WINDING);
        useColor(opened.get(), color);
        cairo_fill(opened.get());
    }

    void draw(
        const Canvas& canvas, std::span<const PathStep> path, const Stroke& stroke, uint32_t color) override
    {
        // The values of stroke.cap and stroke.join are the indices into these tables, so the order
        // here must follow that of their enumerations.
        constexpr cairo_line_cap_t kCaps[] = { CAIRO_LINE_CAP_BUTT, CAIRO_LINE_CAP_SQUARE,
            CAIRO_LINE_CAP_ROUND };
        constexpr cairo_line_join_t kJoins[] = { CAIRO_LINE_JOIN_MITER, CAIRO_LINE_JOIN_BEVEL,
            CAIRO_LINE_JOIN_ROUND };
        const CairoCanvas opened = open(canvas);
        trace(opened.get(), path);
        // The width is in units of the canvas and grows with its scale: 2 at a scale of 3 covers 6
        // pixels.
        cairo_set_line_width(opened.get(), stroke.width);
        cairo_set_line_cap(opened.get(), kCaps[static_cast<int>(stroke.cap)]);
        cairo_set_line_join(opened.get(), kJoins[static_cast<int>(stroke.join)]);
        cairo_set_miter_limit(opened.get(), kLongestMitre);
        useColor(opened.get(), color);
        cairo_stroke(opened.get());
    }

    void blend(
        const Canvas& canvas, const uint32_t* above, INT rowPixels, Alpha alpha, double opacity) override
    {
        // The cast is only for Cairo's signature, as a source is read and not written. RGB24
        // ignores the top byte, so without premultiplied alpha each pixel counts as opaque.
        const CairoSurface pixels = pixelsOf(const_cast<uint32_t*>(above), canvas.size, rowPixels,
            alpha == Alpha::Premultiplied ? CAIRO_FORMAT_ARGB32 : CAIRO_FORMAT_RGB24);
        const CairoCanvas opened = open(canvas);
        // Takes back the origin that open() has set: with an origin of 10 and a scale of 1, the
        // first pixel lands on 10 - 10 = 0.
        cairo_set_source_surface(opened.get(), pixels.get(), -canvas.origin.x, -canvas.origin.y);
        cairo_paint_with_alpha(opened.get(), opacity);
    }

    std::string pngOf(const uint32_t* pixels, SIZE size) override
    {
        // The rows follow each other without a gap, and the top byte is ignored, so the PNG has no
        // transparency.
        const CairoSurface picture =
            pixelsOf(const_cast<uint32_t*>(pixels), size, size.cx, CAIRO_FORMAT_RGB24);
        std::string bytes;
        // Cairo hands over the file in pieces, which have to be appended in order. On failure the
        // pieces so far are dropped and the result is empty.
        const auto append = [](void* all, const unsigned char* part, unsigned count) {
            static_cast<std::string*>(all)->append(reinterpret_cast<const char*>(part), count);
            return CAIRO_STATUS_SUCCESS;
        };
        if (cairo_surface_write_to_png_stream(picture.get(), append, &bytes) != CAIRO_STATUS_SUCCESS)
            return {};
        return bytes;
    }

    std::shared_ptr<FontFile> openFont(const std::string& file) override { return FreeTypeFile::open(file); }
};

}

extern "C" STANDIN_API Renderer* openRenderer()
{
    return new CairoRenderer;
}
