/*
 * Shows a popup menu in a window of its own and finds out which item is chosen, by the user or by
 * a choice prepared in advance. TrackPopupMenuEx lets the owner fill the menu, then PopupMenu
 * copies the items, measures them into rows, opens and draws. Its loop takes keys and mouse
 * messages until an item is chosen or the menu is left. The choice is recorded with the attendant
 * and then returned or posted to the owner as a command. Submenus are searched only for prepared
 * choices; the window shows a single level.
 */
#include "standins/windows/controls/popup_menu.h"

#include "standins/windows/controls/control_painter.h"
#include "standins/windows/controls/menu_table.h"
#include "standins/windows/device_context.h"
#include "standins/windows/monitor.h"
#include "standins/windows/user/attendant.h"
#include "standins/windows/windowing/desktop.h"
#include <algorithm>
#include <cstdlib>

namespace {

constexpr uint32_t kGround = 0xFFF0F0F0;
constexpr uint32_t kSelected = 0xFF3399FF;
constexpr uint32_t kLine = 0xFFA0A0A0;
constexpr uint32_t kSign = 0xFF000000;
constexpr INT kMargin = 3;
constexpr INT kTextIndent = 28;
constexpr INT kRightMargin = 16;
constexpr INT kSeparatorHeight = 9;

bool canBeChosen(const Menu::Item& item)
{
    return !(item.type & MFT_SEPARATOR) && !(item.state & MFS_DISABLED);
}

// Behind a TAB stands the shortcut.
std::u16string_view shortcutOf(const Menu::Item& item)
{
    // For "Open", a TAB and "Ctrl+O" this gives "Ctrl+O". A text without a TAB has no shortcut.
    const std::size_t tab = item.text.find(u'\t');
    return tab == item.text.npos ? std::u16string_view() : std::u16string_view(item.text).substr(tab + 1);
}

INT shortcutWidth(const Menu::Item& item)
{
    const std::u16string_view shortcut = shortcutOf(item);
    return shortcut.empty() ? 0 : textWidth(nullptr, shortcut) + kRightMargin;
}

Region checkMark(POINT middle)
{
    constexpr INT kSize = 9;
    constexpr INT kLowest = 3;
    Region mark;
    // Each column is two pixels high. Around the middle (14, 20) the lower pixel starts at (10,
    // 20), goes down to (13, 23) and rises to (18, 18), which makes the short and the long arm.
    for (INT i = 0; i < kSize; ++i) {
        const INT x = middle.x - kSize / 2 + i;
        const INT y = middle.y + kLowest - std::abs(i - kLowest);
        mark |= Region(x, y - 1, x + 1, y + 1);
    }
    return mark;
}

// A menu on the screen, until an item is chosen or the user turns away from it.
class PopupMenu
{
public:
    PopupMenu(std::shared_ptr<Menu> menu, HWND owner)
        : m_menu(std::move(menu))
        , m_items(m_menu->items)
        , m_owner(owner)
    {
        INT top = kMargin;
        // Measuring may send a message to the owner, so this goes over the copy of the items and
        // not over the menu itself.
        for (const Menu::Item& item : m_items) {
            const SIZE size = measure(item);
            m_rows.push_back({ kMargin, top, kMargin, top + size.cy });
            m_width = std::max(m_width, size.cx);
            top += size.cy;
        }
        // The width is known only after the last item is measured. If the widest needs 100, the
        // rows reach from 3 to 103 and the menu is 106 wide.
        for (RECT& row : m_rows)
            row.right = kMargin + m_width;
        m_height = top + kMargin;
        m_width += 2 * kMargin;
    }

    ~PopupMenu()
    {
        // There is no window if "open" was not called, and it may be gone already together with
        // its owner.
        if (m_window && IsWindow(m_window))
            DestroyWindow(m_window);
    }

    PopupMenu(const PopupMenu&) = delete;
    PopupMenu& operator=(const PopupMenu&) = delete;

