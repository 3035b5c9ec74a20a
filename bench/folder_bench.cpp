/*
 * Times file work of scripts in folders of different sizes, to show whether the cost grows with
 * the number of files already there. runScript() fills a folder of its own with empty files, wraps
 * the given statements in a loop over 100 new names, plays that, and removes the folder.
 */
#include "standins/host/editor.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include "standins/windows/files.h"
#include <benchmark/benchmark.h>
#include <filesystem>
#include <fstream>

extern "C" int32_t PluginMain(const char* caller, const char* selector, HostMessage* message);

namespace {

// The same as the 100 turns of the script's loop below.
constexpr int kRounds = 100;

// Names that are new in a folder with so many files.
void runScript(benchmark::State& state, const char16_t* script)
{
    // The process id keeps runs at the same time out of each other's folder.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("dirivo-bench-" + std::to_string(getpid()));
    std::filesystem::create_directory(folder);
    for (int64_t number = 0; number < state.range(0); ++number)
        std::ofstream(folder / ("Picture" + std::to_string(number)));

    {
        // The inner block ends the editor before the folder is deleted.
        host::Editor editor;
        editor.model.documents.add({});
        editor.start(host::Plugin(PluginMain));
        editor.idle();
        // The folder's path starts with a slash, so the script gets names such as
        // '/z/tmp/.../new0.png'. The final 'done' is the result only if no turn has thrown.
        const std::u16string text = u"var folder = '/z" + host::toUtf16(folder.native())
            + u"', options = new PNGSaveOptions(); for (var i = 0; i < 100; i++) {"
              u"    var file = new File(folder + '/new' + i + '.png');"
            + script + u"} 'done'";
        while (state.KeepRunningBatch(kRounds)) {
            const host::Outcome outcome =
                editor.play(host::typeID("OxbelScriptAutomation Scripts"), { { 'jsTx', text } });
            const auto* result = outcome.answer.getIf<std::u16string>('jsMs');
            if (!result || *result != u"done") {
                state.SkipWithError("The script failed.");
                // Not a return, since the folder still has to be removed.
                break;
            }
        }
    }
    std::filesystem::remove_all(folder);
}

void askWhetherFileExists(benchmark::State& state)
{
    runScript(state, u"if (file.exists) throw file;");
}
BENCHMARK(askWhetherFileExists)->Arg(1000)->Arg(20000)->Unit(benchmark::kMicrosecond);

void exportImage(benchmark::State& state)
{
    // Removing the file keeps the folder at its size and the name new for the next play.
    runScript(state, u"activeDocument.saveAs(file, options, true); file.remove();");
}
BENCHMARK(exportImage)->Arg(1000)->Arg(20000)->Unit(benchmark::kMicrosecond);

}
