#pragma once

#include "framework/pixmaps/pix_buffer.h"

namespace Zalmo {

class CBasicPixmap;
class CPixmap;

// Between planes of 8 bits (grey; grey, alpha; red, green, blue; red, green, blue, alpha) and the pixels that
// the system draws: 32 bits in one plane, in the order blue, green, red, alpha. Where the system blends, the
// colours are multiplied by their alpha before.

// For drawing at once. The source comes first here. What lies outside one of the pixmaps is left out, and
// pixmaps of other kinds are left as they are.

// For a palette from white to black.
void convertGrayToInverted8(
    CBasicPixmap& source, CBasicPixmap& destination, const CRect& sourceRect, const CRect& destinationRect);
void convertGrayAlphaToBGRA32(
    CBasicPixmap& source, CBasicPixmap& destination, const CRect& sourceRect, const CRect& destinationRect);
// Keeps the fourth byte.
void convertRGBToBGRX32(
    CBasicPixmap& source, CBasicPixmap& destination, const CRect& sourceRect, const CRect& destinationRect);
void convertRGBAToPremultipliedBGRA32(
    CBasicPixmap& source, CBasicPixmap& destination, const CRect& sourceRect, const CRect& destinationRect);
// Plane 0 of the mask becomes the alpha of the colours that are there.
void premultiplyByMask32(
    CBasicPixmap& mask, CBasicPixmap& pixmap, const CRect& maskRect, const CRect& pixmapRect);

// For pixmaps of all kinds. The destination comes first, and colours are not multiplied. Without alpha, or
// where it is not wanted, the fourth byte is 255 in BGRA and 0 in BGRX.
void convertPixmapRectToBGRA32(
    CPixmap& destination, CPixmap& source, const CRect& destinationRect, const CRect& sourceRect);
void convertPixmapToBGRA32(CPixmap& destination, CPixmap& source);
void convertPixmapRectToBGRX32(
    CPixmap& destination, CPixmap& source, const CRect& destinationRect, const CRect& sourceRect);
void convertPixmapToBGRX32(CPixmap& destination, CPixmap& source);

void reverseByteOrderRect(CPixmap& pixmap, const CRect& rect);
void reverseByteOrder(CPixmap& pixmap);

// Back to planes, as kernels: the destination's last plane is the alpha. With `Multiply` colours are
// multiplied by it.
enum class Alpha : uint8_t { Multiply, Keep };
void premultiplyGrayAlpha8(const CPixBuffer& view);
void joinInvertedGrayAlpha8(
    const CPixBuffer& destination, const CPixBuffer& gray, const CPixBuffer& alpha, Alpha);
void joinBGRX32Alpha8(
    const CPixBuffer& destination, const CPixBuffer& pixels, const CPixBuffer& alpha, Alpha);

}
