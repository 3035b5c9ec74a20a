/*
 * Times the way of a small descriptor from a script to the host and back. The editor and its
 * plug-in start once, before the clock, and every play of the script makes 500 round trips that
 * count as 500 iterations, so the time reported is that for one. The script adds up what it reads,
 * and the sum it ends with shows that the values really came back.
 */
#include "standins/host/editor.h"
#include "standins/host/model/type_ids.h"
#include <benchmark/benchmark.h>

extern "C" int32_t PluginMain(const char* caller, const char* selector, HostMessage* message);

namespace {

// Must equal the 500 in the script's loop, or the time for one round comes out wrong.
constexpr int kRounds = 500;

// Each round builds a descriptor of twenty keys, plays it as the new value of a property, and reads the
// property's values.
constexpr const char16_t* kScript = uR"(
    var set = charIDToTypeID('setd'), target = charIDToTypeID('null'), value = charIDToTypeID('T   ');
    var key = stringIDToTypeID('benchValues'), sum = 0;
    var property = new ActionReference();
    property.putProperty(charIDToTypeID('Prpr'), key);
    property.putEnumerated(charIDToTypeID('capp'), charIDToTypeID('Ordn'), charIDToTypeID('Trgt'));
    for (var round = 0; round < 500; round++) {
        var values = new ActionDescriptor(), event = new ActionDescriptor();
        for (var i = 1; i <= 20; i++)
            values.putInteger(i, i);
        event.putReference(target, property);
        event.putObject(value, key, values);
        executeAction(set, event, DialogModes.NO);
        var answer = executeActionGet(property).getObjectValue(key);
        for (var i = 1; i <= 20; i++)
            sum += answer.getInteger(i);
    }
    sum;
)";

void playDescriptorOfTwentyKeys(benchmark::State& state)
{
    host::Editor editor;
    if (editor.start(host::Plugin(PluginMain)) != 0)
        return state.SkipWithError("The plug-in did not start.");
    editor.idle();
    const HostID scripts = host::typeID("OxbelScriptAutomation Scripts");
    while (state.KeepRunningBatch(kRounds)) {
        const host::Outcome outcome = editor.play(scripts, { { 'jsTx', kScript } });
        const auto* sum = outcome.answer.getIf<std::u16string>('jsMs');
        // The numbers 1 to 20 add up to 210, and 500 rounds of them to 105000. The script's result
        // arrives as text, so it is compared as text.
        if (!sum || *sum != u"105000")
            return state.SkipWithError("The script read something else.");
    }
}
BENCHMARK(playDescriptorOfTwentyKeys)->Unit(benchmark::kMicrosecond);

}
