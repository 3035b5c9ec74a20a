/*
 * Checks how simulated input travels to windows, menus and the cursor. WindowsDriver queues what a
 * user does, and it takes effect when the program fetches messages, so the tests act first and
 * then call pump() or a loop of their own. What arrives is read from the Recorder log, from
 * replaced window procedures or from the resulting window places. Several tests change focus,
 * capture or enabled state between action and fetching, because the receiver is chosen late.
 */
#include "tests/standins/windows/recorder.h"

#include "standins/windows/cursor.h"
#include "standins/windows/menu.h"
#include "standins/windows/monitor.h"

using testing::ElementsAre;

namespace {

class Input : public Recorder
{
protected:
    // Replaces the procedure of this one window, not of its class. The window is no longer logged
    // by Recorder from then on, and the new procedure has to call DefWindowProcW() itself.
    static void setClassStyle(HWND window, LRESULT (*procedure)(HWND, UINT, WPARAM, LPARAM))
    {
        SetWindowLongPtrW(window, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(procedure));
    }
};

}

TEST_F(Input, ClicksReachWhatLiesUnderTheCursor)
{
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    const HWND child = make("child", WS_CHILD | WS_VISIBLE, { 0, 0, 50, 50 }, main);
    // Made last and therefore active, so that a click on "main" has a window to deactivate.
    const HWND other = make("other", WS_POPUP | WS_VISIBLE, { 500, 500, 600, 600 });
    pump();
    listenTo({ { WM_LBUTTONDOWN, "press" }, { WM_LBUTTONUP, "release" }, { WM_ACTIVATE, "activate" },
        { WM_MOUSEACTIVATE, "ask" }, { WM_NCLBUTTONDOWN, "frame" } });
    // The child covers 100 to 150 on the screen in both directions, so this point lies in the
    // child and in "main".
    WindowsDriver::click({ 110, 110 });
    pump();
    // The parent is asked for its child; the click itself comes after the activation.
    const auto low = [](HWND window) { return std::to_string(LOWORD(reinterpret_cast<UINT_PTR>(window))); };
    EXPECT_THAT(takeLog(),
        ElementsAre("child ask " + low(main), "main ask " + low(main), "other activate 0", "main activate 2",
            "child press 1", "child release 0"));

    // A disabled child lets the click through to its parent. "main" is active already, so there is
    // no question and no activation.
    EnableWindow(child, FALSE);
    WindowsDriver::click({ 110, 110 });
    pump();
    EXPECT_THAT(takeLog(), ElementsAre("main press 1", "main release 0"));
    EnableWindow(main, FALSE);
    WindowsDriver::click({ 110, 110 });
    // Set after the click was queued and still decisive: the receiver is determined when the
    // message is fetched. The capture also wins over "main" being disabled.
    SetCapture(other);
    pump();
    EXPECT_THAT(takeLog(), ElementsAre("other press 1", "other release 0"));
    ReleaseCapture();
    // No window gets it, but the program sees it go by.
    WindowsDriver::click({ 110, 110 });
    MSG press {};
    // Stops at the press without dispatching it, so that it can be examined.
    while (PeekMessageW(&press, nullptr, 0, 0, PM_REMOVE) && press.message != WM_LBUTTONDOWN)
        DispatchMessageW(&press);
    EXPECT_EQ(press.message, WM_LBUTTONDOWN);
    EXPECT_EQ(press.hwnd, nullptr);
    pump();
    EXPECT_THAT(takeLog(), ElementsAre());
}

