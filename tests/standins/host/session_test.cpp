#include "standins/host/session.h"

#include "standins/windows/message_box.h"
#include "tests/standins/host/fake_plugin.h"
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <sstream>

using namespace host;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

struct Session
{
    ExitStatus status;
    std::string output;
    std::string errors;
};

Session run(std::vector<const char*> arguments)
{
    std::ostringstream output, errors;
    const ExitStatus status = runSession(CommandLine::parse(arguments), FakePlugin::plugin(), output, errors);
    return { status, output.str(), errors.str() };
}

}

TEST(Session, ShowsWhatScriptsAnswer)
{
    const struct
    {
        std::vector<const char*> arguments;
        ExitStatus status;
        const char* output;
        const char* errors;
    } cases[] = {
        { { "-e", "one", "-e", "two" }, ExitStatus::Succeeded, "one\ntwo\n", "" },
        { { "-e", "silent" }, ExitStatus::Succeeded, "", "" },
        { { "-e", "one", "-e", "cancel", "-e", "two" }, ExitStatus::Cancelled, "one\n", "" },
        { { "-e", "fail", "-e", "two" }, ExitStatus::Failed, "", "Error in line 2\nnosuch();\n" },
    };
    for (const auto& [arguments, status, output, errors] : cases) {
        const Session session = run(arguments);
        EXPECT_EQ(session.status, status);
        EXPECT_EQ(session.output, output);
        EXPECT_EQ(session.errors, errors);
        EXPECT_EQ(FakePlugin::calls.back(), "HY Access/Unload");
    }
}

TEST(Session, EndsWhenAScriptQuits)
{
    const Session session = run({ "--serve", "-e", "quit", "-e", "two" });
    EXPECT_EQ(session.status, ExitStatus::Succeeded);
    EXPECT_EQ(session.output, "quit\n");
}

TEST(Session, HandsOverAFileByItsWindowsPath)
{
    const auto file = std::filesystem::temp_directory_path() / "dirivo session.jsx";
    std::ofstream(file) << "1";
    const Session session = run({ file.c_str() });
    std::filesystem::remove(file);
    EXPECT_THAT(session.output, StartsWith("Z:\\"));
    EXPECT_THAT(session.output, HasSubstr("\\dirivo session.jsx\n"));
}

TEST(Session, NamesTheScriptThatFailed)
{
    const auto file = std::filesystem::temp_directory_path() / "scripts that fail";
    std::ofstream(file) << "1";
    const Session session = run({ file.c_str() });
    std::filesystem::remove(file);
    EXPECT_THAT(session.errors, StartsWith(file.string() + ": "));
}

TEST(Session, NamesAScriptThatCannotBeReadBeforeAnythingRuns)
{
    for (const char* file : { "no such file.jsx", "/" }) {
        const Session session = run({ "-e", "one", file });
        EXPECT_EQ(session.status, ExitStatus::Failed);
        EXPECT_EQ(session.output, "");
        EXPECT_THAT(session.errors, StartsWith(std::string("Cannot read the script ") + file + ": "));
        EXPECT_EQ(std::ranges::count(session.errors, '\n'), 1);
    }
}

TEST(Session, SaysWhyThePluginDidNotStart)
{
    std::ostringstream output, errors;
    const Plugin plugin = FakePlugin::plugin();
    FakePlugin::startResult = 'PiH0';
    const std::vector<const char*> arguments = { "-e", "one" };
    EXPECT_EQ(runSession(CommandLine::parse(arguments), plugin, output, errors), ExitStatus::Failed);
    EXPECT_EQ(errors.str(), "The plug-in did not start: PiH0\n");
}

TEST(Session, LogsWhatIsPlayed)
{
    const Session session = run({ "--log", "-", "-e", "one" });
    EXPECT_EQ(session.errors,
        R"({"play":"OxbelScriptAutomation Scripts","dialogs":"none","arguments":[["jsTx","text","one"]],"result":0})"
        "\n");
}
