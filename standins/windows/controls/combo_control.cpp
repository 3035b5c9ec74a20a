/*
 * Runs a drop-down list as two windows: a field as high as one item, and a popup that exists while
 * the list is open, with m_list null whenever it is closed. Messages and keys change m_items and
 * m_chosen, and both windows are painted from these. The popup finds its combo through its user
 * data and hands mouse and painting back to it. Notifications are sent to the parent directly, so
 * its handlers can call back in here before a method has ended; state is therefore changed first
 * or tested again afterwards.
 */
#include "standins/windows/controls/combo_control.h"

#include "standins/windows/controls/control_painter.h"
#include "standins/windows/device_context.h"
#include "standins/windows/input.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include "standins/windows/windowing/window_layout.h"
#include <algorithm>

namespace {

// The edges of the field, above and below.
constexpr INT kFieldEdges = 6;

}

LRESULT ComboControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    // A message within these numbers that handleListMessage has no case for is answered with 0 and
    // does not reach passOn.
    if (message >= CB_ADDSTRING && message <= CB_SETDROPPEDWIDTH)
        return handleListMessage(message, wParam, lParam);
    switch (message) {
    case WM_NCCREATE:
        // The border and the scroll bar are those of the list.
        m_window.style &= ~(WS_BORDER | WS_VSCROLL);
        break;
    case WM_CREATE:
        // The window still has the height its maker asked for, so it has to be noted before
        // setHeights shrinks the window to the field.
        m_wholeHeight = m_window.size().cy;
        setHeights(-1, m_fieldHeight);
        return 0;
    case WM_WINDOWPOSCHANGING: {
        // Whatever is asked for, the window is as high as its field.
        auto& wanted = *reinterpret_cast<WINDOWPOS*>(lParam);
        // With a field of 15, a request for 200 keeps 200 as the whole height for open and makes
        // the window 21 high. A request for exactly 21 passes untouched, and a smaller one than
        // before does not shorten the open list.
        if (!(wanted.flags & SWP_NOSIZE) && wanted.cy != m_fieldHeight + kFieldEdges) {
            m_wholeHeight = std::max(wanted.cy, m_wholeHeight);
            wanted.cy = m_fieldHeight + kFieldEdges;
        }
        return 0;
    }
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
        SetFocus(m_window.handle);
        m_list ? close(Outcome::Cancelled) : open();
        return 0;
    case WM_KEYDOWN:
        pressKey(static_cast<INT>(wParam));
        return 0;
    case WM_SETFOCUS:
        redraw();
        tellParent(CBN_SETFOCUS);
        return 0;
    case WM_KILLFOCUS:
        // Closing comes first, so that the parent hears of the closed list before it hears of the
        // lost focus.
        close(Outcome::Cancelled);
        redraw();
        tellParent(CBN_KILLFOCUS);
        return 0;
    case WM_CANCELMODE:
    case WM_DESTROY:
        close(Outcome::Cancelled);
        break;
    case WM_ENABLE:
        redraw();
        return 0;
    case WM_ERASEBKGND:
        // Claims the background as done, because paint fills the whole field itself.
        return TRUE;
    }
    return passOn(message, wParam, lParam);
}

