#include "standins/display/close_requests.h"
#include "standins/display/display.h"
#include "standins/display/display_cursor.h"
#include "standins/display/display_input.h"
#include "standins/display/sdl_text.h"
#include "standins/display/x_server.h"
#include "standins/export.h"
#include "standins/windows/cursor.h"
#include "standins/windows/monitor.h"
#include "standins/windows/window.h"
#include "standins/windows/windows_driver.h"
#include <algorithm>
#include <memory>
#include <stdexcept>
#include <string_view>
#include <utility>

namespace {

template <auto destroy> struct Destroy
{
    void operator()(auto* object) const { destroy(object); }
};

template <class Object> Object* orThrow(Object* object)
{
    if (!object)
        throw std::runtime_error(std::string("--display cannot open a window: ") + SDL_GetError());
    return object;
}

struct Sdl
{
    Sdl()
    {
        // The others, which SDL would take on its own or by the user's variable, draw nothing in this way,
        // and a dialog that nobody sees waits for ever.
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "x11", SDL_HINT_OVERRIDE);
        // The computer may lock itself while a dialog waits.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        // What is being composed is in sight in the window of the input method.
        SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");
        // Its own handlers would only note Ctrl+C, for a script that never asks.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        // The click that brings the window to the front is meant for what it hits.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        // Mostly a small part of the picture changes, and that is quicker to pass on than a texture is.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        if (SDL_Init(SDL_INIT_VIDEO) != 0)
            throw std::runtime_error(
                "--display needs a display, and there is none; on a Wayland desktop it needs XWayland");
    }
    // What is left of a display that has gone can only be left alone.
    ~Sdl()
    {
        if (!isGone)
            SDL_Quit();
    }
    Sdl(const Sdl&) = delete;
    Sdl& operator=(const Sdl&) = delete;

    bool isGone = false;
};

SIZE sizeOf(SDL_Window* window)
{
    SIZE size {};
    SDL_GetWindowSize(window, &size.cx, &size.cy);
    return size;
}

bool isOnXServer()
{
    return SDL_GetCurrentVideoDriver() == std::string_view("x11");
}

// Interfaces have one size or twice that; nothing between them is sharp. On a low screen the buttons of a
// dialog matter more than the size of its letters.
int readScale()
{
    constexpr int kLeastForDouble = 144;
    constexpr int kLeastHeight = 700;
    SDL_Rect free {};
    const bool hasRoom = SDL_GetDisplayUsableBounds(0, &free) == 0 && free.h >= 2 * kLeastHeight;
    return hasRoom && isOnXServer() && XServer::dotsPerInch() >= kLeastForDouble ? 2 : 1;
}

// The screen is as large as the window: texts are there to be read.
void makeScreen(SIZE size, int scale)
{
    const INT taskBar = 40 * scale;
    const INT dotsPerInch = 96 * scale;
    WindowsDriver::setMonitors({ { .area = { 0, 0, size.cx, size.cy },
        .workArea = { 0, 0, size.cx, size.cy - taskBar },
        .dotsPerInch = { dotsPerInch, dotsPerInch } } });
}

// As large as the usual screen. Where there is no room for that, the window manager knows how much its own
// frame leaves.
SDL_Window* openWindow(int scale)
{
    int width = GetSystemMetrics(SM_CXSCREEN) * scale;
    int height = GetSystemMetrics(SM_CYSCREEN) * scale;
    Uint32 state = SDL_WINDOW_RESIZABLE;
    SDL_Rect free {};
    if (SDL_GetDisplayUsableBounds(0, &free) == 0 && (free.w <= width || free.h <= height)) {
        width = std::min(width, free.w);
        height = std::min(height, free.h);
        state |= SDL_WINDOW_MAXIMIZED;
    }
    return orThrow(
        SDL_CreateWindow("Lumivorex", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, state));
}

std::string readClipboard()
{
    // SDL loses a long text of another program.
    if (isOnXServer())
        return XServer::readClipboard(SDL_PumpEvents);
    const std::unique_ptr<char, Destroy<SDL_free>> text(SDL_GetClipboardText());
    return text ? text.get() : "";
}

class SdlDisplay final : public Display
{
public:
    SdlDisplay();
    ~SdlDisplay() override;

    bool attend(Person person) override;
    void refresh(Person person) override;
    bool takeCloseRequest() override { return std::exchange(m_isAskedToClose, false); }
    bool isGone() const override { return m_sdl.isGone; }

private:
    bool takeEvents(Person person);
    void followWindow();
    void followKeyboard();
    void followCaret();
    void show(HCURSOR cursor);
    void draw(const RECT& area);
    // What was copied last can be pasted, here and in other programs.
    void takeClipboard();
    void giveClipboard();

    Sdl m_sdl;
    const int m_scale = readScale();
    // It goes with SDL.
    SDL_Window* const m_window = openWindow(m_scale);
    DisplayInput m_input;
    DisplayCursor m_cursor;
    uint32_t m_copiesGiven = WindowsDriver::countCopies();
    RECT m_caret = {};
    Uint32 m_lastAttended = 0;
    bool m_isPictureLost = false;
    bool m_hasKeyboard = true;
    // Until all is taken that the person did before turning to another program.
    bool m_isLeaving = false;
    // The active one when the person turned to another program, until they are back.
    HWND m_leftWindow = nullptr;
    bool m_isAskedToClose = false;
    CloseRequests m_closeRequests;
};

SdlDisplay::SdlDisplay()
{
    if (isOnXServer())
        XServer::outliveServer(m_window, m_sdl.isGone);
    SDL_SetWindowMinimumSize(m_window, 320, 240);
    makeScreen(sizeOf(m_window), m_scale);
    WindowsDriver::setClipboardHandler([this] { takeClipboard(); });
    WindowsDriver::setScreenHandler([this] { draw(WindowsDriver::takeScreenChanges()); });
}

