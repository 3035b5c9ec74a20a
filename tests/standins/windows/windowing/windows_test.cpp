/*
 * Checks how windows live together: classes, activation, front to back order, owners, frames,
 * sizes, stored data and destruction. Most tests make windows through the Recorder, name the
 * messages to listen to, act, and compare the log, in which an entry holds the window's name, the
 * message's label and a number taken from wParam. Taking the log also empties it, so a later check
 * sees what happened since. Where the listening starts matters: windows made visible before it
 * leave their own activation out of the log.
 */
#include "tests/standins/windows/recorder.h"

#include "standins/windows/errors.h"
#include "standins/windows/mdi.h"
#include "standins/windows/menu.h"
#include "standins/windows/painting.h"
#include "standins/windows/windowing/window_list.h"
#include "tests/standins/windows/foreign_program.h"

using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

class Windows : public Recorder
{
protected:
    static constexpr Listened kActivation[] = {
        { WM_ACTIVATEAPP, "app" },
        { WM_NCACTIVATE, "frame" },
        { WM_ACTIVATE, "activate" },
        { WM_SETFOCUS, "focus" },
        { WM_KILLFOCUS, "blur" },
    };

    // The place is in screen coordinates, also for child windows. It stays empty if the window
    // does not exist.
    static RECT placeOf(HWND window)
    {
        RECT place {};
        GetWindowRect(window, &place);
        return place;
    }
};

}

TEST_F(Windows, ClassesAreRegisteredOnceForEachInstance)
{
    // The name differs from the Recorder's class in case alone, and class names ignore case, so
    // this counts as a second registration.
    const WNDCLASSW description { .lpfnWndProc = DefWindowProcW, .lpszClassName = u"recorder" };
    EXPECT_FALSE(RegisterClassW(&description));
    EXPECT_EQ(GetLastError(), ERROR_CLASS_ALREADY_EXISTS);

    const HWND window = make("main", WS_POPUP);
    // A class cannot go while one of its windows exists, even a hidden one. After DestroyWindow
    // the same call succeeds.
    EXPECT_FALSE(UnregisterClassW(u"Recorder", nullptr));
    DestroyWindow(window);
    EXPECT_TRUE(UnregisterClassW(u"Recorder", nullptr));
    EXPECT_FALSE(make("none", WS_POPUP));
    EXPECT_EQ(GetLastError(), ERROR_CANNOT_FIND_WND_CLASS);
}

TEST_F(Windows, ActivationTellsTheLoserFirst)
{
    // The calls add up: listening to one more message keeps the earlier ones.
    for (const auto& each : kActivation)
        listenTo({ each });
    const HWND main = make("main", WS_POPUP);
    const HWND dialog = make("dialog", WS_POPUP, { 0, 0, 50, 50 }, main);
    ShowWindow(main, SW_SHOW);
    // WM_ACTIVATEAPP goes to the hidden dialog as well, while the other messages go to the window
    // that becomes active. The 0 after focus says that no window had it before.
    EXPECT_THAT(takeLog(),
        ElementsAre("dialog app 1", "main app 1", "main frame 1", "main activate 1", "main focus 0"));

    ShowWindow(dialog, SW_SHOW);
    // There is no app entry, since the activation stays within the program. Blur and focus name
    // the other window, of whose handle the log holds the low 16 bits.
    EXPECT_THAT(takeLog(),
        ElementsAre("main frame 0", "main activate 0", "dialog frame 1", "dialog activate 1",
            "main blur " + std::to_string(LOWORD(reinterpret_cast<UINT_PTR>(dialog))),
            "dialog focus " + std::to_string(LOWORD(reinterpret_cast<UINT_PTR>(main)))));
    EXPECT_EQ(GetParent(dialog), main);

    // The owner gets its place back when the dialog closes.
    DestroyWindow(dialog);
    EXPECT_EQ(GetActiveWindow(), main);
    EXPECT_EQ(GetFocus(), main);
}

