/*
 * Checks where windows open, how their place is stored and restored, and how they are zoomed,
 * centred, fitted to a monitor and made full-screen. A placement goes into a window's parameters,
 * becomes a real frame on opening, and is read back from the window after it stops. The expected
 * numbers rest on a main monitor of 1920 x 1080 with a work area of 1920 x 1040. Tests that change
 * the monitors or scales do so before they make the windows concerned.
 */
#include "framework/core/memory/memory_container.h"
#include "framework/core/messages/message.h"
#include "framework/core/values/framework_ids.h"
#include "framework/platform/desktop.h"
#include "framework/platform/win_sdk_wrapper.h"
#include "framework/views/dialog.h"
#include "framework/views/popup.h"
#include "standins/windows/window.h"
#include "tests/framework/views/window_fixture.h"

using testing::ElementsAre;

namespace Zalmo {
namespace {

// Writes down what windows say of their place and size: "move 6".
class LoggingWindow : public CWindow
{
public:
    using CWindow::CWindow;

    // An id other than windowMove is logged as a size. The entry is written before the hook runs,
    // and no member is touched after it, since the hook may delete this window.
    bool handleValue(const CValueMessage& message) override
    {
        log.push_back((message.id() == frameworkIDs().windowMove ? "move " : "size ")
            + std::to_string(message.value()));
        run(onValue);
        return true;
    }
    std::vector<std::string> takeLog() { return std::exchange(log, {}); }

