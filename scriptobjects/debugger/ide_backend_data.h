#pragma once

#include "scriptobjects/debugger/ide_link.h"
#include "scriptobjects/linkora/platform.h"
#include "standins/engine/array.h"
#include "standins/engine/debugger.h"
#include "standins/engine/file_spec.h"

namespace VxObjects {

class IDEBackend;

// An engine whose scripts the IDE debugs.
struct IDEEngineData
{
    explicit IDEEngineData(VxScript::Engine& engine)
        : engine(engine)
        , debugAPI(*engine.getService<VxScript::DebugAPI>())
    {
    }

    VxScript::Engine& engine;
    VxScript::DebugAPI& debugAPI;
    // What the application has said when it was asked to attach the engine.
    std::optional<VxScript::Debugger*> previousDebugger;
    // The script is to end at the next look.
    bool stopRequested = false;
    // The script ends as soon as it does not wait for native code, such as a dialog.
    bool isHalted = false;
    // The IDE does not want to hear of the end.
    bool shutdownRequested = false;
    // The script stands still until the IDE says how it goes on.
    bool waiting = false;
    // When the script will have run for too long, in milliseconds; 0 is never.
    double deadline = 0;
    bool isOverdue() const { return deadline > 0 && nowMilliseconds() > deadline; }
};

// What the back end and the requests to it share.
struct IDEBackendData
{
    IDEBackendData(IDEBackend& backEnd, const VoString& name, std::shared_ptr<Linkora::MsgHandler> handler)
        : backEnd(backEnd)
        , name(name)
        , link(name, std::move(handler))
    {
    }

    using Record = std::shared_ptr<IDEEngineData>;
    Record find(const VxScript::Engine& engine) const;
    // The one that the IDE means by the name.
    Record find(const VxCore::String& name) const;
    Record add(VxScript::Engine& engine);
    // For a request of the IDE: the application has a part in that.
    Record attach(VxScript::Engine& engine);
    // The engine may end afterwards.
    void remove(const VxScript::Engine& engine);

    IDEBackend& backEnd;
    VoString name;
    IDELink link;
    VxCore::FileSpec scriptsFolder;
    // Those who still use one keep it.
    std::vector<Record> engines;
    // What the scripts of an engine have cost, until the IDE asks.
    VxCore::HashTable<std::vector<VxScript::DebugAPI::ProfilerRecord>> profiles;
    // As the IDE has set them last. Each of its scripts may run in a new engine of the same name.
    VxCore::HashTable<VxCore::XML> breakpoints;

    // Where the application is to run a script for the IDE.
    const VxScript::Engine* evaluating = nullptr;
    // Above 0 no requests are taken in.
    int suspended = 0;
    // The IDE could not do anything with the last break.
    bool ideFailed = false;
};

// While something runs that another request must not come into.
class PollingPause
{
public:
    explicit PollingPause(IDEBackendData& data)
        : m_data(data)
    {
        ++m_data.suspended;
    }
    PollingPause(const PollingPause&) = delete;
    PollingPause& operator=(const PollingPause&) = delete;
    ~PollingPause() { --m_data.suspended; }

private:
    IDEBackendData& m_data;
};

}
