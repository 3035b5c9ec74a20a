/*
 * Selects objects into a context and reads or changes its settings. Most functions name a member
 * of ContextState to a few shared helpers, which look up the handle, answer with a failure value
 * if it is no context, and otherwise give the value or swap it for the new one. Checks of the new
 * value belong to the functions themselves and come before the swap. A new clip or bitmap also has
 * to drop the remembered target, or drawing would go on with the old surface or area.
 */
#include "standins/windows/bitmap.h"
#include "standins/windows/drawing/context_object.h"
#include "standins/windows/region_handles.h"
#include "standins/windows/text_drawing.h"
#include <algorithm>
#include <cmath>
#include <new>
#include <utility>

namespace {

template <class Value> Value valueOf(HDC handle, Value ContextState::*member, Value failure)
{
    const ContextObject* context = contextOf(handle);
    return context ? context->state.*member : failure;
}

// Answers with the value from before, and stores the new one unchecked.
template <class Value> Value exchange(HDC handle, Value ContextState::*member, Value value, Value failure)
{
    ContextObject* context = contextOf(handle);
    return context ? std::exchange(context->state.*member, value) : failure;
}

BOOL copyPoint(HDC handle, POINT ContextState::*member, POINT* out)
{
    const ContextObject* context = contextOf(handle);
    if (!context || !out)
        return FALSE;
    *out = context->state.*member;
    return TRUE;
}

// The point is set even when the caller does not want the previous one.
BOOL setPoint(HDC handle, POINT ContextState::*member, POINT point, POINT* previous)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    const POINT before = std::exchange(context->state.*member, point);
    if (previous)
        *previous = before;
    return TRUE;
}

// Not const, because `target` may have to find the surface anew before its size is known.
BOOL copyGroundSize(HDC handle, SIZE* out)
{
    ContextObject* context = contextOf(handle);
    if (!context || !out)
        return FALSE;
    *out = context->target().size;
    return TRUE;
}

// The handle must be known to belong to an Object, since the cast does not check it. The context
// shares ownership, so the object lasts at least as long as it is selected.
template <class Object>
HGDIOBJ select(ContextObject& context, Selected<Object> ContextState::*member, HGDIOBJ handle)
{
    auto& selected = context.state.*member;
    // Read before the assignment replaces it: callers need it to put the old object back.
    const HGDIOBJ previous = selected.handle;
    selected = { handle, std::static_pointer_cast<Object>(holdGdiObject(handle)) };
    return previous;
}

// The other two factors need no look, as SetWorldTransform lets only zeros in.
bool isIdentity(const XFORM& transform)
{
    return transform.eM11 == 1 && transform.eM22 == 1 && !transform.eDx && !transform.eDy;
}

}

HGDIOBJ SelectObject(HDC handle, HGDIOBJ objectHandle)
{
    ContextObject* context = contextOf(handle);
    // The object is looked up only for a valid context, so a bad context handle keeps its own
    // error.
    const GdiObject* object = context ? findGdiObject(objectHandle) : nullptr;
    if (!object)
        return nullptr;
    switch (object->kind()) {
    case GdiKind::Brush:
        return select(*context, &ContextState::brush, objectHandle);
    case GdiKind::Pen:
        return select(*context, &ContextState::pen, objectHandle);
    case GdiKind::Font:
        return select(*context, &ContextState::font, objectHandle);
    case GdiKind::Bitmap:
        // Only a context made for bitmaps can change what it draws on; one for a window or the
        // screen refuses.
        if (context->ground != ContextObject::Ground::Bitmap)
            return refuse();
        // The remembered target still refers to the surface of the bitmap selected before.
        context->forgetTarget();
        return select(*context, &ContextState::bitmap, objectHandle);
    // Palettes end here as well: they go through SelectPalette.
    default:
        return refuse();
    }
}

