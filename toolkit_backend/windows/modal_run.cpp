// How windows come up and go away, and how a script waits for its dialog.
#include "framework/core/process/executable.h"
#include "framework/platform/desktop.h"
#include "standins/engine/dialogs.h"
#include "standins/windows/window.h"
#include "toolkit/elements/handler_failures.h"
#include "toolkit/elements/modal_windows.h"
#include "toolkit/elements/window_element.h"
#include "toolkit_backend/vantix_for_zalmo.h"
#include "toolkit_backend/windows/window_stack.h"
#include "toolkit_backend/windows/window_widget.h"
#include <optional>

namespace Vantix {

using namespace Zalmo;

namespace {

constexpr int kCancelled = 2;

void appModalityChanged(bool isModal)
{
    CDesktop* desktop = CDesktop::get(true);
    isModal ? desktop->beginModal() : desktop->endModal();
}

// While a dialog waits, everybody else knows: the toolkit, the engine, and the desktop by way of the engine.
class ModalityScope
{
public:
    ModalityScope()
    {
        VantixForZalmo::get().changeModalDepth(1);
        if (auto others = VxCore::Dialogs::setAppModalityCallback(appModalityChanged)) {
            VxCore::Dialogs::setAppModalityCallback(std::move(others));
            m_hasCallback = false;
        }
        m_modality.emplace();
    }
    ModalityScope(const ModalityScope&) = delete;
    ModalityScope& operator=(const ModalityScope&) = delete;
    ~ModalityScope()
    {
        m_modality.reset();
        if (m_hasCallback)
            VxCore::Dialogs::setAppModalityCallback({});
        if (VantixForZalmo* toolkit = VantixForZalmo::instance())
            toolkit->changeModalDepth(-1);
    }

private:
    bool m_hasCallback = true;
    std::optional<VxCore::DialogModality> m_modality;
};

}

void ZalmoWindowWidget::place()
{
    constexpr int32_t kHighestTop = 3;
    if (m_isPlaced)
        return m_window->fitOnScreen(CWindow::Resize::No);
    m_window->center(m_window->getOwnerWindow() ? CWindow::CenterOn::Owner : CWindow::CenterOn::Screen);
    const CRect frame = m_window->getOuterFrame();
    if (frame.top < 0)
        m_window->moveOuterTo({ frame.left, kHighestTop });
}

void ZalmoWindowWidget::bringUp()
{
    const AliveGuard window(*m_window.get());
    WindowStack::get().push(*m_window.get());
    window->activate();
    if (window)
        window->show();
    if (window)
        window->bringToFront();
    // The element that had the keyboard last may have it again already.
    if (!window || !window->acceptsFocus() || (window->isInTargetChain() && !window->isTarget()))
        return;
    // What the script has made active before could not take the keyboard yet.
    const ElementBase* active = getElement().getActiveElement();
    if (UIWidget* widget = active ? active->getValidWidget() : nullptr)
        return widget->setActive(true);
    if (CView* first = window->getFirstTabStop())
        first->takeTabFocus(TabDirection::Forward);
}

void ZalmoWindowWidget::hideWindow()
{
    const ElementBase& hidden = getElement();
    WindowStack::get().remove(*m_window.get());
    m_window->hide();
    // The system may go on with a window of the host, in which the user can do nothing while a dialog waits.
    const ElementBase* waiting = ModalWindows::get().getCurrent();
    UIWidget* dialog = waiting && waiting != &hidden ? waiting->getValidWidget() : nullptr;
    if (dialog && !CWindow::findWindowOfHandle(GetActiveWindow()))
        dialog->setActive(true);
}

void ZalmoWindowWidget::show(bool isVisible)
{
    if (!isVisible)
        return hideWindow();
    place();
    if (isDialog())
        runModal();
    else
        bringUp();
}

int ZalmoWindowWidget::runModal()
{
    const Ref<ElementBase> element(&getElement());
    const AliveGuard self(*this);
    {
        const ModalityScope scope;
        m_isRunning = true;
        bringUp();
        element->refreshPropertyFromWidget(kVnProperty_Visible);
        // Whoever heard of it may have closed the dialog before its loop begins.
        if (self && m_window && m_isRunning)
            m_window->execute();
        if (self)
            m_isRunning = false;
        // Who only ended the loop has not asked the script.
        if (self && m_window && !m_isClosed)
            mayClose();
        if (self)
            letGo();
    }
    element->refreshPropertyFromWidget(kVnProperty_Visible);
    if (CWindow* top = WindowStack::get().getTop())
        top->activateAndFocus();
    return 0;
}

void ZalmoWindowWidget::exitModal(int)
{
    m_isRunning = false;
    m_window->setQuitRequested(true);
}

// The script may refuse by answering false.
bool ZalmoWindowWidget::mayClose()
{
    const Ref<ElementBase> element(&getElement());
    Variant result;
    Error error;
    const int code = uiElementNotifyEvent("onClose", {}, result, &error);
    if (hasFailed(code))
        tellFailure(*element, "onClose", error);
    return code != VxCore::kDone || result.isUndefined() || result.toBoolean();
}

void ZalmoWindowWidget::close()
{
    const AliveGuard self(*this);
    if (!isValid())
        return;
    const bool isAgreed = mayClose();
    if (!self || !isValid())
        return;
    if (!isAgreed) {
        // What the script wanted to close with does not hold for the next attempt.
        getWindowElement().setCloseValue(kCancelled);
        return;
    }
    if (!isDialog()) {
        getElement().callMethod(kVnProperty_Hide);
        return;
    }
    m_isClosed = true;
    hideWindow();
    if (self && m_window)
        exitModal(0);
}

}