    void open(POINT place, UINT flags)
    {
        // The place is the point that the flags align to. A menu 106 wide moves left by 106 for
        // TPM_RIGHTALIGN and by 53 for TPM_CENTERALIGN.
        place.x -= flags & TPM_RIGHTALIGN ? m_width : flags & TPM_CENTERALIGN ? m_width / 2 : 0;
        place.y -= flags & TPM_BOTTOMALIGN ? m_height : flags & TPM_VCENTERALIGN ? m_height / 2 : 0;
        MONITORINFO monitor { .cbSize = sizeof(MONITORINFO) };
        GetMonitorInfoW(MonitorFromPoint(place, MONITOR_DEFAULTTONEAREST), &monitor);
        const RECT& all = monitor.rcMonitor;
        // On a monitor from 0 to 1920, a menu 200 wide asked for at 1850 opens at 1720. The left
        // and top limits are applied last, so a menu larger than the monitor still shows its
        // beginning.
        place.x = std::max(std::min(place.x, all.right - m_width), all.left);
        place.y = std::max(std::min(place.y, all.bottom - m_height), all.top);
        // The window never becomes active, so the keyboard focus stays where it was.
        m_window = CreateWindowExW(WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE, kMenuClass, nullptr,
            WS_POPUP, place.x, place.y, m_width, m_height, m_owner, nullptr, nullptr, nullptr);
        ShowWindow(m_window, SW_SHOWNOACTIVATE);
        draw();
    }

    // The item that the user chooses; null for none.
    const Menu::Item* run()
    {
        // With the capture, presses outside of the menu arrive here too. If another window takes
        // the capture, the menu ends.
        SetCapture(m_window);
        while (m_isOpen && !hasChanged() && GetCapture() == m_window && isSomebodyThere()) {
            MSG message;
            if (GetMessageW(&message, nullptr, 0, 0) <= 0) {
                // The loops around this one have to end as well.
                PostQuitMessage(static_cast<INT>(message.wParam));
                break;
            }
            // The program may have changed the menu while it waited.
            if (hasChanged() || !handle(message)) {
                TranslateMessage(&message);
                DispatchMessageW(&message);
            }
        }
        if (GetCapture() == m_window)
            ReleaseCapture();
        // The press that ends the menu is also one for what lies there.
        if (m_pressElsewhere) {
            // The press goes back into the queue once the capture is released, so the next loop to
            // read it handles it like any other.
            Desktop& desktop = Desktop::instance();
            std::lock_guard guard(desktop.lock);
            desktop.queue.putBack(*m_pressElsewhere);
        }
        // Points into m_items, so it is valid only as long as this object.
        return m_chosen;
    }

private:
    // Entries have come or gone while the menu is open, or all of it has.
    bool hasChanged() const { return m_menu->items.size() != m_rows.size(); }

    // On a screen without a user nothing will ever be chosen.
    static bool isSomebodyThere()
    {
        Desktop& desktop = Desktop::instance();
        std::lock_guard guard(desktop.lock);
        // Without a guide, a busy user or waiting input, GetMessageW might wait forever. This is
        // asked again before each message.
        return desktop.userGuide || desktop.user.isBusy() || desktop.queue.hasInput();
    }

    SIZE measure(const Menu::Item& item) const
    {
        const INT rowHeight = GetSystemMetrics(SM_CYMENU);
        if (item.type & MFT_SEPARATOR)
            return { 0, kSeparatorHeight };
        // A label 40 wide with a shortcut of 50 needs 2 * 28 + 40 + 50 + 16 = 162.
        if (!(item.type & MFT_OWNERDRAW))
            return { 2 * kTextIndent + textWidth(nullptr, labelOf(item)) + shortcutWidth(item), rowHeight };
        // The owner answers by changing this structure. If it does not, the usual row height
        // stays, with a width of 0.
        MEASUREITEMSTRUCT wanted { .CtlType = ODT_MENU,
            .itemID = item.id,
            .itemHeight = static_cast<UINT>(rowHeight),
            .itemData = item.data };
        SendMessageW(m_owner, WM_MEASUREITEM, 0, reinterpret_cast<LPARAM>(&wanted));
        return { static_cast<INT>(wanted.itemWidth), static_cast<INT>(wanted.itemHeight) };
    }

    void draw()
    {
        ControlPainter painter(m_window);
        // The second fill is one pixel smaller on each side and leaves the first as a frame.
        painter.fill(Region(0, 0, m_width, m_height), kLine);
        painter.fill(Region(1, 1, m_width - 1, m_height - 1), kGround);
        for (std::size_t i = 0; i < m_rows.size(); ++i)
            drawRow(painter, i);
    }

