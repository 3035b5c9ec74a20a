/*
 * Rearranges the front-to-back list of a parent's children. `bringForward` gathers a top-level
 * window's whole family of owners and owned windows at the front; `putBehind` moves a single
 * window, or hands over to `bringForward`. After either has moved a top-level window, the topmost
 * ones are gathered at the front again.
 */
#include "standins/windows/windowing/window_order.h"

#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/screen.h"
#include "standins/windows/windowing/window_layout.h"
#include <algorithm>

namespace {

HWND topOwnerOf(HWND window)
{
    const WindowHold found = Desktop::instance().windows.find(window);
    return found && found->owner ? topOwnerOf(found->owner) : window;
}

bool isOwnedBy(const Window& window, HWND owner)
{
    if (window.handle == owner || window.owner == owner)
        return true;
    const WindowHold next = window.owner ? Desktop::instance().windows.find(window.owner) : nullptr;
    return next && isOwnedBy(*next, owner);
}

void keepTopmostInFront(std::vector<Window*>& order)
{
    // Nothing behind the last topmost window has to move. A, T1, B, T2, C becomes T1, T2, A, B, C;
    // without a topmost window the range is empty.
    const auto isTopmost = [](const Window* each) { return each->hasExtended(WS_EX_TOPMOST); };
    const auto last = std::find_if(order.rbegin(), order.rend(), isTopmost);
    std::stable_partition(order.begin(), last.base(), isTopmost);
}

void setTopmost(Window& window, bool isTopmost)
{
    window.extendedStyle =
        isTopmost ? window.extendedStyle | WS_EX_TOPMOST : window.extendedStyle & ~WS_EX_TOPMOST;
}

void moveOwnedToFront(std::vector<Window*>& order, HWND owner)
{
    // Most own none, and a program may have thousands of hidden ones.
    if (std::ranges::none_of(order, [owner](const Window* each) { return each->owner == owner; })) {
        const auto place = std::ranges::find(order, owner, &Window::handle);
        if (place != order.end())
            std::rotate(order.begin(), place, place + 1);
        return;
    }
    std::ranges::stable_partition(order, [&](const Window* each) { return isOwnedBy(*each, owner); });
}

}

void bringForward(Window& window)
{
    std::vector<Window*>& order = window.parent->children;
    const LayoutChange change(window);
    if (!window.isTopLevel()) {
        std::ranges::stable_partition(order, [&](const Window* each) { return each == &window; });
        return;
    }
    // First the whole family, then the window with what it owns before the rest. If O owns P and
    // Q, bringing Q forward turns X, P, Q, O into P, Q, O, X and then Q, P, O, X.
    moveOwnedToFront(order, topOwnerOf(window.handle));
    moveOwnedToFront(order, window.handle);
    keepTopmostInFront(order);
    Screen::instance().noteChange(Screen::instance().bounds());
}

void putBehind(Window& window, HWND other)
{
    // `HWND_BOTTOM` takes the topmost style away too, or `keepTopmostInFront` would fetch the
    // window back.
    if (window.isTopLevel() && (other == HWND_TOPMOST || other == HWND_NOTOPMOST || other == HWND_BOTTOM))
        setTopmost(window, other == HWND_TOPMOST);
    if (other == HWND_TOP || other == HWND_TOPMOST || other == HWND_NOTOPMOST) {
        bringForward(window);
        return;
    }

    std::vector<Window*>& order = window.parent->children;
    const auto isOther = [&](const Window* each) { return each->handle == other; };
    if (other != HWND_BOTTOM && (other == window.handle || std::ranges::none_of(order, isOther)))
        return;
    const LayoutChange change(window);
    // Taken out first, so that the neighbour is looked up in the shortened list.
    std::erase(order, &window);
    order.insert(other == HWND_BOTTOM ? order.end() : std::ranges::find_if(order, isOther) + 1, &window);
    if (window.isTopLevel())
        keepTopmostInFront(order);
}
