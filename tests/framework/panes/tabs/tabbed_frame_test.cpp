/*
 * Checks how tabs are placed in a row and how a CTabbedFrame answers clicks on them. placeTabs()
 * is tested alone with bare numbers; the other tests share a fixture whose frame holds three pages
 * and reports to a listener. clickAt() returns what that listener heard, so messages from setting
 * up have to be taken before. Some tests let the listener delete a page or the whole frame while
 * the frame is still handling a click.
 */
#include "framework/panes/tabs/tabbed_frame.h"

#include "framework/drawing/draw_tools.h"
#include "framework/views/builders/view_builder.h"
#include "framework/views/menus/command_item.h"
#include "framework/views/menus/menu.h"
#include "framework/views/tracking/tip.h"
#include "tests/framework/controls/value_fixture.h"
#include "tests/framework/drawing/plugin_pictures.h"

namespace Zalmo {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(TabRows, GiveEachTabItsPlace)
{
    constexpr TabRowMetrics kMetrics {
        .height = 18, .gap = 0, .leastStep = 8, .textMargin = 18, .leastWidth = 24
    };
    struct Case
    {
        const char* name;
        int32_t right;
        std::vector<int32_t> texts;
        std::vector<TabSpan> places;
    };
    // A tab is as wide as its text plus 18, but at least 24: texts of 2, 30 and 40 give 24, 48 and
    // 58. If the row is too long, tabs overlap and the last one ends at the right edge. Neighbours
    // keep at least 8 between their left ends and between their right ends, for which a long tab
    // is narrowed: the second of the five would be 103 wide, but gets 58 and ends at 91, 8 before
    // the third.
    for (const Case& each : std::initializer_list<Case> {
             { "None", 100, {}, {} },
             { "Room for all", 200, { 2, 30, 40 }, { { 10, 24 }, { 34, 48 }, { 82, 58 } } },
             { "Too long", 60, { 70 }, { { 10, 50 } } },
             { "Over one another", 90, { 22, 22, 22 }, { { 10, 40 }, { 30, 40 }, { 50, 40 } } },
             // Each can be seen at both ends.
             { "Short ones among long ones", 210, { 30, 85, 20, 115, 29 },
                 { { 10, 48 }, { 33, 58 }, { 61, 38 }, { 69, 133 }, { 163, 47 } } },
             { "No room at all", 10, { 22, 22 }, { { -22, 24 }, { -14, 24 } } },
             { "Longer than numbers go", INT32_MAX, { INT32_MAX, INT32_MAX },
                 { { 10, INT32_MAX - 18 }, { 18, INT32_MAX - 18 } } },
         })
        EXPECT_TRUE(placeTabs(kMetrics, 10, each.right, each.texts) == each.places) << each.name;
}

// A frame that fills the window, with the tabs A, B and C: 25 wide, from 1 on.
class TabbedFrames : public ValueControls
{
protected:
    TabbedFrames()
    {
        // The widths of tabs are checked.
        WindowsDriver::useRealFonts(false);
        for (const char* name : { "A", "B", "C" })
            pages.push_back(addPage(name));
        frame->setFrame({ 0, 0, 100, 80 });
        frame->selectTab(pages[0]);
        // Drops what setting up has sent, so that a test hears only its own messages.
        takeHeard();
    }
    ~TabbedFrames() override { CService::destroyAll(); }

    // Pages start invisible, because the frame shows the one in front, and their binding lets them
    // follow the frame's size.
    CTabbedPane* addPage(const char* name)
    {
        return new CTabbedPane(*frame,
            { .frame = frame->getInteriorRect(0),
                .options = kView_Invisible,
                .binding = kBind_Sizeable,
                .id = name },
            name);
    }
    std::string front() const
    {
        const CTabbedPane* tab = frame->getCurrentTab();
        return tab ? tab->getCaseText().toStdString() : "";
    }
    // Paints what is pending before it looks. The pixels lie row after row, hence y * width + x,
    // and the mask leaves the three colour bytes.
    uint32_t pixelAt(int32_t x, int32_t y)
    {
        window->update();
        const auto picture = WindowsDriver::pictureOf(window->getHandle());
        return picture.pixels.at(static_cast<std::size_t>(y * picture.width + x)) & 0xFFFFFF;
    }

