#pragma once

#include "standins/windows/drawing/context_object.h"
#include "standins/windows/drawing/stretch.h"

// What one context copies from another, one pixel for each pixel of the target: stretched where the sizes
// differ. Places are pixels of the target context.
class PixelSource
{
public:
    // `limits` is what of the target can change at all.
    PixelSource(
        ContextObject& source, const RECT& from, ContextObject& target, const RECT& to, const RECT& limits);

    // Where the source has pixels, within the limits.
    const RECT& area() const { return m_area; }
    const uint32_t* at(POINT place) const
    {
        return m_surface->row(place.y - m_start.y) + place.x - m_start.x;
    }
    // From one row to the next.
    INT width() const { return m_surface->width(); }
    // The texts that can be read in the source, at their places in the target.
    const std::vector<Surface::Text>& texts() const { return m_texts; }

private:
    void collectTexts(const RECT& from, const StretchedBox& box);
    void makeOwnPixels(const StretchedBox& box, const RECT& there, bool isMean);
    void reduceToTwoColors(uint32_t ground);

    std::shared_ptr<Surface> m_surface;
    // The place of the first pixel of the surface.
    POINT m_start = {};
    RECT m_area = {};
    std::vector<Surface::Text> m_texts;
};
