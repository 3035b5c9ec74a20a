/*
 * Keeps a pixmap's pixels in a Windows DIB section made for a port's device context, so that GDI
 * drawing and direct memory access reach the same bytes. setPort drops the old bitmap, makes a new
 * one and attaches the pixmap to the port; leavePort detaches it and forgets port, bitmap and
 * pixels. While a port is set, resizeStorage replaces the bitmap. A copy remembers the port that
 * its bitmap fits without being attached to it, and isOnPort tells the two cases apart.
 */
#include "framework/drawing/display_pixmap.h"

#include "framework/core/errors/exception.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include <cstring>
#include <numeric>

namespace Zalmo {

CDisplayPixmap::CDisplayPixmap(int32_t depth, int32_t width, int32_t height)
    : CBasicPixmap(depth, 1, 4)
{
    setSize({ width, height });
}

CDisplayPixmap::CDisplayPixmap(CImagePort& port, int32_t width, int32_t height)
    : CDisplayPixmap(port.getPixmapDepth(), width, height)
{
    setPort(&port);
}

CDisplayPixmap::CDisplayPixmap(const CDisplayPixmap& other)
    : CBasicPixmap(other)
{
    *this = other;
}

CDisplayPixmap& CDisplayPixmap::operator=(const CDisplayPixmap& other)
{
    if (this == &other)
        return *this;
    // With m_port null, a resizeStorage call during the base assignment makes no bitmap.
    leavePort();
    CBasicPixmap::operator=(other);
    if (CImagePort* port = other.m_port.get()) {
        makeBitmap(*port, getSize());
        m_port = port;
        std::memcpy(
            m_pixels, other.m_pixels, static_cast<std::size_t>(getRowBytes()) * std::max(getHeight(), 0));
    }
    return *this;
}

void CDisplayPixmap::setPort(CImagePort* port)
{
    if (port == m_port.get())
        return;
    leavePort();
    if (!port)
        return;
    makeBitmap(*port, getSize());
    m_port = port;
    port->attachPixmap(this);
}

void CDisplayPixmap::resizeStorage(CPoint size, int32_t)
{
    if (m_port)
        makeBitmap(*m_port.get(), size);
}

void CDisplayPixmap::leavePort()
{
    if (isOnPort())
        m_port->attachPixmap(nullptr);
    m_port = nullptr;
    m_bitmap.reset();
    m_pixels = nullptr;
}

void CDisplayPixmap::makeBitmap(CImagePort& port, CPoint size)
{
    constexpr LONG k72DotsPerInch = 2835;
    struct
    {
        BITMAPINFOHEADER header;
        // Numbers of colours in the port's palette.
        WORD colors[256];
    } description {};
    description.header.biSize = sizeof description.header;
    description.header.biWidth = std::max(size.x, 1);
    // A negative height puts the top row first. An empty pixmap still gets one pixel, as a DIB
    // section cannot have a side of zero.
    description.header.biHeight = -std::max(size.y, 1);
    description.header.biPlanes = 1;
    description.header.biBitCount = static_cast<WORD>(getDepth());
    description.header.biCompression = BI_RGB;
    description.header.biXPelsPerMeter = description.header.biYPelsPerMeter = k72DotsPerInch;
    std::iota(std::begin(description.colors), std::end(description.colors), WORD { 0 });

    void* pixels = nullptr;
    GdiHandle bitmap(CreateDIBSection(port.getDC(), reinterpret_cast<const BITMAPINFO*>(&description),
        port.getPixmapDepth() < 9 ? DIB_PAL_COLORS : DIB_RGB_COLORS, &pixels, nullptr, 0));
    // Throwing here leaves the previous bitmap and pixel pointer in place.
    OSThrowLastNull(bitmap.get());
    // The old bitmap can only go when it is selected into no port.
    if (isOnPort())
        SelectObject(port.getDC(), bitmap.get());
    m_bitmap = std::move(bitmap);
    m_pixels = static_cast<uint8_t*>(pixels);
}

}
