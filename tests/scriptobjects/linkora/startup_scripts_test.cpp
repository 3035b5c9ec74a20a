/*
 * Runs startup scripts from a folder tree made for each test and checks which are chosen, in what
 * order, and what a failing one does to the rest. Scripts written by add append their own path to
 * a global variable in the engine, so reading log through run shows what really ran.
 */
#include "scriptobjects/linkora/startup_scripts.h"
#include "standins/engine/engine.h"
#include "standins/engine/init_term.h"
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

using testing::ElementsAre;

class StartupScriptsTest : public testing::Test
{
protected:
    StartupScriptsTest()
    {
        // The core is started before the script library and ended after it; the engine must be
        // destroyed ahead of both.
        VxCore::InitTerm::init();
        VxScript::InitTerm::init();
        engine = VxScript::Engine::createEngine(VxScript::Engine::kJavaScript);
        run("var log = '';");
    }
    ~StartupScriptsTest() override
    {
        engine->destroy();
        VxScript::InitTerm::exit();
        VxCore::InitTerm::exit();
        std::filesystem::remove_all(m_folder);
    }

    // Each notes where it is.
    void add(const std::filesystem::path& script, const std::string& text = {})
    {
        std::filesystem::create_directories((m_folder / script).parent_path());
        // The note comes before the given text, so a script that throws is still logged, but one
        // that cannot be parsed is not.
        std::ofstream(m_folder / script) << "log += '" << script.native() << " ';\n" << text;
    }
    std::string run(const char* text)
    {
        VxCore::Variant result;
        engine->evaluate(text, result);
        return result.toString().toUtf8();
    }

    VxScript::Engine* engine;

private:
    const std::filesystem::path m_folder = std::filesystem::path(std::getenv("DIRIVO_HOME")) / "Program Files"
        / "Common Files" / "Oxbel" / "Startup Scripts QV";
};

TEST_F(StartupScriptsTest, RunFromTheirFolders)
{
    EXPECT_FALSE(VxObjects::findStartupScripts());
    // Four of these eleven run. Library goes first, and a file name already used is not run again,
    // which drops A/lib.jsx and B/both.jsx. Files directly in the root, hidden ones, deeper
    // folders and c.js are passed over.
    for (const char* script : { "direct.jsx", "A/a.jsx", "A/both.jsx", "A/lib.jsx", "A/c.js", "A/.d.jsx",
             "B/both.jsx", "B/b.jsxbin", ".hidden/e.jsx", "Library/lib.jsx", "Library/deep/f.jsx" })
        add(script);
    EXPECT_TRUE(VxObjects::findStartupScripts());
    EXPECT_TRUE(VxObjects::runStartupScripts(*engine).empty());
    EXPECT_EQ(run("log"), "Library/lib.jsx A/a.jsx A/both.jsx B/b.jsxbin ");
}

TEST_F(StartupScriptsTest, DoNotStopEachOther)
{
    add("A/1.jsx", "var x = ;");
    add("A/2.jsx", "nosuch();");
    add("A/3.jsx");
    EXPECT_TRUE(VxObjects::findStartupScripts());
    std::vector<std::string> failures;
    for (const auto& [file, error] : VxObjects::runStartupScripts(*engine))
        failures.push_back(file.getName().toUtf8() + " " + std::to_string(error.getCode()));
    EXPECT_THAT(failures, ElementsAre("1.jsx 25", "2.jsx 2"));
    EXPECT_EQ(run("log"), "A/2.jsx A/3.jsx ");
}

TEST_F(StartupScriptsTest, OfOneProgramRunOnDemand)
{
    EXPECT_EQ(VxObjects::runAppScript("app-1.0", *engine), 0);
    add("app-1.0.jsxbin");
    EXPECT_EQ(VxObjects::runAppScript("app-1.0", *engine), 0);
    // With both forms present the jsx is taken, so the jsxbin is logged just once. The script's
    // error code is the result.
    add("app-1.0.jsx", "nosuch();");
    EXPECT_EQ(VxObjects::runAppScript("app-1.0", *engine), 2);
    EXPECT_EQ(run("log"), "app-1.0.jsxbin app-1.0.jsx ");
}
