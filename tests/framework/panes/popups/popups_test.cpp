/*
 * Tests sliders, menus and lists that open from a button or a field. The Popups fixture fills a
 * build context, makes the controls under a listener and finds the topmost popup on the screen.
 * Clicks and keys go through the window, and what the listener heard is compared as text, so a
 * change made by the user can be told from one made by the program. The window lies at 200, 100 on
 * the screen, which is why popup positions are larger than click positions. Some tests also remove
 * the control, or what it refers to, during use.
 */
#include "framework/controls/text/static_text.h"
#include "framework/panes/popups/edit_popup_slider.h"
#include "framework/panes/popups/popup_slider.h"
#include "framework/panes/popups/switch_popup.h"
#include "framework/panes/popups/well_popup.h"
#include "framework/views/builders/build_context.h"
#include "framework/views/menus/command_item.h"
#include "standins/windows/input.h"
#include "tests/framework/controls/value_fixture.h"
#include "tests/framework/drawing/plugin_pictures.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace Zalmo {
namespace {

class Popups : public ValueControls
{
protected:
    Popups()
    {
        context.define("view_id", "test").define("slider_maximum", 100).define("slider_value", 20);
        place({ 10, 10, 40, 30 });
    }
    // Builders want a corner and a size, so 10, 10, 40, 30 becomes a control 30 wide and 20 high.
    void place(const CRect& rect)
    {
        context.attributes.left = rect.left;
        context.attributes.top = rect.top;
        context.attributes.width = widthOf(rect);
        context.attributes.height = heightOf(rect);
    }
    void escape()
    {
        press(VK_ESCAPE);
        bool quit = false;
        // Gives the window's loop a turn after the key, so that the popup is gone when this
        // returns.
        window->continueRunning(quit);
    }
    static CRect placeOfPopup()
    {
        const CPopup* popup = CPopup::topPopup();
        // Without a popup the empty rectangle makes a comparison fail, where a null pointer would
        // end the whole run.
        return popup ? popup->getInnerFrame() : CRect();
    }

