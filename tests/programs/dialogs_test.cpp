/*
 * Starts the editor as a program of its own, with a script behind -e and a file of user steps
 * behind --ui, and compares what it prints with what the script must give. The steps play the
 * user: they wait for a window by its title, press keys, click buttons and take pictures. Each
 * step file is complete before its editor starts.
 */
#include "tests/programs/running_editor.h"
#include <fstream>
#include <gtest/gtest.h>

// The editor's own window must not have the keyboard then, for the user can do nothing in it.
TEST(Dialogs, HaveTheKeyboardAgainWhenAPaletteCloses)
{
    const std::string steps = std::string(std::getenv("DIRIVO_HOME")) + "/palette.steps";
    std::ofstream(steps) << "wait \"Ask\"\nkey Space\nkey Escape\n";
    RunningEditor editor("--ui '" + steps + R"text(' -e '
        var dialog = new Window(`dialog { text: "Ask", go: Button { text: "Go" }, cancel: Button { } }`);
        dialog.go.onClick = function () {
            var palette = new Window("palette");
            palette.show();
            palette.close();
        };
        dialog.show()')text");
    // Space presses Go, whose handler opens and closes the palette. The Escape behind it must then
    // reach the dialog, for which show() gives 2.
    EXPECT_EQ(editor.readAll(), "2\n");
}

// It works behind its progress palette, and nothing that is typed meanwhile starts it again or answers the
// dialog.
TEST(Dialogs, TakeNoAnswerFromTheKeyboardWhileAHandlerWorks)
{
    const std::string home = std::getenv("DIRIVO_HOME");
    for (const char* control : { "Button { }", "Checkbox { }", "ListBox { properties: { items: [1, 2] } }" })
        for (const char* key : { "Enter", "Escape", "Space" }) {
            const std::string steps = home + "/busy.steps";
            // The handler works until done.png is there, and that picture is taken behind the key,
            // so the key comes while the handler is still busy.
            std::ofstream(steps) << "wait \"Ask\"\nkey Space\nkey Down\nshot \"Busy\" " << home
                                 << "/begun.png\nkey " << key << "\nshot \"Busy\" " << home
                                 << "/done.png\nclick \"Cancel\"\n";
            RunningEditor editor("--ui '" + steps + R"text(' -e '
                var done = new File("/c/done.png"), log = [];
                done.remove();
                var dialog = new Window(`dialog { text: "Ask", go: )text"
                + control + R"text(, ok: Button { text: "OK" }, cancel: Button { text: "Cancel" } }`);
                dialog.go.onClick = dialog.go.onChange = function () {
                    var palette = new Window("palette", "Busy");
                    palette.show();
                    log.push("begins");
                    while (!done.exists)
                        app.refresh();
                    log.push(dialog.visible);
                    palette.close();
                };
                log.push(dialog.show());
                log.join()')text");
            // A key that started the handler again would add a second "begins", and one that
            // answered the dialog would turn true into false. The 2 comes from the click on
            // Cancel.
            EXPECT_EQ(editor.readAll(), "begins,true,2\n") << control << ' ' << key;
        }
}

// However quick or slow its work is between two looks, or while it looks.
TEST(Dialogs, StepsComeOneAtEachLookOfAScript)
{
    const std::string steps = std::string(std::getenv("DIRIVO_HOME")) + "/looks.steps";
    std::ofstream(steps) << "wait \"Live\"\nclick \"Go\"\nclick \"Go\"\nkey Space\nclick \"Ask\"\n"
                         << "wait \"Question\"\ntype \"ab\"\nkey Tab\nkey Space\nclick \"Go\"\n";
    for (const char* pause : { "0", "50" }) {
        RunningEditor editor("--ui '" + steps + "' -e 'var pause = " + pause + R"text(, log = [], clicks = 0;
            function work() { for (var end = Date.now() + pause; Date.now() < end;); }
            var palette = new Window(`palette { text: "Live",
                go: Button { text: "Go" }, ask: Button { text: "Ask" } }`);
            palette.go.onClick = function () { ++clicks; work() };
            palette.ask.onClick = function () {
                var dialog = new Window(`dialog { text: "Question", name: EditText { }, ok: Button { } }`);
                dialog.show();
                log.push(dialog.name.text);
            };
            palette.show();
            for (var look = 0; look < 6; ++look) {
                app.refresh();
                log.push(clicks);
                work();
            }
            log.join()')text");
        // Looks one to three take two clicks and the Space: 1,2,3. The fourth opens the dialog,
        // which takes its own steps and adds ab before the 3 of that look. The fifth clicks Go for
        // 4, and the sixth finds no step left.
        EXPECT_EQ(editor.readAll(), "1,2,3,ab,3,4,4\n") << pause;
    }
}
