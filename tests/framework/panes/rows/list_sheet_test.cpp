/*
 * Tests a sheet that shows a tree of nodes as rows, in painting, loading, keys, mouse and menus.
 * TestSheet puts a, b and e into the root, and b makes c and d when its children are loaded. Rows
 * are 10 high, so a y of 15 is the second row. Because the sheet makes the rows itself, TestRow
 * keeps its records and hooks in static members, which a test sets or clears before it acts.
 * Several tests remove rows from inside a call of the sheet, which must then not use them again.
 */
#include "framework/panes/rows/list_sheet.h"

#include "framework/drawing/system_port.h"
#include "framework/views/menus/command_item.h"
#include "framework/views/menus/menu.h"
#include "standins/windows/input.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

// 10 high, and remembers when it is drawn.
class TestRow : public CListSheetNode
{
public:
    // The names below become children in loadChildren(), not here, so that the tests can see when
    // loading happens.
    explicit TestRow(std::string name, std::vector<std::string> below = {})
        : name(std::move(name))
        , below(std::move(below))
    {
    }
    void setSelected(bool isSelected) override
    {
        CListSheetNode::setSelected(isSelected);
        // The hook is taken out first and runs once, even if it causes another selection. It may
        // delete this row, so nothing may follow it.
        run(std::exchange(onSelection, {}));
    }
    // Adds the name and the depth, so c under b becomes "c1 ".
    void draw(const RowPaint& paint) override { drawn += name + std::to_string(paint.depth) + ' '; }
    CView::Anchor getContextMenuPlacement(CPoint point) override
    {
        // Row a asks for its own place; the others keep the usual one near the mouse.
        return name == "a" ? CView::Anchor { { 30, 10 } } : CListSheetNode::getContextMenuPlacement(point);
    }
    CCursor& getTrackingCursor(const CPointerEvent& event, CPoint point) override
    {
        pointedAt = name;
        return CListSheetNode::getTrackingCursor(event, point);
    }

    inline static std::string drawn;
    // Counts calls, not children: a row with nothing below it counts too.
    inline static int loads = 0;
    inline static std::string pointedAt;
    // Of whichever is selected next, or no longer.
    inline static Hook onSelection;
    // The next time that one is expanded or collapsed.
    inline static std::function<void(bool isExpanded)> onExpansion;
    const std::string name;
    const std::vector<std::string> below;

protected:
    CPoint measure() override { return { 30, 10 }; }
    void loadChildren() override
    {
        ++loads;
        for (const std::string& child : below)
            appendChild(std::make_unique<TestRow>(child));
    }
    void didExpand() override { tell(true); }
    void didCollapse() override { tell(false); }

private:
    static void tell(bool isExpanded)
    {
        // Taken out before it is called, so a hook that throws is gone the next time, and one that
        // removes the row finds nothing left to do here.
        if (const auto tellOnce = std::exchange(onExpansion, {}))
            tellOnce(isExpanded);
    }
};

class TestSheet : public CListSheet
{
public:
    using CListSheet::CListSheet;

protected:
    void loadRootChildren(CListSheetNode& root) override
    {
        // The order matters: b() finds its row by index 1.
        root.appendChild(std::make_unique<TestRow>("a"));
        root.appendChild(std::make_unique<TestRow>("b", std::vector<std::string> { "c", "d" }));
        root.appendChild(std::make_unique<TestRow>("e"));
    }
};

class ListSheets : public WindowFixture
{
protected:
    ListSheets()
    {
        sheet.initializeTree();
        // Keys go to the target, so the tests can press them without a click first.
        sheet.takeTarget(Resign::Ask);
        pump();
    }
    std::string current() const
    {
        // The cast holds because TestSheet and TestRow make nothing but TestRows. Without a
        // current row the name is empty.
        return sheet.getCurrentRow() ? static_cast<TestRow*>(sheet.getCurrentRow())->name : "";
    }
    std::string press(const std::vector<INT>& keys)
    {
        WindowsDriver::pressKeys(keys);
        pump();
        return current();
    }
    std::string redraw()
    {
        // Earlier paints have been added to the same text.
        TestRow::drawn.clear();
        sheet.redrawAll(Paint::Now);
        return TestRow::drawn;
    }
    // Looked up each time, as tests remove rows. Once b is gone, index 1 is another row.
    CListSheetNode& b() { return *sheet.getRoot().getChildAt(1).toNode(); }

    // Four rows fit into the height of 40.
    TestSheet& sheet = *new TestSheet(*window,
        { .frame = { 0, 0, 100, 40 },
            .options = kView_TabStop | kView_Target,
            .binding = kBind_Scrollable | kBind_LimitTopLeft });
};

