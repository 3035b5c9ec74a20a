/*
 * Plays the user's part with keyboard and mouse. Some functions, such as pressKey() and
 * moveMouse(), report input at once; others, such as click(), drag() and type(), only add steps to
 * the desktop's user and return before these have run. A step answers whether it is done, which
 * lets one wait for a window or a text to appear. What steps capture is therefore held by value or
 * shared ownership, as the caller's variables may be gone by then.
 */
#include "standins/windows/windows_driver.h"

#include "standins/windows/kernel/clock.h"
#include "standins/windows/threads.h"
#include "standins/windows/windowing/activation.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/keyboard_layout.h"
#include <algorithm>
#include <ranges>
#include <utility>

namespace {

// Makes a step of an action that has nothing to wait for: it is done after its first run.
void plan(User::Step kind, std::function<void()> action)
{
    Desktop::instance().user.add(kind, [action = std::move(action)] {
        action();
        return true;
    });
}

void planKey(INT key, bool isDown)
{
    plan(User::Step::Key, [=] { reportKey(key, isDown); });
}

void planMove(POINT place)
{
    plan(User::Step::Mouse, [=] { reportCursor(place); });
}

void planButton(INT button, bool isDown)
{
    plan(User::Step::Mouse, [=] { reportButton(button, isDown); });
}

// So that the next press is not taken for the second half of a double click.
void planPause()
{
    plan(User::Step::Mouse, [] { passTime(GetDoubleClickTime() + 1); });
}

// As soon as there is something to click.
void planClick(std::function<std::optional<POINT>()> find, std::u16string awaited, INT button = VK_LBUTTON,
    INT times = 1)
{
    // Answers false as long as find has no place. Once there is one, the click is not carried out
    // here but planned as further steps.
    const auto click = [find = std::move(find), button, times] {
        const auto place = find();
        if (place)
            WindowsDriver::click(*place, button, times);
        return place.has_value();
    };
    Desktop::instance().user.add(User::Step::Other, click, std::move(awaited));
}

}

