#pragma once

#include "framework/core/values/time.h"

namespace Zalmo {

class CMessenger;

// Work that waits in the process's queue until the main thread gets to it. Other threads hand their work over
// this way too (see CProcess::postEvent).
//
// The highest priority runs first, equals in the order in which they were posted. Above 0 an event runs ahead
// of the system's messages, at 0 ahead of the newer ones, and below 0 when no message waits.
class CProcessEvent
{
public:
    explicit CProcessEvent(int8_t priority = 0)
        : m_priority(priority)
    {
    }
    virtual ~CProcessEvent() = default;

    // An event that is not valid any more leaves the queue when a messenger has gone.
    virtual bool isValid() const { return true; }
    // Drops every pointer to a messenger that is about to go.
    virtual void forget(const CMessenger& messenger) { }
    virtual void execute() = 0;

    // When it was made.
    CTime time() const { return m_time; }
    int8_t priority() const { return m_priority; }

private:
    CTime m_time = CTime::now();
    int8_t m_priority;
};

}
