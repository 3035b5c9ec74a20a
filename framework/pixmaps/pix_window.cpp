/*
 * Gives one contiguous view of a rectangle, either straight into a tile or into a memory copy that
 * is loaded first and written back by flush. The constructor chooses between the two and then
 * fills what lies outside the pixmap. Only the part inside is ever copied back, so those filled
 * margins stay in the copy. Changes must be announced with markDirty, or a copy is dropped without
 * being written.
 */
#include "framework/pixmaps/pix_window.h"

#include "framework/pixmaps/pixmap_drivers.h"
#include "framework/pixmaps/sample_kernels.h"
#include <utility>

namespace Zalmo {

CPixWindow::CPixWindow(CPixmap& pixmap, const CRect& rect, PlaneRange planes, Outside outside,
    const uint32_t* values, AlwaysCopy alwaysCopy)
    : m_pixmap(pixmap)
    , m_inside(pixmap, rect, planes)
{
    // The accessor's area is the part inside the pixmap, so a difference means that the rectangle
    // leaves it.
    const bool isInside = m_inside.getArea() == rect;
    if (isInside && m_inside.isSingleCell() && alwaysCopy == AlwaysCopy::No)
        showPixmap();
    else
        showCopy(rect);
    if (!isInside)
        fillOutside(outside, values);
}

CPixWindow::~CPixWindow()
{
    try {
        // An exception that left the destructor would end the program.
        flush();
    } catch (...) {
        // The pixmap keeps its old pixels there.
    }
}

void CPixWindow::setAlwaysCopy(AlwaysCopy alwaysCopy)
{
    const CRect area = m_inside.getArea();
    // Several tiles, or a copy with margins, cannot be shown from the pixmap's own memory, so the
    // request has no effect then.
    const bool needsCopy = !m_inside.isSingleCell() || (m_copy && m_copy->getBounds() != area);
    if (needsCopy || m_copy.has_value() == (alwaysCopy == AlwaysCopy::Yes))
        return;
    if (!m_copy)
        return showCopy(area);
    // Must come before the copy is dropped, as it holds the only new pixels.
    flush();
    m_copy.reset();
    showPixmap();
}

void CPixWindow::showPixmap()
{
    if (m_inside.next())
        m_view = m_inside.getView();
}

void CPixWindow::showCopy(const CRect& rect)
{
    const CRect area = m_inside.getArea();
    m_copy.emplace(rect, m_pixmap.getDepth(), m_inside.getPlanes().count);
    m_view = m_copy->lock();
    copyPixmapRect(*m_copy, m_pixmap, area, area, {}, m_inside.getPlanes());
    m_inside.leaveCell();
}

void CPixWindow::markDirty()
{
    // Without a copy the pixels are already in place, and only the tile needs to be marked.
    m_isCopyDirty = m_copy.has_value();
    m_inside.markDirty();
}

void CPixWindow::flush()
{
    // Clears the mark as it is read, so a second flush without new changes copies nothing.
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
        // Without any pixel inside there is no edge to extend, so the values also serve for
        // NearestPixel.
        if (isEmptyRect(area))
            fillBuffer<Sample>(m_view, values);
        else if (outside == Outside::Values)
            fillMargins<Sample>(m_view, area, values);
        else
            extendEdges<Sample>(m_view, area);
    });
}

}
