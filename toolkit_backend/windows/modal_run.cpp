// How windows come up and go away, and how a script waits for its dialog.
#include "framework/core/errors/all_steps.h"
#include "framework/core/process/executable.h"
#include "framework/core/process/input_turn.h"
#include "framework/core/values/rect_math.h"
#include "framework/platform/desktop.h"
#include "framework/views/window_button.h"
#include "standins/engine/dialogs.h"
#include "standins/windows/threads.h"
#include "standins/windows/window.h"
#include "toolkit/elements/handler_failures.h"
#include "toolkit/elements/running_handler.h"
#include "toolkit/elements/windows/window_element.h"
#include "toolkit_backend/vantix_for_zalmo.h"
#include "toolkit_backend/windows/toolkit_windows.h"
#include "toolkit_backend/windows/window_stack.h"
#include "toolkit_backend/windows/window_widget.h"
#include <optional>

namespace Vantix {

using namespace Zalmo;

namespace {

constexpr int kCancelled = 2;

// The engine counts on its end, and is told of that while it cleans up: no failure may go through it.
void appModalityChanged(bool isModal)
{
    AllSteps steps;
    steps.take([&] {
        CDesktop* desktop = CDesktop::get(true);
        isModal ? desktop->beginModal() : desktop->endModal();
    });
    steps.report();
}

// A question of the system that brought the dialog up can only go on after it, and so can a dialog whose
// handlers ask while it closes. Until then they take no answer.
class QuestionsKeptWaiting
{
public:
    explicit QuestionsKeptWaiting(bool (*isClosing)(HWND))
        : m_isClosing(isClosing)
    {
        EnumThreadWindows(
            GetCurrentThreadId(),
            [](HWND window, LPARAM param) -> BOOL {
                auto& self = *reinterpret_cast<QuestionsKeptWaiting*>(param);
                if ((isQuestion(window) || self.m_isClosing(window)) && IsWindowEnabled(window))
                    self.m_windows.push_back(window);
                return TRUE;
            },
            reinterpret_cast<LPARAM>(this));
        enable(FALSE);
    }
    QuestionsKeptWaiting(const QuestionsKeptWaiting&) = delete;
    QuestionsKeptWaiting& operator=(const QuestionsKeptWaiting&) = delete;
    ~QuestionsKeptWaiting() { enable(TRUE); }

private:
    static bool isQuestion(HWND window)
    {
        WCHAR name[8] = {};
        GetClassNameW(window, name, std::size(name));
        return std::u16string_view(name) == u"#32770";
    }
    void enable(BOOL isEnabled) const
    {
        for (const HWND window : m_windows)
            EnableWindow(window, isEnabled);
    }

    bool (*const m_isClosing)(HWND);
    std::vector<HWND> m_windows;
};

}

// While a dialog waits, the toolkit, the engine and, through it, the desktop know of it.
class ZalmoWindowWidget::ModalRun
{
public:
    // A step that fails ends those before it.
    explicit ModalRun(const ZalmoWindowWidget& dialog)
        : ModalRun(&dialog)
    {
        VantixForZalmo::get().changeModalDepth(1);
        m_questions.emplace(isClosing);
        auto others = VxCore::Dialogs::setAppModalityCallback(appModalityChanged);
        m_hasCallback = !others;
        if (others)
            VxCore::Dialogs::setAppModalityCallback(std::move(others));
        m_modality.emplace();
        m_hasBegun = true;
    }
    ModalRun(const ModalRun&) = delete;
    ModalRun& operator=(const ModalRun&) = delete;
    ~ModalRun() { end(); }

    // A handler may close the dialog while the others are told to wait for it: the rest would wait for ever.
    static void endOf(const ZalmoWindowWidget& dialog)
    {
        if (s_innermost && s_innermost->m_dialog == &dialog && s_innermost->m_hasBegun)
            s_innermost->end();
    }
    // Not yet while another dialog waits on top of it.
    void end()
    {
        if (s_innermost != this)
            return;
        s_innermost = m_outer;
        m_questions.reset();
        m_modality.reset();
        if (m_hasCallback)
            VxCore::Dialogs::setAppModalityCallback({});
        if (VantixForZalmo* toolkit = VantixForZalmo::instance())
            toolkit->changeModalDepth(-1);
    }

private:
    explicit ModalRun(const ZalmoWindowWidget* dialog)
        : m_dialog(dialog)
    {
    }

