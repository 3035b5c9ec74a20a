/*
 * Keeps a column of rows on top of the cell sheet, with all cells as wide as the widest row and
 * high enough for the text and the highest picture. To avoid measuring everything at each change,
 * it counts how many rows have each width and picture height; the tallies are made when first
 * asked for and then adjusted row by row. Whoever changes a row must therefore report its old
 * extent, or call itemsChanged(), which drops the tallies. Changes go tally and rows first, then
 * cell size, then cell count or repainting.
 */
#include "framework/controls/lists/list_box.h"

#include "framework/drawing/screen_port.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CListBox> builder("CListBox");

// The options of both are in the same order.
constexpr uint32_t kAllOptions = kListBox_MultiSelect | kListBox_ContiguousSelect | kListBox_TrackSelect
    | kListBox_TrackRange | kListBox_DeselectOutside;
// Multiplying moves all the option bits by the same distance. If the first bits were 2 and 16, the
// factor would be 8, and a list bit of 4 would become 32. The assertion below checks that the last
// option still lands on its counterpart.
constexpr uint32_t kOptionFactor = uint32_t { kCellSheet_MultiSelect } / kListBox_MultiSelect;
static_assert(kListBox_DeselectOutside * kOptionFactor == kCellSheet_DeselectOutside);

CellParameters makeCells(const ListBoxLook& look)
{
    return {
        .options = kCellSheet_OneDimension | (look.options & kAllOptions) * kOptionFactor,
        .insets = look.insets,
        .cellSize = look.cellSize,
        .spacing = look.spacing,
    };
}

}

CListBox::CListBox(CView& parent, const ViewParameters& parameters, const ListBoxLook& look)
    : CCellSheet(parent, parameters, makeCells(look))
    , m_font(look.font)
{
    finishLook();
}

CListBox::CListBox(CView& parent, const CBuildContext& context)
    : CCellSheet(parent, context,
        readSheetParameters(
            context, parent, kBind_YSizeable | kBind_YScrollable | kBind_LimitLeft | kBind_LimitTop),
        makeCells({ .options = readListOptions(context) }))
    , m_font(readControlFont(context))
{
    finishLook();
}

void CListBox::finishLook()
{
    // Called from the constructor bodies, because the height is measured with m_font, which
    // doesn't exist yet while the base class is constructed. A size of { 120, 0 } keeps its width
    // and gets a measured height.
    const CPoint size = getCells().cellSize;
    setCellSize({ size.x < 1 ? getMaxItemWidth() : size.x, size.y < 1 ? getDefaultItemHeight() : size.y });
}

CListBoxItem* CListBox::getItem(int32_t index) const
{
    // Null also for a row of another class, so callers test the result even for a valid index.
    return dynamic_cast<CListBoxItem*>(itemAt(index));
}

int32_t CListBox::getSelectedNumber() const
{
    const CellSelection::Extent extent = getSelectionRange();
    return extent.count > 0 ? extent.first + 1 : 0;
}

void CListBox::selectNumber(int32_t position, Paint paint)
{
    // Positions outside the list, 0 among them, clear the selection.
    if (position >= 1 && position <= getItemCount())
        selectCell(position - 1, Extend::No, Toggle::No, kQuietly, paint);
    else
        selectNone(kQuietly, paint);
}

void CListBox::insertItem(std::unique_ptr<CListBoxItem> item, int32_t position, Paint paint)
{
    if (!item)
        return;
    // With 3 rows, position 0 becomes index 0 and position 9 becomes index 3, behind the last.
    const int32_t index = std::clamp(position, 1, getItemCount() + 1) - 1;
    // The extent has to be read before the item is moved away in the next line.
    replaceExtent({}, item->getExtent());
    insertItemAt(index, std::move(item));
    updateCellSize();
    setCellCount(getItemCount(), index, paint);
}

void CListBox::appendItem(std::unique_ptr<CListBoxItem> item, Paint paint)
{
    insertItem(std::move(item), getItemCount() + 1, paint);
}

void CListBox::prependItem(std::unique_ptr<CListBoxItem> item, Paint paint)
{
    insertItem(std::move(item), 1, paint);
}

void CListBox::insertTitle(const CStr& title, int32_t position, Paint paint)
{
    insertItem(std::make_unique<CListBoxItem>(*this, ListBoxRow { title }), position, paint);
}

void CListBox::appendTitle(const CStr& title, Paint paint)
{
    insertTitle(title, getItemCount() + 1, paint);
}

