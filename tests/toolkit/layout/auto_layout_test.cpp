/*
 * Checks the layout of groups by running scripts and comparing the children's bounds and the
 * group's preferred size, written as one line of text. A layout measures the children, lines them
 * up in runs along the axes and then applies the results to the elements; tests below go through
 * nested groups, a change of size, old dialogs and errors. Others replace single steps in derived
 * managers, or leave the whole layout to a script object. Bounds are left, top, right, bottom, and
 * elements keep theirs from one layout to the next.
 */
#include "tests/toolkit/toolkit_test.h"
#include "toolkit/elements/vantix_base.h"
#include "toolkit/layout/layout_manager_base.h"
#include "toolkit/properties/childname_properties.h"
#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/container_properties.h"
#include "toolkit/properties/geometry_properties.h"
#include "toolkit/script_values.h"

using testing::HasSubstr;
using testing::StartsWith;

namespace {

// Takes its size from the layout.
class FramedElement : public Vantix::TElement<FramedElement>
{
public:
    static const Vantix::ElementClass kClass;
    using TElement::TElement;
};
// constinit has the table built at compile time, so it is ready whenever code asks for it. The
// type framed is the one KeepsOldDialogsAsTheyWere creates, after adding this class to the back
// end.
constinit const Vantix::ElementClass FramedElement::kClass {
    .name = "Window",
    .types = { { "framed", "" } },
    .attributes = Vantix::kIsWindow | Vantix::kIsContainer,
    .components = { Vantix::own<Vantix::ChildnameProperties>, Vantix::shared<Vantix::ComponentProperties>,
        Vantix::shared<Vantix::ContainerProperties>, Vantix::shared<Vantix::GeometryProperties> },
};

class AutoLayout : public ToolkitTest
{
protected:
    AutoLayout()
    {
        makeWidgets();
        // make empties the container, adds a child for each argument from the third on, and sets
        // the group's own members last. A child's type is deleted once it is used, so that the
        // loop does not assign it as a member. layOut makes a new group in the root for each call,
        // so its cases do not disturb one another.
        run("function make(container, members) {"
            "  while (container.children.length) container.remove(0);"
            "  for (var i = 2; i < arguments.length; i++) {"
            "    var given = arguments[i], child = container.add(given.type || 'sample');"
            "    delete given.type;"
            "    for (var name in given) child[name] = given[name];"
            "  }"
            "  var group = container;"
            "  for (var name in members) group[name] = members[name];"
            "  return group;"
            "}"
            "function places(group) {"
            "  var all = [];"
            "  for (var i = 0; i < group.children.length; i++) all.push(group.children[i].bounds);"
            "  return all.join(' ') + ' in ' + group.preferredSize;"
            "}"
            // Children are given by their members; 80 by 20 is their size.
            "function layOut(members) {"
            "  var given = [root.add('group')].concat(Array.prototype.slice.call(arguments));"
            "  var group = make.apply(null, given);"
            "  group.layout.layout();"
            "  return places(group);"
            "}");
    }
};

// Sizes follow from the sums. In the second case margins of 1, 2, 3 and 4 around a column give a
// width of 1 + 80 + 3 = 84 and a height of 2 + 20 + 5 + 40 + 4 = 71. With 300 for three children
// and two gaps of 10, the filling one in the middle gets 300 - 160 - 20 = 120.
TEST_F(AutoLayout, PlacesChildren)
{
    // Too little room is shared as well: 170 needed in 100 takes 35 from each child, so the first
    // becomes 45 wide, but the second stops at its minimum of 60 and reaches past the edge to 115.
    // A centered child would start at 60 in a width of 200, but is moved on to 90 by its
    // neighbour. An empty answer matches any text, so the case with 2147483647 just has to come
    // back.
    for (auto [script, answer] : std::initializer_list<std::pair<const char*, const char*>> {
             { "layOut({}, {}, { preferredSize: [40, 40] })", "0,10,80,30 90,0,130,40 in 130,40" },
             { "layOut({ orientation: 'column', margins: [1, 2, 3, 4], spacing: 5, alignChildren: 'right' },"
               " {}, { preferredSize: [40, 40] })",
                 "1,2,81,22 41,27,81,67 in 84,71" },
             // Held back by its maximum.
             { "layOut({ orientation: 'column', alignChildren: 'fill' }, {}, { maximumSize: [60, 99] })",
                 "0,0,80,20 10,30,70,50 in 80,50" },
             { "layOut({ orientation: 'column', alignChildren: 'left' }, {}, { indent: 15 })",
                 "0,0,80,20 15,30,95,50 in 95,50" },
             { "layOut({ orientation: 'stack' }, { alignment: 'bottom' },"
               " { preferredSize: [40, 40], alignment: 'left' })",
                 "0,20,80,40 0,0,40,40 in 80,40" },
             // Neither a row nor a column.
             { "layOut({ orientation: 'circle' }, {}, { preferredSize: [40, 20] })",
                 "0,0,80,20 20,0,60,20 in 80,20" },
             { "layOut({ size: [300, 50], margins: 10 }, { alignment: ['left', 'top'] },"
               " { alignment: ['center', 'top'] }, { alignment: ['right', 'bottom'] })",
                 "10,10,90,30 110,10,190,30 210,20,290,40 in 300,50" },
             // It takes no place between its neighbours.
             { "layOut({ size: [200, 20] }, { alignment: ['left', 'top'] },"
               " { alignment: ['center', 'top'] }, { alignment: ['right', 'top'] })",
                 "0,0,80,20 90,0,170,20 180,0,260,20 in 200,20" },
             // Against the order: stays with the one before.
             { "layOut({ size: [300, 20] }, { alignment: ['right', 'top'] }, { alignment: ['left', 'top'] })",
                 "130,0,210,20 220,0,300,20 in 300,20" },
             { "layOut({ size: [300, 20], layoutDirection: 'rtl' }, { alignment: ['right', 'top'] },"
               " { alignment: ['left', 'top'] })",
                 "220,0,300,20 0,0,80,20 in 300,20" },
             // Only what can be stretched shares the surplus, and only what asks for it.
             { "layOut({ size: [300, 20], alignChildren: ['fill', 'top'] },"
               " { minimumSize: [80, 20], maximumSize: [80, 20] }, {})",
                 "0,0,80,20 90,0,300,20 in 300,20" },
             { "layOut({ size: [300, 20] }, {}, { alignment: ['fill', 'top'] }, {})",
                 "0,0,80,20 90,0,210,20 220,0,300,20 in 300,20" },
             { "layOut({ size: [80, 100], orientation: 'column' }, { alignment: ['fill', 'fill'] },"
               " { alignment: ['right', 'bottom'] })",
                 "0,0,80,70 0,80,80,100 in 80,100" },
             { "layOut({ size: [100, 20], alignChildren: ['fill', 'top'] }, {}, { minimumSize: [60, 5] })",
                 "0,0,45,20 55,0,115,20 in 100,20" },
             { "layOut({ spacing: 2147483647, margins: 2147483647 }, {}, {})", "" },
             { "layOut({ alignChildren: 'middle' }, {}, { alignment: 'before' })",
                 "0,0,80,20 90,0,170,20 in 170,20" },
             { "layOut({})", " in 80,20" },
         })
        EXPECT_THAT(run(script), StartsWith(answer)) << script;
}

// Groups are laid out first, and again when they have to fill more.
TEST_F(AutoLayout, GoesThroughAllGroups)
{
    // inner needs a width of 80 by itself, but the sample beside it makes the column 200 wide.
    // Filling that, inner is laid out again: one grows to 200, and two moves to the right, to 200
    // - 80 = 120.
    run("var inner = root.add(\"group { orientation: 'column', alignChildren: 'fill',"
        "  one: Sample { }, row: Group { alignment: 'fill', two: Sample { alignment: ['right', 'top'] } } "
        "}\");"
        "root.add('sample').preferredSize = [200, 20];"
        "root.orientation = 'column'; root.alignChildren = 'fill'; root.layout.layout(true);");
    EXPECT_EQ(run("[places(root), places(inner), places(inner.row)].join('; ')"),
        "0,0,200,50 0,60,200,80 in 200,80; 0,0,200,20 0,30,200,50 in 200,50; 120,0,200,20 in 200,20");

    // Bounds that are set stay, whatever changes inside.
    run("root.location = [5, 5]; root.size = [200, 80]; inner.one.preferredSize = [500, 20];"
        "root.layout.layout()");
    EXPECT_EQ(run("places(root)"), "0,0,200,50 0,60,200,80 in 200,80");
}

TEST_F(AutoLayout, MovesChildrenWhenTheSizeChanges)
{
    run("make(root, { size: [300, 20] }, { alignment: ['left', 'top'] }, { alignment: ['right', 'top'] });"
        "root.layout.layout()");
    // The right child keeps its distance from the right edge and moves from 220 to 320. The
    // preferred size stays at 300,20, as resize does not measure anew.
    EXPECT_EQ(
        run("root.size = [400, 20]; root.layout.resize(); places(root)"), "0,0,80,20 320,0,400,20 in 300,20");
    // It does not become smaller than what is in it.
    EXPECT_EQ(run("root.size = [100, 20]; root.layout.resize(); places(root) + ' ' + root.size"),
        "0,0,80,20 90,0,170,20 in 300,20 170,20");
}

TEST_F(AutoLayout, LeavesRoomForWhatIsDrawnAround)
{
    run("var group = root.add('group'); group.add('sample'); root.add('sample');");
    // Left, top, right and bottom: the child moves to 3,4 and the group becomes 3 + 80 + 5 = 88
    // wide and 4 + 20 + 6 = 30 high.
    widgetOf(*childAt(0).getChildren()[0]).outset = { 3, 4, 5, 6 };
    run("root.layout.layout(1)");
    EXPECT_EQ(run("places(group)"), "3,4,83,24 in 88,30");
    // The glow reaches into the space between the two.
    EXPECT_EQ(run("places(root)"), "0,0,88,30 93,4,173,24 in 173,30");
}

// Windows that ask for it, in an application that allows it, are laid out as in earlier versions.
TEST_F(AutoLayout, KeepsOldDialogsAsTheyWere)
{
    backEnd.addClass<FramedElement>();
    const auto toolkit = Vantix::newObject<Vantix::VantixBase>();
    toolkit->init(nullptr, nullptr, nullptr);
    const auto window = Vantix::newObject<FramedElement>(nullptr, "framed");
    define("win", window);
    run("win.orientation = 'row'; win.add('sample').alignment = ['right', 'top'];"
        "win.add('sample').alignment = ['left', 'bottom'];");
    // Asking for the old layout has no effect until the application allows it too, so the first of
    // the two runs below is still laid out the new way.
    window->applyResourceText("{ properties: { vn2LayoutManager: true } }");
    Vantix::Error error;
    EXPECT_EQ(window->createWidgets(&error), 0) << error.getFullText().toUtf8();

    const char* layOut = "win.size = [300, 60]; win.layout.layout(2); places(win) + ' of ' + win.size";
    // Margins and spacing are 15 here. In the new layout the second child stays beside the
    // right-aligned first one, ending at 300 - 15 = 285; in the old one both start from the left.
    EXPECT_EQ(run(layOut), "110,15,190,35 205,25,285,45 in 300,60 of 300,60");
    EXPECT_EQ(toolkit->setCompatibilityMode("vn2LayoutManager", nullptr), 0);
    EXPECT_EQ(run(layOut), "15,15,95,35 110,25,190,45 in 300,60 of 300,60");
    // With true the size is worked out again instead of kept: 15 + 80 + 15 + 80 + 15 = 205, and 15
    // + 20 + 15 = 50.
    EXPECT_EQ(run("win.layout.layout(true); String(win.size)"), "205,50");
    toolkit->exit(nullptr);
}

// Each step by itself; the others go on with what it gives them.
TEST_F(AutoLayout, LetsAClassChangeASingleStep)
{
    using namespace Vantix;
    // Gives the managers below a common name and a constructor they can inherit, and changes no
    // step itself.
    struct Manager : LayoutManagerBase
    {
        explicit Manager(ElementBase& container)
            : LayoutManagerBase("TestLayout", container)
        {
        }
    };
    // All as high as the highest.
    struct SameHeight : Manager
    {
        using Manager::Manager;
        // Changes the records in the pass after the base class has measured them; the steps that
        // follow read the new height. No child becomes higher than the highest, so the measured
        // size can be returned as it is.
        Lengths measureChildren(LayoutPass& pass) override
        {
            const Lengths needed = Manager::measureChildren(pass);
            for (LayoutChild& child : pass.children)
                child.axes[kVertical].setPreferred(needed[kVertical]);
            return needed;
        }
    };
    struct WideSpacing : Manager
    {
        using Manager::Manager;
        // Three times the usual 10 puts the second child at 80 + 30 = 110.
        Length getSpacing(const LayoutPass& pass) override { return 3 * Manager::getSpacing(pass); }
    };
    // Knows a word more.
    struct DownIsBottom : Manager
    {
        using Manager::Manager;
        int parseAlignmentName(const LayoutPass& pass, const String& word) override
        {
            // Words other than down go on to the base class. Without this step down is unknown and
            // the child stays centered, at 10 instead of 20.
            return word == "down" ? kBottom : Manager::parseAlignmentName(pass, word);
        }
    };
    struct Shifted : Manager
    {
        using Manager::Manager;
        // Runs for either axis, so the children move by 5 both across and down. The length used is
        // returned unchanged, which keeps the preferred size at 130,40.
        Length placeRuns(LayoutPass& pass, Axis axis, Length available) override
        {
            const Length used = Manager::placeRuns(pass, axis, available);
            for (LayoutRun& run : pass.runs[axis])
                run.moveTo(5);
            return used;
        }
    };
    // Says what would come of it, and leaves the children alone.
    struct Trial : Manager
    {
        using Manager::Manager;
        void applyChildRecords(LayoutPass&) override { }
    };
    struct OnlyVisible : Manager
    {
        using Manager::Manager;
        Lengths measureChildren(LayoutPass& pass) override
        {
            // Hidden children have to leave the pass before the base class measures, or they would
            // still count towards the size and the spacing.
            std::erase_if(pass.children, [](const LayoutChild& child) {
                return !child.element->readProperty(kVnProperty_Visible).toBoolean();
            });
            return Manager::measureChildren(pass);
        }
    };
    run("make(root, { alignChildren: 'down' }, {}, { preferredSize: [40, 40] })");
    // The managers take turns on the same root and children, so the order of the checks matters
    // where a manager leaves bounds alone.
    const auto placesBy = [&](const Ref<LayoutManagerBase>& manager) {
        root->put(kVnProperty_Layout, manager, nullptr);
        return run("root.layout.layout(1); places(root)");
    };
    EXPECT_EQ(placesBy(newObject<Manager>(*root)), "0,10,80,30 90,0,130,40 in 130,40");
    EXPECT_EQ(placesBy(newObject<DownIsBottom>(*root)), "0,20,80,40 90,0,130,40 in 130,40");
    EXPECT_EQ(placesBy(newObject<WideSpacing>(*root)), "0,10,80,30 110,0,150,40 in 150,40");
    EXPECT_EQ(placesBy(newObject<Shifted>(*root)), "5,15,85,35 95,5,135,45 in 130,40");
    // These are the bounds left by Shifted; just the preferred size comes from this layout.
    EXPECT_EQ(placesBy(newObject<Trial>(*root)), "5,15,85,35 95,5,135,45 in 130,40");
    EXPECT_EQ(placesBy(newObject<SameHeight>(*root)), "0,0,80,40 90,0,130,40 in 130,40");
    run("root.children[0].visible = false");
    // The hidden child keeps the bounds SameHeight gave it, while the other starts at 0 without a
    // gap before it.
    EXPECT_EQ(placesBy(newObject<OnlyVisible>(*root)), "0,0,80,40 0,0,40,40 in 40,40");
    run("root.children[1].visible = false");
    // With both children out of the pass the size is 0,0, unlike the 80,20 of a group that has no
    // children. Neither child is touched.
    EXPECT_EQ(placesBy(newObject<OnlyVisible>(*root)), "0,0,80,40 0,0,40,40 in 0,0");
}

TEST_F(AutoLayout, LetsScriptsDoIt)
{
    std::string calls;
    // The callback has no captures, as its state comes through the context pointer, here the
    // string that collects the calls. Returning 0 reports success.
    Vantix::setInvokeScriptObjectMethodCallback(
        [](void* context, Vantix::Variant*, const char* method, const Vantix::BasicArray* arguments,
            Vantix::Variant*, Vantix::Error*) {
            *static_cast<std::string*>(context) += method + (" " + arguments->toString().toUtf8()) + ";";
            return 0;
        },
        &calls);
    // The inner group's layout is a plain script object, so its calls arrive at the callback. It
    // is asked to lay out once for its own size and, as it has to fill 200 by 50, a second time;
    // resize comes without arguments.
    run("make(root, { size: [200, 50] }, { type: 'group', layout: {}, alignment: 'fill' });"
        "root.layout.layout(1); root.size = [300, 80]; root.layout.resize()");
    // Has to be taken back before calls goes out of scope, since the context points to it.
    Vantix::setInvokeScriptObjectMethodCallback(nullptr, nullptr);
    EXPECT_EQ(calls, "layout 1;layout 2;resize ;");
}

TEST_F(AutoLayout, SaysWhatIsWrong)
{
    run("root.add('sample')");
    // Unknown words and bad combinations are reported because the second argument of layout is
    // true; PlacesChildren uses the word middle without it and gets a layout. The last two cases
    // fail without that argument.
    for (auto [script, error] : std::initializer_list<std::pair<const char*, const char*>> {
             { "root.alignChildren = 'middle'; root.layout.layout(1, true)",
                 "513: Group layout failed\n- Unknown alignment 'middle'" },
             { "root.alignChildren = ['top', 'top']; root.layout.layout(1, true)",
                 "514: Group layout failed\n- Invalid alignment combination: offending value is 'top'" },
             { "make(root, { alignChildren: 'top' }, { alignment: ['right', 'top'] }, { alignment: ['left', "
               "'top'] });"
               "root.layout.layout(1, true)",
                 "Invalid alignment combination: offending value is 'LEFT'" },
             // A manager whose container is gone.
             { "var gone = root.add('group'), manager = gone.layout; root.remove(gone); manager.layout()",
                 "-33" },
             // One that would lay itself out for ever.
             { "make(root, {}, { type: 'group', layout: root.layout }); root.layout.layout(1)",
                 "Bad argument: layout" },
             { "make(root, {}, { type: 'group', layout: { layout: 5 } }); root.layout.layout(1)",
                 "Refused: layout" },
         })
        EXPECT_THAT(run(script), HasSubstr(error)) << script;
    // Goes on with the child left by the last case. Without a layout of its own the group is
    // simply placed, at its size of 80 by 20.
    EXPECT_EQ(
        run("root.children[0].layout = null; root.layout.layout(1); places(root)"), "0,0,80,20 in 80,20");
}

}
