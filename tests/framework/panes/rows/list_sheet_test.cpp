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
    explicit TestRow(std::string name, std::vector<std::string> below = {})
        : name(std::move(name))
        , below(std::move(below))
    {
    }
    void setSelected(bool isSelected) override
    {
        CListSheetNode::setSelected(isSelected);
        run(std::exchange(onSelection, {}));
    }
    void draw(const RowPaint& paint) override { drawn += name + std::to_string(paint.depth) + ' '; }

    inline static std::string drawn;
    inline static int loads = 0;
    // Of whichever is selected next, or no longer.
    inline static Hook onSelection;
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
};

class TestSheet : public CListSheet
{
public:
    using CListSheet::CListSheet;

protected:
    void loadRootChildren(CListSheetNode& root) override
    {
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
        sheet.takeTarget(Resign::Ask);
        pump();
    }
    std::string current() const
    {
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
        TestRow::drawn.clear();
        sheet.redrawAll(Paint::Now);
        return TestRow::drawn;
    }
    CListSheetNode& b() { return *sheet.getRoot().getChildAt(1).toNode(); }

    TestSheet& sheet = *new TestSheet(*window,
        { .frame = { 0, 0, 100, 40 },
            .options = kView_TabStop | kView_Target,
            .binding = kBind_Scrollable | kBind_LimitTopLeft });
};

TEST_F(ListSheets, ShowTheRowsOfExpandedNodes)
{
    TestRow::loads = 0;
    EXPECT_EQ(redraw(), "a0 b0 e0 ");
    EXPECT_EQ(TestRow::loads, 0);
    EXPECT_EQ(heightOf(sheet.getContentRect()), 30);
    sheet.setNodeExpanded(b(), true, Paint::Now);
    EXPECT_EQ(redraw(), "a0 b0 c1 d1 ");
    EXPECT_EQ(heightOf(sheet.getContentRect()), 50);
    sheet.scrollTo({ 0, 10 });
    EXPECT_EQ(redraw(), "b0 c1 d1 e0 ");

    // There is nothing in it.
    EXPECT_FALSE(sheet.getRoot().getChildAt(0).toNode()->setExpanded(true));
    b().removeChildAt(0);
    sheet.relayout(Paint::Later);
    EXPECT_EQ(redraw(), "a0 b0 d1 e0 ");
    b().moveChild(0, 5);
    b().clearChildren();
    sheet.relayout(Paint::Later);
    EXPECT_EQ(redraw(), "a0 b0 e0 ");

    sheet.reloadNode(b(), Paint::Later);
    for (const bool isExpanded : { false, true }) {
        sheet.setChildrenExpanded(sheet.getRoot(), isExpanded, Paint::Later);
        EXPECT_EQ(redraw(), isExpanded ? "a0 b0 c1 d1 " : "a0 b0 e0 ");
    }
}

TEST_F(ListSheets, AreWalkedWithTheKeys)
{
    EXPECT_EQ(press({ VK_UP }), "e");
    EXPECT_EQ(press({ VK_DOWN }), "e");
    EXPECT_EQ(press({ VK_UP }), "b");
    press({ VK_CONTROL, VK_RIGHT });
    EXPECT_TRUE(b().isExpanded());
    EXPECT_EQ(press({ VK_DOWN }), "c");
    EXPECT_EQ(press({ VK_DOWN }), "d");
    EXPECT_EQ(press({ VK_DOWN }), "e");
    EXPECT_EQ(press({ VK_UP }), "d");
    sheet.setNodeExpanded(b(), false, Paint::Now);
    EXPECT_EQ(press({ VK_UP }), "c");
    EXPECT_TRUE(b().isExpanded());
}

TEST_F(ListSheets, AreUsedWithTheMouse)
{
    click(5, 15);
    EXPECT_EQ(current(), "b");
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
            return message.id() == CObjID("test/remove");
        }
        std::function<void()> action;
    } remover(*window, [&] {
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

TEST_F(ListSheets, ForgetRowsThatGo)
{
    sheet.setNodeExpanded(b(), true, Paint::Now);
    sheet.setCurrentRow(&b().getChildAt(1), Paint::Now);
    sheet.getRoot().removeChildAt(1);
    EXPECT_EQ(sheet.getCurrentRow(), nullptr);
    sheet.relayout(Paint::Now);
    EXPECT_EQ(press({ VK_DOWN }), "a");
}

TEST_F(ListSheets, BearARowThatGoesWhileItIsChosen)
{
    CMenu menu { { .id = "test/menu" } };
    new CCommandItem(menu, { .id = "test/remove", .title = "Remove" });
    for (const char* before : { "", "a" }) {
        SCOPED_TRACE(before);
        sheet.setCurrentRow(*before ? &sheet.getRoot().getChildAt(0) : nullptr, Paint::Now);
        TestRow::onSelection = [&] { sheet.getRoot().removeChildAt(1); };
        sheet.openContextMenu({}, menu, sheet.getRoot().getChildAt(1), true);
        EXPECT_EQ(current(), "");
        EXPECT_TRUE(WindowsDriver::takeShownMenus().empty());
    }
    EXPECT_EQ(sheet.getRoot().getChildCount(), 1u);
}

}
}