TEST_F(Windows, AnotherProgramTakesTheActivationAway)
{
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    for (const auto& each : kActivation)
        listenTo({ each });
    WindowsDriver::switchApplication(false);
    // On leaving, the app message comes last, after frame, activation and focus are gone. On
    // returning it comes first.
    EXPECT_THAT(takeLog(), ElementsAre("main frame 0", "main activate 0", "main blur 0", "main app 0"));
    EXPECT_FALSE(GetForegroundWindow());
    WindowsDriver::switchApplication(true);
    EXPECT_THAT(takeLog(), ElementsAre("main app 1", "main frame 1", "main activate 1", "main focus 0"));
    EXPECT_EQ(GetForegroundWindow(), main);

    // What closes meanwhile leaves its place to its owner.
    const HWND dialog = make("dialog", WS_POPUP | WS_VISIBLE, { 0, 0, 50, 50 }, main);
    WindowsDriver::switchApplication(false);
    // The dialog was active when the program lost its turn, so the return must not rely on a
    // remembered handle that is gone by then.
    DestroyWindow(dialog);
    WindowsDriver::switchApplication(true);
    EXPECT_EQ(GetForegroundWindow(), main);
}

TEST_F(Windows, ShowingAndMovingTellTheirSteps)
{
    listenTo({ { WM_SHOWWINDOW, "show" }, { WM_WINDOWPOSCHANGED, "changed" }, { WM_MOVE, "move" },
        { WM_SIZE, "size" } });
    const HWND window = make("main", WS_POPUP);
    // The size of 200 by 150 is the one the window already has, so a move is told but no new size.
    MoveWindow(window, 10, 20, 200, 150, TRUE);
    EXPECT_THAT(takeLog(), ElementsAre("main changed 0", "main move 0"));
    // What happened while it was hidden is told again at the first showing.
    ShowWindow(window, SW_SHOW);
    EXPECT_THAT(takeLog(), ElementsAre("main show 1", "main changed 0", "main size 0", "main move 0"));
    MoveWindow(window, 10, 20, 300, 150, TRUE);
    EXPECT_THAT(takeLog(), ElementsAre("main changed 0", "main size 0"));
    // Nothing changes here, and so not even WM_WINDOWPOSCHANGED is sent.
    MoveWindow(window, 10, 20, 300, 150, TRUE);
    EXPECT_THAT(takeLog(), ElementsAre());
    ShowWindow(window, SW_HIDE);
    EXPECT_THAT(takeLog(), ElementsAre("main show 0", "main changed 0"));
}

// The places of windows within windows are added up.
TEST_F(Windows, EndWhereNumbersStillReach)
{
    const HWND outer = make("outer", WS_POPUP | WS_VISIBLE);
    const HWND inner = make("inner", WS_CHILD | WS_VISIBLE, { 0, 0, INT32_MAX, INT32_MAX }, outer);
    const HWND innermost = make("innermost", WS_CHILD | WS_VISIBLE, { 0, 0, 10, 10 }, inner);
    // With 1 << 30, left plus width is already 2147483648, one more than INT32_MAX, before the
    // place of the outer window is added. Plain 32 bit sums would overflow.
    for (const INT length : { 1 << 30, INT32_MAX }) {
        for (const HWND each : { inner, innermost })
            MoveWindow(each, length, length, length, length, TRUE);
        // Cutting both edges off at one common limit would not do, because the inner one has to
        // stay beyond the outer one.
        EXPECT_GT(placeOf(innermost).right, placeOf(inner).right);
        EXPECT_TRUE(InvalidateRect(innermost, nullptr, FALSE));
        // The same towards the other side: a negative place has to end up left of the parent and
        // not wrap round to the right.
        MoveWindow(innermost, -length, -length, length, length, TRUE);
        EXPECT_LT(placeOf(innermost).left, placeOf(inner).left);
    }
}

TEST_F(Windows, FramesLieAroundTheClientArea)
{
    // The client areas are relative to a window of 200 by 150. A caption adds 22 to the upper
    // edge, as in 3 + 22 = 25 and 8 + 22 = 30, and that of a tool window adds 17, which gives 20.
    struct
    {
        DWORD style;
        DWORD extendedStyle;
        RECT client;
    } const cases[] = {
        { WS_POPUP, 0, { 0, 0, 200, 150 } },
        { WS_POPUP | WS_BORDER, 0, { 1, 1, 199, 149 } },
        { WS_POPUP | WS_DLGFRAME, 0, { 3, 3, 197, 147 } },
        { WS_CAPTION | WS_SYSMENU, 0, { 3, 25, 197, 147 } },
        { WS_CAPTION | WS_THICKFRAME, 0, { 8, 30, 192, 142 } },
        { WS_CAPTION | WS_SYSMENU, WS_EX_TOOLWINDOW, { 3, 20, 197, 147 } },
    };
    for (const auto& [style, extendedStyle, client] : cases) {
        const HWND window = make("main", style, { 100, 100, 300, 250 }, nullptr, extendedStyle);
        // The client corner 0, 0 turned into screen coordinates shows the left and upper frame.
        // GetClientRect starts at 0, 0 itself, so its right and bottom are a width and a height.
        POINT corner {};
        ClientToScreen(window, &corner);
        RECT inside;
        GetClientRect(window, &inside);
        EXPECT_EQ(corner.x, 100 + client.left);
        EXPECT_EQ(corner.y, 100 + client.top);
        EXPECT_EQ(inside.right, client.right - client.left);
        EXPECT_EQ(inside.bottom, client.bottom - client.top);
        DestroyWindow(window);
    }
}

