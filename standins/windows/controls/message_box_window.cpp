/*
 * Builds a modal message box out of a dialog window and child controls, and runs a message loop of
 * its own until there is an answer. The constructor measures the text, lays out icon, text, field
 * and buttons and centres the window, but "run" is what shows it. Keys are looked at in the loop
 * before they are dispatched, while clicks and the close box come in through the window procedure;
 * both leave their result in m_answer, which ends the loop. For as long as "run" lasts,
 * WindowsKeptBusy disables the owner or all other windows of the thread.
 */
#include "standins/windows/controls/message_box_window.h"

#include "standins/windows/controls.h"
#include "standins/windows/controls/control_painter.h"
#include "standins/windows/controls/message_box_icon.h"
#include "standins/windows/device_context.h"
#include "standins/windows/drawing.h"
#include "standins/windows/drawing/text_layout.h"
#include "standins/windows/message_box.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include "standins/windows/text_drawing.h"
#include "standins/windows/windowing/keyboard.h"
#include "standins/windows/windowing/window_classes.h"
#include <algorithm>

namespace {

constexpr const WCHAR* kDialogClass = u"#32770";
constexpr UINT kTextFormat = DT_WORDBREAK | DT_EDITCONTROL | DT_NOPREFIX;

struct Label
{
    INT button;
    std::u16string_view text;
};

// The letter behind the & is the key that pressLetter accepts. OK and Cancel have none.
constexpr Label kLabels[] = {
    { IDOK, u"OK" },
    { IDCANCEL, u"Cancel" },
    { IDABORT, u"&Abort" },
    { IDRETRY, u"&Retry" },
    { IDIGNORE, u"&Ignore" },
    { IDYES, u"&Yes" },
    { IDNO, u"&No" },
};

// The button has to be in the table, as the result of the search is not checked.
std::u16string_view labelOf(INT button)
{
    return std::ranges::find(kLabels, button, &Label::button)->text;
}

INT idOf(HWND control)
{
    return static_cast<INT>(GetWindowLongPtrW(control, GWLP_ID));
}

// An open list belongs to a window, and may close before the box is answered. It would take the box with it.
HWND lastingOwner(HWND window)
{
    // WS_CAPTION consists of two bits, WS_BORDER and WS_DLGFRAME. An owned popup with neither of
    // them counts as a list, and the search goes on with its owner, through as many lists as are
    // stacked up.
    constexpr LONG kKind = static_cast<LONG>(WS_POPUP | WS_CAPTION);
    const HWND owner = GetWindow(window, GW_OWNER);
    const bool isList = owner && (GetWindowLongW(window, GWL_STYLE) & kKind) == static_cast<LONG>(WS_POPUP);
    return isList ? lastingOwner(owner) : window;
}

// While a box is open, nothing can be done in its owner, or in any other window.
class WindowsKeptBusy
{
public:
    WindowsKeptBusy(HWND box, HWND owner, UINT style)
        : m_box(box)
        , m_areAll(style & MB_TASKMODAL)
    {
        if (owner)
            keepBusy(GetAncestor(owner, GA_ROOT));
        keepNewOnesBusy();
    }

    // The program may show other windows while the box waits. None of them gets the keyboard.
    void keepNewOnesBusy()
    {
        if (!m_areAll)
            return;
        // The windows are gathered before one is disabled, because EnableWindow sends messages,
        // and the code behind them may create or destroy windows during the enumeration.
        std::vector<HWND> all;
        EnumThreadWindows(
            GetWindowThreadProcessId(m_box, nullptr),
            [](HWND window, LPARAM list) -> BOOL {
                reinterpret_cast<std::vector<HWND>*>(list)->push_back(window);
                return TRUE;
            },
            reinterpret_cast<LPARAM>(&all));
        for (const HWND window : all)
            if (window != m_box)
                keepBusy(window);
        // A window that was just shown may have become the active one. Before the box is visible,
        // as during the constructor, there is nothing to give activation back to.
        if (const HWND active = GetActiveWindow(); active && active != m_box && IsWindowVisible(m_box))
            SetActiveWindow(m_box);
    }

