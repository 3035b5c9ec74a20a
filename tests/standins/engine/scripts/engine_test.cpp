#include "tests/standins/engine/script_fixture.h"

#include "standins/engine/dialogs.h"
#include "standins/engine/file.h"
#include "standins/engine/script_object.h"

using namespace VxCore;
using testing::ElementsAre;
using VxScript::Engine;

using EngineTest = ScriptTest;

namespace {

// Calls native code of the test whatever a script asks of it.
class Hook : public LiveObject
{
public:
    explicit Hook(std::function<Variant()> action)
        : m_action(std::move(action))
    {
        defineIDForName("call", 1, kMethod);
    }
    int call(uint32_t, const BasicArray&, Variant& result, Error*) override
    {
        result = m_action();
        return kDone;
    }

private:
    std::function<Variant()> m_action;
};

Ref<Hook> makeHook(std::function<Variant()> action)
{
    return Ref<Hook>::adopt(new Hook(std::move(action)));
}

}

TEST_F(EngineTest, GivesTheCompletionValue)
{
    const std::pair<const char*, const char*> cases[] = {
        { "1 + 1", "2" },
        { "var a = 3; a * 2; var b;", "6" },
        { "if (true) 'yes'; else 'no'", "yes" },
        { "", "undefined" },
        { "this === globalThis", "true" },
        { "let q = 0; Promise.resolve(5).then(v => { q = v }); q", "0" },
        { "q", "5" },
    };
    for (auto [script, result] : cases)
        EXPECT_EQ(run(script), result) << script;
}

TEST_F(EngineTest, TellsWhereAndWhyAScriptFailed)
{
    const struct
    {
        const char16_t* script;
        int code;
        const char* message;
        int line;
    } cases[] = {
        { u"var a;\nnosuch();", kUnknownMember, "nosuch is not defined", 1 },
        { u"var a;\n\na();", kUnknownMethod, "a is not a function", 2 },
        { u"var o;\no.x", kNoObject, "o is undefined", 1 },
        { u"f(;", kSyntaxError, "expected expression, got ';'", 0 },
        { u"\n\nthrow new Error('broken')", kFailed, "broken", 2 },
        { u"\nthrow 'text'", kFailed, "text", 1 },
        { u"throw { number: 77, message: 'mine' }", 77, "mine", 0 },
        { u"function Mine() { this.message = 'mine' }\nMine.prototype = new Error;\n\nthrow new Mine",
            kFailed, "mine", 3 },
        { u"\neval('var a; nosuch()')", kUnknownMember, "nosuch is not defined", 1 },
        { u"var a;\n\neval('f(;')", kSyntaxError, "expected expression, got ';'", 2 },
        { u"(async () => {\n await 0;\n throw new Error('late') })()", kFailed, "late", 2 },
    };
    for (const auto& test : cases) {
        Variant result = "kept";
        EXPECT_FALSE(engine->evaluate(test.script, result, -1, 1, nullptr, "/c/a.jsx"));
        ASSERT_TRUE(engine->hasError());
        const Error::Entry& entry = engine->getError().getTop();
        EXPECT_EQ(entry.code, test.code);
        EXPECT_EQ(entry.message.toUtf8(), test.message);
        EXPECT_EQ(entry.line, test.line);
        EXPECT_EQ(entry.source, test.script);
        EXPECT_EQ(entry.fileName, "/c/a.jsx");
        EXPECT_EQ(result, Variant("kept"));
    }
    EXPECT_EQ(run("1"), "1");
    EXPECT_FALSE(engine->hasError());
}

// A large text would be there for one late error, and fill the memory.
TEST_F(EngineTest, ForgetsLargeTextsAfterTheirRun)
{
    const std::string small = "function small() { nosuch(); }";
    run(small.c_str());
    run(("function large() { nosuch(); }" + std::string(5 << 20, ' ')).c_str());
    for (const auto& [call, source] :
        { std::pair<const char*, std::string> { "small()", small }, { "large()", "large()" } }) {
        Variant ignored;
        EXPECT_FALSE(engine->evaluate(call, ignored));
        EXPECT_EQ(engine->getError().getTop().source.toUtf8(), source);
    }
}

TEST_F(EngineTest, SurvivesARunawayScript)
{
    EXPECT_EQ(run("function f() { return f() + 1 } f()"), "1: too much recursion");

    auto hook = makeHook([&] { return String(run("hook.call()")); });
    define("hook", hook);
    EXPECT_THAT(run("hook.call()"), testing::HasSubstr("too much recursion"));
    EXPECT_EQ(run("'fine'"), "fine");
}

