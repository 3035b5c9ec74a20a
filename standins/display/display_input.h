#pragma once

#include "standins/display/seen_windows.h"
#include <SDL.h>
#include <functional>
#include <memory>

// Has the user of the window system do what a person does with a real mouse and keyboard.
class DisplayInput
{
public:
    // Answers whether the event was for the windows.
    bool take(const SDL_Event& event);
    // Passes on the last move of the mouse. The places before it are skipped.
    void finishMove();
    // To be called when the person has the present picture of the screen.
    void noteWindows() { m_seen->update(); }

private:
    // People type on while the next window opens. What they write is meant for its field, but they answer no
    // question that they have not seen; outside of a field, letters press buttons too.
    enum class KeyUse : uint8_t { Moves, Writes, Answers };

    static KeyUse useOf(INT key, Uint16 modifiers);
    void moveTo(INT x, INT y);
    void pressButton(const SDL_MouseButtonEvent& event);
    void pressKey(const SDL_KeyboardEvent& event);
    void type(const char* text);
    void holdModifiers(Uint16 modifiers);
    // In its turn, unless it would answer a window that was not in sight yet when the key went down.
    void actOnKey(KeyUse use, std::function<void()> action);

    POINT m_place = {};
    bool m_hasMoved = false;
    Uint16 m_heldModifiers = 0;
    bool m_isSpaceHeld = false;
    // The user may be busy with what the person did for longer than this lives.
    std::shared_ptr<SeenWindows> m_seen = std::make_shared<SeenWindows>();
    // When the key went down that repeats itself while it is held.
    SeenWindows::Moment m_keyMoment = 0;
    bool m_isKeyHeld = false;
};