    CBuildContext context;
};

TEST_F(Popups, SliderOpensBelowItsButtonAndStays)
{
    auto& button = *new CPopupSlider(listener, context);
    clickAt({ 20, 20 });
    // Below the button's left bottom corner: 200 + 10 and 100 + 30.
    EXPECT_EQ(placeOfPopup(), rectAt({ 210, 130 }, { 119, 21 }));
    EXPECT_TRUE(button.getDrawState() & CCustomButton::kPressed);
    // 20 is 29 pixels from the left.
    EXPECT_THAT(drag({ { 39, 44 }, { 49, 44 } }),
        ElementsAre("6: 20 20 20", "7: 30 20 20", "2: 30 20 20", "8: 30 20 20"));
    // The key goes to the open popup. The drag before it went 10 pixels, from 39 to 49, and
    // changed 20 into 30, so one pixel is one step.
    EXPECT_THAT(press(VK_RIGHT), ElementsAre("3: 31 30 30"));
    EXPECT_EQ(button.getValue(), 31);
    escape();
    EXPECT_FALSE(CPopup::anyPopupOpen() || button.getDrawState() & CCustomButton::kPressed);

    // Now the popup starts at the button's right bottom corner: 200 + 40 is 240.
    button.setPopupPosition({ .onView = { 1, 1 } });
    clickAt({ 20, 20 });
    EXPECT_EQ(placeOfPopup(), rectAt({ 240, 130 }, { 119, 21 }));
    escape();

    // The first click opens the slider and the second one on the same button closes it.
    clickAt({ 20, 20 });
    clickAt({ 20, 20 });
    EXPECT_FALSE(CPopup::anyPopupOpen());
    // It goes with its button.
    clickAt({ 20, 20 });
    delete &button;
    EXPECT_FALSE(CPopup::anyPopupOpen());
}

TEST_F(Popups, SliderFollowsALongPressAndCloses)
{
    auto& button = *new CPopupSlider(listener, context);
    // These steps wait until pump() plays them in order, so the popup opened by the press gets the
    // move and the release that follow.
    WindowsDriver::afterThat([&] { WindowsDriver::moveMouse(onScreen(20, 20)); });
    WindowsDriver::afterThat([&] { WindowsDriver::pressButton(VK_LBUTTON); });
    // The slider starts at 10 in the window and the value 20 is 29 pixels into it, at 39. Going on
    // to 59 adds 20, which makes 40.
    WindowsDriver::afterThat([&] { WindowsDriver::moveMouse(onScreen(59, 44)); });
    WindowsDriver::afterThat([&] {
        // Time has to pass before the release. This makes it a long press, which closes the popup;
        // after a plain click it stays open.
        clock.advance(1000);
        WindowsDriver::releaseButton(VK_LBUTTON);
    });
    pump();
    EXPECT_EQ(button.getValue(), 40);
    EXPECT_FALSE(CPopup::anyPopupOpen() || button.getDrawState() & CCustomButton::kPressed);
}

TEST_F(Popups, SliderButtonIsAsLargeAsItsLook)
{
    // Each call starts from an empty context, so that the one attribute alone decides the size.
    const auto sizeWith = [&](const char* attribute, const char* value) {
        CBuildContext described;
        described.define(attribute, value);
        const CPopupSlider button(listener, described);
        return button.getMinimumSize();
    };
    EXPECT_EQ(sizeWith("view_id", "plain"), CPoint(26, 23));
    EXPECT_EQ(sizeWith("button_style_class", "CDisclosureButtonGraphic"), CPoint(17, 16));

    // Has to exist while the icon is looked up by its name.
    const PluginPictures pictures;
    const CPoint icon = CPicture("Eye.png").getSize();
    // A picture that was not found could otherwise pass the comparison below with a size of
    // nothing.
    EXPECT_GT(icon.x, 0);
    EXPECT_EQ(sizeWith("icon", "Eye.png"), CPoint(icon.x + 4, icon.y + 5));
}

TEST_F(Popups, FieldWithASliderKeepsThemTogether)
{
    place({ 0, 0, 60, 22 });
    context.define("number_format", kNumber_Integer);
    auto& control = *new CEditPopupSlider(listener, context);
    // 52 is on the arrow at the right end; 10, further down, is in the text field.
    clickAt({ 52, 10 });
    // At the right end of the control, three pixels below.
    EXPECT_EQ(placeOfPopup(), rectAt({ 260 - 119, 125 }, { 119, 21 }));
    WindowsDriver::pressKeys({ VK_RIGHT });
    pump();
    EXPECT_THAT(takeHeard(), ElementsAre("3: 21 20 20"));
    EXPECT_STREQ(control.getField()->getEditText().utf8(), "21");
    escape();
    clickAt({ 10, 10 });
    // Typed into the field this time, and it counts on from the slider's 21: both change the same
    // value.
    EXPECT_THAT(press(VK_UP), ElementsAre("3: 22 21 21"));
    EXPECT_EQ(control.getValue(), 22);
}

// Hears clicks as commands.
class CommandListener : public ValueListener
{
public:
    using ValueListener::ValueListener;
    bool handleCommand(const CCommandMessage& message) override
    {
        // Other commands are left out of the list, but the hook below runs for them too.
        if (message.id() == CObjID("well") || message.id() == CObjID("test/open"))
            heard.push_back(message.id() == CObjID("well") ? "click" : "menu");
        // Comes last, as the hook may delete the sender of the message.
        run(onMessage);
        return false;
    }
};

TEST_F(Popups, WellIsClickedAndHasAMenu)
{
    auto& group = *new CommandListener(listener);
    auto& well = *new CWellPopup(group, { .frame = { 10, 10, 60, 30 }, .id = "well" });
    // Empties the list as it is read, so each check sees only what is new.
    const auto heard = [&] { return std::exchange(group.heard, {}); };
    clickAt({ 20, 20 });
    EXPECT_THAT(heard(), ElementsAre("click"));
    EXPECT_TRUE(well.isRollover());
    // Begun on the well but released outside it, which is no click.
    drag({ { 20, 20 }, { 80, 70 } });
    EXPECT_THAT(heard(), IsEmpty());
    EXPECT_FALSE(well.isRollover());

    CMenu menu { { .id = "test/menu" } };
    new CCommandItem(menu, { .id = "test/open", .title = "Open" });
    // Near the right edge, where the well has its arrow. Nothing opens without a menu.
    clickAt({ 55, 20 });
    EXPECT_THAT(WindowsDriver::takeShownMenus(), IsEmpty());
    well.setMenu(&menu);
    WindowsDriver::chooseFromNextMenu(u"Open");
    clickAt({ 55, 20 });
    EXPECT_EQ(WindowsDriver::takeShownMenus().size(), 1u);
    // The arrow reports only the chosen item and not a click on the well as well.
    EXPECT_THAT(heard(), ElementsAre("menu"));

    // What was chosen may remove it.
    group.onMessage = [&] {
        group.onMessage = {};
        delete &well;
    };
    // Nothing is checked after the click: it only has to return although its well has been
    // deleted.
    WindowsDriver::chooseFromNextMenu(u"Open");
    clickAt({ 55, 20 });
}

class RadioPopups : public Popups
{
protected:
    template <class Popup> Popup& make()
    {
        place({ 0, 0, 80, 20 });
        return *new Popup(listener, context);
    }
};

TEST_F(RadioPopups, KeepTheirChoiceWhenItemsComeAndGo)
{
    auto& popup = make<CRadioPopup>();
    for (const char* title : { "Normal", "Dissolve", "Multiply" })
        popup.appendItem({ .title = title }, Paint::Later);
    // Items count from 1, so this is "Dissolve". An item put in before it moves the value to 3.
    popup.setValue(2, Paint::Later);
    popup.insertItem(1, { .title = "$$$/Test/Auto=Automatic" }, Paint::Later);
    EXPECT_EQ(popup.getValue(), 3u);
    // Of the title with a key, the part after the equals sign is shown.
    EXPECT_TRUE(popup.getSelectedItem()->title == "Dissolve" && popup.getItem(1)->title == "Automatic");
    popup.removeItem(1, Paint::Later);
    // With the first item gone, "Dissolve" is 2 again. It is the chosen one, and when it goes the
    // choice falls back to 1.
    popup.removeItem(2, Paint::Later);
    EXPECT_EQ(popup.getValue(), 1u);
    popup.removeAllItems(Paint::Later);
    // Zero stands for no choice, and removing from the empty list does no harm.
    EXPECT_EQ(popup.getValue(), 0u);
    popup.removeItem(1, Paint::Later);
    EXPECT_EQ(popup.getItem(1), nullptr);
    // All of these changes came from the program, and the listener is told of none.
    EXPECT_THAT(takeHeard(), IsEmpty());
}

TEST_F(RadioPopups, TellWhatTheUserChooses)
{
    auto& popup = make<CRadioPopup>();
    popup.appendItem({ .title = "Normal" }, Paint::Later);
    // Separators and disabled items take a number too: these are 2 and 3, and "Multiply" is 4.
    popup.appendItem({ .isSeparator = true }, Paint::Later);
    popup.appendItem({ .title = "Dissolve", .isEnabled = false }, Paint::Later);
    popup.appendItem({ .title = "Multiply" }, Paint::Later);
    popup.setValue(1, Paint::Later);
    popup.takeTarget(Resign::Ask);
    // Drops whatever was heard while setting up.
    takeHeard();
    // Over the line and the one that cannot be chosen.
    EXPECT_THAT(press(VK_DOWN), ElementsAre("2"));
    EXPECT_EQ(popup.getValue(), 4u);

    clickAt({ 40, 10 });
    EXPECT_TRUE(popup.isDroppedDown());
    // In the open list this moves the mark only. Escape drops it, and Return makes it the value.
    press(VK_HOME);
    EXPECT_THAT(press(VK_ESCAPE), IsEmpty());
    EXPECT_EQ(popup.getValue(), 4u);
    clickAt({ 40, 10 });
    press(VK_HOME);
    EXPECT_THAT(press(VK_RETURN), ElementsAre("2"));
    EXPECT_EQ(popup.getValue(), 1u);

    // The chosen item goes while the list is open.
    popup.setValue(4, Paint::Later);
    clickAt({ 40, 10 });
    popup.removeItem(4, Paint::Later);
    press(VK_ESCAPE);
    // Three items are left, and the choice falls to the last of them although it is disabled.
    EXPECT_EQ(popup.getValue(), 3u);
}

TEST_F(RadioPopups, LetAnItemDrawItself)
{
    struct Item : CRadioPopupItem
    {
        Item(std::string& log)
            : CRadioPopupItem({ .title = "Own" })
            , log(log)
        {
        }
        void draw(const CRadioPopup& popup, const CComboItem::Place& place) const override
        {
            // The list is set for a row of the open list and null for the closed field.
            log += place.list ? "row " : "field ";
            CRadioPopupItem::draw(popup, place);
        }
        std::string& log;
    };
    std::string log;
    auto& popup = make<CRadioPopup>();
    popup.appendItem({ .title = "Normal" }, Paint::Later);
    // Position 2 is just behind the single item, so this appends; the popup takes over the object.
    popup.insertItem(2, std::make_unique<Item>(log), Paint::Later);
    popup.setValue(1, Paint::Now);
    pump();
    // The closed field draws the chosen item, and that is still the other one.
    EXPECT_EQ(log, "");
    popup.setValue(2, Paint::Now);
    pump();
    EXPECT_THAT(log, testing::StartsWith("field "));
    log.clear();
    clickAt({ 40, 10 });
    EXPECT_THAT(log, testing::HasSubstr("row "));
    press(VK_ESCAPE);
}

TEST_F(RadioPopups, SwitchPages)
{
    auto& pages = *new CSwitchPane(listener, { .frame = { 0, 30, 80, 70 }, .id = "pages" });
    for (const char* name : { "Paper", "Ink" }) {
        CBuildContext page;
        page.define("view_id", name).define("title", name);
        new CCasePane(pages, page);
    }
    // Set before the popup exists, which has to take over the current page when it loads the
    // cases.
    pages.setCaseIndex(2);
    context.define("switch_id", "pages");
    auto& popup = make<CSwitchPopup>();
    // Finds the pages by the id in switch_id and makes one item for each page.
    popup.initializeTree();
    ASSERT_EQ(popup.getItemCount(), 2u);
    EXPECT_TRUE(popup.getValue() == 2 && popup.getSelectedItem()->title == "Ink");
    popup.takeTarget(Resign::Ask);
    // The user's choice turns the page; the calls below set the popup by name and by number.
    press(VK_UP);
    EXPECT_EQ(pages.getCaseIndex(), 1u);
    popup.setSwitchCaseId("Ink");
    EXPECT_EQ(popup.getValue(), 2u);
    popup.setSwitchCaseIndex(1);
    EXPECT_EQ(popup.getValue(), 1u);

    delete &pages;
    // The pages are looked up anew. As they are gone, the list becomes empty.
    popup.loadCases();
    EXPECT_EQ(popup.getItemCount(), 0u);
}

}
}