TEST_F(Input, OnlyClassesThatWantThemGetDoubleClicks)
{
    const WNDCLASSW description {
        .style = CS_DBLCLKS, .lpfnWndProc = DefWindowProcW, .lpszClassName = u"Doubles"
    };
    RegisterClassW(&description);
    const HWND doubles = CreateWindowExW(
        0, u"Doubles", u"", WS_POPUP | WS_VISIBLE, 0, 0, 50, 50, nullptr, nullptr, nullptr, nullptr);
    make("main", WS_POPUP | WS_VISIBLE);
    // Clicks a number of times in one place and returns the kinds of press that were fetched.
    const auto presses = [](POINT place, INT times) {
        WindowsDriver::click(place, VK_LBUTTON, times);
        std::vector<UINT> found;
        for (MSG message; PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE); DispatchMessageW(&message))
            if (message.message == WM_LBUTTONDOWN || message.message == WM_LBUTTONDBLCLK)
                found.push_back(message.message);
        return found;
    };
    // The second press completes a double click, and the third starts anew instead of making
    // another.
    EXPECT_THAT(presses({ 10, 10 }, 3), ElementsAre(WM_LBUTTONDOWN, WM_LBUTTONDBLCLK, WM_LBUTTONDOWN));
    EXPECT_THAT(presses({ 10, 10 }, 1), ElementsAre(WM_LBUTTONDOWN));
    // The class of "main" does not have CS_DBLCLKS, so a quick second press stays a plain one.
    EXPECT_THAT(presses({ 110, 110 }, 2), ElementsAre(WM_LBUTTONDOWN, WM_LBUTTONDOWN));
    DestroyWindow(doubles);
    UnregisterClassW(u"Doubles", nullptr);
}

TEST_F(Input, ADragGoesOnStepByStepWhileSomebodyPolls)
{
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    pump();
    // The button goes down at the first point and up at the last.
    WindowsDriver::drag({ { 110, 110 }, { 120, 110 }, { 130, 115 } });
    MSG message;
    // Takes the press off the queue, so the tracking below begins with the first move.
    while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE) && message.message != WM_LBUTTONDOWN) { }
    SetCapture(main);
    std::vector<POINT> way;
    // A tracker looks at the release without taking it.
    while (PeekMessageW(&message, nullptr, WM_MOUSEFIRST, WM_MOUSELAST, PM_NOREMOVE)
        && message.message != WM_LBUTTONUP) {
        // A negative state means that the key is down. It has to match the message being looked
        // at, and so does the cursor: the next step may not happen before this one is taken.
        EXPECT_LT(GetKeyState(VK_LBUTTON), 0);
        POINT cursor;
        GetCursorPos(&cursor);
        way.push_back(cursor);
        PeekMessageW(&message, nullptr, WM_MOUSEFIRST, WM_MOUSELAST, PM_REMOVE);
    }
    EXPECT_THAT(way, ElementsAre(POINT { 120, 110 }, POINT { 130, 115 }));
    // The asynchronous state shows the button as up while the release still waits in the queue.
    EXPECT_GE(GetAsyncKeyState(VK_LBUTTON), 0);
    EXPECT_TRUE(PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE));
    EXPECT_EQ(message.message, WM_LBUTTONUP);
    // Relative to the window at 100, 100: 130 - 100 = 30 and 115 - 100 = 15.
    EXPECT_EQ(message.lParam, MAKELPARAM(30, 15));
    EXPECT_FALSE(WindowsDriver::isUserBusy());
}

// In a dialog as well as in a loop that only looks.
TEST_F(Input, AUserWhoWaitsInVainSaysForWhat)
{
    // Does not return; the driver is expected to end the process. With looks set the loop polls
    // only, otherwise it also blocks in GetMessageW(). At 50 milliseconds a round, the 10 seconds
    // of the message take about 200 rounds of polling.
    const auto waitInVain = [](void (*wait)(), bool looks) {
        WindowsDriver::FrozenClock clock;
        const HWND main = make("main", WS_POPUP | WS_VISIBLE);
        SetWindowTextW(main, u"Main");
        SetWindowTextW(make("button", WS_CHILD | WS_VISIBLE, { 0, 0, 50, 50 }, main), u"&OK");
        SetActiveWindow(main);
        wait();
        for (MSG message;; clock.advance(50)) {
            pump();
            if (!looks)
                GetMessageW(&message, nullptr, 0, 0);
        }
    };
    // Plain function pointers, which lambdas without captures convert to.
    const struct
    {
        void (*wait)();
        const char* awaited;
    } kCases[] = {
        { [] { WindowsDriver::waitForWindow(u"Ask"); }, "the window \"Ask\"" },
        { [] { WindowsDriver::clickText(u"Cancel"); }, "the text \"Cancel\"" },
        { [] { WindowsDriver::clickCloseBox(); }, "a close box" },
    };
    // Each case runs in a process of its own, so its exit does not end the tests.
    for (const auto& each : kCases)
        for (const bool looks : { false, true })
            EXPECT_EXIT(waitInVain(each.wait, looks), testing::ExitedWithCode(1),
                "The user has waited 10 seconds for " + std::string(each.awaited)
                    + "; the active window is \"Main\" with \"OK\"\n$");
}

