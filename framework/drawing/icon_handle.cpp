/*
 * Loads, measures and destroys a system icon; the size is worked out at the first request and then
 * kept.
 */
#include "framework/drawing/icon_handle.h"

#include "framework/core/errors/exception.h"
#include "framework/core/process/environment.h"
#include "framework/platform/system_bitmap.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/cursor.h"

namespace Zalmo {

namespace {

CPoint measure(HICON icon)
{
    ICONINFO description {};
    if (!icon || !GetIconInfo(icon, &description))
        return {};
    // GetIconInfo makes new bitmaps that the caller must delete, so both handles take them before
    // either return below.
    const GdiHandle color(description.hbmColor);
    const GdiHandle mask(description.hbmMask);
    if (color) {
        const SIZE size = getBitmapSize(description.hbmColor);
        return { size.cx, size.cy };
    }
    // Without colours the mask has two halves, one below the other: what stays and what is inverted.
    const SIZE size = getBitmapSize(description.hbmMask);
    // A mask of 32 by 64 belongs to an icon of 32 by 32.
    return { size.cx, size.cy / 2 };
}

}

CIconHandle::CIconHandle(uint16_t resourceId, int32_t width, int32_t height)
{
    // Windows accepts a resource number in place of a name when it is passed as a small pointer
    // value.
    const auto* name = reinterpret_cast<const WCHAR*>(UINT_PTR { resourceId });
    m_icon.reset(static_cast<HICON>(
        LoadImageW(getInstanceHandle(), name, IMAGE_ICON, width, height, LR_DEFAULTCOLOR)));
    OSThrowLastNull(m_icon.get());
}

void CIconHandle::Deleter::operator()(HICON icon) const
{
    DestroyIcon(icon);
}

CPoint CIconHandle::getSize() const
{
    // A null icon measures as zero by zero, and that is remembered too.
    if (!m_size)
        m_size = measure(m_icon.get());
    return *m_size;
}

}
