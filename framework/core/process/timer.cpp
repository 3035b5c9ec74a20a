#include "framework/core/process/timer.h"

#include "framework/core/errors/exception.h"
#include "framework/core/errors/reporter.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/values/numbers.h"
#include "framework/core/work_mark.h"
#include "standins/windows/messages.h"
#include "standins/windows/window.h"
#include <algorithm>
#include <vector>

namespace Zalmo {

namespace {

// Never used twice, so that a message of a timer that is gone finds none. Native controls number their own
// timers from below.
UINT_PTR nextWindowTimer()
{
    static UINT_PTR last = 0x10000;
    return ++last;
}

}

CTimer::CTimer(double interval, CView* view)
    : CTimer(interval, nullptr, nullptr, view)
{
}

CTimer::CTimer(double interval, Callback callback, void* argument, CView* view)
    : m_interval(interval)
    , m_callback(callback)
    , m_argument(argument)
    , m_view(view)
{
}

CTimer::CTimer(CView* view)
    : CTimer(nullptr, nullptr, view)
{
}

CTimer::CTimer(Callback callback, void* argument, CView* view)
    : CTimer(1.0, callback, argument, view)
{
}

CTimer::~CTimer()
{
    if (!m_isRunning)
        return;
    unlink();
    stopSystemTimer();
}

void CTimer::fire(CTime now, double elapsed)
{
    if (m_callback)
        m_callback(*this, now, elapsed, m_argument);
}

void CTimer::start()
{
    if (m_isRunning)
        return;
    startSystemTimer();
    m_lastFire = CTime::now();
    linkBefore(nullptr);
    m_isRunning = true;
    onStart();
}

void CTimer::stop()
{
    if (!m_isRunning)
        return;
    unlink();
    m_isRunning = false;
    stopSystemTimer();
    onStop();
}

void CTimer::restart()
{
    m_lastFire = CTime::now();
    if (!m_isRunning)
        return;
    stopSystemTimer();
    startSystemTimer();
}

void CTimer::setInterval(double seconds)
{
    if (seconds == m_interval)
        return;
    m_interval = seconds;
    if (m_isRunning)
        restart();
}

void CTimer::setCallback(Callback callback, void* argument)
{
    m_callback = callback;
    m_argument = argument;
}

void CTimer::startSystemTimer()
{
    const UINT milliseconds = std::max(truncateToInt32(roundToNearest(m_interval * 1000)), 0);
    const HWND window = m_view ? ViewHooks::current().getWindowHandle(*m_view) : nullptr;
    m_systemTimer = window ? SetTimer(window, nextWindowTimer(), milliseconds, &timerProc)
                           : SetTimer(nullptr, 0, milliseconds, nullptr);
    if (!m_systemTimer)
        OSThrowLast();
    m_window = m_systemTimer ? window : nullptr;
}

void CTimer::stopSystemTimer()
{
    if (m_systemTimer)
        KillTimer(m_window, m_systemTimer);
    m_systemTimer = 0;
    m_window = nullptr;
}

void CTimer::timerProc(HWND window, UINT, UINT_PTR id, DWORD time)
{
    CTimer* timer = first();
    while (timer && (timer->m_window != window || timer->m_systemTimer != id))
        timer = timer->next();
    if (timer)
        timer->fireAt({ time / 1000.0 });
}

void CTimer::fireAt(CTime now)
{
    if (!m_isRunning || m_isFiring)
        return;
    const WorkMark firing(*this, &CTimer::m_isFiring);
    const double elapsed = now.since(m_lastFire);
    m_lastFire = now;
    try {
        fire(now, elapsed);
    } catch (...) {
        reportCurrentException();
    }
}

// A window that was closed has taken the system's timer with it. The view may live in another one by now.
bool CTimer::isCalledByWindow() const
{
    return m_window && IsWindow(m_window);
}

bool CTimer::isDue(CTime now) const
{
    // The clock counts whole milliseconds, which a difference of seconds only comes close to.
    constexpr double kTolerance = 0.0005;
    return m_isRunning && !m_isFiring && now.since(m_lastFire) + kTolerance > m_interval
        && !isCalledByWindow();
}

void CTimer::pollOne(CTime now)
{
    if (isDue(now))
        fireAt(now);
}

void CTimer::pollAll(CTime now)
{
    std::vector<AliveGuard<CTimer>> dueTimers;
    for (CTimer* timer = first(); timer; timer = timer->next())
        if (timer->isDue(now))
            dueTimers.emplace_back(timer);
    for (const AliveGuard<CTimer>& timer : dueTimers)
        if (timer)
            timer->pollOne(now);
}

void CTimer::getTimeToDue(CTime now, double& remaining) const
{
    if (!m_isRunning)
        return;
    const double due = std::max(m_interval - now.since(m_lastFire), 0.0);
    if (remaining < 0 || due < remaining)
        remaining = due;
}

void CTimer::getTimeToNextDue(CTime now, double& remaining)
{
    for (const CTimer* timer = first(); timer; timer = timer->next())
        timer->getTimeToDue(now, remaining);
}

}
