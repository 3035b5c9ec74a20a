/*
 * Checks how clicks and arrow keys change a CellSelection, with selections written as short texts.
 * For each case, parse turns a text into a selection, the test applies a click or some keys, and
 * show turns the result back into a text to compare. The key test also needs a CellLayout, since
 * up and down depend on the rows.
 */
#include "framework/controls/lists/cell_selection.h"

#include "framework/controls/lists/cell_layout.h"
#include <gtest/gtest.h>
#include <string>

namespace Zalmo {
namespace {

// Selections as texts: "-" and "x", "A" or "a" for the anchor, selected or not, and "o" for a disabled cell.
CellSelection parse(const std::string& text)
{
    CellSelection selection;
    for (const char letter : text) {
        // The cell is not added yet, so the count is the index of this letter. It has to come
        // before the two lines below.
        if (letter == 'A' || letter == 'a')
            selection.anchor = selection.cellCount();
        selection.mask.push_back(letter == 'x' || letter == 'A');
        selection.disabled.push_back(letter == 'o');
    }
    return selection;
}

std::string show(const CellSelection& selection)
{
    std::string text;
    for (std::size_t i = 0; i < selection.mask.size(); ++i)
        text += selection.mask[i] ? 'x' : selection.disabled[i] ? 'o' : '-';
    // The anchor is written last, over the letter of its cell. A selection may have none, and then
    // the text has no A.
    if (selection.isCell(selection.anchor))
        text[static_cast<std::size_t>(selection.anchor)] =
            selection.mask[static_cast<std::size_t>(selection.anchor)] ? 'A' : 'a';
    return text;
}

TEST(CellSelections, FollowClicks)
{
    struct Case
    {
        std::string before;
        int32_t cell;
        // Also when it is toggled, extended, and both.
        std::string plain, toggled, extended, both;
    };
    // Extending runs from the first selected cell to the click, or from a click before it to the
    // last selected one: in "-x--x-" a click on 2 keeps 1, adds 2 and drops 4. With both keys a
    // selection with an anchor is extended, and one without is toggled. Disabled cells are left
    // out of a run, and a click on one, or on 9 where there are six cells, changes nothing.
    for (const Case& each : std::initializer_list<Case> {
             { "------", 2, "--A---", "--A---", "--A---", "--A---" },
             { "-xA---", 4, "----A-", "-xx-A-", "-xxxA-", "-xxxA-" },
             { "--Ax--", 0, "A-----", "A-xx--", "Axxx--", "Axxx--" },
             { "--A---", 2, "--A---", "------", "--A---", "--A---" },
             { "-x--x-", 2, "--A---", "-xA-x-", "-xA---", "-xA-x-" },
             { "-x--x-", 4, "----A-", "-x----", "-xxxA-", "-x----" },
             { "-x----", 9, "-x----", "-x----", "-x----", "-x----" },
             { "Ao-o--", 4, "-o-oA-", "xo-oA-", "xoxoA-", "xoxoA-" },
             { "Ao-o--", 3, "Ao-o--", "Ao-o--", "Ao-o--", "Ao-o--" },
         }) {
        // Parses the text anew each time, so the four ways of clicking do not affect one another.
        const auto click = [&](Extend extend, Toggle toggle) {
            CellSelection selection = parse(each.before);
            selection.click(each.cell, extend, toggle);
            return show(selection);
        };
        EXPECT_EQ(click(Extend::No, Toggle::No), each.plain) << each.before << each.cell;
        EXPECT_EQ(click(Extend::No, Toggle::Yes), each.toggled) << each.before << each.cell;
        EXPECT_EQ(click(Extend::Yes, Toggle::No), each.extended) << each.before << each.cell;
        EXPECT_EQ(click(Extend::Yes, Toggle::Yes), each.both) << each.before << each.cell;
    }
}

// Each letter is an arrow key, a capital one with Shift.
TEST(CellSelections, FollowKeys)
{
    struct Case
    {
        std::string keys;
        std::string before;
        std::string after;
        // The cell returned for the last key, or -1 if all cells are disabled. Disabled cells are
        // passed over: down from 0 with 3 disabled gives 6.
        int32_t revealed;
    };
    // In rows of three: 012 345 67.
    for (const Case& each : std::initializer_list<Case> {
             { "r", "--------", "A-------", 0 },
             { "l", "--------", "-------A", 7 },
             { "r", "-xA-----", "---A----", 3 },
             { "l", "-xA-----", "A-------", 0 },
             { "r", "-------A", "-------A", 7 },
             { "RR", "-A------", "-xxA----", 3 },
             { "RRLLL", "-A------", "Ax------", 0 },
             { "LLR", "--A-----", "-Ax-----", 2 },
             { "R", "---xx---", "---xx---", 4 },
             { "d", "-A------", "----A---", 4 },
             { "d", "-----A--", "-------A", 7 },
             { "d", "------A-", "------A-", 6 },
             { "u", "-A------", "-A------", 1 },
             { "D", "-A------", "-xxxA---", 4 },
             { "DU", "-A------", "-A------", 1 },
             { "UD", "----A---", "----A---", 4 },
             { "UUD", "-------A", "----Axxx", 7 },
             { "D", "------x-", "------x-", 6 },
             { "r", "oo------", "ooA-----", 2 },
             { "l", "ooooxooo", "ooooAooo", 4 },
             { "d", "A--o----", "---o--A-", 6 },
             { "d", "---A--oo", "---A--oo", 3 },
             { "RR", "A-oo-o--", "xxooAo--", 4 },
             { "RRL", "A-oo-o--", "xAoo-o--", 0 },
             { "DU", "-A--o---", "-A--o---", 1 },
             { "r", "oooooooo", "oooooooo", -1 },
         }) {
        const CellLayout layout({ 0, {}, { 10, 10 }, {}, 8 }, { 30, 30 });
        // One selection takes all keys of a case, because extending remembers where it began:
        // RRLLL from 1 goes to 3, shrinks back to 1 and grows to 0.
        CellSelection selection = parse(each.before);
        int32_t revealed = -1;
        // Setting the bit 0x20 makes a letter small, and its place in "rldu" is the value of the
        // step. CellStep must therefore keep the order right, left, down, up.
        for (const char key : each.keys)
            revealed = selection.move(static_cast<CellStep>(std::string("rldu").find(key | 0x20)),
                key < 'a' ? Extend::Yes : Extend::No, layout);
        EXPECT_EQ(show(selection), each.after) << each.before << " " << each.keys;
        EXPECT_EQ(revealed, each.revealed) << each.before << " " << each.keys;
    }
}

}
}