LRESULT ComboControl::handleListMessage(UINT message, WPARAM wParam, LPARAM lParam)
{
    // Looked up for every message, though wParam is an index in some of them only. It is null for
    // any index out of range, -1 included, and each case that uses it tests for that.
    Item* item = itemAt(wParam);
    switch (message) {
    case CB_ADDSTRING:
        return insert(m_items.size(), lParam);
    case CB_INSERTSTRING:
        return insert(static_cast<INT>(wParam) == -1 ? m_items.size() : wParam, lParam);
    case CB_DELETESTRING:
        if (!item)
            return CB_ERR;
        m_items.erase(m_items.begin() + static_cast<std::ptrdiff_t>(wParam));
        // The choice stays with its item: with 3 chosen, deleting 1 makes it 2, deleting 3 makes
        // it -1, and deleting 5 leaves it alone. The item has to be erased first, as choose reads
        // the text at the new index.
        if (const INT index = static_cast<INT>(wParam); index <= m_chosen)
            choose(index == m_chosen ? -1 : m_chosen - 1);
        return static_cast<LRESULT>(m_items.size());
    case CB_RESETCONTENT:
        m_items.clear();
        choose(-1);
        return 0;
    case CB_GETCOUNT:
        return static_cast<LRESULT>(m_items.size());
    case CB_GETCURSEL:
        return m_chosen;
    case CB_SETCURSEL:
        // An index out of range clears the choice, and the -1 returned then equals CB_ERR.
        choose(item ? static_cast<INT>(wParam) : -1);
        return m_chosen;
    case CB_GETLBTEXT:
        // Copies the closing null too, and the caller's buffer must have room for it. The length
        // returned leaves it out: "abc" writes four units and answers 3.
        if (item)
            std::copy_n(item->text.c_str(), item->text.size() + 1, reinterpret_cast<WCHAR*>(lParam));
        [[fallthrough]];
    case CB_GETLBTEXTLEN:
        return item ? static_cast<LRESULT>(item->text.size()) : CB_ERR;
    case CB_GETITEMDATA:
        return item ? item->data : CB_ERR;
    case CB_SETITEMDATA:
        if (item)
            item->data = lParam;
        return item ? 0 : CB_ERR;
    case CB_SETITEMHEIGHT:
        setHeights(static_cast<INT>(wParam), static_cast<INT>(lParam));
        return 0;
    case CB_GETITEMHEIGHT:
        return static_cast<INT>(wParam) == -1 ? m_fieldHeight : m_itemHeight;
    case CB_SHOWDROPDOWN:
        wParam ? open() : close(Outcome::Cancelled);
        return TRUE;
    case CB_GETDROPPEDSTATE:
        return m_list != nullptr;
    case CB_SETDROPPEDWIDTH:
        m_listWidth = static_cast<INT>(wParam);
        return m_listWidth;
    }
    return 0;
}

LRESULT ComboControl::insert(std::size_t index, LPARAM text)
{
    // An index equal to the size is valid and appends.
    if (index > m_items.size())
        return CB_ERR;
    // Without strings the parameter is the item's own value.
    const bool hasText = m_window.has(CBS_HASSTRINGS) || !m_window.has(CBS_OWNERDRAWFIXED);
    // The string is copied into the item, and its data stays 0 until CB_SETITEMDATA. A null text
    // gives an empty string.
    const Item item { hasText && text ? reinterpret_cast<const WCHAR*>(text) : u"", hasText ? 0 : text };
    m_items.insert(m_items.begin() + static_cast<std::ptrdiff_t>(index), item);
    // With 2 chosen, an insertion at 1 or 2 moves the choice to 3. No choice is -1, which is below
    // every index and so stays.
    if (static_cast<INT>(index) <= m_chosen)
        ++m_chosen;
    return static_cast<LRESULT>(index);
}

ComboControl::Item* ComboControl::itemAt(WPARAM index)
{
    // A negative index arrives as a huge unsigned number and fails the same test. The pointer is
    // good until the next insertion or deletion.
    return index < m_items.size() ? &m_items[index] : nullptr;
}

