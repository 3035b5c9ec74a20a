#pragma once

#include "standins/windows/windowing/message_queue.h"

// Finds out which window a key or a click is for, at the moment when a program takes it from the queue.
class InputRouter
{
public:
    // The message as its window will get it; nothing when it is for none.
    std::optional<MSG> route(const MSG& input);

    // For a message that is being taken: a click may activate its window, and the cursor may change. False
    // when that was all that the click was good for.
    bool settle(const MSG& taken);

private:
    struct Press
    {
        HWND window;
        UINT message;
        DWORD time;
        POINT place;
    };

    std::optional<MSG> routeKey(MSG input) const;
    std::optional<MSG> routeMouse(MSG input);
    bool isSecondPress(const MSG& press) const;

    Press m_lastPress = {};
    // What was under the cursor for the message routed last.
    INT m_part = HTNOWHERE;
};
