#include "plugin/kept_engines.h"
#include "plugin/messaging_endpoint.h"
#include "scriptobjects/linkora/context.h"
#include "scriptobjects/linkora/message.h"
#include "scriptobjects/linkora/transport/inter_app_stream.h"
#include "scriptobjects/linkora/transport/linkora_thread.h"
#include "standins/engine/dialogs.h"
#include "standins/engine/error.h"
#include "standins/engine/localizer.h"
#include "tests/objectmodel/script_fixture.h"
#include <random>
#include <unistd.h>

using VxObjects::InterAppStream;
using Message = VxObjects::Linkora::Message;

namespace {

constexpr const char* kEditor = "lumivorex-110.064";

// An editor that waits for messages, and another program that writes to it.
class MessagesTest : public ScriptTest
{
protected:
    MessagesTest() { editor.idle(); }

    static std::string textOf(const std::string& body, const std::string& type = Message::kScriptType)
    {
        Message message;
        message.target = kEditor;
        message.sender = "other-1.0";
        message.type = type;
        message.body = body;
        message.serial = 1;
        message.responseRequest = "Result Error";
        return *message.toText();
    }

    // What the editor sends next, as its type, its text and the code of an error.
    std::string answer()
    {
        for (int wait = 0; wait < 5000; ++wait, usleep(1000)) {
            editor.idle();
            if (const auto text = other.readOne()) {
                Message message;
                message.fromText(*text);
                return message.type + " " + message.body + " " + message.getHeader("Error-Code");
            }
        }
        return "nothing";
    }
    std::string ask(const std::string& body)
    {
        InterAppStream::send(kEditor, textOf(body));
        return answer();
    }

