/*
 * Tests the toolkit object through a full life: refused calls before init, use by scripts and
 * native code, exit, and a second init. It holds what the windows have in common, such as fonts,
 * compatibility modes, themes, workspaces, the depth of modal dialogs and the log. Each test gets
 * a toolkit of its own, already initialised and known to scripts as toolkit. Names are registered
 * from C++ and often read back from a script.
 */
#include "toolkit/elements/vantix_base.h"

#include "tests/toolkit/toolkit_test.h"
#include "toolkit/elements/windows/workspace.h"

using namespace Vantix;
using testing::ElementsAre;
using testing::MatchesRegex;
using testing::StartsWith;

namespace {

class ToolkitObject : public ToolkitTest
{
protected:
    ToolkitObject()
    {
        // Calling exit before init is allowed and does nothing harmful, while registering a method
        // is refused until init has run.
        EXPECT_EQ(toolkit->exit(nullptr), 0);
        EXPECT_EQ(toolkit->registerInvokeScriptObjMethod(nullptr, nullptr), kNotInitialized);
        EXPECT_EQ(toolkit->init(noteDepth, &depths, nullptr), 0);
        define("toolkit", toolkit);
    }
    // The body of a destructor runs before the members go, so the toolkit is shut down while the
    // vector that its callback writes to still exists.
    ~ToolkitObject() override { toolkit->exit(nullptr); }

    static void noteDepth(uint32_t depth, void* depths)
    {
        // The context is the address that was handed to init, so the two types have to match.
        static_cast<std::vector<uint32_t>*>(depths)->push_back(depth);
    }

