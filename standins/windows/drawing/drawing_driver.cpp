#include "standins/windows/drawing_driver.h"

#include "standins/windows/drawing/context_object.h"
#include "standins/windows/drawing/renderer.h"
#include "standins/windows/whole_files.h"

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
    // Brings the surface up to date with the bitmap's own pixels before it is read.
    if (context->ground == ContextObject::Ground::Bitmap)
        context->state.bitmap.object->unpack(context->target().surface->bounds());
    const auto& [surface, origin, size, visible] = context->target();
    Surface part(size.cx, size.cy);
    part.copy(Region(part.bounds()), *surface, { -origin.x, -origin.y });
    const uint32_t* first = part.row(0);
    // Reads all rows in one run from the first, which relies on them lying without gaps in the
    // surface.
    return { size.cx, size.cy, std::vector(first, first + static_cast<std::size_t>(size.cx) * size.cy) };
}

bool writePng(const Picture& picture, const std::string& file)
{
    const std::string bytes = picture.pixels.empty()
        ? std::string()
        : renderer().pngOf(picture.pixels.data(), { picture.width, picture.height });
    return !bytes.empty() && writeWholeFile(file, bytes);
}

}