    std::vector<std::string> log;
    Hook onValue;
};

class WindowPlaces : public WindowFixture
{
protected:
    // Without a frame, so that the inner frame is the outer one.
    static WindowParameters plain(const CWindowPlacement& placement)
    {
        return { .kind = kWin_PlainPopup, .features = kWin_CanSize | kWin_CanMove, .placement = placement };
    }
    static WindowParameters framed(const CRect& frame)
    {
        // The frame is that of the content: the caption and borders lie outside it, so
        // getInnerFrame gives it back and getOuterFrame is larger.
        return { .kind = kWin_Document,
            .features = kWin_CanSize | kWin_CanMove | kWin_CanZoom,
            .placement = CWindowPlacement::in(kWinState_Normal, frame) };
    }
};

TEST_F(WindowPlaces, ComeFromSizeAndPosition)
{
    // The work area is 1920 x 1040.
    struct Case
    {
        CPoint size;
        CPoint position;
        CShortPoint slop;
        CRect frame;
    };
    // Negative sizes and positions are percentages. With a slop of 2, a size of -100 gives 1920 -
    // 4 = 1916, from 2 to 1918. A position of -50 takes half the room left over, (1920 - 300) / 2
    // = 810, and -100 takes all of it, 1040 - 200 = 840. A height of 0 becomes 1. Huge values stop
    // at 32'000, to which the slop is added: 32'002.
    for (const Case& given : {
             Case { { -100, -100 }, {}, { 2, 2 }, { 2, 2, 1918, 1038 } },
             Case { { 300, 200 }, { 10, 20 }, { 2, 2 }, { 12, 22, 312, 222 } },
             Case { { 300, 200 }, { -50, -100 }, { 0, 0 }, { 810, 840, 1110, 1040 } },
             Case { { -50, 0 }, {}, { 0, 0 }, { 0, 0, 960, 1 } },
             Case { { 300, INT32_MAX }, { INT32_MAX, INT32_MIN }, { 2, 0 }, { 32'002, -32'000, 32'302, 0 } },
         }) {
        CWindow placed(
            &process, plain(CWindowPlacement::at(kMonitor_Main, given.size, given.position, given.slop)));
        placed.open();
        EXPECT_EQ(placed.getInnerFrame(), given.frame);
    }
}

TEST_F(WindowPlaces, AreStored)
{
    const CWindowPlacement placement = [] {
        // Each number differs from the others, so a field that is swapped or left out on the way
        // shows up in the comparison.
        auto made = CWindowPlacement::at(1, { 2, 3 }, { 4, 5 }, { 6, 7 });
        made.state = kWinState_Maximized;
        made.lastRect = { 8, 9, 10, 11 };
        made.userRect = { 12, 13, 14, 15 };
        return made;
    }();
    CMemoryContainer bytes(4096);
    placement.writeTo(bytes);
    EXPECT_EQ(bytes.getSize(), 68u);
    bytes.setReadPosition(0);
    EXPECT_EQ(CWindowPlacement::readFrom(bytes), placement);

    // Whatever the file says.
    CMemoryContainer broken(4096);
    // The extremes of the integer range as width and position; the window must still open with a
    // frame that isn't empty.
    CWindowPlacement::at(0, { INT32_MIN, 50 }, { INT32_MIN, INT32_MAX }).writeTo(broken);
    broken.setReadPosition(0);
    CWindow placed(&process, plain(CWindowPlacement::readFrom(broken)));
    placed.open();
    EXPECT_FALSE(isEmptyRect(placed.getInnerFrame()));

    CMemoryContainer later(4096);
    // The second number counts the three filler bytes after it. readFrom answers these data with a
    // default placement and passes over just those bytes, so the next byte read is the 42.
    later.writeU32Value(2).writeU32Value(3).writeFill(3, 0xFF);
    later.writeU8Value(42);
    later.setReadPosition(0);
    EXPECT_EQ(CWindowPlacement::readFrom(later), CWindowPlacement());
    EXPECT_EQ(later.readU8Value(), 42);
}

TEST_F(WindowPlaces, AreRememberedWhenWindowsClose)
{
    constexpr CRect kFrame { 300, 200, 500, 300 };
    for (const auto& [change, state] : {
             std::pair { &CWindow::restore, kWinState_Normal },
             std::pair { &CWindow::maximize, kWinState_Maximized },
             std::pair { &CWindow::minimize, kWinState_Minimized },
         }) {
        // The variable hides the helper of the same name even within its own initialiser, so the
        // helper has to be called with its class.
        CWindow framed(&process, WindowPlaces::framed(kFrame));
        framed.start();
        (framed.*change)();
        framed.stop();
        // The frame remembered is the normal one, not the one the window had while maximised or
        // minimised; the state is kept beside it.
        EXPECT_EQ(framed.getPlacement(), CWindowPlacement::in(state, kFrame));
        framed.start();
        EXPECT_EQ(framed.isZoomed(), state == kWinState_Maximized);
        EXPECT_EQ(framed.isCollapsed(), state == kWinState_Minimized);
    }
}

TEST_F(WindowPlaces, FillTheWorkAreaWhenTheyAreMaximised)
{
    CWindow framed(&process, WindowPlaces::framed({ 300, 200, 500, 300 }));
    framed.start();
    framed.maximize();
    const CRect content = framed.getInnerFrame();
    // The height of the caption isn't fixed here, so the top is compared with itself. The other
    // three edges must meet the work area, which leaves the borders outside it.
    EXPECT_EQ(content, CRect(0, content.top, 1920, 1040));
}

TEST_F(WindowPlaces, FillTheScreenAndComeBack)
{
    constexpr CRect kFrame { 300, 200, 500, 300 };
    CWindow framed(&process, WindowPlaces::framed(kFrame));
    framed.start();
    // The second call finds the window full-screen already. It must not take the screen's frame
    // for the one to come back to, which the last comparison with kFrame shows.
    for (int time = 0; time < 2; ++time)
        framed.enterFullScreen(false);
    // Full screen covers the whole monitor, 1080 high, and not just the work area of 1040.
    EXPECT_EQ(framed.getOuterFrame(), CRect(0, 0, 1920, 1080));
    EXPECT_TRUE(CDesktop::get(true)->isPopupOpen());
    EXPECT_EQ(WindowsDriver::topLevelWindows().front(), framed.getHandle());

    // Activating it while a popup is open is nothing but that.
    CPopup popup(framed, { .placement = CWindowPlacement::in(kWinState_Normal, { 0, 0, 50, 50 }) });
    popup.start();
    SetActiveWindow(framed.getHandle());
    EXPECT_EQ(GetActiveWindow(), framed.getHandle());
    popup.stop();

    // Hiding doesn't end full screen: the window comes back in the same state.
    framed.hide();
    EXPECT_FALSE(IsWindowVisible(framed.getHandle()));
    framed.show();
    EXPECT_TRUE(framed.isFullScreen());

    // It is there again when it is opened again.
    framed.stop();
    EXPECT_EQ(framed.getPlacement().state, CWindowPlacement::kFullScreen);
    EXPECT_FALSE(CDesktop::get(true)->isPopupOpen());
    framed.start();
    EXPECT_TRUE(framed.isFullScreen());
    // The frame to return to has by now outlived hiding, closing and opening again.
    framed.toggleFullScreen(false);
    framed.selectWindow();
    EXPECT_EQ(framed.getInnerFrame(), kFrame);
    EXPECT_FALSE(CDesktop::get(true)->isPopupOpen());
}

TEST_F(WindowPlaces, AreCentered)
{
    CWindow framed(&process, WindowPlaces::framed({ 0, 0, 400, 200 }));
    framed.start();
    const CPoint size = framed.getOuterSize();
    framed.center(CWindow::CenterOn::Screen);
    // The outer frame is centred in the work area, whose middle is (960, 520).
    EXPECT_EQ(framed.getScreenOrigin(), CPoint(960 - size.x / 2, 520 - size.y / 2));

    // The arguments are shares of the room left over: 1 puts the window at the right edge, 0 at
    // the top.
    framed.placeProportionally(1, 0);
    EXPECT_EQ(originOf(framed.getOuterFrame()), CPoint(1920 - size.x, 0));

    // A caption above the screen could not be reached.
    framed.setInnerSize(400, 1000);
    framed.center(CWindow::CenterOn::Screen);
    EXPECT_EQ(framed.getOuterFrame().top, 3);

    CDialog dialog(&framed, { .features = kWin_CanMove });
    dialog.start();
    dialog.setInnerSize(100, 60);
    // The owner moves after the dialog has opened, so centring must use the owner's present frame.
    framed.moveInnerTo({ 1000, 300 });
    dialog.center(CWindow::CenterOn::Owner);
    const CRect owner = framed.getOuterFrame();
    EXPECT_EQ(dialog.getScreenOrigin().x, owner.left + widthOf(owner) / 2 - dialog.getOuterSize().x / 2);
}

TEST_F(WindowPlaces, FitOnTheScreen)
{
    struct Case
    {
        CRect before;
        CWindow::Resize resize;
        CRect after;
    };
    // A window is shifted just as far as needed: 200 wide at 1900 goes to 1920 - 200 = 1720. One
    // 2100 wide can't fit, so its left edge goes to 0 and the right one sticks out, unless
    // resizing is allowed, which cuts it to 1920.
    for (const Case& given : {
             Case { { 100, 100, 300, 200 }, CWindow::Resize::Yes, { 100, 100, 300, 200 } },
             Case { { 1900, 1000, 2100, 1100 }, CWindow::Resize::No, { 1720, 940, 1920, 1040 } },
             Case { { -50, -50, 50, 50 }, CWindow::Resize::No, { 0, 0, 100, 100 } },
             Case { { 10, 10, 2110, 110 }, CWindow::Resize::No, { 0, 10, 2100, 110 } },
             Case { { 10, 10, 2110, 110 }, CWindow::Resize::Yes, { 0, 10, 1920, 110 } },
         }) {
        CWindow placed(&process, plain(CWindowPlacement::in(kWinState_Normal, given.before)));
        placed.open();
        placed.fitOnScreen(given.resize);
        EXPECT_EQ(placed.getOuterFrame(), given.after);
    }
}

TEST_F(WindowPlaces, StayOnTheirMonitor)
{
    // Stands to the right of the main monitor, with a work area that ends at 984, 40 above the
    // bottom.
    WindowsDriver::Monitor second { { 1920, 0, 3200, 1024 }, { 1920, 0, 3200, 984 } };
    WindowsDriver::setMonitors({ {}, second });
    CWindow placed(&process, plain(CWindowPlacement::in(kWinState_Normal, { 3100, 900, 3300, 1000 })));
    placed.start();
    placed.fitOnScreen(CWindow::Resize::No);
    // The frame reached 100 beyond the right edge and 16 below the work area: 3200 - 200 = 3000
    // and 984 - 100 = 884.
    EXPECT_EQ(placed.getOuterFrame(), CRect(3000, 884, 3200, 984));
    CRect zoomed;
    // The answer says whether the window already has the zoomed frame, which is filled in either
    // way: the work area less 2 on each side.
    EXPECT_FALSE(placed.getZoomFrame(zoomed));
    EXPECT_EQ(zoomed, CRect(1922, 2, 3198, 982));
    placed.setInnerFrame(zoomed);
    EXPECT_TRUE(placed.getZoomFrame(zoomed));
    placed.enterFullScreen(false);
    EXPECT_EQ(placed.getOuterFrame(), CRect(1920, 0, 3200, 1024));

    // This monitor lies above and to the left of the main one, so all its coordinates are at or
    // below 0. A dialog that strayed to the main monitor would end below 0, which the last check
    // would notice.
    WindowsDriver::setMonitors({ {}, { { -1280, -1024, 0, 0 }, { -1280, -1024, 0, -40 } } });
    CWindow owner(&process, plain(CWindowPlacement::in(kWinState_Normal, { -1000, -800, -800, -700 })));
    owner.start();
    CDialog dialog(
        &owner, { .features = kWin_CanMove, .placement = CWindowPlacement::at(0, { 100, 60 }, {}) });
    dialog.start();
    dialog.center(CWindow::CenterOn::Owner);
    EXPECT_LT(dialog.getOuterFrame().bottom, 0);
}

TEST_F(WindowPlaces, AreAnnounced)
{
    LoggingWindow framed(&process, WindowPlaces::framed({ 300, 200, 500, 300 }));
    framed.start();
    framed.hide();
    // Opening and hiding may have logged something; it is thrown away before the real checks.
    framed.takeLog();
    framed.moveBy({ -10, 0 });
    EXPECT_THAT(framed.takeLog(), ElementsAre());
    framed.show();
    framed.moveBy({ 20, 0 });
    // The 7 comes once for each step. A move by program has one step; the drag below has two after
    // the press, and so gives 7 twice.
    EXPECT_THAT(framed.takeLog(), ElementsAre("move 6", "move 7", "move 8", "move 2"));
    framed.growInnerSize(10, 10);
    EXPECT_THAT(framed.takeLog(), ElementsAre("size 6", "size 7", "size 8", "size 2"));
    EXPECT_EQ(framed.getSize(), CPoint(210, 110));

    // The user drags the caption.
    WindowsDriver::drag({ { 350, 190 }, { 360, 190 }, { 370, 190 } });
    pump();
    EXPECT_THAT(framed.takeLog(), ElementsAre("move 6", "move 7", "move 7", "move 8", "move 2"));
    // Started at 300, then moved by -10 and 20, and dragged by 370 - 350 = 20.
    EXPECT_EQ(framed.getScreenOrigin(), CPoint(330, 200));
}

TEST_F(WindowPlaces, MayEndWithTheWindow)
{
    auto framed = std::make_unique<LoggingWindow>(&process, WindowPlaces::framed({ 300, 200, 500, 300 }));
    framed->start();
    // Set after start, so opening can't trigger it. The first value announced deletes the window
    // while moveBy is still running.
    framed->onValue = [&] { framed.reset(); };
    framed->moveBy({ 10, 0 });
    EXPECT_FALSE(framed);
}

TEST_F(WindowPlaces, KeepTheirLimitsAtEveryScale)
{
    struct Limited : CWindow
    {
        using CWindow::CWindow;
        CPoint getMinimumSize() const override { return { 100, 50 }; }
        CPoint getMaximumSize() const override { return { 300, 200 }; }
    };
    for (const int32_t scale : { 1, 2 }) {
        ZalmoSDKWrapper& wrapper = ZalmoSDKWrapper::instance();
        const ZalmoSDKWrapper::Scales before = wrapper.overrideScales(scale);
        {
            // The inner block ends the window before the scales are put back, so it lives at one
            // scale throughout.
            Limited limited(&process, plain(CWindowPlacement::in(kWinState_Normal, { 0, 0, 200, 100 })));
            limited.start();
            MINMAXINFO info {};
            SendMessageW(limited.getHandle(), WM_GETMINMAXINFO, 0, reinterpret_cast<LPARAM>(&info));
            // The limits are given in units of the interface, while the system asks in pixels: 100
            // becomes 200 at scale 2.
            EXPECT_EQ(info.ptMinTrackSize.x, 100 * scale);
            EXPECT_EQ(info.ptMaxTrackSize.x, 300 * scale);
            EXPECT_EQ(info.ptMaxTrackSize.y, 200 * scale);

            // The rectangle is 51 pixels wide. At scale 2 that is no whole number of units, so the
            // dragged right edge goes back to 51, which makes 50 pixels or 25 units.
            RECT odd { 1, 1, 52, 52 };
            SendMessageW(limited.getHandle(), WM_SIZING, WMSZ_BOTTOMRIGHT, reinterpret_cast<LPARAM>(&odd));
            EXPECT_EQ(odd.right, scale == 1 ? 52 : 51);
        }
        wrapper.restoreScales(before);
    }
}

}
}
