/*
 * Keeps the windows in a map from handle to shared window, and as a tree of plain pointers below
 * the desktop. The map owns the windows, and its lock covers the map but not the tree. For that
 * reason remove and clear cut the pointers of a window that somebody may still hold. windowOf is
 * the way in from a handle and sets the error when there is no such window.
 */
#include "standins/windows/windowing/window_list.h"

#include "standins/windows/errors.h"
#include "standins/windows/windowing/desktop.h"
#include <algorithm>

bool Window::isVisible() const
{
    // A destroyed window has no parent, so it has to be ruled out before parent is followed.
    return !isDestroyed && (isDesktop() || (has(WS_VISIBLE) && !has(WS_MINIMIZE) && parent->isVisible()));
}

POINT Window::origin() const
{
    // Goes up to the desktop, adding a place and a client corner at each level. A top-level window
    // at 100, 50 with its client area at 4, 34 puts a child placed at 10, 10 at 114, 94.
    const POINT around = parent ? parent->clientOrigin() : POINT {};
    return { around.x + place.left, around.y + place.top };
}

POINT Window::clientOrigin() const
{
    const POINT corner = origin();
    return { corner.x + client.left, corner.y + client.top };
}

WindowList::WindowList()
{
    clear();
}

WindowHold WindowList::add(Window description)
{
    const auto window = std::make_shared<Window>(std::move(description));
    {
        std::lock_guard guard(m_lock);
        // Handles are not used again, so that one kept too long means no other window.
        window->handle = reinterpret_cast<HWND>(m_lastHandle += 2);
        m_windows.emplace(window->handle, window);
    }
    // A new window goes in front of its siblings.
    if (window->parent)
        window->parent->children.insert(window->parent->children.begin(), window.get());
    return window;
}

void WindowList::remove(Window& window)
{
    // Set before the parent is cut off, or the window would pass for the desktop, which is known
    // by having no parent.
    window.isDestroyed = true;
    if (window.parent)
        std::erase(window.parent->children, &window);
    window.parent = nullptr;
    std::lock_guard guard(m_lock);
    for (const auto& [handle, other] : m_windows)
        if (other->owner == window.handle)
            other->owner = nullptr;
    m_windows.erase(window.handle);
}

void WindowList::clear()
{
    std::lock_guard guard(m_lock);
    // Held windows outlive the map, so their pointers to relatives are cleared before those go.
    for (const auto& [handle, window] : m_windows) {
        window->isDestroyed = true;
        window->parent = nullptr;
        window->children.clear();
    }
    m_windows.clear();
    const auto desktop = std::make_shared<Window>();
    desktop->handle = kDesktop;
    desktop->style = WS_VISIBLE;
    m_windows.emplace(kDesktop, desktop);
}

WindowHold WindowList::find(HWND window) const
{
    std::lock_guard guard(m_lock);
    const auto found = m_windows.find(window);
    return found == m_windows.end() ? nullptr : found->second;
}

bool WindowList::isInside(HWND window, HWND ancestor) const
{
    const WindowHold found = find(window);
    // The search starts at the window itself, so a window is inside itself.
    for (const Window* each = found.get(); each; each = each->parent)
        if (each->handle == ancestor)
            return true;
    return false;
}

std::vector<HWND> WindowList::childrenOf(HWND parent) const
{
    std::vector<HWND> children;
    // Null means the desktop. The result is a copy, which stays usable while windows come and go;
    // an unknown handle gives an empty one.
    if (const WindowHold found = parent ? find(parent) : desktop())
        std::ranges::transform(found->children, std::back_inserter(children), &Window::handle);
    return children;
}

std::vector<HWND> WindowList::descendantsOf(HWND parent) const
{
    std::vector<HWND> all;
    // Each window comes before what is inside it: A with B and C in it, then D, gives A, B, C, D.
    for (const HWND child : childrenOf(parent)) {
        all.push_back(child);
        std::ranges::copy(descendantsOf(child), std::back_inserter(all));
    }
    return all;
}

WindowHold windowOf(HWND handle)
{
    WindowHold window = Desktop::instance().windows.find(handle);
    if (!window)
        SetLastError(ERROR_INVALID_WINDOW_HANDLE);
    return window;
}

Window& topLevelOf(Window& window)
{
    Window* found = &window;
    // The desktop and a destroyed window have no parent and are returned as they are.
    while (found->parent && !found->parent->isDesktop())
        found = found->parent;
    return *found;
}
