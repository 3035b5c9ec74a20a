#pragma once

#include "standins/engine/engine.h"
#include "standins/engine/xml.h"

namespace VxScript {

// What an engine reports to the debugger of its scripts (Engine::setDebugger). Everything comes on the thread
// of the scripts.
class STANDIN_API Debugger
{
public:
    virtual ~Debugger();

    // A script stands still until this returns, and goes on as the last command of the engine's DebugAPI
    // says. Meanwhile the DebugAPI tells about its frames.
    virtual void onBreak(Engine& engine) = 0;
    // A script has ended, or a function of one that native code has called, or the engine goes.
    virtual void onExit(Engine& engine) = 0;
    // A script has called the global function "print".
    virtual void print(Engine& engine, const VxCore::String& text);
    // Where the text goes without a debugger.
    static void printToConsole(const VxCore::String& text);
};

// Service of an engine that shows and steers its scripts. An engine is slower from the first use on, and with
// a debug level above 0.
//
// The level of an engine with a debugger says when it breaks by itself: 1 at errors that no script catches, 2
// before the first statement of a script as well. Breakpoints and "debugger" statements count at every level
// once this service is in use.
class STANDIN_API DebugAPI
{
public:
    static constexpr uint32_t kServiceID = 'debg';

    enum Command : uint32_t {
        Halt = 0x21,
        Break = 0x62,
        StepOut = 0x69,
        StepOver = 0x6F,
        Continue = 0x72,
        StepInto = 0x73,
    };

    explicit DebugAPI(Engine& engine)
        : m_engine(engine)
    {
    }

    // How a script that stands still goes on. One that runs takes only Break, and stops at its next
    // statement, and Halt, which ends it with all that has called it. Errors that are ignored do not break
    // until the next command.
    int command(uint32_t command, bool ignoresErrors = false);

    // Carries out a request and gives the answer; nothing, and an entry in the error, when it fails. Lines
    // count from 1.
    //
    // "get-break" tells where a script stands still: "frame" with @file, @line and its "source", "error" with
    // @id, and a "stack" of "frameinfo" from the innermost on.
    //
    // "breakpoints" holds each "breakpoint" with @file, @line, @condition and @enabled, and replaces all that
    // were set; "get-breakpoints" answers the same.
    //
    // "get-properties" lists those of @object, an expression, or else the variables of the selected frame, or
    // the global ones outside of functions, at most @max and without the names and types in @exclude:
    // "property" with @name, @type and @readonly.
    //
    // "eval" runs its "source" in the selected frame, or globally, and answers @type and text of the result.
    //
    // "continue", "stepinto", "stepover", "stepout", "break" and "halt" are the commands above.
    std::optional<VxCore::XML> executeXML(const VxCore::XML& request, VxCore::Error* error = nullptr);

    // The requests that concern no engine; executeXML knows them too.
    //
    // "get-map" lists the classes of which scripts make objects: "class" with @name. "get-package" describes
    // that of @name, or all: "property" with @name, @type and @readonly, "method" with @name, @type and
    // @arguments.
    //
    // "tofront" activates the program's window.
    static std::optional<VxCore::XML> executeStaticXML(
        const VxCore::XML& request, VxCore::Error* error = nullptr);

    // Of the selected frame. The id is the name of the file, and lines count from 0 here.
    struct Script
    {
        VxCore::String id;
        VxCore::String text;
        int line = -1;
    };
    Script getScript();
    int getStackDepth();

    // Whether the script that runs at this moment stands still, in any engine. What the debugger evaluates
    // meanwhile runs.
    static bool isStandingStill();

    // Selects a frame of the script that stands still; 0 is the innermost.
    int setContextLevel(int level);

    // Above 0, the engine measures how long the functions of its scripts take. That adds up until it is
    // reset.
    int getProfilingLevel() const { return m_profilingLevel; }
    void setProfilingLevel(int level);

    struct ProfilerRecord
    {
        // Where the function begins; lines count from 1.
        uint32_t line = 0;
        // In microseconds, without the functions that it has called and the time in which it stood still.
        double time = 0;
        uint32_t calls = 0;
        // Without a name for what stands outside of functions.
        VxCore::String function;
        VxCore::String file;
    };
    std::vector<ProfilerRecord> getProfilerData();
    void resetProfilerData();

private:
    Engine& m_engine;
    int m_profilingLevel = 0;
};

}
