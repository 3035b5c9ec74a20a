#include "standins/display/display.h"
#include "standins/display/display_input.h"
#include "standins/display/sdl_text.h"
#include "standins/export.h"
#include "standins/windows/monitor.h"
#include "standins/windows/windows_driver.h"
#include <algorithm>
#include <memory>
#include <stdexcept>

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
        // By default SDL draws into memory when there is no display.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland");
        // Its own handlers would only note Ctrl+C, for a script that never asks.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        if (SDL_Init(SDL_INIT_VIDEO) != 0)
            throw std::runtime_error("--display needs a display, and there is none");
    }
    ~Sdl() { SDL_Quit(); }
    Sdl(const Sdl&) = delete;
    Sdl& operator=(const Sdl&) = delete;
};

class SdlDisplay final : public Display
{
public:
    SdlDisplay();

    bool attend(Person person) override;
    bool isClosed() override;

private:
    // The screen is as large as the window: texts are there to be read.
    void followWindow();
    void draw();
    // What was copied last can be pasted, here and in other programs.
    void takeClipboard();
    void giveClipboard();

    const Sdl m_sdl;
    std::unique_ptr<SDL_Window, Destroy<SDL_DestroyWindow>> m_window;
    std::unique_ptr<SDL_Renderer, Destroy<SDL_DestroyRenderer>> m_renderer;
    std::unique_ptr<SDL_Texture, Destroy<SDL_DestroyTexture>> m_picture;
    DisplayInput m_input;
    std::u16string m_clipboard;
    Uint32 m_lastAttended = 0;
    bool m_isClosed = false;
};

SdlDisplay::SdlDisplay()
{
    int width = GetSystemMetrics(SM_CXSCREEN);
    int height = GetSystemMetrics(SM_CYSCREEN);
    SDL_Rect free {};
    if (SDL_GetDisplayUsableBounds(0, &free) == 0) {
        width = std::min(width, free.w);
        height = std::min(height, free.h);
    }
    m_window.reset(orThrow(SDL_CreateWindow(
        "Lumivorex", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, SDL_WINDOW_RESIZABLE)));
    SDL_SetWindowMinimumSize(m_window.get(), 320, 240);
    m_renderer.reset(orThrow(SDL_CreateRenderer(m_window.get(), -1, 0)));
    followWindow();
    takeClipboard();
}

bool SdlDisplay::isClosed()
{
    SDL_PumpEvents();
    return m_isClosed = m_isClosed || SDL_HasEvent(SDL_QUIT);
}

void SdlDisplay::takeClipboard()
{
    const std::unique_ptr<char, Destroy<SDL_free>> text(SDL_GetClipboardText());
    // When another program has copied a picture, the last text stays.
    if (!text || !*text)
        return;
    m_clipboard = fromSdl(text.get());
    WindowsDriver::setTextOfClipboard(m_clipboard);
}

void SdlDisplay::giveClipboard()
{
    if (m_clipboard == WindowsDriver::textOfClipboard())
        return;
    m_clipboard = WindowsDriver::textOfClipboard();
    SDL_SetClipboardText(toSdl(m_clipboard).c_str());
}

void SdlDisplay::followWindow()
{
    constexpr INT kTaskBar = 40;
    int width = 0;
    int height = 0;
    SDL_GetWindowSize(m_window.get(), &width, &height);
    if (m_picture && width == GetSystemMetrics(SM_CXSCREEN) && height == GetSystemMetrics(SM_CYSCREEN))
        return;
    m_picture.reset(orThrow(SDL_CreateTexture(
        m_renderer.get(), SDL_PIXELFORMAT_RGB888, SDL_TEXTUREACCESS_STREAMING, width, height)));
    WindowsDriver::setMonitors(
        { { .area = { 0, 0, width, height }, .workArea = { 0, 0, width, height - kTaskBar } } });
}

bool SdlDisplay::attend(Person person)
{
    // A program that follows the mouse asks thousands of times a second.
    constexpr Uint32 kPause = 5;
    const Uint32 now = SDL_GetTicks();
    if (now - m_lastAttended < kPause)
        return false;
    m_lastAttended = now;

    bool hasWorked = false;
    bool isPictureLost = false;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        m_isClosed |= event.type == SDL_QUIT;
        isPictureLost |= event.type == SDL_WINDOWEVENT;
        // Not each desktop reports what other programs copy, but they have the keyboard then.
        if (event.type == SDL_CLIPBOARDUPDATE
            || (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED))
            takeClipboard();
        if (person == Person::Works)
            hasWorked |= m_input.take(event);
    }
    m_input.finishMove();
    giveClipboard();
    if (isPictureLost)
        followWindow();
    if (WindowsDriver::hasScreenChanged() || isPictureLost)
        draw();
    return hasWorked;
}

void SdlDisplay::draw()
{
    const WindowsDriver::Picture picture = WindowsDriver::pictureOf(nullptr);
    SDL_UpdateTexture(
        m_picture.get(), nullptr, picture.pixels.data(), picture.width * static_cast<int>(sizeof(uint32_t)));
    SDL_RenderClear(m_renderer.get());
    SDL_RenderCopy(m_renderer.get(), m_picture.get(), nullptr, nullptr);
    SDL_RenderPresent(m_renderer.get());
}

}

extern "C" STANDIN_API Display* openDisplay()
{
    return new SdlDisplay;
}
