#pragma once

#include "framework/core/process/pointer_event.h"
#include "framework/views/window.h"

namespace Zalmo {

// A pen over a window. It has messages of its own, before those of the mouse that it stands for, and gives
// more samples than there are messages.
class CWindow::Pen
{
public:
    // Sees every message of the window first.
    void follow(HWND window, const CNativeMessage& message);
    // The tool is gone, or what it did was cancelled.
    void reset()
    {
        m_phase = Phase::None;
        m_newestSample.reset();
    }

    bool isOnWindow() const { return m_phase != Phase::None; }
    uint32_t getPointer() const { return m_pointer; }
    // In pixels of the screen.
    CPoint getPosition() const { return m_position; }
    // Nothing while the mouse is used.
    const std::optional<CPointerEvent>& getNewestSample() const { return m_newestSample; }

    // The button of the mouse went down for the pen.
    bool hasPressed = false;

private:
    enum class Phase : uint8_t { None, Down, Lifted };

    void takeSamples(HWND window);

    Phase m_phase = Phase::None;
    uint32_t m_pointer = 0;
    CPoint m_position;
    std::optional<CPointerEvent> m_newestSample;
};

}
