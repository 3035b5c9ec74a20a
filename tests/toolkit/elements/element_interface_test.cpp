/*
 * Tests the native side of elements: registering types, keeping widget creators by theme, hiding
 * or locking members, telling listeners and passing the layout direction down. Changes are made
 * through C++ calls and mostly checked through a script that uses the same elements. Error numbers
 * come back as return values in C++ and as the start of the error text in scripts.
 */
#include "tests/toolkit/sample_control.h"
#include "tests/toolkit/toolkit_test.h"

using namespace Vantix;

namespace {

class ElementInterface : public ToolkitTest
{
};

// Begun as a copy of another class, whose id it still has.
template <uint32_t id> class Copycat : public TElement<Copycat<id>>
{
public:
    // The types name is its own and just the interface ID is borrowed, so a refusal is due to the
    // ID.
    static constexpr ElementClass kClass { .name = "Copycat", .types = { { "copycat" } }, .interfaceID = id };
    using TElement<Copycat>::TElement;
};

TEST_F(ElementInterface, RegistersTypesForContainers)
{
    // getAs returns a pointer without a type, so the cast has to name the interface that belongs
    // to the ID asked for.
    auto* face =
        static_cast<UIElementInterface*>(LiveObject::getFactory("Sample")->getAs(ElementBase::kInterfaceID));
    Error error;
    EXPECT_EQ(face->registerType("gauge", nullptr, &error), 0);
    EXPECT_EQ(run("root.add('gauge').type"), "gauge");
    // A type that exists is not replaced. It has to be unregistered first, and doing that twice
    // gives 2 the second time.
    EXPECT_EQ(face->registerType("gauge", nullptr, &error), 516);
    EXPECT_EQ(error.getFullText(), "Cannot change registration of existing type 'gauge'");

    EXPECT_EQ(face->registerTypeInScope("leaf", "Group", nullptr, &error), 0);
    EXPECT_TRUE(root->createChild("leaf", {}));
    EXPECT_FALSE(face->findRegistered("sample"));
    EXPECT_EQ(face->unregisterType("gauge", &error), 0);
    EXPECT_EQ(face->unregisterType("gauge", &error), 2);
    EXPECT_THAT(run("root.add('gauge')"), testing::StartsWith("502"));

    // A second prototype leaves the first one as it is.
    EXPECT_THROW(newObject<SampleControl>(WidgetCreator()), RuntimeError);
    EXPECT_EQ(run("root.add('sample').type"), "sample");
}

TEST_F(ElementInterface, RefusesClassesThatPassForOthers)
{
    constexpr uint32_t kGroup = 'M  #';
    EXPECT_THROW(newObject<Copycat<kGroup>>(WidgetCreator()), RuntimeError);
    // Every element answers to this one.
    EXPECT_THROW(newObject<Copycat<ElementBase::kWidgetID>>(WidgetCreator()), RuntimeError);
    // Neither failed attempt may leave the type behind.
    EXPECT_THAT(run("root.add('copycat')"), testing::StartsWith("502"));
}

TEST_F(ElementInterface, HasWidgetsForThemes)
{
    // The empty key holds the creator used without a theme. Setting one for "dark" must leave it
    // alone.
    const WidgetCreator plain = root->getClassValue({});
    const WidgetCreator dark = [](ElementBase&, int) { return std::unique_ptr<UIWidget>(); };
    EXPECT_FALSE(root->setClassValue("dark", dark));
    EXPECT_EQ(root->getClassValue("dark"), dark);
    EXPECT_EQ(root->getClassValue({}), plain);
    // Setting a creator returns the one before, so null takes "dark" back and hands it over.
    EXPECT_EQ(root->setClassValue("dark", nullptr), dark);

    EXPECT_EQ(root->setCreationProperty("theme", "dark"), 0);
    // The name is refused here, and the refused property is not stored, so the count below stays
    // at 1.
    EXPECT_EQ(root->setCreationProperty("name", "all"), 2);
    EXPECT_EQ(root->getCreationProperties().size(), 1u);
    EXPECT_EQ(root->getCreationProperty("theme").toString(), "dark");
    EXPECT_EQ(root->getStyle(), uint32_t { kHasCreationTheme });
}

TEST_F(ElementInterface, HidesAndLocksMembers)
{
    run("var s = root.add('sample', undefined, 'a')");
    const uint32_t locked[] = { kVnProperty_Text };
    const uint32_t hidden[] = { kVnProperty_Show, kVnProperty_HelpTip };
    childAt(0).setReadOnlyProperties(locked);
    childAt(0).setHiddenProperties(hidden);
    EXPECT_THAT(run("s.text = 'b'"), testing::StartsWith("46"));
    // A locked text can still be read, while a hidden property reads as undefined, which gives "a"
    // and "undefined" in one string.
    EXPECT_EQ(run("s.text + s.helpTip"), "aundefined");
    EXPECT_THAT(run("s.show()"), testing::StartsWith("2:"));
    // An empty list lifts the lock.
    childAt(0).setReadOnlyProperties({});
    EXPECT_EQ(run("s.text = 'b'; s.text"), "b");
}

TEST_F(ElementInterface, TellsOfElementsThatComeAndGo)
{
    struct : VxCore::Listener
    {
        bool notify(VxCore::Broadcaster*, VxCore::Message& message) override
        {
            // The cast relies on this listener being given to a single type registration, whose
            // messages are ElementMessages. A code other than creation is written as "-", so an
            // unexpected one would spoil the log.
            auto& told = static_cast<ElementMessage&>(message);
            log += told.code == kVnMsgCreateElement ? "+" : "-";
            log += told.data->getElementType().toUtf8();
            return true;
        }
        std::string log;
    } listener;
    ElementRegistry::get().addType("watched", "Sample", "*", &listener);
    root->callMethod(kVnProperty_Add, { "watched" });
    root->callMethod(kVnProperty_Remove, { 0 });
    EXPECT_EQ(listener.log, "+watched-watched");
}

TEST_F(ElementInterface, GivesTheDirectionOfTheContainer)
{
    // The sample s has no direction of its own and takes rtl from the containers, while own keeps
    // the ltr that it was given.
    run("var g = root.add('group'), s = g.add('sample'), own = g.add('sample', undefined, '', { name: 'own' "
        "});"
        "root.layoutDirection = 'rtl'; own.layoutDirection = 0");
    makeWidgets();
    EXPECT_THAT(backEnd.takeLog(), testing::IsSupersetOf({ "sample: layout rtl", "own: layout ltr" }));
    // The value is read without regard to case. Two groups and s are told of the change, but own
    // is not, since it does not follow its container.
    EXPECT_THAT(logOf("root.layoutDirection = 'LTR'"),
        testing::ElementsAre("group: layout ltr", "group: layout ltr", "sample: layout ltr"));
}

}
