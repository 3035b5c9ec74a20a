#include "framework/panes/rows/list_row.h"

#include "framework/core/values/rect_math.h"
#include "framework/drawing/cursor.h"
#include "framework/panes/rows/list_sheet.h"

namespace Zalmo {

// The tree.

CListSheet* CListSheetSlot::getSheet() const
{
    return m_parent ? m_parent->getSheet() : nullptr;
}

bool CListSheetSlot::isBelow(const CListSheetNode& node) const
{
    for (const CListSheetNode* parent = m_parent; parent; parent = parent->m_parent)
        if (parent == &node)
            return true;
    return false;
}

CListSheetSlot* CListSheetSlot::getNextRow()
{
    if (CListSheetNode* node = toNode(); node && node->isExpanded() && node->getChildCount() > 0)
        return &node->getChildAt(0);
    for (CListSheetSlot* row = this; row->m_parent; row = row->m_parent)
        if (const uint32_t next = row->m_parent->indexOfChild(row) + 1; next < row->m_parent->getChildCount())
            return &row->m_parent->getChildAt(next);
    return nullptr;
}

CListSheetSlot* CListSheetSlot::getPreviousRow()
{
    const uint32_t index = m_parent ? m_parent->indexOfChild(this) : 0;
    if (index == 0)
        return m_parent && m_parent->m_parent ? m_parent : nullptr;
    CListSheetSlot* row = &m_parent->getChildAt(index - 1);
    for (CListSheetNode* node = row->toNode(); node && node->isExpanded() && node->getChildCount() > 0;
         node = row->toNode())
        row = &node->getChildAt(node->getChildCount() - 1);
    return row;
}

// Sizes and places.

CPoint CListSheetSlot::getSize()
{
    if (!m_size)
        m_size = measure();
    return *m_size;
}

void CListSheetSlot::invalidateSize()
{
    m_size.reset();
    if (m_parent)
        m_parent->childrenChanged();
}

std::optional<int32_t> CListSheetSlot::getTop()
{
    return m_parent ? m_parent->getTopOf(*this) : std::nullopt;
}

std::optional<CRect> CListSheetSlot::rectOfHeight(int32_t height)
{
    const CListSheet* sheet = getSheet();
    const std::optional<int32_t> top = getTop();
    if (!sheet || !top)
        return {};
    return CRect(sheet->getContentRect().left, *top, sheet->getScrollRect().right, *top + height);
}

void CListSheetSlot::reveal()
{
    if (!m_parent)
        return;
    const AliveGuard self(*this);
    m_parent->setExpanded(true);
    if (self)
        m_parent->reveal();
}

void CListSheetSlot::redraw(Paint paint)
{
    if (CListSheet* sheet = getSheet())
        sheet->redrawRow(*this, paint);
}

void CListSheetSlot::drawAt(CSystemPort& port, const CRect& rect, int32_t depth, CRegion& unpainted)
{
    if (!isEmptyRect(intersectRects(rect, unpainted.getBounds())))
        draw({ port, rect, depth, unpainted });
}

// What a row leaves to its sheet.

void CListSheetSlot::draw(const RowPaint& paint)
{
    CListSheet* sheet = getSheet();
    if (!sheet)
        return;
    sheet->eraseRowBackground(*this, paint);
    CRegion::subtract(paint.unpainted, CRegion(paint.rect), paint.unpainted);
}

CellMenu CListSheetSlot::getContextMenu(CPoint point)
{
    CListSheet* sheet = getSheet();
    return sheet ? sheet->getRowContextMenu(*this, point) : CellMenu();
}

CView::Anchor CListSheetSlot::getContextMenuPlacement(CPoint point)
{
    CListSheet* sheet = getSheet();
    return sheet ? sheet->getRowMenuPlacement(*this, point) : CView::Anchor { point };
}

CCursor& CListSheetSlot::getCursor(const CPointerEvent& event, CPoint point)
{
    CListSheet* sheet = getSheet();
    return sheet ? sheet->setRowCursor(*this, event, point) : CIconCursor::defaultCursor();
}

CCursor& CListSheetSlot::getTrackingCursor(const CPointerEvent& event, CPoint point)
{
    CListSheet* sheet = getSheet();
    return sheet ? sheet->setRowTrackingCursor(*this, event, point) : getCursor(event, point);
}

void CListSheetSlot::mouseDown(const CMouseEvent& event, CPoint point)
{
    if (CListSheet* sheet = getSheet())
        sheet->rowMouseDown(*this, event, point);
}

void CListSheetSlot::contextDown(const CMouseEvent& event, CPoint point)
{
    if (CListSheet* sheet = getSheet())
        sheet->rowContextMouseDown(*this, event, point);
}

bool CListSheetSlot::multiClick(const CMouseEvent& event, uint32_t count, CPoint point)
{
    CListSheet* sheet = getSheet();
    return sheet && sheet->rowMultiClick(*this, event, count, point);
}

// Nodes.

CListSheetNode::~CListSheetNode()
{
    deleteChildren();
}

void CListSheetNode::setSelected(bool isSelected)
{
    CListSheetSlot::setSelected(isSelected);
    if (!selectionIncludesChildren())
        return;
    load();
    for (const auto& child : m_children)
        child->setSelected(isSelected);
}

bool CListSheetNode::setExpanded(bool isExpanded)
{
    if (isExpanded == m_isExpanded)
        return false;
    if (isExpanded)
        load();
    if (isExpanded ? !canExpand() : !canCollapse())
        return false;
    const AliveGuard self(*this);
    showExpanded(isExpanded);
    try {
        isExpanded ? didExpand() : didCollapse();
    } catch (...) {
        if (self)
            showExpanded(!isExpanded);
        throw;
    }
    return true;
}

void CListSheetNode::showExpanded(bool isExpanded)
{
    m_isExpanded = isExpanded;
    if (getParent())
        getParent()->childrenChanged();
    else
        childrenChanged();
}

// A failure leaves the node as it was, so the next call tries again.
bool CListSheetNode::load()
{
    if (std::exchange(m_isLoaded, true))
        return false;
    deleteChildren();
    try {
        loadChildren();
    } catch (...) {
        unload();
        throw;
    }
    redraw(Paint::Later);
    return true;
}

void CListSheetNode::unload()
{
    m_isLoaded = false;
    childrenChanged();
}

bool CListSheetNode::reload()
{
    unload();
    return load();
}

bool CListSheetNode::loadTree(Levels levels)
{
    bool hasLoaded = load();
    if (levels == Levels::Shown && !m_isExpanded)
        return hasLoaded;
    for (const auto& child : m_children)
        if (CListSheetNode* node = child->toNode())
            hasLoaded |= node->loadTree(levels);
    return hasLoaded;
}

void CListSheetNode::discardChildren()
{
    unload();
    deleteChildren();
}

uint32_t CListSheetNode::indexOfChild(const CListSheetSlot* row) const
{
    return static_cast<uint32_t>(std::ranges::find(m_children, row, [](const auto& child) {
        return child.get();
    }) - m_children.begin());
}

void CListSheetNode::insertChild(std::unique_ptr<CListSheetSlot> row, uint32_t index)
{
    load();
    if (!row)
        return;
    row->m_parent = this;
    m_children.insert(m_children.begin() + std::min(index, getChildCount()), std::move(row));
    childrenChanged();
}

void CListSheetNode::moveChild(uint32_t from, uint32_t to)
{
    load();
    if (from >= getChildCount() || to >= getChildCount() || from == to)
        return;
    std::unique_ptr<CListSheetSlot> row = std::move(m_children[from]);
    m_children.erase(m_children.begin() + from);
    m_children.insert(m_children.begin() + to, std::move(row));
    childrenChanged();
}

void CListSheetNode::removeChildAt(uint32_t index)
{
    load();
    if (index >= getChildCount())
        return;
    const std::unique_ptr<CListSheetSlot> row = std::move(m_children[index]);
    m_children.erase(m_children.begin() + index);
    childrenChanged();
}

void CListSheetNode::clearChildren()
{
    m_isLoaded = true;
    deleteChildren();
    childrenChanged();
}

// The last one first; each is in the list as long as it exists.
void CListSheetNode::deleteChildren()
{
    while (!m_children.empty())
        m_children.pop_back();
    m_childrenSize.reset();
}

// Changes in a collapsed node do not change what is shown above it.
void CListSheetNode::childrenChanged()
{
    m_childrenSize.reset();
    if (m_isExpanded && getParent())
        getParent()->childrenChanged();
}

CPoint CListSheetNode::getChildrenSize()
{
    if (m_childrenSize)
        return *m_childrenSize;
    load();
    CPoint size;
    for (const auto& child : m_children) {
        const CPoint total = child->getTotalSize();
        size = { std::max(size.x, total.x), size.y + std::max(total.y, 0) };
    }
    m_childrenSize = size;
    return size;
}

CPoint CListSheetNode::getTotalSize()
{
    const CPoint own = getSize();
    if (!m_isExpanded)
        return own;
    const CPoint below = getChildrenSize();
    return { std::max(own.x, below.x), own.y + below.y };
}

std::optional<int32_t> CListSheetNode::getTopOf(const CListSheetSlot& row)
{
    std::optional<int32_t> top = m_isExpanded ? getTop() : std::nullopt;
    if (!top)
        return {};
    *top += getSize().y;
    for (const auto& child : m_children) {
        if (child.get() == &row)
            return top;
        *top += std::max(child->getTotalSize().y, 0);
    }
    return {};
}

// Whole subtrees outside of what has to be painted are passed over.

void CListSheetNode::drawTree(
    CSystemPort& port, const CRect& sheet, int32_t top, int32_t depth, CRegion& unpainted)
{
    const int32_t height = getSize().y;
    if (height > 0)
        drawAt(port, { sheet.left, top, sheet.right, top + height }, depth, unpainted);
    if (m_isExpanded)
        drawChildren(port, sheet, top + height, depth + 1, unpainted);
}

void CListSheetNode::drawChildren(
    CSystemPort& port, const CRect& sheet, int32_t top, int32_t depth, CRegion& unpainted)
{
    const CRect area = unpainted.getBounds();
    for (const auto& child : m_children) {
        const int32_t height = std::max(child->getTotalSize().y, 0);
        if (top >= area.bottom)
            return;
        if (height > 0 && top + height > area.top) {
            if (CListSheetNode* node = child->toNode())
                node->drawTree(port, sheet, top, depth, unpainted);
            else
                child->drawAt(port, { sheet.left, top, sheet.right, top + height }, depth, unpainted);
        }
        top += height;
    }
}

CListSheetSlot* CListSheetNode::findRowAt(int32_t height)
{
    if (!m_isExpanded || height < 0)
        return nullptr;
    for (const auto& child : m_children) {
        const int32_t total = std::max(child->getTotalSize().y, 0);
        if (height >= total) {
            height -= total;
            continue;
        }
        CListSheetNode* node = child->toNode();
        const int32_t own = std::max(child->getSize().y, 0);
        return node && height >= own ? node->findRowAt(height - own) : child.get();
    }
    return nullptr;
}

}
