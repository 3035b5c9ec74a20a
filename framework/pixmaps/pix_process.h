#pragma once

#include "framework/pixmaps/pix_state.h"
#include <functional>

namespace Zalmo {

// Counts steps and reports each to a callback, which stops the work by answering false.
struct PixProgress
{
    uint32_t steps = 0;
    std::function<bool(uint32_t steps)> report;
};

// Long work on an area, cut into cells and each cell into the same number of steps. A cell's state is the
// number of steps done, so the work can stop after any of them and go on later.
class CPixProcess : public CPixState
{
public:
    uint32_t getStepCount() const { return m_stepCount; }

    // False when the work was stopped. Cells are done row by row.
    bool runCell(int32_t column, int32_t row, PixProgress& progress);
    bool runCells(const CellRange& cells, PixProgress& progress);
    bool runAll(PixProgress& progress) { return runCells(allCells(), progress) && onRunDone(progress); }

    // These answer how many steps they have done: one at most, or all that were left.
    uint32_t stepCell(int32_t column, int32_t row);
    uint32_t stepAny(const CellRange& cells);
    uint32_t stepAnyAll();
    uint32_t finishCells(const CellRange& cells);
    uint32_t finishAll();

    uint64_t sumStates(const CellRange& cells) const;
    uint64_t sumStepCounts(const CellRange& cells) const;
    uint64_t sumRemaining(const CellRange& cells) const { return sumStepCounts(cells) - sumStates(cells); }
    uint64_t totalDone() const { return sumStates(allCells()) + doneExtra(); }
    uint64_t totalRemaining() const { return sumRemaining(allCells()) + remainingExtra(); }
    uint64_t totalSteps() const { return sumStepCounts(allCells()) + stepsExtra(); }

protected:
    CPixProcess() = default;

    void setStepCount(uint32_t count) { m_stepCount = count; }
    // Does a step of a cell, counted from 0. When it throws, the step is still to be done.
    virtual void processCell(int32_t column, int32_t row, uint32_t step) = 0;
    // After each step, also where no caller wants to know. False stops a run, but not what is to be finished.
    virtual bool reportProgress(uint32_t steps, PixProgress& progress);

    // Work outside the grid, such as what is done once for all cells. A run does it here, when no cell was
    // stopped; the steps are counted and reported by the subclass.
    virtual bool onRunDone(PixProgress&) { return true; }
    // What the operations above add for it.
    virtual uint32_t stepAnyExtra() { return 0; }
    virtual uint32_t finishExtra() { return 0; }
    virtual uint64_t doneExtra() const { return 0; }
    virtual uint64_t remainingExtra() const { return 0; }
    virtual uint64_t stepsExtra() const { return 0; }

private:
    // False when the work is to stop.
    bool runStep(int32_t column, int32_t row, PixProgress& progress);

    uint32_t m_stepCount = 0;
};

}