TEST_F(Windows, EnablingTellsOnlyChanges)
{
    listenTo({ { WM_CANCELMODE, "cancel" }, { WM_ENABLE, "enable" } });
    const HWND window = make("main", WS_POPUP | WS_VISIBLE);
    // EnableWindow returns whether the window was disabled before, not whether the call worked.
    // This call and the third change nothing and leave no trace in the log.
    EXPECT_FALSE(EnableWindow(window, TRUE));
    EXPECT_FALSE(EnableWindow(window, FALSE));
    EXPECT_TRUE(EnableWindow(window, FALSE));
    // Disabling has taken the focus away, and a disabled window cannot get it back.
    EXPECT_FALSE(GetFocus());
    EXPECT_FALSE(SetFocus(window));
    EXPECT_TRUE(EnableWindow(window, TRUE));
    EXPECT_THAT(takeLog(), ElementsAre("main cancel 0", "main enable 0", "main enable 1"));
}

TEST_F(Windows, OwnedWindowsStayBeforeTheirOwnerAndTopmostOnesBeforeAll)
{
    const HWND first = make("first", WS_POPUP | WS_VISIBLE);
    const HWND palette = make("palette", WS_POPUP | WS_VISIBLE, {}, first);
    const HWND second = make("second", WS_POPUP | WS_VISIBLE);
    const HWND tip = make("tip", WS_POPUP, {}, nullptr, WS_EX_TOPMOST);
    // The order is from front to back. A new window goes before the older ones, but tip is topmost
    // and stays ahead even while hidden.
    EXPECT_THAT(WindowsDriver::topLevelWindows(), ElementsAre(tip, second, palette, first));

    BringWindowToTop(first);
    // The palette comes along with its owner and stays in front of it, yet both remain behind the
    // topmost tip.
    EXPECT_THAT(WindowsDriver::topLevelWindows(), ElementsAre(tip, palette, first, second));
    // The flags make the zeros for place and size count for nothing, and SWP_NOACTIVATE keeps
    // activation from changing the order as well.
    SetWindowPos(second, HWND_TOPMOST, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
    EXPECT_THAT(WindowsDriver::topLevelWindows(), ElementsAre(second, tip, palette, first));
    SetWindowPos(second, first, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
    SetWindowPos(second, HWND_NOTOPMOST, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
    // After both calls the window is an ordinary one again: behind tip, but in front of the
    // others.
    EXPECT_THAT(WindowsDriver::topLevelWindows(), ElementsAre(tip, second, palette, first));
}

TEST_F(Windows, MaximisedAndMinimisedOnesKnowWhereTheyReturnTo)
{
    const HWND window = make("main", WS_CAPTION | WS_THICKFRAME | WS_VISIBLE);
    // GetWindowPlacement reads the length first, so it has to be set before the call.
    WINDOWPLACEMENT placement { .length = sizeof(WINDOWPLACEMENT) };
    ShowWindow(window, SW_SHOWMAXIMIZED);
    EXPECT_TRUE(IsZoomed(window));
    // The frame of 8 hangs over the edges of the area that is filled, which is 1928 - 8 = 1920
    // wide and 1048 - 8 = 1040 high.
    EXPECT_EQ(placeOf(window), (RECT { -8, -8, 1928, 1048 }));
    ShowWindow(window, SW_SHOWMINIMIZED);
    EXPECT_TRUE(IsIconic(window));
    EXPECT_LT(placeOf(window).left, -16384);
    ASSERT_TRUE(GetWindowPlacement(window, &placement));
    EXPECT_EQ(placement.rcNormalPosition, (RECT { 100, 100, 300, 250 }));
    // Goes straight back to the normal place, although the window was maximised before it was
    // minimised.
    ShowWindow(window, SW_SHOWNORMAL);
    EXPECT_EQ(placeOf(window), placement.rcNormalPosition);
    EXPECT_EQ(GetActiveWindow(), window);
}

TEST_F(Windows, ChangeTheirSizeFromTheCaption)
{
    const HWND window =
        make("main", WS_CAPTION | WS_SYSMENU | WS_MAXIMIZEBOX | WS_MINIMIZEBOX | WS_THICKFRAME | WS_VISIBLE);
    // The steps build on each other, since a click has to hit the window where the last step left
    // it. The box lies 50 from the right edge at 300 - 250, and about as far in when maximised, at
    // 1928 - 1880 = 48.
    const std::tuple<const char*, POINT, INT, DWORD> steps[] = {
        { "The box maximises", { 250, 120 }, 1, WS_MAXIMIZE },
        { "and restores", { 1880, 10 }, 1, 0 },
        { "A double click maximises", { 150, 120 }, 2, WS_MAXIMIZE },
        { "and restores", { 150, 10 }, 2, 0 },
        { "The box beside it minimises", { 225, 120 }, 1, WS_MINIMIZE },
    };
    for (const auto& [name, place, clicks, state] : steps) {
        WindowsDriver::click(place, VK_LBUTTON, clicks);
        pump();
        EXPECT_EQ(WindowsDriver::stateOf(window).style & (WS_MAXIMIZE | WS_MINIMIZE), state) << name;
    }
}

TEST_F(Windows, OwnedOnesGoAndComeWithTheirOwner)
{
    const HWND main = make("main", WS_CAPTION | WS_VISIBLE);
    const HWND palette = make("palette", WS_POPUP | WS_VISIBLE, { 0, 0, 50, 50 }, main);
    const HWND flyout = make("flyout", WS_POPUP | WS_VISIBLE, { 0, 0, 50, 50 }, palette);
    const HWND hidden = make("hidden", WS_POPUP, { 0, 0, 50, 50 }, main);
    listenTo({ { WM_SHOWWINDOW, "show" } });
    ShowWindow(main, SW_MINIMIZE);
    // The flyout goes too, though it belongs to the palette and not to main itself. The order
    // between the two is left open.
    EXPECT_THAT(takeLog(), UnorderedElementsAre("palette show 0", "flyout show 0"));
    EXPECT_FALSE(IsWindowVisible(palette) || IsWindowVisible(flyout));
    ShowWindow(main, SW_RESTORE);
    EXPECT_THAT(takeLog(), UnorderedElementsAre("palette show 1", "flyout show 1"));
    EXPECT_TRUE(IsWindowVisible(palette) && IsWindowVisible(flyout));
    // It was hidden before its owner was minimised, so restoring must bring back just those
    // windows that the minimising hid.
    EXPECT_FALSE(IsWindowVisible(hidden));
    EXPECT_EQ(GetActiveWindow(), main);
}

TEST_F(Windows, KeepWhatTakesADropUntilTheyGo)
{
    std::vector<std::string> steps;
    ForeignProgram::Target target("", steps, DROPEFFECT_NONE);
    const HWND window = make("main", WS_POPUP);
    EXPECT_EQ(RegisterDragDrop(window, &target), S_OK);
    EXPECT_EQ(RegisterDragDrop(window, &target), DRAGDROP_E_ALREADYREGISTERED);
    // One reference is the test's own and one the window's. The refused second registration must
    // not add another.
    EXPECT_EQ(target.references, 2u);
    EXPECT_EQ(RevokeDragDrop(window), S_OK);
    EXPECT_EQ(RevokeDragDrop(window), DRAGDROP_E_NOTREGISTERED);
    EXPECT_EQ(target.references, 1u);
    RegisterDragDrop(window, &target);
    DestroyWindow(window);
    // Destroying the window has to release the target as RevokeDragDrop does, or the count would
    // stay at 2.
    EXPECT_EQ(target.references, 1u);
    EXPECT_EQ(RevokeDragDrop(window), DRAGDROP_E_INVALIDHWND);
}

TEST_F(Windows, DestructionRunsFromTheOutsideIn)
{
    listenTo({ { WM_DESTROY, "destroy" }, { WM_NCDESTROY, "gone" } });
    // Taken before the first window, so that the comparison at the end also covers what focus,
    // capture and the system menu may have brought into being.
    const WindowsDriver::LiveObjects before = WindowsDriver::liveObjects();
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    const HWND child = make("child", WS_CHILD | WS_VISIBLE, { 0, 0, 10, 10 }, main);
    make("owned", WS_POPUP, {}, main);
    SetFocus(child);
    SetCapture(child);
    GetSystemMenu(main, FALSE);
    pump();
    EXPECT_EQ(WindowsDriver::liveObjects().windows, 3u);
    DestroyWindow(main);
    EXPECT_THAT(takeLog(),
        ElementsAre("owned destroy 0", "owned gone 0", "main destroy 0", "child destroy 0", "child gone 0",
            "main gone 0"));
    EXPECT_FALSE(GetFocus());
    EXPECT_FALSE(GetCapture());
    EXPECT_FALSE(GetActiveWindow());
    EXPECT_EQ(WindowsDriver::liveObjects(), before);
}

TEST_F(Windows, ProceduresMayDestroyTheirWindowAtAnyMoment)
{
    // The window procedure cannot capture, so the message that kills the window is handed over in
    // a static.
    static UINT fatal;
    const auto procedure = [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) -> LRESULT {
        if (message == fatal)
            DestroyWindow(window);
        return DefWindowProcW(window, message, wParam, lParam);
    };
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    for (const UINT message : { WM_SHOWWINDOW, WM_WINDOWPOSCHANGING, WM_NCCALCSIZE, WM_NCACTIVATE,
             WM_ACTIVATE, WM_SETFOCUS, WM_KILLFOCUS, WM_WINDOWPOSCHANGED, WM_SIZE, WM_MOVE, WM_CANCELMODE,
             WM_ENABLE, WM_NCPAINT, WM_ERASEBKGND, WM_PAINT, WM_NCHITTEST, WM_MOUSEACTIVATE, WM_SETCURSOR,
             WM_CLOSE, WM_GETMINMAXINFO, WM_ENTERSIZEMOVE, WM_MOVING, WM_CAPTURECHANGED }) {
        // Nothing is fatal while the window is made and gets its procedure, so a case starts with
        // a living window.
        fatal = WM_NULL;
        const HWND window = make("victim", WS_CAPTION | WS_SYSMENU | WS_THICKFRAME);
        SetWindowLongPtrW(window, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(+procedure));
        fatal = message;
        // The steps from here on bring about the listed messages. The window may die in one of
        // them, so the later calls also have to bear a handle that is no longer valid.
        ShowWindow(window, SW_SHOW);
        UpdateWindow(window);
        MoveWindow(window, 50, 50, 220, 180, TRUE);
        SetActiveWindow(main);
        // The window now starts at 50, 50, so y = 65 lies 15 below its upper edge and the drag
        // takes hold of the caption.
        WindowsDriver::drag({ { 100, 65 }, { 120, 70 } });
        pump();
        EnableWindow(window, FALSE);
        // WM_CLOSE destroys the window by default, so it is gone by now even if it outlived the
        // steps before.
        SendMessageW(window, WM_CLOSE, 0, 0);
        EXPECT_FALSE(IsWindow(window)) << message;
    }
    EXPECT_EQ(GetActiveWindow(), main);
}

TEST_F(Windows, CuesReachEveryWindowWithin)
{
    const HWND main = make("main", WS_POPUP | WS_VISIBLE);
    const HWND child = make("child", WS_CHILD | WS_VISIBLE, { 0, 0, 10, 10 }, main);
    EXPECT_EQ(SendMessageW(child, WM_QUERYUISTATE, 0, 0), UISF_HIDEACCEL);
    // The request climbs from the child to its top-level window, which is why main answers with
    // the new flag too.
    SendMessageW(child, WM_CHANGEUISTATE, MAKEWPARAM(UIS_SET, UISF_HIDEFOCUS), 0);
    EXPECT_EQ(SendMessageW(main, WM_QUERYUISTATE, 0, 0), UISF_HIDEACCEL | UISF_HIDEFOCUS);
    listenTo({ { WM_UPDATEUISTATE, "cues" } });
    // The second round finds the flag already cleared and sends nothing, so the windows hear of it
    // once. The 2 in the log is UIS_CLEAR from the low word.
    for (int i = 0; i < 2; ++i)
        SendMessageW(child, WM_CHANGEUISTATE, MAKEWPARAM(UIS_CLEAR, UISF_HIDEACCEL), 0);
    EXPECT_EQ(SendMessageW(child, WM_QUERYUISTATE, 0, 0), UISF_HIDEFOCUS);
    EXPECT_THAT(takeLog(), ElementsAre("main cues 2", "child cues 2"));
}

TEST_F(Windows, CarryWhatProgramsStoreWithThem)
{
    const HWND main = make("main", WS_POPUP);
    // For a child window the menu argument is its number, which GWLP_ID gives back.
    const HWND child = CreateWindowExW(
        0, u"Recorder", u"", WS_CHILD, 0, 0, 9, 9, main, reinterpret_cast<HMENU>(77), nullptr, nullptr);
    EXPECT_EQ(GetWindowLongPtrW(child, GWLP_ID), 77);
    EXPECT_EQ(SetWindowLongPtrW(child, 0, 123), 0);
    EXPECT_EQ(SetWindowLongPtrW(child, 0, 5), 123);
    // A 0 may be a stored value or a failure. Clearing the error first makes sure that the one
    // read below comes from this call.
    SetLastError(0);
    EXPECT_EQ(GetWindowLongPtrW(child, 1), 0);
    EXPECT_EQ(GetLastError(), ERROR_INVALID_INDEX);

    int value = 0;
    EXPECT_TRUE(SetPropW(main, u"Number", &value));
    EXPECT_EQ(GetPropW(main, u"Number"), &value);
    EXPECT_FALSE(GetPropW(main, u"Other"));

    EXPECT_TRUE(SetWindowTextW(main, u"Editor"));
    WCHAR text[4];
    EXPECT_EQ(GetWindowTextLengthW(main), 6);
    // The buffer of 4 holds three characters and the closing zero, and the result counts the
    // characters alone.
    EXPECT_EQ(GetWindowTextW(main, text, 4), 3);
    EXPECT_EQ(std::u16string_view(text), u"Edi");
    EXPECT_EQ(SendMessageW(reinterpret_cast<HWND>(1), WM_GETTEXTLENGTH, 0, 0), 0);
    EXPECT_EQ(GetLastError(), ERROR_INVALID_WINDOW_HANDLE);
}

TEST_F(Windows, DocumentsTakeTurnsWithinTheirClient)
{
    const HWND frame = make("frame", WS_POPUP | WS_VISIBLE);
    CLIENTCREATESTRUCT details {};
    // MDICLIENT expects a CLIENTCREATESTRUCT as its last argument.
    const HWND client = CreateWindowExW(0, u"MDICLIENT", nullptr, WS_CHILD | WS_CLIPCHILDREN | WS_VISIBLE, 0,
        0, 200, 150, frame, nullptr, nullptr, &details);
    std::vector<HWND> documents;
    for (const char* name : { "one", "two" }) {
        documents.push_back(make(name, WS_CHILD | WS_CAPTION | WS_VISIBLE, { 0, 0, 100, 90 }, client));
        // Closing and activating a document need the MDI default procedure, so it takes the place
        // of the Recorder's.
        SetWindowLongPtrW(documents.back(), GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(DefMDIChildProcW));
    }
    const auto active = [&] { return reinterpret_cast<HWND>(SendMessageW(client, WM_MDIGETACTIVE, 0, 0)); };
    for (const HWND document : documents) {
        SendMessageW(client, WM_MDIACTIVATE, reinterpret_cast<WPARAM>(document), 0);
        EXPECT_EQ(active(), document);
        // Activating also brings the document to the front, where GW_CHILD finds it as the first
        // child.
        EXPECT_EQ(GetWindow(client, GW_CHILD), document);
    }
    // The second document was activated last. Closing it passes the activation on to the one that
    // is left.
    SendMessageW(documents[1], WM_CLOSE, 0, 0);
    EXPECT_FALSE(IsWindow(documents[1]));
    EXPECT_EQ(active(), documents[0]);
}

TEST_F(Windows, HavePixelsWhileTheyCanBeSeen)
{
    const HWND window = make("main", WS_POPUP);
    const auto hasPixels = [&] { return windowOf(window)->surface != nullptr; };
    EXPECT_FALSE(hasPixels());
    for (const INT command : { SW_SHOW, SW_HIDE, SW_SHOWMAXIMIZED, SW_HIDE }) {
        ShowWindow(window, command);
        EXPECT_EQ(hasPixels(), command != SW_HIDE);
    }
    // WM_SETREDRAW with TRUE makes a hidden window count as visible, so it needs pixels although
    // ShowWindow was not called.
    SendMessageW(window, WM_SETREDRAW, TRUE, 0);
    EXPECT_TRUE(hasPixels());
}