    ~WindowsKeptBusy()
    {
        // This happens when "run" returns, while the box still exists. If the box were destroyed
        // first, its owner would still be disabled and Windows would activate some other window.
        for (const HWND window : m_windows)
            EnableWindow(window, TRUE);
    }

    WindowsKeptBusy(const WindowsKeptBusy&) = delete;
    WindowsKeptBusy& operator=(const WindowsKeptBusy&) = delete;

private:
    void keepBusy(HWND window)
    {
        // A window that is disabled already, perhaps by an outer box, is not remembered. Otherwise
        // this box would enable it too early.
        if (!IsWindowEnabled(window))
            return;
        m_windows.push_back(window);
        EnableWindow(window, FALSE);
    }

    const HWND m_box;
    const bool m_areAll;
    std::vector<HWND> m_windows;
};

}

MessageBoxWindow::MessageBoxWindow(Content content, HWND owner)
    : m_content(std::move(content))
    , m_owner(lastingOwner(owner))
{
    // Windows takes a color index plus one, cast to a brush handle, as the background of a class.
    WindowClasses::instance().add({ .name = kDialogClass,
        .procedure = procedure,
        .background = reinterpret_cast<HBRUSH>(UINT_PTR { COLOR_BTNFACE + 1 }) });
    const DWORD onTop = m_content.style & MB_SYSTEMMODAL ? WS_EX_TOPMOST : 0;
    // The size is only a start, as "build" sets the real one. A box that has to be answered, such
    // as Yes/No, gets no close box.
    m_window = CreateWindowExW(WS_EX_DLGMODALFRAME | onTop, kDialogClass, m_content.caption.c_str(),
        WS_POPUP | WS_CAPTION | (cancelButton() ? WS_SYSMENU : 0), 0, 0, m_sizes.mostTextWidth,
        m_sizes.mostTextWidth, m_owner, nullptr, nullptr, nullptr);
    // Messages sent during creation find no pointer here and go to DefWindowProcW. From now on the
    // procedure uses this object, which therefore must not move.
    SetWindowLongPtrW(m_window, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(this));
    build();
}

MessageBoxWindow::~MessageBoxWindow()
{
    DeleteObject(m_font);
    // The window may be gone already, destroyed together with its owner.
    if (!IsWindow(m_window))
        return;
    // With the pointer cleared, the messages of DestroyWindow no longer reach an object that is
    // being taken apart.
    SetWindowLongPtrW(m_window, GWLP_USERDATA, 0);
    DestroyWindow(m_window);
}

