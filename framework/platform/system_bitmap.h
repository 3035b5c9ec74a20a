#pragma once

#include "framework/platform/gdi_handle.h"

namespace Zalmo {

// 0 x 0 for no bitmap.
SIZE getBitmapSize(HBITMAP bitmap);
// Null for null; the caller deletes the copy.
HBITMAP copyBitmap(HBITMAP bitmap);

// A bitmap of the system that belongs to this object; a copy has a bitmap of its own.
class CSystemBitmap
{
public:
    CSystemBitmap() = default;
    // From the plug-in's resources.
    explicit CSystemBitmap(WORD resourceId);
    CSystemBitmap(const CSystemBitmap& other)
        : m_bitmap(copyBitmap(other.handle()))
    {
    }
    CSystemBitmap(CSystemBitmap&&) noexcept = default;
    CSystemBitmap& operator=(CSystemBitmap other) noexcept
    {
        m_bitmap = std::move(other.m_bitmap);
        return *this;
    }

    HBITMAP handle() const { return m_bitmap.get(); }
    explicit operator bool() const { return bool(m_bitmap); }
    SIZE size() const { return getBitmapSize(handle()); }
    void reset() { m_bitmap.reset(); }

    // The same bitmap, not one with the same picture.
    friend bool operator==(const CSystemBitmap& left, const CSystemBitmap& right)
    {
        return left.m_bitmap == right.m_bitmap;
    }

private:
    GdiHandle m_bitmap;
};

}
