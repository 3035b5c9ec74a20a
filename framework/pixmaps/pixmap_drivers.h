#pragma once

#include "framework/pixmaps/pix_buffer.h"

namespace Zalmo {

class CPixmap;

// The elementary kernels on whole pixmaps of any kind, with samples of 8, 16 or 32 bits; others are left as
// they are. Destination and source have the same depth, and their rectangles the same size.

void copyPixmapRect(CPixmap& destination, CPixmap& source, const CRect& destinationRect,
    const CRect& sourceRect, PlaneRange destinationPlanes = {}, PlaneRange sourcePlanes = {});
void copyPixmap(
    CPixmap& destination, CPixmap& source, PlaneRange destinationPlanes = {}, PlaneRange sourcePlanes = {});

// One value for each plane of the range; null stands for zeros.
void fillPixmapRect(CPixmap& pixmap, const CRect& rect, const uint32_t* values, PlaneRange planes = {});
void fillPixmap(CPixmap& pixmap, const uint32_t* values, PlaneRange planes = {});

void invertPixmapRect(CPixmap& pixmap, const CRect& rect, PlaneRange planes = {});
void invertPixmap(CPixmap& pixmap);

void swapPixmapRects(CPixmap& left, CPixmap& right, const CRect& leftRect, const CRect& rightRect,
    PlaneRange leftPlanes = {}, PlaneRange rightPlanes = {});
void swapPixmaps(CPixmap& left, CPixmap& right);

}