TEST_F(Input, TypingFollowsTheFocus)
{
    // Static because the window procedure below cannot capture anything. The texts are emptied
    // first, as they outlive the test.
    static std::u16string typed[2];
    static HWND fields[2];
    typed[0] = typed[1] = u"";
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    for (HWND& field : fields) {
        field = make("field", WS_CHILD | WS_VISIBLE, { 0, 0, 10, 10 }, main);
        setClassStyle(field, [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) -> LRESULT {
            // The comparison serves as index: 0 for the first field and 1 for the second.
            if (message == WM_CHAR && wParam != VK_TAB)
                typed[window == fields[1]] += static_cast<WCHAR>(wParam);
            // Moves the focus to the other field while later keys are still queued. They must go
            // to the new field, so the receiver cannot be fixed when the text is typed.
            if (message == WM_KEYDOWN && wParam == VK_TAB)
                SetFocus(fields[window == fields[0]]);
            return DefWindowProcW(window, message, wParam, lParam);
        });
    }
    SetFocus(fields[0]);
    WindowsDriver::type(u"Größe: 5\t{x}");
    // Control with the key of "[" gives the character 0x1B, as 0x5B without its upper bits is
    // 0x1B.
    WindowsDriver::pressKeys({ VK_CONTROL, VK_OEM_4 });
    pump();
    EXPECT_EQ(typed[0], u"Größe: 5");
    // The braces are typed as they stand and do not name a key.
    EXPECT_EQ(typed[1], u"{x}\x1B");
}

TEST_F(Input, CharactersWaitBeforeTheirKeyIsDispatched)
{
    make("main", WS_POPUP | WS_VISIBLE);
    pump();
    WindowsDriver::type(u"a");
    MSG message;
    ASSERT_TRUE(GetMessageW(&message, nullptr, 0, 0));
    EXPECT_EQ(message.message, WM_KEYDOWN);
    // Bits 16 to 23 of lParam hold the scan code, which has to lead back to the key.
    EXPECT_EQ(MapVirtualKeyW(message.lParam >> 16 & 0xFF, MAPVK_VSC_TO_VK), UINT { 'A' });
    EXPECT_EQ(MapVirtualKeyW('A', MAPVK_VK_TO_CHAR), UINT { 'A' });
    TranslateMessage(&message);
    // The character is available although the key message has not been dispatched, for programs
    // that look ahead at this point.
    EXPECT_TRUE(PeekMessageW(&message, nullptr, WM_CHAR, WM_CHAR, PM_REMOVE));
    EXPECT_EQ(message.wParam, WPARAM { 'a' });
}

TEST_F(Input, AltAndF4CloseTheWindow)
{
    listenTo({ { WM_CLOSE, "close" }, { WM_SYSCOMMAND, "command" } });
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    // The keys go to the child, but the command has to reach the window around it.
    SetFocus(make("child", WS_CHILD | WS_VISIBLE, { 0, 0, 10, 10 }, main));
    WindowsDriver::pressKeys({ VK_MENU, VK_F4 });
    pump();
    // 61536 is 0xF060, SC_CLOSE. The default procedure turns the command into WM_CLOSE, and that
    // destroys the window.
    EXPECT_THAT(takeLog(), ElementsAre("main command 61536", "main close 0"));
    EXPECT_FALSE(IsWindow(main));
}