    static bool isClosing(HWND window)
    {
        const FrameworkWidget* widget = ZalmoWindowWidget::findWidget(CWindow::fromHandle(window));
        return widget && !widget->isValid() && IsWindowVisible(window);
    }

    static inline ModalRun* s_innermost = nullptr;

    const ZalmoWindowWidget* const m_dialog;
    ModalRun* const m_outer = std::exchange(s_innermost, this);
    bool m_hasBegun = false;
    bool m_hasCallback = false;
    std::optional<VxCore::DialogModality> m_modality;
    std::optional<QuestionsKeptWaiting> m_questions;
};

void ZalmoWindowWidget::place()
{
    if (m_isPlaced)
        m_window->fitOnScreen(CWindow::Resize::No);
    else
        m_window->center(m_window->getOwnerWindow() ? CWindow::CenterOn::Owner : CWindow::CenterOn::Screen);
}

namespace {

// Where the user types or moves a slider, or is on his way to another control. One who has clicked a button
// goes on with what it opens.
CWindow* findWindowInUse()
{
    CWindow* window = CWindow::findWindowOfUser(GetActiveWindow());
    if (!window)
        return nullptr;
    const CView* chosen = window->getChosenTarget();
    // One that is just coming up gives the keyboard to its first element as soon as its handlers have ended.
    const bool comesUp = !chosen && window->acceptsFocus() && window->getFirstTabStop();
    const bool isInUse =
        InputTurn::isGoingOnIn(window->getHandle()) || (chosen && !dynamic_cast<const WindowButton*>(chosen));
    return comesUp || isInUse ? window : nullptr;
}

// The corner of the area from where most of what the user types in, and then of its window, is in sight.
CPoint findCornerBesideTarget(const CRect& area, CPoint size, const CRect& window)
{
    const auto* target = dynamic_cast<CView*>(CMessenger::getCurrentTarget());
    const CRect field = target ? target->localToScreen(target->getBounds()) : CRect();
    const int32_t right = std::max(area.left, area.right - size.x);
    const int32_t bottom = std::max(area.top, area.bottom - size.y);
    const CPoint corners[] = { { right, area.top }, { area.left, area.top }, { right, bottom },
        { area.left, bottom } };
    const auto countCovered = [&](CPoint corner) {
        const auto areaOf = [&](const CRect& rect) {
            const CRect covered = intersectRects(rectAt(corner, size), rect);
            return int64_t { widthOf(covered) } * heightOf(covered);
        };
        return std::pair { areaOf(field), areaOf(window) };
    };
    return *std::ranges::min_element(corners, {}, countCovered);
}

// A palette that neither the script nor the user has given a place is in the middle of the screen, as the
// other window mostly is. The user would type without seeing what.
void moveBeside(CWindow& palette, const CWindow& other)
{
    const CRect frame = palette.getOuterFrame();
    const CRect covered = other.getOuterFrame();
    if (isEmptyRect(intersectRects(frame, covered)))
        return;
    const CPoint size = palette.getOuterSize();
    for (const CPoint corner : {
             CPoint { covered.right, frame.top },
             { covered.left - size.x, frame.top },
             { frame.left, covered.bottom },
             { frame.left, covered.top - size.y },
         })
        if (containsRect(palette.getWorkArea(), rectAt(corner, size)))
            return palette.moveOuterTo(corner);
    palette.moveOuterTo(findCornerBesideTarget(palette.getWorkArea(), size, covered));
}

}

void ZalmoWindowWidget::bringUp()
{
    if (!isDialog())
        RunningHandler::noteShown(getElement());
    const AliveGuard window(*m_window.get());
    WindowStack::get().push(*m_window.get());
    // A handler shows a preview at each letter that is typed. The palette takes the keyboard only when the
    // script has chosen an element for it.
    const bool needsKeyboard =
        !m_window->isFloating() || (!m_window->isVisible() && getElement().getActiveElement());
    if (CWindow* inUse = needsKeyboard ? nullptr : findWindowInUse()) {
        // The next dialog belongs to that one, and gives the keyboard back to it.
        WindowStack::get().push(*inUse);
        if (inUse != window.get() && getElement().isWorkedOut(kVnProperty_Location) && !m_isPlacedByUser)
            moveBeside(*window.get(), *inUse);
        // A handler of "move" may have closed it.
        if (window)
            window->showAbove();
        return;
    }
    // What a dialog has to show may lie behind an older palette.
    CWindow* former = CWindow::fromHandle(GetActiveWindow());
    if (former != window.get() && (!isDialog() || dynamic_cast<VantixZalmoDialog*>(former)))
        m_former = former;
    window->bringToFront();
    // The element that had the keyboard last may have it again already.
    if (!window || !window->acceptsFocus() || (window->isInTargetChain() && !window->isTarget()))
        return;
    // What the script has made active before could not take the keyboard yet.
    const ElementBase* active = getElement().getActiveElement();
    UIWidget* widget = active ? active->getValidWidget() : nullptr;
    if (widget && widget->canBecomeActive())
        return widget->setActive(true);
    if (CView* first = window->getFirstTabStop())
        first->takeTabFocus(TabDirection::Forward);
}

void ZalmoWindowWidget::hideWindow()
{
    const bool isActive = GetActiveWindow() == m_window->getHandle();
    const AliveGuard<CWindow> former = std::exchange(m_former, AliveGuard<CWindow>());
    WindowStack::get().remove(*m_window.get());
    m_window->hide();
    // The system goes on with the window that was used last, but also with a palette that lies in between, or
    // with the host's window.
    const CWindow* next = CWindow::fromHandle(GetActiveWindow());
    if (isActive && former && former->isVisible() && (!next || next->isFloating()))
        former->bringToFront();
}

void ZalmoWindowWidget::endModality()
{
    ModalRun::endOf(*this);
}

void ZalmoWindowWidget::show(bool isVisible)
{
    if (!isVisible)
        return hideWindow();
    const AliveGuard self(*this);
    // The user could not bring it back, nor see a dialog that belongs to it.
    if (getMinimized() && (m_window->isVisible() || CWindow::findDialogOver(m_window->getHandle())))
        setState(kWinState_Normal);
    if (self && m_window)
        place();
    // A handler of "move" may have closed it.
    if (self && m_window)
        isDialog() ? void(runModal()) : bringUp();
}

int ZalmoWindowWidget::runModal()
{
    const Ref<ElementBase> element(&getElement());
    const AliveGuard self(*this);
    // The "onShow" handler may close the dialog before its loop begins.
    const auto goesOn = [&] { return self && m_window && m_phase == Phase::Running; };
    if (m_phase == Phase::Idle)
        m_phase = Phase::Running;
    // The user could not answer it any more after a failure.
    const struct Closing
    {
        const AliveGuard<ZalmoWindowWidget>& dialog;
        ~Closing()
        {
            if (!dialog)
                return;
            dialog->stopRunning();
            dialog->letGo();
        }
    } closing { self };
    // The user could not close it if it stayed disabled, as a script or a question may have left it before it
    // was shown.
    element->writeProperty(kVnProperty_Enabled, true);
    m_window->enable();
    ModalRun run(*this);
    if (goesOn())
        bringUp();
    element->refreshPropertyFromWidget(kVnProperty_Visible);
    VxCore::Dialogs::continuePromises();
    if (goesOn())
        m_window->execute();
    if (self)
        stopRunning();
    // Who only ended the loop has not asked the script.
    if (self && isValid())
        mayClose();
    run.end();
    if (self)
        letGo();
    element->refreshPropertyFromWidget(kVnProperty_Visible);
    // A dialog that was made before the script's other windows belongs to the host's.
    CWindow* top = WindowStack::get().getTop();
    if (top && !CWindow::fromHandle(GetActiveWindow()))
        top->bringToFront();
    return 0;
}

void ZalmoWindowWidget::stopRunning()
{
    if (m_phase == Phase::Running)
        m_phase = Phase::Idle;
}

void ZalmoWindowWidget::exitModal(int)
{
    stopRunning();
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
    m_phase = Phase::Closed;
    // The script would wait forever for a dialog that is out of sight.
    AllSteps steps;
    // Handlers that still run cannot learn it from the widget any more.
    steps.take(
        [&] { getElement().storePropertyValue(kVnProperty_Visible, false, ElementBase::From::Widget); });
    steps.take([&] { hideWindow(); });
    if (self && m_window)
        exitModal(0);
    steps.end();
}

}
