#include "plugin/suites/javascript_suite.h"
#include "standins/engine/engine.h"
#include "tests/objectmodel/script_fixture.h"

namespace {

using Plexa::JavaScriptSuite;

// Another plug-in, which has the suite from the editor.
class JavaScriptSuiteTest : public ScriptTest
{
protected:
    template <class Suite> const Suite& suite(int32_t version)
    {
        const void* found = nullptr;
        EXPECT_EQ(getBasicSuite()->acquire(Suite::kName, version, &found), 0);
        return *static_cast<const Suite*>(found);
    }

    std::string evaluate(uint64_t engine, const char16_t* text, int32_t mode = JavaScriptSuite::kNoDebugging)
    {
        char16_t* result = nullptr;
        m_code = suite<JavaScriptSuite>(1).evaluate(engine, text, mode, &result);
        const std::string answer = result ? host::toUtf8(result) : "none";
        std::free(result);
        return answer;
    }

    int32_t m_code = 0;
};

TEST_F(JavaScriptSuiteTest, RunsScriptsInEnginesOfTheirOwn)
{
    const auto& scripts = suite<JavaScriptSuite>(1);
    uint64_t first = 0, second = 0;
    ASSERT_EQ(scripts.createEngine(&first), 0);
    ASSERT_EQ(scripts.createEngine(&second), 0);

    EXPECT_EQ(evaluate(first, u"count = 1 + 1"), "2");
    EXPECT_EQ(evaluate(first, u"count + activeDocument.name"), "2Front");
    EXPECT_EQ(evaluate(second, u"typeof count"), "undefined");
    EXPECT_EQ(evaluate(first, u"count.missing()"),
        "Error 24: count.missing is not a function.\rLine: 1\r->  count.missing()");
    EXPECT_EQ(m_code, 'VxEr');
    EXPECT_EQ(evaluate(first, u"1", 4), "none");
    EXPECT_EQ(m_code, 'VxGr');
    EXPECT_FALSE(scripts.isBusy());

    EXPECT_EQ(scripts.deleteEngine(first), 0);
    EXPECT_EQ(scripts.deleteEngine(first), 0);
    EXPECT_EQ(evaluate(first, u"1"), "none");
    EXPECT_EQ(m_code, 'VxGr');
    // The second is left behind.
}

TEST_F(JavaScriptSuiteTest, TellsTheIncludePath)
{
    const auto& scripts = suite<JavaScriptSuite>(1);
    uint64_t engine = 0;
    scripts.createEngine(&engine);
    scripts.setIncludePath(engine, u"/c/in");
    const struct
    {
        uint32_t capacity;
        int32_t code;
        const char16_t* path;
    } cases[] = { { 0, 'Sbts', u"" }, { 10, 'Sbts', u"" }, { 11, 0, u"/c/in" } };
    for (const auto& [capacity, code, path] : cases) {
        char16_t buffer[11] = {};
        uint32_t size = capacity;
        EXPECT_EQ(scripts.getIncludePath(engine, buffer, &size), code) << capacity;
        EXPECT_EQ(std::u16string(buffer), path);
        EXPECT_EQ(size, 11u);
    }
}

TEST_F(JavaScriptSuiteTest, HasThreeVersions)
{
    uint64_t engine = 0;
    EXPECT_EQ(suite<Plexa::JavaScriptSuite2>(2).createEngineForPlayer(&engine, 0), 'Parm');
    EXPECT_EQ(suite<Plexa::JavaScriptSuite2>(2).createEngineForPlayer(&engine, 5), 0);
    EXPECT_EQ(evaluate(engine, u"'with a player'"), "with a player");
    EXPECT_EQ(suite<Plexa::JavaScriptSuite3>(3).reserved[1](), '!IMP');
    EXPECT_EQ(suite<Plexa::JavaScriptSuite3>(3).deleteEngine(engine), 0);
}

TEST_F(JavaScriptSuiteTest, EnginesGoWhileTheyRun)
{
    const auto& scripts = suite<JavaScriptSuite>(1);
    uint64_t engine = 0;
    scripts.createEngine(&engine);
    editor.log.tell([&](const std::string&) {
        EXPECT_TRUE(scripts.isBusy());
        EXPECT_EQ(scripts.deleteEngine(engine), 0);
    });
    EXPECT_EQ(evaluate(engine, u"activeDocument.artLayers.add(); 'done'"), "done");
    editor.log.tell({});
    EXPECT_EQ(evaluate(engine, u"1"), "none");
}

TEST_F(JavaScriptSuiteTest, AnEngineOfTheEditorGoesWhenItWants)
{
    VxScript::Engine* const own = VxScript::Engine::createEngine(VxScript::Engine::kJavaScript);
    own->setName(u"OrnixEngine");
    uint64_t engine = 0;
    suite<JavaScriptSuite>(1).createEngine(&engine);
    EXPECT_EQ(evaluate(engine, u"1"), "1");
    own->destroy();
    EXPECT_EQ(evaluate(engine, u"1"), "none");
    EXPECT_EQ(suite<JavaScriptSuite>(1).deleteEngine(engine), 0);
}

TEST_F(JavaScriptSuiteTest, MakesNoEnginesAfterTheEnd)
{
    const auto& scripts = suite<JavaScriptSuite>(1);
    const auto& players = suite<Plexa::JavaScriptSuite2>(2);
    uint64_t engine = 0;
    scripts.createEngine(&engine);
    editor.stopPlugin();
    // The caller has the functions still.
    uint32_t size = 0;
    char16_t* result = nullptr;
    EXPECT_EQ(scripts.evaluate(engine, u"1", JavaScriptSuite::kNoDebugging, &result), 'VxGr');
    EXPECT_EQ(scripts.getIncludePath(engine, nullptr, &size), 'VxBR');
    EXPECT_EQ(scripts.deleteEngine(engine), 0);
    EXPECT_EQ(scripts.createEngine(&engine), 'VxCJ');
    EXPECT_EQ(engine, 0u);
    EXPECT_EQ(players.createEngineForPlayer(&engine, 5), 'VxCJ');
}

}
