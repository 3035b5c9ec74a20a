/*
 * Holds the window classes, the system's and the program's, in one list. The system's are added
 * when the list is first used and have no instance, while RegisterClassW gives the others an
 * owner. Lookups try the owner's classes first and then the system's. Classes are shared, and the
 * number of holders tells UnregisterClassW whether windows still use one.
 */
#include "standins/windows/windowing/window_classes.h"

#include "standins/windows/controls/system_classes.h"
#include "standins/windows/errors.h"
#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/modules.h"
#include <algorithm>

namespace {

// No module is the program itself.
HINSTANCE ownerOf(HINSTANCE instance)
{
    return instance ? instance : GetModuleHandleW(nullptr);
}

}

WindowClasses& WindowClasses::instance()
{
    static auto& classes = *new WindowClasses;
    return classes;
}

WindowClasses::WindowClasses()
{
    // The instance is left null, which find() looks for in its second round.
    for (const SystemClass& each : systemClasses())
        add({ .name = each.name,
            .style = each.style,
            .procedure = each.procedure,
            .extraBytes = each.extraBytes,
            .cursor = LoadCursorW(nullptr, each.cursor) });
}

ATOM WindowClasses::add(WindowClass description)
{
    // Names clash only within one instance, so a program can register a class under the name of a
    // system one and then finds its own.
    const bool isTaken = std::ranges::any_of(m_classes, [&](const auto& each) {
        return each->instance == description.instance && equalsIgnoringCase(each->name, description.name);
    });
    if (isTaken)
        return 0;
    // Counted up before use, so the first atom is 0xC001. Atoms of removed classes are not given
    // out again.
    description.atom = ++m_lastAtom;
    m_classes.push_back(std::make_shared<WindowClass>(std::move(description)));
    return m_lastAtom;
}

std::shared_ptr<const WindowClass> WindowClasses::find(const WCHAR* name, HINSTANCE instance) const
{
    // A value below 0x10000 is no pointer but an atom, and must not be read as text.
    const auto atom = reinterpret_cast<UINT_PTR>(name);
    const auto isNamed = [&](const WindowClass& each) {
        return atom < 0x10000 ? each.atom == atom : equalsIgnoringCase(each.name, name);
    };
    for (const HINSTANCE owner : { ownerOf(instance), HINSTANCE {} })
        for (const auto& each : m_classes)
            if (each->instance == owner && isNamed(*each))
                return each;
    return nullptr;
}

void WindowClasses::remove(const WindowClass& removed)
{
    // Compared by address: the caller has to pass the very object that find() gave.
    std::erase_if(m_classes, [&](const auto& each) { return each.get() == &removed; });
}

ATOM RegisterClassW(const WNDCLASSW* description)
{
    if (!description || !description->lpszClassName || !description->lpfnWndProc) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return 0;
    }
    // The name is copied, so the caller's text need not outlive the call. Fewer than 0 extra bytes
    // count as none.
    const ATOM atom = WindowClasses::instance().add({ .name = description->lpszClassName,
        .instance = ownerOf(description->hInstance),
        .style = description->style,
        .procedure = description->lpfnWndProc,
        .extraBytes = std::max(description->cbWndExtra, 0),
        .cursor = description->hCursor,
        .background = description->hbrBackground });
    if (!atom)
        SetLastError(ERROR_CLASS_ALREADY_EXISTS);
    return atom;
}

BOOL UnregisterClassW(const WCHAR* name, HINSTANCE instance)
{
    const auto found = WindowClasses::instance().find(name, instance);
    // find() may fall back to a system class, which the program must not remove; its null instance
    // shows it here.
    if (!found || found->instance != ownerOf(instance)) {
        SetLastError(ERROR_CLASS_DOES_NOT_EXIST);
        return FALSE;
    }
    // Besides the list and this function only windows hold it.
    if (found.use_count() > 2) {
        SetLastError(ERROR_CLASS_HAS_WINDOWS);
        return FALSE;
    }
    // found keeps the class alive while the list lets go of it.
    WindowClasses::instance().remove(*found);
    return TRUE;
}
