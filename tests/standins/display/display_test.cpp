#include "standins/display/display.h"

#include "standins/display/close_requests.h"
#include "standins/display/display_input.h"
#include "standins/display/sdl_text.h"
#include "standins/windows/controls.h"
#include "standins/windows/messages.h"
#include "standins/windows/monitor.h"
#include "standins/windows/windows_driver.h"
#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <gmock/gmock.h>
#include <memory>

extern "C" Display* openDisplay();

using testing::ElementsAre;

namespace {

// SDL keeps the driver with which it has begun.
std::unique_ptr<Display> openDisplayInMemory()
{
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "dummy", SDL_HINT_OVERRIDE);
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    return std::unique_ptr<Display>(openDisplay());
}

class DisplayTest : public testing::Test
{
protected:
    void SetUp() override
    {
        log.clear();
        openWindow();
    }

    void TearDown() override { WindowsDriver::reset(); }

    static HWND openWindow()
    {
        const HWND window = WindowsDriver::openWindow(
            { .className = u"Shown", .procedure = record, .place = { 100, 100, 300, 200 } });
        input.noteWindows();
        return window;
    }

    static std::vector<std::string> take(std::initializer_list<SDL_Event> events)
    {
        for (const SDL_Event& event : events)
            input.take(event);
        input.finishMove();
        return pump();
    }

    static std::vector<std::string> pump()
    {
        for (MSG message; PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE);) {
            TranslateMessage(&message);
            DispatchMessageW(&message);
        }
        return std::exchange(log, {});
    }

    static SDL_Event move(int x, int y) { return { .motion = { .type = SDL_MOUSEMOTION, .x = x, .y = y } }; }

    static SDL_Event button(Uint32 type, Uint8 which, int x, int y)
    {
        return { .button = { .type = type, .button = which, .x = x, .y = y } };
    }

    static SDL_Event key(
        Uint32 type, SDL_Keycode code, int modifiers = KMOD_NONE, SDL_Scancode place = SDL_SCANCODE_UNKNOWN)
    {
        return { .key = { .type = type,
                     .keysym = { .scancode = place, .sym = code, .mod = static_cast<Uint16>(modifiers) } } };
    }

    static SDL_Event repeated(SDL_Event key)
    {
        key.key.repeat = 1;
        return key;
    }

    static SDL_Event text(const char* typed)
    {
        SDL_Event event { .text = { .type = SDL_TEXTINPUT } };
        std::strcpy(event.text.text, typed);
        return event;
    }

    static inline DisplayInput input;

private:
    static LRESULT record(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
    {
        static const std::pair<UINT, const char*> kNames[] = {
            { WM_MOUSEMOVE, "move" },
            { WM_LBUTTONDOWN, "press" },
            { WM_RBUTTONUP, "release" },
            { WM_MOUSEWHEEL, "wheel" },
            { WM_KEYDOWN, "key" },
            { WM_KEYUP, "up" },
            { WM_CHAR, "char" },
        };
        for (const auto& [known, name] : kNames) {
            if (known != message)
                continue;
            const bool isMouse = message >= WM_MOUSEFIRST && message != WM_MOUSEWHEEL;
            log.push_back(std::string(name) + ' '
                + (isMouse ? std::to_string(GET_X_LPARAM(lParam)) + ',' + std::to_string(GET_Y_LPARAM(lParam))
                           : std::to_string(message == WM_MOUSEWHEEL ? static_cast<int16_t>(HIWORD(wParam))
                                                                     : static_cast<int>(wParam))));
        }
        return DefWindowProcW(window, message, wParam, lParam);
    }

    static inline std::vector<std::string> log;
};

}

TEST_F(DisplayTest, PassesTheMouseOn)
{
    EXPECT_THAT(
        take({ move(110, 110), move(112, 110), button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 112, 110) }),
        ElementsAre("move 12,10", "press 12,10"));
    SDL_Event wheel { .wheel = { .type = SDL_MOUSEWHEEL } };
    wheel.wheel.preciseY = -1;
    EXPECT_THAT(take({ button(SDL_MOUSEBUTTONUP, SDL_BUTTON_RIGHT, 120, 110), wheel }),
        ElementsAre("move 20,10", "release 20,10", "move 20,10", "wheel -120"));
}