// The order matters: the font is needed to shorten the text, the shortened text to measure it, and
// its size to place the rest. "client" grows downwards with each part, and the window gets its
// size last.
void MessageBoxWindow::build()
{
    LOGFONTW font {};
    GetObjectW(GetStockObject(DEFAULT_GUI_FONT), sizeof font, &font);
    font.lfHeight = Screen::instance().scaled(font.lfHeight);
    m_font = CreateFontIndirectW(&font);
    shortenText();
    const HDC context = GetDC(m_window);
    SelectObject(context, m_font);
    m_text = { 0, 0, m_sizes.mostTextWidth, 0 };
    // DT_CALCRECT draws nothing and sets the right and bottom edges to what the text needs. As the
    // rectangle starts at 0, these are its width and height.
    DrawTextW(context, m_content.text.c_str(), -1, &m_text, kTextFormat | DT_CALCRECT);
    ReleaseDC(m_window, context);

    const bool hasIcon = m_content.style & 0xF0;
    const INT buttonCount = static_cast<INT>(m_content.buttons.size());
    const INT left = m_sizes.margin + (hasIcon ? m_sizes.icon + m_sizes.margin : 0);
    // Text lower than the icon is centred beside it: 16 high next to an icon of 32, it starts 8
    // below the margin. Higher text starts level with the icon.
    const INT textTop = m_sizes.margin + (hasIcon ? std::max((m_sizes.icon - m_text.bottom) / 2, 0) : 0);
    m_icon = { m_sizes.margin, m_sizes.margin, m_sizes.margin + m_sizes.icon, m_sizes.margin + m_sizes.icon };
    m_text = { left, textTop, left + m_text.right, textTop + m_text.bottom };

    // Three buttons of 88 with gaps of 8 and margins of 16 ask for at least 3 * 96 + 32 = 320,
    // even if the text is narrow.
    SIZE client { std::max(m_text.right + m_sizes.margin,
                      buttonCount * (m_sizes.button.cx + m_sizes.gap) + 2 * m_sizes.margin),
        std::max(m_text.bottom, hasIcon ? m_icon.bottom : 0) + m_sizes.margin };
    if (m_content.field) {
        client.cx = std::max(client.cx, left + m_sizes.fieldWidth + m_sizes.margin);
        // The height so far ends with a margin, so the field can start right there. Its id 0 tells
        // its notifications from those of the buttons.
        m_field = addChild(u"EDIT", *m_content.field, ES_AUTOHSCROLL | WS_BORDER,
            { left, client.cy, client.cx - m_sizes.margin, client.cy + m_sizes.fieldHeight }, 0);
        // All of the text is selected, so that typing replaces it.
        SendMessageW(m_field, EM_SETSEL, 0, -1);
        client.cy += m_sizes.fieldHeight + m_sizes.margin;
    }
    client.cy += m_sizes.button.cy + m_sizes.margin;
    addButtons(client);
    moveToTheMiddle(client);
}

// However long the text is, the buttons stay on the screen. What it asks stands at its beginning or at its
// end, so the middle has to go.
void MessageBoxWindow::shortenText()
{
    const TextLayout whole(m_content.text, kTextFormat, m_sizes.mostTextWidth, typefaceOf(m_font));
    const std::vector<TextLayout::Line>& lines = whole.lines();
    // The text may take three quarters of the screen: 1080 pixels and lines of 15 give 54 lines.
    // At least 3 are allowed, which leaves one at each end and one for the mark between them.
    const std::size_t most = std::max(GetSystemMetrics(SM_CYSCREEN) * 3 / 4 / lineHeight(m_font), 3);
    if (lines.size() <= most)
        return;
    const std::size_t atEachEnd = (most - 1) / 2;
    const std::u16string_view lastAbove = lines[atEachEnd - 1].text;
    // The lines are views into m_content.text, so this pointer reads on to the end of the whole
    // text. The new string is put together completely before it replaces the one they point into.
    const WCHAR* firstBelow = lines[lines.size() - atEachEnd].text.data();
    m_content.text = std::u16string(lines[0].text.data(), lastAbove.data() + lastAbove.size())
        + u"\n[\u2026]\n" + firstBelow;
}

void MessageBoxWindow::addButtons(SIZE client)
{
    const INT step = m_sizes.button.cx + m_sizes.gap;
    // The row ends at the right margin. With a width of 352, two buttons of 88, a gap of 8 and a
    // margin of 16, it starts at 352 - 16 + 8 - 192 = 152, and the last button ends at 336.
    INT left = client.cx - m_sizes.margin + m_sizes.gap - step * static_cast<INT>(m_content.buttons.size());
    const INT top = client.cy - m_sizes.margin - m_sizes.button.cy;
    for (const INT button : m_content.buttons) {
        addChild(u"BUTTON", std::u16string(labelOf(button)), BS_PUSHBUTTON,
            { left, top, left + m_sizes.button.cx, top + m_sizes.button.cy }, button);
        left += step;
    }
}

HWND MessageBoxWindow::addChild(
    const WCHAR* className, const std::u16string& text, DWORD style, const RECT& place, INT id)
{
    // For a child window the menu parameter carries its id, which idOf reads back and WM_COMMAND
    // reports.
    const HWND child = CreateWindowExW(0, className, text.c_str(), WS_CHILD | WS_VISIBLE | WS_TABSTOP | style,
        place.left, place.top, place.right - place.left, place.bottom - place.top, m_window,
        reinterpret_cast<HMENU>(LONG_PTR { id }), nullptr, nullptr);
    m_controls.push_back(child);
    return child;
}

