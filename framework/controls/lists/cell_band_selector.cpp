/*
 * Follows the mouse with a rectangle and turns it into a selection at each step. begin keeps the
 * mask found and the mask to build on, move updates the band and selects again, and end removes
 * the band and reports the result. The band is held in content coordinates and converted to the
 * view's whenever it is drawn or compared with cells.
 */
#include "framework/controls/lists/cell_band_selector.h"

#include "framework/controls/lists/cell_sheet.h"
#include "framework/core/messages/message.h"

namespace Zalmo {

CCellBandSelector::CCellBandSelector(CCellSheet& sheet)
    : CTracker(sheet, 0)
    , m_sheet(sheet)
{
}

CDoubleRect CCellBandSelector::bandTo(CDoublePoint point) const
{
    // The added 1 keeps the band from being empty: a press at 10 without movement spans 10 to 11,
    // and a drag from 10 to 4 spans 4 to 11.
    return { std::min(m_press.x, point.x), std::min(m_press.y, point.y), std::max(m_press.x, point.x) + 1,
        std::max(m_press.y, point.y) + 1 };
}

CRect CCellBandSelector::bandInView() const
{
    return m_sheet.contentToLocal(m_band).truncateToRect();
}

void CCellBandSelector::setBand(const CDoubleRect& band)
{
    // The old place has to be taken before m_band changes, or the old frame would stay on the
    // screen.
    CRegion region(bandInView());
    m_band = band;
    CRegion::unite(region, CRegion(bandInView()), region);
    m_sheet.redrawRegion(region, Paint::Now);
}

bool CCellBandSelector::selectCells()
{
    // Starts from the base each time, so cells that the band has left drop out again.
    m_mask = m_baseMask;
    if (const std::optional<CellSpan> range = m_sheet.getCellsInRect(bandInView()))
        for (int32_t row = range->first.y; row <= range->last.y; ++row)
            for (int32_t column = range->first.x; column <= range->last.x; ++column) {
                const auto index = static_cast<std::size_t>(m_sheet.indexOfCell({ column, row }));
                // The last row of a grid can have places without a cell, whose index lies past the
                // mask.
                if (index < m_mask.size())
                    m_mask[index] = 1;
            }
    m_sheet.setSelectionMask(m_mask, CValueMessage::kTracked, Paint::Now);
    return getView();
}

bool CCellBandSelector::begin()
{
    m_startMask = m_sheet.getSelectionMask();
    const bool adds =
        m_down.modifiers.has(CKeyModifiers::kCommand) || m_down.modifiers.has(CKeyModifiers::kShift);
    m_baseMask = adds ? m_startMask : CellMask(m_startMask.size());
    m_press = m_sheet.localToContent(m_down.position);
    m_band = bandTo(m_press);
    m_sheet.notifySelection(CValueMessage::kTrackingBegan);
    // The notification may have ended the sheet, so the view is checked before the sheet is used
    // again.
    return getView() && selectCells();
}

bool CCellBandSelector::move(bool, bool)
{
    const CDoubleRect band = bandTo(m_sheet.localToContent(m_latest.position));
    if (band != m_band)
        setBand(band);
    return selectCells();
}

void CCellBandSelector::end(bool)
{
    setBand({});
    m_sheet.notifySelection(CValueMessage::kTrackingEnded);
    // Only a selection that differs from the one at the start counts as changed.
    if (getView() && m_mask != m_startMask)
        m_sheet.notifySelection(CValueMessage::kChanged);
}

void CCellBandSelector::drawTree(const CPaintRecord& record)
{
    CTracker::drawTree(record);
    // No longer than what is drawn needs: the system's coordinates have an end.
    CRect near = record.getBounds();
    // Edges made by the cut lie 32 outside the record and do not show: for a record from 0 to 200,
    // a band from -5000 to 100 becomes -32 to 100.
    near = { near.left - 32, near.top - 32, near.right + 32, near.bottom + 32 };
    const CRect band = intersectRects(bandInView(), near);
    if (!isEmptyRect(band))
        m_sheet.drawBandFrame(record.port, band);
}

}
