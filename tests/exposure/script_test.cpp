/*
 * Runs JavaScript against the exposed objects, with the whole chain from engine to C++ class in
 * place. The fixture starts the libraries, registers Paint and defines the globals; each script's
 * result, or its error code, is then compared as text. The tests cover collections and their
 * elements, new value objects and enumerations, and arrays that are handed over to C++.
 */
#include "exposure/factories.h"
#include "exposure/init_term.h"
#include "standins/engine/engine.h"
#include "standins/engine/init_term.h"
#include "tests/exposure/shapes.h"
#include <gmock/gmock.h>

using namespace Plexa;

namespace {

// An engine whose scripts know "shapes", "Direction" and the class Paint.
class ScriptTest : public testing::Test
{
protected:
    ScriptTest()
    {
        // The libraries start before the engine is made and stop after it is destroyed; the
        // destructor undoes the steps in that order.
        VxCore::InitTerm::init();
        VxScript::InitTerm::init();
        InitTerm::Init(0x7FFFFF00);
        VxCore::LiveObject::addFactory(newProxy<Paint>().get(), kJavaScript);
        m_engine = VxScript::Engine::createEngine(VxScript::Engine::kJavaScript);
        // The third name is that of a standard method, to show that an element does not hide it:
        // String(shapes) still gives "[Shapes]".
        define(u"shapes", newProxy<Shapes>(std::vector { "square", "circle", "toString" }));
        VxCore::Variant directions;
        getEnumTypeObject('e140', directions);
        define(u"Direction", directions);
    }
    ~ScriptTest() override
    {
        m_engine->destroy();
        VxCore::LiveObject::removeFactory("Paint");
        VxScript::InitTerm::exit();
        VxCore::InitTerm::exit();
    }

    void define(const VxCore::String& name, const VxCore::Variant& value)
    {
        m_engine->getService<VxScript::LiveObjectAPI>()->getGlobalObject()->put(name, value);
    }

    VxCore::Variant evaluate(const char* script)
    {
        VxCore::Variant result;
        // Without this, the error of an earlier script would be taken for the result of the next
        // one.
        m_engine->clearError();
        m_engine->evaluate(script, result);
        return result;
    }

    // The result as text, or the code of the error.
    std::string run(const char* script)
    {
        // The script must run before hasError() is asked, since the error belongs to the engine
        // and not to the result.
        VxCore::Variant result = evaluate(script);
        return m_engine->hasError() ? std::to_string(m_engine->getError().getCode())
                                    : result.toString().toUtf8();
    }

private:
    VxScript::Engine* m_engine;
};

TEST_F(ScriptTest, UsesTheObjectsAsItsOwn)
{
    // The scripts share one engine and build on each other: "square" is printed before it is
    // renamed to "box", and the "note" that one script adds is listed first by the last. Error
    // 1242 brings the text of its position and that of the missing value beneath it.
    for (auto [script, result] : std::initializer_list<std::pair<const char*, const char*>> {
             { "shapes.length", "3" },
             { "shapes[1].name", "circle" },
             { "shapes.circle.typename", "Shape" },
             { "shapes.getByName('circle') === shapes[1]", "true" },
             { "String(shapes)", "[Shapes]" },
             { "String(shapes[0])", "[Shape square]" },
             { "shapes.triangle", "1200" },
             { "shapes[0].name = 'box'; shapes.box.name", "box" },
             { "shapes[0].corners = 5", "1282" },
             { "shapes[0].note = 'mine'; shapes[0].note", "mine" },
             { "shapes[0].scale(4, false)", "4" },
             { "try { shapes[0].scale() } catch (e) { e.number + e.message }",
                 "1242Illegal argument - argument 1\n- Required value is missing" },
             { "var names = []; for (var name in shapes[0]) names.push(name); names.join()",
                 "note,typename,name,corners,paint" },
         })
        EXPECT_EQ(run(script), result) << script;
}

TEST_F(ScriptTest, MakesValueObjects)
{
    // Each new Paint has its own properties: 7 in one and the default 50 in the other add up to
    // 57.
    for (auto [script, result] : std::initializer_list<std::pair<const char*, const char*>> {
             { "new Paint().opacity", "50" },
             { "var a = new Paint(), b = new Paint(); a.opacity = 7; b.opacity + a.opacity", "57" },
             { "new Paint().opacity = 101", "1239" },
             { "new Paint().pattern", "1280" },
             { "Direction.VERTICAL == Direction.VERTICAL", "true" },
             { "Direction.VERTICAL == Direction.HORIZONTAL", "false" },
             { "Direction.VERTICAL.typename", "Direction.VERTICAL" },
             { "String(Direction)", "Direction" },
             { "Direction.SIDEWAYS", "1320" },
         })
        EXPECT_EQ(run(script), result) << script;
}

TEST_F(ScriptTest, HandsOverArraysOfAnyDepthButTheEndless)
{
    using VxCore::Array;
    // Nested and empty arrays keep their shape on the way to C++.
    EXPECT_EQ(ArrayArg(evaluate("[1, [2, 'x'], []]")).value(), (Array { 1, Array { 2, "x" }, Array {} }));
    EXPECT_EQ(UnitPointArg(evaluate("[1, '2 cm']")).value().y.unit, VxCore::kUnitCentimetres);
    // An array that contains itself, a length far beyond memory and an element that throws when
    // read must all end in an Error, not in endless recursion or a crash.
    for (const char* script :
        { "var a = []; a[0] = a; a", "({ length: 1e12 })", "({ length: 1, get 0() { throw 1 } })" })
        EXPECT_THROW(ArrayArg { evaluate(script) }, VxCore::Error) << script;
}

}
