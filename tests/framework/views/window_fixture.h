#pragma once

#include "framework/core/process/service.h"
#include "framework/views/pane.h"
#include "framework/views/window.h"
#include "tests/framework/core/process_fixture.h"

namespace Zalmo {

// An open window without a frame, whose content is 100 x 80 at (200, 100) on the screen.
class WindowFixture : public ProcessFixture
{
protected:
    WindowFixture() { window->start(); }
    ~WindowFixture() override
    {
        window.reset();
        CService::destroyAll();
    }

    // The user's mouse, in the window.
    static POINT onScreen(INT x, INT y) { return { 200 + x, 100 + y }; }
    void click(INT x, INT y, INT times = 1)
    {
        WindowsDriver::click(onScreen(x, y), VK_LBUTTON, times);
        pump();
    }

    std::unique_ptr<CWindow> window = std::make_unique<CWindow>(&process,
        WindowParameters {
            .kind = kWin_PlainPopup,
            .features = kWin_CanTabStop,
            .placement = CWindowPlacement::in(kWinState_Normal, { 200, 100, 300, 180 }),
        });
};

}