TEST_F(EngineTest, RunsScriptsForAnObject)
{
    auto object = Ref<LiveObject>::adopt(new LiveObject("Button"));
    object->put("label", "Save");
    Variant result;
    EXPECT_TRUE(engine->evaluate("var text = this.label; text + '!'", result, -1, 1, object.get()));
    EXPECT_EQ(result, Variant("Save!"));
    EXPECT_EQ(run("typeof text"), "undefined");

    EXPECT_FALSE(engine->evaluate("this.label;\nnosuch", result, -1, 1, object.get()));
    EXPECT_EQ(engine->getError().getTop().line, 1);
    EXPECT_EQ(engine->getError().getTop().source, "this.label;\nnosuch");
}

TEST_F(EngineTest, CallsFunctionsByName)
{
    Variant result;
    Error error;
    run("function sum(a, b) { return a + b } var o = { n: 4, times(k) { return this.n * k } }");
    EXPECT_EQ(engine->callFunction({}, "sum", { 1, 2 }, result, &error), kDone);
    EXPECT_EQ(result, Variant(3));

    ASSERT_TRUE(engine->evaluate("o", result));
    Variant object = result;
    EXPECT_EQ(engine->callFunction(object, "times", { 5 }, result, &error), kDone);
    EXPECT_EQ(result, Variant(20));
    EXPECT_EQ(engine->callFunction(object, "nosuch", {}, result, &error), kUnknownMethod);
    EXPECT_EQ(error.getCode(), kUnknownMethod);
}

TEST_F(EngineTest, RunsAnEngineInsideAnother)
{
    Engine* inner = makeEngine();
    EXPECT_TRUE(engine->setName("main"));
    EXPECT_FALSE(inner->setName("main"));
    EXPECT_TRUE(inner->setName("main1"));
    EXPECT_EQ(Engine::findEngine("main1"), inner);
    EXPECT_THAT(Engine::getAll(), ElementsAre(engine, inner));

    std::vector<Engine*> current;
    define("hook", makeHook([&]() -> Variant {
        current.push_back(Engine::getCurrent());
        String answer = run(*inner, "var x = 'inner'; x");
        current.push_back(Engine::getCurrent());
        return answer;
    }));
    EXPECT_EQ(run("var x = 'outer'; hook.call() + ' ' + x"), "inner outer");
    EXPECT_THAT(current, ElementsAre(engine, engine));
    EXPECT_EQ(Engine::getCurrent(), nullptr);
    inner->destroy();
    EXPECT_THAT(Engine::getAll(), ElementsAre(engine));
}

TEST_F(EngineTest, ContinuesWhatWaitsForPromises)
{
    define("hook",
        makeHook([&] { return String(run("Promise.resolve('inner').then(text => { last = text }); 1")); }));
    EXPECT_EQ(run("var last; var failed = Promise.reject('late'); var answer = hook.call();"
                  "failed.catch(text => { last += text }); answer + last"),
        "1inner")
        << "a script inside another continues its own, and leaves the other's failures to it";
    EXPECT_EQ(run("last"), "innerlate");
}

TEST_F(EngineTest, ContinuesPromisesWhileADialogIsOpen)
{
    define("openDialog", makeHook([&] {
        const DialogModality dialog;
        Dialogs::continuePromises();
        return String(run("(async () => { await 0; said += 'handler ' })(); said"));
    }));
    define("read", makeHook([&] { return String(run("said")); }));
    EXPECT_EQ(run("var said = '';"
                  "(async () => {"
                  "  await 0;"
                  "  (async () => { await 0; said += 'other ' })();"
                  "  openDialog.call();"
                  "  (async () => { await 0; said += 'later ' })();"
                  "  said += read.call() === said ? 'closed ' : 'disturbed ' })()"),
        "[object Promise]");
    EXPECT_EQ(run("said"), "other handler closed later ");
}

TEST_F(EngineTest, TellsOfAsyncHandlersThatFailInADialog)
{
    define("openDialog", makeHook([&] {
        const DialogModality dialog;
        const auto press = [&] { return run("(async () => { await 0; throw new Error('missing') })()"); };
        return String(press() + ", " + press());
    }));
    EXPECT_EQ(run("var failed = Promise.reject('late'); var answer = openDialog.call();"
                  "failed.catch(text => 0); answer"),
        "1: missing, 1: missing");
}

