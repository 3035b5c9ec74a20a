#include "framework/controls/buttons/custom_button.h"
#include "framework/controls/frames/group_pane.h"
#include "framework/controls/progress_bar.h"
#include "framework/controls/text/static_text.h"
#include "framework/core/process/process.h"
#include "framework/core/process/service.h"
#include "framework/drawing/draw_tools.h"
#include "framework/views/window.h"
#include "standins/windows/drawing_driver.h"
#include <benchmark/benchmark.h>

namespace {

using namespace Zalmo;

// A dialog as a script makes one: groups of labels, buttons and bars.
class Dialog
{
public:
    explicit Dialog(int64_t controlCount)
        : m_window(std::make_unique<CWindow>(CProcess::getCurrent(),
            WindowParameters { .kind = kWin_Dialog,
                .features = kWin_AllTargeting | kWin_CanClose | kWin_CanMove,
                .placement = CWindowPlacement::in(kWinState_Normal, { 100, 100, 700, 800 }) }))
    {
        m_window->start();
        const CFont& font = CDrawTools::instance(true)->getUIFont();
        CGroupPane* group = nullptr;
        for (int32_t place = 0; place < controlCount; ++place) {
            // Every tenth place makes a group pane, and the nine after it are controls inside that
            // pane.
            const int32_t row = place % 10;
            if (row == 0) {
                // Three panes to a row. Place 40 starts the fifth pane: column 40 / 10 % 3 = 1 and
                // row 40 / 30 = 1, so left is 200 and top is 240.
                const int32_t left = 10 + place / 10 % 3 * 190;
                const int32_t top = 10 + place / 30 * 230;
                group = new CGroupPane(
                    *m_window, { .frame = { left, top, left + 180, top + 220 } }, kFramePrimaryGroup);
                continue;
            }
            const ViewParameters parameters { .frame = { 10, row * 20, 170, row * 20 + 18 },
                .options = kView_TabStop };
            // Rows 3, 6 and 9 are buttons, 1, 4 and 7 labels, and 2, 5 and 8 progress bars.
            if (row % 3 == 0) {
                auto* button = new CCustomButton(*group, parameters, kPushButton);
                m_button = m_button ? m_button : button;
            } else if (row % 3 == 1)
                new CStaticText(*group, parameters, { .text = "Feather radius:", .font = font });
            else
                new CSystemProgress(*group, parameters);
        }
        m_window->update();
    }

    // Needs a dialog of at least four controls, as the first button is at place 3.
    CCustomButton& button() { return *m_button; }

private:
    std::unique_ptr<CWindow> m_window;
    CCustomButton* m_button = nullptr;
};

class Screen
{
public:
    Screen() { WindowsDriver::useRealFonts(); }
    ~Screen()
    {
        // Runs while m_process still exists, since members are destroyed after the destructor's
        // body.
        CService::destroyAll();
        WindowsDriver::useRealFonts(false);
        WindowsDriver::reset();
    }
    Screen(const Screen&) = delete;
    Screen& operator=(const Screen&) = delete;

private:
    CProcess m_process;
};

void openDialog(benchmark::State& state)
{
    const Screen screen;
    // The dialog lives for one pass, so closing it is timed as well.
    for (auto _ : state)
        const Dialog dialog(state.range(0));
}
BENCHMARK(openDialog)->ArgName("controls")->Arg(1)->Arg(50)->Arg(200)->Unit(benchmark::kMicrosecond);

void redrawOneControl(benchmark::State& state)
{
    const Screen screen;
    Dialog dialog(state.range(0));
    for (auto _ : state)
        dialog.button().redraw(Paint::Now);
}
BENCHMARK(redrawOneControl)->ArgName("controls")->Arg(10)->Arg(50)->Arg(200)->Unit(benchmark::kMicrosecond);

}
