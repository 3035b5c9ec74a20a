/*
 * Checks how calls for windows, the cursor, monitors, drawing contexts and scroll bars convert
 * between logical units and pixels. DifferentScales answers 2 for windows, 3 for monitors, 4 for
 * contexts and 5 for the interface, so an expected number shows which scale was used. Tests look
 * at the pixel side through plain system calls or the driver's state, and at the logical side
 * through the wrapper. The later ones check where real scales come from: the dots per inch, the
 * mode, the host, and the call that first makes the shared wrapper.
 */
#include "framework/core/process/mouse.h"
#include "framework/platform/host_scale.h"
#include "framework/platform/pre81_impl.h"
#include "framework/platform/system_geometry.h"
#include "framework/platform/temporary_gdi_matrix.h"
#include "standins/windows/bitmap.h"
#include "standins/windows/monitor.h"
#include "standins/windows/scroll.h"
#include "standins/windows/window.h"
#include "standins/windows/windows_driver.h"
#include <cstdlib>
#include <gmock/gmock.h>
#include <stdexcept>

namespace Zalmo {
namespace {

// Each question has a scale of its own, so that a call that asks the wrong one shows.
class DifferentScales : public WinSDKWrapperImpl
{
public:
    double getWindowScale(HWND) const override { return 2; }
    double getMonitorScale(HMONITOR) const override { return 3; }
    double getDCScale(HDC) const override { return 4; }
    double getUIScale() const override { return 5; }
    double setUIScale(double) override { return 0; }
    double setScreenScale(double) override { return 0; }
    double getCursorScale() const override { return 0; }
};

class SDKWrapper : public testing::Test
{
protected:
    // The driver's state is shared by the whole process, so windows and the cursor would otherwise
    // carry over into the next test.
    ~SDKWrapper() override { WindowsDriver::reset(); }

    static HWND makeWindow(const RECT& place, DWORD style = WS_POPUP | WS_VISIBLE, HWND parent = nullptr)
    {
        // The system is called directly, so `place` is in pixels and no scale is applied to it.
        return ::CreateWindowExW(0, u"STATIC", u"", style, place.left, place.top, place.right - place.left,
            place.bottom - place.top, parent, nullptr, nullptr, nullptr);
    }

