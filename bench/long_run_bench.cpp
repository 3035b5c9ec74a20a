/*
 * Looks for slowdown and memory growth in an engine that runs 10,000 scripts without being
 * replaced. The scripts open palettes, dialogs and documents or send messages, and leave objects
 * that refer to each other. After every thousand, the time for one script and the memory in use go
 * into counters, and those of the first thousand are shown beside those of the last.
 */
#include "bench/message_server.h"
#include "plugin/corvane.h"
#include "standins/engine/engine.h"
#include "standins/engine/memory.h"
#include "standins/host/editor.h"
#include <benchmark/benchmark.h>
#include <chrono>
#include <fstream>

extern "C" int32_t PluginMain(const char* caller, const char* selector, HostMessage* message);

namespace {

// An editor that runs for weeks. One engine runs all its messages, and would keep what each of them leaves
// behind: the last thousand rounds should take the time and the memory of the first.
constexpr int kRounds = 10000;
// Divides kRounds evenly, which gives ten batches.
constexpr int kCompared = 1000;

// The function keeps "w" out of the globals. The button's handler refers to the window that holds
// the button, a circle the engine has to clear away by itself; the other scripts make such circles
// as well.
constexpr const char* kPalette =
    "(function () { var w = new Window('palette', 'P');"
    " w.add('button', undefined, 'Cancel').onClick = function () { w.close() }; w.show(); w.close() })()";
// Closes itself as soon as it is shown, so show() returns without a user.
constexpr const char* kDialog =
    "(function () { var w = new Window('dialog', 'D');"
    " for (var i = 0; i < 6; ++i) w.add('edittext', undefined, 'x').onChange = function () { w.close() };"
    " w.onShow = function () { w.close(1) }; w.show() })()";
constexpr const char* kMessage =
    "(function () { var m = new Linkora; m.target = 'bench-server-1.0'; m.body = '6*7';"
    " m.onResult = function (answer) { m.answer = answer.body }; m.send(10) })()";
// The note on the document refers back to the document, which is then closed without saving.
constexpr const char* kDocument =
    "(function () { var d = documents.add(100, 100); d.note = { document: d };"
    " d.artLayers.add().name = 'Sky'; d.close(SaveOptions.DONOTSAVECHANGES) })()";

double megabytesInUse()
{
    std::size_t all = 0;
    std::size_t resident = 0;
    // The second number is the resident memory in pages: 25,600 pages of 4096 bytes are 100 MB.
    std::ifstream("/proc/self/statm") >> all >> resident;
    return static_cast<double>(resident) * static_cast<double>(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

void runForLong(benchmark::State& state, const char* script)
{
    // Comes before the editor, since the server must be forked off while this process has no
    // messaging yet.
    const MessageServer server;
    host::Editor editor;
    editor.start(host::Plugin(PluginMain));
    editor.idle();
    server.waitUntilReady();
    VxScript::Engine& engine = getCorvaneSingleton().getEngine();

    const auto runThousand = [&](const char* which) {
        using Clock = std::chrono::steady_clock;
        const auto start = Clock::now();
        for (int i = 0; i < kCompared; ++i) {
            VxCore::Variant ignored;
            if (!engine.evaluate(script, ignored))
                state.SkipWithError(engine.getError().getFullText().toUtf8().c_str());
            // Lets the editor do its idle work between scripts, as it would between messages.
            editor.idle();
        }
        const std::chrono::duration<double, std::milli> time = Clock::now() - start;
        state.counters[std::string(which) + "_ms"] = time.count() / kCompared;
        // Every batch after the first writes to the same "last" counters, so those of the tenth
        // remain.
        state.counters[std::string(which) + "_MB"] = megabytesInUse();
    };
    // Registered with a single iteration, so all 10,000 rounds run once.
    for (auto _ : state)
        for (int done = 0; done < kRounds; done += kCompared)
            runThousand(done == 0 ? "first" : "last");
    // Done after the last script and while the editor still exists.
    Plexa::Corvane::releaseEngine(&engine);
}
BENCHMARK_CAPTURE(runForLong, palettes, kPalette)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(runForLong, dialogs, kDialog)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(runForLong, messages, kMessage)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(runForLong, documents, kDocument)->Iterations(1)->Unit(benchmark::kSecond);

}
