#pragma once

#include "framework/drawing/display_pixmap.h"

namespace Zalmo {

// An offscreen image: a port with a pixmap of its own.
class CImage : public CImagePort
{
public:
    CImage(ImagePalette palette, int32_t depth, int32_t width, int32_t height)
        : CImagePort(palette, depth)
        , m_pixmap(*this, width, height)
    {
    }

private:
    CDisplayPixmap m_pixmap;
};

}
