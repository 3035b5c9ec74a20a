#pragma once

#include "standins/windows/device_context.h"
#include "standins/windows/drawing/bitmap_object.h"
#include "standins/windows/drawing/drawing_tools.h"
#include "standins/windows/drawing/font_object.h"
#include "standins/windows/drawing/path.h"
#include <optional>

struct Window;

// An object and the handle that it was selected by.
template <class Object> struct Selected
{
    HGDIOBJ handle;
    std::shared_ptr<Object> object;

    static Selected stock(INT kind) { return { GetStockObject(kind), stockObject<Object>(kind) }; }
};

// What is selected into a context, and how it draws.
struct ContextState
{
    Selected<BrushObject> brush = Selected<BrushObject>::stock(WHITE_BRUSH);
    Selected<PenObject> pen = Selected<PenObject>::stock(BLACK_PEN);
    Selected<FontObject> font = Selected<FontObject>::stock(SYSTEM_FONT);
    Selected<PaletteObject> palette = Selected<PaletteObject>::stock(DEFAULT_PALETTE);
    Selected<BitmapObject> bitmap = noBitmap();

    INT graphicsMode = GM_COMPATIBLE;
    XFORM transform = { 1, 0, 0, 1, 0, 0 };
    POINT windowOrigin = {};
    POINT viewportOrigin = {};
    POINT brushOrigin = {};
    std::optional<Region> clip;

    INT mixMode = R2_COPYPEN;
    INT backMode = OPAQUE;
    INT stretchMode = 1;
    COLORREF backColor = 0xFFFFFF;
    COLORREF textColor = 0;
    UINT textAlignment = 0;
    POINT position = {};

    // One black pixel, which a context draws on that has nothing else.
    static Selected<BitmapObject> noBitmap();
};

// What lines have drawn since BeginPath, in pixels: the middle of a pixel is where lines go through it.
struct GdiPath
{
    Path lines;
    bool isOpen = true;
    // The pen that WidenPath has made the lines as wide as.
    std::shared_ptr<const PenObject> pen;
};

// A device context.
class ContextObject : public GdiObject
{
public:
    static constexpr GdiKind kKind = GdiKind::Context;

    enum class Ground { Window, Screen, Bitmap, Nothing };

    // Whether the caller gives it back, or deletes it, or it stays with its window.
    enum class Owner { System, Caller, Window };

    ContextObject(Ground ground, Owner owner)
        : GdiObject(kKind)
        , ground(ground)
        , owner(owner)
    {
    }

    // Where the context draws at this moment, and what of it may change: what can be seen of a window, within
    // the clip. In pixels of the surface.
    const DrawingTarget& target();
    const Region& drawableArea();
    // After a change of the clip or of the bitmap, and when the window's pixels go.
    void forgetTarget()
    {
        m_isTargetKnown = false;
        m_target = {};
    }

    // From logical units to pixels of the context, and back.
    double scaleX() const { return state.transform.eM11; }
    double scaleY() const { return state.transform.eM22; }
    POINT pixelOf(POINT point) const;
    RECT pixelsOf(const RECT& rectangle) const;
    PathPoint offset() const;
    RECT logicalOf(const RECT& pixels) const;

    const Ground ground;
    const Owner owner;
    HWND window = nullptr;
    TargetPart part = TargetPart::Client;
    // What the system itself leaves to draw on while a window is painted.
    std::optional<Region> paintedArea;
    // The monitor that it is about, counted from the primary one.
    std::size_t monitor = 0;

    ContextState state;
    // Between BeginPath and FillPath.
    std::optional<GdiPath> path;

private:
    DrawingTarget m_target;
    Region m_drawableArea;
    uint64_t m_layout = 0;
    bool m_isTargetKnown = false;
};

// Null, with ERROR_INVALID_HANDLE, for a handle that is none.
inline ContextObject* contextOf(HDC handle)
{
    return gdiObjectOf<ContextObject>(reinterpret_cast<HGDIOBJ>(handle));
}

// The lasting contexts of the window and of all within it let go of its pixels.
void forgetPixels(const Window& window);

// Without overflow for whatever a transform makes of a coordinate.
INT pixelAt(double coordinate);
// How many pixels are covered by what is so wide: at least one.
INT thickness(double scale, INT width);
