/*
 * Tests tool grids, tool buttons and menu panes in a real window. A TestGroup owns its tools and
 * points at the current one; a CToolSet holds the groups, and the buttons find their group or tool
 * in the set by id. A click changes the set, and the buttons that match the current group and tool
 * are then on. When a test writes a group's current tool directly, the buttons have to be told
 * afterwards. The menu test reads back which menus WindowsDriver recorded as shown, and where.
 */
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/picture.h"
#include "framework/panes/grids/tool_button.h"
#include "framework/panes/grids/tool_grid.h"
#include "framework/panes/popups/menu_bar_pane.h"
#include "framework/panes/popups/menu_popup.h"
#include "framework/views/builders/build_context.h"
#include "framework/views/menus/command_item.h"
#include "tests/framework/views/window_fixture.h"

namespace Zalmo {
namespace {

struct TestTool final : CTool
{
    TestTool(CToolGroup& group, CObjID id)
        : group(group)
        , id(id)
    {
    }
    CToolGroup* getGroup() override { return &group; }
    const CPicture& getPicture() override { return picture; }

    // A reference, so the group has to outlive its tools. It does, because each tool is owned by
    // the group that it names.
    CToolGroup& group;
    CObjID id;
    CPicture picture;
};

struct TestGroup : CToolGroup
{
    // At least one name is needed: front() below has no meaning for an empty list.
    TestGroup(CObjID id, std::initializer_list<const char*> names)
        : id(id)
    {
        for (const char* name : names)
            tools.push_back(std::make_unique<TestTool>(*this, name));
        current = tools.front().get();
    }
    CObjID getID() const override { return id; }
    CTool* findTool(CObjID wanted) override
    {
        const auto found = std::ranges::find_if(tools, [&](const auto& tool) { return tool->id == wanted; });
        // Null for an id of another group: "line" is not found among the brushes, so a search can
        // go on elsewhere.
        return found == tools.end() ? nullptr : found->get();
    }
    CTool* getCurrentTool() override { return current; }
    // Remembers the tool and tells nobody. Buttons change when the set updates them.
    void setCurrentTool(CTool& tool) override { current = &tool; }

