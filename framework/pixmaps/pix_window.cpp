#include "framework/pixmaps/pix_window.h"

#include "framework/pixmaps/pixmap_drivers.h"
#include "framework/pixmaps/sample_kernels.h"
#include <utility>

namespace Zalmo {

CPixWindow::CPixWindow(
    CPixmap& pixmap, const CRect& rect, PlaneRange planes, Outside outside, const uint32_t* values)
    : m_pixmap(pixmap)
    , m_inside(pixmap, rect, planes)
{
    const CRect area = m_inside.getArea();
    if (area == rect && m_inside.isSingleCell()) {
        if (m_inside.next())
            m_view = m_inside.getView();
        return;
    }

    m_copy.emplace(rect, pixmap.getDepth(), m_inside.getPlanes().count);
    m_view = m_copy->lock();
    copyPixmapRect(*m_copy, pixmap, area, area, {}, m_inside.getPlanes());
    if (area != rect)
        fillOutside(outside, values);
}

CPixWindow::~CPixWindow()
{
    try {
        flush();
    } catch (...) {
        // The pixmap keeps its old pixels there.
    }
}

void CPixWindow::markDirty()
{
    m_isCopyDirty = m_copy.has_value();
    m_inside.markDirty();
}

void CPixWindow::flush()
{
    if (!std::exchange(m_isCopyDirty, false))
        return;
    const CRect area = m_inside.getArea();
    copyPixmapRect(m_pixmap, *m_copy, area, area, m_inside.getPlanes());
}

void CPixWindow::fillOutside(Outside outside, const uint32_t* values)
{
    if (outside == Outside::Undefined)
        return;
    withSampleType(m_pixmap.getDepth(), [&](auto sample) {
        using Sample = decltype(sample);
        const CRect area = m_inside.getArea();
        if (isEmptyRect(area))
            fillBuffer<Sample>(m_view, values);
        else if (outside == Outside::Values)
            fillMargins<Sample>(m_view, area, values);
        else
            extendEdges<Sample>(m_view, area);
    });
}

}
