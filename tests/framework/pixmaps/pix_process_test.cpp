/*
 * Checks how an area is cut into cells, how a number and a rectangle are kept for each cell, and
 * how work is done on cells step by step. The layers build on one another: a grid gives ranges of
 * cells, a state takes such ranges, and a process counts finished steps in the states of its
 * cells. The processes here set up grid and step count in their constructors, before anything
 * runs. Since the states survive a stop or an exception, later calls go on from them.
 */
#include "framework/pixmaps/pix_process.h"
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace Zalmo {
namespace {

TEST(PixGrid, CutsAnAreaIntoCells)
{
    struct Case
    {
        CRect area;
        CRect cell;
        std::vector<int32_t> widths;
    };
    // The cell tells the size and where cuts fall, not where the area starts: cuts at 128 and 256
    // split 10 to 310 into 118, 128 and 54. A cell of width 10 at 1000 also cuts at 0, hence 5 and
    // 3.
    for (const Case& c : { Case { { 10, 0, 310, 50 }, { 0, 0, 128, 128 }, { 118, 128, 54 } },
             { { 0, 0, 256, 50 }, { 0, 0, 128, 128 }, { 128, 128 } },
             { { -5, 0, 3, 50 }, { 1000, 0, 1010, 128 }, { 5, 3 } },
             { { 7, 0, 7, 50 }, { 0, 0, 9, 9 }, {} } }) {
        const CPixGrid grid(c.area, c.cell);
        std::vector<int32_t> widths;
        for (int32_t column = 0; column < grid.getColumns(); ++column)
            widths.push_back(widthOf(grid.cellRect(column, 0)));
        EXPECT_EQ(widths, c.widths);
    }

    CPixGrid equal;
    // Eight columns are the fewest that keep 1000 within 128 each, which makes them 125 wide; the
    // 0 leaves the height whole.
    equal.setupEqualCells({ 0, 0, 1000, 60 }, { 0, 0, 300, 300 }, 128, 0);
    EXPECT_EQ(equal.cellRect(1, 0), CRect(125, 0, 250, 60));
    // Here the larger rectangle gives 8 by 2 cells, and the area is shared among them: 100 / 8 is
    // 12.5, so the first edge is at 12.
    equal.setupEqualCells({ 0, 0, 100, 100 }, { 0, 0, 1000, 1000 }, 128, 500);
    EXPECT_EQ(equal.cellRect(0, 1), CRect(0, 50, 12, 100));
    equal.setupEqualCells({ 0, 0, 100, 100 }, {}, 10, 10);
    EXPECT_TRUE(equal.isEmpty());
}

TEST(PixGrid, FindsCells)
{
    CPixGrid grid({ 10, 0, 310, 50 }, { 0, 0, 128, 128 });
    EXPECT_EQ(grid.cellAt({ 128, 49 }), (CellRange { 1, 0, 1, 1 }));
    // A point outside gives a range without columns, not an error.
    EXPECT_EQ(grid.cellAt({ 9, 0 }).columns, 0);
    EXPECT_EQ(grid.cellRange({ 127, -5, 257, 90 }), (CellRange { 0, 0, 3, 1 }));
    EXPECT_EQ(grid.cellsCovering({ 130, 10, 131, 11 }), CRect(128, 0, 256, 50));
    EXPECT_EQ(grid.cellsCovering({ 310, 10, 320, 11 }), CRect());

    // Moving by a whole cell keeps the first column 118 wide; moving by one pixel makes it 117, so
    // the cells no longer match.
    EXPECT_TRUE(grid.isSameGrid(CPixGrid({ 138, 0, 438, 50 }, { 0, 0, 128, 128 })));
    EXPECT_FALSE(grid.isSameGrid(CPixGrid({ 11, 0, 311, 50 }, { 0, 0, 128, 128 })));
    grid.setOrigin({ 0, 5 });
    EXPECT_EQ(grid.cellRect(1, 0), CRect(118, 5, 246, 55));
}

TEST(PixState, ChangesStatesOfCells)
{
    CPixState state;
    state.setup({ 0, 0, 30, 20 }, { 0, 0, 10, 10 });
    const auto row = [&](int32_t y) {
        return std::vector { state.getState(0, y), state.getState(1, y), state.getState(2, y) };
    };
    // Five columns from column 1 reach past the grid; the two that exist are set.
    state.setState({ 1, 0, 5, 1 }, 3);
    state.setState(state.cellRange({ 25, 15, 26, 16 }), 12);
    EXPECT_THAT(row(0), ElementsAre(0, 3, 3));
    EXPECT_THAT(row(1), ElementsAre(0, 0, 12));
    // Raising takes the greater of old and new, lowering the lesser, so 0 becomes 1 and 3 becomes
    // 2.
    state.raiseState({ 0, 0 }, 1);
    state.lowerState({ 2, 0 }, 2);
    EXPECT_THAT(row(0), ElementsAre(1, 3, 2));
    // Each state becomes 10 less itself, but not below 0: 3 turns into 7, and 12 into 0.
    state.complementState(state.allCells(), 10);
    EXPECT_THAT(row(0), ElementsAre(9, 7, 8));
    EXPECT_THAT(row(1), ElementsAre(10, 10, 0));
    state.setup({ 0, 0, 30, 20 }, { 0, 0, 10, 10 });
    EXPECT_THAT(row(0), ElementsAre(0, 0, 0));
}

TEST(PixState, TracksARectangleInEachCell)
{
    CPixState state;
    state.setup({ 0, 0, 30, 20 }, { 0, 0, 10, 10 });
    state.setCellRect({ 0, 0 });
    EXPECT_EQ(state.getCellRect(0, 0), CRect());

    state.setTracking(CPixState::Tracking::On);
    // Each cell keeps its own part of the rectangle. A later one widens that to the bounds of
    // both, so gaps between them are covered too.
    state.addCellRect(state.allCells(), { 8, 2, 12, 4 });
    EXPECT_EQ(state.getCellRect(0, 0), CRect(8, 2, 10, 4));
    EXPECT_EQ(state.getCellRect(1, 0), CRect(10, 2, 12, 4));
    EXPECT_EQ(state.getCellRect(2, 0), CRect());
    state.addCellRect({ 0, 0 }, { 1, 3, 2, 8 });
    EXPECT_EQ(state.getCellRect(0, 0), CRect(1, 2, 10, 8));
    state.clipCellRect({ 0, 0 }, { 0, 0, 5, 5 });
    EXPECT_EQ(state.getCellRect(0, 0), CRect(1, 2, 5, 5));
    state.setCellRect({ 2, 1 });
    EXPECT_EQ(state.getCellRect(2, 1), CRect(20, 10, 30, 20));
    state.clearCellRect(state.allCells());
    EXPECT_EQ(state.getCellRect(2, 1), CRect());
}

struct Steps : CPixProcess
{
    explicit Steps(const CRect& area)
    {
        setup(area, { 0, 0, 10, 10 });
        setStepCount(4);
    }
    void processCell(int32_t column, int32_t row, uint32_t step) override
    {
        // Throws before the log is written, so a failed step leaves no letter. Steps run from 0 to
        // 3, so the 99 set at first never matches.
        if (step == failingStep)
            throw 1;
        log += static_cast<char>('a' + column + row * 10);
    }

    uint32_t failingStep = 99;
    std::string log;
};

TEST(PixProcess, GoesOnWhereItStopped)
{
    Steps process({ 0, 0, 20, 10 });
    PixProgress progress;
    // Stops once: progress.steps counts on over both runs, so it does not come to 2 again and ends
    // at 8.
    progress.report = [&](uint32_t) { return progress.steps != 2; };
    EXPECT_FALSE(process.runCell(0, 0, progress));
    EXPECT_EQ(process.getState(0, 0), 2u);
    EXPECT_EQ(process.sumRemaining(process.allCells()), 6u);
    EXPECT_TRUE(process.runAll(progress));
    EXPECT_EQ(progress.steps, 8u);
    EXPECT_EQ(process.log, "aaaabbbb");
    EXPECT_TRUE(process.runAll(progress));
    EXPECT_EQ(process.stepAny(process.allCells()), 0u);
    EXPECT_TRUE(Steps({ 0, 0, 0, 10 }).runAll(progress));
}

// Cells have a step each, and in the end come two more.
struct StepsAndExtras : CPixProcess
{
    StepsAndExtras()
    {
        setup({ 0, 0, 30, 10 }, { 0, 0, 10, 10 });
        setStepCount(1);
    }
    void processCell(int32_t, int32_t, uint32_t) override { }
    bool reportProgress(uint32_t steps, PixProgress& progress) override
    {
        reported += steps;
        return CPixProcess::reportProgress(steps, progress);
    }
    // Runs after the steps of the grid. Each extra step is counted and reported here, because
    // stepAnyExtra() does neither.
    bool onRunDone(PixProgress& progress) override
    {
        while (stepAnyExtra()) {
            ++progress.steps;
            if (!reportProgress(1, progress))
                return false;
        }
        return true;
    }
    uint32_t stepAnyExtra() override { return done < 2 ? ++done, 1 : 0; }
    // exchange() returns the old count while setting it to 2, so the result is what was left to
    // do.
    uint32_t finishExtra() override { return 2 - std::exchange(done, 2); }
    uint64_t doneExtra() const override { return done; }
    uint64_t remainingExtra() const override { return 2 - done; }
    uint64_t stepsExtra() const override { return 2; }

    std::vector<uint64_t> totals() const { return { totalDone(), totalRemaining(), totalSteps() }; }

    uint32_t done = 0;
    uint32_t reported = 0;
};

TEST(PixProcess, HasWorkOutsideTheGrid)
{
    StepsAndExtras process;
    PixProgress progress;
    // The stop at 2 falls among the three cells, the one at 4 after the first extra step.
    progress.report = [&](uint32_t) { return progress.steps != 2 && progress.steps != 4; };
    EXPECT_FALSE(process.runAll(progress));
    EXPECT_THAT(process.totals(), ElementsAre(2, 3, 5));
    EXPECT_FALSE(process.runAll(progress)) << "stopped outside the grid";
    EXPECT_THAT(process.totals(), ElementsAre(4, 1, 5));
    EXPECT_TRUE(process.runAll(progress));
    EXPECT_THAT(process.totals(), ElementsAre(5, 0, 5));
    EXPECT_EQ(process.reported, 5u);

    StepsAndExtras finished;
    EXPECT_EQ(finished.stepAnyAll(), 1u);
    EXPECT_EQ(finished.finishAll(), 4u);
    EXPECT_EQ(finished.reported, 3u) << "cells report without a caller, too";
    EXPECT_EQ(finished.stepAnyAll(), 0u);
}

TEST(PixProcess, DoesAFailedStepAgain)
{
    Steps process({ 0, 0, 20, 20 });
    process.failingStep = 1;
    // The first cell does step 0 and throws in step 1. Its state stays at 1, so finishing it later
    // takes three steps, not four.
    EXPECT_THROW(process.finishAll(), int);
    EXPECT_EQ(process.stepAny({ 1, 0, 1, 2 }), 1u);
    process.failingStep = 99;
    EXPECT_EQ(process.finishCells({ 0, 0, 2, 1 }), 6u);
    EXPECT_EQ(process.finishAll(), 8u);
    EXPECT_EQ(process.log,
        "ab"
        "aaabbb"
        "kkkkllll");
}

}
}
