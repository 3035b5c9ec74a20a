#include "framework/panes/rows/list_sheet.h"

#include "framework/core/messages/message.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/cursor.h"
#include "framework/drawing/system_port.h"
#include "framework/platform/key_codes.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/menus/menu.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CListSheet> builder("CListSheet");

}

void CListSheetRoot::loadChildren()
{
    m_sheet.loadRootChildren(*this);
}

std::optional<int32_t> CListSheetRoot::getTop()
{
    return m_sheet.getContentRect().top;
}

CListSheet::CListSheet(CView& parent, const ViewParameters& parameters)
    : CSheet(parent, parameters)
{
}

CListSheet::CListSheet(CView& parent, const CBuildContext& context)
    : CSheet(parent, context)
{
}

CListSheet::~CListSheet()
{
    CListSheet::dispose();
}

void CListSheet::dispose()
{
    if (m_root)
        m_root->clearChildren();
    CSheet::dispose();
}

// Rows.

CListSheetRoot& CListSheet::getRoot() const
{
    if (!m_root)
        m_root = const_cast<CListSheet*>(this)->createRootNode();
    return *m_root;
}

std::unique_ptr<CListSheetRoot> CListSheet::createRootNode()
{
    return std::make_unique<CListSheetRoot>(*this);
}

void CListSheet::initialize()
{
    CSheet::initialize();
    getRoot().setExpanded(true);
    relayout(Paint::Later);
}

void CListSheet::relayout(Paint paint)
{
    // A root that had no rows at first.
    getRoot().setExpanded(true);
    const CPoint size = getRoot().isExpanded() ? getRoot().getChildrenSize() : CPoint();
    setContentRect(size.y > 0 ? rectAt({}, size) : CRect(), false);
    redrawAll(paint);
}

void CListSheet::reloadNode(CListSheetNode& node, Paint paint)
{
    const AliveGuard reloaded(node);
    if (m_current && m_current->isBelow(node))
        setCurrentRow(nullptr, paint);
    if (reloaded)
        node.reload();
    relayout(paint);
}

void CListSheet::setNodeExpanded(CListSheetNode& node, bool isExpanded, Paint paint)
{
    const CViewKeeper keeper;
    const AliveGuard changed(node);
    if (!node.setExpanded(isExpanded))
        return;
    relayout(paint);
    if (const std::optional<CRect> rect = changed ? node.getTreeRect() : std::nullopt)
        scrollRectIntoView(*rect, Reveal::Wholly);
}

void CListSheet::setChildrenExpanded(CListSheetNode& node, bool isExpanded, Paint paint)
{
    const CViewKeeper keeper;
    const AliveGuard parent(node);
    node.load();
    bool hasChanged = false;
    for (uint32_t index = 0; parent && index < node.getChildCount(); ++index)
        if (CListSheetNode* child = node.getChildAt(index).toNode())
            hasChanged |= child->setExpanded(isExpanded);
    if (hasChanged)
        relayout(paint);
}

void CListSheet::redrawRect(const std::optional<CRect>& rect, Paint paint)
{
    const CRect seen = rect ? intersectRects(*rect, getBounds()) : CRect();
    if (isVisible() && !isEmptyRect(seen))
        redrawSelfRegion(CRegion(seen), paint);
}

void CListSheet::redrawRow(CListSheetSlot& row, Paint paint)
{
    redrawRect(row.getRect(), paint);
}

void CListSheet::redrawSelection(CListSheetSlot& row, Paint paint)
{
    const CListSheetNode* node = row.toNode();
    redrawRect(node && node->selectionIncludesChildren() ? row.getTreeRect() : row.getRect(), paint);
}

bool CListSheet::setCurrentRow(CListSheetSlot* row, Paint paint)
{
    if (row == m_current.get())
        return false;
    const CViewKeeper keeper;
    const auto select = [&](const AliveGuard<CListSheetSlot>& each, bool isSelected) {
        if (each)
            each->setSelected(isSelected);
        if (each)
            redrawSelection(*each.get(), paint);
    };
    const AliveGuard before = m_current;
    m_current = row;
    select(before, false);
    // A handler may remove the row, or choose another one. Then its choice counts.
    if (m_current.get() == row)
        select(m_current, true);
    currentRowChanged(paint);
    return true;
}

void CListSheet::showRow(CListSheetSlot& row)
{
    const CViewKeeper keeper;
    const AliveGuard shown(row);
    if (!row.isShown()) {
        row.reveal();
        relayout(Paint::Later);
    }
    if (const std::optional<CRect> rect = shown ? row.getRect() : std::nullopt)
        scrollRectIntoView(*rect);
}

CListSheetSlot* CListSheet::getRowAt(CPoint point) const
{
    return getRoot().findRowAt(point.y - getContentRect().top);
}