namespace WindowsDriver {

void pressKey(INT key)
{
    reportKey(key, true);
}

void releaseKey(INT key)
{
    reportKey(key, false);
}

void moveCursor(POINT position)
{
    // Only the stored position changes; unlike moveMouse(), this reports no movement.
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    desktop.cursor = position;
}

void moveMouse(POINT position)
{
    reportCursor(position);
}

void pressButton(INT button)
{
    reportButton(button, true);
}

void releaseButton(INT button)
{
    reportButton(button, false);
}

void putMouseMessage(HWND window, UINT message, WPARAM wParam, POINT position)
{
    POINT place = position;
    // Wheel messages carry screen coordinates, the other mouse messages those of the window's
    // client area.
    if (message != WM_MOUSEWHEEL && message != WM_MOUSEHWHEEL)
        ScreenToClient(window, &place);
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    desktop.cursor = position;
    const MSG made { window, message, wParam, MAKELPARAM(place.x, place.y), 0, {} };
    desktop.keyboard.setButtons(made);
    desktop.post(made);
}

void switchApplication(bool toThisOne)
{
    Desktop& desktop = Desktop::instance();
    if (toThisOne == desktop.isInFront)
        return;
    if (toThisOne) {
        // A window that was told of it may have asked the user something. It is active since, but takes
        // itself for left.
        const HWND before = std::exchange(desktop.activeBefore, nullptr);
        // A window that became active in the meantime takes precedence over the one remembered on
        // leaving.
        const HWND next = desktop.active ? desktop.active : before;
        activate(nullptr);
        activate(next);
        return;
    }
    // Has to be remembered before activate(nullptr) takes the activation away.
    desktop.activeBefore = desktop.active;
    activate(nullptr);
    tellApplication(false);
}

void click(POINT place, INT button, INT times)
{
    planPause();
    // Shared, because the step that stops the clock and the one that lets it go again both run
    // after this function has returned.
    planMove(place);
    // A click is short, and the second half of a double click comes soon, however busy the program is.
    const auto clock = std::make_shared<std::optional<FrozenClock>>();
    plan(User::Step::Mouse, [clock] { clock->emplace(); });
    // The last release is left to the step below, so that it still happens while the clock stands.
    // Two clicks are planned as down, up, down, and then up together with the reset.
    for (INT i = 0; i < times; ++i) {
        planButton(button, true);
        if (i + 1 < times)
            planButton(button, false);
    }
    plan(User::Step::Mouse, [clock, button] {
        reportButton(button, false);
        clock->reset();
    });
}

void drag(const std::vector<POINT>& way, INT button)
{
    // way.front() needs at least one point. Three points become move, press, move, move, release.
    if (way.empty())
        return;
    planPause();
    planMove(way.front());
    planButton(button, true);
    for (const POINT& place : way | std::views::drop(1))
        planMove(place);
    planButton(button, false);
}

void turnWheel(POINT place, INT delta)
{
    planMove(place);
    plan(User::Step::Mouse, [=] { reportWheel(delta); });
}

void type(std::u16string_view text)
{
    // Goes by 16-bit units. One without a key stroke is reported as a character; one that needs
    // Shift becomes Shift down, key down, key up, Shift up.
    for (const WCHAR character : text) {
        const auto stroke = strokeFor(character);
        if (!stroke)
            plan(User::Step::Key, [=] { reportCharacter(character); });
        else if (stroke->isShifted)
            pressKeys({ VK_SHIFT, stroke->key });
        else
            pressKeys({ stroke->key });
    }
}

// Keys go down in the given order and up in reverse, so modifiers named first are held around the
// rest: Control and S give Control down, S down, S up, Control up.
void pressKeys(const std::vector<INT>& keys)
{
    for (const INT key : keys)
        planKey(key, true);
    for (const INT key : keys | std::views::reverse)
        planKey(key, false);
}

void waitForWindow(std::u16string title)
{
    // Built before the title is moved into the lambda below.
    const std::u16string awaited = u"the window \"" + title + u'"';
    const auto isActive = [title = std::move(title)] {
        const WindowHold active = Desktop::instance().windows.find(GetActiveWindow());
        // The whole title must match, and having no active window counts as not yet.
        return active && active->text == title;
    };
    Desktop::instance().user.add(User::Step::Other, isActive, awaited);
}

void clickText(std::u16string text, INT button, INT times)
{
    // Made ahead of the call, as the text is moved from within its arguments.
    const std::u16string awaited = u"the text \"" + text + u'"';
    planClick([text = std::move(text)] { return findText(GetActiveWindow(), text); }, awaited, button, times);
}

void clickCloseBox()
{
    planClick([] { return findCloseBox(GetActiveWindow()); }, u"a close box");
}

void afterThat(std::function<void()> action)
{
    plan(User::Step::Other, std::move(action));
}

bool isUserBusy()
{
    return Desktop::instance().user.isBusy();
}

bool hasUserInput()
{
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    return desktop.user.isBusy() || desktop.queue.hasInput();
}

// Answers the milliseconds since the previous call, at most 100, and sets lastAsked to now. From
// 1000 to 1030 it is 30, from 1000 to 5000 it is 100. The unsigned difference stays right when the
// tick count starts again at 0: from 0xFFFFFFF0 to 0x10 it is 32.
DWORD countWaiting(DWORD& lastAsked)
{
    constexpr DWORD kLongestPause = 100;
    const DWORD now = GetTickCount();
    return std::min(now - std::exchange(lastAsked, now), kLongestPause);
}

void setUserGuide(std::function<bool()> guide)
{
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    desktop.userGuide = std::move(guide);
}

bool isWaitingForUser()
{
    return Desktop::instance().isWaitingForUser;
}

}
