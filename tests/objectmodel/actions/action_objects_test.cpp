#include "exposure/live_ref.h"
#include "objectmodel/actions/action_descriptor.h"
#include "tests/objectmodel/script_fixture.h"

using ActionObjects = ScriptTest;

// Every kind of value goes in and comes out again, in descriptors by key and in lists by index.
TEST_F(ActionObjects, KeepValuesOfEveryKind)
{
    // One row serves both containers. The pieces are pasted into a script in which v is the
    // container and at is the key or the index.
    const struct
    {
        // Name of the method that stores the value, called on both containers.
        const char* put;
        // Script text of what follows the key. A list takes the same text as its whole argument
        // list, as in putInteger(at, 2.9) against putInteger(2.9).
        const char* arguments;
        // Member of DescValueType that getType must report before the value is read at all.
        const char* type;
        // Expression appended to "v.", so a later use of the container inside it has to name v
        // again.
        const char* read;
        // Text of the value after String(). It need not equal what was put: 2.9 stored as an
        // integer comes back as 2.
        const char* expected;
    } cases[] = {
        { "putBoolean", "true", "BOOLEANTYPE", "getBoolean(at)", "true" },
        { "putInteger", "2.9", "INTEGERTYPE", "getInteger(at)", "2" },
        { "putLargeInteger", "9007199254740992", "LARGEINTEGERTYPE", "getLargeInteger(at)",
            "9007199254740992" },
        { "putDouble", "0.25", "DOUBLETYPE", "getDouble(at)", "0.25" },
        { "putString", "12", "STRINGTYPE", "getString(at) + '!'", "12!" },
        { "putClass", "charIDToTypeID('Lyr ')", "CLASSTYPE", "getClass(at) == charIDToTypeID('Lyr ')",
            "true" },
        { "putUnitDouble", "charIDToTypeID('#Prc'), 50", "UNITDOUBLE",
            "getUnitDoubleValue(at) + typeIDToCharID(v.getUnitDoubleType(at))", "50#Prc" },
        { "putEnumerated", "charIDToTypeID('BlnM'), charIDToTypeID('Nrml')", "ENUMERATEDTYPE",
            "getEnumerationType(at) + v.getEnumerationValue(at) == charIDToTypeID('BlnM') + "
            "charIDToTypeID('Nrml')",
            "true" },
        { "putPath", "File('/c/none.jsx')", "ALIASTYPE", "getPath(at).name", "none.jsx" },
        { "putData", "'\\x00\\xFF'", "RAWTYPE", "getData(at).charCodeAt(1)", "255" },
        { "putList", "new ActionList()", "LISTTYPE", "getList(at).count", "0" },
        { "putObject", "charIDToTypeID('Lyr '), new ActionDescriptor()", "OBJECTTYPE",
            "getObjectValue(at).count + typeIDToCharID(v.getObjectType(at))", "0Lyr " },
        { "putReference", "reference", "REFERENCETYPE", "getReference(at).getForm()",
            "ReferenceFormType.CLASSTYPE" },
    };
    for (const auto& [put, arguments, type, read, expected] : cases) {
        // The reference needs one entry, since getForm() on an empty one is an error. With
        // putClass its form is CLASSTYPE, which the last row expects.
        const std::string reference = "var reference = new ActionReference(); reference.putClass(1);";
        // The parenthesis closes the put call opened further down. A wrong type yields a "wrong
        // type" text instead of the value, so the failure shows which type was found.
        const std::string rest = std::string(arguments) + "); v.getType(at) == DescValueType." + type
            + " ? String(v." + read + ") : 'wrong type ' + v.getType(at)";
        EXPECT_EQ(
            run(reference + "var at = 1000, v = new ActionDescriptor(); v." + put + "(at, " + rest), expected)
            << put;
        // The list is new, so its first value lands at index 0, and no key goes into the call.
        EXPECT_EQ(run(reference + "var at = 0, v = new ActionList(); v." + put + "(" + rest), expected)
            << put;
    }
}

TEST_F(ActionObjects, DescriptorsAreOrderedAndCompareByContent)
{
    // Keys keep the order of their first insertion: 7 and 5 go in, and putting 7 again replaces 1
    // by 3 without moving it, so getKey(0) is 7 and the count stays 2. An empty stream adds
    // nothing and removes nothing, which is why both are still equal after it. Erasing 5 from the
    // second leaves it one entry and makes them differ.
    EXPECT_EQ(run(R"(
        var first = new ActionDescriptor(), second = new ActionDescriptor();
        var empty = [first.count, first.hasKey(1), first.toStream() === ''];
        first.putInteger(7, 1); first.putInteger(5, 2); first.putInteger(7, 3);
        second.fromStream(first.toStream());
        second.fromStream('');
        var same = first.isEqual(second);
        second.erase(5);
        [empty, first.count, first.getKey(0), first.getKey(1), same, first.isEqual(second), second.count].join();
    )"),
        "0,false,true,2,7,5,true,false,1");
    // Two empty descriptors are equal, and an empty one differs from a full one whichever side is
    // asked.
    EXPECT_EQ(run("var empty = new ActionDescriptor(), full = new ActionDescriptor(); full.putInteger(1, 1);"
                  "[empty.isEqual(new ActionDescriptor()), empty.isEqual(full), full.isEqual(empty)].join()"),
        "true,false,false");
}

