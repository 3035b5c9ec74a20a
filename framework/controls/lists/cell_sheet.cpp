#include "framework/controls/lists/cell_sheet.h"

#include "framework/core/messages/message.h"
#include "framework/core/values/find_near.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/system_port.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include <algorithm>
#include <iterator>

namespace Zalmo {

namespace {

const CPaneBuilder<CCellSheet> builder("CCellSheet");

CellParameters readCells(const CBuildContext& context)
{
    return {
        .options = readCellOptions(context),
        .insets = readFrameSize(context, {}),
        .cellSize = readCellSize(context, {}),
        .spacing = readCellSpacing(context, {}),
        .count = readCellCountValue(context, 0),
    };
}

}

CCellSheet::CCellSheet(CView& parent, const ViewParameters& parameters, const CellParameters& cells)
    : CSheet(parent, parameters)
    , m_cells(cells.limited())
{
    layOut(Invalidate::Yes);
}

CCellSheet::CCellSheet(CView& parent, const CBuildContext& context)
    : CSheet(parent, context)
    , m_cells(readCells(context).limited())
{
    layOut(Invalidate::Yes);
}

CCellSheet::CCellSheet(CView& parent, const CBuildContext& context, const ViewParameters& parameters,
    const CellParameters& cells)
    : CSheet(parent, context, parameters)
    , m_cells(cells.limited())
{
    layOut(Invalidate::Yes);
}

CCellSheet::~CCellSheet()
{
    CCellSheet::dispose();
}

void CCellSheet::dispose()
{
    removeAllItems();
    CSheet::dispose();
}

void CCellSheet::initialize()
{
    CSheet::initialize();
    // Items that were added before the window opens stay.
    if (m_items.empty())
        reloadCells(Paint::Later);
}

CCellSheetItem* CCellSheet::itemAt(int32_t index) const
{
    return index >= 0 && index < getItemCount() ? m_items[static_cast<std::size_t>(index)].get() : nullptr;
}

int32_t CCellSheet::indexOfItem(const CCellSheetItem* item) const
{
    const auto isThere = [&](std::size_t place) { return m_items[place].get() == item; };
    const std::size_t found = findNear(m_lastFound, m_items.size(), isThere);
    if (found == m_items.size())
        return -1;
    m_lastFound = found;
    return static_cast<int32_t>(found);
}

void CCellSheet::invalidateItemSizes()
{
    for (const auto& item : m_items)
        item->invalidateSize();
}

void CCellSheet::insertItemAt(int32_t index, std::unique_ptr<CCellSheetItem> item)
{
    auto selected = std::ranges::lower_bound(m_selected, index);
    std::for_each(selected, m_selected.end(), [](int32_t& each) { ++each; });
    if (item->isSelected())
        m_selected.insert(selected, index);
    m_items.insert(m_items.begin() + index, std::move(item));
    m_contextCell = -1;
    forgetLengths();
}

std::unique_ptr<CCellSheetItem> CCellSheet::takeItemAt(int32_t index)
{
    const auto place = m_items.begin() + index;
    std::unique_ptr<CCellSheetItem> item = std::move(*place);
    m_items.erase(place);
    auto selected = std::ranges::lower_bound(m_selected, index);
    if (item->isSelected())
        selected = m_selected.erase(selected);
    std::for_each(selected, m_selected.end(), [](int32_t& each) { --each; });
    m_contextCell = -1;
    forgetLengths();
    return item;
}

void CCellSheet::removeAllItems()
{
    auto items = std::exchange(m_items, {});
    m_selected.clear();
    m_contextCell = -1;
    forgetLengths();
    while (!items.empty())
        items.pop_back();
}

const CellLayout& CCellSheet::layout() const
{
    if (m_hasLengths || !m_cells.hasOwnLengths())
        return m_layout;
    m_hasLengths = true;
    const auto lengthOf = [this](CPoint size) { return m_cells.has(kCellSheet_FlowRight) ? size.x : size.y; };
    std::vector<int32_t> lengths(static_cast<std::size_t>(m_cells.count), lengthOf(m_layout.cellSize()));
    for (std::size_t i = 0; i < std::min(lengths.size(), m_items.size()); ++i)
        lengths[i] = lengthOf(m_items[i]->getSize());
    m_layout.setLengths(lengths);
    return m_layout;
}

void CCellSheet::layOut(Invalidate invalidate)
{
    if (m_cells.has(kCellSheet_SizeVariable) && m_cells.has(kCellSheet_VariableResizes))
        invalidateItemSizes();
    m_layout = CellLayout(m_cells, getSize());
    forgetLengths();
    forgetPointer();
    if (m_anchor >= m_cells.count)
        m_anchor = -1;
    setContentRect(rectAt({}, layout().contentSize()), invalidate == Invalidate::Yes);
}

void CCellSheet::relayout(Paint paint)
{
    layOut(Invalidate::Yes);
    if (paint == Paint::Now && isVisible())
        refresh();
}

void CCellSheet::setLayout(const CellParameters& cells, Paint paint)
{
    const CellParameters limited = cells.limited();
    if (limited == m_cells)
        return;
    m_cells = limited;
    relayout(paint);
}

void CCellSheet::setCellSize(CPoint size, Paint paint)
{
    CellParameters cells = m_cells;
    cells.cellSize = size;
    setLayout(cells, paint);
}

void CCellSheet::setCellSpacing(CPoint spacing, Paint paint)
{
    CellParameters cells = m_cells;
    cells.spacing = spacing;
    setLayout(cells, paint);
}

void CCellSheet::setFrameInsets(const CRect& insets, Paint paint)
{
    CellParameters cells = m_cells;
    cells.insets = insets;
    setLayout(cells, paint);
}

void CCellSheet::setOption(CellSheetOption option, bool isOn, Paint paint)
{
    CellParameters cells = m_cells;
    cells.options = isOn ? cells.options | option : cells.options & ~option;
    setLayout(cells, paint);
}

bool CCellSheet::isSeenFrom(int32_t index) const
{
    const std::optional<CellSpan> seen = getCellsInRect(getBounds());
    return !seen || index <= indexOfCell(seen->last);
}

void CCellSheet::setCellCount(int32_t count, int32_t firstChanged, Paint paint)
{
    const bool wasSeen = isSeenFrom(firstChanged);
    if (count != m_cells.count) {
        m_cells.count = std::max(count, 0);
        layOut(Invalidate::No);
    }
    if (wasSeen || isSeenFrom(firstChanged))
        redrawAll(paint);
}

void CCellSheet::clearCells(Paint paint)
{
    removeAllItems();
    m_anchor = -1;
    m_cells.count = 0;
    layOut(Invalidate::No);
    redrawAll(paint);
}

void CCellSheet::reloadCells(Paint paint)
{
    removeAllItems();
    m_anchor = -1;
    m_cells.count = std::max(getSourceCount(), 0);
    layOut(Invalidate::No);
    redrawAll(paint);
}

CRect CCellSheet::getCellArea() const
{
    const CRect content = getContentRect();
    return isEmptyRect(content) ? content : shrunkRect(content, m_cells.insets);
}

std::optional<CellSpan> CCellSheet::getCellsInRect(const CRect& rect) const
{
    return layout().cellsIn(localToContent(rect));
}

bool CCellSheet::hasSelection() const
{
    return !m_selected.empty() && m_selected.front() < m_cells.count;
}

CellMask CCellSheet::getSelectionMask() const
{
    CellMask mask(static_cast<std::size_t>(m_cells.count));
    for (const int32_t index : m_selected)
        if (index < m_cells.count)
            mask[static_cast<std::size_t>(index)] = 1;
    return mask;
}

bool CCellSheet::setSelectionMask(const CellMask& mask, uint32_t code, Paint paint)
{
    std::vector<int32_t> cells;
    for (std::size_t i = 0; i < mask.size(); ++i)
        if (mask[i])
            cells.push_back(static_cast<int32_t>(i));
    return selectCells(std::move(cells), code, paint);
}

bool CCellSheet::selectCells(std::vector<int32_t> cells, uint32_t code, Paint paint)
{
    const int32_t end = std::min(getItemCount(), m_cells.count);
    std::erase_if(cells, [end](int32_t index) { return index < 0 || index >= end; });
    std::vector<int32_t> changing;
    std::ranges::set_symmetric_difference(m_selected, cells, std::back_inserter(changing));
    if (changing.empty())
        return false;

    m_selected = std::move(cells);
    CRegion changed;
    for (const int32_t index : changing) {
        bool& isSelected = m_items[static_cast<std::size_t>(index)]->m_isSelected;
        isSelected = !isSelected;
        const CRect visible = intersectRects(getCellFrame(cellOfIndex(index)), getBounds());
        if (!isEmptyRect(visible))
            CRegion::unite(changed, CRegion(visible), changed);
    }
    if (!changed.isEmpty())
        redrawRegion(changed, paint);
    notifySelection(code);
    return true;
}

void CCellSheet::notifySelection(uint32_t code)
{
    if (code != kQuietly && getID())
        passValue(CValueMessage(this, getID(), code));
}

CellSelection CCellSheet::getSelection() const
{
    CellSelection selection { getSelectionMask(), m_anchor,
        CellMask(static_cast<std::size_t>(m_cells.count)) };
    for (std::size_t i = 0; i < std::min(selection.disabled.size(), m_items.size()); ++i)
        selection.disabled[i] = !m_items[i]->isSelectable();
    return selection;
}

bool CCellSheet::setSelection(const CellSelection& selection, uint32_t code, Paint paint)
{
    m_anchor = selection.anchor;
    return setSelectionMask(selection.mask, code, paint);
}

void CCellSheet::selectNone(uint32_t code, Paint paint)
{
    setSelection({}, code, paint);
}

void CCellSheet::selectAll(uint32_t code, Paint paint)
{
    CellSelection selection = getSelection();
    selection.selectRange(0, m_cells.count - 1);
    selection.anchor = m_cells.count - 1;
    setSelection(selection, code, paint);
}

void CCellSheet::selectRange(int32_t first, int32_t last, Paint paint)
{
    CellSelection selection = getSelection();
    selection.selectRange(first, last);
    setSelection(selection, CValueMessage::kChanged, paint);
}

void CCellSheet::selectCell(int32_t index, Extend extend, Toggle toggle, uint32_t code, Paint paint)
{
    CellSelection selection = getSelection();
    selection.click(index, extend, toggle);
    setSelection(selection, code, paint);
}

void CCellSheet::revealCell(int32_t index, Reveal reveal)
{
    if (index >= 0 && index < m_cells.count)
        scrollRectIntoView(getCellFrame(cellOfIndex(index)), reveal);
}

void CCellSheet::invalidateCell(int32_t index, Paint paint)
{
    if (index >= 0 && index < m_cells.count)
        redrawRegion(CRegion(intersectRects(getCellFrame(cellOfIndex(index)), getBounds())), paint);
}

void CCellSheet::draw(const CPaintRecord& record)
{
    CRegion unpainted = record.region;
    if (const std::optional<CellSpan> range = getCellsInRect(record.getBounds())) {
        CRegion gaps;
        CRegion marks;
        for (int32_t row = range->first.y; row <= range->last.y; ++row)
            for (int32_t column = range->first.x; column <= range->last.x; ++column) {
                const CPoint cell(column, row);
                const int32_t index = indexOfCell(cell);
                if (index >= m_cells.count)
                    break;
                ask(index, &CCellSheetItem::draw, &CCellSheet::drawCell,
                    CellPaint { record.port, index, getCellRect(cell), getCellFrame(cell),
                        index == m_hoverCell, unpainted, gaps, marks });
            }
        const auto fill = [&](const CRegion& region, void (CCellSheet::*drawing)(const CPaintRecord&)) {
            CPaintRecord part { record.port, {} };
            if (!CRegion::intersect(region, unpainted, part.region))
                return;
            (this->*drawing)(part);
            CRegion::subtract(unpainted, part.region, unpainted);
        };
        fill(marks, &CCellSheet::drawMarked);
        fill(gaps, &CCellSheet::drawSpacing);
    }
    if (!unpainted.isEmpty())
        drawEmpty({ record.port, unpainted });
}

void CCellSheet::drawCell(const CellPaint& cell)
{
    eraseCell(cell);
    cell.finish();
}

void CCellSheet::eraseCell(const CellPaint& cell)
{
    cell.port.eraseRect(cell.rect, getBackgroundBrush().brush);
}

void CCellSheet::drawSpacing(const CPaintRecord& record)
{
    record.port.fillRegion(record.region, CBrush(kBlack));
}

void CCellSheet::drawMarked(const CPaintRecord& record)
{
    record.port.fillRegion(record.region, CBrush(CColor(0xFF0000)));
}

void CCellSheet::drawBandFrame(CSystemPort& port, const CRect& rect)
{
    port.frameRect(rect, CDrawTools::instance(true)->getPen(kPen_Black));
}

void CCellSheet::frameChanged(const CRect& delta)
{
    CSheet::frameChanged(delta);
    layOut(Invalidate::Yes);
}

ScrollSteps CCellSheet::getScrollSteps() const
{
    CPoint line(16, 16);
    if (m_layout.isValid()) {
        const bool isLine = m_cells.has(kCellSheet_OneDimension);
        const bool flowsRight = m_cells.has(kCellSheet_FlowRight);
        const CPoint size = getCellSize();
        line = { !isLine || flowsRight ? size.x : 16, !isLine || !flowsRight ? size.y : 16 };
    }
    return { line, { std::max(getWidth() - line.x, line.x), std::max(getHeight() - line.y, line.y) } };
}

// One row does not scroll up or down, nor one column sideways.
CPoint CCellSheet::getScrollEnd() const
{
    CPoint end = CSheet::getScrollEnd();
    if (m_cells.has(kCellSheet_OneDimension) && m_cells.has(kCellSheet_FlowRight))
        end.y = getScrollPosition().y;
    else if (m_cells.has(kCellSheet_OneDimension))
        end.x = getScrollPosition().x;
    return end;
}

}
