#include "scriptobjects/debugger/ide_backend2.h"
#include "scriptobjects/debugger/remote_file.h"
#include "scriptobjects/libraries/external_object.h"
#include "scriptobjects/linkora/transport/inter_app_stream.h"
#include "standins/engine/file.h"
#include "standins/engine/init_term.h"
#include "standins/windows/files.h"
#include "tests/scriptobjects/debugger/ide_client.h"
#include <algorithm>
#include <filesystem>
#include <gmock/gmock.h>
#include <random>

using VxObjects::IDEBackend2;

// A program with one engine, "main", that can be debugged.
class Debuggee
{
public:
    Debuggee()
    {
        engine.setDebugger(&debugger);
        engine.setName(u"main");
    }
    ~Debuggee()
    {
        engine.destroy();
        VxScript::InitTerm::exit();
        VxCore::InitTerm::exit();
    }

    // What the script ends with, or the code of its error.
    std::string run(const char* script, const char* file = "")
    {
        VxCore::Variant result;
        const bool isDone = engine.evaluate(script, result, -1, 1, nullptr, file);
        return isDone ? result.toString().toUtf8() : std::to_string(engine.getError().getCode());
    }

    // Does what the IDE asks for until that has ended.
    void serve(const IDEProgram& ide)
    {
        while (ide.isRunning()) {
            Linkora::pump(Linkora::kPumpIncoming | Linkora::kPumpOutgoing);
            usleep(1000);
        }
    }

    VxScript::Engine& engine = makeEngine();
    const Linkora main { "app-1.0", nullptr, Linkora::Role::Main };

    struct TestBackend : IDEBackend2
    {
        using IDEBackend2::IDEBackend2;
        bool idle(VxScript::Engine& engine) override
        {
            if (atBreak)
                atBreak();
            return !atBreak && IDEBackend2::idle(engine);
        }
        // In the place of an IDE. Then the script goes on.
        std::function<void()> atBreak;
    } debugger { "app-1.0" };

private:
    static VxScript::Engine& makeEngine()
    {
        VxCore::InitTerm::init();
        VxScript::InitTerm::init();
        return *VxScript::Engine::createEngine(VxScript::Engine::kJavaScript);
    }
};

namespace {

const IDEClient::Headers kMain { { "Engine", "main" } };

constexpr const char* kBreakpoint =
    "<breakpoints engine=\"main\"><breakpoint file=\"/c/a.jsx\" line=\"3\"/></breakpoints>";

}

TEST(Debugger, LeadsScriptsFromOneBreakToTheNext)
{
    IDEProgram ide([](IDEClient& ide) {
        const char* script = "function twice(n) {\n  var text = '<a>, b';\n  n *= 2;\n  return n;\n}\n"
                             "var a = twice(1);\nprint(a);\na;";
        std::string notes = ide.ask("Connect") + ide.askXML(kBreakpoint) + "\n";
        const uint32_t run = ide.send("Eval", { { "Engine", "main" }, { "ScriptID", "/c/a.jsx" } }, script);
        notes += ide.hear() + "\n";
        if (ide.ask("GetScript", { { "Engine", "main" }, { "ScriptID", "/c/a.jsx" } }) != script)
            notes += "another script\n";
        notes += ide.ask("Variables", kMain);
        for (const char* text : { "n = 5", "text", "nosuch" })
            notes += ide.ask("Eval", kMain, text) + "\n";
        notes +=
            ide.ask("Eval", { { "Engine", "main" }, { "ScriptTimeout", "100" } }, "while (true) {}") + "\n";
        for (const auto& [command, body] :
            { std::pair { "SwitchFrame", "1" }, { "StepOver", "" }, { "StepOut", "" }, { "Continue", "" } }) {
            notes += ide.ask(command, kMain, body);
            notes += ide.hear() + "\n";
        }
        notes += ide.hear() + "\n";
        return notes + ide.answerTo(run) + "\n" + ide.ask("Continue", kMain);
    });
    Debuggee program;
    ide.start();
    program.serve(ide);
    EXPECT_EQ(ide.getNotes(),
        "main\n" + std::string(kBreakpoint) + "\n"
            + "Break /c/a.jsx 2 0 2 twice(1)\n"
              "number,n,1\n"
              "string,text,<a>\\, b\n"
              "number,5\n"
              "string,<a>\\, b\n"
              "1: ReferenceError: nosuch is not defined\n"
              "1: The script was stopped\n"
              "Frame /c/a.jsx 5 1 2 \n"
              "Break /c/a.jsx 3 0 2 twice(10)\n"
              "Break /c/a.jsx 6 0 1 [toplevel]\n"
              "Print 10\n"
              "Exit \n"
              "number,10\n"
              "32: Not possible here: Continue");
}

