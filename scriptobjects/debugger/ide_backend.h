#pragma once

#include "scriptobjects/linkora/message.h"
#include "standins/engine/context.h"
#include "standins/engine/debugger.h"
#include "standins/engine/file_spec.h"

namespace VxObjects {

struct IDEBackendData;
struct IDEEngineData;

// Lets the IDE, a program of its own, debug the scripts that run here. Engines that have this as their
// debugger tell it when a script stands still, prints or ends; the IDE asks and orders by messages to an
// endpoint of its own (debug_request.h), also while a script runs.
class IDEBackend : public VxScript::Debugger
{
public:
    // The application's name for messages; an empty one stands for the main endpoint's.
    explicit IDEBackend(const VoString& applicationName);
    ~IDEBackend() override;

    // Whose scripts the IDE can list; at first "scripts" beside the program.
    void setScriptsFolder(const VxCore::FileSpec& folder);
    // Has the engine's scripts debugged from the first one on, with the breakpoints that the IDE has set.
    void debug(VxScript::Engine& engine);
    // Those of an IDE that is gone do not count.
    bool hasBreakpoints() const;
    // Null while polling is suspended.
    Linkora* getPollingEndpoint() const;
    // Does what the IDE has asked for meanwhile.
    void poll();
    // The same while a script waits in a dialog, which closes when the IDE halts the script.
    void pollInDialog();
    // A request of the IDE, or its answer to a notice.
    int32_t handle(ReplyKind kind, const Linkora::Message& message, VoString& replyText);

    void onBreak(VxScript::Engine& engine) override;
    void onExit(VxScript::Engine& engine) override;
    void print(VxScript::Engine& engine, const VxCore::String& text) override;

    // What is another matter in each application.
    //
    // A line for each engine: its name and its state, with a comma between.
    virtual VxCore::String getEngineList();
    // Whether the IDE means the engine whose script runs.
    virtual bool isCalled(const VxScript::Engine& running, const VxCore::String& name) const;
    // The engine for the IDE's own scripts; null when there is none of that name. It is given back after each
    // request.
    virtual VxScript::Engine* getDebugEngine(const VxCore::String& name);
    virtual void releaseDebugEngine(VxScript::Engine& engine) noexcept;
    // The IDE begins and ends to debug an engine. What had debugged it before is given back at the end.
    virtual VxScript::Debugger* attachEngine(VxScript::Engine& engine);
    virtual void detachEngine(VxScript::Engine& engine, VxScript::Debugger* previous) noexcept;
    // Comes again and again while a script stands still; false lets it go on.
    virtual bool idle(VxScript::Engine& engine);
    // Runs a script of the IDE as if the user had started it.
    virtual void runFile(const VxCore::FileSpec& file, const VxCore::String& source);
    // A line for each script that the IDE can open: its name and its id, with a comma between.
    virtual VxCore::String getScriptList(const VxCore::String& engineName);
    // The text of a script that is no file, and the text that the IDE gives it. They answer 0 or the code of
    // an error.
    virtual int32_t getScript(
        const VxCore::String& engineName, const VxCore::String& id, VxCore::String& source);
    virtual int32_t putScript(
        const VxCore::String& engineName, const VxCore::String& id, const VxCore::String& source);
    // Runs the script that the request brings or names, and answers as the IDE reads it. A failure is thrown.
    virtual VxCore::String evaluate(VxScript::Engine& engine, const Linkora::Message& request);
    // A command that only this application and its IDE know. The text is the answer, also beside the code of
    // an error.
    virtual int32_t userCommand(const Linkora::Message& request, VxCore::String& text);

protected:
    IDEBackendData& getData() const { return *m_data; }

private:
    // Asked while scripts run.
    bool mayContinue(VxScript::Engine* engine);
    bool connect(const VxScript::Engine& engine, const char* reason, const VxCore::XML* state);
    void waitForCommand(IDEEngineData& record);
    // What an IDE that is gone has left behind must not start it again. Answers whether a script stands still
    // for nothing else.
    bool forgetBreakpoints(const VxCore::XML& state);

    std::unique_ptr<IDEBackendData> m_data;
    VxCore::Context::ExecutionCheck m_previousCheck;
};

}