TEST_F(ActionObjects, ReferencesNameAnObjectAndWhatHoldsIt)
{
    // The reference starts at the entry put first, and getContainer() steps to the next one put.
    // The assignments inside the array move r along, so their order matters. The sixth entry adds
    // its two IDs, 60 + 61 = 121, and r stays on it for the last two values.
    EXPECT_EQ(run(R"(
        var r = new ActionReference(), forms = [];
        r.putProperty(1, 10); r.putIndex(2, 20); r.putIdentifier(3, 30); r.putOffset(4, -40); r.putName(5, 'fifty');
        r.putEnumerated(6, 60, 61);
        var values = [r.getProperty(), (r = r.getContainer()).getIndex(), (r = r.getContainer()).getIdentifier(),
            (r = r.getContainer()).getOffset(), (r = r.getContainer()).getName(),
            (r = r.getContainer()).getEnumeratedType() + r.getEnumeratedValue()];
        [values, r.getForm(), r.getDesiredClass()].join();
    )"),
        "10,20,30,-40,fifty,121,ReferenceFormType.ENUMERATED,6");
}

TEST_F(ActionObjects, RefuseWrongArguments)
{
    // The argument position in the text counts from 1. In putInteger('x') the first argument is
    // refused although the second is missing too.
    const std::pair<const char*, const char*> cases[] = {
        { "new ActionDescriptor().getInteger(5)", "8800: " },
        { "new ActionDescriptor().getString(5)", "8500: " },
        { "new ActionDescriptor().putInteger(5)",
            "1243: Illegal argument - argument 2\n- Required value is missing" },
        { "new ActionDescriptor().putInteger('x')",
            "1242: Illegal argument - argument 1\n- Numeric value expected" },
        { "new ActionDescriptor().putObject(5, 5, null)", "1220: " },
        { "new ActionDescriptor().putObject(5, 5, new ActionList())", "1244: " },
        { "new ActionList().getInteger(0)", "8800: " },
        { "new ActionReference().getForm()", "8800: " },
        { "new ActionDescriptor().count = 1", "1282: " },
    };
    for (const auto& [script, error] : cases)
        EXPECT_THAT(errorOf(script), testing::StartsWith(error)) << script;
}

TEST_F(ActionObjects, TakeOverOnlyDescriptorsThatNobodyOwns)
{
    auto& descriptors = host::handles().descriptors;
    const auto handle = descriptors.add({ { 'Nm  ', u"left for the script" } });
    // Scripts know a handle as a plain number, so the pointer is written out in decimal.
    const auto number = std::to_string(reinterpret_cast<std::intptr_t>(handle));

    // The first fromID takes the descriptor over. The second object is refused with 1220, and the
    // first still reads its content afterwards.
    EXPECT_EQ(run("var d = new ActionDescriptor(); d.fromID(" + number
                  + "); var other = new ActionDescriptor(); var error; try { other.fromID(" + number
                  + ") } catch (e) { error = e.number } d.getString(charIDToTypeID('Nm  ')) + error"),
        "left for the script1220");
    // Zero, a number that was never handed out and a negative one are refused alike.
    for (const char* unknown : { "0", "12345", "-1" })
        EXPECT_THAT(errorOf(std::string("new ActionDescriptor().fromID(") + unknown + ")"),
            testing::StartsWith("1220: "));
}

TEST_F(ActionObjects, CloneAndTakeOverTheirContent)
{
    auto source = newProxy<CLxActionDescriptor>();
    VxCore::LiveObject* copy = nullptr;
    EXPECT_NE(source->clone(copy), VxCore::kDone) << "an empty one has nothing to copy";

    source->getHostDescriptor().putInteger('Cnt ', 3);
    ASSERT_EQ(source->clone(copy), VxCore::kDone);
    auto target = newProxy<CLxActionDescriptor>();
    // Putting to member 0 with an object gives the target that object's content as a whole.
    constexpr uint32_t kObjectValue = 0;
    ASSERT_EQ(target->put(kObjectValue, copy, nullptr), VxCore::kDone);
    // The clone came with a reference that belongs to the caller. It is given back once the target
    // has taken the content.
    copy->release();
    // The source changes after the copying, so the 3 read from the target proves that neither the
    // clone nor the target shares its entries.
    source->getHostDescriptor().putInteger('Cnt ', 4);
    EXPECT_EQ(target->getHostDescriptor().getInteger('Cnt '), 3);
}
