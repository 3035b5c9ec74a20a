#include "framework/controls/buttons/icon_button_drop_down.h"
#include "framework/views/builders/build_context.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/menus/command_item.h"
#include "standins/windows/input.h"
#include "tests/framework/controls/buttons/button_group.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace Zalmo {
namespace {

class IconButtons : public WindowFixture
{
protected:
    static ViewParameters place() { return { .frame = { 10, 10, 50, 30 }, .options = kView_TabStop }; }
    std::vector<std::string> takeHeard() { return std::exchange(group.heard, {}); }

    ButtonGroup& group = *new ButtonGroup(*window);
    CMenu menu { { .id = "test/menu" } };
    // Declared after the menu, which has to exist when the item is added to it.
    CCommandItem& item = *new CCommandItem(menu, { .id = "test/open", .title = "Open" });
};

TEST_F(IconButtons, ArePressedWhenTheSpaceBarIsReleased)
{
    auto& button = *new CButton(group, place(), kButtonStyle_Push);
    button.takeTarget(Resign::Ask);
    // Only goes down here; the command must wait for the release.
    WindowsDriver::pressKey(VK_SPACE);
    pump();
    EXPECT_THAT(takeHeard(), IsEmpty());
    WindowsDriver::releaseKey(VK_SPACE);
    pump();
    EXPECT_THAT(takeHeard(), ElementsAre("command"));

    // The window comes back while the key is held that closed the other one.
    window->deactivate();
    window->activate();
    // A release without a press that this window saw does nothing, and the full press after it
    // works again.
    WindowsDriver::releaseKey(VK_SPACE);
    pump();
    EXPECT_THAT(takeHeard(), IsEmpty());
    WindowsDriver::pressKeys({ VK_SPACE });
    pump();
    EXPECT_THAT(takeHeard(), ElementsAre("command"));
}

TEST_F(IconButtons, OpenTheirMenuBelow)
{
    auto& button = *new CIconButtonDropDown(group, place(), {});
    click(20, 20);
    EXPECT_THAT(WindowsDriver::takeShownMenus(), IsEmpty());
    button.setMenu(&menu);
    // The choice has to be set up before the click, which opens the menu.
    WindowsDriver::chooseFromNextMenu(u"Open");
    click(20, 20);
    const auto menus = WindowsDriver::takeShownMenus();
    ASSERT_EQ(menus.size(), 1u);
    // This is the button's left edge. Further down, onView.x = 1 moves the menu by the button's
    // width, 50 - 10 = 40, to 250.
    EXPECT_EQ(menus[0].place.x, 210);
    EXPECT_EQ(menus[0].place.y, 129);
    // One entry for two clicks: the first one, without a menu, reported nothing.
    EXPECT_THAT(takeHeard(), ElementsAre("command"));
    EXPECT_FALSE(button.getDrawState() & CCustomButton::kPressed);

    button.setMenuPosition({ .onView = { 1, 0 } });
    WindowsDriver::chooseFromNextMenu(u"Open");
    click(20, 20);
    EXPECT_EQ(WindowsDriver::takeShownMenus().at(0).place.x, 250);
}

TEST_F(IconButtons, MayBeRemovedByTheirMenu)
{
    auto& button = *new CIconButtonDropDown(group, place(), {});
    button.setMenu(&menu);
    // The button is deleted by the command that its own menu choice sends. The group outlives it
    // and can still be asked.
    group.onMessage = [&] { delete &button; };
    WindowsDriver::chooseFromNextMenu(u"Open");
    click(20, 20);
    EXPECT_THAT(takeHeard(), ElementsAre("command"));
    EXPECT_EQ(group.getChildCount(), 0u);
}

TEST_F(IconButtons, AreAsLargeAsTheirLook)
{
    // Builds a button the way a builder does and returns its size: preLayout() works on the
    // context before create() uses it. The button is deleted on return, so none pile up in the
    // group.
    const auto sizeOf = [&](const char* styleClass, int32_t style) {
        CBuildContext context;
        context.define("button_style", style);
        if (styleClass)
            context.define("button_style_class", styleClass);
        const auto* builder = dynamic_cast<const CPaneBuilderBase*>(findBuilder("CButton"));
        builder->preLayout(&group, context);
        const std::unique_ptr<CPane> button(builder->create(group, context));
        EXPECT_EQ(button->getMinimumSize(), button->getSize());
        return button->getSize();
    };
    EXPECT_EQ(sizeOf(nullptr, kButtonStyle_Push), CPoint(26, 23));
    EXPECT_EQ(sizeOf(nullptr, kButtonStyle_Bevel), CPoint(27, 23));
    EXPECT_EQ(sizeOf("CDisclosureButtonGraphic", kButtonStyle_Bevel), CPoint(17, 16));
    // A class name that isn't registered gives the size of the push look, although the style
    // number asks for a bevel.
    EXPECT_EQ(sizeOf("Unknown", kButtonStyle_Bevel), CPoint(26, 23));

    // The null pointers passed in serve only to name a type and are never followed.
    const auto make = [](auto* graphic) -> CButtonGraphic::Factory {
        return [] { return std::unique_ptr<CButtonGraphic>(new std::remove_pointer_t<decltype(graphic)>); };
    };
    CButtonGraphic::registerStyle("Own", make(static_cast<CBevelButtonGraphic*>(nullptr)));
    // The first registration of a name stays: the size below is that of the bevel look, 27 x 23,
    // not the 17 x 16 of the disclosure look.
    CButtonGraphic::registerStyle("Own", make(static_cast<CDisclosureButtonGraphic*>(nullptr)));
    EXPECT_EQ(sizeOf("Own", 0), CPoint(27, 23));
    CButtonGraphic::unregisterStyle("Own");
    // A factory may return nothing; the button is then 16 x 16.
    CButtonGraphic::registerStyle("None", [] { return std::unique_ptr<CButtonGraphic>(); });
    EXPECT_EQ(sizeOf("None", 0), CPoint(16, 16));
    CButtonGraphic::unregisterStyle("None");
}

// A lamp that has some room around it.
struct Lamp : CButtonGraphic
{
    CRect getInsets() const override { return { 3, 3, 3, 3 }; }
    CRect getMargins() const override { return { 1, 2, 3, 4 }; }
    int32_t getBaseWidth() const override { return 10; }
    int32_t getBaseHeight() const override { return 8; }
    void drawPressedOn(CSystemPort&) override
    {
        // Keeps only the CButtonGraphic part, for checks after painting. The owner is noted
        // separately because a copy doesn't take it over.
        shown = *this;
        button = dynamic_cast<CView*>(getOwner());
    }

