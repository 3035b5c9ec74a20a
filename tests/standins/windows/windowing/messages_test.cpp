/*
 * Checks how messages reach a loop, from posts, timers, mouse and keys, and what a message box
 * answers. The tests act on a simulated desktop through WindowsDriver and read the outcome back
 * through ordinary Windows calls. Some freeze the clock, so that a long wait costs no real time.
 * The state they change lives outside the fixture, so TearDown has to reset it after a test.
 */
#include "standins/windows/message_box.h"
#include "standins/windows/threads.h"
#include "standins/windows/windows_driver.h"
#include <chrono>
#include <gmock/gmock.h>
#include <thread>

using testing::ElementsAre;

namespace {

class Messages : public testing::Test
{
protected:
    void TearDown() override { WindowsDriver::reset(); }

    // Takes one message without waiting. WM_NULL stands for an empty queue, so a test must not
    // post WM_NULL itself.
    static UINT next()
    {
        MSG message;
        return PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE) ? message.message : WM_NULL;
    }
};

}

TEST_F(Messages, WaitEndsWithAPostFromAnotherThread)
{
    std::thread other([] {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        PostMessageW(nullptr, WM_USER, 1, 2);
    });
    MSG message;
    EXPECT_TRUE(GetMessageW(&message, nullptr, 0, 0));
    EXPECT_EQ(message.message, WM_USER);
    other.join();
}

TEST_F(Messages, WaitEndsWhenATimerIsDue)
{
    const DWORD start = GetTickCount();
    SetTimer(nullptr, 0, 30, nullptr);
    MSG message;
    EXPECT_TRUE(GetMessageW(&message, nullptr, 0, 0));
    EXPECT_EQ(message.message, WM_TIMER);
    EXPECT_GE(GetTickCount() - start, 30u);
}

TEST_F(Messages, PeekingKeepsTheOrderAndTimersComeLast)
{
    // Starts 16 ticks before the 32 bit count wraps. After 250 ticks it reads 250 - 16 = 234, the
    // time expected below.
    WindowsDriver::FrozenClock clock(0xFFFFFFF0);
    const HWND window = WindowsDriver::openWindow({ .className = u"Main" });
    SetTimer(window, 7, 100, nullptr);
    clock.advance(250);
    PostMessageW(window, WM_USER, 0, 0);
    WindowsDriver::putMouseMessage(window, WM_MOUSEMOVE, 0, { 3, 4 });

    MSG message;
    ASSERT_TRUE(PeekMessageW(&message, nullptr, WM_MOUSEFIRST, WM_MOUSELAST, PM_NOREMOVE));
    EXPECT_EQ(message.pt.y, 4);
    EXPECT_EQ(message.time, 234u);
    // This peek turns the due timer into a waiting message, which is why KillTimer on the next
    // line does not take it back.
    ASSERT_TRUE(PeekMessageW(&message, nullptr, WM_TIMER, WM_TIMER, PM_NOREMOVE));
    EXPECT_TRUE(KillTimer(window, 7));

    EXPECT_EQ(next(), WM_USER);
    EXPECT_EQ(next(), WM_MOUSEMOVE);
    // The timer was late twice and has stopped since: one message all the same.
    EXPECT_EQ(next(), WM_TIMER);
    EXPECT_EQ(next(), WM_NULL);
}

TEST_F(Messages, FrozenClockJumpsToTheTimerThatIsWaitedFor)
{
    // The timer procedure is a plain function pointer, so its lambda cannot capture and needs a
    // static list. Clearing it keeps a repeated run apart from the one before.
    static std::vector<DWORD> calls;
    calls.clear();
    WindowsDriver::FrozenClock clock(1000);
    const HWND window = WindowsDriver::openWindow({ .className = u"Main" });
    SetTimer(window, 1, 3600'000, [](HWND, UINT, UINT_PTR, DWORD time) { calls.push_back(time); });
    for (int i = 0; i < 2; ++i) {
        MSG message;
        // The wait sets the frozen clock to the due time: first 1000 + 3600000 = 3601000, then one
        // interval later 7201000.
        GetMessageW(&message, window, 0, 0);
        DispatchMessageW(&message);
    }
    EXPECT_THAT(calls, ElementsAre(3601'000u, 7201'000u));
}

TEST_F(Messages, SleepMovesAFrozenClock)
{
    const WindowsDriver::FrozenClock clock(1000);
    SetTimer(nullptr, 0, 60000, nullptr);
    MSG message;
    EXPECT_FALSE(PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE));
    // Peeking left the clock alone. Sleeping brings it to 1000 + 60000 = 61000, the very tick at
    // which the timer is due.
    Sleep(60000);
    EXPECT_EQ(GetTickCount(), 61000u);
    EXPECT_TRUE(PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE));
}

