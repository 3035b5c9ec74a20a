/*
 * Keeps a panel's size within its limits and ties the life of its last pane to the record.
 */
#include "framework/panes/docks/tab_record.h"

#include "framework/panes/docks/tab_pane.h"

namespace Zalmo {

CPoint SizeLimits::clamp(CPoint wanted) const
{
    // The minimum wins over a smaller maximum: wanted 90 with minimum 100 and maximum 80 gives
    // 100.
    return { std::max(std::min(wanted.x, maximum.x), minimum.x),
        std::max(std::min(wanted.y, maximum.y), minimum.y) };
}

CTabRecord::~CTabRecord()
{
    // The pane's dispose calls attachPane on this record, which by now reaches the base version,
    // not an override.
    delete m_pane.get();
}

CTabPane* CTabRecord::getPane() const
{
    return m_pane.get();
}

void CTabRecord::attachPane(CTabPane* pane)
{
    m_pane = pane;
}

}
