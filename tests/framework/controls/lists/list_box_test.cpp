/*
 * Tests the selection, keyboard, numbering, row size and scrolling of a list box. makeList() puts
 * a list of equal rows into a pane that records the codes it receives, and gestures on that list
 * are checked through the selected rows and those codes. Rows count from 0 in clickRow(),
 * selected(), itemAt() and getItem(), but from 1 in calls such as removeItem() and selectNumber(),
 * so the same row has two numbers in many tests.
 */
#include "framework/controls/lists/list_box.h"

#include "framework/controls/scrolling/scroller.h"
#include "framework/controls/sliders/slider_control.h"
#include "framework/pixmaps/memory_pixmap.h"
#include "tests/framework/controls/lists/listening_pane.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

// Rows are 15 high in the built-in face, and 5 can be seen.
class ListBoxes : public WindowFixture
{
protected:
    CListBox& makeList(uint32_t options, int32_t count)
    {
        auto& list = *new CListBox(group,
            { .frame = { 0, 0, 100, 75 },
                .options = kView_TabStop,
                .binding = kBind_Sizeable | kBind_Scrollable | kBind_LimitTopLeft,
                .id = "test/list" },
            { .options = options });
        for (int32_t i = 0; i < count; ++i)
            list.appendTitle(CStr("Row"), Paint::Later);
        return list;
    }
    // The row is counted in the view, not in the list: once scrolled, row 0 is whatever is on top.
    // The keys stay down during the click, as Shift and Control must.
    void clickRow(int32_t row, std::initializer_list<INT> keys = {})
    {
        for (const INT key : keys)
            WindowsDriver::pressKey(key);
        click(20, 15 * row + 5);
        for (const INT key : keys)
            WindowsDriver::releaseKey(key);
    }
    // The keys go down together as one chord, such as Shift with Up.
    void press(std::vector<INT> keys)
    {
        WindowsDriver::pressKeys(keys);
        pump();
    }
    static std::vector<int32_t> selected(const CListBox& list)
    {
        std::vector<int32_t> rows;
        for (int32_t i = 0; i < list.getItemCount(); ++i)
            if (list.itemAt(i)->isSelected())
                rows.push_back(i);
        return rows;
    }

    ListeningPane& group = *new ListeningPane(*window);
};

TEST_F(ListBoxes, SelectWhatIsClicked)
{
    CListBox& list = makeList(kListBox_MultiSelect | kListBox_DeselectOutside, 4);
    EXPECT_EQ(list.getCellSize(), CPoint(100, 15));
    clickRow(1);
    EXPECT_THAT(selected(list), ElementsAre(1));
    clickRow(3, { VK_SHIFT });
    EXPECT_THAT(selected(list), ElementsAre(1, 2, 3));
    clickRow(2, { VK_CONTROL });
    EXPECT_THAT(selected(list), ElementsAre(1, 3));
    // The four rows end at 60 and this click is at 65, still inside the frame of 75.
    // kListBox_DeselectOutside makes it clear the selection.
    clickRow(4);
    EXPECT_THAT(selected(list), ElementsAre());
    EXPECT_THAT(group.codes, ElementsAre(2, 2, 2, 2));
}