TEST_F(ListSheets, ShowTheRowsOfExpandedNodes)
{
    TestRow::loads = 0;
    EXPECT_EQ(redraw(), "a0 b0 e0 ");
    // Painting closed rows must not load what is in them.
    EXPECT_EQ(TestRow::loads, 0);
    EXPECT_EQ(heightOf(sheet.getContentRect()), 30);
    sheet.setNodeExpanded(b(), true, Paint::Now);
    // The fifth row, e, starts at 40 and is out of sight until the sheet is scrolled by one row.
    EXPECT_EQ(redraw(), "a0 b0 c1 d1 ");
    EXPECT_EQ(heightOf(sheet.getContentRect()), 50);
    sheet.scrollTo({ 0, 10 });
    EXPECT_EQ(redraw(), "b0 c1 d1 e0 ");

    // There is nothing in it.
    EXPECT_FALSE(sheet.getRoot().getChildAt(0).toNode()->setExpanded(true));
    b().removeChildAt(0);
    // Changes made to the nodes themselves need a new layout before the sheet shows them.
    sheet.relayout(Paint::Later);
    EXPECT_EQ(redraw(), "a0 b0 d1 e0 ");
    // Only d is left, so 5 is beyond the end, which must be put up with.
    b().moveChild(0, 5);
    b().clearChildren();
    sheet.relayout(Paint::Later);
    EXPECT_EQ(redraw(), "a0 b0 e0 ");

    // Brings c and d back after clearChildren(); they show once b is expanded in the second round.
    sheet.reloadNode(b(), Paint::Later);
    for (const bool isExpanded : { false, true }) {
        sheet.setChildrenExpanded(sheet.getRoot(), isExpanded, Paint::Later);
        EXPECT_EQ(redraw(), isExpanded ? "a0 b0 c1 d1 " : "a0 b0 e0 ");
    }
}

TEST_F(ListSheets, LoadAsManyLevelsAsTheyAreTold)
{
    // Returns how many nodes were loaded, and checks that loadTree() reports whether there were
    // any.
    const auto loadsOf = [&](CListSheetNode::Levels levels) {
        TestRow::loads = 0;
        const bool hasLoaded = sheet.getRoot().loadTree(levels);
        EXPECT_EQ(hasLoaded, TestRow::loads > 0);
        return TestRow::loads;
    };
    // a, b and e; then c and d.
    EXPECT_EQ(loadsOf(CListSheetNode::Levels::Shown), 3);
    // Loading b only made c and d. Going to all levels loads these two, and after that nothing is
    // left.
    EXPECT_EQ(loadsOf(CListSheetNode::Levels::All), 2);
    EXPECT_EQ(loadsOf(CListSheetNode::Levels::All), 0);
    b().discardChildren();
    EXPECT_EQ(b().getChildCount(), 0u);
    // Unlike a loaded node, b has to load again, and so do its new children: 3 in all.
    EXPECT_EQ(loadsOf(CListSheetNode::Levels::All), 3);
}

TEST_F(ListSheets, TellANodeThatItIsExpandedOrCollapsed)
{
    for (const bool isExpanded : { true, false }) {
        TestRow::onExpansion = [](bool) { throw std::runtime_error("test"); };
        EXPECT_THROW(sheet.setNodeExpanded(b(), isExpanded, Paint::Now), std::runtime_error);
        // A hook that throws undoes the change, so the node is as it was before.
        EXPECT_EQ(b().isExpanded(), !isExpanded);
        // Empty until the hook runs, which tells "not told" from "told false".
        std::optional<bool> told;
        TestRow::onExpansion = [&](bool now) { told = now; };
        sheet.setNodeExpanded(b(), isExpanded, Paint::Now);
        EXPECT_EQ(told, isExpanded);
    }
    // It may remove itself.
    TestRow::onExpansion = [&](bool) { sheet.getRoot().removeChildAt(1); };
    // The loop left b collapsed, so showing its child has to expand it. The hook then removes b
    // and the child with it in the middle of the call.
    sheet.showRow(b().getChildAt(0));
    EXPECT_EQ(redraw(), "a0 e0 ");
}

TEST_F(ListSheets, OpenMenusWhereTheirRowsWant)
{
    CMenu menu { { .id = "test/menu" } };
    new CCommandItem(menu, { .id = "test/item", .title = "Item" });
    sheet.setContextMenu(&menu);
    // Row a wants 30, 10 and its menu opens one pixel above that. The others open 4 right of the
    // mouse and 1 above it. The last point is below the three rows, on the empty part of the
    // sheet.
    for (const auto& [y, place] :
        { std::pair { 5, CPoint(30, 9) }, { 15, CPoint(9, 14) }, { 35, CPoint(9, 34) } }) {
        WindowsDriver::click(onScreen(5, y), VK_RBUTTON);
        pump();
        const auto menus = WindowsDriver::takeShownMenus();
        ASSERT_EQ(menus.size(), 1u);
        EXPECT_EQ(menus[0].place.x, 200 + place.x);
        EXPECT_EQ(menus[0].place.y, 100 + place.y);
    }
    CPointerEvent event;
    event.position = { 5, 15 };
    sheet.adjustTrackingCursor(event);
    EXPECT_EQ(TestRow::pointedAt, "b");
}