    const WinSDKWrapper wrapper { std::make_unique<DifferentScales>() };
};

TEST_F(SDKWrapper, PlacesWindows)
{
    const HWND window = wrapper.CreateWindowExW(
        0, u"STATIC", u"", WS_POPUP, 10, 20, 30, 40, nullptr, nullptr, nullptr, nullptr);
    // Position and size are both doubled: left 10 and width 30 become 20 and 60, which puts the
    // right side at 80.
    EXPECT_EQ(WindowsDriver::stateOf(window).place, (RECT { 20, 40, 80, 120 }));
    EXPECT_TRUE(wrapper.MoveWindow(window, 1, 1, 10, 10, false));
    EXPECT_EQ(WindowsDriver::stateOf(window).place, (RECT { 2, 2, 22, 22 }));
    EXPECT_TRUE(wrapper.SetWindowPos(window, nullptr, 5, 6, 7, 8, SWP_NOZORDER));
    EXPECT_EQ(WindowsDriver::stateOf(window).place, (RECT { 10, 12, 24, 28 }));
    const HWND plain =
        wrapper.CreateWindowW(u"STATIC", u"", WS_POPUP, 10, 20, 30, 40, nullptr, nullptr, nullptr, nullptr);
    EXPECT_EQ(WindowsDriver::stateOf(plain).place, (RECT { 20, 40, 80, 120 }));
}

TEST_F(SDKWrapper, AnswersOriginAndSizeOfWindows)
{
    // The window is 301 x 201 pixels, and halves are dropped. Origin and size are converted
    // separately, so the right side is 3 / 2 + 301 / 2 = 1 + 150 = 151, where halving 304 would
    // give 152.
    const HWND window = makeWindow({ 3, 3, 304, 204 });
    RECT rect;
    EXPECT_TRUE(wrapper.GetClientRect(window, &rect));
    EXPECT_EQ(rect, (RECT { 0, 0, 150, 100 }));
    EXPECT_TRUE(wrapper.GetWindowRect(window, &rect));
    EXPECT_EQ(rect, (RECT { 1, 1, 151, 101 }));

    rect = { 1, 2, 3, 4 };
    // A call that fails must leave the caller's rectangle as it was.
    EXPECT_FALSE(wrapper.GetWindowRect(nullptr, &rect));
    EXPECT_EQ(rect, (RECT { 1, 2, 3, 4 }));
}

TEST_F(SDKWrapper, ConvertsPoints)
{
    const HWND window = makeWindow({ 100, 60, 200, 160 });
    POINT point { 5, 6 };
    // 5, 6 is 10, 12 in pixels; with the window's origin that makes 110, 72 on the screen, or 55,
    // 36 in logical units.
    EXPECT_TRUE(wrapper.ClientToScreen(window, &point));
    EXPECT_EQ(point, (POINT { 55, 36 }));
    EXPECT_TRUE(wrapper.ScreenToClient(window, &point));
    EXPECT_EQ(point, (POINT { 5, 6 }));
    const HWND front = WindowsDriver::openWindow({ .place = { 100, 60, 200, 160 } });
    // Screen points go by the interface scale here: 21 x 5 = 105 and 13 x 5 = 65 lie in the
    // window, while the window's own scale would give 42 and 26, outside it.
    EXPECT_EQ(wrapper.WindowFromPoint({ 21, 13 }), front);
    // Points within a window go by its own scale. 49 becomes 98, inside the 100 pixels, and 50
    // becomes 100, just past the last one.
    EXPECT_EQ(wrapper.ChildWindowFromPoint(front, { 49, 49 }), front);
    EXPECT_EQ(wrapper.ChildWindowFromPoint(front, { 50, 50 }), nullptr);

    // The cursor goes by the monitor's scale and accepts fractions: 1.5 x 3 = 4.5 is cut to 4.
    // Reading it back gives 4 / 3, cut to 1, so the way there and back can lose a fraction.
    EXPECT_TRUE(wrapper.SetCursorPos(1.5, 2));
    EXPECT_TRUE(::GetCursorPos(&point));
    EXPECT_EQ(point, (POINT { 4, 6 }));
    EXPECT_TRUE(wrapper.GetCursorPos(&point));
    EXPECT_EQ(point, (POINT { 1, 2 }));

    MONITORINFO info { .cbSize = sizeof(MONITORINFO) };
    EXPECT_TRUE(wrapper.GetMonitorInfoW(MonitorFromPoint({}, MONITOR_DEFAULTTOPRIMARY), &info));
    // Monitor areas are divided by the interface scale of 5, so 1920 x 1080 pixels become 384 x
    // 216.
    EXPECT_EQ(info.rcMonitor, (RECT { 0, 0, 384, 216 }));
    EXPECT_EQ(info.rcWork, (RECT { 0, 0, 384, 208 }));
}

TEST_F(SDKWrapper, ConvertsRectanglesInTwoWays)
{
    RECT rect { 3, 3, 10, 10 };
    RECT bySides;
    // This form has to go first, because the next one overwrites `rect`. Here the sides are halved
    // one by one, so 10 becomes 5; the other form halves the size, which gives 1 + 7 / 2 = 4.
    wrapper.windowRectToLogical(nullptr, rect, bySides);
    wrapper.windowRectToLogical(nullptr, rect);
    EXPECT_EQ(bySides, (RECT { 1, 1, 5, 5 }));
    EXPECT_EQ(rect, (RECT { 1, 1, 4, 4 }));
}

TEST_F(SDKWrapper, ConvertsByTheScaleOfAWindowOrAContext)
{
    POINT point { 3, 4 };
    // Null handles will do in this test, since DifferentScales does not look at them.
    wrapper.windowPointToDevice(nullptr, point);
    EXPECT_EQ(point, (POINT { 6, 8 }));
    wrapper.dcPointToDevice(nullptr, point);
    EXPECT_EQ(point, (POINT { 24, 32 }));
    wrapper.dcPointToLogical(nullptr, point);
    EXPECT_EQ(point, (POINT { 6, 8 }));
    EXPECT_EQ(wrapper.dcValueToDevice(nullptr, 5), 20);
    EXPECT_EQ(wrapper.dcValueToLogical(nullptr, 20), 5);
}

TEST_F(SDKWrapper, MovesAndMeasuresContexts)
{
    const HDC context = ::CreateCompatibleDC(nullptr);
    POINT before, now;
    EXPECT_TRUE(wrapper.SetWindowOrgEx(context, 3, 4, nullptr));
    EXPECT_TRUE(wrapper.SetWindowOrgEx(context, 5, 6, &before));
    EXPECT_TRUE(wrapper.GetWindowOrgEx(context, &now));
    EXPECT_EQ(before, (POINT { 3, 4 }));
    EXPECT_EQ(now, (POINT { 5, 6 }));
    EXPECT_TRUE(wrapper.SetViewportOrgEx(context, 7, 8, nullptr));
    EXPECT_TRUE(wrapper.GetViewportOrgEx(context, &now));
    EXPECT_EQ(now, (POINT { 7, 8 }));

    const HBITMAP bitmap = ::CreateBitmap(80, 40, 1, 32, nullptr);
    const HGDIOBJ initial = SelectObject(context, bitmap);
    SIZE sizes[4];
    // The extents come from the selected bitmap: 80 x 40 pixels at a scale of 4 are 20 x 10. The
    // setters hand out the same size as the old value, even the second one, after the first has
    // asked for 1 x 1.
    EXPECT_TRUE(wrapper.GetWindowExtEx(context, &sizes[0]));
    EXPECT_TRUE(wrapper.GetViewportExtEx(context, &sizes[1]));
    EXPECT_TRUE(wrapper.SetWindowExtEx(context, 1, 1, &sizes[2]));
    EXPECT_TRUE(wrapper.SetViewportExtEx(context, 1, 1, &sizes[3]));
    EXPECT_THAT(sizes, testing::Each(SIZE { 20, 10 }));
    // GDI does not delete a bitmap that is still selected into a context, so the initial one goes
    // back first.
    SelectObject(context, initial);
    DeleteObject(bitmap);
    DeleteDC(context);
}

TEST_F(SDKWrapper, ScalesOnlyTheTrackPositionOfScrollBars)
{
    const SCROLLINFO given { sizeof(SCROLLINFO), SIF_ALL, 1, 100, 10, 7, 30 };
    SCROLLINFO info;
    wrapper.scrollInfoToDevice(nullptr, given, info);
    EXPECT_EQ(info.nTrackPos, 60);
    EXPECT_EQ(info.nPos, 7);
    // With SIF_TRACKPOS missing from the mask the track position has no meaning, so it becomes 0
    // and not 60 / 2 = 30. Input and output are one object here, which the conversion has to
    // allow.
    info.fMask = SIF_POS;
    wrapper.scrollInfoToLogical(nullptr, info, info);
    EXPECT_EQ(info.nTrackPos, 0);
    EXPECT_THROW(wrapper.GetScrollInfo(nullptr, SB_VERT, nullptr), std::logic_error);
    EXPECT_THROW(wrapper.SetScrollInfo(nullptr, SB_VERT, nullptr, true), std::logic_error);
}

TEST_F(SDKWrapper, TellsTheParentOfScrolling)
{
    // The window procedure is a lambda without captures, so it can reach this list only if the
    // list is static. Being static, it must be emptied in case the test is repeated.
    static std::vector<MSG> got;
    got.clear();
    const HWND parent = WindowsDriver::openWindow({ .className = u"Parent",
        .procedure = [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) -> LRESULT {
            if (message == WM_HSCROLL || message == WM_VSCROLL)
                got.push_back({ window, message, wParam, lParam, 0, {} });
            return DefWindowProcW(window, message, wParam, lParam);
        } });
    const HWND bar = makeWindow({ 0, 0, 10, 50 }, WS_CHILD, parent);

    // False means a vertical bar. The position travels in the high word of wParam, in pixels: 25 x
    // 2 = 50.
    wrapper.notifyParentOfScroll(bar, false, SB_THUMBTRACK, 25);
    wrapper.notifyParentOfScroll(bar, true, SB_LINEUP, 0);
    ASSERT_EQ(got.size(), 2u);
    EXPECT_EQ(got[0].message, WM_VSCROLL);
    EXPECT_EQ(got[0].wParam, MAKEWPARAM(SB_THUMBTRACK, 50));
    EXPECT_EQ(got[0].lParam, reinterpret_cast<LPARAM>(bar));
    EXPECT_EQ(got[1].message, WM_HSCROLL);
}

TEST_F(SDKWrapper, GivesContextsTheirScale)
{
    const auto scaleOf = [](HDC context) {
        XFORM transform {};
        GetWorldTransform(context, &transform);
        return transform.eM11;
    };
    const HWND window = makeWindow({ 0, 0, 100, 100 });
    const HDC windowContext = wrapper.GetDC(window);
    EXPECT_EQ(scaleOf(windowContext), 2);
    const HDC clipped = wrapper.GetDCEx(window, nullptr, DCX_CACHE);
    EXPECT_EQ(scaleOf(clipped), 2);
    ReleaseDC(window, clipped);
    // A memory context takes the scale of the context that it is made from, 4, and not that of the
    // window.
    const HDC memory = wrapper.CreateCompatibleDC(windowContext);
    EXPECT_EQ(scaleOf(memory), 4);

    {
        const stSetTemporaryGDIMatrix pixels(memory, 1);
        EXPECT_EQ(scaleOf(memory), 1);
        // The scale is already 1 at this point. The two objects end in reverse order, so `pixels`
        // has the last word and brings back 4.
        const stSetTemporaryGDIMatrix same(memory, 1);
    }
    EXPECT_EQ(scaleOf(memory), 4);

    // A null window means the whole screen, whose context stays unscaled although getWindowScale
    // would answer 2.
    const HDC screen = wrapper.GetDC(nullptr);
    EXPECT_EQ(scaleOf(screen), 1);
    ReleaseDC(nullptr, screen);
    DeleteDC(memory);
    ReleaseDC(window, windowContext);
}

TEST(Pre81Impl, DecidesOnAScaleOnce)
{
    struct Case
    {
        ScaleMode mode;
        SIZE dpi;
        double ui;
        double screen;
    };
    // In System mode the screen scale is the dots per inch divided by 96, and the interface gets a
    // whole number: 120 gives 1.25 and 1, 144 gives 1.5 and 2. Where the two directions differ, as
    // with 192 and 96, both scales are 1. Single and Double do not follow the monitor.
    for (const auto& [mode, dpi, ui, screen] : {
             Case { ScaleMode::Single, { 192, 192 }, 1, 1 },
             Case { ScaleMode::System, { 96, 96 }, 1, 1 },
             Case { ScaleMode::System, { 120, 120 }, 1, 1.25 },
             Case { ScaleMode::System, { 144, 144 }, 2, 1.5 },
             Case { ScaleMode::System, { 192, 96 }, 1, 1 },
             Case { ScaleMode::Double, { 96, 96 }, 2, 2 },
         }) {
        WindowsDriver::setMonitors({ { .dotsPerInch = dpi } });
        Pre81Impl impl(mode);
        EXPECT_EQ(impl.getUIScale(), ui) << dpi.cx;
        EXPECT_EQ(impl.getWindowScale(nullptr), ui);
        // The setter returns the scale that it replaces, which is how the test reads it.
        EXPECT_EQ(impl.setScreenScale(1), screen) << dpi.cx;
    }
    WindowsDriver::reset();
}

TEST(Pre81Impl, HasAScaleForContextsThatCannotBeAsked)
{
    // A null context has no transform to read, so the answer is 1 and not the 2 of the mode.
    EXPECT_EQ(Pre81Impl(ScaleMode::Double).getDCScale(nullptr), 1);
}

TEST(ZalmoSDKWrapper, KeepsItsFirstMode)
{
    ZalmoSDKWrapper& wrapper = ZalmoSDKWrapper::instance();
    // A mode counts just for the call that makes the wrapper; here the object exists and keeps its
    // scale of 1.
    EXPECT_EQ(&ZalmoSDKWrapper::instance(ScaleMode::Double), &wrapper);
    EXPECT_EQ(wrapper.getUIScale(), 1);

    WindowsDriver::moveCursor({ 30, 21 });
    // Later tests share this wrapper, so the old scales have to be restored. In between, the
    // cursor's 21 / 2 = 10.5 is cut to 10.
    const ZalmoSDKWrapper::Scales before = wrapper.overrideScales(2);
    EXPECT_EQ(getCursorPosition(), CPoint(15, 10));
    wrapper.restoreScales(before);
    EXPECT_EQ(getCursorPosition(), CPoint(30, 21));
    WindowsDriver::reset();
}

// The host says 2 for its interface; a later caller cannot change it.
bool takesTheScaleOfTheHost()
{
    static int questions = 0;
    const auto getProperty = [](HostID, HostID key, int32_t, int64_t* value,
                                 HostMemoryHandle*) -> HostResult {
        ++questions;
        *value = 2;
        return key == 'HDPI' ? 0 : -1;
    };
    // Without a function nothing can be asked, and this must not use up the one question. The
    // second call gets the answer, the third asks no more, and the host's 2 then wins over
    // ScaleMode::Single.
    setUpHostDPI(nullptr);
    setUpHostDPI(getProperty);
    setUpHostDPI(getProperty);
    return questions == 1 && ZalmoSDKWrapper::instance(ScaleMode::Single).getUIScale() == 2;
}

TEST(ZalmoSDKWrapper, FollowsTheHostWhenAskedFirst)
{
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    // An earlier test may have made the wrapper in this process already, which would be too late
    // for the host's answer.
    EXPECT_EXIT(std::_Exit(takesTheScaleOfTheHost() ? 0 : 1), testing::ExitedWithCode(0), "");
}

TEST(Monitors, AreMeasuredInPixels)
{
    WindowsDriver::setMonitors({ {}, { .area = { 1920, 0, 4480, 1440 } } });
    EXPECT_TRUE(hasMonitorTallerThan1080());
    EXPECT_TRUE(hasMonitorAtLeastHigh(1440));
    EXPECT_FALSE(hasMonitorAtLeastHigh(1441));
    WindowsDriver::setMonitors({ {} });
    // The default monitor is 1080 high, which is not taller than 1080 but is at least that high.
    EXPECT_FALSE(hasMonitorTallerThan1080());
    EXPECT_TRUE(hasMonitorAtLeastHigh(1080));
    WindowsDriver::reset();
}

}
}
