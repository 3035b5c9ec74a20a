#pragma once

#include "framework/core/alive_guard.h"
#include "framework/drawing/image_port.h"
#include "framework/pixmaps/basic_pixmap.h"
#include "framework/platform/gdi_handle.h"

namespace Zalmo {

// A pixmap in a bitmap of the system: what is drawn on its port lands in its pixels. Without a port it has
// none.
class CDisplayPixmap : public CBasicPixmap
{
public:
    CDisplayPixmap(int32_t depth, int32_t width, int32_t height);
    CDisplayPixmap(CImagePort& port, int32_t width, int32_t height);
    // A copy has pixels of its own. They fit the port, which goes on drawing on the original.
    CDisplayPixmap(const CDisplayPixmap& other);
    CDisplayPixmap& operator=(const CDisplayPixmap& other);
    ~CDisplayPixmap() override { leavePort(); }

    // The port draws on it from now on. Null takes it off its port, and its pixels away.
    void setPort(CImagePort* port);
    HBITMAP getBitmap() const { return m_bitmap.get(); }
    uint8_t* getBaseAddress() override { return m_pixels; }

protected:
    void resizeStorage(CPoint size, int32_t byteCount) override;

private:
    bool isOnPort() const { return m_port && m_port->getPixmap() == this; }
    void leavePort();
    void makeBitmap(CImagePort& port, CPoint size);

    AliveGuard<CImagePort> m_port;
    GdiHandle m_bitmap;
    uint8_t* m_pixels = nullptr;
};

}