// An item of -1 means the field; any other value sets the one height that all rows share. The
// minimum of 1 keeps rowAt from dividing by zero.
void ComboControl::setHeights(INT item, INT height)
{
    (item == -1 ? m_fieldHeight : m_itemHeight) = std::max(height, 1);
    if (item == -1)
        SetWindowPos(m_window.handle, nullptr, 0, 0, m_window.size().cx, m_fieldHeight + kFieldEdges,
            SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// Takes -1 or a valid index, copies the item's text to the window and repaints both windows. It
// does not tell the parent; callers that act for the user do so themselves.
void ComboControl::choose(INT index)
{
    m_chosen = index;
    const std::u16string text = m_chosen < 0 ? u"" : m_items[m_chosen].text;
    m_window.text = text;
    redraw();
    if (m_list)
        InvalidateRect(m_list, nullptr, TRUE);
}

void ComboControl::open()
{
    if (m_list || m_window.isDestroyed)
        return;
    tellParent(CBN_DROPDOWN);
    // While handling CBN_DROPDOWN the parent may open the list or destroy the window, so both are
    // tested again. It may also fill the list, which is why the items are counted after this
    // point.
    if (m_list || m_window.isDestroyed)
        return;
    const RECT field = placeOnScreen(m_window);
    // The 2 is for the border above and below. With a whole height of 200 and a field of 21, at
    // most 179 are left: five rows of 15 take 77, while twenty would take 302 and are cut to 179.
    const INT most = std::max(m_wholeHeight - (field.bottom - field.top), m_itemHeight + 2);
    const INT height = std::min(static_cast<INT>(m_items.size()) * m_itemHeight + 2, most);
    const INT width = std::max(field.right - field.left, m_listWidth);
    // The list must not be activated, here or when shown: the combo would lose the focus, and
    // WM_KILLFOCUS closes the list.
    m_list = CreateWindowExW(WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE, kComboListClass, nullptr,
        WS_POPUP | WS_BORDER, field.left, field.bottom, width, height, m_window.handle, nullptr, nullptr,
        nullptr);
    // Set before the window is shown, since ComboListControl finds its combo here and paints
    // nothing of the list without it.
    SetWindowLongPtrW(m_list, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(m_window.handle));
    ShowWindow(m_list, SW_SHOWNOACTIVATE);
    // With the capture a press outside also reaches the list, where pressAt finds no row and
    // closes it.
    SetCapture(m_list);
}

void ComboControl::close(Outcome outcome)
{
    // Cleared before anything else, because releasing the capture, destroying the list and telling
    // the parent can all lead back here. The second call then finds null and ends.
    const HWND list = std::exchange(m_list, nullptr);
    if (!list)
        return;
    if (GetCapture() == list)
        ReleaseCapture();
    tellParent(outcome == Outcome::Chosen ? CBN_SELENDOK : CBN_SELENDCANCEL);
    DestroyWindow(list);
    redraw();
    tellParent(CBN_CLOSEUP);
    if (outcome == Outcome::Chosen)
        tellParent(CBN_SELCHANGE);
}

void ComboControl::pressKey(INT key)
{
    const INT last = static_cast<INT>(m_items.size()) - 1;
    INT next = m_chosen;
    switch (key) {
    case VK_F4:
        return m_list ? close(Outcome::Chosen) : open();
    case VK_RETURN:
        return close(Outcome::Chosen);
    case VK_ESCAPE:
        return close(Outcome::Cancelled);
    case VK_UP:
        next = std::max(m_chosen - 1, 0);
        break;
    case VK_DOWN:
        next = m_chosen + 1;
        break;
    case VK_HOME:
        next = 0;
        break;
    case VK_END:
        next = last;
        break;
    default:
        return;
    }
    // In an empty list last is -1, so each of these keys ends at -1 and changes nothing. Down on
    // the last item is brought back to it, and Up with nothing chosen gives 0.
    next = std::min(next, last);
    if (next == m_chosen)
        return;
    choose(next);
    // With an open list close sends this; with a closed one there is nothing to close, so it is
    // sent here.
    if (!m_list)
        tellParent(CBN_SELENDOK);
    tellParent(CBN_SELCHANGE);
}

INT ComboControl::rowAt(POINT place) const
{
    RECT inside {};
    GetClientRect(m_list, &inside);
    // With rows of 15, a height of 31 is row 2. Division rounds towards zero, so -5 would give row
    // 0; the test against the client area rules that out.
    const INT row = place.y / m_itemHeight;
    return contains(inside, place) && row < static_cast<INT>(m_items.size()) ? row : -1;
}

void ComboControl::pointAt(POINT place)
{
    const INT row = m_list ? rowAt(place) : -1;
    // The choice follows the mouse without a word to the parent. Moves within the same row do not
    // repaint.
    if (row >= 0 && row != m_chosen)
        choose(row);
}

void ComboControl::pressAt(POINT place)
{
    if (!m_list)
        return;
    const INT row = rowAt(place);
    // The row is chosen before the list closes, so that the parent already finds it when it is
    // told.
    if (row >= 0)
        choose(row);
    close(row >= 0 ? Outcome::Chosen : Outcome::Cancelled);
}

void ComboControl::paint()
{
    PAINTSTRUCT paint;
    BeginPaint(m_window.handle, &paint);
    const SIZE size = m_window.clientSize();
    const RECT all { 0, 0, size.cx, size.cy };
    ControlPainter(m_window.handle).fill(Region(all), pixelOf(GetSysColor(COLOR_WINDOW)));
    paintItem(m_window.handle, m_chosen, all,
        ODS_COMBOBOXEDIT | (GetFocus() == m_window.handle ? ODS_FOCUS | ODS_SELECTED : 0));
    EndPaint(m_window.handle, &paint);
}

void ComboControl::paintList()
{
    PAINTSTRUCT paint;
    BeginPaint(m_list, &paint);
    // Goes to the combo's own window with the handle of the list in lParam. The ground below is
    // the system's window colour, whatever the answer.
    SendMessageW(m_window.handle, WM_CTLCOLORLISTBOX, reinterpret_cast<WPARAM>(paint.hdc),
        reinterpret_cast<LPARAM>(m_list));
    RECT inside {};
    GetClientRect(m_list, &inside);
    ControlPainter(m_list).fill(Region(inside), pixelOf(GetSysColor(COLOR_WINDOW)));
    // Row i reaches from i to i + 1 times the item height, which rowAt relies on when it divides.
    for (INT i = 0; i < static_cast<INT>(m_items.size()); ++i)
        paintItem(m_list, i, { 0, i * m_itemHeight, inside.right, (i + 1) * m_itemHeight },
            i == m_chosen ? ODS_SELECTED : 0);
    EndPaint(m_list, &paint);
}

void ComboControl::paintItem(HWND where, INT index, const RECT& area, UINT state)
{
    if (m_window.has(WS_DISABLED))
        state |= ODS_DISABLED;
    const HDC context = m_window.has(CBS_OWNERDRAWFIXED) ? GetDC(where) : nullptr;
    if (context) {
        // With nothing chosen the index -1 becomes the largest UINT, and the data is 0, so that
        // m_items is not read.
        const DRAWITEMSTRUCT item { ODT_COMBOBOX, static_cast<UINT>(m_window.id), static_cast<UINT>(index),
            ODA_DRAWENTIRE, state, m_window.handle, context, area,
            index < 0 ? 0 : static_cast<UINT_PTR>(m_items[index].data) };
        SendMessageW(m_window.parent->handle, WM_DRAWITEM, static_cast<WPARAM>(m_window.id),
            reinterpret_cast<LPARAM>(&item));
        ReleaseDC(where, context);
        return;
    }
    ControlPainter painter(where);
    if (state & ODS_SELECTED)
        painter.fill(Region(area), pixelOf(GetSysColor(COLOR_HIGHLIGHT)));
    if (index >= 0)
        painter.write(m_font, m_items[index].text, { area.left + 2, area.top }, area);
}

LRESULT ComboListControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    const WindowHold owner = windowOf(reinterpret_cast<HWND>(m_window.userData));
    auto* combo = owner ? dynamic_cast<ComboControl*>(owner->control.get()) : nullptr;
    const POINT place { GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam) };
    // WM_NULL matches no case, so without a combo in the user data everything goes to passOn.
    switch (combo ? message : WM_NULL) {
    case WM_MOUSEMOVE:
        combo->pointAt(place);
        return 0;
    case WM_LBUTTONDOWN:
        // This may destroy the list's own window, so nothing of it is touched afterwards.
        combo->pressAt(place);
        return 0;
    case WM_PAINT:
        combo->paintList();
        return 0;
    }
    return passOn(message, wParam, lParam);
}
