#pragma once

#include "framework/core/values/time.h"
#include "standins/windows/messages.h"

namespace Zalmo {

// A press or a key that is being handled in a window, or the keyboard on its way from one control there to
// the next. What else the user does in that window waits until it is over, in its order, however often
// handlers look at the screen meanwhile: the result is that of the same handlers without a look. What he does
// in other windows arrives at the next look when nothing waits here, and the ways out do so in any case (see
// ViewHooks::whenToHear).
//
// Turns lie on the stack. The handler of a press may open a dialog, with turns of its own.
class InputTurn
{
public:
    // The process looks for a message and handles it, or null when there is none. A button that goes down
    // during the search begins a press: handlers run already when its window becomes the active one.
    //
    // A loop that waits for the user begins afresh: what waits around it holds nothing up in it.
    enum class Process : bool { Waits, Looks };
    explicit InputTurn(Process process);
    void search();
    void handle(const MSG* message);

    // What the user has begun goes on in the window: the keyboard moves there or to a control in it, or a
    // control tells what a press has led to.
    explicit InputTurn(HWND window);

    ~InputTurn() { s_innermost = m_outer; }
    InputTurn(const InputTurn&) = delete;
    InputTurn& operator=(const InputTurn&) = delete;

    static bool isAnyOn();
    static bool isGoingOnIn(HWND window);
    // For a handler that looks at the screen: the next message that does not wait.
    static bool findMessage(MSG& message, UINT remove);

    // Whether letters wait for the window that has the keyboard.
    static bool isTypingAhead();
    // After so many seconds a click is let through to a handler that still looks. Letters for a control that
    // the keyboard has yet to reach hold it back for longer.
    static constexpr double kLong = 2;
    static constexpr double kLongWithLetters = 5;
    // Whether a handler still looks so long after the press, and after it has begun itself.
    static bool isOverdue(const MSG& press, double seconds = kLong);

    // Whether the key was to be dropped, but lay behind letters that wait.
    static bool isRefused(const MSG& message);

    // The press is a drag. All that the user does in the window is for the one who follows it, and there is
    // no other way out. One who follows the messages finds the release among them, also when the window has
    // lost the mouse.
    enum class Follows : bool { Mouse, Messages };
    static void keepDrag(Follows follows = Follows::Mouse);
    static void endDrag();

    // A handler that listens to the user itself: that of a click, for which the press is over, or one that
    // follows the mouse until the button is up.
    class Listener
    {
    public:
        Listener();
        ~Listener();
        Listener(const Listener&) = delete;
        Listener& operator=(const Listener&) = delete;

    private:
        InputTurn* const m_turn;
        const bool m_wasOver;
    };

private:
    enum class Kind : bool { Message, Consequence };

    bool isOn() const;
    bool isOnIn(HWND window) const { return isOn() && (m_isSearching || m_window == window); }
    template <class Question> static InputTurn* find(Question question);
    static InputTurn* findMessageTurn();
    static bool isAnyOnIn(HWND window);
    static bool findWayOut(HWND window, MSG& message, UINT remove);
    static bool findPressForNow(HWND window, MSG& message, UINT remove);
    static bool findElsewhere(HWND window, MSG& message, UINT remove);
    static bool isReleaseWaiting();
    static void passMouseOn();

    static inline InputTurn* s_innermost = nullptr;

    InputTurn* const m_outer = s_innermost;
    // Those that this one lies in.
    InputTurn* const m_around;
    const Kind m_kind;
    CTime m_start = CTime::now();
    HWND m_window = nullptr;
    bool m_isSearching = false;
    uint32_t m_knownButtons = 0;
    bool m_isDrag = false;
    Follows m_follows = Follows::Mouse;
    bool m_isOver = false;
};

}
