/*
 * Runs a drop-down list of the system whose items, drawing and rules of choice are kept by the
 * pane. The pane's items and the system's list stay parallel: value n is index n - 1 in both, so
 * inserting and removing change the two together. What the user does arrives as notifications in
 * handleCommand, which moves the highlight off items that can't be chosen and passes the result
 * through choose to valueChanged. A cancelled list goes back to the value that it had when it
 * opened. The field and the rows are both painted from handleDrawItem.
 */
#include "framework/panes/popups/radio_popup.h"

#include "framework/core/errors/exception.h"
#include "framework/core/messages/message_event.h"
#include "framework/core/values/framework_ids.h"
#include "framework/core/values/rect_math.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/screen_port.h"
#include "framework/drawing/widget_skin.h"
#include "framework/platform/desktop.h"
#include "framework/platform/keyboard_message.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/temporary_gdi_matrix.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/builders/attribute_readers.h"
#include "framework/views/builders/view_builder.h"
#include "standins/windows/controls.h"
#include "standins/windows/errors.h"
#include "standins/windows/input.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

namespace {

const CPaneBuilder<CRadioPopup> builder("CRadioPopup");

constexpr uint32_t kOptions = kView_Target | kView_Bullseye | kView_TabStop;
constexpr int32_t kUsualItems = 32;
// Around the text: above and below together, and at the sides with the arrow.
constexpr int32_t kFieldEdges = 6;
constexpr int32_t kTextEdges = 8;
constexpr int32_t kExtraWidth = 22;

}

void CRadioPopupItem::setContent(Content content)
{
    // Settled before it is stored: if that throws, the old content is still in place.
    content.settle();
    m_content = std::move(content);
}

void CRadioPopupItem::draw(const CRadioPopup& popup, const CComboItem::Place& place) const
{
    CComboItem::drawContent(m_content, place, popup, popup.getFont());
}

CRadioPopup::CRadioPopup(CView& parent, const ViewParameters& parameters, const CFont& font, const Look& look)
    : CSystemControl(parent, parameters.with(kOptions), font)
    , m_look(look)
{
    // Called in the body because it reads m_look, which has to be set by then.
    createList();
}

CRadioPopup::CRadioPopup(CView& parent, const CBuildContext& context)
    : CSystemControl(
        parent, context, readViewParameters(context, &parent).with(kOptions), readControlFont(context))
    , m_look { .options = readRadioOptions(context), .visibleItems = readMaxItems(context, 0) }
{
    createList();
    // Comes after createList, since the width is sent to the native window. Without the attribute
    // nothing is sent and the system's width stays.
    if (context.find("min_dropdown_width"))
        setDropdownWidth(context.getIntOr("min_dropdown_width", 0));
}

void CRadioPopup::fillDefaults(CBuildContext& context)
{
    constexpr int32_t kWidth = 54;
    context.attributes.setDefaultSize(kWidth + readPadWidth(context, 0),
        CDesktopPort().getFontMetrics(readControlFont(context)).lineHeight() + kTextEdges
            + readPadHeight(context, 0));
}

