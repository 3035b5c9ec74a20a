#include "tests/programs/running_editor.h"
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

// The sanitizers take more addresses than any limit leaves.
TEST(Editor, SaysThatMemoryIsExhausted)
{
    if (!kRelease)
        GTEST_SKIP();
    constexpr std::pair<const char*, const char*> cases[] = {
        { "2000000", "1" },
        { "2400000", "for (var a = [];;) a.push(new SolidColor())" },
    };
    for (const auto& [kilobytes, script] : cases) {
        const std::string command = "ulimit -v " + std::string(kilobytes) + "; '" + kEditor + "' -e '"
            + script + "' 2>&1 | grep -i 'out of memory' > /dev/null";
        EXPECT_EQ(std::system(command.c_str()), 0) << command;
    }
}

TEST(Editor, RunsWhereTheMachineGivesNoMoreThreads)
{
    // An administrator has no such limit.
    const std::string user = geteuid() == 0 ? "setpriv --reuid=12345 --clear-groups " : "";
    const std::string editor = '\'' + kEditor + "' ";
    if (!kRelease || std::system((user + editor + "--version > /dev/null 2>&1").c_str()) != 0)
        GTEST_SKIP();
    const std::string command = user + "prlimit --nproc=1 " + editor
        + "-e 'for (var i = 0; i < 1e6; i++) ({ list: [i] }); 2' 2> /dev/null | grep -x 2 > /dev/null";
    EXPECT_EQ(std::system(command.c_str()), 0) << command;
}

TEST(Scripts, MayHaveAnyName)
{
    const std::string folder = std::getenv("DIRIVO_HOME");
    for (const std::string name : { "a\\b.jsx", "C:x.jsx", "-e" }) {
        std::ofstream(folder + '/' + name) << "2+3";
        EXPECT_EQ(RunningEditor("-- '" + name + '\'', { .folder = folder }).readAll(), "5\n") << name;
    }
}

// Their files must not get the number of a missing stream, and what is said there.
TEST(Scripts, KeepTheirFilesWithoutStandardError)
{
    EXPECT_EQ(RunningEditor(R"text(-e '
        var file = new File("/c/Temp/own.txt");
        file.open("w");
        alert("Hello");
        file.write("1");
        file.open("r");
        file.read()' 2>&-)text")
                  .readAll(),
        "1\n");
}

TEST(Scripts, ComeThroughPipes)
{
    EXPECT_EQ(RunningEditor("/dev/stdin <<END\n2+3\nEND\n").readAll(), "5\n");
    EXPECT_EQ(RunningEditor("-e 'var f = new File(\"/dev/stdin\"); f.open(); f.read()' <<END\na\nb\nEND\n")
                  .readAll(),
        "a\nb\n\n");
}
