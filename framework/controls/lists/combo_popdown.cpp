/*
 * Shows the rows of a combo box in a popup and turns mouse and keyboard input into a highlight,
 * then into a choice or a retreat. The popup builds a scroller with the sheet of rows in it; in
 * the sheet, pointer and keys both move the highlight through CComboSheet::highlight(), which
 * writes it into the box. So the box holds the state that both classes share: its selected index
 * follows the highlight, its settled index is what a cancel goes back to. Messages sent on the way
 * may delete box and list, so members may be used afterwards only while the AliveGuard holds.
 */
#include "framework/controls/lists/combo_popdown.h"

#include "framework/controls/lists/combo_box.h"
#include "framework/controls/scrolling/scroller.h"
#include "framework/core/values/framework_ids.h"
#include "framework/drawing/draw_tools.h"
#include "framework/platform/desktop.h"
#include "framework/platform/key_codes.h"
#include "framework/platform/keyboard_message.h"
#include "framework/views/tracking/view_tracker.h"

namespace Zalmo {

namespace {

// The list is white, and so is much that it may lie on.
constexpr uint32_t kFrame = kFrameSolidGray;

}

CComboPopdown::CComboPopdown(CComboBox& combo)
    : CPopup(combo, { .features = kWin_CanBullseye, .id = frameworkIDs().comboBoxPopdown })
    , m_combo(combo)
{
}

CComboPopdown::~CComboPopdown()
{
    // Named with its class because a virtual call in a destructor would not reach a subclass
    // anyway.
    CComboPopdown::dispose();
}

void CComboPopdown::dispose()
{
    // The box goes too: there is nothing to put back.
    m_sheet = nullptr;
    closeWindow();
    CPopup::dispose();
}

void CComboPopdown::openFor(const CMouseEvent& press, CPoint corner)
{
    const CViewKeeper keeper;
    const AliveGuard self(*this);
    openAtPoint({ .point = corner });
    // Opening the popup may already have ended it, so the press is tracked only while the guard
    // holds, and the guard is asked again after tracking. A click that was not held leaves the
    // list open.
    const bool wasHeld = self && trackOpeningPress(press);
    if (self && wasHeld)
        stop();
}

void CComboPopdown::createContents()
{
    m_scroller = new CScroller(*this,
        { .frame = getContentRect(),
            .options = kView_Target,
            .binding = kBind_Sizeable,
            .id = frameworkIDs().comboPopdownScroller },
        { .attributes = kScroller_YBar | kScroller_AutoHideScrollBars, .frameStyle = kFrame });
    m_sheet =
        new CComboSheet(m_combo, *this, *m_scroller, m_scroller->getInteriorRect(kInterior_ScrollerPane));
}

void CComboPopdown::destroyContents()
{
    // Cleared before the scroller is deleted, so that itemsChanged() and onStopHook() see no sheet
    // from here on. The exchange likewise empties m_scroller before the destructor runs.
    m_sheet = nullptr;
    delete std::exchange(m_scroller, nullptr);
}

CView* CComboPopdown::getTrackedView(const CMouseEvent&)
{
    return m_sheet;
}

CPoint CComboPopdown::getPopupSize()
{
    // 30 items with a maximum of 10 and rows 18 high give a list 180 high, before the frame is
    // added. The width is that of the widest item, but at least that of the box. Both are then
    // limited by the screens, with 50 of the height left free.
    const int32_t rows = std::min(static_cast<int32_t>(m_combo.getItemCount()), m_combo.getMaxItems());
    const CRect list { 0, 0, std::max(m_combo.getWidestItemWidth(), widthOf(m_combo.getContentRect())),
        rows * m_combo.getRowHeight() };
    const CRect framed = CFrameGraphic::outsetRect(list, kFrame);
    const CRect screens = CDesktop::get(true)->getWorkBounds();
    return { std::min(widthOf(framed), widthOf(screens)),
        std::min(heightOf(framed), heightOf(screens) - 50) };
}

void CComboPopdown::itemsChanged()
{
    if (!m_sheet)
        return;
    // A list without rows has nothing to choose, so it closes rather than shrink to its frame.
    if (m_combo.getItemCount() == 0)
        return stop();
    // The sheet takes over the new rows even when the popup keeps its size, as it does when 12
    // items become 11 of the same width and 10 are shown.
    m_sheet->itemsChanged();
    const CPoint size = getPopupSize();
    if (size == getInnerSize())
        return;
    setInnerSize(size.x, size.y);
    // A list that has grown may reach over the edge of the screen; it is moved back, and keeps the
    // size just set.
    fitOnScreen(Resize::No);
}

void CComboPopdown::onStopHook()
{
    const AliveGuard self(*this);
    // Read before the hook of the base class runs, so it doesn't matter what that does to the
    // contents. dispose() clears m_sheet first, and by that keeps the box from being called here.
    const bool isBoxThere = m_sheet;
    CPopup::onStopHook();
    if (!self || !isBoxThere)
        return;
    const uint32_t settled = m_combo.getSettledIndex();
    // Filled in before highlight() changes the selected index. With 3 settled and 5 highlighted,
    // the message says 3 now, 5 before, 3 settled.
    const ValueChange<uint32_t> back { settled, m_combo.getSelectedIndex(), settled };
    m_combo.highlight(settled, Paint::Later);
    // A handler may delete the box, and this list with it.
    m_combo.notifySelection(back, CValueMessage::kTracked, CComboBox::Delivery::Now);
}

CComboSheet::CComboSheet(CComboBox& combo, CComboPopdown& popdown, CView& parent, const CRect& frame)
    : CCellSheet(parent,
        { .frame = frame,
            .options = kView_Bullseye,
            .binding = kBind_Sizeable | kBind_YScrollable | kBind_LimitTopLeft,
            .id = frameworkIDs().comboPopdownSheet },
        { .options = kCellSheet_OneDimension,
            .cellSize = { widthOf(combo.getTextRect()), combo.getRowHeight() } })
    , m_combo(combo)
    , m_popdown(popdown)
    , m_fallback(combo.getSelectedIndex())
{
}

void CComboSheet::initialize()
{
    CCellSheet::initialize();
    // Positions in the box count from 1 and cells from 0, hence the 1 taken off here and wherever
    // a position becomes a cell.
    revealCell(static_cast<int32_t>(m_combo.getSelectedIndex()) - 1);
}

void CComboSheet::itemsChanged()
{
    // Positions may have shifted with the items, so the old fallback could now mean another row;
    // the box knows the settled one.
    m_fallback = m_combo.getSettledIndex();
    setCellCount(getSourceCount(), 0);
}

int32_t CComboSheet::getSourceCount()
{
    return static_cast<int32_t>(m_combo.getItemCount());
}

void CComboSheet::drawCell(const CellPaint& cell)
{
    const CBrush background = CComboItem::listBackground();
    const auto position = static_cast<uint32_t>(cell.index) + 1;
    if (const CComboItem* item = m_combo.getItemAtPosition(position))
        item->draw({ .port = cell.port,
            .rect = cell.rect,
            .background = background,
            .list = this,
            .isHighlighted = position == m_combo.getSelectedIndex(),
            .isHovered = cell.isHovered });
    else
        cell.port.eraseRect(cell.rect, background);
    // drawContent() fills the whole rect and the other branch erases it, so the cell is taken out
    // of what is still to be painted.
    CRegion::subtract(cell.unpainted, CRegion(cell.rect), cell.unpainted);
}

// The box is changed first, because drawCell() asks it which row is highlighted. Going from 2 to 5
// then invalidates cells 1 and 4 and sends one message; position 0 is no row and has no cell. An
// unchanged position sends nothing, but its row can still be scrolled into view. After false the
// caller must not touch the sheet.
bool CComboSheet::highlight(uint32_t position, Show show)
{
    const AliveGuard self(*this);
    const uint32_t previous = m_combo.getSelectedIndex();
    if (position != previous) {
        m_combo.highlight(position, Paint::Now);
        for (const uint32_t row : { previous, position })
            if (self && row > 0)
                invalidateCell(static_cast<int32_t>(row) - 1, Paint::Later);
    }
    if (self && show == Show::Row && position > 0)
        revealCell(static_cast<int32_t>(position) - 1);
    if (self && position != previous)
        m_combo.notifySelection({ position, previous, m_combo.getSettledIndex() }, CValueMessage::kTracked,
            CComboBox::Delivery::Now);
    if (self)
        update();
    return static_cast<bool>(self);
}

// The list closes at once. A request to quit would wait for a loop of the framework, and there is none while
// the host serves a palette.
void CComboSheet::choose()
{
    // Both indexes are read before setSelectedIndex(), since the message needs the value from
    // before the choice. It is sent even when the two are equal.
    const uint32_t chosen = m_combo.getSelectedIndex();
    const uint32_t before = m_combo.getSettledIndex();
    m_combo.setSelectedIndex(chosen);
    // Delivered after this event, so that the list is stopped before a handler can delete the box.
    m_combo.notifySelection(
        { chosen, before, before }, CValueMessage::kChanged, CComboBox::Delivery::AfterThisEvent);
    m_popdown.stop();
}

void CComboSheet::cancel()
{
    // When highlight() answers false the sheet is gone, and m_popdown with it can no longer be
    // read.
    if (highlight(m_combo.getSettledIndex(), Show::Row))
        m_popdown.stop();
}

// The mouse.

bool CComboSheet::isOutside(CDoublePoint point) const
{
    return m_hasEntered && !CRegion(getBounds()).containsPoint(point.floorToPoint());
}

void CComboSheet::primaryMouseDown(const CMouseEvent& event)
{
    if (!isEnabled() || !isActive())
        return;
    // Set before track(), because trackBegin() and trackMove() use it to tell a press in the open
    // list from the one that opened it.
    m_isPressedHere = true;
    CViewTracker tracker(*this, CTracker::kScrollY);
    tracker.setWantsKeys(true);
    tracker.track(event);
}

bool CComboSheet::trackBegin(CTracker& tracker)
{
    // The row highlighted at the start of a press is what the highlight returns to when the
    // pointer is over no selectable row.
    m_fallback = m_combo.getSelectedIndex();
    m_hasEntered = false;
    tracker.setMinScrollSteps(getScrollSteps().line);
    // A press in the list highlights its row at once; the opening press leaves the highlight alone
    // until the pointer moves.
    return !m_isPressedHere || hoverAt(tracker.getDownEvent());
}

bool CComboSheet::trackMove(CTracker& tracker, bool, bool)
{
    // The list may have opened under the pointer: a hand that trembles while it clicks on the box chooses
    // nothing.
    constexpr double kTrembling = 4;
    // From (100, 50) a move to (103, 52) is ignored, one to (104, 50) counts. Once the pointer has
    // been in the list, small moves count too.
    const CDoublePoint from = tracker.getDownEvent().position;
    const CDoublePoint to = tracker.getLatestEvent().position;
    if (!m_isPressedHere && !m_hasEntered && std::abs(to.x - from.x) < kTrembling
        && std::abs(to.y - from.y) < kTrembling)
        return true;
    return hoverAt(tracker.getLatestEvent());
}

bool CComboSheet::hoverAt(const CPointerEvent& event)
{
    const CPoint point = event.position.floorToPoint();
    // Stays set for the rest of the press, even when the pointer leaves again.
    m_hasEntered |= CRegion(getBounds()).containsPoint(point);
    // Before the pointer has entered, the cell is -1, which makes position 0 and so the fallback.
    // Cell 3 is position 4 if its item can be selected; over a separator the fallback is
    // highlighted. The list isn't scrolled for this, as the row is under the pointer already.
    const int32_t cell = m_hasEntered ? hitTest(point) : -1;
    const CComboItem* item = m_combo.getItemAtPosition(static_cast<uint32_t>(cell + 1));
    return highlight(
        item && item->isSelectable() ? static_cast<uint32_t>(cell + 1) : m_fallback, Show::AsItIs);
}

bool CComboSheet::trackKey(CTracker&, const CKeyboardMessage& message)
{
    if (!message.isEscapeChar())
        return true;
    cancel();
    return false;
}

// A cancelled press goes back to the settled item, not to the fallback. A release after the
// pointer has entered chooses what is highlighted, which outside the rows is the fallback. If it
// never entered, nothing is chosen and the list stays open.
void CComboSheet::trackEnd(CTracker&, bool isCancelled)
{
    if (isCancelled)
        highlight(m_combo.getSettledIndex(), Show::Row);
    else if (m_hasEntered)
        choose();
}

// The keyboard.

bool CComboSheet::handleKey(const CKeyboardMessage& message)
{
    if (!isVisible() || !isActive() || !isEnabled())
        return CView::handleKey(message);
    if (message.isEnterChar()) {
        CWindow::spendReturn();
        choose();
        return true;
    }
    if (message.isEscapeChar()) {
        cancel();
        return true;
    }
    using Direction = CComboBox::Direction;
    const uint32_t highlighted = m_combo.getSelectedIndex();
    // Each key names where the search starts and which way it goes on. Up from 5 starts at 4; the
    // maximum keeps 0 and 1 from wrapping around below zero, and both start at 1. Home and End
    // search inwards from the ends.
    const struct
    {
        int32_t key;
        uint32_t from;
        Direction direction;
    } rows[] = {
        { kKey_Up, std::max(highlighted, 2u) - 1, Direction::Backward },
        { kKey_Down, highlighted + 1, Direction::Forward },
        { kKey_Home, 1, Direction::Forward },
        { kKey_End, m_combo.getItemCount(), Direction::Backward },
    };
    for (const auto& [key, from, direction] : rows) {
        if (!message.isKeyDown(key))
            continue;
        // When nothing is found the highlight stays, but the key still counts as handled.
        if (const uint32_t found = m_combo.findSelectable(from, direction))
            highlight(found, Show::Row);
        return true;
    }
    if (const uint32_t typed = m_combo.findTypedItem(message)) {
        highlight(typed, Show::Row);
        return true;
    }
    return m_combo.handleKey(message) || CView::handleKey(message);
}

}
