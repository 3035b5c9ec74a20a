#pragma once

#include "standins/windows/types.h"
#include <SDL.h>

// Has the user of the window system do what a person does with a real mouse and keyboard.
class DisplayInput
{
public:
    // Answers whether the event was for the windows.
    bool take(const SDL_Event& event);
    // Passes on the last move of the mouse. The places before it are skipped.
    void finishMove();

private:
    void moveTo(INT x, INT y);
    void pressButton(const SDL_MouseButtonEvent& event);
    void pressKey(const SDL_KeyboardEvent& event);
    void type(const char* text);
    void holdModifiers(Uint16 modifiers);

    POINT m_place = {};
    bool m_hasMoved = false;
    Uint16 m_heldModifiers = 0;
};
