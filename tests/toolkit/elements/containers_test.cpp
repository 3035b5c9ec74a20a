/*
 * Checks how a container takes in, names, lists and lets go of its children, mostly by running
 * scripts against the fixture's root and comparing the text they answer. Some tests call
 * makeWidgets partway, because the same steps must hold with and without widgets; the back end's
 * log then tells which widgets are gone. Script variables and children last from one run to the
 * next within a test, so later scripts build on earlier ones or empty root first. The focus test
 * also calls the elements directly.
 */
#include "tests/toolkit/toolkit_test.h"
#include "toolkit/elements/element_focus.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Containers : public ToolkitTest
{
};

TEST_F(Containers, AddWhatTheTypeSays)
{
    // The bounds are joined as four numbers, so ten entries give thirteen fields.
    EXPECT_EQ(run("var s = root.add('sample', [10, 20, 110, 40], 'Hello', { name: 'greeting' });"
                  "[s.text, s.level, s.shout('!'), s.enabled, s.bounds, s.type, root.greeting === s,"
                  " s.parent === root, root.children.length, root.children.greeting === s].join()"),
        "Hello,3,HELLO!,true,10,20,110,40,sample,true,true,1,true");
}

TEST_F(Containers, SayWhatIsWrong)
{
    // All cases share one root, and what a script added before its error stays there. For the two
    // huge arrays the message names the length, not an entry.
    for (auto [script, error] : std::initializer_list<std::pair<const char*, const char*>> {
             { "root.add()", "503: UI element type is required" },
             { "root.add('gadget')", "502: UI element type 'gadget' is unknown or invalid in this context" },
             { "root.add('sample', 7)", "47: 7 has the wrong type" },
             { "root.remove()", "20: Missing argument" },
             { "root.remove(5)", "41: 5 is out of range" },
             { "root.remove(root)", "19: Bad argument: [object Group]" },
             { "root.add('group').remove('parent')", "19: Bad argument: parent" },
             { "root.remove('nobody')", "19: Bad argument: nobody" },
             { "root.add('group { text }')",
                 "19: Bad argument: Invalid resource format. Error in line 1, "
                 "at character offset 7, in '{ text }'" },
             { "root.add('group { x: Gadget { } }')",
                 "'\n- UI element type 'Gadget' is unknown or invalid in this context" },
             { "var s = root.add('sample'); s.type = 'other'; s.type = 'group'",
                 "1: Failed: Can not redefine an element's type" },
             { "root.add('sample').indent = 1.5", "41: 1.5 is out of range" },
             { "root.add('sample').indent = 'wide'", "41: wide is out of range" },
             { "root.children = 1", "46: children is read-only" },
             { "root.layoutDirection = 7", "19: Bad argument: 7" },
             { "root.alignment = [1]", "19: Bad argument: 1" },
             { "root.alignment = new Array(4294967295)", "41: 4294967295 is out of range" },
             { "root.margins = new Array(1000001)", "41: 1000001 is out of range" },
             { "var g = root; for (var i = 0; i < 5000; i++) g = g.add('group')",
                 "1: Failed: nested too deeply" },
         })
        EXPECT_THAT(run(script), HasSubstr(error)) << script;
    // Left over are the group of the remove('parent') case, the sample whose type was changed, the
    // two samples with a bad indent, and the outermost of the nested groups. The adds that failed
    // themselves leave nothing.
    EXPECT_EQ(run("root.children.length"), "5");
}

TEST_F(Containers, FindTheNextChildOfAKind)
{
    run("root.add('sample'); root.add('group'); root.add('sample'); root.add('group')");
    // The index goes both ways: the search starts at it, and a hit moves it to the child found,
    // here from 0 past the sample to 1.
    std::size_t index = 0;
    EXPECT_EQ(root->findChild(Vantix::ElementBase::kContainerID, index), &childAt(1));
    EXPECT_EQ(index, 1u);
    index = 2;
    EXPECT_EQ(root->findChild(Vantix::ElementBase::kContainerID, index), &childAt(3));
    // Equal to the number of children, so nothing is left to search; the index then stays as it
    // was.
    index = 4;
    EXPECT_EQ(root->findChild(Vantix::ElementBase::kContainerID, index), nullptr);
    EXPECT_EQ(index, 4u);
}

