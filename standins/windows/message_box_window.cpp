/*
 * Shows a message box as a real window and runs a message loop until there is an answer. The
 * constructor creates the window hidden, and build measures the text, places the field and the
 * buttons, then sizes and centres the whole. run disables other windows and offers each message to
 * handleKey before it is dispatched to procedure. Both report through answer_, which ends the loop
 * once it is not 0. The answer leaves the window in place, so fieldText still works until the
 * destructor.
 */
#include "standins/windows/message_box_window.h"

#include "standins/windows/controls.h"
#include "standins/windows/device_context.h"
#include "standins/windows/drawing.h"
#include "standins/windows/message_box.h"
#include "standins/windows/message_box_icon.h"
#include "standins/windows/monitor.h"
#include "standins/windows/painting.h"
#include "standins/windows/text_drawing.h"
#include "standins/windows/window_classes.h"

#include <algorithm>

namespace {

constexpr const WCHAR* kDialogClass = u"#32770";
// Measuring and painting must share these flags, or the lines would break in different places.
// DT_NOPREFIX shows an "&" in the text as it is.
constexpr UINT kTextFormat = DT_WORDBREAK | DT_NOPREFIX;
constexpr INT kMargin = 16;
constexpr INT kGap = 8;
constexpr INT kIconSize = 32;
constexpr INT kMostTextWidth = 560;
constexpr INT kFieldWidth = 320;
constexpr INT kFieldHeight = 24;
constexpr SIZE kButtonSize { 88, 26 };

struct Label
{
    INT button;
    std::u16string_view text;
};

constexpr Label kLabels[] = {
    { IDOK, u"OK" },
    { IDCANCEL, u"Cancel" },
    { IDABORT, u"&Abort" },
    { IDRETRY, u"&Retry" },
    { IDIGNORE, u"&Ignore" },
    { IDYES, u"&Yes" },
    { IDNO, u"&No" },
};

std::u16string_view labelOf(INT button)
{
    // The button must be one of kLabels, since the search result is used as it is.
    return std::ranges::find(kLabels, button, &Label::button)->text;
}

INT idOf(HWND control)
{
    return static_cast<INT>(GetWindowLongPtrW(control, GWLP_ID));
}

// While a box is open, nothing can be done in its owner, or in any other window.
class WindowsKeptBusy
{
public:
    WindowsKeptBusy(HWND box, HWND owner, UINT style)
    {
        // Disabling the top-level window keeps input from everything within it, whichever child
        // the owner is.
        if (owner)
            keepBusy(GetAncestor(owner, GA_ROOT));
        if (!(style & MB_TASKMODAL))
            return;
        // The callback cannot capture anything, so the list travels in the LPARAM. Windows are
        // disabled only after the enumeration has ended.
        std::vector<HWND> all;
        EnumThreadWindows(
            GetWindowThreadProcessId(box, nullptr),
            [](HWND window, LPARAM list) -> BOOL {
                reinterpret_cast<std::vector<HWND>*>(list)->push_back(window);
                return TRUE;
            },
            reinterpret_cast<LPARAM>(&all));
        for (const HWND window : all)
            if (window != box)
                keepBusy(window);
    }

    ~WindowsKeptBusy()
    {
        for (const HWND window : windows_)
            EnableWindow(window, TRUE);
    }

    WindowsKeptBusy(const WindowsKeptBusy&) = delete;
    WindowsKeptBusy& operator=(const WindowsKeptBusy&) = delete;

private:
    void keepBusy(HWND window)
    {
        // A window that was disabled before is not listed, so the destructor leaves it disabled.
        // This also keeps the owner from being listed twice.
        if (!IsWindowEnabled(window))
            return;
        windows_.push_back(window);
        EnableWindow(window, FALSE);
    }

    std::vector<HWND> windows_;
};

}

MessageBoxWindow::MessageBoxWindow(Content content, HWND owner)
    : content_(std::move(content))
    , owner_(owner)
{
    // A system colour is given as a brush by its index plus 1, so that colour 0 differs from null.
    WindowClasses::instance().add({ .name = kDialogClass,
        .procedure = procedure,
        .background = reinterpret_cast<HBRUSH>(UINT_PTR { COLOR_BTNFACE + 1 }) });
    const DWORD onTop = content_.style & MB_SYSTEMMODAL ? WS_EX_TOPMOST : 0;
    // The size is provisional; moveToTheMiddle learns the thickness of the frame from it. Without
    // a button that can cancel, the window gets no close button.
    window_ = CreateWindowExW(WS_EX_DLGMODALFRAME | onTop, kDialogClass, content_.caption.c_str(),
        WS_POPUP | WS_CAPTION | (cancelButton() ? WS_SYSMENU : 0), 0, 0, kMostTextWidth, kMostTextWidth,
        owner, nullptr, nullptr, nullptr);
    // Until this is set, procedure leaves all messages to DefWindowProcW.
    SetWindowLongPtrW(window_, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(this));
    build();
}