    void drawRow(ControlPainter& painter, std::size_t index)
    {
        const Menu::Item& item = m_items[index];
        const RECT& row = m_rows[index];
        const INT middle = (row.top + row.bottom) / 2;
        if (item.type & MFT_SEPARATOR)
            return painter.fill(Region(row.left, middle, row.right, middle + 1), kLine);
        // The ground comes before the owner's drawing and the text, which it would otherwise
        // cover.
        if (index == m_selected)
            painter.fill(Region(row), kSelected);
        if (item.type & MFT_OWNERDRAW)
            return drawByOwner(item, row, index == m_selected);
        const bool isDisabled = item.state & MFS_DISABLED;
        // Being disabled counts before being selected, since the mouse can select a disabled item
        // too.
        painter.setTextColor(GetSysColor(isDisabled ? COLOR_GRAYTEXT
                : index == m_selected               ? COLOR_HIGHLIGHTTEXT
                                                    : COLOR_MENUTEXT));
        const INT top = middle - lineHeight(nullptr) / 2;
        painter.write(nullptr, labelOf(item), { row.left + kTextIndent, top }, row);
        if (const std::u16string_view shortcut = shortcutOf(item); !shortcut.empty())
            painter.write(
                nullptr, shortcut, { row.right - kRightMargin - textWidth(nullptr, shortcut), top }, row);
        // The mark stands in the middle of the space left of the text.
        if (item.state & MFS_CHECKED)
            painter.fill(checkMark({ row.left + kTextIndent / 2, middle }), isDisabled ? kLine : kSign);
    }

    void drawByOwner(const Menu::Item& item, const RECT& row, bool isSelected)
    {
        const HDC context = GetDC(m_window);
        if (!context)
            return;
        const UINT state = (isSelected ? ODS_SELECTED : 0) | (item.state & MFS_CHECKED ? ODS_CHECKED : 0)
            | (item.state & MFS_DISABLED ? ODS_GRAYED | ODS_DISABLED : 0);
        const DRAWITEMSTRUCT wanted { ODT_MENU, 0, item.id, ODA_DRAWENTIRE, state, m_window, context, row,
            item.data };
        SendMessageW(m_owner, WM_DRAWITEM, 0, reinterpret_cast<LPARAM>(&wanted));
        ReleaseDC(m_window, context);
    }

    // Answers whether the message was meant for the menu. While it is open, it gets all that the mouse does.
    bool handle(const MSG& message)
    {
        // Keys are taken whichever window they are meant for, because the menu does not have the
        // focus.
        if (message.message == WM_KEYDOWN) {
            pressKey(static_cast<INT>(message.wParam));
            return true;
        }
        if (message.hwnd != m_window || message.message < WM_MOUSEFIRST || message.message > WM_MOUSELAST)
            return false;
        // The coordinates are signed and relative to the menu: a press to the left of it has a
        // negative x.
        const POINT place { GET_X_LPARAM(message.lParam), GET_Y_LPARAM(message.lParam) };
        // Off the rows, rowAt gives the number of rows, which selects nothing.
        if (message.message == WM_MOUSEMOVE)
            select(rowAt(place));
        // Releasing the button chooses, so an item can be clicked or dragged to. A release outside
        // of the rows is ignored and leaves the menu open.
        if (message.message == WM_LBUTTONUP)
            choose(rowAt(place));
        const bool isPress = message.message == WM_LBUTTONDOWN || message.message == WM_RBUTTONDOWN;
        if (isPress && !contains(RECT { 0, 0, m_width, m_height }, place)) {
            m_isOpen = false;
            m_pressElsewhere = message;
        }
        return true;
    }

    void pressKey(INT key)
    {
        if (key == VK_ESCAPE)
            m_isOpen = false;
        // With nothing selected, "choose" refuses the index and the menu stays open.
        if (key == VK_RETURN)
            choose(m_selected);
        // A step up is written as one short of a full round: with five rows, from row 2 it is (2 +
        // 4) % 5 = 1. The index needs no sign this way.
        if (key == VK_DOWN || key == VK_UP)
            step(key == VK_DOWN ? 1 : m_rows.size() - 1);
    }

