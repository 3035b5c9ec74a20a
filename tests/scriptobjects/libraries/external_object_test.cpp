/*
 * Checks, through scripts, how ExternalObject opens a native library, calls its functions and
 * creates the classes it defines. The fixture registers the factory, and the tests pass tables of
 * scripts to expect(), which runs them in order in one engine. Later scripts therefore use
 * variables that earlier ones set, and terminate() has to come after the calls that need a live
 * library.
 */
#include "scriptobjects/libraries/external_object.h"
#include "tests/standins/engine/script_fixture.h"

namespace {

// Beside the tests lies the library "sample.dll".
class ExternalObjectTest : public ScriptTest
{
protected:
    ExternalObjectTest()
    {
        // Registration is a static call and not bound to this fixture's engine, so the destructor
        // takes it back by name.
        VxCore::LiveObject::addFactory(
            VxCore::Ref<VxCore::LiveObject>::adopt(new VxObjects::ExternalObjectFactory).get(),
            VxCore::kJavaScriptNames);
    }
    ~ExternalObjectTest() override { VxCore::LiveObject::removeFactory("ExternalObject"); }

    // Compares only the start of the text, so an expected "24" accepts an error number with or
    // without a message behind it.
    void expect(std::initializer_list<std::pair<const char*, const char*>> cases)
    {
        for (auto [script, result] : cases)
            EXPECT_THAT(run(script), testing::StartsWith(result)) << script;
    }
};

TEST_F(ExternalObjectTest, CallsNativeFunctions)
{
    // The fraction of 3.9 is cut, not rounded: 2 + 3 gives 5.
    expect({
        { "lib = new ExternalObject('lib:sample'); lib.version", "7" },
        { "lib.add(2, 3.9)", "5" },
        { "lib.add(2)", "20" },
        { "lib.types(1, 1, 1, 1, 1, 1)", "3 2 123 3 124 4 " },
        { "lib.types(undefined, undefined, true, 'x', 5, {})", "0 0 123 3 124 4 " },
        { "lib.greet('Zoë')", "Hello, Zoë" },
        { "lib.evaluate('[1, 2].length')", "2" },
        { "lib.evaluate('throw new Error(\"mine\")')", "1: mine" },
        { "lib.unlisted()", "a text of its own kind" },
        { "typeof lib.getpid", "undefined" },
        { "new ExternalObject('lib:sample').countInitializations()", "1" },
        { "lib.missing()", "24" },
        { "lib.CVMallocMem(5)", "24" },
        { "lib.CVClientInterface()", "24" },
        { "ExternalObject.search('lib:sample').name", "sample.dll" },
        { "ExternalObject.search('lib:nowhere')", "undefined" },
        { "new ExternalObject('lib:nowhere')", "8: Cannot be evaluated: lib:nowhere" },
        { "new ExternalObject('sample')", "8" },
        { "lib.terminate(); lib.add(1, 2)", "45" },
    });
}

TEST_F(ExternalObjectTest, LibrariesDefineClasses)
{
    // The failed assignment of 10000000000 leaves the counter at 1, which is why add(40) in the
    // callback makes 41. Opening the library again serves new objects, while lib and c from before
    // terminate() stay at error 45.
    expect({
        { "lib = new ExternalObject('lib:sample'); c = new Counter(5); c.value", "5" },
        { "c.add(2, 3)", "10" },
        { "c.value = 1; String(c)", "counter at 1" },
        { "c.value = 10000000000", "47" },
        { "c.fail()", "41" },
        { "c.callBack('c.add(40); [c.value, new Counter(3).add(1)].join()')", "41,4" },
        { "c.callBack('new Counter(8)').value", "8" },
        { "lib.fetch('new Counter(9)').value", "9" },
        { "[lib.fetch('c') === c, c.value]", "true,41" },
        { "[lib.give('c') === c, lib.give('c') === c, lib.give('c') === c, c.value]", "true,true,true,41" },
        { "lib.terminate(); c.value", "45" },
        { "new Counter()", "2: Counter" },
        { "again = new ExternalObject('lib:sample'); [again.add(1, 2), new Counter(6).value]", "3,6" },
        { "c.value", "45" },
        { "lib.add(1, 2)", "45" },
        { "lib.unlisted()", "45" },
    });
}

}
