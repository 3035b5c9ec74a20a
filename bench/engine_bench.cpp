/*
 * Times the script engine on its own, without an editor: making an engine, running an empty
 * script, and reaching a native object from a script. Fixture brings up the libraries and an
 * engine and publishes a Counter as the global "counter". For the property and the method, a loop
 * inside the script repeats the access, so that the cost of evaluate() is spread over 10,000 of
 * them.
 */
#include "standins/engine/engine.h"
#include "standins/engine/init_term.h"
#include "standins/engine/live_object.h"
#include "standins/engine/variant.h"
#include <benchmark/benchmark.h>

namespace {

// One property and one method under ids of its class, as the script classes of the system have them.
class Counter : public VxCore::LiveObject
{
public:
    Counter()
        : LiveObject("Counter")
    {
        // Static, so that its address is the same for every Counter and stays valid.
        static const char vocabulary = 0;
        setVocabulary(&vocabulary);
    }
    int getIDForName(const VxCore::String& name, uint32_t& id, uint32_t& kind, uint32_t flags) override
    {
        // Names other than these two are left to the base class.
        if (name != u"count" && name != u"add")
            return LiveObject::getIDForName(name, id, kind, flags);
        id = name == u"count" ? 'coun' : 'add ';
        kind = id == 'coun' ? VxCore::kReadWriteProperty : VxCore::kMethod;
        return VxCore::kDone;
    }
    // The id can be ignored, as "count" is the sole property given an id here.
    int get(uint32_t, VxCore::Variant& value, VxCore::Error*) override
    {
        value = m_count;
        return VxCore::kDone;
    }
    // "add" is the sole method, so the id is not looked at. The result is the new total: after
    // add(1) on a fresh counter both are 1.
    int call(uint32_t, const VxCore::BasicArray& arguments, VxCore::Variant& result, VxCore::Error*) override
    {
        m_count += arguments[0].toNumber();
        result = m_count;
        return VxCore::kDone;
    }

private:
    double m_count = 0;
};

// An engine with a counter that its scripts know by name.
struct Fixture
{
    Fixture()
    {
        // The core comes up before the script library, and the destructor goes the opposite way:
        // first the engine, then the script library, then the core.
        VxCore::InitTerm::init();
        VxScript::InitTerm::init();
        engine = VxScript::Engine::createEngine(VxScript::Engine::kJavaScript);
        auto counter = VxCore::Ref<VxCore::LiveObject>::adopt(new Counter);
        engine->getService<VxScript::LiveObjectAPI>()->getGlobalObject()->createProperty(
            "counter", counter, VxCore::kReadWriteProperty);
    }
    ~Fixture()
    {
        engine->destroy();
        VxScript::InitTerm::exit();
        VxCore::InitTerm::exit();
    }

    // The script's loop runs the expression as often as the benchmark asks.
    void runLoop(benchmark::State& state, const char* expression)
    {
        // Must equal the number of turns written in the call below.
        constexpr int kTurns = 10000;
        VxCore::Variant result;
        // Defines the function once, outside the clock. With "object.count" its loop becomes
        // "while (turns--) sum += object.count".
        engine->evaluate(VxCore::String("function loop(object, turns) { let sum = 0; while (turns--) sum += ")
                + expression + "; return sum }",
            result);
        while (state.KeepRunningBatch(kTurns))
            engine->evaluate(u"loop(counter, 10000)", result);
    }

    VxScript::Engine* engine;
};

}

namespace {

void EngineIsMadeAndDestroyed(benchmark::State& state)
{
    // Keeps the libraries initialised throughout, so the loop pays for an engine and not for their
    // start.
    Fixture fixture;
    for (auto _ : state)
        VxScript::Engine::createEngine(VxScript::Engine::kJavaScript)->destroy();
}

}
BENCHMARK(EngineIsMadeAndDestroyed)->Unit(benchmark::kMicrosecond);

namespace {

void EmptyScriptRuns(benchmark::State& state)
{
    Fixture fixture;
    VxCore::Variant result;
    for (auto _ : state)
        fixture.engine->evaluate({}, result);
}

}
BENCHMARK(EmptyScriptRuns)->Unit(benchmark::kMicrosecond);

namespace {

void ScriptReadsProperty(benchmark::State& state)
{
    // The temporary lives until runLoop() has returned, so the engine is there for the whole
    // measurement.
    Fixture().runLoop(state, "object.count");
}

}
BENCHMARK(ScriptReadsProperty);

namespace {

void ScriptCallsMethod(benchmark::State& state)
{
    Fixture().runLoop(state, "object.add(1)");
}

}
BENCHMARK(ScriptCallsMethod);