TEST(Debugger, ReachesScriptsThatRun)
{
    IDEProgram ide([](IDEClient& ide) {
        std::string notes = ide.ask("Connect");
        notes += ide.ask("Eval", kMain, "1") + "\n";
        notes += ide.ask("Continue", kMain);
        ide.askXML(kBreakpoint);
        notes += ide.hear() + "\n";
        notes += ide.ask("Variables", kMain);
        notes += ide.ask("Eval", kMain, "isWanted = false") + "\n";
        ide.askXML("<breakpoints engine='main'/>");
        notes += ide.ask("Continue", kMain);
        notes += ide.hear() + "\n";
        notes += ide.ask("Halt", kMain);
        return notes + ide.hear();
    });
    Debuggee program;
    ide.start();
    EXPECT_EQ(program.run("var isWanted = true;\nwhile (isWanted) {\n  Math.sin(1);\n}\n"
                          "function loop() { while (true) {} }\n'done'",
                  "/c/a.jsx"),
        "done");
    VxCore::Variant ignored;
    EXPECT_EQ(program.engine.callFunction({}, "loop", {}, ignored), VxCore::kScriptStopped);
    EXPECT_EQ(program.run("1 + 1"), "2");
    program.serve(ide);
    EXPECT_EQ(ide.getNotes(),
        "main,running\n1: ENGINE BUSY\nBreak /c/a.jsx 2 0 1 "
        "[toplevel]\nboolean,isWanted,true\nFunction,loop,function loop() { while (true) {} }\n"
        "boolean,false\nExit \nExit ");
}

TEST(Debugger, DoesWithoutAnIDEThatDies)
{
    const auto dieAt = [](bool isAtBreak) {
        return [isAtBreak](IDEClient& ide) {
            ide.ask("Continue", kMain);
            if (isAtBreak) {
                ide.askXML(kBreakpoint);
                ide.hear();
            }
            raise(SIGKILL);
            return std::string();
        };
    };
    IDEProgram first(dieAt(false));
    IDEProgram second(dieAt(true));
    Debuggee program;
    // The IDE has to find the time for its part. The second script ends with it.
    for (auto [ide, seconds, result] :
        { std::tuple { &first, "3", "done" }, std::tuple { &second, "30", "-34" } }) {
        ide->start();
        const std::string script = std::string("var end = Date.now() + 1000 * ") + seconds
            + ";\nwhile (Date.now() < end) {\n  Math.sin(1);\n}\n'done'";
        EXPECT_EQ(program.run(script.c_str(), "/c/a.jsx"), result);
        EXPECT_FALSE(ide->isRunning());
        // The breakpoint that the second one has set does not start it again.
        const TargetTable::Installed installed({});
        EXPECT_EQ(program.run("1;\n2;\n'done'", "/c/a.jsx"), "done");
        EXPECT_TRUE(installed.table->launched.empty());
        EXPECT_EQ(program.run("debugger; 'done'"), "done") << "nobody asks for breaks any more";
    }
}

