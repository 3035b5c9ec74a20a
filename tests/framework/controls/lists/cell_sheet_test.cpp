/*
 * Tests how a cell sheet lays out, draws, scrolls and selects its cells, and how clicks, a band
 * and a context menu act on them. The helper sheet fills itself with items of given heights and
 * records in public fields what it draws, while its items write clicks and commands into the log
 * that the sheet owns. A test that feeds mouse input to WindowsDriver calls pump() so that it is
 * handled, then compares those records, the selection or single pixels. Positions in the window
 * equal positions in the sheet, whose frame begins at 0, 0.
 */
#include "framework/controls/lists/cell_sheet.h"

#include "framework/controls/lists/cell_band_selector.h"
#include "framework/views/builders/build_context.h"
#include "framework/views/menus/command_item.h"
#include "framework/views/menus/menu.h"
#include "standins/windows/drawing_driver.h"
#include "tests/framework/controls/lists/listening_pane.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

// What the items have heard.
struct Log
{
    std::vector<std::string> lines;
    Hook onCommand;
};

class Item final : public CCellSheetItem
{
public:
    Item(CCellSheet& sheet, Log& log, int32_t height)
        : CCellSheetItem(sheet)
        , m_log(log)
        , m_height(height)
    {
    }
    bool multiClick(const CMouseEvent&, uint32_t count, const CellPlace& place) override
    {
        m_log.lines.push_back("click " + std::to_string(count) + " in " + std::to_string(place.index) + " at "
            + std::to_string(place.point.x) + "," + std::to_string(place.point.y));
        return true;
    }
    bool handleCommand(const CCommandMessage&) override
    {
        // The line is written before the hook runs, because the hook may delete the sheet and with
        // it this item and the log. Nothing after run() may touch a member.
        m_log.lines.push_back("command for " + std::to_string(getSheet().indexOfItem(this)));
        run(m_log.onCommand);
        return true;
    }

protected:
    // Takes all the width on offer and the fixed height. The height matters only with
    // kCellSheet_SizeVariable; elsewhere rows are as high as cellSize, so tests there pass heights
    // such as 1 just to have items.
    CPoint measureSize(CPoint available) override { return { available.x, m_height }; }

private:
    Log& m_log;
    int32_t m_height;
};

class Sheet : public CCellSheet
{
public:
    Sheet(CView& parent, const CellParameters& cells, std::vector<int32_t> heights = {})
        : CCellSheet(parent,
            { .frame = { 0, 0, 100, 80 },
                .options = kView_TabStop | kView_ContextClick,
                .binding = kBind_Sizeable | kBind_Scrollable | kBind_LimitTopLeft,
                .id = "test/sheet" },
            cells)
        , m_heights(std::move(heights))
    {
        // Done here and not left to the base constructor: virtual calls reach the overrides below
        // only from now on, and the items need m_heights and log to exist.
        reloadCells(Paint::Later);
    }
    int32_t getSourceCount() override
    {
        for (const int32_t height : m_heights)
            insertItemAt(getItemCount(), std::make_unique<Item>(*this, log, height));
        // Without heights there are no items, and the base class gives the count, as for the 1000
        // bare cells of the drawing test.
        return m_heights.empty() ? CCellSheet::getSourceCount() : getItemCount();
    }
    void drawCell(const CellPaint& cell) override
    {
        // A hovered cell is recorded as its index plus 100, so 141 is cell 41 under the mouse.
        // This can be told apart only while the cells in view have indexes below 100.
        drawn.push_back(cell.index + (cell.isHovered ? 100 : 0));
        CCellSheet::drawCell(cell);
    }
    void eraseCell(const CellPaint& cell) override
    {
        if (cell.index == ownCell)
            cell.port.fillRect(cell.rect, CBrush(CColor(0x0000FF)));
        else
            CCellSheet::eraseCell(cell);
    }
    void drawBandFrame(CSystemPort& port, const CRect& rect) override
    {
        // A frame drawn again at the same place counts once, so the list holds the successive
        // shapes of the band and not the number of paints.
        if (bands.empty() || bands.back() != rect)
            bands.push_back(rect);
        CCellSheet::drawBandFrame(port, rect);
    }
    void primaryMouseDown(const CMouseEvent& event) override
    {
        if (selectsByBand)
            CCellBandSelector(*this).track(event);
        else
            CCellSheet::primaryMouseDown(event);
    }

    std::vector<int32_t> drawn;
    Log log;
    std::vector<CRect> bands;
    bool selectsByBand = false;
    int32_t ownCell = -1;

private:
    std::vector<int32_t> m_heights;
};

class CellSheets : public WindowFixture
{
protected:
    uint32_t pixel(INT x, INT y) const
    {
        // Reads what is in the window now, without painting first. The mask drops the top byte,
        // which is no part of the colour compared.
        const WindowsDriver::Picture picture = WindowsDriver::pictureOf(window->getHandle());
        return picture.pixels.at(static_cast<std::size_t>(y * picture.width + x)) & 0xFFFFFF;
    }

