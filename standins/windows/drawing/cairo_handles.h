#pragma once

#include "standins/windows/drawing/surface.h"
#include <cairo.h>
#include <memory>

struct CairoDeleter
{
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* canvas) const { cairo_destroy(canvas); }
};

using CairoSurface = std::unique_ptr<cairo_surface_t, CairoDeleter>;
using Canvas = std::unique_ptr<cairo_t, CairoDeleter>;

// For drawing on a part of a surface. The canvas counts from the corner of the surface; the part must lie
// within it.
inline Canvas canvasOn(Surface& surface, const RECT& part)
{
    const CairoSurface pixels(cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(surface.row(part.top) + part.left), CAIRO_FORMAT_ARGB32,
        part.right - part.left, part.bottom - part.top, surface.width() * 4));
    Canvas canvas(cairo_create(pixels.get()));
    cairo_translate(canvas.get(), -part.left, -part.top);
    return canvas;
}