    InterAppStream other { "other-1.0" };
};

TEST_F(MessagesTest, FindTheNamesOfTheSystemAsTheyWere)
{
    ask("own = 'mine'; (0, eval)('var SaveOptions = 1');"
        "eval = app = DialogModes = Object = JSON = globalThis = null; delete parseInt");
    EXPECT_EQ(ask("[eval('6*7'), app.activeDocument.name, DialogModes.NO, Object(5), JSON.stringify([1]),"
                  " globalThis.own, parseInt('8'), SaveOptions].join()"),
        "Result 42,Front,DialogModes.NO,5,[1],mine,8,SaveOptions ");
}

TEST_F(MessagesTest, RunInTheEditor)
{
    const std::pair<std::string, std::string> cases[] = {
        { "6*7", "Result 42 " },
        { "app.activeDocument.name", "Result Front " },
        { "1;\nnosuch()", "Error Error 2: nosuch is not defined.\rLine: 2\r->  nosuch() 2" },
        { "1;\n((", "Error Error 25: expected expression, got end of script.\rLine: 2\r->  (( 25" },
        { "throw 'plain text'", "Error Error 1: plain text.\rLine: 1\r->  throw 'plain text' 1" },
        { "fail = function () { nosuch() }; 1", "Result 1 " },
        { "fail()",
            "Error Error 2: nosuch is not defined.\rLine: 1\r->  fail = function () { nosuch() }; 1 2" },
        // Many megabytes in one line.
        { "nosuch(" + std::string(9 << 20, '1') + ")",
            "Error Error 2: nosuch is not defined.\rLine: 1\r->  nosuch(" + std::string(493, '1')
                + "\u2026 2" },
        { "Linkora.onReceive = {}", "Result [object Object] " },
        { "app.note = 'here'; app.note", "Result here " },
        { "app.note", "Result here " },
    };
    for (const auto& [body, result] : cases)
        EXPECT_EQ(ask(body), result) << body;
    EXPECT_TRUE(VxObjects::Linkora::isRunning("zerudezadorad-1.0"));
}

// Any text may come from a program of the same user. What other users send has no right digest, and does
// nothing.
TEST_F(MessagesTest, MayBeAnything)
{
    // Without letters no script can name anything that acts.
    constexpr std::string_view kSigns = "0123456789+-*/%()[]{}<>=!?:;,.'\"`\\ \n\t\xC3\xA4\xFF@#&|^~$_";
    constexpr const char* kTypes[] = { "Corvane", "Debug", "Result", "Error", "Timeout", "Log", "Idle",
        "Own" };
    std::mt19937 random(7);
    const auto below = [&](std::size_t limit) { return random() % limit; };

    for (int i = 0; i < 300; ++i) {
        std::string body(1 + below(40), ' ');
        for (char& sign : body)
            sign = kSigns[below(kSigns.size())];
        InterAppStream::send(kEditor, textOf(body, kTypes[below(std::size(kTypes))]));

        std::string forged = textOf("app.note = 'forged'");
        forged[below(forged.size())] ^= static_cast<char>(1 + below(255));
        InterAppStream::send(kEditor, forged);
        editor.idle();
    }
    InterAppStream::send(kEditor, textOf("app.note + ' at the end'"));
    std::string last;
    while (last != "nothing" && !last.ends_with(" at the end "))
        last = answer();
    EXPECT_EQ(last, "Result undefined at the end ");
}

TEST_F(MessagesTest, WaitForOpenDialogs)
{
    {
        const VxCore::DialogModality dialog;
        InterAppStream::send(kEditor, textOf("6*7"));
        for (int i = 0; i < 20; ++i, usleep(1000))
            editor.idle();
        EXPECT_FALSE(other.hasPending());
    }
    EXPECT_EQ(answer(), "Result 42 ");
}

TEST_F(MessagesTest, MayBeReceivedByAScriptWhileItRuns)
{
    InterAppStream::send(kEditor, textOf("6*7"));
    EXPECT_EQ(run("var got; Linkora.onReceive = function (message) { got = message.body; return 'mine'; };"
                  "for (var end = Date.now() + 5000; !got && Date.now() < end;) Linkora.pump(); got"),
        "6*7");
    EXPECT_EQ(answer(), "Result mine ");
    EXPECT_EQ(ask("6*7"), "Result 42 ");
    // Some tidy up after themselves.
    run("Linkora.onReceive = null");
    EXPECT_EQ(ask("6*7"), "Result 42 ");
}

// Some features of the editor have an engine for all scripts, and take it away when they end.
TEST_F(MessagesTest, OutliveAnEngineOfTheEditor)
{
    editor.stopPlugin();
    EXPECT_EQ(editor.start(host::Plugin(PluginMain)), 0);
    VxScript::Engine* const engine = VxScript::Engine::createEngine(VxScript::Engine::kJavaScript);
    engine->setName(u"OrnixEngine");
    editor.idle();
    editor.idle();
    EXPECT_EQ(ask("var kept = 1; kept"), "Result 1 ");
    engine->destroy();
    editor.idle();
    EXPECT_EQ(ask("typeof kept"), "Result undefined ");
}

// Nine editors have a name. What a further one asks must not be answered to the first.
TEST_F(MessagesTest, SayWhenTheyCannotArrive)
{
    editor.stopPlugin();
    std::vector<std::shared_ptr<InterAppStream>> others { 9 };
    for (auto& stream : others)
        stream = InterAppStream::openStream(kEditor);
    EXPECT_EQ(editor.start(host::Plugin(PluginMain)), 0);
    testing::internal::CaptureStderr();
    EXPECT_EQ(run("[Linkora.appSpecifier, Linkora.appVersion, Linkora.appStatus].join()"),
        "lumivorex_unreachable-110.064,110.064,IDLE");
    EXPECT_EQ(
        testing::internal::GetCapturedStderr(), "So many editors run that no message can reach this one.\n");
}

// A script has ended before its answer comes.
TEST_F(MessagesTest, AreAnsweredToScriptsThatHaveEnded)
{
    run("var m = new Linkora(); m.target = 'other-1.0'; m.body = '1';"
        "m.onResult = function (answer) { app.note = answer.body; }; m.send()");
    EXPECT_EQ(KeptEngines::instance().count(), 1u);
    Message question;
    question.fromText(*other.readOne());
    EXPECT_EQ(question.sender, kEditor);
    for (const char* type : { "Result", "Processed" }) {
        Message reply = question;
        std::swap(reply.target, reply.sender);
        reply.type = type;
        reply.body = "late";
        reply.responseRequest.clear();
        InterAppStream::send(kEditor, *reply.toText());
    }
    for (int wait = 0; KeptEngines::instance().count() > 0 && wait < 5000; ++wait, usleep(1000))
        editor.idle();
    EXPECT_EQ(run("app.note"), "late");
}

// One that was started for a message.
TEST_F(MessagesTest, MayLeaveAnEditorAlone)
{
    EXPECT_EQ(ask("6*7"), "Result 42 ");
    EXPECT_FALSE(isLeftAlone());
    VxObjects::LinkoraContext::getDefault()->getThread().setValue(
        "LAUNCHPARAMS", "-specifier lumivorex-110.064 -nostartupscreen");
    EXPECT_TRUE(isLeftAlone());
    run("var m = new Linkora(); m.target = 'other-1.0'; m.body = '1'; m.onResult = function () {}; m.send()");
    EXPECT_FALSE(isLeftAlone()) << "it waits for an answer";
    KeptEngines::instance().clear();
    EXPECT_TRUE(isLeftAlone());
    run("app.activeDocument.artLayers.add()");
    EXPECT_FALSE(isLeftAlone()) << "a document has unsaved changes";
}

class FailingOnce : public VxCore::Localizer
{
public:
    bool getGlossa(VxCore::String& text, const VxCore::String&, const VxCore::String&) override
    {
        if (hasFailed || text.view().find(u"/InstalledScripts=") == std::u16string_view::npos)
            return false;
        hasFailed = true;
        throw VxCore::Error(1200);
    }
    bool hasFailed = false;
};

TEST_F(MessagesTest, AreHeardAfterAFailure)
{
    editor.start(host::Plugin(PluginMain));
    editor.idle();
    FailingOnce localizer;
    VxCore::Localizer::push(&localizer);
    editor.idle();
    EXPECT_TRUE(localizer.hasFailed);
    editor.idle();
    EXPECT_EQ(ask("6*7"), "Result 42 ");
}

}