TEST(Debugger, StartsTheIDEForABreak)
{
    IDEProgram ide(
        [](IDEClient& ide) {
            std::string notes = ide.hear() + "\n";
            notes += ide.hear() + "\n";
            notes += ide.ask("Eval", kMain, "a = 2");
            return notes + ide.ask("Continue", kMain);
        },
        "cvstudio_dbg-1.0");
    Debuggee program;
    program.engine.setDebugLevel(2);
    EXPECT_EQ(program.run("var a = 1;\na"), "1") << "there is no IDE";
    EXPECT_EQ(program.engine.getDebugLevel(), 0);

    const TargetTable::Installed installed({ "cvstudio_dbg-1.0" });
    installed.table->onLaunch = [&] {
        ide.start();
        return 0;
    };
    EXPECT_EQ(program.run("var a = 1;\ndebugger;\na", "/c/a.jsx"), "2");
    program.serve(ide);
    EXPECT_EQ(ide.getNotes(), "ConnectRequest main,running\nBreak /c/a.jsx 1 0 1 [toplevel]\nnumber,2");
    EXPECT_TRUE(installed.table->launched.back().ends_with(" -RemoteLaunch"));
}

// The IDE asks from the same process here.
class DebugRequests : public testing::Test
{
protected:
    ~DebugRequests() override { Linkora::shutdown(); }

    Debuggee program;
    IDEClient ide { "ide-1.0" };
};

TEST_F(DebugRequests, AreAnsweredInBothForms)
{
    const std::string info = ide.ask("GetInfo");
    EXPECT_TRUE(info.starts_with("4.5.6\nGetScript,PutScript,Connect,RunFile,")) << info;
    EXPECT_TRUE(info.ends_with(",stepinto,stepover,stepout\n")) << info;
    EXPECT_EQ(std::ranges::count(info, ','), 36);

    const struct
    {
        const char* command;
        IDEClient::Headers headers;
        std::string body;
        std::string answer;
    } cases[] = {
        { "Connect", {}, "", "main\n" },
        { "", {}, "<connect/>", "<engines engine=\"\"><engine name=\"main\" state=\"active\"/></engines>" },
        { "Eval", kMain, "'a,b\\\\c\\nd'", "string,a\\,b\\\\c\\nd" },
        { "Eval", kMain, "[1, 2]", "Array,1\\,2" },
        { "Eval", kMain, "throw new Error('mine')", "1: mine" },
        { "Eval", { { "Engine", "main" }, { "ScriptTimeout", "100" } }, "while (true) {}",
            "-34: Script stopped" },
        { "Eval", { { "Engine", "main" }, { "ScriptID", "(script 1)" } }, "",
            "32: Not possible here: (script 1)" },
        { "Eval", { { "Engine", "other" } }, "1", "57: No such engine: other" },
        { "", {}, "<eval engine='main'><source>6 * 7</source></eval>",
            "<eval type=\"number\" engine=\"main\"><![CDATA[42]]></eval>" },
        { "", {}, "<GetNothing/>", "1: Unknown request: GetNothing" },
        { "GetNothing", {}, "", "32: Not possible here: GetNothing" },
        { "", {}, "<eval", "25: The text is no well-formed XML" },
        { "Halt", kMain, "", "32: Not possible here: Halt" },
    };
    for (const auto& [command, headers, body, answer] : cases)
        EXPECT_EQ(ide.ask(command, headers, body), answer) << command << " " << body;

    const std::string result = ide.ask("Eval", kMain, "'x'.repeat(70000)");
    EXPECT_EQ(result.size(), std::string("string,...").size() + 60000);
    EXPECT_TRUE(result.ends_with("xxx..."));
}

// The class has members of its own, which its objects do not have.
TEST_F(DebugRequests, DescribeClasses)
{
    const auto factory = VxCore::Ref<VxCore::LiveObject>::adopt(new VxObjects::ExternalObjectFactory);
    VxCore::LiveObject::addFactory(factory.get(), VxCore::kJavaScriptNames);
    const std::string answer = ide.askXML("<get-package name='ExternalObject'/>");
    EXPECT_NE(answer.find("<property name=\"searchFolders\" type=\"string"), answer.npos) << answer;
    EXPECT_TRUE(answer.ends_with("static=\"true\"/></class></package>")) << answer;
    VxCore::LiveObject::removeFactory("ExternalObject");
}