TEST_F(ListBoxes, FollowTheKeyboard)
{
    CListBox& list = makeList(kListBox_MultiSelect, 20);
    list.becomeTarget(Resign::Force);
    struct Case
    {
        std::vector<INT> keys;
        std::vector<int32_t> rows;
        int32_t scrolled;
    };
    // The cases build on each other, each starting from the rows the one before has left. Twenty
    // rows of 15 are 300, less the 75 in view gives 225 as the furthest scroll. Up from 18 and 19
    // goes on from the upper end to 17, while Shift with End and Control with Down change nothing.
    for (const Case& each : std::initializer_list<Case> {
             { { VK_DOWN }, { 0 }, 0 },
             { { VK_END }, { 19 }, 225 },
             { { VK_SHIFT, VK_UP }, { 18, 19 }, 225 },
             { { VK_UP }, { 17 }, 225 },
             { { VK_HOME }, { 0 }, 0 },
             { { VK_SHIFT, VK_RIGHT }, { 0, 1 }, 0 },
             { { VK_SHIFT, VK_END }, { 0, 1 }, 0 },
             { { VK_CONTROL, VK_DOWN }, { 0, 1 }, 0 },
             { { VK_LEFT }, { 0 }, 0 },
         }) {
        press(each.keys);
        EXPECT_EQ(selected(list), each.rows) << each.keys.back();
        EXPECT_EQ(list.getScrollPosition(), CPoint(0, each.scrolled)) << each.keys.back();
    }
    // Nine key presses, two of which change nothing and so send nothing.
    EXPECT_EQ(group.codes, std::vector<uint32_t>(7, 2));
}

TEST_F(ListBoxes, ForgetWhereASelectionBeganWhenThatRowGoes)
{
    for (const INT key : { VK_RIGHT, VK_LEFT, VK_DOWN, VK_UP }) {
        CListBox& list = makeList(kListBox_MultiSelect, 10);
        list.selectCell(9, Extend::No, Toggle::No, CListBox::kQuietly);
        // Removes the first row five times, so the selected row 9 becomes row 4, the last of five.
        // A start of selection still kept as 9 would point past the end when Shift extends from
        // it.
        for (int i = 0; i < 5; ++i)
            list.removeItem(1, Paint::Later);
        list.becomeTarget(Resign::Force);
        press({ VK_SHIFT, key });
        EXPECT_THAT(selected(list), ElementsAre(4));
        press({ VK_UP });
        EXPECT_THAT(selected(list), ElementsAre(3));
        delete &list;
    }
}

TEST_F(ListBoxes, CountPositionsFromOne)
{
    CListBox& list = makeList(kListBox_NoOptions, 0);
    const auto titles = [&] {
        std::string text;
        for (int32_t i = 0; i < list.getItemCount(); ++i)
            text += list.getItem(i)->getTitle().toStdString();
        return text;
    };
    // Removing from an empty list is allowed and does nothing.
    list.removeItem(1, Paint::Later);
    // Positions out of range are brought to the nearest end: INT32_MIN puts "a" in front of "b",
    // and 9 puts "d" last. Then 3 puts "c" in front of the third row.
    for (const auto& [title, position] : { std::pair("b", 0), { "a", INT32_MIN }, { "d", 9 }, { "c", 3 } })
        list.insertTitle(title, position, Paint::Later);
    EXPECT_EQ(titles(), "abcd");
    list.selectNumber(3, Paint::Later);
    EXPECT_EQ(list.getSelectedNumber(), 3);
    EXPECT_EQ(list.getItemNumber(list.getItemOneBased(2)), 2);
    EXPECT_EQ(list.getItemNumber(nullptr), 0);
    // Out of range here too means the nearest end: 0 removes "a" and 9 removes "d".
    list.removeItem(0, Paint::Later);
    list.removeItem(9, Paint::Later);
    EXPECT_EQ(titles(), "bc");
    list.prependTitle("a", Paint::Later);
    EXPECT_EQ(titles(), "abc");
    list.selectNumber(0, Paint::Later);
    EXPECT_EQ(list.getSelectedNumber(), 0);
    // Changes made by calls, even of the selection, send nothing; compare the clicks above.
    EXPECT_THAT(group.codes, ElementsAre());
}