void CListSheet::draw(const CPaintRecord& record)
{
    CRegion unpainted = record.region;
    const CRect content = getContentRect();
    if (getRoot().isExpanded())
        getRoot().drawChildren(record.port,
            { content.left, content.top, getScrollRect().right, content.bottom }, content.top, 0, unpainted);
    if (!unpainted.isEmpty())
        eraseBackground({ record.port, unpainted });
}

// Rows reach to the right edge.
void CListSheet::frameChanged(const CRect& delta)
{
    CSheet::frameChanged(delta);
    if (delta.left != delta.right && isVisible())
        invalidateAllClipped();
}

// To the end is down, not to the side.
CPoint CListSheet::getScrollEnd() const
{
    return { getScrollPosition().x, getScrollRange().y };
}

// The mouse.

CPoint CListSheet::placeIn(CListSheetSlot& row, const CPointerEvent& event) const
{
    const CPoint point = event.position.floorToPoint();
    const CRect rect = row.getRect().value_or(CRect());
    return { point.x - rect.left, point.y - rect.top };
}

void CListSheet::primaryMouseDown(const CMouseEvent& event)
{
    if (!canBeUsed())
        return;
    m_pressed = getRowAt(event.position.floorToPoint());
    if (m_pressed)
        m_pressed->mouseDown(event, placeIn(*m_pressed.get(), event));
    else
        setCurrentRow(nullptr, Paint::Now);
}

// Clicks on two rows are no double click, however close they are.
bool CListSheet::primaryMultiClick(const CMouseEvent& event, uint32_t count)
{
    CListSheetSlot* row = canBeUsed() ? getRowAt(event.position.floorToPoint()) : nullptr;
    const bool isSame = row == m_pressed.get();
    m_pressed = row;
    if (isSame)
        return row && row->multiClick(event, count, placeIn(*row, event));
    if (row)
        resetClickCount();
    return false;
}

void CListSheet::contextMouseDown(const CMouseEvent& event)
{
    m_pressed = nullptr;
    if (!canBeUsed())
        return;
    if (CListSheetSlot* row = getRowAt(event.position.floorToPoint()))
        row->contextDown(event, placeIn(*row, event));
    else if (CMenu* menu = getContextMenu())
        popUpMenu(event, *menu, nullptr);
    else
        setCurrentRow(nullptr, Paint::Now);
}

void CListSheet::openContextMenu(const CMouseEvent& event, CMenu& menu, CListSheetSlot& row, bool selectsRow)
{
    const CViewKeeper keeper;
    const AliveGuard opened(menu);
    const AliveGuard chosen(row);
    if (selectsRow)
        setCurrentRow(&row, Paint::Now);
    if (opened && chosen)
        popUpMenu(event, menu, &row);
}

// The row can show that the menu is its own; what is chosen may remove it.
void CListSheet::popUpMenu(const CMouseEvent& event, CMenu& menu, CListSheetSlot* row)
{
    struct OpenMenu
    {
        OpenMenu(CListSheet& owner, CListSheetSlot* row)
            : sheet(owner)
        {
            owner.m_menuRow = row;
            if (row)
                owner.redrawRow(*row, Paint::Now);
        }
        ~OpenMenu()
        {
            CListSheetSlot* row = sheet ? sheet->getMenuRow() : nullptr;
            if (!row)
                return;
            sheet->m_menuRow = nullptr;
            sheet->redrawRow(*row, Paint::Now);
        }
        const AliveGuard<CListSheet> sheet;
    };
    const CPoint point = event.position.floorToPoint();
    Anchor anchor { movedPoint(point, kMenuDistance, 0) };
    if (row) {
        const CPoint inRow = placeIn(*row, event);
        anchor = row->getContextMenuPlacement(inRow);
        anchor.point = movedPoint(anchor.point, point.x - inRow.x, point.y - inRow.y);
    }
    CMouseEvent opening = event;
    opening.position = localToScreen(anchor.point);
    const OpenMenu openMenu(*this, row);
    menu.popUp(this, opening, anchor.fx, anchor.fy);
}

void CListSheet::setHotRow(CListSheetSlot* row, uint32_t part)
{
    const AliveGuard before = m_hot;
    if (row == before.get() && part == m_hotPart)
        return;
    m_hot = row;
    m_hotPart = part;
    if (before && before.get() != row)
        redrawRow(*before.get(), Paint::Now);
    if (m_hot)
        redrawRow(*m_hot.get(), Paint::Now);
}

void CListSheet::updateHotRow(const CPointerEvent& event)
{
    CListSheetSlot* row = canBeUsed() ? getRowAt(event.position.floorToPoint()) : nullptr;
    const std::optional<uint32_t> part = row ? row->getHoverPart(placeIn(*row, event)) : std::nullopt;
    setHotRow(part ? row : nullptr, part.value_or(0));
}

