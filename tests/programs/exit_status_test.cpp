#include "tests/programs/running_editor.h"
#include <fstream>
#include <gtest/gtest.h>

// Programs that run scripts have nothing but this to go by.
TEST(ExitStatus, TellsOfEveryFailure)
{
    const std::string steps = std::string(std::getenv("DIRIVO_HOME")) + "/answer.steps";
    std::ofstream(steps)
        << "wait \"Ask\"\nclick \"Go\"\nwait \"Script Error\"\nkey Enter\nwait \"Ask\"\nclose\n";
    constexpr const char* failingDialog = R"text( -e '
        var dialog = new Window(`dialog { text: "Ask", go: Button { text: "Go" } }`);
        dialog.go.onClick = () => nosuch;
        dialog.show()' )text";
    const std::pair<std::string, int> cases[] = {
        { "-e 1", 0 },
        { "-e nosuch", 1 },
        { "-e '\"cancel\"'", 2 },
        { "-e 1 > /dev/full", 1 },
        { "--help > /dev/full", 1 },
        { "--new 9x9 --log /dev/full -e 'app.activeDocument.artLayers.add()'", 1 },
        { "--ui '" + steps + '\'' + failingDialog, 1 },
    };
    for (const auto& [arguments, status] : cases) {
        RunningEditor editor(arguments);
        const std::string output = editor.readAll();
        EXPECT_EQ(editor.finish(), status) << arguments << '\n' << output;
    }
}