TEST_F(DebugRequests, FindScriptsOnDisk)
{
    const auto write = [](const char16_t* path, const char16_t* text) {
        VxCore::File file { VxCore::FileSpec(path) };
        ASSERT_EQ(file.open("w"), VxCore::kDone);
        file.write(text);
    };
    std::filesystem::create_directories(toHostPath(u"C:\\Temp\\debugger\\inner"));
    write(u"/c/Temp/debugger/a,b.jsx", u"#include 'inner/c.inc'\nc + 1");
    write(u"/c/Temp/debugger/inner/c.inc", u"var c = 6");
    program.debugger.setScriptsFolder(VxCore::FileSpec(u"/c/Temp/debugger"));
    const char* file = "/c/Temp/debugger/a%2Cb.jsx";

    EXPECT_EQ(ide.ask("GetScripts", kMain),
        "a\\,b.jsx,/c/Temp/debugger/a%2Cb.jsx\\\ninner,/c/Temp/debugger/inner\n\n\n");
    EXPECT_EQ(ide.askXML("<get-scripts engine='main'/>"),
        "<scripts includepath=\"\" engine=\"main\">"
        "<xmlScript name=\"a,b.jsx\" id=\"/c/Temp/debugger/a%2Cb.jsx\" state=\"exec\"/>"
        "<xmlScript name=\"inner\" id=\"/c/Temp/debugger/inner\" state=\"exec\"/></scripts>");
    EXPECT_EQ(ide.ask("Eval", { { "Engine", "main" }, { "ScriptID", file } }), "number,7");
    EXPECT_EQ(ide.ask("RunFile", { { "Engine", "main" }, { "File", file } }), "number,7");
    EXPECT_EQ(ide.askXML("<execute engine='main' file='/c/Temp/debugger/none.jsx'/>"),
        "48: File or folder does not exist: /c/Temp/debugger/none.jsx");
    // A script that ran now could take the message and answer that the engine is busy.
    EXPECT_EQ(program.run("c = 1"), "1");
    EXPECT_TRUE(VxObjects::runFileRemotely(u"app-1.0,main", VxCore::FileSpec(file)));
    Linkora::pump(Linkora::kPumpIncoming);
    EXPECT_EQ(program.run("c"), "6");
}

// An application may keep scripts of its own for the IDE, and change the rest.
TEST_F(DebugRequests, ReachTheApplication)
{
    using VxCore::String;
    struct Application : IDEBackend2
    {
        using IDEBackend2::IDEBackend2;
        String getScriptList(const String&) override
        {
            String list;
            for (const auto& [id, source] : scripts)
                list += id + u"," + id + u"\n";
            return list;
        }
        int32_t getScript(const String& engineName, const String& id, String& source) override
        {
            if (!scripts.contains(id))
                return IDEBackend2::getScript(engineName, id, source);
            source = scripts[id];
            return 0;
        }
        int32_t putScript(const String& engineName, const String& id, const String& source) override
        {
            if (id.isEmpty())
                return VxCore::kBadArgument;
            scripts[id] = engineName + u": " + source;
            return 0;
        }
        String evaluate(VxScript::Engine& engine, const Message& request) override
        {
            VxCore::Variant ignored;
            engine.evaluate("var seven = 7", ignored, -1, 1, nullptr, "");
            return IDEBackend2::evaluate(engine, request) + u"!";
        }
        int32_t userCommand(const Message& request, String& text) override
        {
            text = request.getHeader("What") + " done";
            return request.body.empty() ? 0 : 7;
        }
        VxScript::Debugger* attachEngine(VxScript::Engine& engine) override
        {
            ++attached;
            return engine.setDebugger(this);
        }
        void detachEngine(VxScript::Engine& engine, VxScript::Debugger* previous) noexcept override
        {
            --attached;
            engine.setDebugger(previous);
        }

        std::map<String, String> scripts;
        int attached = 0;
    } application("own-1.0");
    const auto ask = [&](const IDEClient::Headers& headers, const char* body) {
        Message message;
        message.headers = headers;
        message.body = body;
        std::string reply;
        const int32_t code = application.handle(ReplyKind::Request, message, reply);
        return std::to_string(code) + " " + reply;
    };
    for (const auto& [headers, body, answer] : {
             std::tuple {
                 IDEClient::Headers { { "Command", "PutScript" }, { "ScriptID", "sum" } }, "1 + 1", "0 " },
             { { { "Command", "PutScript" } }, "2", "19 Bad argument" },
             { {}, "<put-script engine='main' id='two'><source>2</source></put-script>", "0 " },
             { { { "Command", "GetScript" }, { "ScriptID", "sum" } }, "", "0 : 1 + 1" },
             { { { "Command", "GetScript" }, { "ScriptID", "none" } }, "", "32 Not possible here: none" },
             { { { "Command", "GetScripts" }, { "Engine", "main" } }, "", "0 sum,sum\ntwo,two\n\n\n" },
             { { { "Command", "Eval" }, { "Engine", "main" } }, "6 * seven", "0 number,42!" },
             { {}, "<eval engine='main'><source>seven</source></eval>",
                 "0 <eval type=\"number\" engine=\"main\"><![CDATA[7]]></eval>!" },
             { { { "Command", "User" }, { "What", "all" } }, "", "0 all done" },
             { { { "Command", "User" }, { "What", "half" } }, "?", "7 half done" },
         })
        EXPECT_EQ(ask(headers, body), answer) << body;
    EXPECT_EQ(application.attached, 0);
    EXPECT_EQ(program.engine.getDebugger(), &program.debugger);
}

