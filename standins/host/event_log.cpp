#include "standins/host/event_log.h"

#include "standins/host/model/json.h"

namespace host {

namespace {

constexpr const char* kDialogModes[] = { "\"errors\"", "\"all\"", "\"none\"" };

}

void EventLog::tell(Sink sink, Reads reads)
{
    m_sink = std::move(sink);
    m_reads = reads;
}

void EventLog::played(const Event& event, HostResult result) const
{
    if (m_sink)
        m_sink("{\"play\":" + toJson(event.id)
            + ",\"dialogs\":" + kDialogModes[static_cast<int>(event.dialogMode)]
            + ",\"arguments\":" + toJson(event.arguments) + ",\"result\":" + std::to_string(result) + '}');
}

void EventLog::read(const Reference& reference, HostResult result) const
{
    if (m_sink && m_reads == Reads::Tell)
        m_sink("{\"get\":" + toJson(reference) + ",\"result\":" + std::to_string(result) + '}');
}

}
