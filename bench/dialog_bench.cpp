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
    std::string text = "dialog { text: 'Many', ok: Button { text: 'OK' }, cancel: Button { text: 'Cancel' }";
    for (int row = 0; row < 12; ++row)
        text += ", row" + std::to_string(row)
            + ": Group { label: StaticText { text: 'Name:' }, name: EditText { characters: 20 },"
              " fits: Checkbox { text: 'Fit', value: true }, choose: Button { text: 'Choose' } }";
    return text + " }";
}

// An editor that shows the dialog as often as it is asked, to a user who gets his turn whenever all is drawn.
class DialogEditor
{
public:
    explicit DialogEditor(std::function<void()> user)
    {
        WindowsDriver::setUserGuide([user = std::move(user)] {
            // Before and after the dialog nobody has anything to do.
            const HWND dialog = GetActiveWindow();
            if (!dialog || WindowsDriver::stateOf(dialog).title != u"Many")
                return false;
            user();
            return true;
        });
        m_editor.start(host::Plugin(PluginMain));
        m_editor.idle();
    }
    ~DialogEditor() { WindowsDriver::setUserGuide({}); }

    void show(benchmark::State& state)
    {
        static const std::u16string script = host::toUtf16("var dialog = new Window(\"" + dialogText()
            + "\"); dialog.ok.onClick = function () { this.clicks = 1 }; dialog.show()");
        const host::Outcome outcome =
            m_editor.play(host::typeID("OxbelScriptAutomation Scripts"), { { 'jsTx', script } });
        const auto* result = outcome.answer.getIf<std::u16string>('jsMs');
        if (!result || *result != u"2")
            state.SkipWithError("The dialog was not cancelled.");
    }

private:
    host::Editor m_editor;
};

// From the script's text to the first picture of its dialog.
void showDialog(benchmark::State& state)
{
    Clock::time_point drawn;
    DialogEditor editor([&] {
        drawn = Clock::now();
        WindowsDriver::pressKeys({ VK_ESCAPE });
    });
    editor.show(state); // The first one sets up the toolkit.
    for (auto _ : state) {
        const Clock::time_point start = Clock::now();
        editor.show(state);
        state.SetIterationTime(std::chrono::duration<double>(drawn - start).count());
    }
}
BENCHMARK(showDialog)->UseManualTime()->Unit(benchmark::kMillisecond);

// From the press of a button to the end of its handler, and all drawn again.
void clickButton(benchmark::State& state)
{
    DialogEditor editor([&] {
        if (state.KeepRunning())
            WindowsDriver::click(*WindowsDriver::findText(GetActiveWindow(), u"OK"));
        else
            WindowsDriver::pressKeys({ VK_ESCAPE });
    });
    editor.show(state);
}
BENCHMARK(clickButton)->Unit(benchmark::kMicrosecond);

}
