/*
 * Covers panels as pages of a tabbed panel, as tabs and documents of a workspace, and as framed
 * boxes with two possible origins for their children. Scripts set up the panels, and the log of
 * the widgets shows which changes reached the screen. Page selection and layout are tried before
 * the widgets exist as well as after. A small workspace class and a window class defined here
 * supply the surroundings that the panels need.
 */
#include "tests/toolkit/control_test.h"
#include "toolkit/elements/vantix_base.h"
#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/container_properties.h"

using testing::ElementsAre;
using testing::IsEmpty;

using namespace Vantix;

namespace {

class Panels : public ControlTest
{
};

TEST_F(Panels, HoldPages)
{
    // Two pages carry the text 'b', so find('b') has to return the first of them.
    run("var t = root.add('tabbedpanel', undefined, 'Pages', { name: 't' }), p = root.add('panel', "
        "undefined, 'P');"
        "var a = t.add('tab', undefined, 'a', { name: 'a' }), b = t.add('panel', undefined, 'b', { name: 'b' "
        "}),"
        "    c = t.add('tab', undefined, 'b', { name: 'no' });");
    // A new tabbed panel selects its first page. A disabled page cannot be selected, but null
    // clears the selection. Alignment and orientation are fixed for pages: the assignments raise
    // no error, yet the values read back are the same fill and stack settings.
    expectAnswers({
        { "t.add('button')", "502" },
        { "p.add('tab')", "502" },
        { "[p.text, t.text, t.title, t.selection === a, t.find('b') === b, t.find('x')].join()",
            "P,Pages,Pages,true,true," },
        { "t.selection = 1; t.selection === b", "true" },
        { "t.selection = 5", "19: Bad argument: 5" },
        { "t.selection = p", "19" },
        { "a.enabled = false; t.selection = a", "19" },
        { "t.selection = null; t.selection", "null" },
        { "t.alignChildren = 'left'; t.orientation = 'row'; a.alignment = 'left';"
          "[t.alignChildren, t.orientation, a.alignment].join(';')",
            "fill,fill;stack;fill,fill" },
        { "t.find()", "20" },
    });
}

TEST_F(Panels, ShowOnePage)
{
    // The condition i > 0 makes a the only disabled page.
    run("var t = root.add('tabbedpanel', undefined, '', { name: 't' }), names = ['a', 'b', 'no'];"
        "for (var i = 0; i < 3; i++) t.add(\"tab { enabled: \" + (i > 0) + \", properties: { name: '\""
        "  + names[i] + \"' } }\");");
    // The first one is disabled.
    EXPECT_EQ(run("t.selection === t.b"), "true");
    makeWidgets();
    EXPECT_EQ(backEnd.log().back(), "group: text ltr");
    EXPECT_THAT(backEnd.log(), testing::Contains("t: shows b"));
    // Once enabled, a can be selected. The attempt to go on to the third page, named 'no', does
    // not take: a stays selected and nothing is logged for it.
    EXPECT_THAT(logOf("t.a.enabled = true; t.selection = 0; t.selection = 2; t.selection === t.a"),
        ElementsAre("a: enabled true", "t: shows a"));
    EXPECT_EQ(result, "true");
    // With the selected page gone, the selection moves to b and does not become null.
    EXPECT_EQ(run("t.remove(t.a); t.selection === t.b"), "true");
}

TEST_F(Panels, LayPagesOutWhenTheyAreShown)
{
    run("var t = root.add('tabbedpanel'), a = t.add('tab', undefined, '', { name: 'a' }), shown = 0;"
        "a.add('button', [5, 5, 55, 25]); a.onShow = function () { shown++; }");
    // One that could not be laid out is so the next time.
    EXPECT_EQ(run("var layout = a.layout; a.layout = {}; a.show()"), "7: Refused: layout");
    // The layout is back in place, so this gets past the refusal above and fails for lack of a
    // widget.
    EXPECT_EQ(run("a.layout = layout; a.show()"), "-33: Internal error");
    makeWidgets();
    // Two shows bring the count to 3, so onShow had already run once before them. The button ends
    // at 55,25, and the page leaves 5 more on each side: 60,30.
    EXPECT_EQ(run("a.show(); a.show(); [shown, a.size].join(';')"), "3;60,30");
    EXPECT_THAT(logOf("a.close(); a.active = true"), ElementsAre("a: closed", "a: active true"));
}

// What stands for the editor's workspace.
class Workspace : public TElement<Workspace>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;
    // Agrees to every type name, so whether a type may be added is left to the other checks.
    bool isTypeRegisteredAnywhere(const String&) const override { return true; }
};
// With constinit the table is filled at compile time, so it is ready before any code that runs at
// startup could ask for it.
constinit const ElementClass Workspace::kClass {
    .name = "Workspace",
    .types = { { "workspace" } },
    .attributes = kIsContainer,
    .components = { shared<ComponentProperties>, shared<ContainerProperties> },
};

