/*
 * Turns pixmaps into Windows cursors and shows them. CIconCursor gets its pixmaps from a picture
 * image and passes them to setPixmaps, which builds a handle for the standard size and, if there
 * is one, for the high resolution; set then chooses between them by the cursor scale. Standard
 * cursors are kept by resource id, and the wait cursor shows its frames through them.
 */
#include "framework/drawing/cursor.h"

#include "framework/core/process/service.h"
#include "framework/drawing/picture.h"
#include "framework/pixmaps/display_conversion.h"
#include "framework/pixmaps/memory_pixmap.h"
#include "framework/platform/gdi_handle.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/cursor.h"
#include "standins/windows/device_context.h"
#include <cstring>
#include <map>

namespace Zalmo {

namespace {

// Wait frames have consecutive resource ids from here, so frame 3 is 26041.
constexpr uint16_t kFirstWaitFrame = 26038;

// Only of the kind that keeps the alpha of a cursor.
GdiHandle makeAlphaBitmap(CMemoryPixmap& pixels)
{
    BITMAPV5HEADER header {};
    header.bV5Size = sizeof header;
    header.bV5Width = pixels.getWidth();
    // A negative height puts the top row first in memory; a positive one would turn the picture
    // upside down.
    header.bV5Height = -pixels.getHeight();
    header.bV5Planes = 1;
    header.bV5BitCount = 32;
    header.bV5Compression = BI_BITFIELDS;
    header.bV5RedMask = 0x00FF0000;
    header.bV5GreenMask = 0x0000FF00;
    header.bV5BlueMask = 0x000000FF;
    header.bV5AlphaMask = 0xFF000000;

    const HDC screen = GetDC(nullptr);
    void* bits = nullptr;
    GdiHandle bitmap(CreateDIBSection(
        screen, reinterpret_cast<const BITMAPINFO*>(&header), DIB_RGB_COLORS, &bits, nullptr, 0));
    ReleaseDC(nullptr, screen);
    // There are bits to write only if the section was created. The copy is one block, so the rows
    // of the pixmap must lie exactly as in the bitmap, 32 bits a pixel.
    if (bitmap)
        std::memcpy(bits, pixels.getBaseAddress(), pixels.getStorageSize());
    return bitmap;
}

}

void CCustomCursor::Deleter::operator()(HCURSOR cursor) const
{
    DestroyCursor(cursor);
}

// The high picture is built only after the standard one succeeded, so set need only check
// m_standard. It is taken as twice as large, so a hot spot of (8, 8) becomes (16, 16).
void CCustomCursor::setPixmaps(CPixmap& standard, CPixmap* high, CPoint hotSpot)
{
    m_standard = build(standard, hotSpot);
    m_high = m_standard && high ? build(*high, { 2 * hotSpot.x, 2 * hotSpot.y }) : nullptr;
}

// Without a standard cursor the one on the screen stays.
void CCustomCursor::set()
{
    if (!m_standard)
        return;
    const bool isHigh = m_high && ZalmoSDKWrapper::instance().getCursorScale() > 1.01;
    SetCursor((isHigh ? m_high : m_standard).get());
}

CCustomCursor::Handle CCustomCursor::build(CPixmap& pixmap, CPoint hotSpot)
{
    if (isEmptyRect(pixmap.getBounds()))
        return nullptr;
    CMemoryPixmap pixels(32, pixmap.getWidth(), pixmap.getHeight(), 1);
    convertPixmapToBGRA32(pixels, pixmap);

    const GdiHandle color = makeAlphaBitmap(pixels);
    const GdiHandle mask(CreateBitmap(pixels.getWidth(), pixels.getHeight(), 1, 1, nullptr));
    if (!color || !mask)
        return nullptr;
    // With fIcon FALSE the hot spot counts; an icon would have it in the middle.
    // CreateIconIndirect copies both bitmaps, so they are not needed after the call.
    ICONINFO description { .fIcon = FALSE,
        .xHotspot = static_cast<DWORD>(hotSpot.x),
        .yHotspot = static_cast<DWORD>(hotSpot.y),
        .hbmMask = static_cast<HBITMAP>(mask.get()),
        .hbmColor = static_cast<HBITMAP>(color.get()) };
    return Handle(CreateIconIndirect(&description));
}

CIconCursor::CIconCursor(const CPictureImage& image, CPoint hotSpot)
{
    if (CPixmap* standard = image.getPixmap(Resolution::Standard))
        setPixmaps(*standard, nullptr, hotSpot);
}

CIconCursor::CIconCursor(uint16_t resourceId)
{
    const CPictureImage image(resourceId);
    setBothPixmaps(image, image.getHotSpot());
}

CIconCursor::CIconCursor(const CStr& resourceName)
{
    setBothPixmaps(CPictureImage(resourceName), { 8, 8 });
}

// The image may return the same pixmap for both resolutions. Used as the high one, it would get a
// doubled hot spot that does not fit its size.
void CIconCursor::setBothPixmaps(const CPictureImage& image, CPoint hotSpot)
{
    CPixmap* standard = image.getPixmap(Resolution::Standard);
    CPixmap* high = image.getPixmap(Resolution::High);
    if (standard)
        setPixmaps(*standard, high == standard ? nullptr : high, hotSpot);
}

// The cursor is built on the first request for an id and reused afterwards. References stay valid
// as more are added, since a std::map does not move its elements.
CIconCursor& CIconCursor::standardCursor(uint16_t id)
{
    auto& cursors = *CServiceT<std::map<uint16_t, CIconCursor>>::get(true);
    return cursors.try_emplace(id, id).first->second;
}

CWaitCursor& CWaitCursor::shared()
{
    return *CServiceT<CWaitCursor>::get(true);
}

void CWaitCursor::showFrame(uint16_t frame)
{
    m_frame = frame;
    CIconCursor::standardCursor(kFirstWaitFrame + frame).set();
}

}
