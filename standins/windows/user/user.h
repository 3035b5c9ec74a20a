#pragma once

#include "standins/windows/messages.h"
#include <deque>
#include <functional>
#include <string>

// Who sits at the screen: does one thing after the other, and waits in between until the program has taken
// what the thing before has led to.
class User
{
public:
    enum class Step { Key, Mouse, Other };

    // False means that it cannot be done yet.
    using Action = std::function<bool()>;

    // What is added while a step is carried out comes right after it. `awaited` tells what it may wait for.
    void add(Step kind, Action action, std::u16string awaited = {});
    bool isBusy() const { return !m_steps.empty() || m_isActing; }

    // Carries the next step out when its messages are among those asked for.
    bool actFor(UINT first, UINT last);

private:
    struct Planned
    {
        Step kind;
        Action action;
        std::u16string awaited;
    };

    void waitFor(const std::u16string& awaited);

    std::deque<Planned> m_steps;
    std::ptrdiff_t m_place = 0;
    bool m_isActing = false;
    // Since the last step.
    DWORD m_waited = 0;
    DWORD m_lastAsked = 0;
};

// What the keyboard and the mouse report to the system.
void reportKey(INT key, bool isDown);
// A character that no key gives.
void reportCharacter(WCHAR character);
void reportCursor(POINT place);
void reportButton(INT button, bool isDown);
void reportWheel(INT delta);
