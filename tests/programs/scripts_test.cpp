#include "tests/programs/running_editor.h"
#include <fcntl.h>
#include <fstream>
#include <gmock/gmock.h>
#include <linux/filter.h>
#include <linux/seccomp.h>
#include <sys/prctl.h>
#include <sys/syscall.h>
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
        const std::string command = "ulimit -v " + std::string(kilobytes) + "; " + shellWord(kEditor)
            + " -e '" + script + "' 2>&1 | grep -i 'out of memory' > /dev/null";
        EXPECT_EQ(std::system(command.c_str()), 0) << command;
    }
}

// As in a container that has used them all up. Where the sanitizers look for leaks, the script library is
// taken down at the end, and waits for one.
TEST(Editor, DoesWithoutThreads)
{
    if (!kRelease)
        GTEST_SKIP();
    const auto run = [] {
        sock_filter refusal[] = {
            BPF_STMT(BPF_LD | BPF_W | BPF_ABS, offsetof(seccomp_data, nr)),
            BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, SYS_clone3, 1, 0),
            BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, SYS_clone, 0, 1),
            BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ERRNO | EAGAIN),
            BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ALLOW),
        };
        const sock_fprog program { std::size(refusal), refusal };
        prctl(PR_SET_NO_NEW_PRIVS, 1, 0, 0, 0);
        prctl(PR_SET_SECCOMP, SECCOMP_MODE_FILTER, &program);
        execl(kEditor.c_str(), kEditor.c_str(), "-e", "if (6*7 != 42) error", nullptr);
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "");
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

// Others may write to the same place. This pipe keeps what is written at once apart.
TEST(Scripts, WriteWholeErrors)
{
    // A shell redirects to one digit only.
    constexpr int kWritten = 9;

    int pipe[2];
    ASSERT_EQ(pipe2(pipe, O_DIRECT), 0);
    ASSERT_EQ(dup2(pipe[1], kWritten), kWritten);
    close(pipe[1]);
    const std::string folder = std::getenv("DIRIVO_HOME");
    std::ofstream(folder + "/wrong.jsx") << "nosuch";
    RunningEditor("--nosuch 2>&9").readAll();
    RunningEditor("-e 'alert(\"a\\nb\")' -e 'print(\"c\\nd\")' wrong.jsx 2>&9", { .folder = folder })
        .readAll();
    close(kWritten);

    std::vector<std::string> texts;
    char text[1000];
    for (ssize_t size; (size = read(pipe[0], text, sizeof text)) > 0;)
        texts.emplace_back(text, size);
    close(pipe[0]);
    EXPECT_THAT(texts,
        testing::ElementsAre("lumivorex: there is no option --nosuch (--help tells more)\n", "a\nb\n",
            "c\nd\n", "wrong.jsx: Error 2: nosuch is not defined.\nLine: 1\n->  nosuch\n"));
}

TEST(Scripts, ComeThroughPipes)
{
    EXPECT_EQ(RunningEditor("/dev/stdin <<END\n2+3\nEND\n").readAll(), "5\n");
    EXPECT_EQ(RunningEditor("-e 'var f = new File(\"/dev/stdin\"); f.open(); f.read()' <<END\na\nb\nEND\n")
                  .readAll(),
        "a\nb\n\n");
}
