#include "standins/display/display_input.h"

#include "standins/display/sdl_text.h"
#include "standins/windows/input.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"
#include "standins/windows/windows_driver.h"
#include <algorithm>
#include <iterator>
#include <span>
#include <string_view>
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
    { KMOD_GUI, VK_LWIN },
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

// The numeric pad while it writes no digits.
constexpr std::pair<SDL_Keycode, INT> kPadKeys[] = {
    { SDLK_KP_0, VK_INSERT },
    { SDLK_KP_1, VK_END },
    { SDLK_KP_2, VK_DOWN },
    { SDLK_KP_3, VK_NEXT },
    { SDLK_KP_4, VK_LEFT },
    { SDLK_KP_6, VK_RIGHT },
    { SDLK_KP_7, VK_HOME },
    { SDLK_KP_8, VK_UP },
    { SDLK_KP_9, VK_PRIOR },
    { SDLK_KP_PERIOD, VK_DELETE },
};

INT findKey(std::span<const std::pair<SDL_Keycode, INT>> keys, SDL_Keycode wanted)
{
    const auto found = std::ranges::find(keys, wanted, [](const auto& row) { return row.first; });
    return found == keys.end() ? 0 : found->second;
}

// Commands are letters. A keyboard for another script has them where a Latin one has.
INT commandKeyFor(const SDL_Keysym& key)
{
    constexpr SDL_Keycode kFirstForeignSign = 0x80;
    if (key.sym >= 'a' && key.sym <= 'z')
        return key.sym - 'a' + 'A';
    if (key.sym >= '0' && key.sym <= '9')
        return key.sym;
    const bool isForeign = key.sym >= kFirstForeignSign && !(key.sym & SDLK_SCANCODE_MASK);
    return isForeign && key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z
        ? key.scancode - SDL_SCANCODE_A + 'A'
        : 0;
}

// 0 for a key that only writes.
INT keyFor(const SDL_Keysym& key)
{
    if (key.sym >= SDLK_F1 && key.sym <= SDLK_F12)
        return VK_F1 + key.sym - SDLK_F1;
    if (const INT command = key.mod & kCommandModifiers ? commandKeyFor(key) : 0)
        return command;
    // Shift turns the pad around.
    const bool writesDigits = ((key.mod & KMOD_NUM) != 0) != ((key.mod & KMOD_SHIFT) != 0);
    if (const INT padKey = writesDigits ? 0 : findKey(kPadKeys, key.sym))
        return padKey;
    return findKey(kKeys, key.sym);
}

bool isInField()
{
    return WindowsDriver::stateOf(GetFocus()).className == u"EDIT";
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

DisplayInput::KeyUse DisplayInput::useOf(INT key, Uint16 modifiers)
{
    if (modifiers & KMOD_LALT || key == VK_RETURN || key == VK_ESCAPE || key >= VK_F1)
        return KeyUse::Answers;
    return key == VK_TAB || (key >= VK_PRIOR && key <= VK_DOWN) ? KeyUse::Moves : KeyUse::Writes;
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
    if (event.type == SDL_MOUSEBUTTONUP)
        return WindowsDriver::afterThat([button = button->second] { WindowsDriver::releaseButton(button); });
    WindowsDriver::afterThat(
        [button = button->second, place = m_place, seen = m_seen, moment = m_seen->now()] {
            if (seen->wasInSight(GetAncestor(WindowFromPoint(place), GA_ROOT), moment))
                WindowsDriver::pressButton(button);
        });
}

void DisplayInput::pressKey(const SDL_KeyboardEvent& event)
{
    holdModifiers(event.keysym.mod);
    const bool isDown = event.type == SDL_KEYDOWN;
    if (isDown && !event.repeat)
        m_keyMoment = m_seen->now();
    m_isKeyHeld = isDown && event.repeat;
    if (event.keysym.sym == SDLK_SPACE && std::exchange(m_isSpaceHeld, isDown) && !isDown)
        WindowsDriver::afterThat([] {
            if (GetAsyncKeyState(VK_SPACE) < 0)
                WindowsDriver::releaseKey(VK_SPACE);
        });
    const INT key = keyFor(event.keysym);
    if (!key)
        return;
    if (isDown)
        actOnKey(useOf(key, event.keysym.mod), [key] { WindowsDriver::pressKey(key); });
    else
        WindowsDriver::afterThat([key] { WindowsDriver::releaseKey(key); });
}

void DisplayInput::actOnKey(KeyUse use, std::function<void()> action)
{
    if (m_isKeyHeld)
        use = KeyUse::Answers;
    WindowsDriver::afterThat([use, action = std::move(action), seen = m_seen, moment = m_keyMoment] {
        if (use == KeyUse::Moves || (use == KeyUse::Writes && isInField())
            || seen->wasInSight(GetActiveWindow(), moment))
            action();
    });
}

// Which keys write a text depends on the person's keyboard; the user of the window system has another one.
void DisplayInput::type(const char* text)
{
    if (m_heldModifiers & kCommandModifiers)
        return;
    holdModifiers(KMOD_NONE);
    // The space bar presses buttons too: once, when it is released.
    if (m_isSpaceHeld && std::string_view(text) == " ")
        return actOnKey(KeyUse::Writes, [] { WindowsDriver::pressKey(VK_SPACE); });
    actOnKey(KeyUse::Writes, [typed = fromSdl(text)] { WindowsDriver::type(typed); });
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
