#include "framework/panes/zoom/zoom_tracker.h"

#include "framework/core/values/rect_math.h"
#include "framework/drawing/system_port.h"
#include "framework/views/view.h"

namespace Zalmo {

namespace {

// Diagonal stripes that go one pixel farther with each phase.
Pattern stripesAt(int32_t phase)
{
    constexpr uint64_t kStripes = 0x87C3E1F0783C1E0F;
    const uint64_t rows = std::rotl(kStripes, 8 * phase);
    return { static_cast<uint32_t>(rows >> 32), static_cast<uint32_t>(rows) };
}

}

bool CZoomTracker::begin()
{
    const CPoint press(m_down.position);
    m_rect = { press.x, press.y, press.x, press.y };
    m_isShown = true;
    return true;
}

// Both points lie inside.
bool CZoomTracker::move(bool, bool)
{
    const auto [left, right] = std::minmax(m_down.position.x, m_latest.position.x);
    const auto [top, bottom] = std::minmax(m_down.position.y, m_latest.position.y);
    const CRect rect { truncateToInt32(left), truncateToInt32(top), truncateToInt32(right + 1),
        truncateToInt32(bottom + 1) };
    const CRect before = std::exchange(m_rect, rect);
    if (rect != before)
        redraw(unionRects(before, rect));
    return getView();
}

bool CZoomTracker::tick(CTime now)
{
    constexpr double kSeconds = 0.05;
    constexpr int32_t kPhases = 8;
    if (now.since(m_lastStep) < kSeconds)
        return true;
    m_lastStep = now;
    m_phase = (m_phase + 1) % kPhases;
    redraw(m_rect);
    return getView();
}

void CZoomTracker::end(bool)
{
    m_isShown = false;
    redraw(m_rect);
}

void CZoomTracker::pointsShifted(double dx, double dy)
{
    m_rect = movedRect(m_rect, truncateToInt32(dx), truncateToInt32(dy));
}

void CZoomTracker::redraw(const CRect& area)
{
    if (!isEmptyRect(area))
        getView()->redrawRegion(CRegion(area), Paint::Now);
}

void CZoomTracker::drawTree(const CPaintRecord& record)
{
    CTracker::drawTree(record);
    if (m_isShown && !isEmptyRect(m_rect))
        record.port.fillFrame(m_rect, { 1, 1, 1, 1 }, CBrush(stripesAt(m_phase)));
}

}
