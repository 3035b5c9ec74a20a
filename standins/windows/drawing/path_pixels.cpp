/*
 * Turns a path into rectangles of pixels. The path is drawn, filled or stroked, on a mask that
 * covers just the part within the limits, and each row of the mask is then read as runs of set
 * pixels. Path and limits are in device pixels; the scale matters for the pen's width alone.
 */
#include "standins/windows/drawing/path_pixels.h"

#include "standins/windows/drawing/renderer.h"

namespace {

void draw(const Canvas& canvas, const GdiPath& path, double scale)
{
    // The mask is tested for zero and nothing else, so another color that is not zero would do.
    constexpr uint32_t kAny = 0xFFFFFFFF;
    if (!path.pen)
        return renderer().fill(canvas, path.lines.steps(), Renderer::Overlap::Free, kAny);
    // The round styles are zero and cannot be tested as bits, so they are what remains.
    const DWORD style = path.pen->style;
    const Stroke stroke { path.pen->width * scale,
        style & PS_ENDCAP_SQUARE     ? Stroke::Cap::Square
            : style & PS_ENDCAP_FLAT ? Stroke::Cap::Flat
                                     : Stroke::Cap::Round,
        style & PS_JOIN_MITER       ? Stroke::Join::Miter
            : style & PS_JOIN_BEVEL ? Stroke::Join::Bevel
                                    : Stroke::Join::Round };
    renderer().draw(canvas, path.lines.steps(), stroke, kAny);
}

RECT areaOf(const GdiPath& path, double scale)
{
    // Mitred corners can reach far beyond the points.
    const double reach = path.pen ? path.pen->width * scale * kLongestMitre : 1;
    const auto [left, top] = path.lines.lowest();
    const auto [right, bottom] = path.lines.highest();
    return { pixelAt(left - reach), pixelAt(top - reach), pixelAt(right + reach), pixelAt(bottom + reach) };
}

}

std::vector<RECT> pixelsOf(const GdiPath& path, const RECT& limits, double scale)
{
    std::vector<RECT> parts;
    const RECT area = intersection(limits, areaOf(path, scale));
    if (isEmpty(area))
        return parts;
    // An edge through the middle of pixels belongs to the shape on the left and at the top only.
    constexpr double kHairBefore = 1.0 / 64;
    Surface mask(area.right - area.left, area.bottom - area.top);
    // A shape from 2.5 to 5.5 is drawn from about 2.48 to 5.48: pixel 2 is in and pixel 5 is out.
    Canvas canvas = canvasOn(mask, mask.bounds(), { -area.left - kHairBefore, -area.top - kHairBefore });
    // Smoothed edges would set pixels whose middle lies outside.
    canvas.isSmooth = false;
    draw(canvas, path, scale);

    for (INT y = 0; y < mask.height(); ++y) {
        const uint32_t* row = mask.row(y);
        for (INT x = 0; x < mask.width(); ++x) {
            if (!row[x])
                continue;
            const INT start = x;
            while (x < mask.width() && row[x])
                ++x;
            parts.push_back({ area.left + start, area.top + y, area.left + x, area.top + y + 1 });
        }
    }
    return parts;
}
