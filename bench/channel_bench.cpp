/*
 * Times how long a script takes to rename a channel that is not among the active ones. The editor
 * starts once with a document that has an extra channel, and one play of the script sets the name
 * 500 times.
 */
#include "standins/host/editor.h"
#include "standins/host/model/type_ids.h"
#include <benchmark/benchmark.h>

extern "C" int32_t PluginMain(const char* caller, const char* selector, HostMessage* message);

namespace {

// The script's loop has to turn as often, as the time is divided by this.
constexpr int kRounds = 500;

// The channel is made current for it, and the three colours afterwards.
constexpr const char16_t* kScript = uR"(
    var mask = activeDocument.channels[3];
    activeDocument.activeChannels = activeDocument.componentChannels;
    for (var round = 0; round < 500; round++)
        mask.name = 'Mask';
)";

void renameChannel(benchmark::State& state)
{
    host::Editor editor;
    // The script finds this channel as channels[3], behind the three colours.
    editor.model.documents.add({}).channels().add({ 'Chnl', {} });
    if (editor.start(host::Plugin(PluginMain)) != 0)
        return state.SkipWithError("The plug-in did not start.");
    editor.idle();
    const HostID scripts = host::typeID("OxbelScriptAutomation Scripts");
    while (state.KeepRunningBatch(kRounds)) {
        if (editor.play(scripts, { { 'jsTx', kScript } }).result != 0)
            return state.SkipWithError("The script failed.");
    }
}
BENCHMARK(renameChannel)->Unit(benchmark::kMicrosecond);

}
