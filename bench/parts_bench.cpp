/*
 * Times scripts that read or add many small parts of a document: path points, counted things and
 * guides. A table holds for each benchmark a preparation, played once before the clock, and the
 * script that is measured. runScript() plays both in the same editor, with the variables "sum" and
 * "count" set in front, and each script has to end with a sum equal to the count.
 */
#include "standins/host/editor.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include <benchmark/benchmark.h>

extern "C" int32_t PluginMain(const char* caller, const char* selector, HostMessage* message);

namespace {

// Points, counted things and guides of a document with "count" of them. The time is that for one, so it stays
// the same however many there are.
constexpr struct
{
    // The name under which the benchmark is registered.
    const char* name;
    // Leaves in the document what the script will read; empty where the script adds its own parts.
    const char16_t* preparation;
    // Adds 1 for each part, by counting or by reading a value that is 1, such as the second
    // coordinate of the anchors [i, 1]. Whatever it adds it removes at the end, within the time
    // measured, so that the next play finds the document as this one did.
    const char16_t* script;
} kScripts[] = {
    { "readPathPoint",
        u"var part = new SubPathInfo(); part.closed = true; part.operation = ShapeOperation.SHAPEADD;"
        u"for (var i = 0, points = []; i < count; i++) {"
        u"    points.push(new PathPointInfo());"
        u"    points[i].anchor = points[i].leftDirection = points[i].rightDirection = [i, 1];"
        u"} part.entireSubPath = points; activeDocument.pathItems.add('Line', [part])",
        u"var points = activeDocument.pathItems[0].subPathItems[0].pathPoints;"
        u"for (var i = 0; i < count; i++) sum += points[i].anchor[1]" },
    { "addCountItem", u"",
        u"for (var i = 0; i < count; i++) { activeDocument.countItems.add([i, 1]); sum++ }"
        u"activeDocument.countItems.removeAll()" },
    { "readCountItem", u"for (var i = 0; i < count; i++) activeDocument.countItems.add(['1 px', '1 px'])",
        u"for (var i = 0; i < count; i++) sum += activeDocument.countItems[i].position[0].value" },
    { "addGuide", u"",
        u"for (var i = 0; i < count; i++) { activeDocument.guides.add(Direction.VERTICAL, i); sum++ }"
        u"activeDocument.guides.removeAll()" },
};

void runScript(benchmark::State& state, const char16_t* preparation, const char16_t* script)
{
    host::Editor editor;
    editor.model.documents.add({});
    if (editor.start(host::Plugin(PluginMain)) != 0)
        return state.SkipWithError("The plug-in did not start.");
    editor.idle();

    const HostID scripts = host::typeID("OxbelScriptAutomation Scripts");
    // Serves twice: as the number in the script and as the text expected for its sum, so 400 parts
    // must give "400".
    const std::u16string count = host::toUtf16(std::to_string(state.range(0)));
    const std::u16string beginning = u"var sum = 0, count = " + count + u";";
    // The outcome is not looked at here; parts that are missing show up in the sum below.
    editor.play(scripts, { { 'jsTx', beginning + preparation } });
    // One play counts for all its parts, so the time is divided among them.
    while (state.KeepRunningBatch(state.range(0))) {
        // Begins with the variables again, which sets "sum" back to 0 for each play.
        const host::Outcome outcome = editor.play(scripts, { { 'jsTx', beginning + script + u"; sum" } });
        const auto* sum = outcome.answer.getIf<std::u16string>('jsMs');
        if (!sum || *sum != count)
            return state.SkipWithError("The script did something else.");
    }
}

// Exists for the sake of its initialiser, which registers the table before main() runs.
const bool isRegistered = [] {
    for (const auto& [name, preparation, script] : kScripts)
        benchmark::RegisterBenchmark(name, runScript, preparation, script)
            ->Arg(400)
            ->Arg(6400)
            ->Unit(benchmark::kMicrosecond);
    return true;
}();

}
