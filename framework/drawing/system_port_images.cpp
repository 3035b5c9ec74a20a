/*
 * Draws icons, pictures, system bitmaps and planar pixmaps into the port's device context. An
 * overload that takes an anchor turns it into a rectangle and hands on to the one that takes a
 * rectangle. Pictures end in drawPixmap, which converts the pixels offscreen and lets AlphaBlend
 * scale them; masks end in drawPixmapMask, which scales first and blends one to one. The offscreen
 * images come from a shared CDrawTools, so each drawing fills its image and blends it before it
 * returns.
 */
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/icon_handle.h"
#include "framework/drawing/image.h"
#include "framework/drawing/picture.h"
#include "framework/drawing/system_port.h"
#include "framework/pixmaps/display_conversion.h"
#include "framework/pixmaps/memory_pixmap.h"
#include "framework/pixmaps/pixmap_drivers.h"
#include "framework/pixmaps/pixmap_scaler.h"
#include "framework/platform/system_bitmap.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include "standins/windows/drawing.h"

namespace Zalmo {

namespace {

using Offscreen = CDrawTools::Offscreen;

CImage& getOffscreen(Offscreen which, const CRect& rect)
{
    return CDrawTools::instance(true)->getOffscreenImage(which, rect);
}

// How pixels of 8 bits in so many planes become some that the system can draw.
struct PixmapForm
{
    Offscreen offscreen;
    void (*convert)(CBasicPixmap&, CBasicPixmap&, const CRect&, const CRect&);
    // Goes to AlphaBlend: with AC_SRC_ALPHA the pixels' own alpha counts and their colors must be
    // premultiplied, with 0 the source replaces the target.
    BYTE alphaFormat;
};
// Indexed by the plane count minus one, so the order is binding: one plane takes the first row,
// four planes the last.
constexpr PixmapForm kPixmapForms[] = {
    { Offscreen::Gray, convertGrayToInverted8, 0 },
    { Offscreen::Color, convertGrayAlphaToBGRA32, AC_SRC_ALPHA },
    { Offscreen::Color, convertRGBToBGRX32, 0 },
    { Offscreen::Color, convertRGBAToPremultipliedBGRA32, AC_SRC_ALPHA },
};

void blend(HDC target, const CRect& to, CImage& source, const CRect& from, BYTE alphaFormat)
{
    AlphaBlend(target, to.left, to.top, widthOf(to), heightOf(to), source.getDC(), from.left, from.top,
        widthOf(from), heightOf(from), { AC_SRC_OVER, 0, 255, alphaFormat });
}

// Shrinking in one direction is enough for HALFTONE, which averages source pixels: 100 by 50 into
// 200 by 40 uses it, into 200 by 50 does not.
INT stretchModeFor(CPoint from, CPoint to)
{
    return to.x < from.x || to.y < from.y ? HALFTONE : BLACKONWHITE;
}

CPoint sizeOf(const CRect& rect)
{
    return { widthOf(rect), heightOf(rect) };
}

}

// The factors are the shares of the size that lie left of and above the point: 32 by 20 at (100,
// 100) with 0.5 and 1 gives left 84 and top 80.
CRect PictureAnchor::place(CPoint size) const
{
    const int32_t left = point.x - truncateToInt32(round(size.x * x));
    const int32_t top = point.y - truncateToInt32(round(size.y * y));
    return rectAt({ left, top }, size);
}

void CSystemPort::drawIcon(const CIconHandle& icon, const CRect& rect)
{
    if (icon)
        DrawIconEx(
            resetDC(), rect.left, rect.top, icon.get(), widthOf(rect), heightOf(rect), 0, nullptr, DI_NORMAL);
}

void CSystemPort::drawIcon(const CIconHandle& icon, const PictureAnchor& anchor)
{
    drawIcon(icon, anchor.place(icon.getSize()));
}

// The whole pixmap is stretched into the rectangle, so the resolution chosen changes the detail
// but not the size.
void CSystemPort::drawPictureImage(const CPictureImage& image, const CRect& rect)
{
    CBasicPixmap* pixmap = image.getPixmap(getDeviceScale() > 1.0F ? Resolution::High : Resolution::Standard);
    if (!pixmap)
        pixmap = image.getPixmap(Resolution::High);
    if (pixmap)
        drawPixmap(*pixmap, pixmap->getBounds(), rect);
}

void CSystemPort::drawPictureImage(const CPictureImage& image, const PictureAnchor& anchor)
{
    drawPictureImage(image, anchor.place(image.getSize()));
}

void CSystemPort::drawBitmap(const CSystemBitmap& bitmap, const CRect& rect)
{
    if (!bitmap)
        return;
    HDC target = resetDC();
    HDC source = CreateCompatibleDC(target);
    if (!source)
        return;
    const SIZE size = bitmap.size();
    SetStretchBltMode(target, stretchModeFor({ size.cx, size.cy }, sizeOf(rect)));
    HGDIOBJ initial = SelectObject(source, bitmap.handle());
    StretchBlt(
        target, rect.left, rect.top, widthOf(rect), heightOf(rect), source, 0, 0, size.cx, size.cy, SRCCOPY);
    // The initial object goes back first, so that the bitmap is no longer selected when its
    // context is deleted.
    SelectObject(source, initial);
    DeleteDC(source);
}

void CSystemPort::drawBitmap(const CSystemBitmap& bitmap, const PictureAnchor& anchor)
{
    const SIZE size = bitmap.size();
    drawBitmap(bitmap, anchor.place({ size.cx, size.cy }));
}

void CSystemPort::drawPixmap(CBasicPixmap& pixmap, const CRect& sourceRect, const CRect& targetRect)
{
    const auto planeCount = static_cast<std::size_t>(pixmap.getPlaneCount());
    // Zero planes minus one wraps round to a huge unsigned number, so one comparison rejects zero
    // as well as more than four.
    if (isEmptyRect(sourceRect) || isEmptyRect(targetRect) || planeCount - 1 >= std::size(kPixmapForms))
        return;
    const CRect existing = intersectRects(sourceRect, pixmap.getBounds());
    // The part outside the pixmap is cut off and the target shrinks in proportion: with bounds 0
    // to 100, a source of 0 to 200 onto 0 to 50 becomes 0 to 100 onto 0 to 25. The second call has
    // nothing left to cut.
    if (existing != sourceRect) {
        CRect target = existing;
        CRegion::mapRect(target, sourceRect, targetRect, roundToNearest);
        return drawPixmap(pixmap, existing, target);
    }
    const PixmapForm& form = kPixmapForms[planeCount - 1];
    const CRect converted = rectAt({}, sizeOf(sourceRect));
    CImage& offscreen = getOffscreen(form.offscreen, converted);
    form.convert(pixmap, *offscreen.getPixmap(), sourceRect, converted);

    HDC target = resetDC();
    SetStretchBltMode(target, stretchModeFor(sizeOf(sourceRect), sizeOf(targetRect)));
    blend(target, targetRect, offscreen, converted, form.alphaFormat);
}

void CSystemPort::drawPictureMask(
    const CPictureImage& image, const CRect& rect, const CBrush& brush, Covered covered)
{
    if (CBasicPixmap* pixmap = image.getPixmap(Resolution::Standard))
        drawPixmapMask(*pixmap, pixmap->getBounds(), rect, brush, covered);
}

void CSystemPort::drawPictureMask(
    const CPictureImage& image, const PictureAnchor& anchor, const CBrush& brush, Covered covered)
{
    drawPictureMask(image, anchor.place(image.getSize()), brush, covered);
}

// The last plane serves as the mask, plane 3 of four or plane 0 of one. A source that is not
// wholly inside the pixmap is refused, not cut as in drawPixmap.
void CSystemPort::drawPixmapMask(CBasicPixmap& pixmap, const CRect& sourceRect, const CRect& targetRect,
    const CBrush& brush, Covered covered)
{
    const bool isInside = intersectRects(sourceRect, pixmap.getBounds()) == sourceRect;
    if (isEmptyRect(sourceRect) || isEmptyRect(targetRect) || !isInside)
        return;
    CMemoryPixmap mask(targetRect, 8, 1);
    scalePixmapRect(mask, pixmap, targetRect, sourceRect, {}, { pixmap.getPlaneCount() - 1, 1 });
    if (covered == Covered::Outside)
        invertPixmap(mask);

    CImage& offscreen = getOffscreen(Offscreen::Color, targetRect);
    offscreen.fillRect(targetRect, brush);
    // Must follow the fill, since it works the mask into the brush's pixels; AC_SRC_ALPHA below
    // expects premultiplied colors.
    premultiplyByMask32(mask, *offscreen.getPixmap(), targetRect, targetRect);

    HDC target = resetDC();
    SetStretchBltMode(target, BLACKONWHITE);
    blend(target, targetRect, offscreen, targetRect, AC_SRC_ALPHA);
}

void CSystemPort::copyBitsViaOffscreen(CSystemPort& source, const CRect& sourceRect, const CRect& targetRect)
{
    CImage& offscreen = getOffscreen(Offscreen::CopyBits, targetRect);
    // Scaling happens here, and the next copy is one to one. The source is read before this port
    // is written, so the two areas may overlap.
    offscreen.copyBits(source, sourceRect, targetRect);
    copyBits(offscreen, targetRect, targetRect);
}

}
