#pragma once

#include "standins/engine/scripts/engine_implementation.h"

namespace VxScript {

// The native side of the script that watches an engine's scripts.
class Inspector
{
public:
    explicit Inspector(Engine::Implementation& engine);
    ~Inspector();

    // A script is about to run at this debug level.
    void begin(int level);
    // None runs any more.
    void end();

    std::optional<VxCore::XML> execute(const VxCore::XML& request, VxCore::Error* error);

    // Calls one of the script's other functions. Its failure gives an undefined value.
    VxCore::Variant call(const char* function, const VxCore::Variant& argument = {});

private:
    bool callScript(const char* function, const VxCore::Variant& argument, JS::MutableHandleValue result);
    static bool standStill(JSContext* context, unsigned count, JS::Value* values);
    static bool sourceOf(JSContext* context, unsigned count, JS::Value* values);
    static bool fileOf(JSContext* context, unsigned count, JS::Value* values);
    static bool now(JSContext* context, unsigned count, JS::Value* values);
    static bool nativeClassOf(JSContext* context, unsigned count, JS::Value* values);

    Engine::Implementation& m_engine;
    JS::PersistentRootedObject m_global;
    // Empty when memory was exhausted: nothing is watched then.
    JS::PersistentRootedObject m_functions;
    // All breaks together, and when the present one began; in microseconds.
    uint64_t m_timeInBreaks = 0;
    uint64_t m_breakBegin = 0;
};

}
