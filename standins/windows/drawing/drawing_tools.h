#pragma once

#include "standins/windows/drawing/gdi_object.h"
#include "standins/windows/gdi_objects.h"
#include <vector>

// A small picture that is repeated over an area.
struct Tile
{
    INT width;
    INT height;
    std::vector<uint32_t> pixels;
    // The pixels are 0 and 1, and stand for the text and the background colour of the context that draws
    // them.
    bool isMonochrome;
};

class BrushObject : public GdiObject
{
public:
    static constexpr GdiKind kKind = GdiKind::Brush;

    explicit BrushObject(uint32_t pixel)
        : GdiObject(kKind)
        , pixel(pixel)
    {
    }
    explicit BrushObject(std::shared_ptr<const Tile> tile)
        : GdiObject(kKind)
        , tile(std::move(tile))
    {
    }
    // One that draws nothing.
    BrushObject()
        : GdiObject(kKind)
        , isNull(true)
    {
    }

    uint32_t pixel = 0;
    std::shared_ptr<const Tile> tile;
    bool isNull = false;
};

class PenObject : public GdiObject
{
public:
    static constexpr GdiKind kKind = GdiKind::Pen;

    PenObject(DWORD style, INT width, std::shared_ptr<const BrushObject> brush)
        : GdiObject(kKind)
        , style(style)
        , width(width)
        , brush(std::move(brush))
    {
    }

    bool isInsideFrame() const { return (style & 0xF) == PS_INSIDEFRAME; }

    DWORD style;
    // At least 1.
    INT width;
    std::shared_ptr<const BrushObject> brush;
};

class PaletteObject : public GdiObject
{
public:
    static constexpr GdiKind kKind = GdiKind::Palette;

    explicit PaletteObject(std::vector<uint32_t> colors)
        : GdiObject(kKind)
        , colors(std::move(colors))
    {
    }

    std::vector<uint32_t> colors;
};

// The object itself, which lives as long as the process.
template <class Object> std::shared_ptr<Object> stockObject(INT kind)
{
    return std::static_pointer_cast<Object>(holdGdiObject(GetStockObject(kind)));
}
