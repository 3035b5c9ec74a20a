/*
 * Lets the caller prepare what the program will meet and fetch what it has shown. Answers, menu
 * choices, handlers and the lists of what was shown are kept in the one Attendant, each access
 * under its lock; monitors, mouse settings and clipboard go to their own places. The take
 * functions hand a list over and leave it empty, so each entry is answered once. reset brings all
 * of this, and the desktop, back to the start.
 */
#include "standins/windows/windows_driver.h"

#include "standins/windows/controls/menu_table.h"
#include "standins/windows/drawing/icon_table.h"
#include "standins/windows/monitor.h"
#include "standins/windows/user/attendant.h"
#include "standins/windows/windowing/clipboard.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/screen.h"
#include <algorithm>
#include <utility>

Attendant& Attendant::instance()
{
    // Never deleted, so it can still be used while other static objects are destroyed at exit.
    static auto& attendant = *new Attendant;
    return attendant;
}

// The argument picks the handler, such as &Attendant::screenHandler. Without one, nothing happens;
// calling an empty function would throw.
void callHandler(std::function<void()> Attendant::*handler)
{
    Attendant& attendant = Attendant::instance();
    std::unique_lock guard(attendant.lock);
    // A copy: the handler may be replaced while it runs.
    const auto wanted = attendant.*handler;
    // The handler runs without the lock, so it may set handlers or take lists itself, and other
    // threads need not wait for it.
    guard.unlock();
    if (wanted)
        wanted();
}

namespace WindowsDriver {

namespace {

// T is deduced from both arguments, so the value must already have the exact type of the field; a
// bare lambda does not compile.
template <class T> void put(T Attendant::*place, T value)
{
    Attendant& attendant = Attendant::instance();
    std::lock_guard guard(attendant.lock);
    attendant.*place = std::move(value);
}

template <class T> T take(T Attendant::*place)
{
    Attendant& attendant = Attendant::instance();
    std::lock_guard guard(attendant.lock);
    // Reading and emptying happen under one lock, so that nothing added by another thread in
    // between is lost.
    return std::exchange(attendant.*place, {});
}

}

// Answers line up in the order of the calls. Whether a box has such a button is not checked here.
void answerNextMessageBox(INT button)
{
    Attendant& attendant = Attendant::instance();
    std::lock_guard guard(attendant.lock);
    attendant.answers.push_back(button);
}

std::vector<ShownMessageBox> takeShownMessageBoxes()
{
    return take(&Attendant::messageBoxes);
}

std::vector<UINT> takeBeeps()
{
    return take(&Attendant::beeps);
}

void chooseFromNextMenu(std::u16string text)
{
    Attendant& attendant = Attendant::instance();
    std::lock_guard guard(attendant.lock);
    attendant.menuChoices.push_back(std::move(text));
}

std::vector<ShownMenu> takeShownMenus()
{
    return take(&Attendant::menus);
}

namespace {

// A dialog that has to be answered must not be lost when the monitors change.
void bringBack(HWND window)
{
    MONITORINFO monitor { sizeof(MONITORINFO) };
    RECT place {};
    // A window that is hidden, maximized or already destroyed is left alone.
    if (!IsWindowVisible(window) || IsZoomed(window) || !GetWindowRect(window, &place)
        || !GetMonitorInfoW(MonitorFromWindow(window, MONITOR_DEFAULTTONEAREST), &monitor))
        return;
    const RECT& area = monitor.rcWork;
    // For a work area from 0 to 1280, a window from 1500 to 1900 is moved to 880. One that is
    // wider than the area gets its left edge, since the outer max has the last word.
    const INT left = std::max(std::min(place.left, area.right - (place.right - place.left)), area.left);
    const INT top = std::max(std::min(place.top, area.bottom - (place.bottom - place.top)), area.top);
    // A window that fits is not touched and gets no messages about a move.
    if (left != place.left || top != place.top)
        SetWindowPos(window, nullptr, left, top, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

}

void setMonitors(std::vector<Monitor> monitors)
{
    // Must come first: the size sent below and the nearest monitor in bringBack are those of the
    // new arrangement.
    Screen::instance().setMonitors(std::move(monitors));
    for (const HWND window : topLevelWindows()) {
        // The arguments are the colour depth in bits, then width and height of the main screen.
        // The window is told before it is brought back, so that it can first move itself.
        SendMessageW(window, WM_DISPLAYCHANGE, 32,
            MAKELPARAM(GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN)));
        bringBack(window);
    }
}

void setMouseSettings(const MouseSettings& settings)
{
    Screen::instance().mouse = settings;
}

const std::u16string& textOfClipboard()
{
    // A reference to the text itself, not a copy: a later setTextOfClipboard changes what the
    // caller sees.
    return clipboardText();
}

void setTextOfClipboard(std::u16string text)
{
    clipboardText() = std::move(text);
}

void setClipboardHandler(std::function<void()> handler)
{
    put(&Attendant::clipboardHandler, std::move(handler));
}

void setScreenHandler(std::function<void()> handler)
{
    put(&Attendant::screenHandler, std::move(handler));
}

// Null stands for the desktop, so child windows are counted too. A number that has grown between
// two calls shows objects that have not been destroyed.
LiveObjects liveObjects()
{
    return { Desktop::instance().windows.descendantsOf(nullptr).size(), MenuTable::instance().count(),
        countIcons(), countGdiObjects() };
}

void setMessageBoxHandler(std::function<INT(const ShownMessageBox&)> handler)
{
    put(&Attendant::messageBoxHandler, std::move(handler));
}

void setShellHandler(std::function<bool(const std::string&, const std::string&)> handler)
{
    put(&Attendant::shellHandler, std::move(handler));
}

void setWaitHandler(std::function<void()> handler)
{
    // This handler belongs to the desktop, unlike the others, and so needs that lock.
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    desktop.waitHandler = std::move(handler);
}

// Each block gives its lock back before the next begins, so the two are never held together here.
void reset()
{
    {
        Desktop& desktop = Desktop::instance();
        std::lock_guard guard(desktop.lock);
        // With the windows gone, setMonitors below finds none to send WM_DISPLAYCHANGE to.
        desktop.windows.clear();
        desktop.queue = {};
        desktop.timers = {};
        desktop.keyboard = {};
        desktop.cursor = {};
        desktop.waitHandler = nullptr;
        desktop.userGuide = nullptr;
        desktop.active = desktop.focus = desktop.capture = desktop.activeBefore = nullptr;
        desktop.cursorShape = nullptr;
        desktop.isInFront = false;
        desktop.router = {};
        desktop.user = {};
    }
    {
        // The object stays and only its fields are emptied, as it holds the lock itself. A field
        // added to Attendant needs a line here, or its value outlives the reset.
        Attendant& attendant = Attendant::instance();
        std::lock_guard guard(attendant.lock);
        attendant.answers.clear();
        attendant.messageBoxes.clear();
        attendant.beeps.clear();
        attendant.menuChoices.clear();
        attendant.menus.clear();
        attendant.messageBoxHandler = nullptr;
        attendant.shellHandler = nullptr;
        attendant.clipboardHandler = nullptr;
        attendant.screenHandler = nullptr;
    }
    Screen::instance().setMonitors({});
    setMouseSettings({});
    setUserLocale({});
}

}
