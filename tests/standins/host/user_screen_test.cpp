/*
 * Runs whole host sessions against a fake plugin while a file of steps plays the user in front of
 * the screen. Each test hands the steps and its scripts to run(), which builds a command line from
 * them, and then looks at the exit status, the collected output, the pictures that were shot or
 * the message with which the process ended.
 */
#include "standins/engine/dialogs.h"
#include "standins/host/session.h"
#include "standins/windows/windows_driver.h"
#include "tests/standins/host/fake_plugin.h"
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <iostream>

using namespace host;

namespace {

// A session with steps, in a folder of its own.
class UserScreenTest : public testing::Test
{
protected:
    void SetUp() override { std::filesystem::create_directory(folder); }
    void TearDown() override { std::filesystem::remove_all(folder); }

    ExitStatus run(const std::string& steps, std::vector<const char*> scripts)
    {
        const std::string file = folder / "steps";
        // The stream is a temporary that closes at the end of this statement, so the steps are on
        // disk before the session reads them.
        std::ofstream(file) << steps;
        std::vector<const char*> arguments { "--ui", file.c_str() };
        for (const char* script : scripts)
            arguments.insert(arguments.end(), { "-e", script });
        return runSession(CommandLine::parse(arguments), FakePlugin::plugin(), output, std::cerr);
    }

    const std::filesystem::path folder = std::filesystem::path(std::getenv("DIRIVO_HOME")) / "user screen";
    std::ostringstream output;
};

}

TEST_F(UserScreenTest, AnswersMessageBoxes)
{
    const std::string picture = folder / "a box.png";
    // Three scripts ask the same, and the steps answer in turn: the click gives "no", Enter takes
    // the default "yes", and closing gives "cancelled".
    EXPECT_EQ(run("wait \"Question\"\nshot \"Question\" " + picture + "\nclick \"No\"\nkey Enter\nclose",
                  { "ask Save?", "ask Save?", "ask Save?" }),
        ExitStatus::Succeeded);
    EXPECT_EQ(output.str(), "no\nyes\ncancelled\n");
    std::string start(8, ' ');
    std::ifstream(picture).read(start.data(), 8);
    EXPECT_EQ(start, "\x89PNG\r\n\x1A\n");
}

// Those of the editor and of the framework do not come from the engine.
TEST_F(UserScreenTest, CountsMessageBoxesAsOpenDialogs)
{
    bool isModal = false;
    // This has to be queued before run(), which returns only when the session is over; the look
    // happens while the box is still open, ahead of the Enter that answers it.
    WindowsDriver::afterThat([&] { isModal = VxCore::Dialogs::isModal(); });
    run("key Enter", { "ask Save?" });
    EXPECT_TRUE(isModal);
    EXPECT_FALSE(VxCore::Dialogs::isModal());
}

TEST_F(UserScreenTest, GoesOnAfterTheLastScript)
{
    const std::string picture = folder / "screen.png";
    EXPECT_EQ(run("wait \"Lumivorex\"\nshot " + picture, { "one" }), ExitStatus::Succeeded);
    EXPECT_TRUE(std::filesystem::exists(picture));
}

TEST_F(UserScreenTest, EndsTheRunWhenAStepIsNotPossible)
{
    const std::pair<const char*, const char*> cases[] = {
        { "wait \"Answer\"",
            "steps, line 1: not possible within 10 seconds: wait \"Answer\"; the active window is "
            "\"Question\" with \"Save[?]\", \"Yes\", \"No\", \"Cancel\"\n" },
        { "\nclick \"Maybe\"", "steps, line 2: not possible within 10 seconds" },
        { "click 5000,5", "not possible within 10 seconds" },
        { "wait \"Question\"", "no step is left" },
        { "shot /no/such/folder.png", "steps, line 1: cannot write /no/such/folder.png\n" },
    };
    for (const auto& [steps, message] : cases) {
        // EXPECT_EXIT runs this in a process of its own, so neither the exit nor the frozen clock
        // reaches the other cases. The message is a pattern for the error output, hence "[?]" for
        // a plain question mark.
        const auto runInNoTime = [&] {
            const WindowsDriver::FrozenClock clock;
            run(steps, { "ask Save?" });
        };
        EXPECT_EXIT(runInNoTime(), testing::ExitedWithCode(1), message);
    }
}

// The library of the display is not beside the tests.
TEST_F(UserScreenTest, SaysThatThereIsNoDisplay)
{
    const std::vector<const char*> arguments { "--display", "-e", "one" };
    EXPECT_THROW(runSession(CommandLine::parse(arguments), FakePlugin::plugin(), std::cout, std::cerr),
        CommandLine::WrongUsage);
}
