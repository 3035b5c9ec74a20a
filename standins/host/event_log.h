#pragma once

#include "standins/host/events/event.h"
#include <functional>

namespace host {

// Writes down what was asked of the editor: one JSON object for each event played and, on request, for each
// property read. An event comes after those that were played while it ran.
class EventLog
{
public:
    using Sink = std::function<void(const std::string& line)>;
    enum class Reads { LeaveOut, Tell };

    // An empty sink ends it.
    void tell(Sink sink, Reads reads = Reads::LeaveOut);

    void played(const Event& event, HostResult result) const;
    void read(const Reference& reference, HostResult result) const;

private:
    Sink m_sink;
    Reads m_reads = Reads::LeaveOut;
};

}
