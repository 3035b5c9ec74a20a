/*
 * Drives the work of a subclass step by step, with the state of each cell as the only record of
 * what is done. Runs, single steps and finishing all come down to runStep, which does the step,
 * raises the state and then reports. They differ in when they stop: a run at a refused report, a
 * single step after one, finishing when no cell has any left.
 */
#include "framework/pixmaps/pix_process.h"

namespace Zalmo {

bool CPixProcess::runCell(int32_t column, int32_t row, PixProgress& progress)
{
    // The state is read anew each time, so a cell begun earlier goes on at its next step. A
    // refusal after the last step also answers false, though the cell is then complete.
    while (getState(column, row) < m_stepCount)
        if (!runStep(column, row, progress))
            return false;
    return true;
}

bool CPixProcess::runStep(int32_t column, int32_t row, PixProgress& progress)
{
    const uint32_t step = getState(column, row);
    processCell(column, row, step);
    // Only after processCell has returned, so that an exception leaves the state at the step that
    // failed.
    setState({ column, row }, step + 1);
    ++progress.steps;
    return reportProgress(1, progress);
}

bool CPixProcess::reportProgress(uint32_t steps, PixProgress& progress)
{
    return !progress.report || progress.report(steps);
}

bool CPixProcess::runCells(const CellRange& cells, PixProgress& progress)
{
    return forEachCell(cells, [&](int32_t column, int32_t row) { return runCell(column, row, progress); });
}

uint32_t CPixProcess::stepCell(int32_t column, int32_t row)
{
    // Has no callback, so the default reportProgress lets the work go on; it serves only to count.
    PixProgress progress;
    if (getState(column, row) < m_stepCount)
        runStep(column, row, progress);
    return progress.steps;
}

uint32_t CPixProcess::stepAny(const CellRange& cells)
{
    // A cell that did a step answers 1, which ends the loop; complete cells answer 0 and are
    // passed over.
    const bool isDone =
        forEachCell(cells, [&](int32_t column, int32_t row) { return stepCell(column, row) == 0; });
    return isDone ? 0 : 1;
}

uint32_t CPixProcess::stepAnyAll()
{
    const uint32_t steps = stepAny(allCells());
    // The extra work gets its turn only when no cell had a step left.
    return steps ? steps : stepAnyExtra();
}

uint32_t CPixProcess::finishCells(const CellRange& cells)
{
    PixProgress progress;
    forEachCell(cells, [&](int32_t column, int32_t row) {
        while (getState(column, row) < m_stepCount)
            runStep(column, row, progress);
        return true;
    });
    return progress.steps;
}

uint32_t CPixProcess::finishAll()
{
    const uint32_t steps = finishCells(allCells());
    return steps + finishExtra();
}

uint64_t CPixProcess::sumStates(const CellRange& cells) const
{
    uint64_t sum = 0;
    forEachCell(cells, [&](int32_t column, int32_t row) {
        sum += getState(column, row);
        return true;
    });
    return sum;
}

uint64_t CPixProcess::sumStepCounts(const CellRange& cells) const
{
    uint64_t sum = 0;
    forEachCell(cells, [&](int32_t, int32_t) {
        // Adding cell by cell leaves out what lies outside the grid, just as sumStates does, so
        // the two can be subtracted.
        sum += m_stepCount;
        return true;
    });
    return sum;
}

}
