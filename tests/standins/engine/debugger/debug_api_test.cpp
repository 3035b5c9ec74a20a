#include "standins/engine/debugger.h"

#include "standins/engine/file_disp.h"
#include "tests/standins/engine/script_fixture.h"

using namespace VxCore;
using testing::ElementsAre;
using VxScript::DebugAPI;
using VxScript::Engine;

namespace {

// Notes where scripts stand still, and does there what the test says.
class Recorder : public VxScript::Debugger
{
public:
    void onBreak(Engine& engine) override
    {
        EXPECT_EQ(Engine::getCurrent(), &engine);
        auto& api = *engine.getService<DebugAPI>();
        auto state = api.executeXML(XML("get-break"));
        ASSERT_TRUE(state);
        places.push_back((state->get("frame/@line") + " " + state->get("error")).trimmed().toUtf8());
        if (atBreak)
            atBreak(api, *state);
        const uint32_t next = commands.empty() ? uint32_t { DebugAPI::Continue } : commands.front();
        if (!commands.empty())
            commands.erase(commands.begin());
        EXPECT_EQ(api.command(next), kDone);
    }
    void onExit(Engine&) override { ++exits; }
    void print(Engine& engine, const String&) override
    {
        EXPECT_EQ(engine.getService<DebugAPI>()->command(DebugAPI::Halt), kDone);
    }

    std::vector<uint32_t> commands;
    std::vector<std::string> places;
    std::function<void(DebugAPI& api, const XML& state)> atBreak;
    int exits = 0;
};

}

class DebugApiTest : public ScriptTest
{
protected:
    DebugApiTest() { engine->setDebugger(&recorder); }
    ~DebugApiTest() override
    {
        engine->destroy();
        engine = nullptr;
    }

    // Where the script of that file stood still.
    std::vector<std::string> breaksOf(const char* script, const char* file = "/c/a.jsx")
    {
        Variant result;
        engine->evaluate(script, result, -1, 1, nullptr, file);
        return std::exchange(recorder.places, {});
    }

    static std::string eval(DebugAPI& api, const char* source)
    {
        XML request("eval");
        request.append(XML("source")).setText(source);
        Error error;
        auto answer = api.executeXML(request, &error);
        return answer ? (answer->get("@type") + " " + answer->get("")).toUtf8()
                      : error.getFullText().toUtf8();
    }

    Recorder recorder;
};

TEST_F(DebugApiTest, StepsThroughScripts)
{
    const char* script =
        "function twice(n) {\n  var m = n * 2;\n  return m;\n}\nvar a = twice(1);\nvar b = twice(2);\na;";
    const struct
    {
        std::vector<uint32_t> commands;
        std::vector<std::string> places;
    } cases[] = {
        { {}, { "5" } },
        { { DebugAPI::StepOver, DebugAPI::StepOver, DebugAPI::StepOver }, { "5", "6", "7" } },
        { { DebugAPI::StepInto, DebugAPI::StepOver, DebugAPI::StepOut, DebugAPI::Continue },
            { "5", "2", "3", "6" } },
        { { DebugAPI::Halt }, { "5" } },
    };
    engine->setDebugLevel(2);
    for (const auto& [commands, places] : cases) {
        recorder.commands = commands;
        EXPECT_EQ(breaksOf(script), places);
    }
    EXPECT_EQ(engine->getError().getCode(), -34) << "halted";
    EXPECT_EQ(recorder.exits, 4);
}

TEST_F(DebugApiTest, HaltsScriptsThatWaitForNativeCode)
{
    run("var log = '', f = () => { log += 'f' }");
    EXPECT_THAT(run("Promise.resolve().then(f); [1].forEach(() => { try { print() } finally { f() } }); f()"),
        testing::StartsWith("-34: "));
    EXPECT_EQ(run("f(); log"), "f") << "the next one runs";
}

TEST_F(DebugApiTest, BreaksAtErrorsThatNobodyCatches)
{
    const char* script = "try { nosuch() } catch (e) {}\nfunction f() {\n  throw new Error('mine');\n}\nf();";
    EXPECT_THAT(breaksOf(script), ElementsAre());
    engine->setDebugLevel(1);
    EXPECT_THAT(breaksOf(script), ElementsAre("3 Error: mine"));
    EXPECT_EQ(engine->getError().getFullText(), "mine");
}

