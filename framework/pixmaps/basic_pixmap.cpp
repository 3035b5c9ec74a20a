#include "framework/pixmaps/basic_pixmap.h"

#include "framework/core/errors/exception.h"
#include "standins/windows/errors.h"
#include <limits>

namespace Zalmo {

namespace {

// Places in a pixmap are counted with 32 bits.
int32_t addressable(int64_t byteCount)
{
    if (byteCount > std::numeric_limits<int32_t>::max())
        throw CSystemError(ERROR_OUTOFMEMORY);
    return static_cast<int32_t>(byteCount);
}

}

CBasicPixmap::CBasicPixmap(int32_t depth, int32_t planeCount, int32_t rowAlignment)
    : CPixmap(depth, planeCount)
    , m_rowAlignment(std::max(rowAlignment, 1))
{
}

void CBasicPixmap::setSize(CPoint size)
{
    if (size == getSize())
        return;
    const int64_t rowLength = (int64_t { getDepth() } * std::max(size.x, 0) + 7) / 8;
    const int32_t rowBytes = addressable((rowLength + m_rowAlignment - 1) / m_rowAlignment * m_rowAlignment);
    const int32_t planeBytes = addressable(int64_t { rowBytes } * std::max(size.y, 0));
    resizeStorage(size, addressable(int64_t { planeBytes } * std::max(getPlaneCount(), 0)));

    m_size = size;
    m_tileSize = { std::max(size.x, 1), std::max(size.y, 1) };
    m_rowBytes = rowBytes;
}

CPixBuffer CBasicPixmap::lock(const CRect& rect, PlaneRange planes)
{
    const CRect covered = intersectRects(rect, getBounds());
    planes = planes.within(getPlaneCount());
    if (isEmptyRect(covered) || planes.count == 0 || !getBaseAddress())
        return {};

    CPixBuffer view(getBounds(), planes, getDepth(), getRowBytes());
    for (int32_t i = 0; i < planes.count; ++i)
        view.setPlane(i, lockTile({ 0, 0, planes.first + i }));
    view.moveTo(covered);
    return view;
}

CPixBuffer CBasicPixmap::lock(int32_t x, int32_t y, int32_t width, int32_t height, PlaneRange planes)
{
    const CRect bounds = getBounds();
    CRect rect = rectAt({ bounds.left + x, bounds.top + y }, { width, height });
    if (width < 1)
        rect.right = bounds.right;
    if (height < 1)
        rect.bottom = bounds.bottom;
    return lock(rect, planes);
}

uint8_t* CBasicPixmap::lockTile(const Tile& tile)
{
    uint8_t* base = getBaseAddress();
    return base ? base + planeSize() * tile.plane : nullptr;
}

}
