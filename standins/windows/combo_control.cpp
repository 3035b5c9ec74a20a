/*
 * Runs a combo box whose list is a popup window of its own, which exists only while it is open;
 * list_ is null otherwise. ComboControl keeps the items, the choice and the painting of both
 * windows. ComboListControl only finds the combo through the user data of the list's window and
 * forwards mouse and paint messages to it. Changes by key, mouse or message go through choose,
 * which tells the parent nothing; pressKey and close send the notifications. The parent is told
 * synchronously and may call back into the control at that moment.
 */
#include "standins/windows/combo_control.h"

#include "standins/windows/control_painter.h"
#include "standins/windows/device_context.h"
#include "standins/windows/input.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include "standins/windows/window_layout.h"

#include <algorithm>

namespace {

// The edges of the field, above and below.
constexpr INT kFieldEdges = 6;

}

LRESULT ComboControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    // Messages in this range that the list code does not know are answered with 0 and never reach
    // the default procedure.
    if (message >= CB_ADDSTRING && message <= CB_SETDROPPEDWIDTH)
        return handleListMessage(message, wParam, lParam);
    switch (message) {
    case WM_CREATE:
        // The height at creation includes the room for the open list. It has to be noted before
        // setHeights shrinks the window to its field.
        wholeHeight_ = window_.size().cy;
        setHeights(-1, fieldHeight_);
        return 0;
    case WM_WINDOWPOSCHANGING: {
        // Whatever is asked for, the window is as high as its field.
        auto& wanted = *reinterpret_cast<WINDOWPOS*>(lParam);
        // With a field height of 20 the window is always 26 high. A request for 200 is remembered
        // as the room for field and list together, and then cut to 26.
        if (!(wanted.flags & SWP_NOSIZE) && wanted.cy != fieldHeight_ + kFieldEdges) {
            wholeHeight_ = std::max(wanted.cy, wholeHeight_);
            wanted.cy = fieldHeight_ + kFieldEdges;
        }
        return 0;
    }
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
        SetFocus(window_.handle);
        list_ ? close(Outcome::Cancelled) : open();
        return 0;
    case WM_KEYDOWN:
        pressKey(static_cast<INT>(wParam));
        return 0;
    case WM_SETFOCUS:
        redraw();
        tellParent(CBN_SETFOCUS);
        return 0;
    case WM_KILLFOCUS:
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
        // Nothing is erased beforehand, because paint fills the whole area itself.
        return TRUE;
    }
    return passOn(message, wParam, lParam);
}

LRESULT ComboControl::handleListMessage(UINT message, WPARAM wParam, LPARAM lParam)
{
    // For an index out of range, -1 included, this is null. Messages whose wParam is no index do
    // not use it.
    Item* item = itemAt(wParam);
    switch (message) {
    case CB_ADDSTRING:
        return insert(items_.size(), lParam);
    case CB_INSERTSTRING:
        return insert(static_cast<INT>(wParam) == -1 ? items_.size() : wParam, lParam);
    case CB_DELETESTRING:
        if (!item)
            return CB_ERR;
        items_.erase(items_.begin() + static_cast<std::ptrdiff_t>(wParam));
        // With item 3 chosen, deleting item 1 moves the choice to 2, deleting item 3 leaves none,
        // and deleting item 5 changes nothing.
        if (const INT index = static_cast<INT>(wParam); index <= chosen_)
            choose(index == chosen_ ? -1 : chosen_ - 1);
        return static_cast<LRESULT>(items_.size());
    case CB_RESETCONTENT:
        items_.clear();
        choose(-1);
        return 0;
    case CB_GETCOUNT:
        return static_cast<LRESULT>(items_.size());
    case CB_GETCURSEL:
        return chosen_;
    case CB_SETCURSEL:
        // An index out of range clears the choice, and the answer is then -1, the same as CB_ERR.
        choose(item ? static_cast<INT>(wParam) : -1);
        return chosen_;
    case CB_GETLBTEXT:
        // The closing zero is copied too, so the buffer needs one character more than
        // CB_GETLBTEXTLEN tells.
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
        return static_cast<INT>(wParam) == -1 ? fieldHeight_ : itemHeight_;
    case CB_SHOWDROPDOWN:
        wParam ? open() : close(Outcome::Cancelled);
        return TRUE;
    case CB_GETDROPPEDSTATE:
        return list_ != nullptr;
    case CB_SETDROPPEDWIDTH:
        listWidth_ = static_cast<INT>(wParam);
        return listWidth_;
    }
    return 0;
}

