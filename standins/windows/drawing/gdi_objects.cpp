/*
 * Makes brushes, pens and palettes from their Win32 descriptions, and hands out, describes and
 * deletes GDI objects by handle. Each creating function checks its input, builds a shared object
 * and adds it to the handle table. A pen carries a brush for its colours, so pens and brushes
 * share the same helpers. Failures come back as null, FALSE or 0.
 */
#include "standins/windows/gdi_objects.h"

#include "standins/windows/drawing/bitmap_object.h"
#include "standins/windows/drawing/drawing_tools.h"
#include "standins/windows/drawing/font_object.h"
#include <algorithm>
#include <iterator>

namespace {

std::shared_ptr<const Tile> tileOf(HBITMAP handle)
{
    const auto* bitmap = gdiObjectOf<BitmapObject>(handle);
    if (!bitmap)
        return nullptr;
    // The pixels are unpacked into the surface and then copied, so the tile doesn't need the
    // bitmap afterwards. A monochrome bitmap is unpacked to the values 0 and 1 instead of colours,
    // and the flag tells the tile so. The copy reads from row 0 onwards in one run, which needs
    // rows without gaps between them.
    const Surface& surface = *bitmap->surface();
    static const std::vector<uint32_t> kValues { 0, 1 };
    if (bitmap->isMonochrome())
        bitmap->unpack(surface.bounds(), kValues);
    else
        bitmap->unpack(surface.bounds());
    const uint32_t* first = surface.row(0);
    return std::make_shared<const Tile>(surface.width(), surface.height(),
        std::vector(first, first + static_cast<std::size_t>(surface.width()) * surface.height()),
        bitmap->isMonochrome());
}

std::shared_ptr<BrushObject> makeBrush(const LOGBRUSH& description)
{
    // Null means failure, with the last error already set: by gdiObjectOf for a handle that is no
    // bitmap, by refuse for a style not listed here. Callers just pass the null on.
    switch (description.lbStyle) {
    case BS_SOLID:
        return std::make_shared<BrushObject>(pixelOf(description.lbColor));
    case BS_NULL:
        return std::make_shared<BrushObject>();
    case BS_PATTERN:
        if (auto tile = tileOf(reinterpret_cast<HBITMAP>(description.lbHatch)))
            return std::make_shared<BrushObject>(std::move(tile));
        return nullptr;
    }
    return refuse();
}

HPEN addPen(DWORD style, INT width, std::shared_ptr<const BrushObject> brush)
{
    // Widths of 0 and below become 1, so a pen made here is at least one unit wide.
    return addGdiObject(std::make_shared<PenObject>(style, std::max(width, 1), std::move(brush)));
}

std::shared_ptr<GdiObject> solidBrush(COLORREF color)
{
    return std::make_shared<BrushObject>(pixelOf(color));
}

std::shared_ptr<GdiObject> thinPen(COLORREF color)
{
    return std::make_shared<PenObject>(PS_SOLID, 1, std::make_shared<BrushObject>(pixelOf(color)));
}

struct StockObject
{
    INT kind;
    HGDIOBJ handle;
};

}

HGDIOBJ GetStockObject(INT kind)
{
    constexpr COLORREF kWhite = 0xFFFFFF;
    // Filled on the first call and kept, so asking twice for a kind gives the same handle. All the
    // stock objects enter the table together, whichever one was asked for.
    static const StockObject objects[] = {
        { WHITE_BRUSH, addStockObject(solidBrush(kWhite)) },
        { BLACK_BRUSH, addStockObject(solidBrush(0)) },
        { NULL_BRUSH, addStockObject(std::make_shared<BrushObject>()) },
        { WHITE_PEN, addStockObject(thinPen(kWhite)) },
        { BLACK_PEN, addStockObject(thinPen(0)) },
        { NULL_PEN,
            addStockObject(std::make_shared<PenObject>(PS_NULL, 1, std::make_shared<BrushObject>())) },
        { SYSTEM_FONT, addStockObject(FontObject::system()) },
        { DEFAULT_GUI_FONT, addStockObject(FontObject::interface()) },
        { DEFAULT_PALETTE, addStockObject(std::make_shared<PaletteObject>(std::vector<uint32_t> { 0 })) },
    };
    const auto found = std::ranges::find(objects, kind, &StockObject::kind);
    if (found == std::end(objects))
        return refuse();
    return found->handle;
}

BOOL DeleteObject(HGDIOBJ handle)
{
    // The kind test below relies on the order of GdiKind: Context and everything listed after it
    // can't be deleted here.
    const GdiObject* object = findGdiObject(handle);
    if (!object)
        return FALSE;
    // Contexts, and what GDI+ works with, end in their own ways.
    if (object->kind() >= GdiKind::Context) {
        failWithInvalidObject();
        return FALSE;
    }
    // This only removes the table's share; an object held elsewhere lives on. A stock object stays
    // in the table, and the answer is still TRUE.
    takeGdiObject(handle);
    return TRUE;
}

INT GetObjectW(HGDIOBJ handle, INT size, void* out)
{
    const GdiObject* object = findGdiObject(handle);
    return object ? object->describe(size, out) : 0;
}

HBRUSH CreateSolidBrush(COLORREF color)
{
    return addGdiObject(solidBrush(color));
}

HBRUSH CreateBrushIndirect(const LOGBRUSH* description)
{
    if (!description)
        return refuse();
    auto brush = makeBrush(*description);
    return brush ? addGdiObject(std::move(brush)) : nullptr;
}

HPEN CreatePen(INT style, INT width, COLORREF color)
{
    // A null pen gets a brush without a colour, and the colour passed in is ignored.
    if (style == PS_NULL)
        return addPen(PS_NULL, width, std::make_shared<BrushObject>());
    return addPen(static_cast<DWORD>(style), width, std::make_shared<BrushObject>(pixelOf(color)));
}

HPEN ExtCreatePen(DWORD style, DWORD width, const LOGBRUSH* brush, DWORD styleCount, const DWORD* styles)
{
    // Dash lengths of the caller's own are refused. The limit on the width also makes the later
    // cast to INT exact.
    if (!brush || styleCount || styles || width > INT16_MAX)
        return refuse();
    auto colors = makeBrush(*brush);
    return colors ? addPen(style, static_cast<INT>(width), std::move(colors)) : nullptr;
}

HPALETTE CreatePalette(const LOGPALETTE* description)
{
    constexpr WORD kMostEntries = 1024;
    if (!description || !description->palNumEntries || description->palNumEntries > kMostEntries)
        return refuse();
    std::vector<uint32_t> colors;
    // The entries follow the header in memory, so palNumEntries must match what the caller really
    // allocated. Between 1 and 1024 are accepted, and their flags are not read.
    const PALETTEENTRY* entries = description->palPalEntry;
    for (INT i = 0; i < description->palNumEntries; ++i)
        colors.push_back(pixelOf(RGB(entries[i].peRed, entries[i].peGreen, entries[i].peBlue)));
    return addGdiObject(std::make_shared<PaletteObject>(std::move(colors)));
}