TEST_F(DisplayTest, PassesKeysOnAndTextAsItWasWritten)
{
    EXPECT_THAT(take({ key(SDL_KEYDOWN, SDLK_LSHIFT, KMOD_LSHIFT), key(SDL_KEYDOWN, SDLK_TAB, KMOD_LSHIFT),
                    key(SDL_KEYUP, SDLK_TAB, KMOD_LSHIFT), key(SDL_KEYUP, SDLK_LSHIFT) }),
        ElementsAre("key 16", "key 9", "char 9", "up 9", "up 16"));
    EXPECT_THAT(take({ key(SDL_KEYDOWN, SDLK_a, KMOD_LCTRL), key(SDL_KEYUP, SDLK_a, KMOD_LCTRL),
                    key(SDL_KEYUP, SDLK_LCTRL) }),
        ElementsAre("key 17", "key 65", "char 1", "up 65", "up 17"));
    // A slash lies on the key 7 of this person's keyboard.
    EXPECT_THAT(take({ key(SDL_KEYDOWN, SDLK_7, KMOD_LSHIFT), text("/"), key(SDL_KEYUP, SDLK_7, KMOD_LSHIFT),
                    key(SDL_KEYUP, SDLK_LSHIFT), text("\u20AC") }),
        ElementsAre("key 16", "up 16", "key 191", "char 47", "up 191", "key 16", "up 16", "char 8364"));
}

TEST_F(DisplayTest, HoldsTheSpaceBar)
{
    const SDL_Event press = key(SDL_KEYDOWN, SDLK_SPACE);
    const SDL_Event release = key(SDL_KEYUP, SDLK_SPACE);
    EXPECT_THAT(take({ press, text(" "), repeated(press), text(" "), release }),
        ElementsAre("key 32", "char 32", "key 32", "char 32", "up 32"));
    // With the dead key before it, it writes another sign.
    EXPECT_THAT(
        take({ press, text("~"), release }), ElementsAre("key 16", "key 192", "char 126", "up 192", "up 16"));
}

TEST_F(DisplayTest, KnowsKeysByTheirPlaceWhereTheyHaveNoNameOfTheirOwn)
{
    constexpr SDL_Keycode kCyrillicEf = 0x444;
    constexpr const char* kNothing = "";
    for (const auto& [event, taken] : {
             std::pair { key(SDL_KEYDOWN, kCyrillicEf, KMOD_LCTRL, SDL_SCANCODE_A), "key 65" },
             { key(SDL_KEYDOWN, SDLK_a, KMOD_LCTRL, SDL_SCANCODE_Q), "key 65" },
             { key(SDL_KEYDOWN, SDLK_SEMICOLON, KMOD_LCTRL, SDL_SCANCODE_Z), kNothing },
             { key(SDL_KEYDOWN, SDLK_KP_7), "key 36" },
             { key(SDL_KEYDOWN, SDLK_KP_7, KMOD_NUM), kNothing },
             { key(SDL_KEYDOWN, SDLK_KP_7, KMOD_LSHIFT), kNothing },
         }) {
        const SDL_Keysym& pressed = event.key.keysym;
        take({ key(SDL_KEYDOWN, SDLK_LCTRL, pressed.mod) });
        const std::vector<std::string> heard = take({ event });
        EXPECT_EQ(heard.empty() ? kNothing : heard.front(), taken) << pressed.sym;
        take({ key(SDL_KEYUP, pressed.sym, pressed.mod, pressed.scancode), key(SDL_KEYUP, SDLK_LCTRL) });
    }
}

TEST_F(DisplayTest, KeepsWhatIsDoneFromWindowsThatWereNotInSight)
{
    const SDL_Event press = key(SDL_KEYDOWN, SDLK_RETURN);
    const SDL_Event release = key(SDL_KEYUP, SDLK_RETURN);
    const SDL_Event click = button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 112, 110);
    input.take(press);
    input.take(text("y"));
    input.take(click);
    openWindow();
    // The key is held, which is older than the window too.
    EXPECT_THAT(take({ repeated(press), text("y"), release }), ElementsAre("move 12,10", "up 13"));
    EXPECT_THAT(take({ press, click }), ElementsAre("key 13", "char 13", "press 12,10"));
    take({ release });
}

TEST_F(DisplayTest, TakesWhatIsTypedOnIntoTheFieldOfTheNextWindow)
{
    const SDL_Event letter = key(SDL_KEYDOWN, SDLK_b);
    for (const SDL_Event& event : { key(SDL_KEYDOWN, SDLK_a), text("a"), key(SDL_KEYDOWN, SDLK_RETURN),
             key(SDL_KEYUP, SDLK_RETURN), letter, text("b"), repeated(letter), text("b") })
        input.take(event);
    const HWND window = openWindow();
    const HWND field = CreateWindowExW(0, u"EDIT", u"", WS_CHILD | WS_VISIBLE | ES_MULTILINE, 0, 0, 90, 60,
        window, nullptr, nullptr, nullptr);
    SetFocus(field);
    pump();
    // Return would have made a line of its own.
    EXPECT_EQ(WindowsDriver::stateOf(field).title, u"ab");
}

TEST_F(DisplayTest, TurnsTheLineEndsOfTheClipboardRound)
{
    EXPECT_EQ(fromClipboard("one\ntwo\r\n\n"), u"one\r\ntwo\r\n\r\n");
    EXPECT_EQ(toClipboard(u"one\r\ntwo\r\n\r\n"), "one\ntwo\n\n");
}

