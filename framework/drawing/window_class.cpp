/*
 * Registers window classes with the system and shares a registration between objects that ask for
 * the same name, style and procedure. The constructor looks in a common list before it registers,
 * and the destructor of the last user unregisters and clears the entry. Messages to these windows
 * go to the current view hooks first and to the system's default procedure when those give no
 * answer.
 */
#include "framework/drawing/window_class.h"

#include "framework/core/errors/exception.h"
#include "framework/core/errors/reporter.h"
#include "framework/core/lasting.h"
#include "framework/core/process/environment.h"
#include "framework/core/process/process.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/process/window_kinds.h"
#include "standins/windows/mdi.h"
#include <algorithm>

namespace Zalmo {

struct WindowClassRegistration
{
    // The atom is left out, since a wanted registration has none yet when it is compared.
    bool isLike(const WindowClassRegistration& other) const
    {
        return name == other.name && style == other.style && procedure == other.procedure;
    }

    std::u16string name;
    UINT style;
    WNDPROC procedure;
    ATOM atom = 0;
};

namespace {

enum Kind : int32_t { kTopLevel = 1, kLayered = 5, kMDIDocument = 7, kChild = 8 };

constexpr UINT kRedrawnWhenSized = CS_VREDRAW | CS_HREDRAW;
// The window's port keeps the context.
constexpr UINT kWithOwnContext = kRedrawnWhenSized | CS_OWNDC;

// The fallback is a template argument because the system calls a plain function without further
// data. Each fallback thus makes a procedure of its own, and isLike tells an MDI class from a
// top-level one of the same name and style.
template <WNDPROC fallback> LRESULT windowProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    try {
        const auto answer = ViewHooks::current().handleWindowMessage(window, message, wParam, lParam);
        return answer ? *answer : fallback(window, message, wParam, lParam);
    } catch (...) {
        // An exception must not leave through the system code that called this procedure, so it is
        // reported and the message counts as answered with 0.
        reportCurrentException();
        return 0;
    }
}

auto& registrations()
{
    return lasting<[] { return std::vector<std::shared_ptr<const WindowClassRegistration>>(); }>();
}

}

const char* windowClassName(int32_t kind)
{
    // There may be no current process, and a process may have no name for the kind; both lead to
    // the framework's own names.
    const CProcess* process = CProcess::getCurrent();
    const char* name = process ? process->getWindowClassName(kind) : nullptr;
    if (name)
        return name;
    return kind == kChild ? "Zalmo_ChildClass" : rowOfKind(kDefaultWindowClassNames, kind);
}

CWinClass::CWinClass(const CStr& name, UINT style, WNDPROC procedure)
{
    const auto wanted = std::make_shared<WindowClassRegistration>(name.wstring(), style, procedure);
    auto& all = registrations();
    const auto equal = std::ranges::find_if(all, [&](const auto& each) { return each->isLike(*wanted); });
    if (equal != all.end()) {
        m_registration = *equal;
        return;
    }

    // Nothing may fail between the registration and its place in the list.
    all.reserve(all.size() + 1);
    const WNDCLASSW description {
        .style = style,
        .lpfnWndProc = procedure,
        // For the window object.
        .cbWndExtra = sizeof(void*),
        .hInstance = getProcessModuleHandle(),
        .lpszClassName = wanted->name.c_str(),
    };
    // A zero atom means failure. Nothing has been added to the list then, and the exception leaves
    // no trace of the attempt.
    wanted->atom = RegisterClassW(&description);
    if (wanted->atom)
        all.push_back(wanted);
    else
        OSThrowLast();
    m_registration = wanted;
}

CWinClass::~CWinClass()
{
    // The list holds it too.
    if (m_registration.use_count() > 2)
        return;
    // Refused while a window is left. The registration then waits in the list for the next class of the name,
    // which could not be registered again.
    if (UnregisterClassW(getName(), getProcessModuleHandle()))
        std::erase(registrations(), m_registration);
}

const char16_t* CWinClass::getName() const
{
    return m_registration->name.c_str();
}

ATOM CWinClass::getAtom() const
{
    return m_registration->atom;
}

// Own contexts go with the top-level, child and document classes. The layered class below does
// without, because the system does not allow CS_OWNDC for layered windows.
CWindowClass::CWindowClass()
    : CWindowClass(windowClassName(kTopLevel), kWithOwnContext)
{
}

CWindowClass::CWindowClass(const CStr& name, UINT style)
    : CWinClass(name, style, &windowProcedure<&DefWindowProcW>)
{
}

CChildWindowClass::CChildWindowClass()
    : CWindowClass(windowClassName(kChild), kWithOwnContext)
{
}

CLayeredWindowClass::CLayeredWindowClass()
    : CWindowClass(windowClassName(kLayered), kRedrawnWhenSized)
{
}

CMDIDocClass::CMDIDocClass()
    : CMDIDocClass(windowClassName(kMDIDocument), kWithOwnContext)
{
}

// Documents need the MDI default procedure, which handles the messages that concern the MDI
// client, such as those for maximizing and activating.
CMDIDocClass::CMDIDocClass(const CStr& name, UINT style)
    : CWinClass(name, style, &windowProcedure<&DefMDIChildProcW>)
{
}

}
