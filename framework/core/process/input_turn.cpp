#include "framework/core/process/input_turn.h"

#include "framework/core/process/mouse.h"
#include "framework/core/process/view_hooks.h"
#include "framework/core/values/time.h"
#include "standins/windows/input.h"
#include "standins/windows/threads.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"
#include <algorithm>
#include <optional>
#include <span>
#include <utility>
#include <vector>

namespace Zalmo {

namespace {

// As far as the messages tell that were taken.
uint32_t heldButtons()
{
    return isPrimaryButtonDown(KeyState::OfMessage) | isSecondaryButtonDown(KeyState::OfMessage) << 1
        | isMiddleButtonDown(KeyState::OfMessage) << 2;
}

HWND windowOfUser(HWND window)
{
    return window ? ViewHooks::current().getWindowOfUser(window) : nullptr;
}

std::vector<HWND> windowsInSight()
{
    std::vector<HWND> windows;
    const auto note = [](HWND window, LPARAM argument) -> BOOL {
        if (IsWindowVisible(window))
            reinterpret_cast<std::vector<HWND>*>(argument)->push_back(window);
        return TRUE;
    };
    EnumThreadWindows(GetCurrentThreadId(), note, reinterpret_cast<LPARAM>(&windows));
    return windows;
}

// These are dropped while a palette shows how far a handler is, also those that lie behind letters.
struct RefusedKey
{
    UINT kind;
    INT key;
    // Of the last look at which it was down.
    std::optional<CTime> time;
};
RefusedKey refusedKeys[] = {
    { WM_KEYDOWN, VK_RETURN, {} },
    { WM_KEYDOWN, VK_ESCAPE, {} },
    { WM_SYSKEYDOWN, VK_F4, {} },
};

// The first of its kind; those behind it cannot be seen.
bool peek(HWND window, UINT kind, MSG& message, UINT remove)
{
    return PeekMessageW(&message, window, kind, kind, remove) && message.message == kind;
}

Hear whenToHear(const MSG& message)
{
    return ViewHooks::current().whenToHear(message);
}

constexpr UINT kPresses[] = { WM_LBUTTONDOWN, WM_LBUTTONDBLCLK, WM_NCLBUTTONDOWN };

bool findMouse(HWND window, MSG& message, UINT remove)
{
    return PeekMessageW(&message, window, WM_MOUSEFIRST, WM_MOUSELAST, remove)
        || PeekMessageW(&message, window, WM_NCMOUSEMOVE, WM_NCXBUTTONDBLCLK, remove);
}

bool isWaiting(HWND window, std::span<const UINT> kinds)
{
    MSG message;
    return std::ranges::any_of(kinds, [&](UINT kind) { return peek(window, kind, message, PM_NOREMOVE); });
}

bool hasPressForLater(HWND window)
{
    return std::ranges::any_of(kPresses, [&](UINT kind) {
        MSG press;
        return peek(window, kind, press, PM_NOREMOVE) && whenToHear(press) == Hear::Later;
    });
}

// A key behind others is known by being down although its message was not taken.
Hear whenToHearUnseen(HWND window, UINT kind, INT key)
{
    const bool isThere = isVirtualKeyDown(key, KeyState::Now) && !isVirtualKeyDown(key, KeyState::OfMessage);
    return isThere ? whenToHear({ window, kind, static_cast<WPARAM>(key), 0, 0, {} }) : Hear::Later;
}

// The ways out by the keyboard. What is to be dropped goes now, or is remembered.
bool findKeyForNow(HWND window, MSG& message, UINT remove)
{
    for (const UINT kind : { WM_KEYDOWN, WM_SYSKEYDOWN, WM_CHAR }) {
        while (peek(window, kind, message, PM_NOREMOVE) && whenToHear(message) == Hear::Never)
            peek(window, kind, message, PM_REMOVE);
        if (peek(window, kind, message, PM_NOREMOVE) && whenToHear(message) == Hear::Now)
            return peek(window, kind, message, remove);
    }
    const bool isActive = windowOfUser(GetActiveWindow()) == windowOfUser(window);
    for (RefusedKey& each : refusedKeys)
        if (isActive && whenToHearUnseen(window, each.kind, each.key) == Hear::Never)
            each.time = CTime::now();
    const bool isClosing = isVirtualKeyDown(VK_MENU, KeyState::Now)
        && whenToHearUnseen(window, WM_SYSKEYDOWN, VK_F4) == Hear::Now;
    // Those before it come first.
    return (isClosing || whenToHearUnseen(window, WM_KEYDOWN, VK_ESCAPE) == Hear::Now)
        && PeekMessageW(&message, window, WM_KEYFIRST, WM_KEYLAST, remove);
}

}

InputTurn::InputTurn(Process process)
    : m_around(process == Process::Looks ? s_innermost : nullptr)
    , m_kind(Kind::Message)
{
    s_innermost = this;
}

InputTurn::InputTurn(HWND window)
    : m_around(s_innermost)
    , m_kind(Kind::Consequence)
    , m_window(windowOfUser(window))
{
    s_innermost = this;
}

void InputTurn::search()
{
    m_isSearching = true;
    m_knownButtons = heldButtons();
}

void InputTurn::handle(const MSG* message)
{
    m_isSearching = false;
    m_start = CTime::now();
    const UINT kind = message ? message->message : WM_NULL;
    if ((kind >= WM_KEYFIRST && kind <= WM_KEYLAST) || isMousePress(kind))
        m_window = windowOfUser(message->hwnd);
}

// The window of a press becomes known with its message.
bool InputTurn::isOn() const
{
    return !m_isOver && (m_isSearching ? heldButtons() & ~m_knownButtons : m_window != nullptr);
}

template <class Question> InputTurn* InputTurn::find(Question question)
{
    InputTurn* turn = s_innermost;
    while (turn && !question(*turn))
        turn = turn->m_around;
    return turn;
}

bool InputTurn::isAnyOn()
{
    return find([](const InputTurn& turn) { return turn.isOn(); });
}

bool InputTurn::isAnyOnIn(HWND window)
{
    return find([&](const InputTurn& turn) { return turn.isOnIn(window); });
}

bool InputTurn::isOverdue(const MSG& press, double seconds)
{
    const InputTurn* turn = find([](const InputTurn& each) { return each.isOn(); });
    const CTime now = CTime::now();
    return now.since(CTime::fromMessage(press)) >= seconds && (!turn || now.since(turn->m_start) >= seconds);
}

// Also while a dialog that was opened on the way waits for the user.
bool InputTurn::isGoingOnIn(HWND window)
{
    const InputTurn* turn = s_innermost;
    while (turn && !(turn->m_kind == Kind::Consequence && turn->m_window == window))
        turn = turn->m_outer;
    return turn;
}

bool InputTurn::findWayOut(HWND window, MSG& message, UINT remove)
{
    if (find([&](const InputTurn& turn) { return turn.m_isDrag && turn.isOnIn(window); }))
        return false;
    return findKeyForNow(window, message, remove) || findPressForNow(window, message, remove);
}

// With all that the user has done before it in that window, or after a long time in any.
bool InputTurn::findPressForNow(HWND window, MSG& message, UINT remove)
{
    for (const UINT press : kPresses)
        if (peek(window, press, message, PM_NOREMOVE) && whenToHear(message) == Hear::Now) {
            const bool isLate = isOverdue(message);
            // The letters are for the control that the keyboard is on its way to.
            if (isOverdue(message, kLongWithLetters) && isTypingAhead())
                ViewHooks::current().takeTargetBack();
            for (InputTurn* turn = s_innermost; turn; turn = turn->m_around)
                turn->m_isOver |= isLate ? turn->isOn() : turn->isOnIn(window);
            return PeekMessageW(&message, isLate ? nullptr : window, 0, 0, remove);
        }
    return false;
}

bool InputTurn::isRefused(const MSG& message)
{
    const auto refused = std::ranges::find_if(refusedKeys, [&](const RefusedKey& each) {
        return each.kind == message.message && each.key == static_cast<INT>(message.wParam);
    });
    if (refused == std::end(refusedKeys))
        return false;
    const std::optional<CTime> time = std::exchange(refused->time, std::nullopt);
    return time && !CTime::fromMessage(message).isAfter(*time);
}

bool InputTurn::isTypingAhead()
{
    const HWND window = windowOfUser(GetActiveWindow());
    // The character of Enter or Ctrl+S waits while the key itself is handled.
    const auto isText = [](WPARAM character) { return character >= u' ' || character == VK_BACK; };
    MSG character;
    return isAnyOnIn(window)
        && (isWaiting(window, { { WM_KEYDOWN, WM_SYSKEYDOWN } })
            || (peek(window, WM_CHAR, character, PM_NOREMOVE) && isText(character.wParam)));
}

// The user has let go of what he drags, or of a press that is yet to reach its control. All that he does then
// comes after that.
bool InputTurn::isReleaseWaiting()
{
    return find([](const InputTurn& turn) {
        // What a list tells after it has closed comes of a press that is over.
        const InputTurn* press = &turn;
        while (press && press->m_kind != Kind::Message)
            press = press->m_around;
        return (turn.m_isDrag || turn.m_kind == Kind::Consequence) && press && press->isOn()
            && isWaiting(turn.m_window, { { WM_LBUTTONUP, WM_RBUTTONUP } });
    });
}

// A window keeps the mouse while something in it is dragged, also after the user has let go. What he does
// then may be for another one, such as a palette that shows how far the handler is.
void InputTurn::passMouseOn()
{
    const HWND owner = GetCapture();
    const auto isFollowed = [&](const InputTurn& turn) {
        return turn.m_isDrag && turn.m_follows == Follows::Messages && turn.m_window == owner;
    };
    MSG release;
    if (owner && find(isFollowed) && PeekMessageW(&release, owner, WM_LBUTTONUP, WM_LBUTTONUP, PM_NOREMOVE)
        && release.message == WM_LBUTTONUP && windowOfUser(WindowFromPoint(release.pt)) == owner)
        ReleaseCapture();
}

// In a window in which no turn is on.
bool InputTurn::findElsewhere(HWND window, MSG& message, UINT remove)
{
    // First, since the user may go on during the search: what lies before it has come by now.
    if (!PeekMessageW(&message, window, 0, 0, PM_NOREMOVE))
        return false;
    const bool isPressed = std::ranges::any_of(windowsInSight(),
        [](HWND other) { return isAnyOnIn(windowOfUser(other)) && isWaiting(other, kPresses); });
    if (!ViewHooks::current().showsProgress(window) && (isPressed || isTypingAhead() || isReleaseWaiting()))
        return !hasPressForLater(window) && findPressForNow(window, message, remove);
    // The press decides who gets the keys.
    return isPressed ? findMouse(window, message, remove) : PeekMessageW(&message, window, 0, 0, remove);
}

bool InputTurn::findMessage(MSG& message, UINT remove)
{
    if (!isAnyOn())
        return PeekMessageW(&message, nullptr, 0, 0, remove);
    // Scripts look thousands of times a second, and mostly there is nothing.
    if (!PeekMessageW(&message, nullptr, 0, 0, PM_NOREMOVE))
        return false;
    passMouseOn();
    for (const HWND window : windowsInSight())
        if (isAnyOnIn(windowOfUser(window)) ? findWayOut(window, message, remove)
                                            : findElsewhere(window, message, remove))
            return true;
    // The press on a window that is disabled for a while. Its release is gone already, and it would hold the
    // button down in a window that is enabled again.
    const HWND nobody = reinterpret_cast<HWND>(~UINT_PTR { 0 });
    if (PeekMessageW(&message, nobody, WM_MOUSEFIRST, WM_MOUSELAST, remove))
        return true;
    // Nobody waits for the rest: what windows have posted, paintings and timers.
    constexpr std::pair<UINT, UINT> kOthers[] = {
        { WM_NULL + 1, WM_NCMOUSEMOVE - 1 },
        { WM_NCXBUTTONDBLCLK + 1, WM_KEYFIRST - 1 },
        { WM_KEYLAST + 1, WM_MOUSEFIRST - 1 },
        { WM_MOUSELAST + 1, UINT16_MAX },
    };
    return std::ranges::any_of(kOthers, [&](const auto& range) {
        return PeekMessageW(&message, nullptr, range.first, range.second, remove);
    });
}

InputTurn* InputTurn::findMessageTurn()
{
    return find([](const InputTurn& turn) { return turn.m_kind == Kind::Message; });
}

void InputTurn::keepDrag(Follows follows)
{
    InputTurn* turn = findMessageTurn();
    if (!turn)
        return;
    turn->m_isDrag = true;
    turn->m_follows = follows;
    if (!turn->m_window)
        turn->m_window = windowOfUser(GetCapture());
}

void InputTurn::endDrag()
{
    if (InputTurn* turn = findMessageTurn())
        turn->m_isDrag = false;
}

InputTurn::Listener::Listener()
    : m_turn(findMessageTurn())
    , m_wasOver(m_turn && std::exchange(m_turn->m_isOver, true))
{
}

InputTurn::Listener::~Listener()
{
    if (m_turn)
        m_turn->m_isOver = m_wasOver;
}

}
