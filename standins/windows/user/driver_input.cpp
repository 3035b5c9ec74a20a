#include "standins/windows/windows_driver.h"

#include "standins/windows/kernel/clock.h"
#include "standins/windows/windowing/activation.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/keyboard_layout.h"
#include "standins/windows/windowing/window_frame.h"
#include <ranges>

namespace {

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

std::optional<POINT> closeBoxOf(HWND handle)
{
    const WindowHold window = Desktop::instance().windows.find(handle);
    if (!window)
        return std::nullopt;
    const RECT box = framePartsOf(*window, window->size()).closeBox;
    if (isEmpty(box))
        return std::nullopt;
    const POINT corner = window->origin();
    return POINT { corner.x + (box.left + box.right) / 2, corner.y + (box.top + box.bottom) / 2 };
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
        const HWND next = desktop.active ? desktop.active : before;
        activate(nullptr);
        activate(next);
        return;
    }
    desktop.activeBefore = desktop.active;
    activate(nullptr);
    tellApplication(false);
}

void click(POINT place, INT button, INT times)
{
    planPause();
    planMove(place);
    // A click is short, and the second half of a double click comes soon, however busy the program is.
    const auto clock = std::make_shared<std::optional<FrozenClock>>();
    plan(User::Step::Mouse, [clock] { clock->emplace(); });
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

void pressKeys(const std::vector<INT>& keys)
{
    for (const INT key : keys)
        planKey(key, true);
    for (const INT key : keys | std::views::reverse)
        planKey(key, false);
}

void waitForWindow(std::u16string title)
{
    Desktop::instance().user.add(User::Step::Other, [title = std::move(title)] {
        const WindowHold active = Desktop::instance().windows.find(GetActiveWindow());
        return active && active->text == title;
    });
}

void clickText(std::u16string text, INT button, INT times)
{
    Desktop::instance().user.add(User::Step::Other, [text = std::move(text), button, times] {
        const auto place = findText(GetActiveWindow(), text);
        if (place)
            click(*place, button, times);
        return place.has_value();
    });
}

void clickCloseBox()
{
    Desktop::instance().user.add(User::Step::Other, [] {
        const auto place = closeBoxOf(GetActiveWindow());
        if (place)
            click(*place);
        return place.has_value();
    });
}

void afterThat(std::function<void()> action)
{
    plan(User::Step::Other, std::move(action));
}

bool isUserBusy()
{
    return Desktop::instance().user.isBusy();
}

void setUserGuide(std::function<bool()> guide)
{
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    desktop.userGuide = std::move(guide);
}

}
