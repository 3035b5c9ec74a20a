#pragma once

#include "framework/core/values/point.h"
#include "standins/windows/types.h"
#include <cstdint>
#include <memory>
#include <type_traits>

namespace Zalmo {

class CPictureImage;
class CPixmap;
class CStr;

// What the mouse can look like.
class CCursor
{
public:
    virtual ~CCursor() = default;
    // Shows it from now on.
    virtual void set() = 0;
    // An animated cursor starts afresh.
    virtual void reset() { }
};

// Made of pixmaps, one for each resolution of the screen. The hot spot is a place in the standard one; the
// other one has twice as many pixels along each side, or is null. An empty cursor leaves the one that is
// shown.
class CCustomCursor : public CCursor
{
public:
    CCustomCursor() = default;
    CCustomCursor(CPixmap& standard, CPixmap* high, CPoint hotSpot) { setPixmaps(standard, high, hotSpot); }

    void setPixmaps(CPixmap& standard, CPixmap* high, CPoint hotSpot);
    void set() override;

private:
    struct Deleter
    {
        void operator()(HCURSOR cursor) const;
    };
    using Handle = std::unique_ptr<std::remove_pointer_t<HCURSOR>, Deleter>;

    static Handle build(CPixmap& pixmap, CPoint hotSpot);

    Handle m_standard;
    Handle m_high;
};

// Made of an image; without a standard pixmap the cursor is empty.
class CIconCursor : public CCustomCursor
{
public:
    // The same at every resolution.
    CIconCursor(const CPictureImage& image, CPoint hotSpot);
    explicit CIconCursor(uint16_t resourceId);
    // Points from (8, 8).
    explicit CIconCursor(const CStr& resourceName);

    // The framework's own cursors have the numbers from 26000 to 26072. Each is made when it is first asked
    // for, and stays until the plug-in is unloaded.
    static CIconCursor& standardCursor(uint16_t id);
    static CIconCursor& defaultCursor() { return standardCursor(26000); }
    static CIconCursor& textCursor() { return standardCursor(26002); }
    static CIconCursor& crosshairCursor() { return standardCursor(26004); }
    static CIconCursor& openHandCursor() { return standardCursor(26005); }
    static CIconCursor& closedHandCursor() { return standardCursor(26006); }
    static CIconCursor& zoomInCursor() { return standardCursor(26008); }
    static CIconCursor& zoomOutCursor() { return standardCursor(26009); }
    static CIconCursor& zoomCursor() { return standardCursor(26010); }
    static CIconCursor& trackingCursor() { return standardCursor(26046); }
    // Over a text whose value changes when it is dragged.
    static CIconCursor& scrubCursor() { return standardCursor(26066); }
    // Over the corner by which a window is sized.
    static CIconCursor& diagonalResizeCursor() { return standardCursor(26019); }
    // Over borders that can be moved sideways, or up and down.
    static CIconCursor& columnResizeCursor() { return standardCursor(26021); }
    static CIconCursor& rowResizeCursor() { return standardCursor(26022); }
    // Over a border where one side gains what the other loses.
    static CIconCursor& bothSidesResizeCursor() { return standardCursor(26024); }

private:
    void setBothPixmaps(const CPictureImage& image, CPoint hotSpot);
};

// Turns a little each time that it is set.
class CWaitCursor : public CCursor
{
public:
    static CWaitCursor& shared();

    void set() override { showFrame((m_frame + 1) % kFrameCount); }
    void reset() override { showFrame(0); }

private:
    static constexpr uint16_t kFrameCount = 8;

    void showFrame(uint16_t frame);

    uint16_t m_frame = kFrameCount - 1;
};

}
