#pragma once

#include "standins/engine/engine.h"
#include "standins/engine/init_term.h"
#include "standins/engine/live_object.h"
#include "standins/engine/memory.h"
#include "standins/engine/variant.h"
#include <gmock/gmock.h>

// An engine and the library around it. Every test ends with both gone.
class ScriptTest : public testing::Test
{
protected:
    ScriptTest()
    {
        VxCore::InitTerm::init();
        VxScript::InitTerm::init();
        engine = makeEngine();
    }
    ~ScriptTest() override
    {
        if (engine)
            engine->destroy();
        VxScript::InitTerm::exit();
        VxCore::InitTerm::exit();
    }

    static VxScript::Engine* makeEngine()
    {
        return VxScript::Engine::createEngine(VxScript::Engine::kJavaScript);
    }

    // The result as text, or the code and the message of the error.
    std::string run(const char* script) { return run(*engine, script); }
    static std::string run(VxScript::Engine& engine, const char* script)
    {
        VxCore::Variant result;
        if (engine.evaluate(script, result))
            return result.toString().toUtf8();
        const VxCore::Error& error = engine.getError();
        return std::to_string(error.getCode()) + ": " + error.getFullText().toUtf8();
    }

    // Gives scripts a name for a value.
    void define(const char* name, const VxCore::Variant& value)
    {
        auto* scripts = engine->getService<VxScript::LiveObjectAPI>();
        scripts->getGlobalObject()->createProperty(name, value, VxCore::kReadWriteProperty);
    }

    // Frees whatever no script reaches, also while one runs.
    static void collect()
    {
        VxScript::collectWhenQuiet();
        VxScript::collectWhenQuiet();
    }
    // Does so whenever a script reads a member of it, whatever the name.
    struct Collector : VxCore::LiveObject
    {
        using LiveObject::get;
        int getIDForName(const VxCore::String&, uint32_t& id, uint32_t& kind, uint32_t) override
        {
            id = 1;
            kind = VxCore::kReadOnlyProperty;
            return VxCore::kDone;
        }
        int get(uint32_t, VxCore::Variant&, VxCore::Error*) override
        {
            collect();
            return VxCore::kDone;
        }
    };

    VxScript::Engine* engine;
};