TEST_F(DisplayTest, GivesTheScreenTheSizeThatThereIs)
{
    const std::unique_ptr<Display> display = openDisplayInMemory();
    SDL_Rect free {};
    ASSERT_EQ(SDL_GetDisplayUsableBounds(0, &free), 0);
    ASSERT_LT(free.w, 1920);
    EXPECT_EQ(GetSystemMetrics(SM_CXSCREEN), free.w);
    EXPECT_EQ(GetSystemMetrics(SM_CYSCREEN), free.h);

    SDL_SetWindowSize(SDL_GetWindowFromID(1), 800, 600);
    SDL_Delay(10);
    display->attend(Display::Person::Works);
    EXPECT_EQ(GetSystemMetrics(SM_CXSCREEN), 800);
    EXPECT_EQ(WindowsDriver::pictureOf(nullptr).height, 600);
}

// SDL would take a driver that shows nothing, and the person could not answer.
TEST_F(DisplayTest, NeedsAnXServer)
{
    unsetenv("DISPLAY");
    for (const char* driver : { "dummy", "offscreen", "wayland" }) {
        setenv("SDL_VIDEODRIVER", driver, 1);
        try {
            const std::unique_ptr<Display> display(openDisplay());
            ADD_FAILURE() << driver;
        } catch (const std::runtime_error& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr("XWayland"));
        }
    }
}

TEST_F(DisplayTest, GivesOutTheSameTextAgainWhenItIsCopiedAgain)
{
    const std::unique_ptr<Display> display = openDisplayInMemory();
    const HWND field = CreateWindowExW(
        0, u"EDIT", u"mine", WS_CHILD | WS_VISIBLE, 0, 0, 90, 20, openWindow(), nullptr, nullptr, nullptr);
    SendMessageW(field, EM_SETSEL, 0, -1);
    const auto copied = [] {
        const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
        return std::string(text.get());
    };
    for (int i = 0; i < 2; ++i) {
        SDL_SetClipboardText("another program's");
        display->refresh(Display::Person::Works);
        EXPECT_EQ(copied(), "another program's");
        SendMessageW(field, WM_COPY, 0, 0);
        display->refresh(Display::Person::Works);
        EXPECT_EQ(copied(), "mine");
    }
}

TEST_F(DisplayTest, TellsThatItsWindowIsToClose)
{
    const std::unique_ptr<Display> display = openDisplayInMemory();
    display->attend(Display::Person::Works);
    EXPECT_FALSE(display->takeCloseRequest());
    SDL_Event close { .type = SDL_QUIT };
    SDL_PushEvent(&close);
    SDL_Delay(10);
    display->attend(Display::Person::Watches);
    EXPECT_TRUE(display->takeCloseRequest());
    EXPECT_FALSE(display->takeCloseRequest());
}

// Palettes are out of sight while the person works with another program. What was typed before comes first.
TEST_F(DisplayTest, GoesOnInTheWindowThatThePersonHasLeft)
{
    const std::unique_ptr<Display> display = openDisplayInMemory();
    const auto moveKeyboard = [&](SDL_WindowEventID event) {
        SDL_Event change { .type = SDL_WINDOWEVENT };
        change.window.event = event;
        SDL_PushEvent(&change);
        SDL_Delay(10);
        display->attend(Display::Person::Works);
    };
    openWindow();
    const HWND palette = openWindow();
    SetActiveWindow(palette);
    WindowsDriver::pressKey('A');
    moveKeyboard(SDL_WINDOWEVENT_FOCUS_LOST);
    EXPECT_EQ(GetActiveWindow(), palette);
    pump();
    moveKeyboard(SDL_WINDOWEVENT_FOCUS_LOST);
    EXPECT_EQ(GetActiveWindow(), nullptr);
    ShowWindow(palette, SW_HIDE);
    ShowWindow(palette, SW_SHOWNA);
    moveKeyboard(SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_EQ(GetActiveWindow(), palette);
}

TEST(CloseRequests, ComeOnceForEachPressOfTheKeys)
{
    const struct
    {
        uint32_t time;
        const char* held;
        bool isRequest;
        bool isNew;
    } moments[] = {
        { 0, "Alt F4", true, true },
        { 660, "Alt F4", false, false },
        { 700, "Alt F4", true, false },
        { 900, "Alt", false, false },
        { 905, "Alt", true, false },
        // The next press comes soon, and its last request late.
        { 1000, "Alt F4", true, true },
        { 3000, "", false, false },
        { 3000, "", true, false },
        // A double click on the close box.
        { 4000, "", true, true },
        { 4200, "", true, false },
        { 4600, "", true, true },
    };
    CloseRequests requests;
    for (const auto& [time, held, isRequest, isNew] : moments) {
        requests.followKeys(held, time);
        EXPECT_EQ(isRequest && requests.isNew(held, time), isNew) << time;
    }
}
