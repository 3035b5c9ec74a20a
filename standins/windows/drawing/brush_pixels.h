/*
 * Answers which pixel a brush gives at a place of a surface: its one colour, or the pixel of its
 * tile, repeated in all directions from the brush origin.
 */
#pragma once

#include "standins/windows/drawing/context_object.h"

// The colours of a brush on the pixels of a surface.
class BrushPixels
{
public:
    BrushPixels(const BrushObject& brush, const ContextState& state, POINT origin)
        : m_solid(brush.pixel)
        , m_tile(brush.tile.get())
        , m_textPixel(pixelOf(state.textColor))
        , m_backPixel(pixelOf(state.backColor))
        , m_start { origin.x + state.brushOrigin.x, origin.y + state.brushOrigin.y }
    {
    }

    bool isSolid() const { return !m_tile; }

    uint32_t at(INT x, INT y) const
    {
        if (!m_tile)
            return m_solid;
        const uint32_t pixel =
            m_tile->pixels[static_cast<std::size_t>(wrapped(y - m_start.y, m_tile->height)) * m_tile->width
                + wrapped(x - m_start.x, m_tile->width)];
        // Set pixels take the background colour and the others the text colour, both as they were
        // at construction.
        if (m_tile->isMonochrome)
            return pixel ? m_backPixel : m_textPixel;
        return pixel;
    }

private:
    // A remainder can be negative, so the size is added: for -3 and 8 it is (-3 + 8) % 8 = 5.
    static INT wrapped(INT place, INT size) { return (place % size + size) % size; }

    uint32_t m_solid;
    // Not owned: the brush must keep its tile meanwhile.
    const Tile* m_tile;
    uint32_t m_textPixel;
    uint32_t m_backPixel;
    POINT m_start;
};
