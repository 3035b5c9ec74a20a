/*
 * Drives controls through scripts: what their arguments and creation properties turn into, how
 * notify reaches the handlers, and how a new type changes the members. For one test, a small
 * window class takes the place of the window around the controls; its property table passes the
 * default element to tellDefault, which records widgets, while the active element goes through two
 * overrides. Children pile up in root within a test, so lookups by index or of the last child
 * depend on the order of the adds.
 */
#include "tests/toolkit/control_test.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/container_properties.h"

using testing::ElementsAre;
using testing::IsEmpty;

using namespace Vantix;

namespace {

// What controls ask of the window around them.
class FocusWindow : public TElement<FocusWindow>
{
public:
    static const ElementClass kClass;
    using TElement::TElement;

    ElementBase* getActiveElement() const override { return m_active; }
    void setActiveElement(ElementBase* element) override { m_active = element; }

    // One entry for each time the window was told, so a test can count them as well as compare
    // them.
    std::vector<UIWidget*> defaultWidgets;

private:
    // Not owned; null while no control is active.
    ElementBase* m_active = nullptr;
};

// Records the widget that the element has at this moment. The cast holds because the table with
// this function is used by FocusWindow alone.
bool tellDefault(ElementBase& window, UIWidget&, const Variant& value)
{
    static_cast<FocusWindow&>(window).defaultWidgets.push_back(elementOf(value)->getValidWidget());
    return true;
}

// accept takes any value unchanged; the work is left to tell.
constexpr PropertyRow kWindowMembers[] = {
    { .member = { "defaultElement", 'dflt', kSharedReadWrite, "object" },
        .accept = [](ElementBase&, const Variant& value) { return value; },
        .tell = tellDefault },
};
constinit const PropertyTable kWindowTable(kWindowMembers);

struct FocusWindowProperties : UIElementProperties
{
    FocusWindowProperties()
        : UIElementProperties(kWindowTable)
    {
    }
};

// constinit demands initialization at compile time, so neither this nor the table depends on the
// order in which static objects are set up.
constinit const ElementClass FocusWindow::kClass {
    .name = "FocusWindow",
    .types = { { "focuswindow", "" } },
    .attributes = kIsWindow | kIsContainer,
    .components = { shared<ComponentProperties>, shared<ContainerProperties>, shared<FocusWindowProperties> },
};

class Controls : public ControlTest
{
};

TEST_F(Controls, AreMadeFromTheirArguments)
{
    // Values are held within their range: 150 becomes 100, and 5 in 10 to 20 becomes 10. Arguments
    // that are no numbers leave the defaults. A slider takes value, minimum and maximum, a
    // progress bar just value and maximum. The jump is a fifth of the range: 50 gives 10, 4e9
    // gives 800000000, and a range of 3, whose fifth is below one, expects 0.
    expectAnswers({
        { "root.add('button', undefined, '&OK', { name: 'ok' }); [root.ok.text, root.ok.shortcutKey].join()",
            "&OK,O" },
        { "var s = root.add('slider'); [s.value, s.minvalue, s.maxvalue].join()", "0,0,100" },
        { "root.add('slider', undefined, 150).value", "100" },
        { "s = root.add('slider', undefined, 5, 10, 20); [s.value, s.minvalue, s.maxvalue].join()",
            "10,10,20" },
        { "s = root.add('slider', undefined, 'much', 0, 'more'); [s.value, s.maxvalue].join()", "0,100" },
        { "s = root.add('progressbar', undefined, 30, 60); [s.value, s.minvalue, s.maxvalue].join()",
            "30,0,60" },
        { "s = root.add('scrollbar', undefined, 0, 0, 50); [s.jumpdelta, s.stepdelta].join()", "10,1" },
        { "root.add('scrollbar', undefined, 0, 10, 13).jumpdelta", "0" },
        { "root.add('scrollbar', undefined, 0, -2e9, 2e9).jumpdelta", "800000000" },
    });
}

TEST_F(Controls, ReadTheirCreationProperties)
{
    // Reads the style from the last child, which is the one just added.
    const auto styleOf = [this](const char* properties) {
        run((std::string("root.add('edittext', undefined, '', ") + properties + ")").c_str());
        return root->getChildren().back()->getStyle();
    };
    // wantReturn counts only together with multiline, so here it is dropped. The number 1 serves
    // as true for readonly.
    EXPECT_EQ(styleOf("{ wantReturn: true, readonly: 1, noecho: false }"), EditTextElement::kReadOnly);
    EXPECT_EQ(styleOf("{ wantReturn: true, multiline: true }"),
        EditTextElement::kWantReturn | EditTextElement::kMultiline);

    EXPECT_EQ(run("root.add('edittext', undefined, '', { justify: 'right' }).justify"), "right");

    run("root.add('statictext', undefined, '', { multiline: true })");
    EXPECT_EQ(root->getChildren().back()->getAttributes(), 0x5C4U);
    // Without toggle the value is undefined and joins as an empty field; with it, 5 reads back as
    // true. In the text, value stands before toggle and must still take effect.
    EXPECT_EQ(run("var plain = root.add('iconbutton'), toggle = root.add('iconbutton', undefined, undefined,"
                  " { toggle: true }); toggle.value = 5; [plain.value, toggle.value,"
                  " root.add('iconbutton { value: true, properties: { toggle: true } }').value].join()"),
        ",true,true");
}

// What "notify" does while the control is hidden, and when it is on the screen.
TEST_F(Controls, ActAsIfTheUserHadUsedThem)
{
    run("var log = []; var c = root.add('checkbox'); c.onClick = function (a, b) { log.push([this.value, a, "
        "b]); "
        "return 7; }; c.onOther = function () { log.push('other'); }");
    // The call on the disabled control leaves no entry in the log. Each click then flips the value
    // before the handler sees it: true first, false with the arguments 1 and 2. A handler without
    // a result, or a missing one, gives an empty field.
    EXPECT_EQ(
        run("c.enabled = false; c.notify(); c.enabled = true;"
            "[c.notify(), c.notify('onOther'), c.notify('onClick', 1, 2), c.notify('onNothing'), c.value,"
            " log.join(';')].join('|')"),
        "7||7||false|true,,;other;false,1,2");
    makeWidgets();
    // With a widget the call leaves the value as it was, so the handler sees false again.
    // Disabled, the control still stays silent.
    EXPECT_EQ(run("log = []; c.notify('onClick', 3); c.enabled = false; c.notify(); log.join()"), "false,3,");
    EXPECT_EQ(run("root.add('statictext').notify()"), "undefined");
    // The handler removes the static text and then the group with the very button whose handler is
    // running. Only the checkbox remains.
    EXPECT_EQ(run("c = root.add('group').add('radiobutton'); c.onClick = function () { root.remove(1);"
                  " root.remove(1); }; c.notify(); root.children.length"),
        "1");
}

// Each call makes two more, which would never end.
TEST_F(Controls, StopHandlersThatCauseThemselves)
{
    run("var n = 0, b = root.add('button'); b.onClick = function () { n++; this.notify(); this.notify(); }");
    makeWidgets();
    // A limit on depth alone would not do, since the calls on every level would branch again on
    // the way back. The total has to stop.
    EXPECT_EQ(run("b.notify(); n"), "50");
    // The limit does not outlast the call that reached it.
    EXPECT_EQ(run("n = 0; b.onClick = function () { n++; }; b.notify(); n"), "1");
}

// A resource text gives the type after the element was made.
TEST_F(Controls, ChangeTheirKind)
{
    // Lists which members exist, in the order of this array.
    run("function has(c) { var all = []; for (var i of ['value', 'maxvalue', 'text', 'image', 'active'])"
        "  if (i in c) all.push(i); return all.join(); }");
    // After the change to customView, value and text are gone. The last case gives type and value
    // in one text; the 5 reads back as 1 and follows the list without a separator.
    expectAnswers({
        { "has(root.add('customView'))", "image,active" },
        { "has(root.add('customBoundedValue'))", "value,maxvalue,active" },
        { "var c = root.add('customButton'); has(c)", "value,text,image,active" },
        { "c.type = 'customView'; has(c)", "image,active" },
        { "c = root.add(\"group { c: Custom { type: 'customBoundedValue', value: 5 } }\").c; has(c) + "
          "c.value",
            "value,maxvalue,active1" },
    });
}

TEST_F(Controls, ComeFromTheApplication)
{
    Error error;
    const auto define = [&](const char* name, const char* type, uint32_t attributes) {
        return root->defineClass(name, type, attributes, nullptr, &error);
    };
    EXPECT_EQ(define("Gauge", "gauge", kVnAttribute_HasNumericValue | kVnAttribute_CanNotify), 0);
    EXPECT_EQ(define("Shelf", "shelf", kVnAttribute_IsContainer | kVnAttribute_HasText), 0);
    // The type is taken already, so the call fails and the class name is not registered either.
    EXPECT_EQ(define("Other", "gauge", 0), 516);
    EXPECT_EQ(error.getFullText(), "Cannot change registration of existing type 'gauge'");
    EXPECT_EQ(LiveObject::getFactory("Other"), nullptr);

    // Classes defined at run time behave like the others: the gauge holds 12 down to its maximum
    // of 9, and the shelf takes children.
    expectAnswers({
        { "var s = root.add('shelf', undefined, { name: 'top' }); s.text = 'a'; var g = s.add('gauge');"
          "g.maxvalue = 9; g.value = 12; [root.top.text, g.value, g.parent === s].join()",
            "a,9,true" },
        { "root.remove(s); root.children.length", "0" },
    });
    // There is no creator for their widgets yet.
    root->createChild("gauge", {});
    run("root.add('gauge')");
    EXPECT_EQ(root->createWidgets(&error), VxCore::kInternalError);
}

TEST_F(Controls, TellTheirWindow)
{
    backEnd.addClass<FocusWindow>();
    const auto window = newObject<FocusWindow>(nullptr, "focuswindow");
    define("win", window);
    // The default element is set before any widget exists, so the window can be told only later.
    run("var a = win.add('button'), b = win.add('button'); win.defaultElement = b;");
    ElementBase& second = *window->getChildren()[1];

    EXPECT_EQ(run("a.active = true; b.active = true; a.active + ',' + b.active"), "false,true");
    EXPECT_EQ(window->getActiveElement(), &second);
    // A control that is not the active one must not clear the window's active element when it is
    // switched off.
    run("a.active = false");
    EXPECT_EQ(window->getActiveElement(), &second);
    run("b.active = false");
    EXPECT_EQ(window->getActiveElement(), nullptr);

    EXPECT_EQ(window->createWidgets(nullptr), 0);
    EXPECT_THAT(window->defaultWidgets, ElementsAre(second.getValidWidget()));
    // A new widget for the default element has to be announced again, though the property itself
    // did not change.
    second.releaseWidget();
    EXPECT_EQ(second.createWidgets(nullptr), 0);
    EXPECT_EQ(window->defaultWidgets.size(), 2U);
    EXPECT_EQ(window->defaultWidgets.back(), second.getValidWidget());
}

TEST_F(Controls, MakeItemsOfTexts)
{
    run("var d = root.add('dropdownlist', undefined, undefined, { name: 'd' }); d.title = '&Size:'");
    auto& list = static_cast<DropDownListElement&>(childAt(0));
    // Only stores the properties; the items are made when they are applied.
    run("d.properties = { items: ['a', '-', 'b'] }");
    list.applyCreationProperties();
    // Applying once more, now from the container, must not double the items: three come from the
    // properties and one from addItems.
    root->applyCreationProperties();
    list.addItems({ 5 });
    EXPECT_EQ(run("var all = []; for (var i = 0; i < d.items.length; i++)"
                  "  all.push(d.items[i].type + ' ' + d.items[i].text); all.join(';')"),
        "item a;separator -;item b;item 5");
    // The shortcut comes from the letter after "&" in the title.
    EXPECT_EQ(run("d.itemSize = [70, 15]; d.preferredSize + ' ' + d.shortcutKey"), "70,15 S");
}

}
