/*
 * Answers how windows are related, and finds them by thread, class or title. The answers come from
 * the tree below the desktop, where a top-level window may have an owner besides its parent.
 * Enumerations gather handles before they call the program, which may therefore change the tree
 * meanwhile.
 */
#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/threads.h"
#include "standins/windows/windowing/desktop.h"
#include <algorithm>

namespace {

// Handles whose windows were destroyed by an earlier call are skipped. The first FALSE from the
// procedure ends the walk and is passed on.
BOOL enumerate(const std::vector<HWND>& windows, WNDENUMPROC procedure, LPARAM argument)
{
    for (const HWND window : windows)
        if (IsWindow(window) && !procedure(window, argument))
            return FALSE;
    return TRUE;
}

HWND handleOf(const Window* window)
{
    return window && !window->isDesktop() ? window->handle : nullptr;
}

HWND siblingOf(const Window& window, UINT relation)
{
    if (!window.parent)
        return nullptr;
    const std::vector<Window*>& siblings = window.parent->children;
    // Counted as an index, so that one check covers both ends: of three siblings the last has
    // place 2, its next would be 3, and the answer is null.
    const auto place = std::ranges::find(siblings, &window) - siblings.begin();
    const auto count = static_cast<std::ptrdiff_t>(siblings.size());
    const auto wanted = relation == GW_HWNDFIRST ? 0
        : relation == GW_HWNDLAST                ? count - 1
        : relation == GW_HWNDNEXT                ? place + 1
                                                 : place - 1;
    return wanted >= 0 && wanted < count ? siblings[wanted]->handle : nullptr;
}

}

HWND GetParent(HWND handle)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return nullptr;
    // For a top-level window this is the owner, or null, and never the desktop.
    return window->isTopLevel() ? window->owner : handleOf(window->parent);
}

BOOL IsChild(HWND parent, HWND window)
{
    return parent != window && window && Desktop::instance().windows.isInside(window, parent);
}

HWND GetDesktopWindow()
{
    return Desktop::instance().windows.desktop()->handle;
}

HWND GetAncestor(HWND handle, UINT kind)
{
    const WindowHold window = windowOf(handle);
    // The desktop is refused first, because the next step follows `parent` unasked.
    if (!window || window->isDesktop())
        return nullptr;
    if (kind == GA_PARENT)
        return window->parent->handle;
    // For a button in a dialog that a main window owns, GA_ROOT gives the dialog. GA_ROOTOWNER
    // goes on from owner to owner until a root has none, here the main window.
    const HWND root = topLevelOf(*window).handle;
    const HWND owner = kind == GA_ROOTOWNER ? GetParent(root) : nullptr;
    return owner ? GetAncestor(owner, GA_ROOTOWNER) : root;
}

HWND GetWindow(HWND handle, UINT relation)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return nullptr;
    if (relation == GW_OWNER)
        return window->owner;
    if (relation == GW_CHILD)
        return window->children.empty() ? nullptr : window->children.front()->handle;
    return siblingOf(*window, relation);
}

BOOL EnumChildWindows(HWND parent, WNDENUMPROC procedure, LPARAM argument)
{
    const WindowList& windows = Desktop::instance().windows;
    return enumerate(
        parent ? windows.descendantsOf(parent) : windows.childrenOf(nullptr), procedure, argument);
}

BOOL EnumThreadWindows(DWORD thread, WNDENUMPROC procedure, LPARAM argument)
{
    // Copied out first: the procedure could otherwise change the list that is being walked.
    std::vector<HWND> windows;
    for (const Window* window : Desktop::instance().windows.desktop()->children)
        if (window->thread == thread)
            windows.push_back(window->handle);
    return enumerate(windows, procedure, argument);
}

HWND FindWindowW(const WCHAR* className, const WCHAR* title)
{
    const WindowList& windows = Desktop::instance().windows;
    for (const HWND handle : windows.childrenOf(nullptr)) {
        const WindowHold window = windows.find(handle);
        // A null class name or title fits any window. Case is ignored for the class but counts for
        // the title.
        if ((!className || equalsIgnoringCase(window->windowClass->name, className))
            && (!title || window->text == title))
            return handle;
    }
    return nullptr;
}

DWORD GetWindowThreadProcessId(HWND handle, DWORD* process)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return 0;
    // The desktop belongs to the system.
    if (process)
        *process = window->isDesktop() ? 0 : GetCurrentProcessId();
    return window->thread;
}