    ListeningPane& group = *new ListeningPane(*window);
};

TEST_F(CellSheets, DrawWhatCanBeSeen)
{
    auto& sheet = *new Sheet(group, { .cellSize = { 20, 20 }, .spacing = { 4, 4 }, .count = 1000 });
    pump();
    // A cell and its gap take 24, so columns start at 0, 24, 48 and 72, and a fifth would need to
    // reach 116 of 100. Rows start at the same places, the last one cut off at 80: 4 times 4
    // cells.
    EXPECT_EQ(sheet.drawn.size(), 16u);
    EXPECT_EQ(pixel(5, 5), 0x4D4D4Du);
    EXPECT_EQ(pixel(21, 5), 0u) << "gaps are black";
    EXPECT_EQ(pixel(98, 5), 0x4D4D4Du) << "beside the cells";
    sheet.ownCell = 1;
    // Cell 1 covers 24 to 44 across. Paint::Now matters, as the pixel is read with no pump in
    // between.
    sheet.invalidateCell(1, Paint::Now);
    EXPECT_EQ(pixel(30, 5), 0x0000FFu);
    sheet.drawn.clear();
    sheet.scrollTo({ 0, 240 });
    // 240 is ten rows of 24, with four cells each, so cell 40 is the first in view.
    EXPECT_THAT(sheet.drawn, testing::Each(testing::Ge(40)));
    sheet.drawn.clear();
    WindowsDriver::moveMouse(onScreen(30, 5));
    pump();
    // At 30, 5 the mouse is in column 1 of row 10, which is cell 41. The limit below it makes sure
    // that hovering does not repaint all 16 cells.
    EXPECT_THAT(sheet.drawn, testing::Contains(141));
    EXPECT_LE(sheet.drawn.size(), 9u);
    WindowsDriver::turnWheel(onScreen(30, 5), -120);
    pump();
    // The mouse has not moved, yet row 12 is now under it: 12 times 4 plus 1 is 49.
    EXPECT_THAT(sheet.drawn, testing::Contains(149)) << "the cell that has come under the mouse";
}

TEST_F(CellSheets, CountClicksCellByCell)
{
    auto& sheet = *new Sheet(group, { .options = kCellSheet_OneDimension, .cellSize = { 10, 3 } }, { 1, 1 });
    // One after the other, less than three pixels apart.
    for (const INT y : { 2, 3, 4, 1 }) {
        WindowsDriver::moveMouse(onScreen(50, y));
        WindowsDriver::pressButton(VK_LBUTTON);
        WindowsDriver::releaseButton(VK_LBUTTON);
        pump();
    }
    // Rows are 3 high, so y 2 and 1 lie in cell 0, and 3 and 4 in cell 1. Only the clicks at 3 and
    // 4 follow each other in one cell; the last click starts a new count although it is near in
    // time and place. The point is relative to the cell: 4 less 3 is 1.
    EXPECT_THAT(sheet.log.lines, ElementsAre("click 2 in 1 at 50,1"));
    EXPECT_EQ(sheet.getSelectionRange(), (CellSelection::Extent { 0, 0, 1 }));
}

TEST_F(CellSheets, HaveCellsOfAllHeights)
{
    auto& sheet = *new Sheet(group,
        { .options = kCellSheet_OneDimension | kCellSheet_SizeVariable,
            .cellSize = { 10, 10 },
            .spacing = { 0, 2 } },
        { 15, 30, 20 });
    // 15 + 2 + 30 + 2 + 20 is 69: the gap lies between cells and not after the last. Cell 1
    // therefore starts at 17, the point tested next.
    EXPECT_EQ(sheet.getContentRect(), CRect(0, 0, 100, 69));
    EXPECT_EQ(sheet.hitTest({ 50, 17 }), 1);
    // Taking away the last cell takes its gap too: 15 + 2 + 30 is 47.
    sheet.setCellCount(2, 2);
    EXPECT_EQ(sheet.getContentRect(), CRect(0, 0, 100, 47));
}

TEST_F(CellSheets, ChangeTheirCellsAsIfMadeSo)
{
    const CellParameters plain { .cellSize = { 20, 20 } };
    struct Case
    {
        std::function<void(CCellSheet&)> change;
        CellParameters cells;
    };
    const std::vector<Case> cases {
        { [](CCellSheet& sheet) {
             sheet.setCellSpacing({ 4, 2 });
         },
            { .cellSize = { 20, 20 }, .spacing = { 4, 2 } } },
        { [](CCellSheet& sheet) {
             sheet.setFrameInsets({ 1, 2, 3, 4 });
         },
            { .insets = { 1, 2, 3, 4 }, .cellSize = { 20, 20 } } },
        { [](CCellSheet& sheet) { sheet.setFlowRight(true); },
            { .options = kCellSheet_FlowRight, .cellSize = { 20, 20 } } },
        { [](CCellSheet& sheet) {
             sheet.setOneDimension(true);
             sheet.setSizeVariable(true);
             sheet.setVariableResizes(true);
         },
            { .options = kCellSheet_OneDimension | kCellSheet_SizeVariable | kCellSheet_VariableResizes,
                .cellSize = { 20, 20 } } },
    };
    // Each case compares a sheet changed by setters with one constructed with the same parameters.
    // A setter that stores its value but does not lay out the cells again would pass the first
    // check and fail on the content rect or the cell area.
    for (std::size_t place = 0; place < cases.size(); ++place) {
        auto& changed = *new Sheet(group, plain, { 15, 30, 20 });
        cases[place].change(changed);
        auto& made = *new Sheet(group, cases[place].cells, { 15, 30, 20 });
        EXPECT_EQ(changed.getCells(), made.getCells()) << place;
        EXPECT_EQ(changed.getContentRect(), made.getContentRect()) << place;
        EXPECT_EQ(changed.getCellArea(), made.getCellArea()) << place;
    }
}

