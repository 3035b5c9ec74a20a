/*
 * Lets a port draw into a pixmap through a memory device context. The constructor creates the
 * context and, if asked, a palette; attachPixmap then selects the bitmap and sets origin and clip
 * to suit it, and resizePixmap goes through it again for the new pixels. The context's first
 * bitmap and palette are kept so that the destructor can select them back.
 */
#include "framework/drawing/image_port.h"

#include "framework/core/errors/exception.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/display_pixmap.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "standins/windows/device_context.h"
#include "standins/windows/region_handles.h"

namespace Zalmo {

namespace {

GdiHandle makePalette(ImagePalette kind, int32_t depth)
{
    struct
    {
        WORD version;
        WORD count;
        PALETTEENTRY entries[256];
    } description { 0x300, static_cast<WORD>(1 << std::min(depth, 8)), {} };
    if (kind == ImagePalette::InvertedGray) {
        const int32_t last = description.count - 1;
        for (int32_t i = 0; i <= last; ++i) {
            // Goes from white at 0 to black at the last entry, and half of last rounds the
            // division. At depth 4 last is 15, so entry 1 is 255 - 262 / 15 = 238.
            const BYTE gray = static_cast<BYTE>(255 - (i * 255 + last / 2) / last);
            description.entries[i] = { gray, gray, gray, 0 };
        }
    }
    GdiHandle palette(CreatePalette(reinterpret_cast<const LOGPALETTE*>(&description)));
    OSThrowLastNull(palette.get());
    return palette;
}

}

CImagePort::CImagePort(ImagePalette palette, int32_t depth)
    : m_context(ZalmoSDKWrapper::instance().CreateCompatibleDC(nullptr))
    , m_initialBitmap(GetCurrentObject(m_context.get(), OBJ_BITMAP))
    , m_initialPalette(GetCurrentObject(m_context.get(), OBJ_PAL))
    , m_depth(depth)
{
    OSThrowNull(m_context.get());
    if (palette == ImagePalette::None)
        return;
    m_palette = makePalette(palette, depth);
    SelectPalette(m_context.get(), m_palette.get(), FALSE);
    RealizePalette(m_context.get());
}

CImagePort::~CImagePort()
{
    // m_palette is destroyed after this body but before m_context, so it must be out of the
    // context by then.
    SelectObject(m_context.get(), m_initialBitmap);
    SelectPalette(m_context.get(), m_initialPalette, FALSE);
}

void CImagePort::ContextDeleter::operator()(HDC context) const
{
    DeleteDC(context);
}

CRect CImagePort::getBounds()
{
    const CRect bounds = getPixmapBounds();
    return movedRect(bounds, -bounds.left, -bounds.top);
}

void CImagePort::setOrigin(CPoint origin)
{
    CSystemPort::setOrigin(origin);
    if (m_pixmap)
        m_pixmap->setOrigin(origin);
}

void CImagePort::setClip(const CRegion& clip)
{
    const CPoint origin = getOrigin();
    CRegion local = clip;
    // The context counts from the pixmap's top left pixel: with the origin at (10, 20), a left
    // edge of 10 becomes 0.
    local.offset(-origin.x, -origin.y);
    const GdiHandle region(local.toHRGN(getDeviceScale()));
    // Windows copies the region, so the handle may delete its own on return.
    SelectClipRgn(m_context.get(), region.get());
}

CRect CImagePort::getPixmapBounds() const
{
    return m_pixmap ? m_pixmap->getBounds() : CRect();
}

void CImagePort::resizePixmap(const CRect& bounds)
{
    if (!m_pixmap)
        return;
    m_pixmap->setBounds(bounds);
    attachPixmap(m_pixmap);
}

void CImagePort::attachPixmap(CDisplayPixmap* pixmap)
{
    m_pixmap = pixmap;
    SelectObject(m_context.get(), pixmap ? pixmap->getBitmap() : m_initialBitmap);
    // Reads the bounds through m_pixmap, which therefore has to be set first.
    setOrigin(originOf(getPixmapBounds()));
    resetClip();
}

}
