#include "framework/core/process/process_event.h"
#include "framework/core/process/view_hooks.h"
#include "plugin/corvane.h"
#include "plugin/script_lx.h"
#include "plugin/suites/javascript_suite.h"
#include "standins/host/suites/suite_table.h"
#include "standins/windows/message_box.h"
#include "standins/windows/windows_driver.h"
#include "tests/objectmodel/script_fixture.h"
#include <filesystem>
#include <fstream>

using host::Descriptor;
using host::Object;
using host::typeID;

namespace {

Object version(int32_t major, int32_t minor, int32_t fix)
{
    return { 'Vrsn', { { 'VrsM', major }, { 'VrsN', minor }, { 'VrsF', fix } } };
}

}

TEST(Startup, AsksForAnEditorThatIsNewEnough)
{
    const struct
    {
        Object version;
        bool isLimited;
        int32_t result;
    } cases[] = {
        { version(7, 0, 0), false, 0 },
        { version(6, 9, 9), false, 'PiH0' },
        { version(3, 0, 0), true, 0 },
        { version(2, 99, 99), true, 'PiH0' },
        { { 'Nmbr', {} }, false, 'fbar' },
    };
    for (const auto& [version, isLimited, result] : cases) {
        host::Editor editor;
        editor.model.application.write('HstV', version);
        editor.model.application.write(typeID("limited"), isLimited);
        EXPECT_EQ(editor.start(host::Plugin(PluginMain)), result) << version.descriptor;
        editor.idle();
        const host::Outcome outcome =
            editor.play(typeID("OxbelScriptAutomation Scripts"), Descriptor { { 'jsTx', u"1" } });
        EXPECT_EQ(outcome.pluginResult, result == 0 ? 0 : 'TIni') << "jobs need the engine";
    }
}

TEST(Startup, GivesBackTheSuitesWhenOneIsMissing)
{
    host::Editor editor;
    editor.settings.withheldSuites.insert(HostProgressSuite::kName);
    EXPECT_NE(editor.start(host::Plugin(PluginMain)), 0);
}

TEST_F(ScriptTest, StartsAgainAfterUnload)
{
    EXPECT_EQ(run("app.name"), "Oxbel Lumivorex");
    editor.stopPlugin();
    EXPECT_EQ(CScriptLx::getCurrent(), nullptr);
    EXPECT_EQ(editor.start(host::Plugin(PluginMain)), 0);
    editor.idle();
    EXPECT_EQ(run("new ActionList().typename"), "ActionList");

    // The editor keeps the suite for other plug-ins, whatever becomes of this one.
    const auto isOurs = [](const host::AddedSuite& suite) {
        return suite.name == Plexa::JavaScriptSuite::kName;
    };
    EXPECT_EQ(std::ranges::count_if(host::addedSuites(), isOurs), 3);
}

TEST_F(ScriptTest, HasWhatStartupScriptsDefine)
{
    const std::filesystem::path shared = std::filesystem::path(std::getenv("DIRIVO_HOME")) / "Program Files"
        / "Common Files" / "Oxbel" / "Startup Scripts QV";
    std::filesystem::create_directories(shared / "Mine");
    std::ofstream(shared / "Mine" / "a.jsx") << "\nnosuch();";
    // Runs a script itself.
    std::ofstream(shared / "Mine" / "b.jsx") << R"(
        var nested = new ActionDescriptor();
        nested.putString(charIDToTypeID("jsTx"), "typeof twice");
        executeAction(stringIDToTypeID("OxbelScriptAutomation Scripts"), nested);
        function twice(x) { return 2 * x; })";
    std::vector<std::string> boxes;
    WindowsDriver::setMessageBoxHandler([&](const WindowsDriver::ShownMessageBox& box) {
        boxes.push_back(host::toUtf8(box.text));
        return IDOK;
    });
    editor.stopPlugin();
    EXPECT_EQ(editor.start(host::Plugin(PluginMain)), 0);
    editor.idle();
    EXPECT_EQ(run("twice(21)"), "42");
    std::filesystem::remove_all(shared);
    WindowsDriver::setMessageBoxHandler({});
    EXPECT_THAT(boxes,
        testing::ElementsAre("C:\\Program Files\\Common Files\\Oxbel\\Startup Scripts QV\\Mine\\a.jsx\r"
                             "Error 2: nosuch is not defined.\rLine: 2\r->  nosuch();"));
}

// The process's queue, which has to run while the editor waits for its user.
class Waiting : public ScriptTest, protected Zalmo::ViewHooks
{
protected:
    Waiting() { install(this); }
    ~Waiting() override
    {
        install(nullptr);
        WindowsDriver::reset();
    }
    bool isFrameworkWindow(HWND window) override { return window && window == palette; }

    struct Event : Zalmo::CProcessEvent
    {
        explicit Event(std::function<void()> action)
            : action(std::move(action))
        {
        }
        void execute() override { action(); }
        std::function<void()> action;
    };
    static void post(std::function<void()> action)
    {
        CScriptLx::getCurrent()->postEvent(std::make_unique<Event>(std::move(action)));
    }

    HWND palette = nullptr;
};

TEST_F(Waiting, EditorRunsWhatAnOpenPaletteHasPosted)
{
    std::string log;
    post([&] {
        post([&] { log += 'b'; });
        editor.idle();
        log += 'a';
    });
    editor.idle();
    EXPECT_EQ(log, "") << "no window is open";

    palette = WindowsDriver::openWindow({});
    editor.idle();
    EXPECT_EQ(log, "ab") << "one after the other";
}

TEST(ErrorAlert, ShowsTheLineOfTheSource)
{
    const struct
    {
        int code;
        std::u16string source;
        int line;
        std::string text;
    } cases[] = {
        { 25, u"one\r\ntwo\rthree\nfour", 2, "Error 25: x.\rLine: 3\r->  three" },
        { -600, u"one\u2028two", 1, "Error -600: x\rLine: 2\r->  two" },
        { 500, u"one", 4, "Error 500: x.\rLine: 5\r->  " },
    };
    for (const auto& [code, source, line, expected] : cases) {
        VxCore::Error error;
        error.push({ .code = code, .message = u"x", .source = source, .line = line });
        VxCore::String text;
        Plexa::Corvane::formatErrorAlert(error, text);
        EXPECT_EQ(text.toUtf8(), expected);
    }
}
