#pragma once

#include "standins/windows/drawing/path.h"
#include "standins/windows/drawing/surface.h"
#include "standins/windows/font_file.h"
#include <span>

// A part of some pixels 0xAARRGGBB, and the units that are drawn in.
struct Canvas
{
    uint32_t* firstPixel;
    SIZE size;
    // From one row to the next.
    INT rowPixels;
    // Where 0, 0 lies, in pixels from the corner of the part.
    PathPoint origin = {};
    PathPoint scale = { 1, 1 };
    bool isSmooth = true;
};

// The part must lie within the surface. The canvas counts in pixels from the given one.
inline Canvas canvasOn(Surface& surface, const RECT& part, PathPoint origin = {})
{
    return { surface.row(part.top) + part.left, { part.right - part.left, part.bottom - part.top },
        surface.width(), { origin.x - part.left, origin.y - part.top } };
}

struct Stroke
{
    enum class Cap { Flat, Square, Round };
    enum class Join { Miter, Bevel, Round };

    double width;
    Cap cap;
    Join join;
};

// A mitre goes no further from its corner, in widths of the line.
constexpr double kLongestMitre = 10;

// Who draws shapes, and knows what is in files of pictures and fonts. Colours are 0xAARRGGBB.
class Renderer
{
public:
    enum class Overlap { Filled, Free };
    enum class Alpha { Ignored, Premultiplied };

    virtual ~Renderer() = default;

    virtual void fill(
        const Canvas& canvas, std::span<const PathStep> path, Overlap overlap, uint32_t color) = 0;
    virtual void draw(
        const Canvas& canvas, std::span<const PathStep> path, const Stroke& stroke, uint32_t color) = 0;
    // Lays pixels over those of the canvas, which is as large.
    virtual void blend(
        const Canvas& canvas, const uint32_t* above, INT rowPixels, Alpha alpha, double opacity) = 0;
    // The bytes of a PNG file, or none.
    virtual std::string pngOf(const uint32_t* pixels, SIZE size) = 0;
    virtual std::shared_ptr<FontFile> openFont(const std::string& file) = 0;
};

// It comes with libraries that take longer to load than most scripts run, so that happens at the first call.
Renderer& renderer();
