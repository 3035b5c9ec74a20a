#include "standins/host/editor.h"
#include "standins/host/model/type_ids.h"
#include <benchmark/benchmark.h>

extern "C" int32_t PluginMain(const char* caller, const char* selector, HostMessage* message);

namespace {

// What a script costs that does nothing: an engine of its own with all globals, and the job around it.
void playEmptyScript(benchmark::State& state)
{
    host::Editor editor;
    editor.start(host::Plugin(PluginMain));
    editor.idle();
    const HostID scripts = host::typeID("OxbelScriptAutomation Scripts");
    for (auto _ : state)
        benchmark::DoNotOptimize(editor.play(scripts, { { 'jsTx', u"1" } }));
}

}
BENCHMARK(playEmptyScript)->Unit(benchmark::kMicrosecond);