// Whatever it holds, itself too.
TEST_F(Containers, KeepNothingOfAChildThatIsRemoved)
{
    // Wraps the value in another object, so that the child is held by way of something it holds
    // itself.
    const auto holding = [](const Vantix::Variant& value) {
        const auto object = Vantix::newObject<Vantix::LiveObject>();
        object->createProperty("it", value, VxCore::kJavaScriptNames | VxCore::kReadWriteProperty);
        return object;
    };
    // Each entry closes a circle of references: the child as its own layout, the child inside its
    // creation properties, and the same after those were applied. Removal has to break the circle,
    // or the child would outlive it.
    for (auto hold : std::initializer_list<std::function<void(Vantix::ElementBase&)>> {
             [](auto& child) { child.writeProperty(Vantix::kVnProperty_Layout, &child); },
             [&](auto& child) { child.writeProperty(Vantix::kVnProperty_CreationProps, holding(&child)); },
             [&](auto& child) {
                 child.writeProperty(Vantix::kVnProperty_CreationProps, holding(&child));
                 child.applyCreationProperties();
             },
         }) {
        // The guard watches the child without keeping it alive. The result of the call is not
        // stored, so the test itself holds no reference that would spoil the check.
        const Zalmo::AliveGuard<Vantix::ElementBase> child(
            Vantix::elementOf(root->callMethod(Vantix::kVnProperty_Add, { "group" })));
        hold(*child.get());
        root->removeChild(*child.get());
        EXPECT_FALSE(child);
    }
}

TEST_F(Containers, AreMadeFromText)
{
    // The key before a child and the name in its properties both lead to it, so group.ok and
    // group.fine are the same element. Only ok and more count as children; orientation and
    // properties do not.
    run("var group = root.add(\"group { orientation: 'column', properties: { name: 'all' },"
        "  ok: Sample { text: 'OK', level: 1, properties: { name: 'fine' } },"
        "  more: Group { first: Sample { text: 'a' }, Sample2: Sample { text: 'b' } } }\")");
    EXPECT_EQ(
        run("[root.all === group, group.ok.text, group.ok === group.fine, group.more.children[1].text,"
            " group.more.first.parent === group.more, group.children.length, group.orientation].join()"),
        "true,OK,true,b,true,2,column");
}

TEST_F(Containers, ForgetWhatIsRemoved)
{
    // Two children share the name "ok", and the third is called "text", like a property that
    // elements have.
    run("var a = root.add('sample', undefined, 'a', { name: 'ok' });"
        "var b = root.add('sample', undefined, 'b', { name: 'ok' });"
        "var c = root.add('sample', undefined, 'c', { name: 'text' });"
        "var before = root.children;");
    makeWidgets();
    // The second one has taken the name over.
    EXPECT_THAT(logOf("root.remove(a); root.ok === b"), ElementsAre("ok: gone"));
    // Removing a by reference must not take away the name, which belongs to b by now.
    EXPECT_EQ(result, "true");
    // The array read before the removals has shrunk from three entries to c alone. The missing
    // root.ok joins as an empty field, hence the leading comma.
    EXPECT_EQ(run("root.remove('ok'); [root.ok, before.length, before[0].text, root.text === c].join()"),
        ",1,c,true");
    // The variable still refers to the script object, but reading from it is an error.
    EXPECT_THAT(run("a.text"), HasSubstr("no longer valid"));
}

// What a script has read stays as it was, but for those that are gone.
TEST_F(Containers, GiveTheirChildrenAsTheyWere)
{
    // fill empties root, adds a, b and c again and returns the array of children, so every case
    // starts alike. texts writes "-" for an entry that is null.
    run("var names = ['a', 'b', 'c'];"
        "function texts(all) { var t = ''; for (var i = 0; i < all.length; i++)"
        "  t += all[i] ? all[i].text : '-'; return t; }"
        "function fill() { while (root.children.length) root.remove(0);"
        "  names.forEach(function (name) { root.add('sample', undefined, name); });"
        "  return root.children; }");
    // In the third case root goes from abc to bc, bcd and cd, while the kept array loses a and b
    // but never gains d. In the last two, what the script writes into its array leaves root alone.
    for (auto [script, answer] : std::initializer_list<std::pair<const char*, const char*>> {
             { "root.add('sample', undefined, 'd')", "abc abcd" },
             { "root.remove(1)", "ac ac" },
             { "root.remove(0); root.add('sample', undefined, 'd'); root.remove(0)", "c cd" },
             { "kept[1] = null; root.add('sample', undefined, 'd'); root.remove(0)", "-c bcd" },
             { "kept.length = 1", "a abc" },
         })
        EXPECT_EQ(
            run((std::string("var kept = fill(); ") + script + "; texts(kept) + ' ' + texts(root.children)")
                    .c_str()),
            answer)
            << script;
}

TEST_F(Containers, LeaveNothingOfAChildThatFails)
{
    // With widgets made first, the failing child gets one too. Taking the log drops the entries so
    // far.
    makeWidgets();
    backEnd.takeLog();
    EXPECT_EQ(run("root.add('sample', 'nowhere', '', { name: 'lost' })"),
        "25: Syntax error: nowhere\n"
        "- This stands in the place of the bounds; undefined leaves them out");
    EXPECT_EQ(run("root.lost + ',' + root.children.length"), "undefined,0");
    // The child had come far enough to have a widget, which must go along with it.
    EXPECT_THAT(backEnd.takeLog(), testing::Contains("lost: gone"));
}

