/*
 * Lets a separate IDE process talk to the debugger while this process runs the scripts. The
 * session notes what the IDE is told, and the test compares the notes at the end as one text. Both
 * sides follow the same script of events, so a step added to one needs its counterpart in the
 * other, or one of them waits for a message that does not come. The last test needs no IDE and
 * checks that clicks wait while a script is at a break.
 */
#include "plugin/lx_debugger.h"

#include "plugin/corvane.h"
#include "standins/engine/debugger.h"
#include "standins/engine/file.h"
#include "tests/objectmodel/script_fixture.h"
#include "tests/scriptobjects/debugger/ide_client.h"

namespace {

const IDEClient::Headers kMain { { "Engine", "main" } };

// Runs in the process of the IDE. It returns the notes and checks nothing itself.
std::string playSession(IDEClient& ide)
{
    // Scripts that wait in a dialog.
    std::string notes;
    // One round for each of the two scripts that the test leaves waiting in a dialog. Either
    // command ends its script, which is heard as "Exit".
    for (const char* command : { "Halt", "Stop" }) {
        notes += ide.ask("Connect");
        notes += ide.ask(command, kMain);
        notes += ide.hear() + "\n";
    }
    // One that runs.
    notes += ide.ask("Connect");
    // Sent while the script still runs, so it is refused as busy. After the Break that follows,
    // the same command is answered.
    notes += ide.ask("Eval", kMain, "1") + "\n";
    notes += ide.ask("Continue", kMain);
    // Without the number that the script has.
    notes += ide.hear().substr(0, 5) + "\n";
    notes += ide.ask("Eval", kMain, "app.name + isWanted") + "\n";
    // A new document has no path that could be read.
    const std::string properties = ide.ask("Variables", kMain, "app.activeDocument");
    // Twelve characters of "string,name,", five of "Front" and the line end make 18, so no line
    // end is added here.
    notes += properties.substr(properties.find("string,name,"), 18);
    // The loop of the script ends when this is false, so the next Continue leads to "Exit" and not
    // to another break.
    notes += ide.ask("Eval", kMain, "isWanted = false") + "\n";
    notes += ide.ask("Continue", kMain);
    notes += ide.hear() + "\n";
    // No script is running now, so the engine answers as dynamic. Each Eval is a run of its own
    // that ends with "Exit", and the variable of the earlier script is unknown to it.
    notes += ide.ask("Connect");
    for (const char* text : { "app", "typeof isWanted" }) {
        notes += ide.ask("Eval", kMain, text) + "\n";
        notes += ide.hear() + "\n";
    }
    // The test has written this file. It prints the number of documents, which is 2.
    notes += ide.ask("RunFile", { { "File", "/c/Temp/ran.jsx" } });
    notes += ide.hear() + "\n";
    notes += ide.hear() + "\n";
    notes += ide.ask("RunFile", { { "File", "/c/Temp/none.jsx" } }) + "\n";
    // Set while no script runs: for one that has no engine yet, and for those of an engine that waits for
    // them.
    ide.askXML("<breakpoints engine='main'><breakpoint file='/c/a.jsx' line='2'/>"
               "<breakpoint file='/c/message.jsx' line='1'/></breakpoints>");
    ide.say("1");
    notes += ide.hear() + "\n";
    notes += ide.hear() + "\n";
    notes += ide.ask("Continue", kMain);
    notes += ide.hear() + "\n";
    // Sent without waiting, because the answer comes only after the script has stopped at its
    // breakpoint and gone on. Waiting here would keep the session from sending Continue.
    const uint32_t run = ide.send("Eval", { { "Engine", "main" }, { "ScriptID", "/c/a.jsx" } }, "1;\n2;");
    notes += ide.hear() + "\n";
    notes += ide.ask("Continue", kMain);
    notes += ide.hear() + "\n" + ide.answerTo(run) + "\n";
    notes += ide.askXML("<get-package name='ExportOptionsGraviel'/>") + "\n";
    const std::string layers = ide.askXML("<get-package name='ArtLayer'/>");
    notes += layers.substr(0, layers.find("<property")) + "\n";
    // 81 characters are exactly this one method element, up to its closing bracket.
    return notes + layers.substr(layers.find("<method name=\"applyHighPass\""), 81);
}

// Lets the editor draw while a script stands still.
struct RefreshingDebugger : VxScript::Debugger
{
    void onBreak(VxScript::Engine&) override { refresh(); }
    void onExit(VxScript::Engine&) override { }

    std::function<void()> refresh;
};

// The process of the IDE is there before the editor and its threads.
struct WithIDE
{
    IDEProgram ide { playSession };
};

// The order of the bases is the order of construction: the IDE process comes first and goes last.
class LXDebuggerTest : protected WithIDE, public ScriptTest
{
protected:
    // Members are destroyed after this body, so main is reset by hand to be gone before the
    // shutdown.
    ~LXDebuggerTest() override
    {
        freeDebugger();
        main.reset();
        Linkora::shutdown();
    }

    std::unique_ptr<Linkora> main = std::make_unique<Linkora>("app-1.0", nullptr, Linkora::Role::Main);
};

}

