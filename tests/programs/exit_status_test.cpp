/*
 * Checks the status the editor ends with, against a table of command lines and then with a startup
 * script that fails. Both tests read all output first and call finish() after it, because finish()
 * closes the pipe and gives up the process.
 */
#include "tests/programs/running_editor.h"
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

// Programs that run scripts have nothing but this to go by.
TEST(ExitStatus, TellsOfEveryFailure)
{
    const std::string steps = std::string(std::getenv("DIRIVO_HOME")) + "/answer.steps";
    // The stream is a temporary, so the file is written and closed before an editor opens it. It
    // begins with a UTF-8 byte order mark, which the editor has to accept.
    std::ofstream(steps)
        << "\xEF\xBB\xBFwait \"Ask\"\nclick \"Go\"\nwait \"Script Error\"\nkey Enter\nwait \"Ask\"\nclose\n";
    // The script sits in single quotes for the shell, so it must not contain any itself.
    constexpr const char* failingDialog = R"text( -e '
        var dialog = new Window(`dialog { text: "Ask", go: Button { text: "Go" } }`);
        dialog.go.onClick = () => nosuch;
        dialog.show()' )text";
    const struct
    {
        std::string arguments;
        // As a shell reports it: an editor ended by SIGINT, which is 2, gives 128 + 2 = 130. Where
        // the command traps the signal, 0 is expected.
        int status;
        // What the user reads, among other things.
        const char* reason = "";
    } cases[] = {
        { "-e 1", 0 },
        { "-e nosuch", 1, "nosuch is not defined" },
        { "-e '\"cancel\"'", 2 },
        // Nobody can answer it.
        { "-e 'new Window(\"dialog\", \"Ask\").show()'", 0, "Cancelled the dialog \"Ask\"" },
        { "-e 1 > /dev/full", 1 },
        { "--help > /dev/full", 1 },
        { "--new 9x9 --log /dev/full -e 'app.activeDocument.artLayers.add()'", 1 },
        { "--ui '" + steps + '\'' + failingDialog, 1, "nosuch is not defined" },
        // As Ctrl+C does while a command runs.
        { "-e 'system(\"kill -INT $PPID $$\"); 1'", 128 + SIGINT },
        { "-e 'system(\"trap : INT; kill -INT $PPID $$\")'", 0 },
    };
    // A row's redirection follows the 2>&1 of RunningEditor, so /dev/full takes standard output
    // while errors still reach the pipe.
    for (const auto& [arguments, status, reason] : cases) {
        RunningEditor editor(arguments);
        const std::string output = editor.readAll();
        EXPECT_EQ(editor.finish(), status) << arguments << '\n' << output;
        EXPECT_THAT(output, testing::HasSubstr(reason)) << arguments;
    }
}

TEST(ExitStatus, IsNotThatOfAStartupScript)
{
    // A home of its own keeps the failing script out of the one other editors start with.
    const std::filesystem::path home = std::filesystem::path(std::getenv("DIRIVO_HOME")) / "broken";
    const std::filesystem::path scripts = home / "Program Files/Common Files/Oxbel/Startup Scripts QV/Mine";
    std::filesystem::create_directories(scripts);
    std::filesystem::permissions(home, std::filesystem::perms::owner_all);
    std::ofstream(scripts / "a.jsx") << "nosuch()";
    std::ofstream(home / "steps") << "wait \"Script Alert\"\nkey Enter\n";
    // The steps file is found by its bare name because the editor starts in this home.
    for (const char* arguments : { "-e 'alert(1)'", "--ui steps -e 'alert(1)'" }) {
        RunningEditor editor(arguments, { .folder = home, .home = home });
        EXPECT_THAT(editor.readAll(), testing::HasSubstr("nosuch is not defined")) << arguments;
        EXPECT_EQ(editor.finish(), 0) << arguments;
    }
}
