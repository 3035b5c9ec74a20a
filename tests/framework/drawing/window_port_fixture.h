/*
 * Gives drawing tests a window to paint on at a scale of their choice. ScopedScale changes the
 * shared wrapper, and PaintedWindow turns its place into pixels once, on construction, so the
 * scale has to be set first and outlive the window.
 */
#pragma once

#include "framework/platform/win_sdk_wrapper.h"
#include "tests/framework/drawing/port_fixture.h"

namespace Zalmo {

// While one lives, a logical unit covers that many pixels.
class ScopedScale
{
public:
    explicit ScopedScale(double scale)
        : m_before(ZalmoSDKWrapper::instance().overrideScales(scale))
    {
    }
    // A copy would restore the scales a second time.
    ScopedScale(const ScopedScale&) = delete;
    ScopedScale& operator=(const ScopedScale&) = delete;
    ~ScopedScale() { ZalmoSDKWrapper::instance().restoreScales(m_before); }

private:
    // What was in force before, so nested scales unwind in reverse order.
    ZalmoSDKWrapper::Scales m_before;
};

// A window with a port of its own, white at first. Its place is in logical units.
class PaintedWindow : public CWindowPort
{
public:
    explicit PaintedWindow(const CRect& place)
        : m_window(WindowsDriver::openWindow({ .className = u"Test", .place = toPixels(place) }))
        , m_context(ZalmoSDKWrapper::instance().GetDC(m_window))
    {
        eraseRect(getBounds());
    }
    ~PaintedWindow() override
    {
        // The context belongs to the window and goes first.
        ReleaseDC(m_window, m_context);
        WindowsDriver::closeWindow(m_window);
    }

    HWND getHWND() override { return m_window; }
    HDC getDC() override { return m_context; }
    WindowsDriver::Picture picture() const { return WindowsDriver::pictureOf(m_window); }

private:
    static RECT toPixels(const CRect& place)
    {
        RECT pixels { place.left, place.top, place.right, place.bottom };
        ZalmoSDKWrapper::instance().windowRectToDevice(nullptr, pixels);
        return pixels;
    }

    // Declared before m_context, which is initialised from it.
    HWND m_window;
    HDC m_context;
};

}
