/*
 * Times dialogs that scripts open: showing one, clicking in it, moving through its controls,
 * filling lists and flashing palettes. A script's dialog.show() does not return before the dialog
 * is closed, so the user's part runs as a callback from inside DialogEditor::show(). Where one
 * open dialog serves for all iterations, that callback also drives the benchmark's loop and closes
 * the dialog when the loop is over. The last two scripts need no user and report their own time.
 */
#include "standins/host/editor.h"
#include "standins/host/model/text.h"
#include "standins/host/model/type_ids.h"
#include "standins/windows/input.h"
#include "standins/windows/windows_driver.h"
#include <benchmark/benchmark.h>
#include <chrono>

extern "C" int32_t PluginMain(const char* caller, const char* selector, HostMessage* message);

namespace {

using Clock = std::chrono::steady_clock;

// Fifty controls.
std::string dialogText()
{
    // Two buttons and twelve rows of four make the fifty; the groups are not counted.
    std::string text = "dialog { text: 'Many', ok: Button { text: 'OK' }, cancel: Button { text: 'Cancel' }";
    for (int row = 0; row < 12; ++row)
        text += ", row" + std::to_string(row)
            + ": Group { label: StaticText { text: 'Name:' }, name: EditText { characters: 20 },"
              " fits: Checkbox { text: 'Fit', value: true }, choose: Button { text: 'Choose' } }";
    return text + " }";
}

std::string checkBoxes(int64_t count)
{
    // Every 25th box begins a new group: box 0 opens "row", box 25 closes that and opens "row25",
    // and so on. The braces at the end close the last group and the dialog, so there must be at
    // least one box.
    std::string text = "dialog { text: 'Many'";
    for (int64_t i = 0; i < count; ++i)
        text += (i % 25     ? ", c"
                        : i ? " }, row" + std::to_string(i) + ": Group { c"
                            : ", row: Group { c")
            + std::to_string(i) + ": Checkbox { text: 'Fit' }";
    return text + " } }";
}

// An editor that shows the dialog as often as it is asked, to a user who gets his turn whenever all is drawn.
class DialogEditor
{
public:
    // The dialog's text is put between double quotes in the script, so it may use only single
    // quotes itself. The dialog of check boxes has no "ok", hence the test before the handler is
    // set.
    explicit DialogEditor(std::function<void()> user, const std::string& dialog = dialogText())
        : m_script(host::toUtf16("var dialog = new Window(\"" + dialog
            + "\"); if (dialog.ok) dialog.ok.onClick = function () { this.clicks = 1 }; dialog.show()"))
    {
        // Installed before the editor starts, as the guide may be asked at any time from then on.
        // It acts only while the active window has the title "Many", which both dialog texts give.
        WindowsDriver::setUserGuide([user = std::move(user)] {
            // Before and after the dialog there is nothing to answer.
            const HWND dialog = GetActiveWindow();
            if (!dialog || WindowsDriver::stateOf(dialog).title != u"Many")
                return false;
            user();
            return true;
        });
        m_editor.start(host::Plugin(PluginMain));
        m_editor.idle();
    }
    // The guide holds references to local variables of the benchmark, so it must not outlive this
    // object.
    ~DialogEditor() { WindowsDriver::setUserGuide({}); }

    void show(benchmark::State& state)
    {
        const host::Outcome outcome =
            m_editor.play(host::typeID("OxbelScriptAutomation Scripts"), { { 'jsTx', m_script } });
        const auto* result = outcome.answer.getIf<std::u16string>('jsMs');
        // The value of dialog.show() is the script's result, and 2 is what a dialog returns that
        // was closed with Escape.
        if (!result || *result != u"2")
            state.SkipWithError("The dialog was not cancelled.");
    }

private:
    const std::u16string m_script;
    host::Editor m_editor;
};

// From the script's text to the first picture of its dialog.
void showDialog(benchmark::State& state)
{
    Clock::time_point drawn;
    DialogEditor editor([&] {
        // Taken before the key is pressed, so that closing the dialog does not count.
        drawn = Clock::now();
        WindowsDriver::pressKeys({ VK_ESCAPE });
    });
    editor.show(state); // The first one sets up the toolkit.
    for (auto _ : state) {
        const Clock::time_point start = Clock::now();
        editor.show(state);
        // The time runs from before the script is played to the moment the user got his turn. The
        // rest of show() is left out, which is why the benchmark uses manual time.
        state.SetIterationTime(std::chrono::duration<double>(drawn - start).count());
    }
}
BENCHMARK(showDialog)->UseManualTime()->Unit(benchmark::kMillisecond);

// From the press of a button to the end of its handler, and all drawn again.
void clickButton(benchmark::State& state)
{
    DialogEditor editor([&] {
        // The first call starts the clock, so opening the dialog is not measured. Each further
        // call comes when the click before it has been dealt with. Once it returns false, Escape
        // ends the dialog and lets show() return.
        if (state.KeepRunning())
            WindowsDriver::click(*WindowsDriver::findText(GetActiveWindow(), u"OK"));
        else
            WindowsDriver::pressKeys({ VK_ESCAPE });
    });
    editor.show(state);
}
BENCHMARK(clickButton)->Unit(benchmark::kMicrosecond);

// From one check box to the next.
void pressTab(benchmark::State& state)
{
    // Works like clickButton: one turn of the user is one iteration, and Escape follows the last.
    const auto press = [&state] { WindowsDriver::pressKeys({ state.KeepRunning() ? VK_TAB : VK_ESCAPE }); };
    DialogEditor(press, checkBoxes(state.range(0))).show(state);
}
BENCHMARK(pressTab)->Arg(375)->Arg(1'500)->Unit(benchmark::kMicrosecond);

// The script says how many milliseconds it has taken.
void measureScript(benchmark::State& state, const char* text)
{
    host::Editor editor;
    editor.start(host::Plugin(PluginMain));
    editor.idle();
    // The script's last expression is its result, the milliseconds since "start". A text may set
    // "start" anew to leave its preparation out, as selectItems does after it has filled the list.
    const std::u16string script = host::toUtf16("var n = " + std::to_string(state.range(0))
        + ", start = Date.now(); " + text + "; Date.now() - start");
    for (auto _ : state) {
        const host::Outcome outcome =
            editor.play(host::typeID("OxbelScriptAutomation Scripts"), { { 'jsTx', script } });
        // The benchmark wants seconds: an answer of "250" becomes 0.25.
        state.SetIterationTime(
            std::stod(host::toUtf8(*outcome.answer.getIf<std::u16string>('jsMs'))) / 1'000);
    }
}
BENCHMARK_CAPTURE(measureScript, selectItems,
    "var dialog = new Window('dialog'), list = dialog.add('listbox'); for (var i = 0; i < n; i++) "
    "list.add('item', i);"
    "start = Date.now(); for (i = 0; i < n; i++) list.items[i].selected = true")
    ->Arg(2'000)
    ->Arg(8'000)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(measureScript, flashPalettes,
    "for (var i = 0; i < n; i++) { var palette = new Window('palette', i); palette.show(); palette.close() }")
    ->Arg(100)
    ->Arg(400)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

}
