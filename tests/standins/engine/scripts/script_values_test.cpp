#include "tests/standins/engine/script_fixture.h"

#include "standins/engine/file_spec.h"
#include "standins/engine/script_object.h"

using namespace VxCore;
using namespace std::string_view_literals;
using testing::ElementsAre;

using ScriptValuesTest = ScriptTest;

TEST_F(ScriptValuesTest, ReachNativeCode)
{
    const std::pair<const char*, Variant> cases[] = {
        { "undefined", {} },
        { "null", nullptr },
        { "false", false },
        { "-1.5", -1.5 },
        { "'\\u20AC\\0x'", String(u"\u20AC\0x"sv) },
        { "new Number(3)", 3 },
        { "new String('x')", "x" },
        { "new UnitValue('2 cm')", UnitValue(2, kUnitCentimetres) },
    };
    for (const auto& [script, expected] : cases) {
        Variant result = "unset";
        EXPECT_TRUE(engine->evaluate(script, result)) << script;
        EXPECT_EQ(result, expected) << script;
    }
}

TEST_F(ScriptValuesTest, ReachScripts)
{
    const struct
    {
        Variant value;
        const char* script;
        const char* result;
    } cases[] = {
        { {}, "typeof value", "undefined" },
        { nullptr, "value === null", "true" },
        { 0.1, "value + 0.2", "0.30000000000000004" },
        { String(u"\u20AC\0x"sv), "value.length + value[0]", "3\xE2\x82\xAC" },
        { Array { 1, "a", Array { true } }, "Array.isArray(value) && JSON.stringify(value)",
            "[1,\"a\",[true]]" },
        { Array { 1 }, "value.push(2); value.length", "1" },
        { Point { 1, 2 }, "value.join()", "1,2" },
        { Rect { 1, 2, 3, 4 }, "value.join()", "1,2,3,4" },
        { UnitValue(10, kUnitPixels), "value + 5 + ' ' + value.toString() + value.type", "15 10 pxpx" },
        { FileSpec("/c/Temp"), "value.fsName + value.exists", "C:\\Temptrue" },
    };
    for (const auto& test : cases) {
        define("value", test.value);
        EXPECT_EQ(run(test.script), test.result) << test.script;
    }
}

TEST_F(ScriptValuesTest, LeaveObjectsWithTheScript)
{
    Variant result;
    ASSERT_TRUE(engine->evaluate("var list = [1, 'two']; list", result));
    Ref<ScriptObject> list(result.getScriptObject());
    ASSERT_TRUE(list);
    EXPECT_TRUE(list->isArray());
    EXPECT_EQ(list->getClassName(), "Array");
    EXPECT_EQ(list->toString(), "1,two");
    EXPECT_EQ(list->put("2", Array { 3 }), kDone);
    EXPECT_EQ(run("list.length + list[2][0]"), "6");
    EXPECT_EQ(list->get("length", result), kDone);
    EXPECT_EQ(result, Variant(3));
    SimpleArray<String> names;
    EXPECT_EQ(list->getNames(names), kDone);
    EXPECT_THAT(names, ElementsAre(String("0"), String("1"), String("2")));

    engine->evaluate("list", result);
    EXPECT_EQ(result, Variant(list)) << "the same object again";
    define("same", result);
    EXPECT_EQ(run("same === list"), "true");

    ASSERT_TRUE(
        engine->evaluate("(function (a) { if (a > 1) throw Error('big'); return this + a })", result));
    EXPECT_TRUE(result.isFunction());
    Ref<ScriptObject> function(result.getScriptObject());
    Error error;
    EXPECT_EQ(function->apply("n", { 1 }, result, &error), kDone);
    EXPECT_EQ(result, Variant("n1"));
    EXPECT_EQ(function->apply("n", { 2 }, result, &error), kFailed);
    EXPECT_EQ(error.getFullText(), "big");
}

TEST_F(ScriptValuesTest, CrossFromOneEngineToAnother)
{
    VxScript::Engine* other = makeEngine();
    Variant result;
    ASSERT_TRUE(other->evaluate("var count = 0; ({ next() { return ++count }, items: [1] })", result));
    define("counter", result);
    EXPECT_EQ(run("var held = counter; held.next(); held.next() + held.items.length"), "3");
    EXPECT_EQ(run(*other, "count"), "2");
    other->destroy();
    EXPECT_EQ(run("typeof counter"), "undefined");
    EXPECT_EQ(run("held.next()"), "1: can't access dead object");
}

TEST_F(ScriptValuesTest, ConvertUnits)
{
    const std::pair<const char*, const char*> cases[] = {
        { "new UnitValue(1, 'in').as('cm')", "2.54" },
        { "var u = UnitValue('72 pt'); u.convert('in'); u + ' ' + u.value + u.type", "1 1in" },
        { "new UnitValue('10 px').as('cm')", "19: Bad argument: cm" },
        { "new UnitValue('ten')", "19: Bad argument: ten" },
        { "new UnitValue('2 cm') * 2 + new UnitValue(50, '%')", "54" },
    };
    for (auto [script, result] : cases)
        EXPECT_EQ(run(script), result) << script;
}