SdlDisplay::~SdlDisplay()
{
    WindowsDriver::setClipboardHandler({});
    WindowsDriver::setScreenHandler({});
}

void SdlDisplay::takeClipboard()
{
    giveClipboard();
    const std::string text = readClipboard();
    // When another program has copied a picture, the last text stays.
    if (!text.empty())
        WindowsDriver::setTextOfClipboard(fromClipboard(text.c_str()));
}

void SdlDisplay::giveClipboard()
{
    const uint32_t copies = WindowsDriver::countCopies();
    if (std::exchange(m_copiesGiven, copies) != copies)
        SDL_SetClipboardText(toClipboard(WindowsDriver::textOfClipboard()).c_str());
}

bool SdlDisplay::attend(Person person)
{
    // A program that follows the mouse asks thousands of times a second.
    constexpr Uint32 kPause = 5;
    const Uint32 now = SDL_GetTicks();
    if (now - m_lastAttended < kPause)
        return false;
    m_lastAttended = now;

    const bool hasWorked = takeEvents(person);
    if (isGone())
        return hasWorked;
    show(GetCursor());
    // The windows hear of these, and may open further ones that wait for the person.
    followWindow();
    if (!isGone())
        followKeyboard();
    if (!isGone())
        followCaret();
    return hasWorked;
}

void SdlDisplay::refresh(Person person)
{
    constexpr Uint32 kPatience = 500;
    takeEvents(person);
    if (isGone())
        return;
    const bool isBusy = SDL_GetTicks() - m_lastAttended > kPatience;
    show(isBusy ? LoadCursorW(nullptr, IDC_WAIT) : GetCursor());
}

bool SdlDisplay::takeEvents(Person person)
{
    m_sdl.isGone |= isOnXServer() && XServer::hasHungUp(m_window);
    if (isGone())
        return false;
    bool hasWorked = false;
    if (m_closeRequests.areKeysHeld())
        m_closeRequests.followKeys(XServer::heldKeys(), SDL_GetTicks());
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (event.type == SDL_SYSWMEVENT) {
            m_sdl.isGone |= XServer::tellsOfDestroyedWindow(*event.syswm.msg);
            continue;
        }
        if (event.type == SDL_QUIT)
            m_isAskedToClose |=
                m_closeRequests.isNew(isOnXServer() ? XServer::heldKeys() : "", SDL_GetTicks());
        m_isPictureLost |= event.type == SDL_WINDOWEVENT;
        if (person == Person::Watches)
            continue;
        hasWorked |= m_input.take(event);
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
            m_hasKeyboard = true;
            if (std::exchange(m_isLeaving, false))
                m_leftWindow = nullptr;
        }
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
            m_hasKeyboard = false;
            m_isLeaving = true;
            m_leftWindow = GetForegroundWindow();
        }
    }
    m_input.finishMove();
    return hasWorked;
}

void SdlDisplay::followWindow()
{
    const SIZE size = sizeOf(m_window);
    if (size.cx != GetSystemMetrics(SM_CXSCREEN) || size.cy != GetSystemMetrics(SM_CYSCREEN))
        makeScreen(size, m_scale);
}

void SdlDisplay::followKeyboard()
{
    // A window that has opened while the person works with another program has made itself the active one.
    const HWND active = GetForegroundWindow();
    if (!m_hasKeyboard && active && active != m_leftWindow)
        SDL_FlashWindow(m_window, SDL_FLASH_UNTIL_FOCUSED);
    // What is yet to be taken may lead to another window.
    if (m_isLeaving) {
        m_leftWindow = active;
        m_isLeaving = WindowsDriver::hasUserInput();
        if (m_isLeaving)
            return;
    }
    WindowsDriver::switchApplication(m_hasKeyboard);
    if (!m_hasKeyboard)
        return;
    // A palette was hidden meanwhile, and could not become the active one again by itself.
    if (const HWND left = std::exchange(m_leftWindow, nullptr); IsWindowVisible(left))
        SetActiveWindow(left);
}

// An input method shows there what it offers.
void SdlDisplay::followCaret()
{
    const RECT caret = WindowsDriver::placeOfCaret();
    if (caret.left == caret.right || std::exchange(m_caret, caret) == caret)
        return;
    const SDL_Rect place { caret.left, caret.top, caret.right - caret.left, caret.bottom - caret.top };
    SDL_SetTextInputRect(&place);
}

void SdlDisplay::show(HCURSOR cursor)
{
    giveClipboard();
    m_cursor.show(cursor);
    const RECT changes = WindowsDriver::takeScreenChanges();
    const RECT all { 0, 0, GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN) };
    draw(std::exchange(m_isPictureLost, false) ? all : changes);
}

void SdlDisplay::draw(const RECT& area)
{
    if (isGone())
        return;
    WindowsDriver::Picture picture = WindowsDriver::pictureOf(nullptr, area);
    if (!picture.pixels.empty()) {
        const std::unique_ptr<SDL_Surface, Destroy<SDL_FreeSurface>> part(
            SDL_CreateRGBSurfaceWithFormatFrom(picture.pixels.data(), picture.width, picture.height, 32,
                picture.width * static_cast<int>(sizeof(uint32_t)), SDL_PIXELFORMAT_RGB888));
        SDL_Rect place { area.left, area.top, picture.width, picture.height };
        SDL_BlitSurface(part.get(), nullptr, SDL_GetWindowSurface(m_window), &place);
        SDL_UpdateWindowSurfaceRects(m_window, &place, 1);
    }
    m_input.noteWindows();
}

}

extern "C" STANDIN_API Display* openDisplay()
{
    return new SdlDisplay;
}
