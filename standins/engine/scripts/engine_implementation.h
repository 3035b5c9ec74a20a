#pragma once

#include "standins/engine/debugger.h"
#include "standins/engine/live/live_wrappers.h"
#include "standins/engine/scripts/global_object.h"
#include "standins/engine/scripts/script_reference.h"
#include "standins/engine/scripts/script_runtime.h"
#include "standins/engine/scripts/script_sources.h"
#include <functional>
#include <js/GCVector.h>
#include <js/Promise.h>

namespace VxScript {

class Inspector;

class Engine::Implementation
{
public:
    Implementation(Engine& engine, ScriptRuntime& runtime);
    ~Implementation();

    // A new world for scripts; null when memory is exhausted.
    static JSObject* makeGlobal(JSContext* context);

    // The engine whose script runs in the context, and that of an object. Null outside of scripts, and for
    // what is left of the scripts of an engine that is gone.
    static Implementation* current(JSContext* context);
    static Implementation* of(JSObject* object);

    // Keeps the engine while its scripts run, or wait for native code.
    class Use
    {
    public:
        explicit Use(Implementation& implementation)
            : m_implementation(implementation)
        {
            ++implementation.m_uses;
        }
        Use(const Use&) = delete;
        Use& operator=(const Use&) = delete;
        ~Use()
        {
            if (--m_implementation.m_uses > 0)
                return;
            m_implementation.sources.dropLargeOnes();
            if (m_implementation.m_isDoomed)
                m_implementation.engine.destroy();
        }

    private:
        Implementation& m_implementation;
    };

    // Does a piece of work with scripts, and then all that waits for promises. The answer is 0 or the code of
    // the error, which becomes the engine's error and is added to the given one. The debugger hears of the
    // end.
    using Work = std::function<bool(JSContext*, JS::MutableHandleValue)>;
    int run(const Work& work, VxCore::Variant& result, VxCore::Error* error);

    // Runs a text. The engine may break at its first statement.
    bool evaluate(const Work& work, VxCore::Variant& result);

    // Runs a text as a script of its own, or as a function of the object.
    bool execute(const VxCore::String& text, const VxCore::String& fileName, int firstLine,
        JS::MutableHandleValue result);
    bool executeFor(VxCore::LiveObject& self, const VxCore::String& text, const VxCore::String& fileName,
        JS::MutableHandleValue result);

    // Looks at the syntax of a text without running it.
    int compile(const VxCore::String& text, const VxCore::String& fileName, VxCore::Error& error);

    static void trackRejection(
        JSContext*, bool, JS::HandleObject promise, JS::PromiseRejectionHandlingState state, void*);

    // Whether the engine can go now. If not, it goes when its last script has ended and no Hold is left.
    bool mayEnd();
    void hold() { ++m_holds; }
    void letGo()
    {
        if (--m_holds == 0 && m_isDoomed)
            engine.destroy();
    }
    // Whether scripts can still run.
    bool isEnding() const { return m_isEnding; }
    // Lets go of everything that scripts hold and of all that native code holds of them.
    void end();

    Engine& engine;
    ScriptRuntime& runtime;
    JS::PersistentRootedObject global;
    VxCore::Ref<GlobalObject> globalObject;
    LiveWrappers wrappers;
    mozilla::LinkedList<ScriptReference> references;
    ScriptSources sources;
    std::vector<Dispatcher*> dispatchers;

    VxCore::String name;
    VxCore::Error error;
    VxCore::Broadcaster broadcaster;
    VxCore::Ref<VxCore::OBInterface> player;
    ParserAPI parser;
    LiveObjectAPI liveObjects;
    DebugAPI debugging;
    Debugger* debugger = nullptr;
    // Made at the first use: it makes scripts slower.
    Inspector& inspector();
    int debugLevel = 0;
    uint32_t options = 0;
    uint32_t restrictions = 0;
    bool isAwaitingAnswers = false;

private:
    int runInUse(const Work& work, VxCore::Variant& result, VxCore::Error* error);
    int runInRealm(const Work& work, VxCore::Variant& result, VxCore::Error* error);

    // Continues what waits for promises. False when one was rejected, beyond the number that was so before,
    // and no handler was added to it: its reason is then the context's exception.
    bool runJobs(JSContext* context, std::size_t formerlyRejected);

    JS::PersistentRooted<JS::GCVector<JSObject*, 0, js::SystemAllocPolicy>> m_rejected;
    std::unique_ptr<Inspector> m_inspector;
    int m_uses = 0;
    int m_holds = 0;
    bool m_isDoomed = false;
    bool m_isEnding = false;
};

}