TEST_F(LXDebuggerTest, IsThereForTheScriptsOfTheEditor)
{
    VxCore::File file { VxCore::FileSpec(u"/c/Temp/ran.jsx") };
    ASSERT_EQ(file.open("w"), 0);
    file.write(u"print(app.documents.length)");
    file.close();

    VxScript::Engine& forMessages = getCorvaneSingleton().getEngine();
    // Runs the text of a message from the IDE as a script in the second engine, under the file
    // name that the session's breakpoint uses.
    main->addHandler(std::make_shared<FunctionHandler>([&](ReplyKind, Message& message, std::string&) {
        VxCore::Variant ignored;
        forMessages.evaluate(message.body, ignored, -1, 1, nullptr, u"/c/message.jsx");
        return 0;
    }));
    setUpDebugger("app-1.0");
    attachDebugger();
    // The confirm box now stays open and waits, and the editor idles meanwhile, so that the
    // commands of the IDE can end the script from outside.
    WindowsDriver::setMessageBoxHandler(WindowsDriver::showMessageBox);
    WindowsDriver::setWaitHandler([this] { editor.idle(); });
    ide.start();
    // The script must end inside confirm(). The check of app.note further down shows that its
    // assignment was not reached.
    for (const char* command : { "Halt", "Stop" })
        EXPECT_THAT(run("if (!confirm('Go on?')) app.note = 'went on'"), testing::StartsWith("Error -34"))
            << command;
    WindowsDriver::setWaitHandler({});
    WindowsDriver::setMessageBoxHandler({});
    // Stops at the debugger statement in each round until the IDE sets the variable to false.
    EXPECT_EQ(run("var isWanted = true; while (isWanted) { Math.sin(1); debugger; } 'done'"), "done");
    // The rest of the session needs no script from here, only messages carried both ways until the
    // IDE process ends.
    while (ide.isRunning()) {
        Linkora::pump(Linkora::kPumpIncoming | Linkora::kPumpOutgoing);
        usleep(1000);
    }
    Plexa::Corvane::releaseEngine(&forMessages);
    EXPECT_EQ(run("app.note"), "undefined");
    EXPECT_EQ(ide.getNotes(),
        "main,running\n"
        "Exit \n"
        "main,running\n"
        "Exit \n"
        "main,running\n"
        "1: ENGINE BUSY\n"
        "Break\n"
        "string,Oxbel Lumivorextrue\n"
        "string,name,Front\n"
        "boolean,false\n"
        "Exit \n"
        "main,dynamic\n"
        "Application,[Application Oxbel Lumivorex]\n"
        "Exit \n"
        "string,undefined\n"
        "Exit \n"
        "ConnectRequest main,running\n"
        "Print 2\n"
        "48: File or folder does not exist: C:\\Temp\\none.jsx\n"
        "ConnectRequest main,running\n"
        "Break /c/message.jsx 0 0 1 [toplevel]\n"
        "Exit \n"
        "Break /c/a.jsx 1 0 1 [toplevel]\n"
        "Exit \n"
        "number,2\n"
        "<package engine=\"\"><class name=\"ExportOptionsGraviel\" help=\"Settings related to exporting "
        "Graviel paths\"><property name=\"path\" type=\"GravielPathType\"/>"
        "<property name=\"pathName\" type=\"string\" help=\"name of path to export. Only valid if you are "
        "exporting a "
        "named path\"/><property name=\"typename\" type=\"string\" readonly=\"true\" help=\"the class name "
        "of the object\"/></class></package>\n"
        "<package engine=\"\"><class name=\"ArtLayer\" help=\"any layer that can contain data\">\n"
        "<method name=\"applyHighPass\" arguments=\"Radius:number\" help=\"Radius: in pixels\"/>");
}

TEST_F(ScriptTest, UsersHaveToWaitAtBreaks)
{
    // Static, so that the lambda needs no capture and can serve as a window procedure.
    static int clicks = 0;
    const auto countClicks = [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
        clicks += message == WM_LBUTTONDOWN;
        return DefWindowProcW(window, message, wParam, lParam);
    };
    const HWND palette = WindowsDriver::openWindow({ .className = u"palette", .procedure = countClicks });
    // Posted, not sent, so the click lies in the queue until messages are dispatched.
    PostMessageW(palette, WM_LBUTTONDOWN, 0, 0);

    int breaks = 0;
    RefreshingDebugger debugger;
    // Plays an event in the middle of the break. The editor works, but the click must not be
    // delivered to the palette.
    debugger.refresh = [&] {
        editor.play('Wait');
        ++breaks;
        EXPECT_EQ(clicks, 0);
    };
    VxScript::Engine& engine = *VxScript::Engine::createEngine(VxScript::Engine::kJavaScript);
    engine.setDebugger(&debugger);
    engine.getService<VxScript::DebugAPI>()->getStackDepth();
    VxCore::Variant ignored;
    EXPECT_TRUE(engine.evaluate("debugger", ignored));
    EXPECT_EQ(breaks, 1);
    engine.destroy();

    // With no break in the way, a refresh does deliver the waiting click, so the zero above was
    // not due to a lost message.
    run("app.refresh()");
    EXPECT_EQ(clicks, 1);
    WindowsDriver::closeWindow(palette);
}