void CListSheet::adjustCursor(const CPointerEvent& event)
{
    CListSheetSlot* row = getRowAt(event.position.floorToPoint());
    (row ? row->getCursor(event, placeIn(*row, event)) : CIconCursor::defaultCursor()).set();
}

void CListSheet::adjustTrackingCursor(const CPointerEvent& event)
{
    if (CListSheetSlot* row = getRowAt(event.position.floorToPoint()))
        return row->getTrackingCursor(event, placeIn(*row, event)).set();
    (getContextMenu() ? CIconCursor::trackingCursor() : CIconCursor::defaultCursor()).set();
}

// What the rows leave to the sheet.

void CListSheet::eraseRowBackground(CListSheetSlot&, const RowPaint& paint)
{
    paint.port.eraseRect(paint.rect, getBackgroundBrush().brush);
}

CView::Anchor CListSheet::getRowMenuPlacement(CListSheetSlot&, CPoint point)
{
    return { movedPoint(point, kMenuDistance, 0) };
}

CCursor& CListSheet::setRowCursor(CListSheetSlot&, const CPointerEvent&, CPoint)
{
    return CIconCursor::defaultCursor();
}

CCursor& CListSheet::setRowTrackingCursor(CListSheetSlot& row, const CPointerEvent& event, CPoint point)
{
    return row.getContextMenu(point).menu ? CIconCursor::trackingCursor() : row.getCursor(event, point);
}

void CListSheet::rowMouseDown(CListSheetSlot& row, const CMouseEvent&, CPoint)
{
    setCurrentRow(&row, Paint::Now);
}

void CListSheet::rowContextMouseDown(CListSheetSlot& row, const CMouseEvent& event, CPoint point)
{
    const CellMenu menu = row.getContextMenu(point);
    if (!menu.menu)
        return row.mouseDown(event, point);
    openContextMenu(event, *menu.menu, row, menu.selectsCell);
}

bool CListSheet::rowMultiClick(CListSheetSlot& row, const CMouseEvent&, uint32_t count, CPoint)
{
    CListSheetNode* node = row.toNode();
    if (!node || count < 2)
        return false;
    setNodeExpanded(*node, !node->isExpanded(), Paint::Now);
    return true;
}

// Keys and messages.

bool CListSheet::expandCurrent(bool isExpanded)
{
    if (CListSheetNode* node = m_current ? m_current->toNode() : nullptr)
        setNodeExpanded(*node, isExpanded, Paint::Later);
    return true;
}

bool CListSheet::handleSheetKey(const CKeyboardMessage& message)
{
    const CKeyModifiers command(CKeyModifiers::kCommand);
    if (message.isKeyDownWith(kKey_Right, command, Repeats::Reject))
        return expandCurrent(true);
    if (message.isKeyDownWith(kKey_Left, command, Repeats::Reject))
        return expandCurrent(false);
    const bool isDown = message.isKeyDown(kKey_Down);
    if (!isDown && !message.isKeyDown(kKey_Up))
        return CSheet::handleSheetKey(message);

    CListSheetSlot* next = nullptr;
    if (m_current)
        next = isDown ? m_current->getNextRow() : m_current->getPreviousRow();
    else if (getRoot().getChildCount() > 0)
        next = &getRoot().getChildAt(isDown ? 0 : getRoot().getChildCount() - 1);
    // Without a current row, up begins at the very last one.
    for (CListSheetSlot* last = !m_current && !isDown ? next : nullptr; last; last = last->getNextRow())
        next = last;
    if (!next)
        return true;
    setCurrentRow(next, Paint::Later);
    if (m_current)
        showRow(*m_current.get());
    return true;
}

// Also when the row has deleted the sheet.
template <class Message>
bool CListSheet::isTakenByRow(const Message& message, bool (CListSheetSlot::*handle)(const Message&))
{
    const AliveGuard self(*this);
    for (const AliveGuard<CListSheetSlot>* row : { &m_menuRow, &m_current })
        if (*row && ((row->get()->*handle)(message) || !self))
            return true;
    return false;
}

bool CListSheet::handleKey(const CKeyboardMessage& message)
{
    const bool isListening = isVisible() && canBeUsed();
    return (isListening && (isTakenByRow(message, &CListSheetSlot::handleKey) || handleSheetKey(message)))
        || CSheet::handleKey(message);
}

bool CListSheet::handleCommand(const CCommandMessage& message)
{
    return isTakenByRow(message, &CListSheetSlot::handleCommand) || handleSheetCommand(message)
        || CSheet::handleCommand(message);
}

bool CListSheet::handleValue(const CValueMessage& message)
{
    return isTakenByRow(message, &CListSheetSlot::handleValue) || handleSheetValue(message)
        || CSheet::handleValue(message);
}

bool CListSheet::handleMenu(const CMenuMessage& message)
{
    return isTakenByRow(message, &CListSheetSlot::handleMenu) || handleSheetMenu(message)
        || CSheet::handleMenu(message);
}

}