TEST_F(Input, FramesAreDraggedAndClosed)
{
    const HWND main = make("main", WS_CAPTION | WS_SYSMENU | WS_THICKFRAME | WS_VISIBLE);
    pump();
    listenTo({ { WM_ENTERSIZEMOVE, "enter" }, { WM_MOVING, "moving" }, { WM_SIZING, "sizing" },
        { WM_MOVE, "move" }, { WM_SIZE, "size" }, { WM_EXITSIZEMOVE, "exit" }, { WM_CLOSE, "close" } });
    // Begins in the caption and covers 20 to the right and 5 down in two steps, hence two pairs of
    // messages and a place of 120, 105.
    WindowsDriver::drag({ { 150, 115 }, { 160, 120 }, { 170, 120 } });
    pump();
    EXPECT_THAT(takeLog(),
        ElementsAre(
            "main enter 0", "main moving 0", "main move 0", "main moving 0", "main move 0", "main exit 0"));
    EXPECT_EQ(WindowsDriver::stateOf(main).place, (RECT { 120, 105, 320, 255 }));
    // The right border is at 319 now, as the edge 320 is no longer part of the window. Just that
    // edge follows, by 10 to 330; the 20 downwards have no effect. The 2 in the log is WMSZ_RIGHT.
    WindowsDriver::drag({ { 319, 200 }, { 329, 220 } });
    pump();
    EXPECT_THAT(takeLog(), ElementsAre("main enter 0", "main sizing 2", "main size 0", "main exit 0"));
    EXPECT_EQ(WindowsDriver::stateOf(main).place, (RECT { 120, 105, 330, 255 }));
    WindowsDriver::clickCloseBox();
    pump();
    EXPECT_THAT(takeLog(), ElementsAre("main close 0"));
}

TEST_F(Input, TheMouseStaysOnTheScreenAndCaptionsWithinItsReach)
{
    const HWND main = make("main", WS_CAPTION | WS_SYSMENU | WS_THICKFRAME | WS_VISIBLE);
    pump();
    const auto dragged = [&](POINT from, POINT to) {
        WindowsDriver::drag({ from, to });
        pump();
        const RECT place = WindowsDriver::stateOf(main).place;
        return POINT { place.left, place.top };
    };
    // The mouse stops at 1919, the last column, so the window moves by 1919 - 150 = 1769, from 100
    // to 1869.
    EXPECT_EQ(dragged({ 150, 115 }, { 5000, 115 }), (POINT { 1869, 100 }));
    // The mouse stops at row 0, which would put the top at 100 - 125 = -25. It is held at 0, so
    // that the caption can still be grasped.
    EXPECT_EQ(dragged({ 1900, 125 }, { 1000, -500 }), (POINT { 969, 0 }));
    // The last row is 1079, and 1079 - 15 = 1064.
    EXPECT_EQ(dragged({ 1000, 15 }, { 1000, 3000 }), (POINT { 969, 1064 }));
}

TEST_F(Input, TheCursorFollowsWhatLiesUnderIt)
{
    const HWND main = make("main", WS_CAPTION | WS_THICKFRAME | WS_VISIBLE);
    CreateWindowExW(0, u"EDIT", u"", WS_CHILD | WS_VISIBLE, 20, 20, 50, 20, main, nullptr, nullptr, nullptr);
    // The cursor changes when the move is processed and not when it is queued, hence the pump(). A
    // standard cursor compares equal to its identifier here.
    const auto cursorAt = [](POINT place) {
        WindowsDriver::moveMouse(place);
        pump();
        return reinterpret_cast<const WCHAR*>(GetCursor());
    };
    const POINT field { 140, 160 };
    EXPECT_EQ(cursorAt(field), IDC_IBEAM);
    EXPECT_EQ(cursorAt({ 101, 170 }), IDC_SIZEWE);
    EXPECT_EQ(cursorAt({ 101, 101 }), IDC_SIZENWSE);
    EXPECT_EQ(cursorAt({ 200, 115 }), IDC_ARROW);
    // Back to the field, to show that the arrow does not stick.
    EXPECT_EQ(cursorAt(field), IDC_IBEAM);
    EnableWindow(main, FALSE);
    // One pixel further, so that the mouse really moves. A disabled window shows the arrow even
    // above its field.
    EXPECT_EQ(cursorAt({ 141, 160 }), IDC_ARROW);
}