TEST_F(ListSheets, AreWalkedWithTheKeys)
{
    // With no current row, going up starts at the last one. Going down from there stays.
    EXPECT_EQ(press({ VK_UP }), "e");
    EXPECT_EQ(press({ VK_DOWN }), "e");
    EXPECT_EQ(press({ VK_UP }), "b");
    press({ VK_CONTROL, VK_RIGHT });
    EXPECT_TRUE(b().isExpanded());
    EXPECT_EQ(press({ VK_DOWN }), "c");
    EXPECT_EQ(press({ VK_DOWN }), "d");
    EXPECT_EQ(press({ VK_DOWN }), "e");
    EXPECT_EQ(press({ VK_UP }), "d");
    // The current row d is hidden now but remains current. Going up from it leads to c, which
    // expands b again.
    sheet.setNodeExpanded(b(), false, Paint::Now);
    EXPECT_EQ(press({ VK_UP }), "c");
    EXPECT_TRUE(b().isExpanded());
}

TEST_F(ListSheets, AreUsedWithTheMouse)
{
    click(5, 15);
    EXPECT_EQ(current(), "b");
    // The second press of a double click expands the row, so c is at 20 and d at 30 below.
    click(5, 15, 2);
    EXPECT_TRUE(b().isExpanded());
    click(5, 25);
    EXPECT_EQ(current(), "c");
    WindowsDriver::moveMouse(onScreen(5, 35));
    pump();
    EXPECT_EQ(sheet.getHotRow(), &b().getChildAt(1));

    // A menu may remove the row that it belongs to.
    struct Remover : CPane
    {
        Remover(CView& parent, std::function<void()> action)
            : CPane(parent, { .frame = parent.getContentRect(), .options = kView_Target })
            , action(std::move(action))
        {
        }
        bool handleCommand(const CCommandMessage& message) override
        {
            if (message.id() == CObjID("test/remove"))
                action();
            // Only its own command counts as handled; others go on.
            return message.id() == CObjID("test/remove");
        }
        std::function<void()> action;
    } remover(*window, [&] {
        // Runs while the menu of d is being handled, and d is one of the rows removed.
        b().clearChildren();
        sheet.relayout(Paint::Now);
    });
    CMenu menu { { .id = "test/menu", .target = &remover } };
    new CCommandItem(menu, { .id = "test/remove", .title = "Remove" });
    sheet.setContextMenu(&menu);
    WindowsDriver::chooseFromNextMenu(u"Remove");
    WindowsDriver::click(onScreen(5, 35), VK_RBUTTON);
    pump();
    EXPECT_EQ(WindowsDriver::takeShownMenus().size(), 1u);
}