TEST_F(EngineTest, GoesWhenItsScriptHasEnded)
{
    struct : Listener
    {
        bool notify(Broadcaster*, Message& message) override
        {
            codes.push_back(message.code);
            return false;
        }
        std::vector<uint32_t> codes;
    } listener;
    engine->getBroadcaster().addListener(listener);
    define("hook", makeHook([&]() -> Variant {
        engine->destroy();
        return 2;
    }));
    EXPECT_EQ(run("hook.call() + hook.call()"), "4");
    EXPECT_TRUE(Engine::getAll().empty());
    EXPECT_THAT(listener.codes, ElementsAre(VxScript::kEngineEnding, kObjectDeleted));
    engine = nullptr;
}

TEST_F(EngineTest, LeavesNothingBehind)
{
    auto holder = Ref<LiveObject>::adopt(new LiveObject("Button"));
    define("button", holder);
    EXPECT_EQ(run("button.onClick = function () { return 'clicked ' + this.label }; button.label = 'Save'"),
        "Save");
    Variant result;
    EXPECT_EQ(holder->invoke("onClick", {}, result), kDone);
    EXPECT_EQ(result, Variant("clicked Save"));
    Variant handler;
    holder->get("onClick", handler);
    EXPECT_EQ(handler.getCorvaneEngine(), engine);

    engine->destroy();
    engine = nullptr;
    EXPECT_EQ(holder->referenceCount(), 1);
    EXPECT_EQ(handler.getCorvaneEngine(), nullptr);
    EXPECT_EQ(handler.getScriptObject()->apply({}, {}, result), kInvalidObject);

    // The library starts again in the same process.
    VxScript::InitTerm::exit();
    EXPECT_EQ(makeEngine(), nullptr);
    VxScript::InitTerm::init();
    engine = makeEngine();
    define("button", holder);
    EXPECT_EQ(run("typeof button.label + typeof button.onClick"), "undefinedundefined");
}

TEST_F(EngineTest, IncludesOtherScripts)
{
    auto write = [](const char* path, const char* text) {
        File file { FileSpec(path) };
        ASSERT_EQ(file.open("w"), kDone);
        file.write(text);
    };
    FileSpec folder("/c/Temp");
    write("/c/Temp/outer.jsx", "#include 'inner.jsx'\nvar outer = inner + 1;");
    write("/c/Temp/inner.jsx", "const inner = 1;");
    write("/c/Temp/broken.jsx", "var ok;\nnosuch();");

    engine->getService<VxScript::ParserAPI>()->setIncludePath("/c/Windows;/c/Temp");
    EXPECT_EQ(run("  #include \"outer.jsx\"\n/*\n#include \"missing.jsx\"\n*/ outer + inner"), "3");

    EXPECT_THAT(run("1;\n#include 'broken.jsx'\n2"), testing::StartsWith("2: nosuch"));
    const Error::Entry& entry = engine->getError().getTop();
    EXPECT_EQ(entry.fileName, "/c/Temp/broken.jsx");
    EXPECT_EQ(entry.line, 1);
    EXPECT_EQ(entry.source, "var ok;\nnosuch();");

    write("/c/Temp/my file.jsx", "5");
    for (const char* script : { "#include my file.jsx", " #include my file.jsx ; // five",
             "#include my file.jsx // five", "#include 'C:\\Temp\\my file.jsx'" })
        EXPECT_EQ(run(script), "5") << script;
    EXPECT_EQ(run("/* about\n#include files */ 4"), "4");
    // A large script does not drive out what it includes.
    write("/c/Temp/late.jsx", "function late() { nosuch(); }");
    run(("#include 'late.jsx'\n#include 'my file.jsx'\nlate();" + std::string(5 << 20, ' ')).c_str());
    EXPECT_EQ(engine->getError().getTop().fileName, "/c/Temp/late.jsx");
    EXPECT_EQ(run("\uFEFF#include 'my file.jsx'"), "5");
    EXPECT_EQ(run("1;\n#include 'missing.jsx'"), "48: File or folder does not exist: missing.jsx");
    EXPECT_EQ(engine->getError().getTop().line, 1);
    for (const char* script : { "1;\n #inlcude 'outer.jsx'", "1;\n#include <outer.jsx>", "1;\n#" }) {
        EXPECT_EQ(run(script), "25: The only directive is #include \"FILE\"") << script;
        EXPECT_EQ(engine->getError().getTop().line, 1);
    }
    EXPECT_EQ(run("eval(\"#include 'my file.jsx'\")"), "25: A text for eval cannot have an #include");

    write("/c/Temp/again.jsx", "var first;\nfunction f() { let inner; }\n\nlet inner = 2;");
    EXPECT_EQ(run("#include 'again.jsx'"), "25: redeclaration of const inner");
    EXPECT_EQ(engine->getError().getTop().line, 3);
}
