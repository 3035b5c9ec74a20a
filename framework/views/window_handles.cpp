/*
 * Finds the framework's object behind a system window handle, and repaints or activates windows by
 * way of that lookup. A handle counts as a CWindow only when it belongs to this process and
 * carries the right tag; the walks up the parents rest on that test. Native controls have a test
 * of their own. A theme change is first noted and later handled in one refresh.
 */
#include "framework/core/process/process.h"
#include "framework/core/process/window_kinds.h"
#include "framework/drawing/draw_tools.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/native_control.h"
#include "framework/views/window.h"
#include "standins/windows/painting.h"
#include "standins/windows/threads.h"
#include "standins/windows/window.h"

namespace Zalmo {

namespace {

// As the system walks through the windows of this thread; it ends when one fails.
template <class Visit> void forEachThreadWindow(Visit visit)
{
    // The visitor travels as a pointer in the LPARAM and lives until EnumThreadWindows returns. An
    // exception must not cross the system's frames, so it turns into FALSE and the caller does not
    // hear of it.
    const auto procedure = [](HWND window, LPARAM argument) -> BOOL {
        try {
            (*reinterpret_cast<Visit*>(argument))(window);
            return TRUE;
        } catch (...) {
            return FALSE;
        }
    };
    EnumThreadWindows(GetCurrentThreadId(), procedure, reinterpret_cast<LPARAM>(&visit));
}

bool hasID(HWND window, CWindow::TagKind kind)
{
    return static_cast<uint32_t>(GetWindowLongPtrW(window, GWLP_ID)) == CWindow::handleKindTag(kind);
}

}

uint32_t CWindow::handleKindTag(TagKind kind)
{
    constexpr uint32_t kTags[] = { 'Zwin', 'Zmvw', 'Zctl', 'Zpop', 'Zcbx' };
    const CProcess* process = CProcess::getCurrent();
    const auto number = static_cast<int32_t>(kind);
    return process ? process->getWindowKindTag(number) : rowOfKind(kTags, number);
}

CWindow* CWindow::fromHandle(HWND handle)
{
    DWORD process = 0;
    // The process is compared first, because a pointer stored by another process means nothing
    // here. The tag must match before slot 0 is read as a pointer.
    if (!handle || !GetWindowThreadProcessId(handle, &process) || process != GetCurrentProcessId()
        || static_cast<uint32_t>(GetWindowLongPtrW(handle, GWLP_USERDATA)) != handleKindTag(TagKind::Window))
        return nullptr;
    return reinterpret_cast<CWindow*>(GetWindowLongPtrW(handle, 0));
}

CWindow* CWindow::findWindowOfHandle(HWND handle)
{
    // For a top-level popup GetParent gives the owner, so the climb can lead from a popup to the
    // window it belongs to.
    for (; handle; handle = GetParent(handle))
        if (CWindow* window = fromHandle(handle))
            return window;
    return nullptr;
}

CWindow* CWindow::findWindowOfUser(HWND handle)
{
    CWindow* window = findWindowOfHandle(handle);
    while (window && window->isPopup())
        window = window->getOwnerWindow();
    return window;
}

CWindow* CWindow::findAtScreenPoint(CDoublePoint point)
{
    const CPoint place(point);
    return findWindowOfHandle(ZalmoSDKWrapper::instance().WindowFromPoint({ place.x, place.y }));
}

void CWindow::updateAllWindows()
{
    UpdateWindow(nullptr);
    forEachThreadWindow([](HWND handle) {
        if (CWindow* window = fromHandle(handle))
            window->refresh(Paint::Now);
        else
            UpdateWindow(handle);
    });
}

namespace {

// Until a window of the program is active again.
constinit bool hasThemeChanged = false;

}

void CWindow::noteThemeChange()
{
    hasThemeChanged = true;
}

void CWindow::refreshAfterThemeChange()
{
    // The flag is cleared before the work, so three notes in a row lead to one refresh.
    if (!std::exchange(hasThemeChanged, false))
        return;
    CDrawTools::recreate();
    updateAllWindows();
}

void CWindow::activateNextWindow()
{
    CWindow* window = fromHandle(GetActiveWindow());
    while (window && window->hasFlag(kPopup | kFloating | kTopmostTool))
        window = fromHandle(window->m_parentHandle);
    if (window)
        SetActiveWindow(window->m_handle);
}

bool NativeControl::isControlWindow(HWND window)
{
    using Kind = CWindow::TagKind;
    return window
        && (hasID(window, Kind::Control) || hasID(window, Kind::Popup) || hasID(window, Kind::ComboBox));
}

NativeControl* NativeControl::fromHandle(HWND window)
{
    // A control has its tag in GWLP_ID and its pointer in GWLP_USERDATA, where a CWindow has its
    // tag.
    return isControlWindow(window)
        ? reinterpret_cast<NativeControl*>(GetWindowLongPtrW(window, GWLP_USERDATA))
        : nullptr;
}

}
