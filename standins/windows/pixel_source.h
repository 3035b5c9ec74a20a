#pragma once

#include "standins/windows/context_object.h"
#include "standins/windows/stretch.h"

// What one context copies from another, one pixel for each pixel of the target: stretched where the sizes
// differ. Places are pixels of the target context.
class PixelSource
{
public:
    // `limits` is what of the target can change at all.
    PixelSource(
        ContextObject& source, const RECT& from, ContextObject& target, const RECT& to, const RECT& limits);

    // Where the source has pixels, within the limits.
    const RECT& area() const { return area_; }
    const uint32_t* at(POINT place) const { return surface_->row(place.y - start_.y) + place.x - start_.x; }
    // From one row to the next.
    INT width() const { return surface_->width(); }
    // The texts that can be read in the source, at their places in the target.
    const std::vector<Surface::Text>& texts() const { return texts_; }

private:
    void collectTexts(const RECT& from, const StretchedBox& box);
    void makeOwnPixels(const StretchedBox& box, const RECT& there, bool isMean);
    void reduceToTwoColours(uint32_t ground);

    std::shared_ptr<Surface> surface_;
    // The place of the first pixel of the surface.
    POINT start_ = {};
    RECT area_ = {};
    std::vector<Surface::Text> texts_;
};