MessageBoxWindow::~MessageBoxWindow()
{
    if (!IsWindow(window_))
        return;
    // Messages sent during the destruction must no longer reach this object.
    SetWindowLongPtrW(window_, GWLP_USERDATA, 0);
    DestroyWindow(window_);
}

void MessageBoxWindow::build()
{
    const HDC context = GetDC(window_);
    SelectObject(context, GetStockObject(DEFAULT_GUI_FONT));
    text_ = { 0, 0, kMostTextWidth, 0 };
    // Only measures: the text wraps at kMostTextWidth, and text_ receives the size it needs.
    DrawTextW(context, content_.text.c_str(), -1, &text_, kTextFormat | DT_CALCRECT);
    ReleaseDC(window_, context);

    const bool hasIcon = content_.style & 0xF0;
    const INT buttonCount = static_cast<INT>(content_.buttons.size());
    const INT left = kMargin + (hasIcon ? kIconSize + kMargin : 0);
    // However long the text is, the buttons stay on the screen.
    const INT textHeight = std::min(text_.bottom, GetSystemMetrics(SM_CYSCREEN) * 3 / 4);
    // Short text is centred beside the icon: at a height of 16 it starts at 16 + (32 - 16) / 2 =
    // 24.
    const INT textTop = kMargin + (hasIcon ? std::max((kIconSize - textHeight) / 2, 0) : 0);
    icon_ = { kMargin, kMargin, kMargin + kIconSize, kMargin + kIconSize };
    text_ = { left, textTop, left + text_.right, textTop + textHeight };

    // Three buttons ask for a width of 3 * 96 + 32 = 320, unless the text needs more.
    SIZE client { std::max(text_.right + kMargin, buttonCount * (kButtonSize.cx + kGap) + 2 * kMargin),
        std::max(text_.bottom, hasIcon ? icon_.bottom : 0) + kMargin };
    if (content_.field) {
        client.cx = std::max(client.cx, left + kFieldWidth + kMargin);
        field_ = addChild(u"EDIT", *content_.field, ES_AUTOHSCROLL | WS_BORDER,
            { left, client.cy, client.cx - kMargin, client.cy + kFieldHeight }, 0);
        // Selects the whole content, so that typing replaces it.
        SendMessageW(field_, EM_SETSEL, 0, -1);
        client.cy += kFieldHeight + kMargin;
    }
    client.cy += kButtonSize.cy + kMargin;
    addButtons(client);
    moveToTheMiddle(client);
}

void MessageBoxWindow::addButtons(SIZE client)
{
    constexpr INT kStep = kButtonSize.cx + kGap;
    // The last button ends at the right margin: for three in a width of 320, left is 320 - 16 + 8
    // - 288 = 24, and the last goes from 216 to 304.
    INT left = client.cx - kMargin + kGap - kStep * static_cast<INT>(content_.buttons.size());
    const INT top = client.cy - kMargin - kButtonSize.cy;
    for (const INT button : content_.buttons) {
        addChild(u"BUTTON", std::u16string(labelOf(button)), BS_PUSHBUTTON,
            { left, top, left + kButtonSize.cx, top + kButtonSize.cy }, button);
        left += kStep;
    }
}

HWND MessageBoxWindow::addChild(
    const WCHAR* className, const std::u16string& text, DWORD style, const RECT& place, INT id)
{
    const HWND child = CreateWindowExW(0, className, text.c_str(), WS_CHILD | WS_VISIBLE | WS_TABSTOP | style,
        place.left, place.top, place.right - place.left, place.bottom - place.top, window_,
        reinterpret_cast<HMENU>(LONG_PTR { id }), nullptr, nullptr);
    // The order of creation is the order in which moveFocus goes round: the field, then the
    // buttons.
    controls_.push_back(child);
    return child;
}

void MessageBoxWindow::moveToTheMiddle(SIZE client)
{
    RECT whole, inside;
    GetWindowRect(window_, &whole);
    GetClientRect(window_, &inside);
    // The frame is the outer size less the inner one. A client rectangle starts at 0, so its right
    // edge is its width.
    const INT width = client.cx + whole.right - whole.left - inside.right;
    const INT height = client.cy + whole.bottom - whole.top - inside.bottom;
    MONITORINFO monitor { .cbSize = sizeof(MONITORINFO) };
    GetMonitorInfoW(MonitorFromWindow(owner_, MONITOR_DEFAULTTOPRIMARY), &monitor);
    const RECT& free = monitor.rcWork;
    MoveWindow(window_, (free.left + free.right - width) / 2, (free.top + free.bottom - height) / 2, width,
        height, FALSE);
}

