/*
 * Gives drawing tests a port over a bitmap in memory and ways to look at what was drawn. A test
 * draws with the port, then reads single pixels or the bounds of what is no longer white. The
 * process beside it answers questions about the theme from plain fields that a test can set at any
 * moment. When a test ends, the number of drawing objects must be what it was before.
 */
#pragma once

#include "framework/core/process/process.h"
#include "framework/core/process/service.h"
#include "framework/drawing/draw_tools.h"
#include "framework/drawing/screen_port.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include "standins/windows/drawing_driver.h"
#include <gmock/gmock.h>

namespace Zalmo {

class ThemedProcess : public CProcess
{
public:
    int32_t getUIBrightness() override { return theme; }
    int32_t getHighContrast() override { return contrast; }
    float getInterfaceBrightness() const override { return brightness; }
    bool processFlag() override { return true; }

    int32_t theme = 0;
    int32_t contrast = 0;
    float brightness = 1;
};

// Stands before whatever makes drawing objects; in the end none is left.
class DrawingObjectsCheck
{
public:
    DrawingObjectsCheck() = default;
    DrawingObjectsCheck(const DrawingObjectsCheck&) = delete;
    DrawingObjectsCheck& operator=(const DrawingObjectsCheck&) = delete;
    ~DrawingObjectsCheck() { EXPECT_EQ(WindowsDriver::liveObjects().drawingObjects, m_before); }

private:
    std::size_t m_before = WindowsDriver::liveObjects().drawingObjects;
};

// A port over a picture in memory, white at first.
class PortTest : public testing::Test
{
protected:
    // The bitmap is selected before the port gets the context: a new memory context has just one
    // pixel, and the port's bounds have to be those of the bitmap.
    explicit PortTest(SIZE size = { 40, 40 })
        : m_context(CreateCompatibleDC(nullptr))
        , m_bitmap(CreateBitmap(size.cx, size.cy, 1, 32, nullptr))
        , port((SelectObject(m_context, m_bitmap), m_context))
    {
        port.eraseRect(port.getBounds());
    }
    // The context goes before the bitmap, because Windows does not delete a bitmap that is still
    // selected.
    ~PortTest() override
    {
        CService::destroyAll();
        DeleteDC(m_context);
        DeleteObject(m_bitmap);
    }

    uint32_t pixel(INT x, INT y) const
    {
        // Takes a new picture at each call, so earlier answers do not follow later drawing. The
        // top byte is dropped before colours are compared.
        const WindowsDriver::Picture picture = WindowsDriver::pictureOf(m_context);
        return picture.pixels.at(static_cast<std::size_t>(y * picture.width + x)) & 0xFFFFFF;
    }
    // What is not white.
    CRect drawnArea() const
    {
        const WindowsDriver::Picture picture = WindowsDriver::pictureOf(m_context);
        CRegion drawn;
        for (INT y = 0; y < picture.height; ++y) {
            for (INT x = 0; x < picture.width; ++x) {
                if ((picture.pixels[static_cast<std::size_t>(y * picture.width + x)] & 0xFFFFFF) != 0xFFFFFF)
                    CRegion::unite(drawn, CRegion(x, y, x + 1, y + 1), drawn);
            }
        }
        return drawn.getBounds();
    }

private:
    // Has to stay the first member: it then counts before the bitmap is made, and compares after
    // the port and the process are gone.
    DrawingObjectsCheck m_check;
    HDC m_context;
    HBITMAP m_bitmap;

protected:
    ThemedProcess process;
    CWrapperPort port;
};

}
