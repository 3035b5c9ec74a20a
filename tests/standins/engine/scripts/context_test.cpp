#include "standins/engine/context.h"

#include "standins/engine/file.h"
#include "standins/engine/folder.h"
#include "standins/engine/script_container.h"
#include "standins/windows/files.h"
#include "tests/standins/engine/script_fixture.h"
#include <filesystem>

using namespace VxCore;
using testing::ElementsAre;

using ContextTest = ScriptTest;

TEST_F(ContextTest, MayStopAScript)
{
    int asked = 0;
    Context::setExecutionCheck([&](VxScript::Engine* running) {
        EXPECT_EQ(running, engine);
        EXPECT_EQ(run("1 + 1"), "2");
        return ++asked < 3;
    });
    EXPECT_THAT(run("while (true) {}"), testing::StartsWith("-34: "));
    EXPECT_EQ(asked, 3);
    EXPECT_TRUE(Context::setExecutionCheck({}));
    EXPECT_EQ(run("'fine'"), "fine");
}

TEST_F(ContextTest, MayRunScriptsOfOtherEnginesAndStopThem)
{
    VxScript::Engine* other = makeEngine();
    Context::setExecutionCheck([&](VxScript::Engine* running) {
        return running == engine && run(*other, "while (true) {}") == "fine";
    });
    EXPECT_THAT(run("while (true) {}"), testing::StartsWith("-34: "));
    Context::setExecutionCheck({});
    other->destroy();
}

TEST_F(ContextTest, LeavesPromisesToTheEndOfTheScript)
{
    VxScript::Engine* other = makeEngine();
    Context::setExecutionCheck([&](VxScript::Engine* running) {
        return running != engine || run(*other, "1") + run("isAsked = true") == "1true";
    });
    EXPECT_EQ(run("var isAsked = false, isDone = false; Promise.resolve().then(() => isDone = true);"
                  "while (!eval(`isAsked`)) {} isDone"),
        "false");
    EXPECT_EQ(run("isDone"), "true");
    Context::setExecutionCheck({});
    other->destroy();
}

// As when the process ends in the midst of one.
TEST_F(ContextTest, TakesTheCheckAwayWhileAScriptRuns)
{
    int asked = 0;
    Context::setExecutionCheck([&](VxScript::Engine*) {
        ++asked;
        Context::setExecutionCheck({});
        return true;
    });
    EXPECT_EQ(run("for (var end = Date.now() + 300; Date.now() < end;) {} 'fine'"), "fine");
    EXPECT_EQ(asked, 1);
}

TEST_F(ContextTest, RunsSeveralFilesAsOneScript)
{
    struct Filter : FileFilter
    {
        Filter()
            : FileFilter("*.js*")
        {
        }
        int onFile(const FileSpec& file) override
        {
            names.push_back(file.getName().toUtf8());
            return container.compile(file);
        }
        int onFolder(const FileSpec& folder) override
        {
            names.push_back(folder.getName().toUtf8() + "/");
            return kDone;
        }
        std::vector<std::string> names;
        VxScript::ScriptContainer container;
    } filter;
    auto write = [](const char* path, const char* text) {
        File file { FileSpec(path) };
        ASSERT_EQ(file.open("w"), kDone);
        file.write(text);
    };
    const FileSpec folder("/c/Temp/scripts");
    std::filesystem::create_directories(toHostPath(u"C:\\Temp\\scripts\\inner"));
    write("/c/Temp/scripts/b.jsx", "var b = a + 1;");
    write("/c/Temp/scripts/a.js", "var a = 1;");
    write("/c/Temp/scripts/c.txt", "no script");
    EXPECT_EQ(Folder::iterate(folder, filter), kDone);
    EXPECT_THAT(filter.names, ElementsAre("a.js", "b.jsx", "inner/"));
    EXPECT_EQ(filter.container.execute(*engine), kDone);
    EXPECT_EQ(run("b"), "2");

    write("/c/Temp/scripts/a.js", "b = 5; f(;");
    EXPECT_EQ(Folder::iterate(folder, filter), kSyntaxError);
    EXPECT_EQ(filter.container.errorMessage(), "expected expression, got ';'");
    EXPECT_EQ(run("b"), "2");
}
