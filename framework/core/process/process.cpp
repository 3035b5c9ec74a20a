/*
 * Holds the process-wide event queue, and passes activation, gestures and help texts on to
 * ViewHooks. Any thread may post an event under the lock; runOneEvent takes the one of highest
 * priority and executes it after the lock is left. The constructor makes the object known through
 * getCurrent, and the destructor withdraws it only when the queue has been emptied.
 */
#include "framework/core/process/process.h"

#include "framework/core/process/key_handler.h"
#include "framework/core/process/process_event.h"
#include "framework/core/process/undo_handler.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/text/localize.h"
#include <algorithm>
#include <atomic>

namespace Zalmo {

namespace {

// Other threads look here for where to post.
std::atomic<CProcess*> currentProcess = nullptr;

}

CProcess::CProcess()
    : CExecutableMessenger(nullptr, {}, { .isActive = true, .isVisible = true })
{
    m_timer.start();
    currentProcess = this;
    setTarget(true);
}

CProcess::~CProcess()
{
    stopForGood();
    // Handling an event may post further ones.
    while (takeEvent()) { }
    // The handlers go only after the last event has run, since executing one may still need them.
    // For the same reason currentProcess is cleared at the very end.
    m_undoHandler.reset();
    m_keyHandler.reset();
    m_timer.stop();
    currentProcess = nullptr;
}

CProcess* CProcess::getCurrent()
{
    return currentProcess;
}

void CProcess::bringToFront()
{
    const HWND window = getWindowHandle();
    if (!window)
        return;
    if (IsIconic(window))
        ShowWindow(window, SW_RESTORE);
    if (GetForegroundWindow() != window)
        SetForegroundWindow(window);
}

void CProcess::postEvent(std::unique_ptr<CProcessEvent> event)
{
    if (!event)
        return;
    const CCriticalSection::Lock lock(m_eventLock);
    // The queue rises in priority and is emptied from the back. A new event goes before its
    // equals, so the older ones leave first: posting a 2 into 1, 2, 5 gives 1, new 2, old 2, 5.
    const auto position = std::ranges::lower_bound(m_events, event->priority(), {}, &CProcessEvent::priority);
    m_events.insert(position, std::move(event));
}

// The event still belongs to the queue. The pointer is good only until the event is taken or
// dropped, so it must not be kept.
CProcessEvent* CProcess::peekEvent()
{
    const CCriticalSection::Lock lock(m_eventLock);
    return m_events.empty() ? nullptr : m_events.back().get();
}

void CProcess::runOneEvent()
{
    // The lock is already free here, so other threads can post while the event runs. The event is
    // deleted when it has returned, or has thrown.
    if (const std::unique_ptr<CProcessEvent> event = takeEvent())
        event->execute();
}

std::unique_ptr<CProcessEvent> CProcess::takeEvent()
{
    const CCriticalSection::Lock lock(m_eventLock);
    if (m_events.empty())
        return nullptr;
    std::unique_ptr<CProcessEvent> event = std::move(m_events.back());
    m_events.pop_back();
    return event;
}

void CProcess::forgetMessenger(const CMessenger& messenger)
{
    // The test also changes what it looks at: each event visited forgets the messenger, and those
    // that are still valid stay queued. As every round begins at the front, an event may be told
    // several times.
    const auto isDropped = [&](const std::unique_ptr<CProcessEvent>& event) {
        event->forget(messenger);
        return !event->isValid();
    };
    // One at a time, which needs no memory. Each is deleted after the lock is left: it may take other
    // messengers with it.
    for (std::unique_ptr<CProcessEvent> dropped;; dropped.reset()) {
        const CCriticalSection::Lock lock(m_eventLock);
        const auto found = std::ranges::find_if(m_events, isDropped);
        if (found == m_events.end())
            return;
        dropped = std::move(*found);
        m_events.erase(found);
    }
}

bool CProcess::skipsHostLocalization()
{
    // Worked out at the first call and kept from then on.
    if (!m_skipsHostLocalization)
        m_skipsHostLocalization = shouldSkipHostLocalization();
    return *m_skipsHostLocalization;
}

void CProcess::forwardToWindow(const CStr& helpText, CView* view)
{
    if (view)
        ViewHooks::current().showHelpText(helpText, *view);
}

CStr CProcess::getUILanguage()
{
    return computeUILanguage();
}

void CProcess::refocusTarget()
{
    getCurrentTarget()->onBecameTarget();
}

void CProcess::routeGestureA(const CGesture& magnification)
{
    ViewHooks::current().routeGesture(GestureKind::Magnify, magnification);
}

void CProcess::routeGestureB(const CGesture& rotation)
{
    ViewHooks::current().routeGesture(GestureKind::Rotate, rotation);
}

void CProcess::routeGestureC(const CGesture& swipe)
{
    ViewHooks::current().routeGesture(GestureKind::Swipe, swipe);
}

// In the background the intervals are longer: 0.5 instead of 0 for the short one, 2 instead of 1
// for the other.
double CProcess::getIntervalByActivity(bool isShort) const
{
    if (isAppActive())
        return isShort ? 0 : 1;
    return isShort ? 0.5 : 2;
}

void CProcess::activateTree(bool flag)
{
    // The flag is set before anything else happens, so a second call, even one made from within
    // the steps below, does nothing.
    if (std::exchange(m_isAppActive, true))
        return;
    CExecutable::activateTree(flag);
    refocusTarget();
    ViewHooks::current().setAppActive(true);
    notifyKeyHandler(false, true);
}

void CProcess::deactivateTree()
{
    // Here the flag falls only after the base class has finished, the reverse of activateTree.
    if (m_isAppActive) {
        CExecutable::deactivateTree();
        m_isAppActive = false;
        ViewHooks::current().setAppActive(false);
    }
    // Outside the condition, so it also happens when the application was not active.
    ViewHooks::current().clearMouseOverView();
}

}