TEST_F(Messages, KeysTypeIntoTheWindowWithTheFocus)
{
    static std::u16string typed;
    typed.clear();
    const auto procedure = [](HWND, UINT message, WPARAM wParam, LPARAM) -> LRESULT {
        if (message == WM_CHAR)
            typed += static_cast<WCHAR>(wParam);
        return 0;
    };
    WindowsDriver::openWindow({ .className = u"Main", .procedure = procedure });
    // A negative entry releases the key. Shift is down for B and the first 1, which gives B and !,
    // and up again for the second 1.
    std::vector<INT> keys { 'A', VK_SHIFT, 'B', '1', -VK_SHIFT, '1', VK_RETURN };
    // The next key is pressed only when the loop has nothing left to do.
    WindowsDriver::setWaitHandler([&] {
        // WM_QUIT makes GetMessageW return 0, which ends the loop below once the keys have run
        // out.
        if (keys.empty())
            return void(PostMessageW(nullptr, WM_QUIT, 0, 0));
        keys.front() < 0 ? WindowsDriver::releaseKey(-keys.front()) : WindowsDriver::pressKey(keys.front());
        keys.erase(keys.begin());
    });

    for (MSG message; GetMessageW(&message, nullptr, 0, 0);) {
        TranslateMessage(&message);
        DispatchMessageW(&message);
    }
    EXPECT_EQ(typed, u"aB!1\r");
    EXPECT_LT(GetAsyncKeyState(VK_RETURN), 0);
    EXPECT_GE(GetKeyState(VK_SHIFT), 0);
}

TEST_F(Messages, KeyStateFollowsTheMessagesTaken)
{
    WindowsDriver::openWindow({ .className = u"Main" });
    WindowsDriver::pressKey(VK_SHIFT);
    EXPECT_LT(GetAsyncKeyState(VK_SHIFT), 0);
    // GetKeyState changes when the key message is taken, GetAsyncKeyState as soon as the key is
    // pressed.
    EXPECT_GE(GetKeyState(VK_SHIFT), 0);
    next();
    EXPECT_LT(GetKeyState(VK_SHIFT), 0);
}

TEST_F(Messages, ClosedWindowsLeaveNothingBehind)
{
    const HWND main = WindowsDriver::openWindow({ .className = u"Main" });
    const HWND palette = WindowsDriver::openWindow({ .className = u"Palette" });
    const HWND bar = WindowsDriver::openWindow({ .className = u"Bar", .parent = palette });
    EXPECT_EQ(GetActiveWindow(), palette);
    EXPECT_EQ(GetWindowThreadProcessId(bar, nullptr), GetCurrentThreadId());
    ShowWindow(palette, SW_HIDE);
    EXPECT_FALSE(IsWindowVisible(bar));
    EXPECT_EQ(GetActiveWindow(), main);
    ShowWindow(palette, SW_SHOWNORMAL);

    SetTimer(bar, 1, 10, nullptr);
    PostMessageW(bar, WM_USER, 0, 0);
    WindowsDriver::closeWindow(palette);
    EXPECT_EQ(next(), WM_NULL);
    // The 10 ms may not have passed yet, so the empty queue says nothing about the timer. This
    // failing call does.
    EXPECT_FALSE(KillTimer(bar, 1));
    EXPECT_FALSE(PostMessageW(bar, WM_USER, 0, 0));
    EXPECT_EQ(GetFocus(), main);

    std::vector<HWND> windows;
    // A null parent lists the top-level windows. The callback cannot capture, so the vector
    // travels in the LPARAM.
    EnumChildWindows(
        nullptr,
        [](HWND window, LPARAM list) -> BOOL {
            reinterpret_cast<std::vector<HWND>*>(list)->push_back(window);
            return TRUE;
        },
        reinterpret_cast<LPARAM>(&windows));
    EXPECT_THAT(windows, ElementsAre(main));
}

TEST_F(Messages, BoxesAnswerAsPreparedOrWithTheirDefaultButton)
{
    WindowsDriver::answerNextMessageBox(IDNO);
    EXPECT_EQ(MessageBoxW(nullptr, u"Save?", u"Editor", MB_YESNOCANCEL), IDNO);
    // The first box has used up the prepared answer, so the default button decides from here. The
    // third of Yes, No and Cancel is Cancel, and so is the second of Retry and Cancel.
    for (auto [style, answer] : { std::pair { MB_YESNOCANCEL, IDYES }, { MB_OK | MB_ICONERROR, IDOK },
             { MB_YESNOCANCEL | MB_DEFBUTTON3, IDCANCEL }, { MB_RETRYCANCEL | MB_DEFBUTTON2, IDCANCEL } })
        EXPECT_EQ(MessageBoxW(nullptr, u"", u"", style), answer) << style;

    const auto shown = WindowsDriver::takeShownMessageBoxes();
    ASSERT_EQ(shown.size(), 5u);
    EXPECT_EQ(shown[0].text, u"Save?");
    EXPECT_EQ(shown[0].caption, u"Editor");
}
