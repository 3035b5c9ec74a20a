#include "framework/controls/lists/cell_selection.h"

#include "framework/controls/lists/cell_layout.h"
#include <algorithm>
#include <utility>

namespace Zalmo {

CellSelection::Extent CellSelection::extentOf(const CellMask& mask)
{
    const auto first = std::find(mask.begin(), mask.end(), 1);
    if (first == mask.end())
        return {};
    const auto last = std::find(mask.rbegin(), mask.rend(), 1).base() - 1;
    return { static_cast<int32_t>(first - mask.begin()), static_cast<int32_t>(last - mask.begin()),
        static_cast<int32_t>(std::count(first, last + 1, 1)) };
}

bool CellSelection::isEnabled(int32_t index) const
{
    const auto place = static_cast<std::size_t>(index);
    return place >= disabled.size() || !disabled[place];
}

int32_t CellSelection::findEnabled(int32_t index, int32_t distance) const
{
    while (isCell(index) && !isEnabled(index))
        index += distance;
    return index;
}

void CellSelection::add(int32_t first, int32_t last)
{
    for (int32_t i = std::max(first, 0); i <= std::min(last, cellCount() - 1); ++i)
        if (isEnabled(i))
            mask[static_cast<std::size_t>(i)] = 1;
}

void CellSelection::selectRange(int32_t first, int32_t last)
{
    std::fill(mask.begin(), mask.end(), 0);
    add(first, last);
}

int32_t CellSelection::selectOnly(int32_t index)
{
    if (!isCell(index))
        return -1;
    selectRange(index, index);
    return anchor = index;
}

int32_t CellSelection::selectFirst()
{
    return selectOnly(findEnabled(0, 1));
}

int32_t CellSelection::selectLast()
{
    return selectOnly(findEnabled(cellCount() - 1, -1));
}

void CellSelection::flip(int32_t index)
{
    uint8_t& isSelected = mask[static_cast<std::size_t>(index)];
    isSelected = !isSelected;
    anchor = isSelected ? index : -1;
}

void CellSelection::click(int32_t index, Extend extend, Toggle toggle)
{
    if (!isCell(index) || !isEnabled(index))
        return;
    const Extent extent = extentOf(mask);
    if (extend == Extend::Yes && extent.count > 0) {
        if (toggle == Toggle::Yes && !isCell(anchor))
            return flip(index);
        if (toggle == Toggle::Yes)
            add(std::min(anchor, index), std::max(anchor, index));
        else if (index >= extent.first)
            selectRange(extent.first, index);
        else
            selectRange(index, extent.last);
        anchor = index;
        return;
    }
    if (extend == Extend::No && toggle == Toggle::Yes)
        return flip(index);
    selectOnly(index);
}

int32_t CellSelection::cellBeside(int32_t index, CellStep step, const CellLayout& layout) const
{
    const bool isForward = step == CellStep::Right || step == CellStep::Down;
    const int32_t columns =
        step == CellStep::Down || step == CellStep::Up ? std::max(layout.columns(), 1) : 1;
    const int32_t distance = isForward ? columns : -columns;
    const int32_t beside = findEnabled(index + distance, distance);
    if (isCell(beside))
        return beside;
    // The last row may be shorter.
    const int32_t last = cellCount() - 1;
    return step == CellStep::Down && last / columns == beside / columns && isEnabled(last) ? last : index;
}

void CellSelection::extendInRow(Extent& extent, CellStep step, const CellLayout& layout)
{
    if (anchor < extent.first)
        return;
    const bool isAtStart = anchor == extent.first;
    anchor = cellBeside(anchor, step, layout);
    const bool movesStart = isAtStart && (step == CellStep::Left || extent.first != extent.last);
    (movesStart ? extent.first : extent.last) = anchor;
}

void CellSelection::extendByRow(Extent& extent, CellStep step, const CellLayout& layout)
{
    const int32_t from = anchor;
    const int32_t to = isCell(from) ? cellBeside(from, step, layout) : from;
    if (to == from)
        return;
    anchor = to;
    // An end that passes the other one leaves that in its place.
    if (step == CellStep::Down && to <= extent.last) {
        extent.first = to;
    } else if (step == CellStep::Down) {
        const int32_t oldLast = std::exchange(extent.last, to);
        extent.first = from == extent.first ? oldLast : extent.first;
    } else if (to >= extent.first) {
        extent.last = to;
    } else {
        const int32_t oldFirst = std::exchange(extent.first, to);
        extent.last = from == extent.last ? oldFirst : extent.last;
    }
}

int32_t CellSelection::move(CellStep step, Extend extend, const CellLayout& layout)
{
    const bool isForward = step == CellStep::Right || step == CellStep::Down;
    const Extent before = extentOf(mask);
    Extent now = before;
    if (before.count == 0)
        return isForward ? selectFirst() : selectLast();
    if (extend == Extend::No) {
        anchor = cellBeside(isForward ? before.last : before.first, step, layout);
        now.first = now.last = anchor;
    } else if (step == CellStep::Right || step == CellStep::Left) {
        extendInRow(now, step, layout);
    } else {
        extendByRow(now, step, layout);
    }
    if (now != before)
        selectRange(now.first, now.last);
    return isForward ? now.last : now.first;
}

}