void CListBox::prependTitle(const CStr& title, Paint paint)
{
    insertTitle(title, 1, paint);
}

void CListBox::removeItem(int32_t position, Paint paint)
{
    // Besides having nothing to remove, an empty list would give std::clamp() an upper bound below
    // the lower one, which is undefined.
    if (getItemCount() == 0)
        return;
    const int32_t index = std::clamp(position, 1, getItemCount()) - 1;
    // Taken out of the tallies while the row is still there to be asked for its extent.
    if (CListBoxItem* item = getItem(index))
        replaceExtent(item->getExtent(), {});
    takeItemAt(index);
    updateCellSize();
    setCellCount(getItemCount(), index, paint);
}

void CListBox::removeAllItems()
{
    CCellSheet::removeAllItems();
    // An empty optional means not measured, so the next getter counts whatever rows there are by
    // then.
    m_widths.reset();
    m_iconHeights.reset();
}

void CListBox::removeAllRows(Paint paint)
{
    clearCells(Paint::Later);
    itemsChanged(paint);
}

void CListBox::itemsChanged(Paint paint)
{
    invalidateItemSizes();
    m_widths.reset();
    m_iconHeights.reset();
    forgetPointer();
    updateCellSize();
    setCellCount(getItemCount(), 0, paint);
}

void CListBox::itemChanged(CListBoxItem& item, CPoint extentBefore, Paint paint)
{
    // A row that isn't in the list has not been counted, so its change must not touch the tallies.
    const int32_t index = indexOfItem(&item);
    if (index < 0)
        return;
    replaceExtent(extentBefore, item.getExtent());
    updateCellSize();
    invalidateCell(index, paint);
}

void CListBox::replaceExtent(CPoint before, CPoint now)
{
    const auto replace = [](std::optional<Lengths>& lengths, int32_t from, int32_t to) {
        // Nothing has been counted yet; the getter will measure the current rows when it is asked.
        if (!lengths)
            return;
        // Counting the new length before dropping the old one keeps the map from ever going empty,
        // which rbegin() in the getters relies on.
        ++(*lengths)[to];
        // When the only row 120 wide shrinks to 90, the entry for 120 must go, not stay at zero,
        // or it would still be the maximum.
        if (const auto known = lengths->find(from); known != lengths->end() && --known->second == 0)
            lengths->erase(known);
    };
    replace(m_widths, before.x, now.x);
    replace(m_iconHeights, before.y, now.y);
}

int32_t CListBox::getSourceCount()
{
    // Subclasses add their rows here, so the count is taken afterwards.
    fillItems();
    return getItemCount();
}

void CListBox::setFont(const CFont& font)
{
    m_font = font;
    itemsChanged(Paint::Later);
}

Background CListBox::getBackgroundBrush() const
{
    const std::optional<CColor> own = getOwnColors().ground;
    return own ? Background { CBrush(*own), {} } : CCellSheet::getBackgroundBrush();
}

int32_t CListBox::getTextWidth(const CStr& text) const
{
    CWindowPort* port = getWindowPort();
    return port ? port->getTextWidth(text, m_font) : 0;
}

int32_t CListBox::getMaxItemWidth()
{
    if (!m_widths) {
        // The entry for 0 gives an empty list a maximum of 0.
        Lengths widths { { 0, 1 } };
        for (int32_t i = 0; i < getItemCount(); ++i)
            ++widths[itemAt(i)->getSize().x];
        m_widths = std::move(widths);
    }
    return m_widths->rbegin()->first;
}

int32_t CListBox::getMaxIconHeight()
{
    if (!m_iconHeights) {
        Lengths heights { { 0, 1 } };
        for (int32_t i = 0; i < getItemCount(); ++i)
            if (const CListBoxItem* item = getItem(i))
                ++heights[item->getPicture().getSize().y];
        m_iconHeights = std::move(heights);
    }
    return m_iconHeights->rbegin()->first;
}

int32_t CListBox::getDefaultItemHeight()
{
    CWindowPort* port = getWindowPort();
    const FontMetrics metrics = port ? port->getFontMetrics(m_font) : FontMetrics();
    const int32_t text = metrics.lineHeight() + 2;
    const int32_t icon = getMaxIconHeight();
    // With a line height of 15 the text needs 17. An icon 17 high still fits that, one 18 high
    // makes the row 20.
    return icon > text ? icon + 2 : text;
}

void CListBox::updateCellSize()
{
    setCellSize({ getMaxItemWidth(), getDefaultItemHeight() });
}

}
