/*
 * Times what scripts do with the layers of a document at 250, 1000 and 4000 layers. All scripts
 * run through runScript(), which builds the document, puts the variables "layers", "sum" and
 * "count" in front of the script, and checks the sum it ends with. The benchmarks come from a
 * table that is registered while the program's static objects are set up, before main().
 */
#include "standins/host/editor.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include <benchmark/benchmark.h>

extern "C" int32_t PluginMain(const char* caller, const char* selector, HostMessage* message);

namespace {

// Runs the script in a document with so many layers, "Layer 1" and so on. A script goes through them once, or
// does its work so often.
void runScript(benchmark::State& state, const char16_t* script)
{
    host::Editor editor;
    host::LayerList& layers = editor.model.documents.add({}).layers();
    const int64_t count = state.range(0);
    // Counts what the document has already, so the total is right whatever it starts with.
    while (layers.count() < static_cast<std::size_t>(count))
        layers.addLayer(host::LayerList::Place::Above);
    if (editor.start(host::Plugin(PluginMain)) != 0)
        return state.SkipWithError("The plug-in did not start.");
    editor.idle();

    const HostID scripts = host::typeID("OxbelScriptAutomation Scripts");
    const std::u16string text = u"var layers = activeDocument.layers, sum = 0, count = "
        + host::toUtf16(std::to_string(count)) + u";" + script + u"; sum";
    // Each turn of a script adds 100, be it a layer's opacity or the plain number: 250 layers give
    // 25000.
    const std::u16string expected = host::toUtf16(std::to_string(100 * count));
    // One play counts as "count" iterations, which turns the time into that for one layer.
    while (state.KeepRunningBatch(count)) {
        const host::Outcome outcome = editor.play(scripts, { { 'jsTx', text } });
        const auto* sum = outcome.answer.getIf<std::u16string>('jsMs');
        if (!sum || *sum != expected)
            return state.SkipWithError("The script read something else.");
    }
}

// The time is that for one layer, so it stays the same when a walk costs as much as there are layers.
constexpr struct
{
    const char* name;
    // Must leave "sum" at 100 times "count", and the document with as many layers as before,
    // because the same document serves for all plays. That is why layers added are removed at
    // once. The script for moving needs at least ten layers, as it puts the first behind
    // layers[9].
    const char16_t* script;
} kScripts[] = {
    { "readLayerOpacity", u"var layer = layers[0]; for (var i = 0; i < count; i++) sum += layer.opacity" },
    { "writeLayerOpacity",
        u"var layer = layers[0]; for (var i = 0; i < count; i++) { layer.opacity = 100; sum += 100 }" },
    { "walkLayersByIndex", u"for (var i = 0; i < count; i++) sum += layers[i].opacity" },
    { "walkLayersByName", u"for (var i = 1; i <= count; i++) sum += layers.getByName('Layer ' + i).opacity" },
    { "addAndRemoveLayer",
        u"for (var i = 0; i < count; i++) { activeDocument.artLayers.add().remove(); sum += 100 }" },
    { "duplicateAndRemoveLayer",
        u"for (var i = 0; i < count; i++) { layers[1].duplicate().remove(); sum += 100 }" },
    { "moveLayer",
        u"for (var i = 0; i < count; i++)"
        u"{ layers[0].move(layers[9], ElementPlacement.PLACEAFTER); sum += 100 }" },
};

// The variable is there for its initialiser, which does the registering.
const bool isRegistered = [] {
    for (const auto& [name, script] : kScripts)
        benchmark::RegisterBenchmark(name, runScript, script)
            ->Arg(250)
            ->Arg(1000)
            ->Arg(4000)
            ->Unit(benchmark::kMicrosecond);
    return true;
}();

}