INT MessageBoxWindow::run()
{
    // Ends with run, while the box still exists, so the owner is enabled again by the time the box
    // is destroyed.
    const WindowsKeptBusy others(window_, owner_, content_.style);
    ShowWindow(window_, SW_SHOW);
    // Without a field the default button must be among the buttons, since the search result is
    // used directly.
    focusOn(field_ ? field_ : *std::ranges::find(controls_, content_.defaultButton, idOf));
    MSG message;
    while (!answer_ && IsWindow(window_)) {
        if (GetMessageW(&message, nullptr, 0, 0) <= 0) {
            // Whoever runs the program has to hear of it too.
            PostQuitMessage(static_cast<INT>(message.wParam));
            break;
        }
        // Keys handled here are not translated, so Enter and Tab do not reach the field as
        // characters.
        if (!handleKey(message)) {
            TranslateMessage(&message);
            DispatchMessageW(&message);
        }
    }
    return answer_;
}

std::u16string MessageBoxWindow::fieldText() const
{
    std::u16string text(GetWindowTextLengthW(field_), u'\0');
    // The extra unit is the string's own terminator, which is written as 0 again.
    GetWindowTextW(field_, text.data(), static_cast<INT>(text.size()) + 1);
    return text;
}

INT MessageBoxWindow::cancelButton() const
{
    if (std::ranges::find(content_.buttons, IDCANCEL) != content_.buttons.end())
        return IDCANCEL;
    // With 0 the box cannot be dismissed: for Yes and No alone, Escape leaves the loop running.
    return content_.buttons[0] == IDOK ? IDOK : 0;
}

bool MessageBoxWindow::handleKey(const MSG& message)
{
    const bool isAltHeld = message.message == WM_SYSKEYDOWN;
    // Keys for windows outside the box are left to the normal dispatch.
    if ((message.message != WM_KEYDOWN && !isAltHeld) || GetAncestor(message.hwnd, GA_ROOT) != window_)
        return false;
    switch (message.wParam) {
    case VK_RETURN:
        answer_ = buttonForEnter();
        return true;
    case VK_ESCAPE:
        answer_ = cancelButton();
        return true;
    case VK_TAB:
        moveFocus(GetKeyState(VK_SHIFT) < 0 ? -1 : 1);
        return true;
    }
    // All other keys are for the field when somebody types there.
    if (field_ && GetFocus() == field_ && !isAltHeld)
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
    return pressLetter(static_cast<INT>(message.wParam));
}

bool MessageBoxWindow::pressLetter(INT key)
{
    for (const INT button : content_.buttons) {
        const std::u16string_view label = labelOf(button);
        // Key codes of letters equal the upper-case characters, so the letter after "&" must be
        // upper case. OK and Cancel have none.
        if (label.starts_with(u'&') && label[1] == key) {
            answer_ = button;
            return true;
        }
    }
    return false;
}

void MessageBoxWindow::moveFocus(INT by)
{
    const auto focused = std::ranges::find(controls_, GetFocus());
    const std::size_t count = controls_.size();
    // Adding the count keeps a step back from going below 0: from the first of three, (0 + 3 - 1)
    // % 3 = 2.
    focusOn(controls_[(focused - controls_.begin() + count + by) % count]);
}

void MessageBoxWindow::focusOn(HWND control)
{
    // Must come first, as buttonForEnter goes by the focus to tell which button is drawn as the
    // default.
    SetFocus(control);
    for (const HWND button : controls_)
        if (button != field_)
            SendMessageW(button, BM_SETSTYLE,
                idOf(button) == buttonForEnter() ? BS_DEFPUSHBUTTON : BS_PUSHBUTTON, TRUE);
}

// The one that has the focus, if any has.
INT MessageBoxWindow::buttonForEnter() const
{
    const auto focused = std::ranges::find(controls_, GetFocus());
    // Enter in the field means the default button, as it does when no control has the focus.
    return focused == controls_.end() || *focused == field_ ? content_.defaultButton : idOf(*focused);
}

void MessageBoxWindow::paint() const
{
    // BeginPaint marks the window as drawn; without it WM_PAINT would keep coming.
    PAINTSTRUCT paint;
    const HDC context = BeginPaint(window_, &paint);
    drawMessageBoxIcon(context, content_.style, icon_);
    SelectObject(context, GetStockObject(DEFAULT_GUI_FONT));
    SetTextColor(context, GetSysColor(COLOR_WINDOWTEXT));
    SetBkMode(context, TRANSPARENT);
    RECT place = text_;
    DrawTextW(context, content_.text.c_str(), -1, &place, kTextFormat);
    EndPaint(window_, &paint);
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
    case WM_CLOSE:
        // Does not go on to DefWindowProcW, which would destroy the window and the field's text
        // with it.
        box->answer_ = box->cancelButton();
        return 0;
    case WM_COMMAND:
        // The field has the id 0, so only the buttons can answer here.
        if (HIWORD(wParam) == BN_CLICKED && LOWORD(wParam))
            box->answer_ = LOWORD(wParam);
        return 0;
    }
    return DefWindowProcW(window, message, wParam, lParam);
}
