#include "framework/views/window_messages.h"

#include "framework/core/process/input_turn.h"
#include "framework/core/process/process.h"
#include "framework/core/values/framework_ids.h"
#include "framework/views/popup.h"
#include "standins/windows/controls.h"
#include "standins/windows/input.h"
#include "standins/windows/window_messages.h"

namespace Zalmo {

namespace {

// While another application is in front.
constinit bool isAppInactive = false;

}

void CWindow::Messages::appIsActive(bool isActive)
{
    CProcess* process = CProcess::getCurrent();
    isAppInactive = !isActive;
    if (process)
        isActive ? process->activateTree(false) : process->deactivateTree();
    if (isActive)
        refreshAfterThemeChange();
}

namespace {

bool isInside(const CView& view, const CView& around)
{
    const CView* each = &view;
    while (each && each != &around)
        each = each->getParent();
    return each;
}

// A field selects its text when it gets the keyboard. A user who comes back to one goes on typing where the
// caret was.
class KeptSelection
{
public:
    explicit KeptSelection(CView* target)
        : m_target(target)
        , m_field(target ? target->getFocusWindowHandle() : nullptr)
    {
        SendMessageW(
            m_field, EM_GETSEL, reinterpret_cast<WPARAM>(&m_start), reinterpret_cast<LPARAM>(&m_end));
    }
    KeptSelection(const KeptSelection&) = delete;
    KeptSelection& operator=(const KeptSelection&) = delete;
    ~KeptSelection()
    {
        if (m_target && m_target->isTarget())
            SendMessageW(m_field, EM_SETSEL, m_start, static_cast<LPARAM>(m_end));
    }

private:
    const AliveGuard<CView> m_target;
    const HWND m_field;
    DWORD m_start = 0;
    DWORD m_end = 0;
};

}

// What is around a view only stands in for it while it is disabled or hidden.
void CWindow::chooseTarget(CView* view)
{
    const CView* chosen = m_chosenTarget.get();
    const bool standsIn = view && chosen && !chosen->isActiveAndVisible() && isInside(*chosen, *view);
    if (view == this || view == chosen || standsIn)
        return;
    m_chosenTarget = view;
    m_hasReachedTarget = view && view->isTarget();
}

// A script disables what the user works in while it is busy, and enables it again.
void CWindow::returnTargetIn(const CView& around)
{
    // A field in a list is gone after the text of an item was edited in it, and the list has the keyboard.
    CView* chosen =
        m_chosenTarget ? dynamic_cast<CView*>(m_chosenTarget->findActiveVisibleSupervisor()) : nullptr;
    if (!chosen || !isInside(*chosen, around) || !isActive() || GetActiveWindow() != m_handle)
        return;
    const CView* target = getOwnTarget();
    if (target && !isInside(*chosen, *target))
        return;
    const KeptSelection selection(m_hasReachedTarget ? chosen : nullptr);
    chosen->becomeTarget(Resign::Force);
}

MessageAnswer CWindow::Messages::activate(Message message)
{
    const UINT state = LOWORD(message.wParam);
    const auto other = reinterpret_cast<HWND>(message.lParam);
    LRESULT result = 0;
    if (state == WA_INACTIVE) {
        m_window.propagateActivation(state, other);
        return {};
    }
    const AliveGuard window(m_window);
    const InputTurn turn(m_window.m_handle);
    const KeptSelection selection(m_window.m_hasReachedTarget ? m_window.m_chosenTarget.get() : nullptr);
    if (callDefault(message, result))
        m_window.propagateActivation(state, other);
    if (isAppInactive)
        appIsActive(true);
    // Controls are disabled until now, and could not have it.
    if (window && m_window.m_handle)
        m_window.takeTargetBack();
    if (window && m_window.m_handle)
        passFocusOn();
    return result;
}

MessageAnswer CWindow::Messages::activateApp(Message message)
{
    if (!message.wParam) {
        CPopup::closeAllPopups(CPopup::UpdateWindows::Yes);
        appIsActive(false);
        return {};
    }
    const LRESULT result = m_window.defaultProc(message);
    appIsActive(true);
    return result;
}

MessageAnswer CWindow::Messages::nonClientActivate(Message message)
{
    const LRESULT result = m_window.defaultProc(message);
    if (message.wParam && isAppInactive)
        appIsActive(true);
    return result;
}

// The system gives the focus to the window itself when it becomes active, and when the control that had
// it is hidden, if only for a moment. It belongs to the target.
void CWindow::Messages::passFocusOn()
{
    const HWND handle = m_window.m_handle;
    if (!m_window.acceptsFocus() || !m_window.isEnabled() || GetFocus() != handle)
        return;
    const AliveGuard window(m_window);
    m_window.requestTargetFromChain(Resign::Force);
    CView* target = window ? m_window.getOwnTarget() : nullptr;
    const HWND focus = target ? target->getFocusWindowHandle() : nullptr;
    if (focus && focus != handle && GetFocus() == handle)
        SetFocus(focus);
}

MessageAnswer CWindow::Messages::setFocus(Message message)
{
    LRESULT result;
    if (callDefault(message, result))
        passFocusOn();
    return result;
}

// Another document of the frame takes over.
MessageAnswer CWindow::Messages::mdiActivate(Message message)
{
    LRESULT result;
    if (!callDefault(message, result) || !m_window.hasFlag(kMDIDocument))
        return result;
    const AliveGuard window(m_window);
    if (reinterpret_cast<HWND>(message.wParam) == m_window.m_handle)
        m_window.deactivate();
    if (window && reinterpret_cast<HWND>(message.lParam) == m_window.m_handle)
        m_window.activate();
    if (window)
        m_window.syncContentSize();
    return result;
}

MessageAnswer CWindow::Messages::showWindow(Message message)
{
    // Together with its owner.
    if (message.lParam)
        return {};
    if (message.wParam) {
        m_window.CContext::show();
        return 0;
    }
    // A handler may open a dialog, and the window would lie before it.
    SetWindowPos(m_window.m_handle, nullptr, 0, 0, 0, 0,
        SWP_HIDEWINDOW | SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
    m_window.deactivate();
    m_window.CContext::hide();
    return 0;
}

MessageAnswer CWindow::Messages::enable(Message message)
{
    if (!m_window.isActive())
        m_window.updateReach();
    if (m_window.isFloating())
        return {};
    if (!message.wParam) {
        m_window.enableFloaters(false);
        return {};
    }
    LRESULT result;
    if (callDefault(message, result))
        m_window.enableFloaters(true);
    return result;
}

// The handler decides what closing means.
MessageAnswer CWindow::Messages::close(Message)
{
    m_window.dispatchCommand(CCommandMessage(&m_window, frameworkIDs().windowCloseBox));
    return 0;
}

MessageAnswer CWindow::Messages::systemCommand(Message message)
{
    // A dialog would be gone together with its owner, and the loop that waits for it would wait for ever.
    const bool isMinimize = (message.wParam & ~WPARAM { 0xF }) == SC_MINIMIZE;
    return isMinimize && findDialogOver(m_window.m_handle) ? MessageAnswer(0) : MessageAnswer();
}

}
