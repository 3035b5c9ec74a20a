/*
 * Applies sample kernels to whole pixmaps or parts of them. Each operation picks the sample type
 * from the depth, then lets the walker call the kernel on every contiguous piece. The versions for
 * whole pixmaps pass the bounds on to those for rectangles. Nothing is scaled: when two areas
 * differ in size the walker leaves one out and the call does nothing.
 */
#include "framework/pixmaps/pixmap_drivers.h"

#include "framework/pixmaps/pix_walker.h"
#include "framework/pixmaps/sample_kernels.h"

namespace Zalmo {

void copyPixmapRect(CPixmap& destination, CPixmap& source, const CRect& destinationRect,
    const CRect& sourceRect, PlaneRange destinationPlanes, PlaneRange sourcePlanes)
{
    // One sample type is chosen for both sides, so pixels of another depth would be misread.
    if (destination.getDepth() != source.getDepth())
        return;
    // The argument's value is not used; its type selects the kernel.
    withSampleType(destination.getDepth(), [&](auto sample) {
        // The destination must be the first part, because by default only that one is marked
        // dirty.
        walkPixmaps({ destination, destinationRect, destinationPlanes }, { source, sourceRect, sourcePlanes },
            copyRows<decltype(sample)>);
    });
}

void copyPixmap(CPixmap& destination, CPixmap& source, PlaneRange destinationPlanes, PlaneRange sourcePlanes)
{
    copyPixmapRect(
        destination, source, destination.getBounds(), source.getBounds(), destinationPlanes, sourcePlanes);
}

void fillPixmapRect(CPixmap& pixmap, const CRect& rect, const uint32_t* values, PlaneRange planes)
{
    withSampleType(pixmap.getDepth(), [&](auto sample) {
        // Every piece starts again at the first value, as the values belong to planes and not to
        // places.
        walkPixmap({ pixmap, rect, planes },
            [values](const CPixBuffer& view) { fillBuffer<decltype(sample)>(view, values); });
    });
}

void fillPixmap(CPixmap& pixmap, const uint32_t* values, PlaneRange planes)
{
    fillPixmapRect(pixmap, pixmap.getBounds(), values, planes);
}

void invertPixmapRect(CPixmap& pixmap, const CRect& rect, PlaneRange planes)
{
    withSampleType(pixmap.getDepth(), [&](auto sample) {
        walkPixmap(
            { pixmap, rect, planes }, [](const CPixBuffer& view) { invertBuffer<decltype(sample)>(view); });
    });
}

void invertPixmap(CPixmap& pixmap)
{
    invertPixmapRect(pixmap, pixmap.getBounds());
}

void swapPixmapRects(CPixmap& left, CPixmap& right, const CRect& leftRect, const CRect& rightRect,
    PlaneRange leftPlanes, PlaneRange rightPlanes)
{
    if (left.getDepth() != right.getDepth())
        return;
    withSampleType(left.getDepth(), [&](auto sample) {
        // Both sides are written, so both have to be marked.
        walkPixmaps({ left, leftRect, leftPlanes }, { right, rightRect, rightPlanes },
            swapBuffers<decltype(sample)>, Written::Both);
    });
}

void swapPixmaps(CPixmap& left, CPixmap& right)
{
    swapPixmapRects(left, right, left.getBounds(), right.getBounds());
}

}