HGDIOBJ GetCurrentObject(HDC handle, UINT kind)
{
    const ContextObject* context = contextOf(handle);
    if (!context)
        return nullptr;
    const ContextState& state = context->state;
    switch (kind) {
    case OBJ_PEN:
        return state.pen.handle;
    case OBJ_BRUSH:
        return state.brush.handle;
    case OBJ_PAL:
        return state.palette.handle;
    case OBJ_FONT:
        return state.font.handle;
    case OBJ_BITMAP:
        return state.bitmap.handle;
    }
    return refuse();
}

HPALETTE SelectPalette(HDC handle, HPALETTE palette, BOOL)
{
    ContextObject* context = contextOf(handle);
    // This checks the kind of the object, which `select` relies on.
    if (!context || !gdiObjectOf<PaletteObject>(palette))
        return nullptr;
    return select(*context, &ContextState::palette, palette);
}

UINT RealizePalette(HDC handle)
{
    // No entries are ever mapped, so the count for a valid context is 0. Failure has to be a
    // different value.
    return contextOf(handle) ? 0 : GDI_ERROR;
}

INT SetGraphicsMode(HDC handle, INT mode)
{
    const ContextObject* context = contextOf(handle);
    if (!context)
        return 0;
    // The compatible mode goes only with the identity. After a scale of 2 the caller has to set
    // the identity first, while the mode is still GM_ADVANCED, and can switch back then.
    const bool isPossible =
        mode == GM_ADVANCED || (mode == GM_COMPATIBLE && isIdentity(context->state.transform));
    if (!isPossible)
        return refuse();
    return exchange(handle, &ContextState::graphicsMode, mode, 0);
}

INT GetGraphicsMode(HDC handle)
{
    return valueOf(handle, &ContextState::graphicsMode, 0);
}

BOOL GetWorldTransform(HDC handle, XFORM* transform)
{
    const ContextObject* context = contextOf(handle);
    if (!context || !transform)
        return FALSE;
    *transform = context->state.transform;
    return TRUE;
}

BOOL SetWorldTransform(HDC handle, const XFORM* transform)
{
    ContextObject* context = contextOf(handle);
    if (!context)
        return FALSE;
    // Only scaling by positive factors and moving are possible, as the conversions in
    // ContextObject know nothing else. A mirroring factor of -1 or any rotation is refused, and so
    // are infinities and NaN. The null check has to stay in front of the reads.
    const bool isPossible = transform && context->state.graphicsMode == GM_ADVANCED && transform->eM11 > 0
        && transform->eM22 > 0 && !transform->eM12 && !transform->eM21 && std::isfinite(transform->eM11)
        && std::isfinite(transform->eM22) && std::isfinite(transform->eDx) && std::isfinite(transform->eDy);
    if (!isPossible)
        return refuse();
    context->state.transform = *transform;
    return TRUE;
}

BOOL GetWindowOrgEx(HDC context, POINT* origin)
{
    return copyPoint(context, &ContextState::windowOrigin, origin);
}

BOOL SetWindowOrgEx(HDC context, INT x, INT y, POINT* previous)
{
    return setPoint(context, &ContextState::windowOrigin, { x, y }, previous);
}

BOOL GetViewportOrgEx(HDC context, POINT* origin)
{
    return copyPoint(context, &ContextState::viewportOrigin, origin);
}

BOOL SetViewportOrgEx(HDC context, INT x, INT y, POINT* previous)
{
    return setPoint(context, &ContextState::viewportOrigin, { x, y }, previous);
}

BOOL GetBrushOrgEx(HDC context, POINT* origin)
{
    return copyPoint(context, &ContextState::brushOrigin, origin);
}

BOOL SetBrushOrgEx(HDC context, INT x, INT y, POINT* previous)
{
    return setPoint(context, &ContextState::brushOrigin, { x, y }, previous);
}

BOOL GetWindowExtEx(HDC context, SIZE* extent)
{
    return copyGroundSize(context, extent);
}

