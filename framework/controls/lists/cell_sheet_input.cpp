#include "framework/controls/lists/cell_sheet.h"
#include "framework/core/messages/message.h"
#include "framework/drawing/cursor.h"
#include "framework/platform/key_codes.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/menus/menu.h"

namespace Zalmo {

std::optional<CellPlace> CCellSheet::cellAt(const CPointerEvent& event) const
{
    const CPoint point = event.position.floorToPoint();
    const int32_t index = hitTest(point);
    if (index < 0)
        return {};
    const CRect rect = getCellRect(cellOfIndex(index));
    return CellPlace { index, { point.x - rect.left, point.y - rect.top } };
}

void CCellSheet::primaryMouseDown(const CMouseEvent& event)
{
    if (!canBeUsed())
        return;
    const std::optional<CellPlace> place = cellAt(event);
    if (!place) {
        m_lastClickCell = -1;
        return mouseDownOutside(event);
    }
    // Clicks in two cells are no double click, however close they are.
    if (std::exchange(m_lastClickCell, place->index) != place->index)
        setLastClick(event);
    ask(place->index, &CCellSheetItem::mouseDown, &CCellSheet::cellMouseDown, event, *place);
}

bool CCellSheet::primaryMultiClick(const CMouseEvent& event, uint32_t count)
{
    const std::optional<CellPlace> place = canBeUsed() ? cellAt(event) : std::nullopt;
    const int32_t index = place ? place->index : -1;
    if (std::exchange(m_lastClickCell, index) == index && place)
        return ask(index, &CCellSheetItem::multiClick, &CCellSheet::cellMultiClick, event, count, *place);
    if (place)
        resetClickCount();
    return false;
}

void CCellSheet::contextMouseDown(const CMouseEvent& event)
{
    m_lastClickCell = -1;
    if (!canBeUsed())
        return;
    if (const std::optional<CellPlace> place = cellAt(event))
        ask(place->index, &CCellSheetItem::contextDown, &CCellSheet::cellContextDown, event, *place);
    else
        contextDownOutside(event);
}

void CCellSheet::cellMouseDown(const CMouseEvent& event, const CellPlace& place)
{
    const bool isMulti = m_cells.has(kCellSheet_MultiSelect);
    const Extend extend { isMulti && event.modifiers.has(CKeyModifiers::kShift) };
    const Toggle toggle { isMulti && !m_cells.has(kCellSheet_ContiguousSelect)
        && event.modifiers.has(CKeyModifiers::kCommand) };
    selectCell(place.index, extend, toggle, CValueMessage::kChanged);
}

void CCellSheet::cellContextDown(const CMouseEvent& event, const CellPlace& place)
{
    const AliveGuard self(*this);
    const CellMenu menu =
        ask(place.index, &CCellSheetItem::getContextMenu, &CCellSheet::getCellContextMenu, place);
    if (!menu.menu)
        return ask(place.index, &CCellSheetItem::mouseDown, &CCellSheet::cellMouseDown, event, place);
    if (menu.selectsCell)
        selectCell(place.index, Extend::No, Toggle::No, CValueMessage::kChanged, Paint::Now);
    if (self)
        popUpContextMenu(event, *menu.menu, place.index);
}

void CCellSheet::mouseDownOutside(const CMouseEvent&)
{
    if (m_cells.has(kCellSheet_DeselectOutside))
        selectNone(CValueMessage::kChanged, Paint::Now);
}

void CCellSheet::contextDownOutside(const CMouseEvent& event)
{
    if (CMenu* menu = getSheetContextMenu(event))
        popUpContextMenu(event, *menu, -1);
    else
        mouseDownOutside(event);
}

void CCellSheet::popUpContextMenu(const CMouseEvent& event, CMenu& menu, int32_t index)
{
    // While the menu is open the cell can look as if it were part of it.
    struct OpenMenu
    {
        OpenMenu(CCellSheet& owner, int32_t cell)
            : sheet(owner)
            , index(cell)
        {
            owner.m_contextCell = cell;
            owner.invalidateCell(cell, Paint::Now);
        }
        ~OpenMenu()
        {
            if (!sheet)
                return;
            sheet->m_contextCell = -1;
            sheet->invalidateCell(index, Paint::Later);
        }
        const AliveGuard<CCellSheet> sheet;
        const int32_t index;
    };
    const OpenMenu openMenu(*this, index);
    CMouseEvent onScreen = event;
    onScreen.position = localToScreen(event.position);
    onScreen.position.x += 4;
    menu.popUp(this, onScreen, 0, 0);
}

void CCellSheet::forgetPointer()
{
    m_hoverCell = -1;
    m_hoverPart = 0;
    m_lastClickCell = -1;
}

void CCellSheet::setHover(int32_t index, uint32_t part, Paint paint)
{
    if (index == m_hoverCell && part == m_hoverPart)
        return;
    const int32_t previous = std::exchange(m_hoverCell, index);
    m_hoverPart = part;
    if (previous != index)
        invalidateCell(previous, paint);
    invalidateCell(index, paint);
}

void CCellSheet::updateHover(const CPointerEvent& event)
{
    const std::optional<CellPlace> place = canBeUsed() ? cellAt(event) : std::nullopt;
    const std::optional<uint32_t> part = place
        ? ask(place->index, &CCellSheetItem::getHoverPart, &CCellSheet::getHoverPart, *place)
        : std::nullopt;
    setHover(part ? place->index : -1, part.value_or(0), Paint::Now);
}

CCursor& CCellSheet::getSheetCursor(const CPointerEvent&)
{
    return CIconCursor::defaultCursor();
}

CCursor& CCellSheet::getSheetContextCursor(const CPointerEvent& event)
{
    return getSheetContextMenu(event) ? CIconCursor::trackingCursor() : getSheetCursor(event);
}

CCursor& CCellSheet::getCellCursor(const CPointerEvent&, const CellPlace&)
{
    return CIconCursor::defaultCursor();
}

CCursor& CCellSheet::getCellContextCursor(const CPointerEvent& event, const CellPlace& place)
{
    if (ask(place.index, &CCellSheetItem::getContextMenu, &CCellSheet::getCellContextMenu, place).menu)
        return CIconCursor::trackingCursor();
    return ask(place.index, &CCellSheetItem::getCursor, &CCellSheet::getCellCursor, event, place);
}

void CCellSheet::adjustCursor(const CPointerEvent& event)
{
    const std::optional<CellPlace> place = cellAt(event);
    CCursor& cursor = place
        ? ask(place->index, &CCellSheetItem::getCursor, &CCellSheet::getCellCursor, event, *place)
        : getSheetCursor(event);
    cursor.set();
}

void CCellSheet::adjustTrackingCursor(const CPointerEvent& event)
{
    const std::optional<CellPlace> place = cellAt(event);
    CCursor& cursor = place ? ask(place->index, &CCellSheetItem::getContextCursor,
                          &CCellSheet::getCellContextCursor, event, *place)
                            : getSheetContextCursor(event);
    cursor.set();
}

void CCellSheet::selectFirst()
{
    CellSelection selection = getSelection();
    const int32_t revealed = selection.selectFirst();
    selectAndReveal(selection, revealed);
}

void CCellSheet::selectLast()
{
    CellSelection selection = getSelection();
    const int32_t revealed = selection.selectLast();
    selectAndReveal(selection, revealed);
}

void CCellSheet::moveSelection(CellStep step, Extend extend)
{
    CellSelection selection = getSelection();
    const int32_t revealed =
        selection.move(step, m_cells.has(kCellSheet_MultiSelect) ? extend : Extend::No, layout());
    selectAndReveal(selection, revealed);
}

void CCellSheet::selectAndReveal(const CellSelection& selection, int32_t index)
{
    const AliveGuard self(*this);
    setSelection(selection, CValueMessage::kChanged);
    if (self)
        revealCell(index);
}

bool CCellSheet::handleSheetKey(const CKeyboardMessage& message)
{
    struct MoveKey
    {
        KeyCode key;
        CellStep step;
    };
    constexpr MoveKey kMoveKeys[] = {
        { kKey_Right, CellStep::Right },
        { kKey_Left, CellStep::Left },
        { kKey_Down, CellStep::Down },
        { kKey_Up, CellStep::Up },
    };
    constexpr uint32_t kOthers = CKeyModifiers::kControl | CKeyModifiers::kAlt | CKeyModifiers::kCommand;
    if (!isVisible() || !isActive() || message.modifiers().bits() & kOthers)
        return CSheet::handleSheetKey(message);
    const bool isExtending = message.modifiers().has(CKeyModifiers::kShift);
    for (const MoveKey& row : kMoveKeys)
        if (message.isKeyDown(row.key)) {
            moveSelection(row.step, Extend { isExtending });
            return true;
        }
    if (isExtending || !(message.isKeyDown(kKey_Home) || message.isKeyDown(kKey_End)))
        return CSheet::handleSheetKey(message);
    message.isKeyDown(kKey_Home) ? selectFirst() : selectLast();
    return true;
}

// Also when the item has deleted the sheet.
template <class Message>
bool CCellSheet::isTakenByContextCell(const Message& message, bool (CCellSheetItem::*handle)(const Message&))
{
    const AliveGuard self(*this);
    CCellSheetItem* item = itemAt(m_contextCell);
    return item && ((item->*handle)(message) || !self);
}

bool CCellSheet::handleKey(const CKeyboardMessage& message)
{
    const bool isListening = isVisible() && canBeUsed();
    return (isListening
               && (isTakenByContextCell(message, &CCellSheetItem::handleKey) || handleSheetKey(message)))
        || CSheet::handleKey(message);
}

bool CCellSheet::handleCommand(const CCommandMessage& message)
{
    return isTakenByContextCell(message, &CCellSheetItem::handleCommand) || handleSheetCommand(message)
        || CSheet::handleCommand(message);
}

bool CCellSheet::handleValue(const CValueMessage& message)
{
    return isTakenByContextCell(message, &CCellSheetItem::handleValue) || handleSheetValue(message)
        || CSheet::handleValue(message);
}

bool CCellSheet::handleMenu(const CMenuMessage& message)
{
    return isTakenByContextCell(message, &CCellSheetItem::handleMenu) || handleSheetMenu(message)
        || CSheet::handleMenu(message);
}

}
