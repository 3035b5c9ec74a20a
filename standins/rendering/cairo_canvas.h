/*
 * Lets Cairo draw straight into pixels that belong to the caller: open() wraps the memory of a
 * Canvas without copying it, so that memory must outlive the context.
 */
#pragma once

#include "standins/windows/drawing/renderer.h"
#include <cairo.h>
#include <memory>

struct CairoDeleter
{
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* canvas) const { cairo_destroy(canvas); }
};

using CairoSurface = std::unique_ptr<cairo_surface_t, CairoDeleter>;
using CairoCanvas = std::unique_ptr<cairo_t, CairoDeleter>;

inline CairoSurface pixelsOf(uint32_t* first, SIZE size, INT rowPixels, cairo_format_t format)
{
    return CairoSurface(cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(first), format, size.cx, size.cy, rowPixels * 4));
}

inline CairoCanvas open(const Canvas& canvas)
{
    /* The context keeps its own reference to the surface, so this one may go at the end. */
    const CairoSurface pixels =
        pixelsOf(canvas.firstPixel, canvas.size, canvas.rowPixels, CAIRO_FORMAT_ARGB32);
    CairoCanvas opened(cairo_create(pixels.get()));
    /* The origin is not scaled: with an origin of 10 and a scale of 2, x = 3 lands on 10 + 2 * 3 =
       16. */
    cairo_translate(opened.get(), canvas.origin.x, canvas.origin.y);
    cairo_scale(opened.get(), canvas.scale.x, canvas.scale.y);
    cairo_set_antialias(opened.get(), canvas.isSmooth ? CAIRO_ANTIALIAS_GOOD : CAIRO_ANTIALIAS_NONE);
    return opened;
}

inline void useColor(cairo_t* canvas, uint32_t color)
{
    /* Cairo multiplies by alpha itself, so the parts go in as they are: 0x80FF0000 gives red 1 and
       alpha 128 / 255. */
    const auto part = [&](int shift) { return (color >> shift & 0xFF) / 255.0; };
    cairo_set_source_rgba(canvas, part(16), part(8), part(0), part(24));
}
