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
    EXPECT_EQ(editor.readAll(), "2\n");
}
