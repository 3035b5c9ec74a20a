#pragma once

#include "standins/host/events/event.h"
#include <memory>

namespace host {

// What playing an event or reading a property gives.
struct Outcome
{
    HostResult result = 0;
    Descriptor answer = {};
    // What a plug-in said itself, with all its 32 bits.
    int32_t pluginResult = 0;
};

// A plug-in in this process: the editor's calls of its entry.
class Plugin
{
public:
    explicit Plugin(HostPluginEntry entry)
        : m_entry(entry)
    {
    }

    // Throws std::runtime_error when the file is no plug-in.
    static Plugin load(const std::string& file);

    // 0, or a code that says what went wrong.
    int32_t startUp();
    int32_t unload();

    bool carriesOut(HostID event) const;
    Outcome play(const Event& event);

private:
    int32_t call(const char* caller, const char* selector, HostActionParameters* parameters = nullptr);

    HostPluginEntry m_entry;
};

}
