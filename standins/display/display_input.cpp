#include "standins/display/display_input.h"

#include "standins/display/sdl_text.h"
#include "standins/windows/input.h"
#include "standins/windows/window_messages.h"
#include "standins/windows/windows_driver.h"
#include <algorithm>
#include <iterator>
#include <utility>

namespace {

constexpr std::pair<Uint8, INT> kButtons[] = {
    { SDL_BUTTON_LEFT, VK_LBUTTON },
    { SDL_BUTTON_RIGHT, VK_RBUTTON },
    { SDL_BUTTON_MIDDLE, VK_MBUTTON },
    { SDL_BUTTON_X1, VK_XBUTTON1 },
    { SDL_BUTTON_X2, VK_XBUTTON2 },
};

// The right Alt key makes signs on many keyboards, and these come as text.
constexpr std::pair<Uint16, INT> kModifiers[] = {
    { KMOD_SHIFT, VK_SHIFT },
    { KMOD_CTRL, VK_CONTROL },
    { KMOD_LALT, VK_MENU },
};
constexpr Uint16 kCommandModifiers = KMOD_CTRL | KMOD_LALT;

// Keys that write nothing, by SDL's name for them.
constexpr std::pair<SDL_Keycode, INT> kKeys[] = {
    { SDLK_RETURN, VK_RETURN },
    { SDLK_KP_ENTER, VK_RETURN },
    { SDLK_ESCAPE, VK_ESCAPE },
    { SDLK_TAB, VK_TAB },
    { SDLK_BACKSPACE, VK_BACK },
    { SDLK_DELETE, VK_DELETE },
    { SDLK_INSERT, VK_INSERT },
    { SDLK_HOME, VK_HOME },
    { SDLK_END, VK_END },
    { SDLK_PAGEUP, VK_PRIOR },
    { SDLK_PAGEDOWN, VK_NEXT },
    { SDLK_LEFT, VK_LEFT },
    { SDLK_RIGHT, VK_RIGHT },
    { SDLK_UP, VK_UP },
    { SDLK_DOWN, VK_DOWN },
};

// 0 for a key that only writes.
INT keyFor(const SDL_Keysym& key)
{
    if (key.sym >= SDLK_F1 && key.sym <= SDLK_F12)
        return VK_F1 + key.sym - SDLK_F1;
    const bool isLetter = key.sym >= 'a' && key.sym <= 'z';
    if (key.mod & kCommandModifiers && (isLetter || (key.sym >= '0' && key.sym <= '9')))
        return isLetter ? key.sym - 'a' + 'A' : key.sym;
    const auto found = std::ranges::find(kKeys, key.sym, [](const auto& row) { return row.first; });
    return found == std::end(kKeys) ? 0 : found->second;
}

}

bool DisplayInput::take(const SDL_Event& event)
{
    if (event.type == SDL_MOUSEMOTION) {
        moveTo(event.motion.x, event.motion.y);
        return true;
    }
    finishMove();
    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        pressButton(event.button);
        return true;
    case SDL_MOUSEWHEEL:
        WindowsDriver::turnWheel(m_place, static_cast<INT>(event.wheel.preciseY * WHEEL_DELTA));
        return true;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        pressKey(event.key);
        return true;
    case SDL_TEXTINPUT:
        type(event.text.text);
        return true;
    }
    return false;
}

void DisplayInput::moveTo(INT x, INT y)
{
    m_hasMoved |= m_place != POINT { x, y };
    m_place = { x, y };
}

void DisplayInput::finishMove()
{
    if (std::exchange(m_hasMoved, false))
        WindowsDriver::afterThat([place = m_place] { WindowsDriver::moveMouse(place); });
}

void DisplayInput::pressButton(const SDL_MouseButtonEvent& event)
{
    moveTo(event.x, event.y);
    finishMove();
    const auto button = std::ranges::find(kButtons, event.button, [](const auto& row) { return row.first; });
    if (button == std::end(kButtons))
        return;
    holdModifiers(SDL_GetModState());
    const auto act =
        event.type == SDL_MOUSEBUTTONDOWN ? WindowsDriver::pressButton : WindowsDriver::releaseButton;
    WindowsDriver::afterThat([act, button = button->second] { act(button); });
}

void DisplayInput::pressKey(const SDL_KeyboardEvent& event)
{
    holdModifiers(event.keysym.mod);
    const INT key = keyFor(event.keysym);
    if (!key)
        return;
    const auto act = event.type == SDL_KEYDOWN ? WindowsDriver::pressKey : WindowsDriver::releaseKey;
    WindowsDriver::afterThat([act, key] { act(key); });
}

// Which keys write a text depends on the person's keyboard; the user of the window system has another one.
void DisplayInput::type(const char* text)
{
    if (m_heldModifiers & kCommandModifiers)
        return;
    holdModifiers(KMOD_NONE);
    WindowsDriver::type(fromSdl(text));
}

void DisplayInput::holdModifiers(Uint16 modifiers)
{
    for (const auto& [bits, key] : kModifiers) {
        const bool isHeld = modifiers & bits;
        if (isHeld == ((m_heldModifiers & bits) != 0))
            continue;
        const auto act = isHeld ? WindowsDriver::pressKey : WindowsDriver::releaseKey;
        WindowsDriver::afterThat([act, key] { act(key); });
    }
    m_heldModifiers = modifiers;
}