TEST_F(ListSheets, SayWhatRowsDoThatDoNotSayItThemselves)
{
    // Gives its size and nothing else, so the sheet's own methods have to answer for it.
    struct Row : CListSheetNode
    {
        CPoint measure() override { return { 30, 10 }; }
    };
    struct BusyRow : Row
    {
        // Takes the press itself, in place of the base class.
        void mouseDown(const CMouseEvent&, CPoint) override { ++pressed; }
        int32_t pressed = 0;
    };
    struct Root : CListSheetRoot
    {
        using CListSheetRoot::CListSheetRoot;
        void loadChildren() override
        {
            for (int32_t row = 0; row < 2; ++row)
                appendChild(std::make_unique<Row>());
            appendChild(std::make_unique<BusyRow>());
        }
    };
    struct Sheet : CListSheet
    {
        using CListSheet::CListSheet;
        std::unique_ptr<CListSheetRoot> createRootNode() override { return std::make_unique<Root>(*this); }
        void note(const char* what, const CListSheetSlot& row, CPoint point = {})
        {
            // For example "down1@3 " for the row with index 1, pressed 3 pixels below its top. The
            // index is found in the root, where all these rows are.
            log += what + std::to_string(getRoot().indexOfChild(&row)) + '@' + std::to_string(point.y) + ' ';
        }
        void eraseRowBackground(CListSheetSlot& row, const RowPaint& paint) override
        {
            note("erase", row);
            // Black, so that the picture shows which parts the rows erased.
            paint.port.fillRect(paint.rect, CBrush(kBlack));
        }
        CellMenu getRowContextMenu(CListSheetSlot& row, CPoint point) override
        {
            note("menu", row, point);
            // Only the first row has a menu.
            return { &row == &getRoot().getChildAt(0) ? menu : nullptr };
        }
        Anchor getRowMenuPlacement(CListSheetSlot&, CPoint) override { return { { 20, 0 } }; }
        CCursor& setRowCursor(CListSheetSlot& row, const CPointerEvent& event, CPoint point) override
        {
            note("cursor", row, point);
            return CListSheet::setRowCursor(row, event, point);
        }
        void rowMouseDown(CListSheetSlot& row, const CMouseEvent&, CPoint point) override
        {
            note("down", row, point);
        }
        bool rowMultiClick(CListSheetSlot& row, const CMouseEvent&, uint32_t count, CPoint point) override
        {
            note(count == 2 ? "double" : "more", row, point);
            return true;
        }
        std::string log;
        CMenu* menu = nullptr;
    };
    CMenu menu { { .id = "test/menu" } };
    new CCommandItem(menu, { .id = "test/item", .title = "Item" });
    // It covers the same place in the window as the sheet made below.
    sheet.hide();
    Sheet own(*window, { .frame = { 0, 0, 100, 40 } });
    own.menu = &menu;
    own.initializeTree();
    EXPECT_TRUE(own.getRoot().isLoaded());
    // Setting up loads the root only; a row waits until its children are needed.
    EXPECT_FALSE(own.getRoot().getChildAt(0).toNode()->isLoaded());
    pump();
    const auto logOf = [&](const Hook& action) {
        own.log.clear();
        action();
        // What the action left waiting is logged before the text is read.
        pump();
        return own.log;
    };
    EXPECT_EQ(logOf([&] { own.redrawAll(Paint::Now); }), "erase0@0 erase1@0 erase2@0 ");
    const auto isBlack = [&](int32_t y) {
        const WindowsDriver::Picture picture = WindowsDriver::pictureOf(window->getHandle());
        // The pixels lie row by row, so y times the width plus 5 is the sixth pixel of row y.
        return (picture.pixels.at(static_cast<std::size_t>(y * picture.width + 5)) & 0xFFFFFF) == 0;
    };
    EXPECT_TRUE(isBlack(5) && isBlack(25) && !isBlack(35)) << "the sheet paints the rest only";
    CPointerEvent event;
    event.position = { 5, 12 };
    // 12 is 2 pixels into the second row. The row's menu is asked for before its cursor.
    EXPECT_EQ(logOf([&] { own.adjustTrackingCursor(event); }), "menu1@2 cursor1@2 ");
    // Looks for parts of the text, as painting and cursors may add their own entries.
    EXPECT_THAT(logOf([&] { click(5, 13, 2); }),
        testing::AllOf(testing::HasSubstr("down1@3 "), testing::HasSubstr("double1@3 ")));
    click(5, 25);
    EXPECT_EQ(static_cast<BusyRow&>(own.getRoot().getChildAt(2)).pressed, 1);
    WindowsDriver::click(onScreen(5, 5), VK_RBUTTON);
    pump();
    const auto menus = WindowsDriver::takeShownMenus();
    ASSERT_EQ(menus.size(), 1u);
    // The window's 200 and the 20 from getRowMenuPlacement(), wherever the mouse was.
    EXPECT_EQ(menus[0].place.x, 220);
}

TEST_F(ListSheets, ForgetRowsThatGo)
{
    sheet.setNodeExpanded(b(), true, Paint::Now);
    sheet.setCurrentRow(&b().getChildAt(1), Paint::Now);
    // Takes away b, and with it the current row d, which the sheet must forget at once.
    sheet.getRoot().removeChildAt(1);
    EXPECT_EQ(sheet.getCurrentRow(), nullptr);
    sheet.relayout(Paint::Now);
    // Without a current row, going down starts at the first one.
    EXPECT_EQ(press({ VK_DOWN }), "a");
}

TEST_F(ListSheets, BearARowThatGoesWhileItIsChosen)
{
    CMenu menu { { .id = "test/menu" } };
    new CCommandItem(menu, { .id = "test/remove", .title = "Remove" });
    for (const char* before : { "", "a" }) {
        SCOPED_TRACE(before);
        sheet.setCurrentRow(*before ? &sheet.getRoot().getChildAt(0) : nullptr, Paint::Now);
        // With nothing chosen before, the hook runs as b is selected and removes b itself. With a
        // chosen, it runs as a is deselected and removes the row about to be selected.
        TestRow::onSelection = [&] { sheet.getRoot().removeChildAt(1); };
        // Selects the row before opening its menu. The row is gone by then, so no menu may open
        // and no row is current.
        sheet.openContextMenu({}, menu, sheet.getRoot().getChildAt(1), true);
        EXPECT_EQ(current(), "");
        EXPECT_TRUE(WindowsDriver::takeShownMenus().empty());
    }
    // The first round removed b and the second e, which had moved up to index 1.
    EXPECT_EQ(sheet.getRoot().getChildCount(), 1u);
}

}
}