TEST_F(DebugRequests, TellWhatFunctionsCost)
{
    const char* script = "function slow(n) {\n  for (var i = 0; i < 30000; ++i) Math.sin(i);\n}\n"
                         "function all() { slow(); slow(); }\nall();";
    ide.ask("Eval", { { "Engine", "main" }, { "ScriptID", "/c/a.jsx" }, { "Profiling", "1" } }, script);
    const std::string data = ide.ask("ProfilerData", kMain);
    const auto expected = testing::MatchesRegex("1,[0-9]+,1,,/c/a.jsx\n4,[0-9]+,1,all\n1,[0-9]+,2,slow\n");
    EXPECT_THAT(data, expected);
    EXPECT_EQ(ide.ask("ProfilerData", kMain), "") << "it is told once";

    program.debugger.atBreak = [&] {
        usleep(100'000);
        Message message;
        message.addHeader("Command", "Continue");
        message.addHeader("Engine", "main");
        message.addHeader("Profiling", "1");
        std::string reply;
        EXPECT_EQ(program.debugger.handle(ReplyKind::Request, message, reply), 0);
    };
    program.run((std::string("debugger; ") + script).c_str(), "/c/a.jsx");
    const std::string rest = ide.ask("ProfilerData", kMain);
    EXPECT_THAT(rest, expected);
    EXPECT_LT(std::stoi(rest.substr(2)), 100'000) << "it stood still";
}

TEST_F(DebugRequests, AreToldOfErrors)
{
    ide.ask("Connect");
    program.engine.setDebugLevel(1);
    program.debugger.atBreak = [] {};
    EXPECT_EQ(program.run("throw new Error('one\\ntwo')", "/c/a.jsx"), "1");
    EXPECT_EQ(ide.hear(), "ConnectRequest main,running");
    EXPECT_EQ(ide.hear(), "Error /c/a.jsx 0 0 1 1 Error: one\\ntwo [toplevel]");
}

TEST_F(DebugRequests, MakeNoticesXML)
{
    ide.ask("UseXML");
    program.run("print('<a>]]>')");
    EXPECT_EQ(ide.hear(),
        " <connect-request reason=\"launch\" engine=\"main\"><engines>"
        "<engine name=\"main\" state=\"running\"/></engines></connect-request>");
    EXPECT_EQ(ide.hear(), " <print engine=\"main\"><![CDATA[<a>]]]]><![CDATA[>]]></print>");
    program.debugger.sendXMLText(u"<hello/>");
    EXPECT_EQ(ide.hear(), " <hello/>");

    program.debugger.atBreak = [] {};
    ide.askXML("<eval engine='main' file='/c/a.jsx'><source>debugger</source></eval>");
    EXPECT_THAT(ide.hear(), testing::HasSubstr("<source><![CDATA[debugger]]></source>"));
    EXPECT_EQ(ide.hear(), " <exit engine=\"main\"/>");
}

TEST_F(DebugRequests, WaitWhilePollingIsSuspended)
{
    for (const char* text : { "<poll disable='true'/>", "<poll disable='true'/>", "<poll disable='false'/>" })
        program.debugger.sendXMLText(text);
    EXPECT_EQ(program.debugger.getPollingEndpoint(), nullptr);
    // Nor does a script stand still, since the IDE could not let it go on.
    program.engine.getService<VxScript::DebugAPI>()->getStackDepth();
    EXPECT_EQ(program.run("debugger; 'done'"), "done");
    program.debugger.sendXMLText(u"<poll disable='false'/>");
    EXPECT_NE(program.debugger.getPollingEndpoint(), nullptr);
}

TEST_F(DebugRequests, AreRefusedWithAWrongDigest)
{
    program.run("var a = 1");
    Message message;
    message.type = "Debug";
    message.sender = "ide-1.0";
    message.target = "app-1.0#cvst";
    message.addHeader("Command", "Eval");
    message.addHeader("Engine", "main");
    message.body = "a = 2";
    const std::string text = *message.toText();
    for (const std::string& sent :
        { text.substr(0, text.size() - 1) + "3", text.substr(text.find('\n') + 1), text }) {
        EXPECT_EQ(program.run("a"), "1");
        VxObjects::InterAppStream::send(message.target, sent);
        Linkora::pump(Linkora::kPumpIncoming);
    }
    EXPECT_EQ(program.run("a"), "2");
}

// Whatever arrives, in whatever state, scripts go on.
TEST_F(DebugRequests, MayBeNonsense)
{
    constexpr const char* kCommands[] = { "", "GetScript", "Connect", "ProfilerData", "GetTOC",
        "GetClassInfo", "GetScripts", "Eval", "Variables", "breakpoints", "get-properties", "SwitchFrame",
        "Continue", "StepInto", "StepOver", "StepOut", "GetNothing" };
    constexpr const char* kBodies[] = { "", "f(1)", "1e9", "<eval engine='main'><source>n</source></eval>",
        "<breakpoints engine='main'><breakpoint file='/c/a.jsx' line='1' condition='n'/></breakpoints>",
        "<get-properties engine='main' object='f' max='2'/>", "<stepinto engine='main' shutdown='true'/>" };

    std::mt19937 random(1);
    const auto pick = [&](const auto& list) { return list[random() % std::size(list)]; };
    const auto damage = [&](std::string text) {
        for (std::size_t i = random() % 3; i > 0 && !text.empty(); --i)
            text[random() % text.size()] = static_cast<char>(random());
        return text;
    };
    const auto sendNonsense = [&] {
        for (int i = 0; i < 10; ++i) {
            Message message;
            message.type = "Debug";
            message.sender = "ide-1.0";
            if (const std::string command = pick(kCommands); !command.empty())
                message.addHeader("Command", damage(command));
            for (const char* header : { "Engine", "ScriptID", "Profiling", "MaxArrayElements", "DebugLevel" })
                if (random() % 2)
                    message.addHeader(
                        header, random() % 4 ? "main" : std::to_string(static_cast<int>(random())));
            message.body = damage(pick(kBodies));
            std::string reply;
            program.debugger.handle(ReplyKind::Request, message, reply);
        }
    };
    int breaks = 0;
    program.debugger.atBreak = [&] {
        ++breaks;
        sendNonsense();
    };
    for (int i = 0; i < 100; ++i) {
        sendNonsense();
        EXPECT_EQ(program.run("debugger; function f(n) { return n }\n1 + f(1)", "/c/a.jsx"), "2");
    }
    EXPECT_GE(breaks, 100);
}
