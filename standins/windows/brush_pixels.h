/*
 * Answers which pixel value a brush gives at a place: one colour for a solid brush, otherwise the
 * tile repeated from the start point.
 */
#pragma once

#include "standins/windows/context_object.h"

// The colours of a brush on the pixels of a surface.
class BrushPixels
{
public:
    BrushPixels(const BrushObject& brush, const ContextState& state, POINT origin)
        : solid_(brush.pixel)
        , tile_(brush.tile.get())
        , textPixel_(pixelOf(state.textColour))
        , backPixel_(pixelOf(state.backColour))
        , start_ { origin.x + state.brushOrigin.x, origin.y + state.brushOrigin.y }
    {
    }

    bool isSolid() const { return !tile_; }

    uint32_t at(INT x, INT y) const
    {
        if (!tile_)
            return solid_;
        const uint32_t pixel = tile_->pixels[std::size_t(wrapped(y - start_.y, tile_->height)) * tile_->width
            + wrapped(x - start_.x, tile_->width)];
        // A set pixel takes the background colour, a clear one the text colour.
        if (tile_->isMonochrome)
            return pixel ? backPixel_ : textPixel_;
        return pixel;
    }

private:
    // The remainder can be negative, so the size is added: place -3 with size 8 gives 5.
    static INT wrapped(INT place, INT size) { return (place % size + size) % size; }

    uint32_t solid_;
    const Tile* tile_;
    uint32_t textPixel_;
    uint32_t backPixel_;
    POINT start_;
};