    inline static CButtonGraphic shown;
    inline static const CView* button = nullptr;
};

TEST_F(IconButtons, HaveLooksOfOthers)
{
    CButtonGraphic::registerStyle("Lamp", [] { return std::unique_ptr<CButtonGraphic>(new Lamp); });
    CBuildContext context;
    context.define("button_style_class", "Lamp").define("button_value", static_cast<int32_t>(kOn));
    CButton::fillDefaults(context);
    context.attributes.left = 20;
    context.attributes.top = 30;
    const auto& button = *new CButton(group, context);
    // The button has its graphic by now, so it is still painted as a lamp after the name is gone.
    CButtonGraphic::unregisterStyle("Lamp");
    // Width is 10 + 3 + 3 for the insets + 1 + 3 for the margins = 20, height 8 + 3 + 3 + 2 + 4 =
    // 20. The margins also move the corner from (20, 30) to (19, 28).
    EXPECT_EQ(button.getFrame(), CRect(19, 28, 39, 48));
    EXPECT_EQ(button.getMinimumSize(), CPoint(20, 20));

    window->update();
    // The 20 x 20 button less its margins: 20 - 3 = 17 and 20 - 4 = 16.
    EXPECT_EQ(Lamp::shown.getRect(), CRect(1, 2, 17, 16));
    EXPECT_EQ(Lamp::shown.getState(), PictureState::Pressed);
    EXPECT_EQ(Lamp::shown.getValue(), kOn);
    EXPECT_FALSE(Lamp::shown.isDefault());
    EXPECT_FALSE(Lamp::shown.getOwner()) << "is not taken over";
    EXPECT_EQ(Lamp::button, &button);
}

}
}
