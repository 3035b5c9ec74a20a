#pragma once

#include "framework/views/window.h"

namespace Zalmo {

// Where a pen over the window stands: pens have messages beside those of the mouse.
struct CWindow::Pen
{
    enum class Phase : uint8_t { None, Down, Lifted };

    Phase phase = Phase::None;
    uint16_t pointer = 0;
    std::optional<CTime> time;
    // In pixels.
    CPoint position;
    // The button went down with the pen.
    bool isPress = false;
};

}
