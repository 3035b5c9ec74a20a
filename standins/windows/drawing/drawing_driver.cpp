#include "standins/windows/drawing_driver.h"

#include "standins/windows/drawing/cairo_handles.h"
#include "standins/windows/drawing/context_object.h"
#include "standins/windows/whole_files.h"
#include <algorithm>

namespace WindowsDriver {

void useRealFonts(bool areReal)
{
    setFontsReal(areReal);
}

Picture pictureOf(HDC handle)
{
    ContextObject* context = contextOf(handle);
    if (!context || !context->target().surface)
        return {};
    if (context->ground == ContextObject::Ground::Bitmap)
        context->state.bitmap.object->unpack(context->target().surface->bounds());
    const auto& [surface, origin, size, visible] = context->target();
    Surface part(size.cx, size.cy);
    part.copy(Region(part.bounds()), *surface, { -origin.x, -origin.y });
    const uint32_t* first = part.row(0);
    return { size.cx, size.cy, std::vector(first, first + static_cast<std::size_t>(size.cx) * size.cy) };
}

bool writePng(const Picture& picture, const std::string& file)
{
    if (picture.pixels.empty())
        return false;
    const CairoSurface surface(cairo_image_surface_create(CAIRO_FORMAT_RGB24, picture.width, picture.height));
    cairo_surface_flush(surface.get());
    unsigned char* row = cairo_image_surface_get_data(surface.get());
    if (!row)
        return false;
    for (INT y = 0; y < picture.height; ++y, row += cairo_image_surface_get_stride(surface.get()))
        std::copy_n(picture.pixels.data() + static_cast<std::size_t>(y) * picture.width, picture.width,
            reinterpret_cast<uint32_t*>(row));
    cairo_surface_mark_dirty(surface.get());
    std::string bytes;
    const auto append = [](void* all, const unsigned char* part, unsigned size) {
        static_cast<std::string*>(all)->append(reinterpret_cast<const char*>(part), size);
        return CAIRO_STATUS_SUCCESS;
    };
    return cairo_surface_write_to_png_stream(surface.get(), append, &bytes) == CAIRO_STATUS_SUCCESS
        && writeWholeFile(file, bytes);
}

}
