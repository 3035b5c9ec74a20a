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

bool isOwnedBy(HWND window, HWND owner)
{
    if (window == owner)
        return true;
    const WindowHold found = Desktop::instance().windows.find(window);
    return found && found->owner && isOwnedBy(found->owner, owner);
}

void keepTopmostInFront(std::vector<Window*>& order)
{
    std::ranges::stable_partition(order, [](const Window* each) { return each->hasExtended(WS_EX_TOPMOST); });
}

void setTopmost(Window& window, bool isTopmost)
{
    window.extendedStyle =
        isTopmost ? window.extendedStyle | WS_EX_TOPMOST : window.extendedStyle & ~WS_EX_TOPMOST;
}

void moveOwnedToFront(std::vector<Window*>& order, HWND owner)
{
    std::ranges::stable_partition(order, [&](const Window* each) { return isOwnedBy(each->handle, owner); });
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
    moveOwnedToFront(order, topOwnerOf(window.handle));
    moveOwnedToFront(order, window.handle);
    keepTopmostInFront(order);
    Screen::instance().noteChange(Screen::instance().bounds());
}

void putBehind(Window& window, HWND other)
{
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
    std::erase(order, &window);
    order.insert(other == HWND_BOTTOM ? order.end() : std::ranges::find_if(order, isOther) + 1, &window);
    if (window.isTopLevel())
        keepTopmostInFront(order);
}
