#pragma once

#include "standins/windows/painting.h"

namespace Zalmo {

// Answers a window's request to be painted, whatever the painting does.
class NativePainting
{
public:
    explicit NativePainting(HWND window)
        : m_window(window)
        , m_context(BeginPaint(window, &m_paint))
    {
    }
    NativePainting(const NativePainting&) = delete;
    NativePainting& operator=(const NativePainting&) = delete;
    ~NativePainting() { EndPaint(m_window, &m_paint); }

    HDC context() const { return m_context; }

private:
    HWND m_window;
    PAINTSTRUCT m_paint {};
    HDC m_context;
};

}