TEST_F(CellSheets, SelectCellsByABand)
{
    auto& sheet = *new Sheet(
        group, { .options = kCellSheet_MultiSelect, .cellSize = { 20, 20 } }, std::vector<int32_t>(20, 20));
    sheet.selectsByBand = true;
    // Chosen quietly so that it adds nothing to group.codes. The band has to drop this cell again,
    // as the range expected below ends at 7.
    sheet.selectCell(19, Extend::No, Toggle::No, CCellSheet::kQuietly);
    WindowsDriver::drag({ onScreen(25, 25), onScreen(70, 50), onScreen(50, 30) });
    pump();
    // Five columns fit, so 25, 25 is in cell 6. The band first reaches 70, 50 and covers cells of
    // two rows, then shrinks to 50, 30, which leaves only 6 and 7. An extent reads first, last,
    // count.
    EXPECT_EQ(sheet.getSelectionRange(), (CellSelection::Extent { 6, 7, 2 }));
    EXPECT_EQ(
        sheet.bands, (std::vector<CRect> { { 25, 25, 26, 26 }, { 25, 25, 71, 51 }, { 25, 25, 51, 31 } }));
    EXPECT_THAT(group.codes, ElementsAre(6, 7, 7, 7, 8, 2));
    // This point was on the left edge of the last band, which ran from 25 to 31 downwards.
    EXPECT_EQ(pixel(25, 28), 0x4D4D4Du) << "the band is gone";
}

TEST_F(CellSheets, OpenTheirMenuForACell)
{
    auto& sheet =
        *new Sheet(group, { .options = kCellSheet_OneDimension, .cellSize = { 10, 20 } }, { 1, 1, 1 });
    CMenu menu({ .id = "test/menu" });
    new CCommandItem(menu, { .id = CObjID::commandID("test/remove"), .title = "Remove" });
    // The choice is arranged before the click, so that it is ready when the menu opens.
    const auto chooseFor = [&](INT y) {
        WindowsDriver::chooseFromNextMenu(u"Remove");
        WindowsDriver::click(onScreen(50, y), VK_RBUTTON);
        pump();
    };
    click(50, 45);
    sheet.setContextMenu(&menu);
    chooseFor(25);
    chooseFor(70);
    // The three rows end at 60, so y 70 meets no cell and adds no line. The command goes to the
    // cell under the mouse, while the selection stays on cell 2, clicked before.
    EXPECT_THAT(sheet.log.lines, ElementsAre("command for 1"));
    EXPECT_EQ(sheet.getSelectionRange(), (CellSelection::Extent { 2, 2, 1 }));
    sheet.setContextMenu(nullptr);
    WindowsDriver::click(onScreen(50, 5), VK_RBUTTON);
    pump();
    EXPECT_EQ(sheet.getSelectionRange(), (CellSelection::Extent { 0, 0, 1 })) << "a click like any other";
    sheet.setContextMenu(&menu);
    // The sheet is deleted while its own item handles the command, so the menu code has to return
    // without using either.
    sheet.log.onCommand = [&] { delete &sheet; };
    chooseFor(25);
    EXPECT_EQ(group.getChildCount(), 0u);
}

TEST_F(CellSheets, AreBuiltFromDescriptions)
{
    CBuildContext context;
    context.define("cell_size", 20).define("cell_spacing_x", 4).define("cell_count", 10);
    context.define("cell_flow_right", 1).define("frame_size_top", 5);
    context.attributes.left = context.attributes.top = 0;
    context.attributes.width = 100;
    context.attributes.height = 50;
    const CCellSheet& sheet = *new CCellSheet(*window, context);
    EXPECT_EQ(sheet.getCells(),
        (CellParameters { kCellSheet_FlowRight, { 0, 5, 0, 0 }, { 20, 20 }, { 4, 0 }, 10 }));
    // The top inset leaves 45 of the 50, room for two rows of 20. Ten cells flowing right then
    // make five columns: 5 times 20 plus 4 gaps of 4 is 116.
    EXPECT_EQ(sheet.getContentRect(), CRect(0, 0, 116, 45));
}

}
}