TEST_F(Input, FramesAreLeftAloneWhenTheButtonIsUpAlready)
{
    const HWND main = make("main", WS_CAPTION | WS_SYSMENU | WS_THICKFRAME | WS_VISIBLE);
    const HWND other = make("other", WS_POPUP | WS_VISIBLE, { 500, 500, 600, 600 });
    static int changes;
    changes = 0;
    // A window that becomes active may run a loop of its own, such as that of a dialog.
    setClassStyle(main, [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) -> LRESULT {
        // This inner loop consumes the release before the press itself is handled. A frame that
        // then began to drag would wait for a release that has already gone by.
        if (message == WM_ACTIVATE && wParam != WA_INACTIVE)
            pump();
        changes += message == WM_ENTERSIZEMOVE || message == WM_CLOSE;
        return DefWindowProcW(window, message, wParam, lParam);
    });
    const RECT place = WindowsDriver::stateOf(main).place;
    // The caption, the right border and the close box.
    for (const POINT part : { POINT { 150, 115 }, { 299, 200 }, { 290, 110 } }) {
        // Each round needs an inactive "main", or the click would not activate it and the inner
        // loop would not run.
        SetActiveWindow(other);
        WindowsDriver::click(part);
        pump();
        // Had a drag begun after all, this move would take the window along.
        WindowsDriver::moveMouse({ 700, 700 });
        pump();
        EXPECT_EQ(GetActiveWindow(), main);
        EXPECT_EQ(WindowsDriver::stateOf(main).place, place);
    }
    EXPECT_EQ(changes, 0);
}

TEST_F(Input, TheWheelTurnsForTheWindowWithTheFocus)
{
    static LPARAM place;
    static INT turned;
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    setClassStyle(main, [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) -> LRESULT {
        if (message == WM_MOUSEWHEEL) {
            place = lParam;
            // The turn is signed, but HIWORD() gives an unsigned 65416 for it, which the cast
            // makes -120 again.
            turned = static_cast<int16_t>(HIWORD(wParam));
        }
        return DefWindowProcW(window, message, wParam, lParam);
    });
    // The point lies outside "main", which gets the message because of the focus. The position in
    // lParam is that of the screen.
    WindowsDriver::turnWheel({ 700, 800 }, -WHEEL_DELTA);
    pump();
    EXPECT_EQ(place, MAKELPARAM(700, 800));
    EXPECT_EQ(turned, -120);
}

TEST_F(Input, MenusAreAnsweredBeforehandOrClicked)
{
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    pump();
    const HMENU menu = CreatePopupMenu();
    std::u16string text = u"&Top";
    MENUITEMINFOW item { .cbSize = sizeof(MENUITEMINFOW), .fMask = MIIM_STATE | MIIM_ID | MIIM_TYPE };
    // The first number has its highest bit set, to show that it survives the signed return value
    // of TrackPopupMenuEx().
    for (const auto& [label, id, state] : { std::tuple { u"&Top", 0x80000001u, MFS_ENABLED },
             { u"&Bottom\tCtrl+B", 2u, MFS_CHECKED }, { u"Never", 3u, MFS_DISABLED } }) {
        // The item wants a writable buffer. It is used again for the next label, so the menu must
        // keep a copy of its own.
        text = label;
        item.dwTypeData = text.data();
        item.wID = id;
        item.fState = state;
        EXPECT_TRUE(InsertMenuItemW(menu, GetMenuItemCount(menu), TRUE, &item));
    }
    const auto track = [&] {
        return static_cast<UINT>(
            TrackPopupMenuEx(menu, TPM_RETURNCMD | TPM_NONOTIFY, 200, 200, main, nullptr));
    };
    // There is no user to choose.
    EXPECT_EQ(track(), 0u);
    WindowsDriver::chooseFromNextMenu(u"Top");
    EXPECT_EQ(track(), 0x80000001u);
    // A disabled item cannot be chosen, so the answer is 0 as for a menu that was dismissed.
    WindowsDriver::chooseFromNextMenu(u"Never");
    EXPECT_EQ(track(), 0u);
    // Found without the "&" and without the shortcut behind the tab.
    WindowsDriver::clickText(u"Bottom");
    EXPECT_EQ(track(), 2u);
    // A click beside the menu closes it without a choice.
    WindowsDriver::click({ 900, 900 });
    EXPECT_EQ(track(), 0u);
    pump();
    // A press elsewhere is for the window that lies there.
    listenTo({ { WM_LBUTTONDOWN, "press" }, { WM_LBUTTONUP, "release" } });
    takeLog();
    WindowsDriver::click({ 110, 110 });
    EXPECT_EQ(track(), 0u);
    pump();
    EXPECT_THAT(takeLog(), ElementsAre("main press 1", "main release 0"));
    // The first Down selects the first item, and Return takes it.
    WindowsDriver::pressKeys({ VK_DOWN });
    WindowsDriver::pressKeys({ VK_RETURN });
    EXPECT_EQ(track(), 0x80000001u);

    // A user at the screen may take their time, a console that only waits chooses nothing.
    INT looks = 0;
    // Returns true once it has acted, here at the fifth look. The menu must stay open during the
    // four before.
    WindowsDriver::setUserGuide([&] {
        if (++looks == 5)
            WindowsDriver::clickText(u"Bottom");
        return looks == 5;
    });
    EXPECT_EQ(track(), 2u);
    WindowsDriver::setUserGuide({});
    WindowsDriver::setWaitHandler([] {});
    EXPECT_EQ(track(), 0u);
    WindowsDriver::setWaitHandler({});

    const auto shown = WindowsDriver::takeShownMenus();
    // One for each call of track(), including those that chose nothing.
    ASSERT_EQ(shown.size(), 9u);
    EXPECT_TRUE(shown[0].items[1].isChecked);
    EXPECT_FALSE(shown[0].items[2].isEnabled);
    EXPECT_TRUE(RemoveMenu(menu, 0, MF_BYPOSITION));
    EXPECT_EQ(GetMenuItemCount(menu), 2);
    EXPECT_TRUE(DestroyMenu(menu));
    EXPECT_FALSE(DestroyMenu(menu));
}