LRESULT ComboControl::insert(std::size_t index, LPARAM text)
{
    // An index equal to the count is allowed and appends.
    if (index > items_.size())
        return CB_ERR;
    // Without strings the parameter is the item's own value.
    const bool hasText = window_.has(CBS_HASSTRINGS) || !window_.has(CBS_OWNERDRAWFIXED);
    const Item item { hasText && text ? reinterpret_cast<const WCHAR*>(text) : u"", hasText ? 0 : text };
    items_.insert(items_.begin() + static_cast<std::ptrdiff_t>(index), item);
    // An item put at or before the chosen one pushes it down, so the same item stays chosen.
    // Without a choice, -1, this is never true.
    if (static_cast<INT>(index) <= chosen_)
        ++chosen_;
    return static_cast<LRESULT>(index);
}

ComboControl::Item* ComboControl::itemAt(WPARAM index)
{
    return index < items_.size() ? &items_[index] : nullptr;
}

// An item of -1 means the field; other values set the one height that all rows share. The lower
// limit of 1 keeps rowAt from dividing by zero.
void ComboControl::setHeights(INT item, INT height)
{
    (item == -1 ? fieldHeight_ : itemHeight_) = std::max(height, 1);
    if (item == -1)
        SetWindowPos(window_.handle, nullptr, 0, 0, window_.size().cx, fieldHeight_ + kFieldEdges,
            SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

void ComboControl::choose(INT index)
{
    chosen_ = index;
    const std::u16string text = chosen_ < 0 ? u"" : items_[chosen_].text;
    // The window's text follows the choice, and is empty without one.
    window_.text = text;
    redraw();
    if (list_)
        InvalidateRect(list_, nullptr, TRUE);
}

void ComboControl::open()
{
    if (list_ || window_.isDestroyed)
        return;
    // The parent may fill the list in answer to this, so the items are counted only afterwards. It
    // may also open the list or destroy the window, hence the second test.
    tellParent(CBN_DROPDOWN);
    if (list_ || window_.isDestroyed)
        return;
    const RECT field = placeOnScreen(window_);
    // If the whole height is 200, the field 26 and a row 16, there is room for 174. Five items
    // then take 82, while twenty would need 322 and get 174. There is room for at least one row.
    const INT most = std::max(wholeHeight_ - (field.bottom - field.top), itemHeight_ + 2);
    const INT height = std::min(static_cast<INT>(items_.size()) * itemHeight_ + 2, most);
    const INT width = std::max(field.right - field.left, listWidth_);
    list_ = CreateWindowExW(WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE, kComboListClass, nullptr,
        WS_POPUP | WS_BORDER, field.left, field.bottom, width, height, window_.handle, nullptr, nullptr,
        nullptr);
    // Until this is set, the list's window finds no combo and leaves its messages to the default
    // handling; so it comes before the window is shown.
    SetWindowLongPtrW(list_, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(window_.handle));
    ShowWindow(list_, SW_SHOWNOACTIVATE);
    // With the capture, a press outside the list arrives at pressAt as well and closes it.
    SetCapture(list_);
}

void ComboControl::close(Outcome outcome)
{
    // The handle is cleared first, so a call that comes back in while the capture is released, the
    // parent is told or the window is destroyed finds nothing left to close.
    const HWND list = std::exchange(list_, nullptr);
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
    const INT last = static_cast<INT>(items_.size()) - 1;
    INT next = chosen_;
    switch (key) {
    case VK_F4:
        return list_ ? close(Outcome::Chosen) : open();
    case VK_RETURN:
        return close(Outcome::Chosen);
    case VK_ESCAPE:
        return close(Outcome::Cancelled);
    case VK_UP:
        next = std::max(chosen_ - 1, 0);
        break;
    case VK_DOWN:
        next = chosen_ + 1;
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
    // In an empty list the last index is -1, so each key ends at -1 and changes nothing. Down on
    // the last item is cut back in the same way.
    next = std::min(next, last);
    if (next == chosen_)
        return;
    choose(next);
    // With the list open, close reports later how the selection ended.
    if (!list_)
        tellParent(CBN_SELENDOK);
    tellParent(CBN_SELCHANGE);
}

INT ComboControl::rowAt(POINT place) const
{
    RECT inside {};
    GetClientRect(list_, &inside);
    // With rows of 16, a y of 40 is in row 2. Division rounds towards zero, so a y of -5 would
    // give row 0; the test against the client area rules that out.
    const INT row = place.y / itemHeight_;
    return contains(inside, place) && row < static_cast<INT>(items_.size()) ? row : -1;
}

void ComboControl::pointAt(POINT place)
{
    const INT row = list_ ? rowAt(place) : -1;
    // Moving over a row already chooses it, which highlights it and shows its text in the field.
    // Staying on the same row causes no new painting.
    if (row >= 0 && row != chosen_)
        choose(row);
}

void ComboControl::pressAt(POINT place)
{
    if (!list_)
        return;
    const INT row = rowAt(place);
    if (row >= 0)
        choose(row);
    close(row >= 0 ? Outcome::Chosen : Outcome::Cancelled);
}

void ComboControl::paint()
{
    PAINTSTRUCT paint;
    BeginPaint(window_.handle, &paint);
    const SIZE size = window_.clientSize();
    const RECT all { 0, 0, size.cx, size.cy };
    ControlPainter(window_.handle).fill(Region(all), pixelOf(GetSysColor(COLOR_WINDOW)));
    paintItem(window_.handle, chosen_, all,
        ODS_COMBOBOXEDIT | (GetFocus() == window_.handle ? ODS_FOCUS | ODS_SELECTED : 0));
    EndPaint(window_.handle, &paint);
}

void ComboControl::paintList()
{
    PAINTSTRUCT paint;
    BeginPaint(list_, &paint);
    // This goes to the combo's own window, not to its parent, and the answer is not used.
    SendMessageW(window_.handle, WM_CTLCOLORLISTBOX, reinterpret_cast<WPARAM>(paint.hdc),
        reinterpret_cast<LPARAM>(list_));
    RECT inside {};
    GetClientRect(list_, &inside);
    ControlPainter(list_).fill(Region(inside), pixelOf(GetSysColor(COLOR_WINDOW)));
    // Rows are laid out from the top without scrolling, and rowAt must divide the height in the
    // same way.
    for (INT i = 0; i < static_cast<INT>(items_.size()); ++i)
        paintItem(list_, i, { 0, i * itemHeight_, inside.right, (i + 1) * itemHeight_ },
            i == chosen_ ? ODS_SELECTED : 0);
    EndPaint(list_, &paint);
}

void ComboControl::paintItem(HWND where, INT index, const RECT& area, UINT state)
{
    if (window_.has(WS_DISABLED))
        state |= ODS_DISABLED;
    // Owner-drawn items are left to the parent, for the field as well as for the rows. An index of
    // -1 arrives there as the largest UINT, with 0 as its data.
    const HDC context = window_.has(CBS_OWNERDRAWFIXED) ? GetDC(where) : nullptr;
    if (context) {
        const DRAWITEMSTRUCT item { ODT_COMBOBOX, static_cast<UINT>(window_.id), static_cast<UINT>(index),
            ODA_DRAWENTIRE, state, window_.handle, context, area,
            index < 0 ? 0 : static_cast<UINT_PTR>(items_[index].data) };
        SendMessageW(window_.parent->handle, WM_DRAWITEM, static_cast<WPARAM>(window_.id),
            reinterpret_cast<LPARAM>(&item));
        ReleaseDC(where, context);
        return;
    }
    ControlPainter painter(where);
    if (state & ODS_SELECTED)
        painter.fill(Region(area), pixelOf(GetSysColor(COLOR_HIGHLIGHT)));
    if (index >= 0)
        painter.write(font_, items_[index].text, { area.left + 2, area.top }, area);
}

LRESULT ComboListControl::handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    const WindowHold owner = windowOf(reinterpret_cast<HWND>(window_.userData));
    auto* combo = owner ? dynamic_cast<ComboControl*>(owner->control.get()) : nullptr;
    const POINT place { GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam) };
    // Without a combo the switch sees WM_NULL, which matches no case, and the real message goes to
    // passOn.
    switch (combo ? message : WM_NULL) {
    case WM_MOUSEMOVE:
        combo->pointAt(place);
        return 0;
    case WM_LBUTTONDOWN:
        combo->pressAt(place);
        return 0;
    case WM_PAINT:
        combo->paintList();
        return 0;
    }
    return passOn(message, wParam, lParam);
}