    CObjID id;
    std::vector<std::unique_ptr<TestTool>> tools;
    // Points into tools, which owns it. It stays as it is while another group is in use, so a
    // group comes back with the tool it had last.
    CTool* current;
};

using ToolGrids = WindowFixture;

TEST_F(ToolGrids, PutTheirChildrenIntoCells)
{
    // The given corner is that of the cells, and the frame grows around them. Across: 3 * 8 + 2 *
    // 2 = 28, so from 10 - 1 = 9 to 10 + 28 + 3 = 41. Down: 2 * 6 + 1 = 13, so from 10 - 2 = 8 to
    // 10 + 13 + 4 = 27.
    const CGridPane grid(*window, { .frame = { 10, 10, 0, 0 } },
        { .count = { 3, 2 }, .cellSize = { 8, 6 }, .spacing = { 2, 1 }, .frame = { 1, 2, 3, 4 } });
    EXPECT_EQ(grid.getFrame(), CRect(9, 8, 41, 27));
    // Cell 4 is the second one in the second row, counted from the pane's own corner: 1 + 8 + 2 =
    // 11 and 2 + 6 + 1 = 9.
    EXPECT_EQ(grid.getInteriorRect(4), CRect(11, 9, 19, 15));

    CBuildContext context;
    context.define("cell_count_x", 3).define("tool_frame", CToolGrid::kToolFrame_LDiv);
    // Writes the size into the attributes of the same context from which the grid is built below.
    CToolGrid::fillDefaults(context);
    EXPECT_EQ(CPoint(context.attributes.width, context.attributes.height), CPoint(93, 27));
    EXPECT_EQ(CToolGrid(*window, context).getInteriorRect(0).left, 4);
}

TEST_F(ToolGrids, ButtonsOfASetShowItsTool)
{
    TestGroup brushes("brushes", { "brush", "pencil" }), shapes("shapes", { "line" });
    // Held by a pointer so that it can go before the buttons do. It has the default id, since the
    // buttons below name no set.
    auto set = std::make_unique<CToolSet>(CToolSet::getDefaultID());
    set->addGroup(brushes);
    set->addGroup(shapes);
    auto& grid = *new CToolGrid(*window, {}, { 4, 1 });
    std::vector<CToolButton*> buttons;
    for (const char* id : { "brushes", "brush", "pencil" }) {
        // The number of buttons so far is the cell of the next one: 0, 1, 2.
        const int32_t part = static_cast<int32_t>(buttons.size());
        buttons.push_back(new CToolButton(grid, { .frame = grid.getInteriorRect(part), .id = id }));
    }
    const auto states = [&] {
        std::string text;
        // One digit for each button in the order brushes, brush, pencil, so "110" is the group and
        // its first tool.
        for (const CToolButton* button : buttons)
            text += button->isOn() ? '1' : '0';
        return text;
    };
    EXPECT_EQ(states(), "110");
    // Lies in the third cell, on the pencil.
    click(70, 10);
    EXPECT_EQ(states(), "101");
    // The tool belongs to the shapes, so the brushes are no longer the current group and their
    // button goes off too.
    set->selectTool("line");
    EXPECT_EQ(states(), "000");
    // The group button brings back the pencil, which its group still remembers, and not the first
    // tool.
    click(10, 10);
    EXPECT_EQ(states(), "101");

    // Things now go in an awkward order: the group, then a button, then the set. The two buttons
    // that are left have nothing to choose from, and a click on them must change nothing.
    set->removeGroup(brushes);
    EXPECT_EQ(states(), "000");
    delete buttons.back();
    buttons.pop_back();
    set.reset();
    click(10, 10);
    EXPECT_EQ(states(), "00");
}

TEST_F(ToolGrids, ButtonsFollowAProgramThatChangesAGroup)
{
    struct Button : CToolButton
    {
        using CToolButton::CToolButton;
        void draw(const CPaintRecord& record) override
        {
            ++drawn;
            CToolButton::draw(record);
        }
        int32_t drawn = 0;
    };
    TestGroup brushes("brushes", { "brush", "pencil" }), shapes("shapes", { "line", "box" });
    CToolSet set("test/tools");
    set.addGroup(brushes);
    set.addGroup(shapes);
    Button brushGroup(*window, { .frame = { 0, 0, 20, 20 }, .id = "brushes" }, "test/tools");
    Button pencil(*window, { .frame = { 20, 0, 40, 20 }, .id = "pencil" }, "test/tools");
    Button shapeGroup(*window, { .frame = { 40, 0, 60, 20 }, .id = "shapes" }, "test/tools");
    EXPECT_TRUE(brushGroup.isGroupButton() && !brushGroup.isToolButton());
    EXPECT_TRUE(pencil.isToolButton() && !pencil.isGroupButton());
    EXPECT_TRUE(pencil.getToolSet() == &set && pencil.getGroup() == &brushes);

    // Those that stay as they are are not painted again; the shapes have another picture.
    struct Case
    {
        TestGroup& group;
        std::array<int32_t, 3> drawn;
    };
    for (const Case& each : { Case { brushes, { 1, 1, 0 } }, { shapes, { 0, 0, 1 } } }) {
        // Paints what is still waiting, so that it is not counted below.
        window->update();
        brushGroup.drawn = pencil.drawn = shapeGroup.drawn = 0;
        // Changes the group behind the set's back. First the brushes go from brush to pencil,
        // which concerns the first two buttons; then the shapes go from line to box, which
        // concerns the third though it stays off.
        each.group.current = each.group.tools.back().get();
        set.updateButtons();
        EXPECT_EQ((std::array { brushGroup.drawn, pencil.drawn, shapeGroup.drawn }), each.drawn);
    }
    EXPECT_TRUE(brushGroup.isOn() && pencil.isOn() && !shapeGroup.isOn());

    brushes.current = brushes.tools.front().get();
    // Without updateButtons a single button can still catch up by itself.
    pencil.updateForToolSet(Paint::Now);
    EXPECT_FALSE(pencil.isOn());
}

TEST_F(ToolGrids, MenusOpenFromBarsAndArrows)
{
    CMenu file { { .id = "file", .title = "File" } }, edit { { .id = "edit", .title = "Edit" } };
    new CCommandItem(file, { .id = "open", .title = "Open" });
    new CCommandItem(edit, { .id = "copy", .title = "Copy" });

    CMenuBarPane bar(
        *window, { .frame = { 0, 0, 100, 20 } }, CDrawTools::instance(true)->getUIFont(), { &file, &edit });
    const CRect cell = bar.getCellFrame(1);
    EXPECT_EQ(cell.left, bar.getCellFrame(0).right);
    const auto picture = [&] {
        // The window is active then, and the mouse not over the bar.
        click(50, 60);
        return WindowsDriver::pictureOf(window->getHandle()).pixels;
    };
    const auto before = picture();
    // Without the alpha byte, as the pixels are compared below.
    const uint32_t textColor = CDrawTools::instance(true)->getColor(kColor_Text).argb() & 0xFFFFFF;
    EXPECT_TRUE(std::ranges::any_of(before, [=](uint32_t pixel) { return (pixel & 0xFFFFFF) == textColor; }))
        << "the titles can be read in a dark theme";
    WindowsDriver::chooseFromNextMenu(u"");
    // Five pixels into the second title, hence the edit menu.
    click(cell.left + 5, 10);
    auto menus = WindowsDriver::takeShownMenus();
    ASSERT_EQ(menus.size(), 1u);
    EXPECT_EQ(menus[0].items[0].text, u"Copy");
    EXPECT_EQ(picture(), before) << "a menu can be used before it was opened";
    // The window begins at 200 on the screen, and the menu at the left edge of its title.
    EXPECT_EQ(menus[0].place.x, 200 + cell.left);
    // Still in the bar but to the right of the last title.
    click(95, 10);
    EXPECT_TRUE(WindowsDriver::takeShownMenus().empty());

    CFlyoutPopup flyout(*window, { .frame = { 0, 40, 18, 53 } });
    click(5, 45);
    EXPECT_TRUE(WindowsDriver::takeShownMenus().empty());
    flyout.setMenu(&edit);
    WindowsDriver::chooseFromNextMenu(u"");
    click(5, 45);
    menus = WindowsDriver::takeShownMenus();
    ASSERT_EQ(menus.size(), 1u);
    // The window's top at 100 and the flyout's bottom at 53 make 153; the menu begins one pixel
    // higher.
    EXPECT_EQ(menus[0].place.y, 152);
}

}
}
