#pragma once

#include "framework/core/alive_guard.h"
#include "framework/core/link.h"
#include <cstdint>

namespace Zalmo {

// Work for the time when no message waits, one piece at a time. The highest priority goes first; equals take
// turns. A piece of work may stop, start or delete any idler, also its own, and may run a loop; until it has
// returned its idler gets no other. Main thread only.
class CIdler : public CLink<CIdler>, public Guarded
{
public:
    enum class AmongEquals : uint8_t { First, Last };

    explicit CIdler(int16_t priority = 0)
        : m_priority(priority)
    {
    }
    virtual ~CIdler();

    virtual void onStart() { }
    virtual void onStop() { }
    // One piece of work. False ends the idler.
    virtual bool idle() { return true; }

    void start(AmongEquals place = AmongEquals::Last);
    void setRunning(bool isRunning, AmongEquals place = AmongEquals::Last);
    bool isRunning() const { return m_isRunning; }
    int16_t priority() const { return m_priority; }

    // A piece of work, whose failure is reported.
    void runOne();
    // All of it; a failure is thrown.
    void runUntilDone();

    // Whether one waits for its turn.
    static bool hasIdlers() { return firstWaiting(); }
    // Runs one piece of work of the first one that waits; whether one waits afterwards.
    static bool runNext();

private:
    static CIdler* firstWaiting();

    void stop();
    void link(AmongEquals place);
    void letEqualsGoFirst();
    // A piece of work; false when the idler does not run any more, or is gone.
    bool work();

    int16_t m_priority;
    bool m_isRunning = false;
    bool m_isAtWork = false;
};

}
