#pragma once

#include "framework/pixmaps/memory_pixmap.h"
#include "framework/pixmaps/pix_accessor.h"
#include <optional>

namespace Zalmo {

// One view of any rectangle of a pixmap, also of one that leaves it. It shows the pixmap's own memory when a
// single tile holds it all, else a copy, which is written back after a change.
class CPixWindow
{
public:
    // What is seen outside the pixmap.
    enum class Outside : uint8_t { Undefined, Values, NearestPixel };
    enum class AlwaysCopy : bool { No, Yes };

    // One value for each plane; null stands for zeros.
    CPixWindow(CPixmap& pixmap, const CRect& rect, PlaneRange planes = {}, Outside outside = Outside::Values,
        const uint32_t* values = nullptr, AlwaysCopy alwaysCopy = AlwaysCopy::No);
    CPixWindow(const CPixWindow&) = delete;
    CPixWindow& operator=(const CPixWindow&) = delete;
    // Writes back what was not flushed, but cannot tell of a failure.
    ~CPixWindow();

    // Whether it shows a copy also where the pixmap's own memory would do. Then the pixmap keeps its old
    // pixels until the new ones are flushed. The view is another one afterwards.
    void setAlwaysCopy(AlwaysCopy alwaysCopy);

    const CPixBuffer& getView() const { return m_view; }
    // After something was written through the view.
    void markDirty();
    void flush();

private:
    void showPixmap();
    void showCopy(const CRect& rect);
    void fillOutside(Outside outside, const uint32_t* values);

    CPixmap& m_pixmap;
    CPixAccessor m_inside;
    std::optional<CMemoryPixmap> m_copy;
    CPixBuffer m_view;
    bool m_isCopyDirty = false;
};

}