void MessageBoxWindow::moveToTheMiddle(SIZE client)
{
    RECT whole, inside;
    GetWindowRect(m_window, &whole);
    GetClientRect(m_window, &inside);
    // The difference between the window and its client area is the frame and caption, which come
    // on top of the size that was laid out.
    const INT width = client.cx + whole.right - whole.left - inside.right;
    const INT height = client.cy + whole.bottom - whole.top - inside.bottom;
    MONITORINFO monitor { .cbSize = sizeof(MONITORINFO) };
    GetMonitorInfoW(MonitorFromWindow(m_owner, MONITOR_DEFAULTTOPRIMARY), &monitor);
    const RECT& free = monitor.rcWork;
    MoveWindow(m_window, (free.left + free.right - width) / 2, (free.top + free.bottom - height) / 2, width,
        height, FALSE);
}

// Returns 0 if the window was destroyed or the program is quitting before there is an answer.
INT MessageBoxWindow::run()
{
    WindowsKeptBusy others(m_window, m_owner, m_content.style);
    ShowWindow(m_window, SW_SHOW);
    // What hears of it may have closed the owner, and the box with it.
    if (IsWindow(m_window))
        focusOn(m_field ? m_field : *std::ranges::find(m_controls, m_content.defaultButton, idOf));
    MSG message;
    while (!m_answer && IsWindow(m_window)) {
        // Whatever the last message did, windows it has shown are disabled before the next wait.
        others.keepNewOnesBusy();
        if (GetMessageW(&message, nullptr, 0, 0) <= 0) {
            // The loop outside of this one has to end too.
            PostQuitMessage(static_cast<INT>(message.wParam));
            break;
        }
        if (!handleKey(message)) {
            TranslateMessage(&message);
            DispatchMessageW(&message);
        }
    }
    return m_answer;
}

std::u16string MessageBoxWindow::fieldText() const
{
    std::u16string text(GetWindowTextLengthW(m_field), u'\0');
    // The count includes the terminating zero, for which the string has room behind its last
    // character.
    GetWindowTextW(m_field, text.data(), static_cast<INT>(text.size()) + 1);
    return text;
}

INT MessageBoxWindow::cancelButton() const
{
    // A box with nothing but OK can be closed, which counts as OK. Yes/No and Abort/Retry/Ignore
    // give 0, and as 0 is no answer, Escape leaves them open.
    if (std::ranges::find(m_content.buttons, IDCANCEL) != m_content.buttons.end())
        return IDCANCEL;
    return m_content.buttons[0] == IDOK ? IDOK : 0;
}

// Answers whether the key is used up; if not, it is dispatched as usual. Keys for windows outside
// the box are left alone. Alt with a letter comes as WM_SYSKEYDOWN, so that it can press a button
// even from within the field.
bool MessageBoxWindow::handleKey(const MSG& message)
{
    const bool isAltHeld = message.message == WM_SYSKEYDOWN;
    if ((message.message != WM_KEYDOWN && !isAltHeld) || GetAncestor(message.hwnd, GA_ROOT) != m_window)
        return false;
    // A key that is held since before the box opened does not answer it.
    const bool isHeld = message.lParam & kWasDown;
    // F4 is among them because Alt+F4, if dispatched, would close the box.
    if (isHeld && (message.wParam == VK_RETURN || message.wParam == VK_ESCAPE || message.wParam == VK_F4))
        return true;
    switch (message.wParam) {
    case VK_RETURN:
        m_answer = buttonForEnter();
        return true;
    case VK_ESCAPE:
        m_answer = cancelButton();
        return true;
    case VK_TAB:
        moveFocus(GetKeyState(VK_SHIFT) < 0 ? -1 : 1);
        return true;
    }
    // All other keys are for the field when it has the focus.
    if (m_field && GetFocus() == m_field && !isAltHeld)
        return false;
    switch (message.wParam) {
    case VK_LEFT:
    case VK_UP:
        moveFocus(-1);
        return true;
    case VK_RIGHT:
    case VK_DOWN:
        moveFocus(1);
        return true;
    }
    return !isHeld && pressLetter(static_cast<INT>(message.wParam));
}

