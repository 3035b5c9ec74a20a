#include "framework/pixmaps/pix_process.h"

namespace Zalmo {

bool CPixProcess::runCell(int32_t column, int32_t row, PixProgress& progress)
{
    while (stepCell(column, row)) {
        ++progress.steps;
        if (progress.report && !progress.report(1))
            return false;
    }
    return true;
}

bool CPixProcess::runCells(const CellRange& cells, PixProgress& progress)
{
    return forEachCell(cells, [&](int32_t column, int32_t row) { return runCell(column, row, progress); });
}

uint32_t CPixProcess::stepCell(int32_t column, int32_t row)
{
    const uint32_t step = getState(column, row);
    if (step >= m_stepCount)
        return 0;
    processCell(column, row, step);
    setState({ column, row }, step + 1);
    return 1;
}

uint32_t CPixProcess::stepAny(const CellRange& cells)
{
    const bool isDone =
        forEachCell(cells, [&](int32_t column, int32_t row) { return stepCell(column, row) == 0; });
    return isDone ? 0 : 1;
}

uint32_t CPixProcess::finishCells(const CellRange& cells)
{
    PixProgress progress;
    runCells(cells, progress);
    return progress.steps;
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
        sum += m_stepCount;
        return true;
    });
    return sum;
}

}