    const Ref<VantixBase> toolkit = newObject<VantixBase>();
    std::vector<uint32_t> depths;
};

TEST_F(ToolkitObject, TellsScriptsAboutItself)
{
    // The log file and the unknown resource text are empty, hence the gap in the middle and the
    // comma at the end.
    EXPECT_EQ(run("[toolkit.version, toolkit.coreVersion, toolkit.frameworkName, toolkit.logFile,"
                  " toolkit.Alignment.TOP, toolkit.Alignment.AFTER, toolkit.WritingDirection.LTR,"
                  " toolkit.WritingDirection.RTL, toolkit.getResourceText('none')].join()"),
        "3.2.9,1.0.0,Recording,,1,8,0,1,");
    EXPECT_THAT(run("toolkit.getResourceText()"), StartsWith("20"));
    EXPECT_THAT(run("toolkit.logFile = 5"), StartsWith("2"));
    const auto components = toolkit->getComponents().size();
    toolkit->exit(nullptr);
    EXPECT_EQ(toolkit->getVersion(true), 0u);
    EXPECT_EQ(toolkit->init(nullptr, nullptr, nullptr), 0);
    // A second init must not register the components twice.
    EXPECT_EQ(toolkit->getComponents().size(), components);
}

TEST_F(ToolkitObject, HasFontsForItsWindows)
{
    // Nothing is registered yet, so there is no font to fall back on either.
    EXPECT_EQ(toolkit->getApplicationFont("dialog"), nullptr);
    EXPECT_EQ(toolkit->registerApplicationFont("Dialog", "Sans", nullptr), 0);
    EXPECT_EQ(toolkit->registerApplicationFont("PALETTE", "{ family: 'Sans', size: 9 }", nullptr), 0);
    // Names are found without regard to case. A font given without a size gets 10, and window,
    // which was never registered, answers with the same font as dialog.
    EXPECT_EQ(run("var f = toolkit.applicationFonts; [f.dialog, f.palette, f.window].join()"),
        "Sans:10.0,Sans:9.0,Sans:10.0");
    // A bad one is reported, and replaced.
    Error error;
    EXPECT_EQ(toolkit->registerApplicationFont("small", "Sans-Huge", &error), 511);
    EXPECT_EQ(error.getFullText(), "Invalid font style 'HUGE'");
    // The call above returned an error, but the name still has a usable font.
    EXPECT_EQ(toolkit->getApplicationFont("Small")->getFontName(), "Courier New");
    EXPECT_EQ(toolkit->getApplicationFont("unknown")->getFontName(), "Sans");
}

TEST_F(ToolkitObject, KeepsModesThemesAndWorkspaces)
{
    // There are no windows yet.
    EXPECT_EQ(toolkit->setCompatibilityMode("old", nullptr), kNotInitialized);
    // A mode can be set once. The first assignment works and the second one fails.
    EXPECT_THAT(run("toolkit.compatibility.old = 1; toolkit.compatibility.old = 2"),
        StartsWith("1: Cannot redefine old"));

    Variant value;
    EXPECT_FALSE(toolkit->getTheme("dark", "text", value));
    toolkit->registerTheme("dark", "text", 5);
    EXPECT_TRUE(toolkit->getTheme("dark", "text", value));
    EXPECT_EQ(value, Variant(5));

    const auto workspace = newObject<UIWorkspace>("mine");
    toolkit->registerWorkspace(workspace.get(), "mine", nullptr);
    toolkit->setCurrentWorkspace(workspace.get(), nullptr);
    EXPECT_EQ(run("toolkit.workspace === toolkit.workspaces.mine"), "true");
    // Registering null under a name removes the workspace, and since it was the current one, there
    // is none afterwards.
    toolkit->registerWorkspace(nullptr, "mine", nullptr);
    EXPECT_EQ(toolkit->getCurrentWorkspace(), nullptr);

    toolkit->changeModalDepth(1);
    toolkit->changeModalDepth(0);
    toolkit->changeModalDepth(-1);
    // The callback hears of changes alone: 1 gives a depth of 1, 0 changes nothing and is not
    // reported, and -1 leads back to 0.
    EXPECT_THAT(depths, ElementsAre(1, 0));
}

TEST_F(ToolkitObject, WritesALog)
{
    std::vector<std::string> lines;
    // The lambda captures nothing, so the vector comes in as the context pointer stored beside it.
    toolkit->registerMakeLogEntryCallback({ [](const String& line, void* context) {
                                               static_cast<std::vector<std::string>*>(context)->push_back(
                                                   line.toUtf8());
                                           },
        &lines });
    // Logging is neither enabled nor has it a file, so this entry must not reach the callback.
    toolkit->log(kLogErrors, "too early");
    run("toolkit.enableLogging = 4");
    toolkit->changeLogNesting(true);
    EXPECT_EQ(toolkit->createLogFile("C:\\Temp\\toolkit.log"), 0);
    toolkit->log(kLogErrors, "first");
    toolkit->log(kLogWarnings, "unwanted");
    EXPECT_EQ(toolkit->createLogFile("C:\\Temp\\second.log"), 0);
    toolkit->changeLogNesting(false);
    toolkit->log(kLogErrors, "second");
    // The number in brackets is the nesting, and each line is indented to match: two spaces at 1
    // and none at 0. The warning is missing because the level set above does not let it through.
    EXPECT_THAT(lines,
        ElementsAre(MatchesRegex("  2\\[1\\]: [0-9]+\\.[0-9]{6} first\n"),
            MatchesRegex("4\\[0\\]: [0-9]+\\.[0-9]{6} second\n")));

    // The first file stays as it is; it can be taken up again.
    const VxCore::FileSpec first("C:\\Temp\\toolkit.log");
    define("first", first);
    EXPECT_EQ(run("toolkit.logFile = first; toolkit.logFile.name"), "toolkit.log");
    toolkit->log(kLogErrors, "third");
    EXPECT_TRUE(toolkit->getLogFile());
    run("toolkit.logFile = null");
    EXPECT_FALSE(toolkit->getLogFile());
    String content;
    VxCore::File(first).getContent(content, 1000);
    // The old entry is still there and the new one stands at the end, so the file was continued
    // and not overwritten.
    EXPECT_THAT(
        content.toUtf8(), testing::AllOf(testing::HasSubstr(" first\n"), testing::EndsWith(" third\n")));
    const VxCore::FileSpec folder = first.getParent();
    // A folder exists but cannot serve as a log file.
    EXPECT_EQ(toolkit->setLogFileSpec(&folder), 48);
}

}