void CRadioPopup::createList()
{
    DWORD style = WS_BORDER | WS_VSCROLL | CBS_OWNERDRAWFIXED | CBS_DROPDOWNLIST;
    if (m_look.options & kRadio_CustomItems)
        style |= CBS_HASSTRINGS;
    createNativeWindow({ u"COMBOBOX", style, CWindow::handleKindTag(CWindow::TagKind::Popup) });
    if (!getNativeWindow())
        return;

    ZalmoSDKWrapper& system = ZalmoSDKWrapper::instance();
    const int32_t height = heightOf(getContentRect());
    // At least 1, even when the content is lower than the edges.
    const int32_t itemHeight = std::max(height - kFieldEdges, 1);
    // For content 24 high and no number of items given, a row is 24 - 6 = 18 high and the window
    // 24 + 32 * 18 = 600.
    const int32_t items = m_look.visibleItems < 1 ? kUsualItems : m_look.visibleItems;
    send(CB_SETEXTENDEDUI, 0);
    // The field, and the rows. The window is as high as both together.
    for (const INT index : { -1, 0 })
        send(CB_SETITEMHEIGHT, static_cast<WPARAM>(index),
            system.windowValueToDevice(getNativeWindow(), itemHeight));
    system.SetWindowPos(getNativeWindow(), nullptr, 0, 0, widthOf(getContentRect()),
        height + items * itemHeight, SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// Without a native window the answer is CB_ERR, which is -1. Callers that test for a plain
// non-zero answer have to check for the window themselves.
LRESULT CRadioPopup::send(UINT message, WPARAM wParam, LPARAM lParam) const
{
    const HWND native = getNativeWindow();
    return native ? SendMessageW(native, message, wParam, lParam) : CB_ERR;
}

// As wide as the widest title plus the room for the arrow: a title of 80 gives 102. Without a port
// nothing can be measured, and only the extra width is left.
CPoint CRadioPopup::getMinimumSize() const
{
    CWindowPort* port = getWindowPort();
    if (!port)
        return { kExtraWidth, 0 };
    int32_t width = 0;
    for (const auto& item : m_items)
        width = std::max(width, port->getTextWidth(item->getContent().title, getFont()));
    return { kExtraWidth + width, port->getFontMetrics(getFont()).lineHeight() + kTextEdges };
}

void CRadioPopup::setDropdownWidth(int32_t width)
{
    send(CB_SETDROPPEDWIDTH, static_cast<WPARAM>(width));
}

bool CRadioPopup::isDroppedDown() const
{
    // The window is checked first because the CB_ERR of a missing one would count as open.
    return getNativeWindow() && send(CB_GETDROPPEDSTATE) != 0;
}

// Items. The system's list has one for each.

CRadioPopupItem* CRadioPopup::findItem(uint32_t value) const
{
    // With three items the values 1 to 3 give the indexes 0 to 2. Both 0, which stands for none,
    // and 4 give null.
    return value >= 1 && value <= m_items.size() ? m_items[value - 1].get() : nullptr;
}

const CRadioPopup::Item* CRadioPopup::getItem(uint32_t value) const
{
    const CRadioPopupItem* item = findItem(value);
    return item ? &item->getContent() : nullptr;
}

bool CRadioPopup::isSelectable(uint32_t value) const
{
    const Item* item = getItem(value);
    return item && item->isEnabled && !item->isSeparator;
}

// The system counts from 0 and answers CB_ERR, or -1, when nothing is selected; adding 1 gives the
// pane's numbers, with 0 for none.
uint32_t CRadioPopup::getHighlighted() const
{
    return static_cast<uint32_t>(send(CB_GETCURSEL) + 1);
}

// Moves the system's selection only and leaves m_value alone. Value 0 is sent as -1, which clears
// the selection. CB_SETCURSEL causes no CBN_SELCHANGE, so handleCommand can call this without
// being entered again.
void CRadioPopup::highlight(uint32_t value, Paint paint)
{
    send(CB_SETCURSEL, static_cast<WPARAM>(static_cast<INT>(value) - 1));
    redrawSelf(paint);
}

void CRadioPopup::setValue(uint32_t value, Paint paint)
{
    // Too high a value becomes the last item: 9 of 5 items is 5, and in an empty list it is 0.
    value = std::min(value, getItemCount());
    if (std::exchange(m_value, value) != value)
        highlight(value, paint);
}

void CRadioPopup::setItem(uint32_t value, Item item, Paint paint)
{
    CRadioPopupItem* changed = findItem(value);
    if (!changed)
        return;
    changed->setContent(std::move(item));
    // The closed field shows the chosen item alone, so a change to another one needs no redraw.
    if (value == m_value)
        redrawSelf(paint);
}

void CRadioPopup::insertItem(uint32_t value, std::unique_ptr<CRadioPopupItem> item, Paint paint)
{
    if (!item)
        return;
    // One past the end is allowed and appends; 0 counts as 1.
    value = std::clamp<uint32_t>(value, 1, getItemCount() + 1);
    const std::u16string title = item->getContent().title.wstring();
    // The system's list goes first. If it answers CB_ERR, the exception leaves before m_items has
    // changed, and the two still match.
    if (getNativeWindow()
        && send(CB_INSERTSTRING, value - 1, reinterpret_cast<LPARAM>(title.c_str())) == CB_ERR)
        throw CSystemError(ERROR_OUTOFMEMORY);
    m_items.insert(m_items.begin() + value - 1, std::move(item));
    // Numbers at or after the new place move up by one: with 3 chosen, an insertion at 2 makes it
    // 4. A 0 stays 0, because value is at least 1 here. The value saved for a cancel has to move
    // in the same way.
    for (uint32_t* chosen : { &m_value, &m_valueBefore })
        *chosen += *chosen >= value;
    // The number of the chosen item may have changed, so the system's selection is set again.
    highlight(m_value, paint);
}

void CRadioPopup::removeItem(uint32_t value, Paint paint)
{
    // Has to come before the clamp, whose bounds would be crossed in an empty list: 1 to 0.
    if (m_items.empty())
        return;
    value = std::clamp<uint32_t>(value, 1, getItemCount());
    m_items.erase(m_items.begin() + value - 1);
    // Numbers after the removed item move down. If the chosen item itself goes, the one before it
    // is chosen: 3 becomes 2, and 1 becomes 0, which is none. No message is sent for this.
    for (uint32_t* chosen : { &m_value, &m_valueBefore })
        *chosen -= *chosen >= value;
    send(CB_DELETESTRING, value - 1);
    highlight(m_value, paint);
}

void CRadioPopup::removeAllItems(Paint paint)
{
    m_items.clear();
    m_value = m_valueBefore = 0;
    send(CB_RESETCONTENT);
    redrawSelf(paint);
}

// What the user does in the list.

// The nearest item that can be chosen, on the way from one to the other and beyond; else where it came from.
uint32_t CRadioPopup::findSelectable(uint32_t value, uint32_t from) const
{
    if (isSelectable(value))
        return value;
    // If item 2 is a separator, the way from 1 to 2 ends at 3, and the way from 3 to 2 ends at 1.
    const int32_t step = value > from ? 1 : -1;
    // Counted in signed 64 bits, so that a step down from 0 gives -1 and ends the loop instead of
    // wrapping around.
    for (int64_t next = int64_t { value } + step; next >= 1 && next <= getItemCount(); next += step)
        if (isSelectable(static_cast<uint32_t>(next)))
            return static_cast<uint32_t>(next);
    return from;
}

bool CRadioPopup::handleCommand(WORD notification)
{
    switch (notification) {
    case CBN_DROPDOWN:
        // Where a cancel goes back to. The search for items that can be chosen starts from the
        // same place.
        m_valueBefore = m_value;
        m_highlighted = m_value;
        m_isCancelled = false;
        break;
    case CBN_SELCHANGE: {
        // With the list closed there is no highlight to correct; the choice is taken at
        // CBN_SELENDOK.
        if (!isDroppedDown())
            break;
        const uint32_t wanted = getHighlighted();
        // The last good item is the start of the search and then takes its result, so the
        // direction in which the user moves decides which side of a separator is reached.
        m_highlighted = findSelectable(wanted, m_highlighted);
        if (m_highlighted != wanted)
            highlight(m_highlighted, Paint::Now);
        break;
    }
    case CBN_SELENDOK: {
        // In the open list, a row that can't be chosen leaves the value as it is. With the list
        // closed the search goes on past such an item; otherwise a key could never step over a
        // separator.
        const uint32_t wanted = getHighlighted();
        const uint32_t chosen =
            isDroppedDown() && !isSelectable(wanted) ? m_value : findSelectable(wanted, m_value);
        if (chosen != wanted)
            highlight(chosen, Paint::Now);
        m_isCancelled = false;
        choose(chosen);
        break;
    }
    case CBN_SELENDCANCEL:
        if (getHighlighted() != m_value)
            highlight(m_value, Paint::Now);
        // Only noted here. CBN_CLOSEUP puts the old value back and clears the note, so that it
        // counts for one closing.
        m_isCancelled = true;
        break;
    case CBN_CLOSEUP:
        // The program may have set another value while the list was open.
        if (std::exchange(m_isCancelled, false)) {
            // If m_value is still the old one, choose sees no change and reports it only under
            // kRadio_ReportAll.
            highlight(m_valueBefore, Paint::Now);
            choose(m_valueBefore);
        }
        break;
    case CBN_SETFOCUS:
        becomeTarget(Resign::Ask);
        break;
    }
    return false;
}

void CRadioPopup::choose(uint32_t value)
{
    // The new value is in place before valueChanged runs, because overrides ask getValue for it.
    const uint32_t before = std::exchange(m_value, value);
    if (value != before || m_look.options & kRadio_ReportAll)
        valueChanged(before);
}

// The system is still busy with the list, so the message comes later.
void CRadioPopup::valueChanged(uint32_t before)
{
    // Without an ID or a supervisor nothing is sent. The message takes the values of this moment,
    // not those at its delivery.
    if (getID() && getSupervisor())
        postMessageEvent(
            CValMsg<uint32_t>(this, getID(), CValueMessage::kChanged, { m_value, before, before }),
            getSupervisor());
}

// A closed popup takes no letters: they may be mnemonics.
LRESULT CRadioPopup::handleKeyMessage(const CNativeMessage& native)
{
    const CKeyboardMessage message(native.message, native.wParam, native.lParam);
    const CKeyStroke& key = message.keyStroke();
    const bool isCommand = message.modifiers().has(CKeyModifiers::kCommand);
    bool isForWindow = isCommand;
    if (message.id() == frameworkIDs().keyDown) {
        // Kept for the character that follows. Enter closes an open list at key down, so its
        // character arrives when the list is already closed; without this it would go on to the
        // window as a fresh Enter.
        m_wasOpenAtKeyDown = isDroppedDown();
    } else {
        // The exchange clears the mark, so one key down covers only the next message that is not a
        // key down.
        const bool wasOpen = std::exchange(m_wasOpenAtKeyDown, false) || isDroppedDown();
        const bool isTyped = message.id() == frameworkIDs().keyChar
            && (key.isPrintable() || key.character == '\t' || key.isEnter() || key.isEscape());
        isForWindow |= !wasOpen && isTyped;
    }
    if (isForWindow)
        return CSystemControl::handleKeyMessage(native);
    const LRESULT result = callNativeProc(native);
    CWindow::resetKeyRepeat();
    return result;
}

// Looks.

LRESULT CRadioPopup::handleNativeMessage(const CNativeMessage& message)
{
    // The list sends this when it is about to be drawn, with its own window in lParam, which gives
    // the handle needed to move it.
    if (message.message == WM_CTLCOLORLISTBOX)
        keepListOnMonitor(reinterpret_cast<HWND>(message.lParam));
    return CSystemControl::handleNativeMessage(message);
}

void CRadioPopup::keepListOnMonitor(HWND list) const
{
    const CDesktop* desktop = CDesktop::get(true);
    ZalmoSDKWrapper& system = ZalmoSDKWrapper::instance();
    RECT field {}, place {};
    if (!desktop || !system.GetWindowRect(getNativeWindow(), &field) || !system.GetWindowRect(list, &place))
        return;
    const CRect& monitor = desktop->getMonitorForRect(fromSystem(field)).getBounds();
    // On a monitor from 0 to 1920, a list 300 wide at 1800 moves to 1620. A list wider than the
    // monitor starts at its left edge, since the outer max decides last.
    const int32_t left =
        std::max(std::min(place.left, monitor.right - (place.right - place.left)), monitor.left);
    if (left != place.left)
        system.SetWindowPos(list, nullptr, left, place.top, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

void CRadioPopup::draw(const CPaintRecord& record)
{
    paint(record);
    CSystemControl::draw(record);
}

// The answer is what lies behind the text.
CBrush CRadioPopup::drawField(CSystemPort& port, const CRect& rect, bool isFocused) const
{
    CDrawTools& tools = *CDrawTools::instance(true);
    const bool isOpen = isDroppedDown(), canBeUsed = isReachable() && isEnabled();
    port.fillRect(rect, tools.getBrush(kBrush_Face));
    CWidgetSkin(port, rect)
        .paintPopupField(rect, { .isPressed = isOpen, .isEnabled = canBeUsed, .isFocused = isFocused });
    // Disabled comes before open, which comes before the usual color.
    return CBrush(tools.getColor(!canBeUsed ? kColor_ButtonDisabled
            : isOpen                        ? kColor_ButtonPressed
                                            : kColor_Button));
}

LRESULT CRadioPopup::handleDrawItem(const DRAWITEMSTRUCT& record)
{
    const double scale = ZalmoSDKWrapper::instance().getWindowScale(getNativeWindow());
    // Scales the drawing, so the rectangle of the record, in device pixels, is turned back into
    // units below. Declared before the port, it is also undone after the port is gone.
    const stSetTemporaryGDIMatrix matrix(record.hDC, scale);
    CWrapperPort port(record.hDC);
    const DeviceScale toUnits(scale);
    const CRect rect = fromSystem(toUnits.toLogical(record.rcItem));
    const bool isField = record.itemState & ODS_COMBOBOXEDIT;
    // An itemID of -1 means that the system has nothing selected, and m_value is used; else the
    // index plus 1 is the value.
    const CRadioPopupItem* item = findItem(static_cast<INT>(record.itemID) < 0 ? m_value : record.itemID + 1);
    if (isField) {
        const CBrush background = drawField(port, rect, record.itemState & ODS_FOCUS);
        // The frame and the arrow stay.
        const CRect text { rect.left + 2, rect.top + 2, rect.right - kExtraWidth + 4, rect.bottom - 2 };
        if (item)
            item->draw(*this, { .port = port, .rect = text, .background = background, .showsPicture = true });
    } else if (item) {
        item->draw(*this,
            { .port = port,
                .rect = rect,
                .background = CComboItem::listBackground(),
                .list = this,
                .isHighlighted = (record.itemState & ODS_SELECTED) != 0 });
    }
    return 1;
}

}
