#pragma once

#include "framework/core/alive_guard.h"
#include "framework/drawing/system_port.h"
#include "framework/platform/gdi_handle.h"
#include <memory>

namespace Zalmo {

class CDisplayPixmap;

// What the numbers in a pixmap of 8 bits stand for.
enum class ImagePalette : uint32_t { None, Black, InvertedGray };

// A port that draws into a pixmap, where kernels can read what was drawn. The top left pixel is at the port's
// origin, and each logical unit is a pixel, whatever the scale of the interface, until the context gets
// another transform. Without a pixmap nothing is drawn.
class CImagePort : public CSystemPort, public Guarded
{
public:
    // Its pixmaps have that depth.
    CImagePort(ImagePalette palette, int32_t depth);
    ~CImagePort() override;

    HDC getDC() override { return m_context.get(); }
    CRect getBounds() override;
    CRect getDrawingBounds() override { return getPixmapBounds(); }
    void setOrigin(CPoint origin) override;
    void setClip(const CRegion& clip) override;

    int32_t getPixmapDepth() const { return m_depth; }
    CDisplayPixmap* getPixmap() const { return m_pixmap; }
    CRect getPixmapBounds() const;
    // The pixels are new ones.
    void resizePixmap(const CRect& bounds);
    // For CDisplayPixmap::setPort, which has made the pixels. Null takes the pixmap off.
    void attachPixmap(CDisplayPixmap* pixmap);

private:
    struct ContextDeleter
    {
        void operator()(HDC context) const;
    };

    std::unique_ptr<std::remove_pointer_t<HDC>, ContextDeleter> m_context;
    HGDIOBJ m_initialBitmap;
    HGDIOBJ m_initialPalette;
    GdiHandle m_palette;
    int32_t m_depth;
    CDisplayPixmap* m_pixmap = nullptr;
};

}