    void step(std::size_t by)
    {
        // With nothing selected, the start is chosen so that the first step enters at an end: of
        // five rows, down goes from 4 to 0 and up from 0 to 4.
        std::size_t next = m_selected < m_rows.size() ? m_selected : by == 1 ? m_rows.size() - 1 : 0;
        // One round at most, so a menu with nothing but separators or disabled items does not loop
        // forever. An empty menu does not enter the loop.
        for (std::size_t tries = m_rows.size(); tries; --tries) {
            next = (next + by) % m_rows.size();
            if (canBeChosen(m_items[next]))
                return select(next);
        }
    }

    std::size_t rowAt(POINT place) const
    {
        return std::ranges::find_if(m_rows, [&](const RECT& row) { return contains(row, place); })
            - m_rows.begin();
    }

    void select(std::size_t index)
    {
        // Draws again only if the selection changes, as each move of the mouse ends up here.
        if (std::exchange(m_selected, index) != index)
            draw();
    }

    void choose(std::size_t index)
    {
        if (index >= m_rows.size() || !canBeChosen(m_items[index]))
            return;
        m_chosen = &m_items[index];
        m_isOpen = false;
    }

    // Kept alive by this share, and compared with the rows by hasChanged. It has to stand before
    // m_items, which is copied from it.
    std::shared_ptr<Menu> m_menu;
    // As they were: the owner may change the menu while it is asked to measure or draw it.
    const std::vector<Menu::Item> m_items;
    HWND m_owner;
    HWND m_window = nullptr;
    std::vector<RECT> m_rows;
    INT m_width = 0;
    INT m_height = 0;
    // Lies outside of any row, so nothing is selected at first.
    std::size_t m_selected = ~std::size_t { 0 };
    const Menu::Item* m_chosen = nullptr;
    bool m_isOpen = true;
    std::optional<MSG> m_pressElsewhere;
};

const Menu::Item* findByText(const Menu& menu, std::u16string_view text)
{
    for (const Menu::Item& item : menu.items) {
        // An item is compared before its submenu is searched, and the first match from the top
        // wins. Items that cannot be chosen do not match, but their submenus are still looked
        // through.
        if (canBeChosen(item) && !item.text.empty() && labelOf(item) == text)
            return &item;
        const auto submenu = item.submenu ? MenuTable::instance().find(item.submenu) : nullptr;
        if (const Menu::Item* found = submenu ? findByText(*submenu, text) : nullptr)
            return found;
    }
    return nullptr;
}

std::optional<std::u16string> takePreparedChoice()
{
    Attendant& attendant = Attendant::instance();
    std::lock_guard guard(attendant.lock);
    if (attendant.menuChoices.empty())
        return std::nullopt;
    // Taken out of the queue, so each prepared choice serves one menu, whether or not it matches
    // an item.
    std::u16string choice = std::move(attendant.menuChoices.front());
    attendant.menuChoices.pop_front();
    return choice;
}

}

BOOL TrackPopupMenuEx(HMENU handle, UINT flags, INT x, INT y, HWND owner, const TPMPARAMS*)
{
    const auto menu = MenuTable::instance().find(handle);
    if (!menu || !windowOf(owner))
        return FALSE;
    // The owner may fill or change the menu in answer to this, so it has to come before PopupMenu
    // copies the items.
    if (!(flags & TPM_NONOTIFY))
        SendMessageW(owner, WM_INITMENUPOPUP, reinterpret_cast<WPARAM>(handle), 0);

    PopupMenu popup(menu, owner);
    popup.open({ x, y }, flags);
    const auto prepared = takePreparedChoice();
    // The menu is opened in both cases, so the owner measures and draws its items even when the
    // choice is prepared. A prepared text without a match counts as no choice, and nobody is
    // asked.
    const Menu::Item* chosen = prepared ? findByText(*menu, *prepared) : popup.run();
    const UINT id = chosen ? chosen->id : 0;
    {
        // The lock is taken only now, since the owner's code may run while the menu is open.
        Attendant& attendant = Attendant::instance();
        std::lock_guard guard(attendant.lock);
        attendant.menus.push_back({ WindowsDriver::itemsOf(handle), { x, y }, owner, id });
    }
    if (flags & TPM_RETURNCMD)
        return static_cast<BOOL>(id);
    // The command is posted and not sent, so the owner handles it after this function has
    // returned. Without a choice there is no command.
    if (id)
        PostMessageW(owner, WM_COMMAND, id, 0);
    return TRUE;
}