TEST_F(Input, MonitorsAndMetricsFollowTheDriver)
{
    WindowsDriver::Monitor second { .area = { 1920, 0, 3200, 1024 }, .workArea = { 1920, 0, 3200, 1024 } };
    // The first monitor keeps the default values, 1920 wide, and the second adds 1280 at its
    // right: 3200 together.
    WindowsDriver::setMonitors({ {}, second });
    EXPECT_EQ(GetSystemMetrics(SM_CXSCREEN), 1920);
    EXPECT_EQ(GetSystemMetrics(SM_CXVIRTUALSCREEN), 3200);
    MONITORINFOEXW info {};
    info.cbSize = sizeof info;
    // 40 bytes for the plain structure and 64 for a device name of 32 characters, which holds only
    // if a WCHAR has two bytes.
    EXPECT_EQ(info.cbSize, 104u);
    ASSERT_TRUE(GetMonitorInfoW(MonitorFromPoint({ 2000, 5 }, MONITOR_DEFAULTTOPRIMARY), &info));
    EXPECT_EQ(info.rcMonitor, second.area);
    EXPECT_EQ(info.dwFlags, 0u);
    // A point beyond both monitors falls back to the primary one, which is the one at 0, 0. The
    // second call would give null if nothing were there.
    EXPECT_EQ(
        MonitorFromPoint({ 9999, 0 }, MONITOR_DEFAULTTOPRIMARY), MonitorFromPoint({}, MONITOR_DEFAULTTONULL));

    int count = 0;
    const auto stop = [](HMONITOR, HDC, RECT*, LPARAM count) -> BOOL {
        ++*reinterpret_cast<int*>(count);
        return FALSE;
    };
    // The enumeration returns what stopped it, and the count of 1 shows that the second monitor
    // was not visited.
    EXPECT_FALSE(EnumDisplayMonitors(nullptr, nullptr, stop, reinterpret_cast<LPARAM>(&count)));
    EXPECT_EQ(count, 1);

    const INT caption = GetSystemMetrics(SM_CYCAPTION);
    // 192 dots per inch are twice the usual 96. The caption grows with them, while the width of
    // the screen is in pixels and stays.
    WindowsDriver::setMonitors({ { .dotsPerInch = { 192, 192 } } });
    EXPECT_EQ(GetSystemMetrics(SM_CYCAPTION), 2 * caption);
    EXPECT_EQ(GetSystemMetrics(SM_CXSCREEN), 1920);
}