    const PluginPictures pictures;
    CTabbedFrame* frame =
        new CTabbedFrame(listener, { .id = "frame" }, { listener.getLabelFont(), listener.getLabelFont() });
    std::vector<CTabbedPane*> pages;
};

TEST_F(TabbedFrames, BringThePageOfAClickedTabToTheFront)
{
    // The pages were made while the frame had no size.
    EXPECT_EQ(pages[0]->getFrame(), CRect(2, 20, 98, 78));
    struct Case
    {
        CPoint place;
        const char* front;
        std::vector<std::string> heard;
    };
    // The rows run on one frame, so the second click on B finds it in front already and is silent.
    // A covers 1 to 25, B 26 to 50 and C 51 to 75, which puts 25 and 26 on different tabs.
    for (const Case& each : std::initializer_list<Case> {
             { { 40, 10 }, "B", { "2" } },
             { { 40, 10 }, "B", {} },
             // Beside the tabs, on the line that belongs to the page, and on the page.
             { { 90, 10 }, "B", {} },
             { { 10, 18 }, "B", {} },
             { { 10, 40 }, "B", {} },
             { { 10, 10 }, "A", { "2" } },
             { { 60, 10 }, "C", { "2" } },
             // The first and the last place on a tab.
             { { 26, 10 }, "B", { "2" } },
             { { 25, 10 }, "A", { "2" } },
         }) {
        EXPECT_EQ(clickAt(each.place), each.heard) << each.place.x << ' ' << each.place.y;
        EXPECT_EQ(front(), each.front);
    }
    pages[0]->disable();
    EXPECT_THAT(clickAt({ 10, 10 }), IsEmpty());
    // B is not in front here, so an enabled frame would answer this click with "2".
    frame->disable();
    EXPECT_THAT(clickAt({ 40, 10 }), IsEmpty());
}

TEST_F(TabbedFrames, PutTheTabInFrontOverTheOthers)
{
    frame->setFrame({ 0, 0, 50, 80 });
    // They begin at 1, 13 and 24, and are 25 wide.
    EXPECT_EQ(frame->findTabAt({ 15, 5 }), pages[0]);
    frame->selectTab(pages[2]);
    // A and B both cover 15. Among the tabs behind the front one the later lies on top, so B is
    // found now, while A was found when it was in front itself.
    EXPECT_EQ(frame->findTabAt({ 15, 5 }), pages[1]);
    EXPECT_EQ(frame->findTabAt({ 25, 5 }), pages[2]);
    EXPECT_EQ(frame->findTabAt({ 5, 5 }), pages[0]);
    EXPECT_EQ(frame->findTabAt({ 5, 18 }), nullptr);
}

TEST_F(TabbedFrames, ReplaceATabThatIsHidden)
{
    frame->selectTabAt(2);
    takeHeard();
    // Hiding the tab in front brings another shown one forward, if there is one. The listener
    // hears of it also when none is left, which makes three messages.
    frame->setTabShownForCase("B", false);
    EXPECT_EQ(front(), "A");
    frame->setTabShownAt(1, false);
    EXPECT_EQ(front(), "C");
    EXPECT_FALSE(pages[0]->isVisible());
    frame->setTabShown(pages[2], false);
    EXPECT_EQ(front(), "");
    EXPECT_EQ(takeHeard().size(), 3u);
    EXPECT_EQ(frame->countShownTabs(), 0u);
    EXPECT_EQ(frame->countTabs(), 3u);

    frame->setTabShown(pages[1], true);
    // Showing a tab again does not select it. As the only one shown, B now has the first place in
    // the row, so the click at 10 finds it.
    EXPECT_EQ(front(), "");
    EXPECT_THAT(clickAt({ 10, 10 }), ElementsAre("2"));
    EXPECT_EQ(front(), "B");
}

TEST_F(TabbedFrames, BearHandlersThatDeleteThem)
{
    // The page is gone when the listener returns to the frame, which is still in the midst of the
    // click; no other page takes its place in front.
    listener.onMessage = [&] { delete pages[1]; };
    clickAt({ 40, 10 });
    EXPECT_EQ(front(), "");
    // C has moved up.
    listener.onMessage = {};
    clickAt({ 40, 10 });
    EXPECT_EQ(front(), "C");
    listener.onMessage = [&] { delete frame; };
    EXPECT_THAT(clickAt({ 10, 10 }), ElementsAre("2"));
    EXPECT_EQ(listener.getChildCount(), 0u);
}

// Carries out the commands of its menu.
class CommandPage : public CTabbedPane
{
public:
    using CTabbedPane::CTabbedPane;
    // Counts test/close alone, but reports any command as handled.
    bool handleCommand(const CCommandMessage& message) override
    {
        commands += message.id() == CObjID::commandID("test/close");
        return true;
    }
    int commands = 0;
};

TEST_F(TabbedFrames, OpenTheMenuOfTheTabInFront)
{
    CMenu menu({ .id = CObjID::menuID("test/menu") });
    new CCommandItem(menu, { .id = CObjID::commandID("test/close"), .title = "Close" });
    auto& page = *new CommandPage(*frame, { .options = kView_Invisible, .id = "D" }, "");
    page.setTabMenu(&menu);
    frame->setTabShown(pages[2], false);

    // A is in front and has no menu, so a click at the right end opens nothing.
    clickAt({ 95, 10 });
    EXPECT_THAT(WindowsDriver::takeShownMenus(), IsEmpty());
    frame->selectTab(&page);
    // Has to be laid down before the click, because the menu is opened and answered within it.
    WindowsDriver::chooseFromNextMenu(u"Close");
    clickAt({ 95, 10 });
    const auto menus = WindowsDriver::takeShownMenus();
    ASSERT_EQ(menus.size(), 1u);
    EXPECT_EQ(menus[0].place.x, 200 + 99 - 18 + 1);
    EXPECT_EQ(menus[0].place.y, 100 + 19 - 1);
    EXPECT_EQ(page.commands, 1);
}

TEST_F(TabbedFrames, AreOneAreaWithThePageInFront)
{
    frame->selectTab(pages[1]);
    CDrawTools& tools = *CDrawTools::instance(true);
    const uint32_t ground = tools.getColor(kColor_FrontTab).value;
    const uint32_t edge = tools.getColor(kColor_TabEdge).value;
    const uint32_t back = tools.getColor(kColor_BackTab).value;
    EXPECT_EQ(pixelAt(0, 40), edge);
    // Down the middle of each tab, and beside the last one.
    for (const int32_t x : { 5, 30, 55, 90 }) {
        // At height 2 only the front tab has the colour of the page. At 18 and below, the places
        // under the other tabs have it too, so no line parts the front tab from its page.
        EXPECT_EQ(pixelAt(x, 2), x == 30 ? ground : back) << x;
        EXPECT_EQ(pixelAt(x, 18), ground) << x;
        EXPECT_EQ(pixelAt(x, 30), ground) << x;
    }
    // Without a tab in front, the page area takes the colour of the back tabs.
    frame->selectTab(nullptr);
    EXPECT_EQ(pixelAt(30, 30), back);
}

TEST_F(TabbedFrames, HavePicturesInTheIconBar)
{
    delete frame;
    CBuildContext context;
    context.define("tab_style", kTabStyle_IconBar).define("case_id", "B").define("view_id", "bar");
    const auto* builder = dynamic_cast<const CPaneBuilderBase*>(findBuilder("CTabbedFrame"));
    // Writes the height and top margin of an icon bar into the context, 47 and 45 here.
    builder->preLayout(&listener, context);
    // The caption is 13 high.
    EXPECT_EQ(context.attributes.height, 13 + 30 + 4);
    EXPECT_EQ(context.attributes.marginTop, 13 + 30 + 2);
    frame = dynamic_cast<CTabbedFrame*>(builder->create(listener, context));
    frame->setFrame({ 0, 0, 100, 80 });
    const auto* pageBuilder = dynamic_cast<const CPaneBuilderBase*>(findBuilder("CTabbedPane"));
    for (const char* name : { "A", "B" }) {
        CBuildContext page;
        page.define("view_id", name).define("title", name).define("icon", "Eye.png");
        if (*name == 'B')
            page.define("view_tip_enabled", "Tip of B");
        pageBuilder->create(*frame, page);
    }
    // Now that the pages exist, the case_id from the context can bring B to the front.
    frame->initializeTree();
    EXPECT_EQ(front(), "B");
    // 22 wide, with a gap of 2.
    EXPECT_EQ(frame->getTabAt(2)->getTabRect(), CRect());
    // This call has to stand between the two checks of the rectangle: places are worked out on
    // demand, so B's is empty until the row is searched. A then takes 3 to 25, and after the gap
    // of 2 B begins at 27.
    EXPECT_EQ(frame->findTabAt({ 30, 10 }), frame->getTabAt(2));
    EXPECT_EQ(frame->getTabAt(2)->getTabRect(), CRect(27, 2, 49, 26));

    for (const int32_t x : { 10, 30 }) {
        WindowsDriver::moveMouse(onScreen(x, 10));
        pump();
        // A was given no tip text, yet has a plain tip; B shows the one from view_tip_enabled.
        EXPECT_EQ(CTip::getCurrent(),
            frame->findTabAt({ x, 10 })->findAttachment(
                x == 10 ? CView::kTip_Plain : CView::kTip_Enabled, 0));
        // The check above would also pass if there were neither a tip nor an attachment.
        EXPECT_NE(CTip::getCurrent(), nullptr);
    }
    WindowsDriver::moveMouse(onScreen(30, 60));
    pump();
    EXPECT_EQ(CTip::getCurrent(), nullptr);
    EXPECT_THAT(clickAt({ 10, 10 }), ElementsAre("2"));
    pictures.save(WindowsDriver::pictureOf(window->getHandle()), "icon-bar");
}

}
}
