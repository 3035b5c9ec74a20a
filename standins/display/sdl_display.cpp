#include "standins/display/display.h"
#include "standins/display/display_input.h"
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
        // Left alone, SDL draws where nobody can see it when there is no display.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland");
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
    bool isClosed() const override { return m_isClosed; }

private:
    void draw();

    const Sdl m_sdl;
    const SIZE m_size { GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN) };
    std::unique_ptr<SDL_Window, Destroy<SDL_DestroyWindow>> m_window;
    std::unique_ptr<SDL_Renderer, Destroy<SDL_DestroyRenderer>> m_renderer;
    std::unique_ptr<SDL_Texture, Destroy<SDL_DestroyTexture>> m_picture;
    DisplayInput m_input;
    Uint32 m_lastAttended = 0;
    bool m_isClosed = false;
};

SdlDisplay::SdlDisplay()
{
    // On a smaller display the whole screen is shown smaller.
    SDL_Rect free {};
    SDL_GetDisplayUsableBounds(0, &free);
    const double scale = free.w > 0
        ? std::min({ 1.0, static_cast<double>(free.w) / m_size.cx, static_cast<double>(free.h) / m_size.cy })
        : 1.0;
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    m_window.reset(orThrow(SDL_CreateWindow("Lumivorex", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
        static_cast<int>(m_size.cx * scale), static_cast<int>(m_size.cy * scale), SDL_WINDOW_RESIZABLE)));
    m_renderer.reset(orThrow(SDL_CreateRenderer(m_window.get(), -1, 0)));
    SDL_RenderSetLogicalSize(m_renderer.get(), m_size.cx, m_size.cy);
    m_picture.reset(orThrow(SDL_CreateTexture(
        m_renderer.get(), SDL_PIXELFORMAT_RGB888, SDL_TEXTUREACCESS_STREAMING, m_size.cx, m_size.cy)));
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
        if (person == Person::Works)
            hasWorked |= m_input.take(event);
    }
    m_input.finishMove();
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
