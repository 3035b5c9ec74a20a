#pragma once

#include "framework/core/alive_guard.h"
#include "framework/core/link.h"
#include "framework/core/values/time.h"
#include "standins/windows/types.h"

namespace Zalmo {

class CView;

// Calls back at an interval. With a view that lives in a window, the window's own timer calls; any other
// timer is called when the process has no message to handle. A callback may stop, start or delete any timer,
// also its own, and may run a loop; until it has returned its timer does not call again. What it throws is
// reported. Main thread only.
class CTimer : public CLink<CTimer>, public Guarded
{
public:
    using Callback = void (*)(CTimer& timer, CTime now, double elapsed, void* argument);

    explicit CTimer(double interval, CView* view = nullptr);
    CTimer(double interval, Callback callback, void* argument, CView* view = nullptr);
    // At an interval of a second.
    explicit CTimer(CView* view = nullptr);
    CTimer(Callback callback, void* argument, CView* view = nullptr);
    virtual ~CTimer();

    virtual void onStart() { }
    virtual void onStop() { }
    // The seconds since the last time, or since the start.
    virtual void fire(CTime now, double elapsed);

    void start();
    void stop();
    // The interval begins anew.
    void restart();
    bool isRunning() const { return m_isRunning; }
    void setInterval(double seconds);
    void setCallback(Callback callback, void* argument);
    void clearCallback() { setCallback(nullptr, nullptr); }
    void setOwnerView(CView* view) { m_view = view; }

    void fireAt(CTime now);
    void fireNow() { fireAt(CTime::now()); }

    // Fires when it is due, unless its window calls it.
    void pollOne(CTime now);
    static void pollAll(CTime now);
    // Lowers the seconds to those that are left for this or for any timer. Less than 0 means none yet.
    void getTimeToDue(CTime now, double& remaining) const;
    static void getTimeToNextDue(CTime now, double& remaining);

private:
    static void timerProc(HWND window, UINT message, UINT_PTR id, DWORD time);

    bool isDue(CTime now) const;
    bool isCalledByWindow() const;
    void startSystemTimer();
    void stopSystemTimer();

    double m_interval;
    CTime m_lastFire = CTime::now();
    Callback m_callback = nullptr;
    void* m_argument = nullptr;
    CView* m_view;
    // Where the system's timer runs; without a window it only wakes the process.
    HWND m_window = nullptr;
    UINT_PTR m_systemTimer = 0;
    bool m_isRunning = false;
    bool m_isFiring = false;
};

}