TEST_F(Panels, StandInWorkspaces)
{
    backEnd.addClass<Workspace>();
    ElementBase& prototype = *elementOf(LiveObject::getFactory("Panel"));
    // Outside a workspace these types are not open to just any container, as the plain panel above
    // showed for 'tab', so they are registered for this scope.
    for (const char* type : { "tab", "document" })
        EXPECT_EQ(prototype.registerTypeInScope(type, "Workspace", nullptr, nullptr), 0);
    // The third tab is deferred, and the last check of the test expects it to be without a widget
    // after makeWidgets.
    run("var w = root.add('workspace'), d = w.add('document', undefined, 'D', { name: 'd' }),"
        "  t = w.add('tab', undefined, 'T', { name: 't' }), late = w.add('tab', undefined, '', { locator: "
        "'deferred' });");
    makeWidgets();
    // A document cannot be hidden by a script: visible = false arrives as true, and hide() adds
    // nothing to the log.
    EXPECT_THAT(logOf("t.minimized = true; t.menu = null; d.extendedTitle = 'more'; d.modified = 1;"
                      "d.visible = false; d.hide()"),
        ElementsAre("t: small", "t: no menu", "d: extended more", "d: modified", "d: visible true"));
    // The status bar belongs to its document. It can be read, but neither replaced nor disabled
    // nor hidden, and it becomes invalid together with the document.
    expectAnswers({
        { "t.menu = root", "47" },
        { "d.proxy = '/tmp'", "19" },
        { "d.proxy = '/tmp/nothing here'", "48" },
        { "d.proxy = 5", "19" },
        { "d.statusbar = 5", "46" },
        { "var bar = d.statusbar; bar.enabled = false", "46" },
        { "bar.hide()", "2" },
        { "[d.visible, bar.type, 'image' in t, 'image' in d].join()", "true,group,true,false" },
        { "w.remove(d); bar.text", "45" },
    });
    EXPECT_FALSE(root->getChildren()[0]->getChildren().back()->hasValidWidget());
}

TEST_F(Panels, HaveFrames)
{
    // The names of styles depend on case: 'raised' gives 8 but 'Raised' gives 0, which is not the
    // default of 6 either.
    for (auto [properties, number] : std::initializer_list<std::pair<const char*, int>> {
             { "{}", 6 }, { "{ borderStyle: 'raised' }", 8 }, { "{ borderStyle: 'Raised' }", 0 } }) {
        run((std::string("root.add('panel', undefined, '', ") + properties + ")").c_str());
        // Each round adds another panel, so the latest is the last child.
        EXPECT_EQ(static_cast<PanelElement&>(*root->getChildren().back()).getBorderStyle(), number);
    }
}

// The modes of the toolkit are kept with the class of windows.
class DialogElement : public TElement<DialogElement>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;
};
constinit const ElementClass DialogElement::kClass {
    .name = "Window",
    .types = { { "dialog", "" } },
    .attributes = kIsWindow | kIsContainer,
    .components = { shared<ComponentProperties>, shared<ContainerProperties> },
};

// In panels 100 high. From the outer edge means that the children keep clear of the title by themselves.
TEST_F(Panels, TellOldDialogsByTheirPlaces)
{
    // Without a class of windows setCompatibilityMode would have nowhere to keep the mode and
    // would fail, so this comes before the toolkit is used.
    backEnd.addClass<DialogElement>();
    const auto toolkit = newObject<VantixBase>();
    toolkit->init(nullptr, nullptr, nullptr);
    // Builds a fresh panel of 200 by 100 each time, with the property and the bounds of one child
    // as given. The panel gets its widget and a fixed preferred size before the child is added, so
    // that the answer depends on these two arguments and the mode of the toolkit.
    const auto isOld = [this](const char* properties, const char* bounds) {
        run((std::string("while (root.children.length) root.remove(0);"
                         "var p = root.add('panel', [0, 0, 200, 100], 'P', ")
            + properties + ")")
                .c_str());
        childAt(0).createWidgets(nullptr);
        widgetOf(childAt(0)).preferredSize = { 200, 100 };
        run((std::string("p.add('sample', ") + bounds + ")").c_str());
        return static_cast<PanelElement&>(childAt(0)).usesPanelCoordinates();
    };
    EXPECT_FALSE(isOld("{}", "[5, 25, 85, 95]"));
    // While the mode is off, even an explicit request has no effect.
    EXPECT_FALSE(isOld("{ vn1PanelCoordinates: true }", "[5, 10, 85, 95]"));
    EXPECT_EQ(toolkit->setCompatibilityMode("vn1PanelCoordinates", nullptr), 0);
    // The child leaves 25 free above and 100 - 95 = 5 below, a gap that speaks for a place counted
    // from the outer edge. With a top of 10, in the next check, the panel is not taken for an old
    // one.
    EXPECT_TRUE(isOld("{}", "[5, 25, 85, 95]"));
    EXPECT_FALSE(isOld("{}", "[5, 10, 85, 95]"));
    // Once the mode is on, an explicit property wins over the guess from the places, in both
    // directions.
    EXPECT_TRUE(isOld("{ vn1PanelCoordinates: true }", "[5, 10, 85, 95]"));
    EXPECT_FALSE(isOld("{ vn1PanelCoordinates: false }", "[5, 25, 85, 95]"));
    toolkit->exit(nullptr);
}

}
