#include "standins/windows/bitmap.h"
#include "standins/windows/device_context.h"
#include "standins/windows/drawing.h"
#include "standins/windows/drawing_driver.h"
#include "standins/windows/text_drawing.h"
#include <benchmark/benchmark.h>
#include <cstdint>

namespace {

constexpr INT kWidth = 1920;
constexpr INT kHeight = 1080;

// A window as large as the screen, and its device context.
class WholeScreen
{
public:
    // Members are set up in the order of their declaration, not of this list. The window is
    // declared first, so it is open when GetDC asks for its context; the two must not change
    // places.
    WholeScreen()
        : m_window(WindowsDriver::openWindow({ .className = u"Drawing", .place = { 0, 0, kWidth, kHeight } }))
        , context(GetDC(m_window))
    {
    }
    ~WholeScreen()
    {
        // The context goes back while its window still exists.
        ReleaseDC(m_window, context);
        WindowsDriver::closeWindow(m_window);
    }
    // A copy would release the context and close the window a second time.
    WholeScreen(const WholeScreen&) = delete;
    WholeScreen& operator=(const WholeScreen&) = delete;

private:
    HWND m_window;

public:
    const HDC context;
};

void fillThousandRectangles(benchmark::State& state)
{
    const WholeScreen screen;
    const HBRUSH brush = CreateSolidBrush(RGB(1, 2, 3));
    for (auto _ : state)
        for (INT i = 0; i < 1000; ++i) {
            // The last one, for i = 999, reaches from (999, 499) to (1059, 519), so all of them
            // lie inside the window and none is clipped.
            const RECT area { i, i / 2, i + 60, i / 2 + 20 };
            FillRect(screen.context, &area, brush);
        }
    DeleteObject(brush);
}
BENCHMARK(fillThousandRectangles)->Unit(benchmark::kMicrosecond);

void writeThousandTexts(benchmark::State& state)
{
    // The argument is 0 or 1. The setting is shared by the whole program, so it is turned off
    // again at the end for the benchmarks that follow.
    WindowsDriver::useRealFonts(state.range(0));
    const WholeScreen screen;
    const HGDIOBJ before = SelectObject(screen.context, GetStockObject(DEFAULT_GUI_FONT));
    for (auto _ : state)
        for (INT i = 0; i < 1000; ++i)
            TextOutW(screen.context, i, i / 2, u"Background", 10);
    SelectObject(screen.context, before);
    WindowsDriver::useRealFonts(false);
}
BENCHMARK(writeThousandTexts)->ArgName("real")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void measureThousandTexts(benchmark::State& state)
{
    // Measuring needs a context but no window, so nothing is drawn here.
    const HDC context = CreateCompatibleDC(nullptr);
    for (auto _ : state)
        for (INT i = 0; i < 1000; ++i) {
            SIZE size;
            GetTextExtentPoint32W(context, u"Background", 10, &size);
            // Keeps the compiler from dropping a result that nobody reads.
            benchmark::DoNotOptimize(size);
        }
    DeleteDC(context);
}
BENCHMARK(measureThousandTexts)->Unit(benchmark::kMicrosecond);

void blendWholeScreen(benchmark::State& state)
{
    const WholeScreen screen;
    const HDC source = CreateCompatibleDC(screen.context);
    // Made to match the screen and not "source": a new memory context holds a bitmap of one
    // monochrome pixel, and a bitmap made to match that would be monochrome too.
    const HBITMAP bitmap = CreateCompatibleBitmap(screen.context, kWidth, kHeight);
    const HGDIOBJ before = SelectObject(source, bitmap);
    // The constant alpha of 128 applies on top of the alpha of each pixel, so even an opaque pixel
    // is mixed and not just copied.
    for (auto _ : state)
        AlphaBlend(screen.context, 0, 0, kWidth, kHeight, source, 0, 0, kWidth, kHeight,
            { AC_SRC_OVER, 0, 128, AC_SRC_ALPHA });
    // A bitmap cannot be deleted while it is selected into a context.
    SelectObject(source, before);
    DeleteObject(bitmap);
    DeleteDC(source);
}
BENCHMARK(blendWholeScreen)->Unit(benchmark::kMicrosecond);

// Has the same set-up as blendWholeScreen, so the difference between the two is the price of
// blending.
void copyWholeScreen(benchmark::State& state)
{
    const WholeScreen screen;
    const HDC source = CreateCompatibleDC(screen.context);
    const HBITMAP bitmap = CreateCompatibleBitmap(screen.context, kWidth, kHeight);
    const HGDIOBJ before = SelectObject(source, bitmap);
    for (auto _ : state)
        BitBlt(screen.context, 0, 0, kWidth, kHeight, source, 0, 0, SRCCOPY);
    SelectObject(source, before);
    DeleteObject(bitmap);
    DeleteDC(source);
}
BENCHMARK(copyWholeScreen)->Unit(benchmark::kMicrosecond);

}
