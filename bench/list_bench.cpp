/*
 * Times a list box with 10,000 rows: filling it, moving the selection and scrolling. LongList
 * provides a process, a window and the list in it, and each benchmark makes its own, so that none
 * starts with the rows or the selection of another.
 */
#include "framework/controls/lists/list_box.h"
#include "framework/core/process/process.h"
#include "framework/core/process/service.h"
#include "framework/views/window.h"
#include "standins/windows/windows_driver.h"
#include <benchmark/benchmark.h>

namespace Zalmo {
namespace {

// A list of 10,000 rows, of which 20 or so can be seen.
class LongList
{
public:
    LongList()
        : m_window(&m_process,
            { .kind = kWin_PlainPopup,
                .placement = CWindowPlacement::in(kWinState_Normal, { 0, 0, 200, 300 }) })
    {
        m_window.start();
        m_list = new CListBox(m_window,
            { .frame = { 0, 0, 200, 300 }, .binding = kBind_Scrollable | kBind_LimitTopLeft, .id = "list" },
            { .options = kListBox_MultiSelect });
    }
    ~LongList()
    {
        // The window is closed before the services are destroyed, and both happen before the
        // members go.
        m_window.close();
        CService::destroyAll();
    }
    LongList(const LongList&) = delete;
    LongList& operator=(const LongList&) = delete;

    void fill()
    {
        // Asks for painting with each row, so filling includes what the list does to keep its
        // picture up to date.
        for (int32_t i = 0; i < 10'000; ++i)
            m_list->appendTitle("Background", Paint::Now);
    }
    CListBox& list() { return *m_list; }

private:
    CProcess m_process;
    CWindow m_window;
    CListBox* m_list;
};

void fillLongList(benchmark::State& state)
{
    LongList rows;
    for (auto _ : state) {
        rows.fill();
        // Emptying the list is not part of the measurement, but without it each iteration would
        // add to a longer list than the one before.
        state.PauseTiming();
        rows.list().removeAllRows(Paint::Later);
        state.ResumeTiming();
    }
}
BENCHMARK(fillLongList)->Unit(benchmark::kMillisecond);

void selectNextInLongList(benchmark::State& state)
{
    LongList rows;
    rows.fill();
    // Begins in the middle, so a step either way finds a row.
    rows.list().selectNumber(5'000, Paint::Now);
    bool goesDown = false;
    for (auto _ : state) {
        // Down and up take turns, so the selection swaps between two neighbouring rows and never
        // gets to an end, however many iterations there are.
        goesDown = !goesDown;
        rows.list().moveSelection(goesDown ? CellStep::Down : CellStep::Up, Extend::No);
        // Painting what the step has changed belongs to its time.
        rows.list().update();
    }
}
BENCHMARK(selectNextInLongList)->Unit(benchmark::kMicrosecond);

void scrollLongList(benchmark::State& state)
{
    LongList rows;
    rows.fill();
    int32_t y = 0;
    for (auto _ : state) {
        // Moves on by 45 and starts over before 100,000: after 99,990 comes 35, not 0, so the next
        // pass stops at other places.
        y = (y + 45) % 100'000;
        rows.list().scrollTo({ 0, y });
    }
}
BENCHMARK(scrollLongList)->Unit(benchmark::kMicrosecond);

}
}