// The extent asked for has no effect, because scaling comes from the world transform alone. The
// previous extent is the size of the target in pixels, and without a place for it only the handle
// is checked.
BOOL SetWindowExtEx(HDC context, INT, INT, SIZE* previous)
{
    return previous ? copyGroundSize(context, previous) : contextOf(context) != nullptr;
}

BOOL GetViewportExtEx(HDC context, SIZE* extent)
{
    return copyGroundSize(context, extent);
}

BOOL SetViewportExtEx(HDC context, INT width, INT height, SIZE* previous)
{
    return SetWindowExtEx(context, width, height, previous);
}

// Copying a region may run out of memory. That becomes RGN_ERROR here, so that the exception does
// not reach the caller.
INT SelectClipRgn(HDC handle, HRGN region)
try {
    ContextObject* context = contextOf(handle);
    if (!context)
        return RGN_ERROR;
    // No region means no clip, but a handle that is not a region is an error and leaves the clip
    // alone.
    const auto* object = region ? gdiObjectOf<RegionObject>(region) : nullptr;
    if (region && !object)
        return RGN_ERROR;
    // The context gets its own copy, so the caller may change or delete the region afterwards.
    context->state.clip = object ? std::optional(object->region) : std::nullopt;
    context->forgetTarget();
    // Without a clip the answer is SIMPLEREGION, not the kind of the area that can be seen.
    return object ? kindOf(object->region) : SIMPLEREGION;
} catch (const std::bad_alloc&) {
    return RGN_ERROR;
}

INT GetClipRgn(HDC handle, HRGN region)
{
    const ContextObject* context = contextOf(handle);
    auto* object = context ? gdiObjectOf<RegionObject>(region) : nullptr;
    if (!object)
        return -1;
    // 0 says that there is no clip, and the caller's region keeps what it had. It is overwritten
    // only when the answer is 1.
    if (!context->state.clip)
        return 0;
    object->region = *context->state.clip;
    return 1;
}

INT SetROP2(HDC context, INT mode)
{
    // The modes are consecutive numbers, so two comparisons cover them. The mode is checked before
    // the handle, which decides the error when both are wrong.
    if (mode < R2_BLACK || mode > R2_WHITE)
        return refuse();
    return exchange(context, &ContextState::mixMode, mode, 0);
}

INT GetROP2(HDC context)
{
    // 0 is not a mix mode, so it can only mean failure.
    return valueOf(context, &ContextState::mixMode, 0);
}

INT SetBkMode(HDC context, INT mode)
{
    if (mode != TRANSPARENT && mode != OPAQUE)
        return refuse();
    return exchange(context, &ContextState::backMode, mode, 0);
}

INT GetBkMode(HDC context)
{
    return valueOf(context, &ContextState::backMode, 0);
}

COLORREF SetBkColor(HDC context, COLORREF color)
{
    // Any value is stored as it is. Black is 0, which is why failure is CLR_INVALID instead.
    return exchange(context, &ContextState::backColor, color, CLR_INVALID);
}

COLORREF GetBkColor(HDC context)
{
    return valueOf(context, &ContextState::backColor, CLR_INVALID);
}

COLORREF SetTextColor(HDC context, COLORREF color)
{
    return exchange(context, &ContextState::textColor, color, CLR_INVALID);
}

COLORREF GetTextColor(HDC context)
{
    return valueOf(context, &ContextState::textColor, CLR_INVALID);
}

INT SetStretchBltMode(HDC context, INT mode)
{
    // Refused before the exchange, so the old mode stays in force.
    if (mode < BLACKONWHITE || mode > HALFTONE)
        return refuse();
    return exchange(context, &ContextState::stretchMode, mode, 0);
}

UINT SetTextAlign(HDC context, UINT alignment)
{
    // The flags are not checked. An alignment of 0 is the usual one, so failure needs GDI_ERROR to
    // be told from it.
    return exchange(context, &ContextState::textAlignment, alignment, GDI_ERROR);
}