TEST_F(DebugApiTest, FindsFilesByAllTheirNames)
{
    const std::vector<const char*> names { "/home/me/my a.jsx", "/z/home/me/my%20a.jsx",
        "Z:\\home\\me\\my a.jsx" };
    for (const char* name : names) {
        const std::string set =
            std::string("<breakpoints><breakpoint line='2' file='") + name + "'/></breakpoints>";
        engine->getService<DebugAPI>()->executeXML(*XML::parse(set));
        for (const char* file : names)
            EXPECT_THAT(breaksOf("1;\n2;", file), ElementsAre("2")) << name << " in " << file;
    }
}

TEST_F(DebugApiTest, TellsEvaluatedTextsFromTheirFile)
{
    engine->getService<DebugAPI>()->executeXML(
        *XML::parse("<breakpoints><breakpoint file='/c/a.jsx' line='2'/></breakpoints>"));
    std::vector<std::string> sources;
    recorder.atBreak = [&](DebugAPI& api, const XML& state) {
        sources.push_back(state.get("frame/source").toUtf8());
        EXPECT_EQ(api.getScript().text, state.get("frame/source"));
        EXPECT_EQ(api.getScript().id, state.get("frame/@file"));
    };
    const char* script = "eval('1;\\n2;\\ndebugger;');\n2;";
    EXPECT_THAT(breaksOf(script), ElementsAre("3", "2"));
    EXPECT_THAT(sources, ElementsAre("1;\n2;\ndebugger;", script));
}

TEST_F(DebugApiTest, TellsOnceOfAConditionThatFails)
{
    engine->getService<DebugAPI>()->executeXML(
        *XML::parse("<breakpoints><breakpoint file='/c/a.jsx' line='2' condition='nosuch'/></breakpoints>"));
    for (int run = 0; run < 2; ++run)
        EXPECT_THAT(breaksOf("for (var n = 0; n < 5; ++n)\n  String(n);"),
            ElementsAre("2 ReferenceError: nosuch is not defined"));
}

TEST_F(DebugApiTest, ShowsWhatStandsStill)
{
    VxScript::FileDisp files;
    engine->addDispatcher(&files);
    auto& api = *engine->getService<DebugAPI>();
    auto set =
        XML::parse("<breakpoints><breakpoint file='/c/a.jsx' line='3' condition='n > 1'/></breakpoints>");
    EXPECT_EQ(api.executeXML(*set)->toXMLString(),
        "<breakpoints><breakpoint file=\"/c/a.jsx\" line=\"3\" condition=\"n &gt; 1\"/></breakpoints>");

    recorder.atBreak = [&](DebugAPI&, const XML& state) {
        EXPECT_EQ(state.get("frame/@file"), "/c/a.jsx");
        ASSERT_EQ(state.find("stack")->getChildren().size(), 2u);
        // One line each, whatever the arguments.
        EXPECT_THAT(
            state.get("stack/frameinfo").toUtf8(), testing::MatchesRegex("f\\(2, (line ){20}\\.\\.\\.\\)"));
        EXPECT_EQ(api.getStackDepth(), 2);
        EXPECT_EQ(api.executeXML(XML("get-properties"))->toXMLString().toUtf8(),
            "<properties><property name=\"n\" type=\"number\"><![CDATA[2]]></property>"
            "<property name=\"text\" type=\"string\"><![CDATA[<a>\uFFFD]]></property></properties>");
        EXPECT_THAT(eval(api, "new File('/c/a')"), testing::StartsWith("File "));
        EXPECT_EQ(eval(api, "n += 5"), "number 7");
        EXPECT_EQ(eval(api, "nosuch"), "ReferenceError: nosuch is not defined");
        EXPECT_EQ(run("typeof n"), "undefined") << "other scripts run meanwhile";
        EXPECT_EQ(api.setContextLevel(1), kDone);
        EXPECT_EQ(api.getScript().line, 4);
        EXPECT_EQ(eval(api, "typeof n + typeof list"), "string undefinedundefined");
        EXPECT_EQ(api.setContextLevel(2), kOutOfRange);
    };
    const char* script = "function f(n) {\n  var text = '<a>\\x07';\n  return n;\n}\nvar list = [f(1), f(2, "
                         "'line\\n'.repeat(1e6))]; list.join()";
    EXPECT_THAT(breaksOf(script), ElementsAre("3"));
    EXPECT_EQ(run("list.join()"), "1,7");
    EXPECT_EQ(eval(api, "list"), "Array 1,7") << "without a script as well";
    Error error;
    EXPECT_FALSE(api.executeXML(XML("get-break"), &error));
    EXPECT_FALSE(api.executeXML(XML("nosuch"), &error));
}