// A child that was disabled or hidden before its container stays so, whatever happens to the container
// meanwhile.
TEST_F(Containers, BringBackTheStatesOfTheirChildren)
{
    // Each run rebuilds a, b and c with b switched off. change then swaps a for d while the
    // container is off, so the answer covers a child that was off before, one that was on, and one
    // that came meanwhile.
    const auto test = [this](const char* script) {
        run("while (root.children.length) root.remove(0);"
            "var names = ['a', 'b', 'c'];"
            "for (var i = 0; i < 3; i++) root.add('sample', undefined, names[i]);"
            "root.children[1].enabled = root.children[1].visible = false;"
            "function change() { root.remove(0); root.add('sample', undefined, 'd'); }"
            "function states(name) { var all = [];"
            "  for (var i = 0; i < root.children.length; i++)"
            "    all.push(root.children[i].text + root.children[i][name]);"
            "  return all.join(); }");
        // b stays off by its own setting, c comes back, and d is on although it was added to a
        // container that was off.
        EXPECT_EQ(run(script), "bfalse,ctrue,dtrue") << script;
    };
    test("root.enabled = false; change(); root.enabled = true; states('enabled')");
    // The second show finds the container visible already and must not bring b back.
    test("root.hide(); change(); root.show(); root.show(); states('visible')");
    // The first two runs had no widgets; the next two repeat the check with them.
    makeWidgets();
    test("root.enabled = false; change(); root.enabled = true; states('enabled')");
    test("root.visible = false; change(); root.visible = true; states('visible')");
}

// What a script wants of a child meanwhile comes with the container.
TEST_F(Containers, BringBackWhatWasWrittenMeanwhile)
{
    // Sets all three children afresh, so it can run repeatedly on the same elements. While root is
    // off, change writes to the children and inner itself goes off and on; neither may lose what
    // was written.
    run("var inner = root.add('group'), a = inner.add('sample'), b = inner.add('sample'), c = "
        "inner.add('sample');"
        "function test(name, change) { a[name] = b[name] = true; c[name] = false;"
        "  root[name] = false; change(); inner[name] = false; inner[name] = true; root[name] = true;"
        "  return [inner[name], a[name], b[name], c[name]].join(); }");
    // The first round runs without widgets, the second with those made at the end of the first.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(run("test('enabled', function () { b.enabled = false; c.enabled = true; })"),
            "true,true,false,true");
        EXPECT_EQ(run("test('visible', function () { b.visible = false; c.visible = true; })"),
            "true,true,false,true");
        EXPECT_EQ(run("test('visible', function () { b.hide(); c.show(); })"), "true,true,false,true");
        makeWidgets();
    }
}

// In the order of the children, into groups and out of them, and from the last to the first.
TEST_F(Containers, MoveTheFocus)
{
    using enum Vantix::ElementBase::Direction;
    // Only a, b and c can take the focus: the second group is empty and d is disabled.
    run("var a = root.add('sample', undefined, 'a'), g = root.add('group');"
        "var b = g.add('sample', undefined, 'b'), c = g.add('sample', undefined, 'c');"
        "root.add('group');"
        "var d = root.add('sample', undefined, 'd'); d.enabled = false;");
    root->setFocusCycle();
    makeWidgets();

    const auto walk = [&](Vantix::ElementBase::Direction direction) {
        std::string order;
        Vantix::ElementBase* from = nullptr;
        for (int i = 0; i < 5; ++i) {
            // The first step asks root, with no element to start from. Later ones ask the parent
            // of the current element, so going on from c has to lead out of its group.
            Vantix::ElementBase& container = from ? *from->getParent() : *root;
            EXPECT_TRUE(container.advanceFocus(from, direction, true));
            // advanceFocus only says whether it succeeded; the element it chose is found by its
            // active property.
            from = root->findElementByProperty(Vantix::kVnProperty_Active, true);
            order += from->readProperty(Vantix::kVnProperty_Text).toString().toUtf8();
            // Otherwise the next search could find this element again instead of the new one.
            from->writeProperty(Vantix::kVnProperty_Active, false);
        }
        return order;
    };
    // Five steps over three elements show the wrap: after c the walk passes the empty group and d
    // and returns to a.
    EXPECT_EQ(walk(Forward), "abcab");
    EXPECT_EQ(walk(Backward), "cbacb");

    // The first clearing finds c and returns true, the second has nothing to do and returns false.
    // Being focusable does not depend on being active, so the next check still holds.
    run("c.active = true");
    EXPECT_TRUE(Vantix::clearActiveDescendant(*root));
    EXPECT_EQ(run("c.active"), "false");
    EXPECT_FALSE(Vantix::clearActiveDescendant(*root));
    EXPECT_TRUE(Vantix::hasFocusableDescendant(*root));
    run("a.enabled = b.enabled = c.enabled = false");
    EXPECT_FALSE(Vantix::hasFocusableDescendant(*root));
}

}