bool MessageBoxWindow::pressLetter(INT key)
{
    for (const INT button : m_content.buttons) {
        const std::u16string_view label = labelOf(button);
        // The key code of a letter is its capital in ASCII, and the labels mark capitals, so the
        // two can be compared directly.
        if (label.starts_with(u'&') && label[1] == key) {
            m_answer = button;
            return true;
        }
    }
    return false;
}

void MessageBoxWindow::moveFocus(INT by)
{
    const auto focused = std::ranges::find(m_controls, GetFocus());
    const std::size_t count = m_controls.size();
    // Adding the count keeps a step back from going below 0: from the first of three controls, (0
    // + 3 - 1) % 3 = 2. If none has the focus, the search ends at the count, which acts like the
    // first.
    focusOn(m_controls[(focused - m_controls.begin() + count + by) % count]);
}

void MessageBoxWindow::focusOn(HWND control)
{
    m_focused = control;
    SetFocus(control);
    // This comes after SetFocus, because buttonForEnter looks at the focus. The frame of the
    // default button thus follows it, and returns to the default button while the field is in use.
    for (const HWND button : m_controls)
        if (button != m_field)
            SendMessageW(button, BM_SETSTYLE,
                idOf(button) == buttonForEnter() ? BS_DEFPUSHBUTTON : BS_PUSHBUTTON, TRUE);
}

// The one that has the focus, if any has.
INT MessageBoxWindow::buttonForEnter() const
{
    const auto focused = std::ranges::find(m_controls, GetFocus());
    // The field has no answer of its own, so Enter in it presses the default button.
    return focused == m_controls.end() || *focused == m_field ? m_content.defaultButton : idOf(*focused);
}

void MessageBoxWindow::paint() const
{
    PAINTSTRUCT paint;
    const HDC context = BeginPaint(m_window, &paint);
    drawMessageBoxIcon(context, m_content.style, m_icon);
    SelectObject(context, m_font);
    SetTextColor(context, GetSysColor(COLOR_WINDOWTEXT));
    SetBkMode(context, TRANSPARENT);
    // DrawTextW wants a rectangle it may change, and this method is const.
    RECT place = m_text;
    DrawTextW(context, m_content.text.c_str(), -1, &place, kTextFormat);
    EndPaint(m_window, &paint);
}

LRESULT MessageBoxWindow::procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    auto* box = reinterpret_cast<MessageBoxWindow*>(GetWindowLongPtrW(window, GWLP_USERDATA));
    if (!box)
        return DefWindowProcW(window, message, wParam, lParam);
    switch (message) {
    case WM_PAINT:
        box->paint();
        return 0;
    case WM_ACTIVATE:
        // At this point the focus may still be in the box. DefWindowProcW gives it to the box
        // itself on the next activation, and WM_SETFOCUS then passes it on to this control.
        if (LOWORD(wParam) == WA_INACTIVE && IsChild(window, GetFocus()))
            box->m_focused = GetFocus();
        break;
    case WM_SETFOCUS:
        // It comes back to the control that had it.
        box->focusOn(box->m_focused);
        return 0;
    case WM_CLOSE:
        box->m_answer = box->cancelButton();
        return 0;
    case WM_COMMAND:
        // The id is the answer. The field has id 0 and cannot end the box.
        if (HIWORD(wParam) == BN_CLICKED && LOWORD(wParam))
            box->m_answer = LOWORD(wParam);
        return 0;
    case WM_DESTROY:
        // It goes with its owner, and "run" waits for a message before it looks.
        PostMessageW(nullptr, WM_NULL, 0, 0);
        break;
    }
    return DefWindowProcW(window, message, wParam, lParam);
}
