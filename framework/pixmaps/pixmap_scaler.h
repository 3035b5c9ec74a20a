#pragma once

#include "framework/pixmaps/pix_process.h"
#include "framework/pixmaps/pixmap.h"
#include "framework/pixmaps/resample_weights.h"

namespace Zalmo {

// Scales a rectangle of one pixmap into one of another: an axis that gets shorter is averaged, one that gets
// longer is interpolated. Samples have 8 or 16 bits, or are floats of 32 bits; both pixmaps have the same.
// The work is cut into pieces so that each reads and writes about 128 x 128 pixels.
class CPixmapScaler : public CPixProcess
{
public:
    // A rectangle that leaves its pixmap leaves nothing to do.
    CPixmapScaler(CPixmap& destination, CPixmap& source, const CRect& destinationRect,
        const CRect& sourceRect, PlaneRange destinationPlanes = {}, PlaneRange sourcePlanes = {});

    // What a piece of the destination is made of.
    CRect sourceRectFor(const CRect& piece) const;

protected:
    void processCell(int32_t column, int32_t row, uint32_t step) override;

private:
    void scale(const CRect& piece) const;

    CPixmap& m_destination;
    CPixmap& m_source;
    PlaneRange m_destinationPlanes;
    PlaneRange m_sourcePlanes;
    ResampleTable m_x;
    ResampleTable m_y;
    // How many pieces a whole cell has along each axis.
    int32_t m_piecesAcross = 1;
    int32_t m_piecesDown = 1;
};

void scalePixmapRect(CPixmap& destination, CPixmap& source, const CRect& destinationRect,
    const CRect& sourceRect, PlaneRange destinationPlanes = {}, PlaneRange sourcePlanes = {});
void scalePixmap(
    CPixmap& destination, CPixmap& source, PlaneRange destinationPlanes = {}, PlaneRange sourcePlanes = {});

}
