#pragma once

#include "standins/windows/messages.h"
#include <array>
#include <utility>

// In lParam of a pressed key and its character: the key repeats itself, since it is held.
constexpr LPARAM kWasDown = 1 << 30;

// Keys and mouse buttons: how they are at this moment, and how they were when the message taken last was
// made.
class Keyboard
{
public:
    // Both answer the message for the key.
    MSG press(INT key);
    MSG release(INT key);
    void setButtons(const MSG& mouseMessage);
    // Brings the second state up to a message that has just been taken from the queue.
    void follow(const MSG& message);

    bool isDown(INT key) const { return m_now[key & 0xFF].isDown; }
    bool wasDown(INT key) const { return m_taken[key & 0xFF].isDown; }
    bool wasSwitchedOn(INT key) const { return m_taken[key & 0xFF].isOn; }
    // Whether it went down since the last call.
    bool takePress(INT key) { return std::exchange(m_now[key & 0xFF].wasPressed, false); }

    // The keys and buttons held at this moment, as wParam of a mouse message.
    WPARAM heldWithMouse() const;

    // The character that a pressed key gives with the keys held and switched on meanwhile; 0 when there is
    // none.
    WCHAR characterOf(INT key) const;

private:
    struct Key
    {
        bool isDown = false;
        bool isOn = false;
        bool wasPressed = false;
    };
    using Keys = std::array<Key, 256>;

    static void change(Key& key, bool isDown);
    MSG messageFor(INT key, bool isDown);

    Keys m_now;
    Keys m_taken;
};
