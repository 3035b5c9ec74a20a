#include "standins/host/editor.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include <benchmark/benchmark.h>

extern "C" int32_t PluginMain(const char* caller, const char* selector, HostMessage* message);

namespace {

// Scripts have a text layer's text as "text" and end with "done". What is to be there before comes first.
void runScript(benchmark::State& state, const char16_t* before, const char16_t* script)
{
    host::Editor editor;
    editor.model.documents.add({});
    if (editor.start(host::Plugin(PluginMain)) != 0)
        return state.SkipWithError("The plug-in did not start.");
    editor.idle();

    const HostID scripts = host::typeID("OxbelScriptAutomation Scripts");
    editor.play(scripts, { { 'jsTx', u"activeDocument.artLayers.add().kind = LayerKind.TEXT" } });
    const std::u16string text = u"var text = activeDocument.layers[0].textItem;";
    // What this changes stays in the document, so the timed script finds the text already there.
    editor.play(scripts, { { 'jsTx', text + before } });
    // The value of a script's last expression comes back as its answer, so 'done' shows that it
    // ran to its end.
    const std::u16string work = text + script + u"; 'done'";
    for (auto _ : state) {
        const host::Outcome outcome = editor.play(scripts, { { 'jsTx', work } });
        const auto* result = outcome.answer.getIf<std::u16string>('jsMs');
        if (!result || *result != u"done")
            return state.SkipWithError("The script failed.");
    }
}

// Joining an array of 2501 empty items puts the line between them 2500 times, hence the number in
// the name. Math.random() gives each pass another size, from 18 to below 19.
constexpr struct
{
    const char* name;
    const char16_t* before;
    const char16_t* script;
} kScripts[] = {
    { "styleTextInTenSteps", u"",
        u"var color = new SolidColor(); color.rgb.hexValue = 'FF8000';"
        u"text.contents = 'Harbour at dawn'; text.font = 'DejaVuSans-Bold'; text.size = 24;"
        u"text.tracking = 20; text.capitalization = TextCase.ALLCAPS; text.color = color;"
        u"text.justification = Justification.CENTER; text.spaceAfter = 6;"
        u"text.antiAliasMethod = AntiAlias.SMOOTH; text.position = [100, 100]" },
    { "resizeTextOfLines/2500", u"text.contents = Array(2501).join('A line of text\\r')",
        u"text.size = 18 + Math.random()" },
    { "resizeTextOfLines/25000", u"text.contents = Array(25001).join('A line of text\\r')",
        u"text.size = 18 + Math.random()" },
    { "readNamesOfAllFonts", u"",
        u"var fonts = app.fonts, names = [];"
        u"for (var i = 0; i < fonts.length; i++) names.push(fonts[i].name)" },
};

// The two texts are handed on to runScript as its further parameters.
const bool isRegistered = [] {
    for (const auto& [name, before, script] : kScripts)
        benchmark::RegisterBenchmark(name, runScript, before, script)->Unit(benchmark::kMicrosecond);
    return true;
}();

}