TEST_F(ListBoxes, MakeRoomForTheLargestRow)
{
    CListBox& list = makeList(kListBox_NoOptions, 1);
    const auto size = [&] { return list.getCells().cellSize; };
    // "Row" is 21 wide.
    EXPECT_EQ(size(), CPoint(25, 15));
    list.appendTitle("A long title", Paint::Later);
    EXPECT_EQ(size(), CPoint(88, 15));
    list.getItem(1)->setTitle("Short", Paint::Later);
    EXPECT_EQ(size(), CPoint(39, 15));
    list.getItem(0)->setIndent(30, Paint::Later);
    // 25 plus the indent of 30 is 55, now wider than "Short" with 39.
    EXPECT_EQ(size(), CPoint(55, 15));
    list.getItem(1)->setPicture(
        CPicture({ CPictureImage(std::make_unique<CMemoryPixmap>(8, 12, 16, 4), nullptr) }), Paint::Later);
    // The picture makes its row 12 + 6 high. The row is 53 wide with it, still less than the 55 of
    // the indented one, so only the height changes.
    EXPECT_EQ(size(), CPoint(55, 18));
    list.removeItem(1, Paint::Later);
    // Number 1 is the indented "Row". What remains is "Short" with its picture: 39 plus 8 for the
    // picture and 6 more.
    EXPECT_EQ(size(), CPoint(53, 18));
    list.getItem(0)->clearPicture(Paint::Later);
    EXPECT_EQ(size(), CPoint(39, 15));
    list.removeItem(1, Paint::Later);
    // With no rows the width falls to 0, but the height stays that of a line of text.
    EXPECT_EQ(size(), CPoint(0, 15));
}

TEST_F(ListBoxes, ScrollByRows)
{
    auto& scroller = *new CScroller(group, { .frame = { 0, 0, 100, 80 } },
        { .attributes = kScroller_XBar | kScroller_YBar | kScroller_AutoHideScrollBars });
    auto& list = *new CListBox(scroller,
        { .frame = scroller.getInteriorRect(kInterior_ScrollerPane),
            .options = kView_TabStop,
            .binding = kBind_Sizeable | kBind_Scrollable | kBind_LimitTopLeft,
            .id = "test/list" },
        {});
    list.appendTitle("Row", Paint::Now);
    EXPECT_EQ(list.getSize(), CPoint(100, 80)) << "there is nothing to scroll";
    for (int i = 1; i < 10; ++i)
        list.appendTitle("Row", Paint::Now);
    // Ten rows need 150 of the 80 there are, so the bar appears and takes 16 of the width. The
    // cells narrow with the list.
    EXPECT_EQ(list.getSize(), CPoint(84, 80));
    EXPECT_EQ(list.getCellSize(), CPoint(84, 15));
    WindowsDriver::turnWheel(onScreen(20, 20), -120);
    pump();
    // One notch of the wheel moves three rows, 3 times 15. The click at y 5 then meets 50 in the
    // list, which is row 3.
    EXPECT_EQ(list.getScrollPosition(), CPoint(0, 45));
    EXPECT_EQ(scroller.getVerticalBar()->getValue(), 45);
    clickRow(0);
    EXPECT_THAT(selected(list), ElementsAre(3));
}

TEST_F(ListBoxes, MayBeRemovedByTheirOwnMessage)
{
    const std::function<void(CListBox&)> gestures[] = {
        [&](CListBox&) { clickRow(1); },
        [&](CListBox&) { clickRow(4); },
        [&](CListBox&) { press({ VK_DOWN }); },
        [&](CListBox&) { press({ VK_END }); },
        [&](CListBox& list) { list.selectAll(2, Paint::Now); },
    };
    for (const auto& gesture : gestures) {
        CListBox& list = makeList(kListBox_DeselectOutside | kListBox_MultiSelect, 4);
        // Row 0 is selected first so that each gesture changes something, even the click below the
        // rows, which clears the selection. Without a change there would be no message to delete
        // the list in.
        list.selectNumber(1, Paint::Later);
        list.becomeTarget(Resign::Force);
        group.onMessage = [&] { delete &list; };
        gesture(list);
        // Only the pane may be asked now, as the reference to the list is dead.
        EXPECT_EQ(group.getChildCount(), 0u);
    }
    makeList(kListBox_NoOptions, 4);
    // Here the whole window goes during the message. It comes last, since no gesture can follow
    // without a window.
    group.onMessage = [&] { window.reset(); };
    clickRow(1);
    EXPECT_FALSE(window);
}

}
}
