/*
 * Finds, waits for, posts and dispatches messages. A search tries the queue, then a window that is
 * due for drawing, then lets the user act and starts over; timers get their turn only when all of
 * that yields nothing. GetMessageW repeats the search and sleeps in between until the desktop's
 * change counter moves or a moment comes due. Queue, keyboard and timers are used under the
 * desktop's lock, which is let go while input is routed to its window.
 */
#include "standins/windows/messages.h"

#include "standins/windows/cursor.h"
#include "standins/windows/errors.h"
#include "standins/windows/kernel/clock.h"
#include "standins/windows/threads.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/updates.h"
#include <algorithm>

namespace {

// Asks for the messages that belong to no window.
const HWND kNoWindow = reinterpret_cast<HWND>(~UINT_PTR { 0 });

// What PeekMessageW and GetMessageW are asked for, and the search for it.
class MessageSearch
{
public:
    // Look leaves the message in the queue, while Take and WaitFor remove it. WaitFor also tells
    // the desktop that the program is waiting for its user.
    enum class Purpose { Look, Take, WaitFor };

    MessageSearch(HWND window, UINT first, UINT last, Purpose purpose)
        : m_window(window)
        , m_first(first)
        , m_last(last)
        , m_purpose(purpose)
    {
    }

    std::optional<MSG> run()
    {
        for (;;) {
            if (const auto queued = findQueued())
                return queued;
            // This message is made up on the spot and not taken from the queue, so it comes again
            // for as long as nextToDraw names the window.
            if (includes(WM_PAINT))
                if (const HWND window = nextToDraw(); window && isFor(window))
                    return m_desktop.stamped({ window, WM_PAINT, 0, 0, 0, {} });
            if (!letUserAct())
                return findTimer();
        }
    }

private:
    bool includes(UINT message) const
    {
        // Two zeros mean no limits. With only the last one zero, as in 5 to 0, nothing matches.
        return (!m_first && !m_last) || (message >= m_first && message <= m_last);
    }

    // Whether the input may be what is looked for, once its window is known. To find that takes time, and
    // programs look thousands of times a second while their user types ahead.
    bool mayBeWanted(const MSG& input) const
    {
        // Routing may turn a key into its system variant, which lies a fixed step higher: WM_KEYUP
        // plus that step is WM_SYSKEYUP.
        if (input.message < WM_MOUSEFIRST)
            return includes(input.message) || includes(input.message + WM_SYSKEYDOWN - WM_KEYDOWN);
        // Whether the mouse is over a client area or a frame is not known yet, so it is enough
        // that the range overlaps either group.
        return (!m_first && !m_last) || (m_first <= WM_MOUSELAST && m_last >= WM_MOUSEFIRST)
            || (m_first <= WM_NCXBUTTONDBLCLK && m_last >= WM_NCMOUSEMOVE);
    }

    bool isFor(HWND window) const
    {
        if (m_window == kNoWindow)
            return !window;
        return !m_window || m_desktop.windows.isInside(window, m_window);
    }

    bool isWanted(const MSG& message) const
    {
        // WM_QUIT gets past both the range and the window that were asked for.
        return message.message == WM_QUIT || (includes(message.message) && isFor(message.hwnd));
    }

    std::optional<MSG> findQueued()
    {
        // Numbers of input that turned out to be for someone else. Without them the next round
        // would find the same entry again, without end.
        std::vector<uint64_t> passed;
        // One key is for whom all of its kind are.
        std::vector<UINT> passedKeys;
        for (;;) {
            std::unique_lock guard(m_desktop.lock);
            // A posted message names its window and can be judged at once. Input is only
            // preselected here and judged after routing.
            const auto entry = m_desktop.queue.find([&](const MessageQueue::Entry& each) {
                if (!each.isInput)
                    return isWanted(each.message);
                return mayBeWanted(each.message) && !m_desktop.queue.waitsForCapture(each)
                    && std::ranges::find(passedKeys, each.message.message) == passedKeys.end()
                    && std::ranges::find(passed, each.number) == passed.end();
            });
            if (!entry)
                return std::nullopt;
            if (!entry->isInput) {
                takeOut(*entry);
                return entry->message;
            }
            guard.unlock();
            // Finding the window asks windows, and these may do anything.
            const auto message = m_desktop.router.route(entry->message);
            if (message && !isWanted(*message)) {
                const UINT kind = entry->message.message;
                kind < WM_MOUSEFIRST ? passedKeys.push_back(kind) : passed.push_back(entry->number);
                continue;
            }
            // A look ends before settle and follow, so neither the queue nor the keyboard's state
            // changes.
            if (message && m_purpose == Purpose::Look)
                return message;
            guard.lock();
            // While the lock was off, another thread may have taken the entry, or a newer move may
            // have replaced it. Then the keyboard must not follow it, and the search goes round
            // again.
            const bool isStillThere = m_desktop.queue.remove(*entry);
            if (isStillThere)
                m_desktop.keyboard.follow(entry->message);
            guard.unlock();
            // Input that settle turns down has left the queue all the same; the search goes on
            // with what comes next.
            if (isStillThere && message && m_desktop.router.settle(*message))
                return *message;
            // A window that is kept from its user has no cursor of its own.
            if (isStillThere && !message && entry->message.message >= WM_MOUSEFIRST)
                SetCursor(LoadCursorW(nullptr, IDC_ARROW));
        }
    }

    void takeOut(const MessageQueue::Entry& entry)
    {
        if (m_purpose == Purpose::Look)
            return;
        // Needs the desktop's lock, which both callers hold. The keyboard follows messages as they
        // are taken, not as they arrive, so that it fits what the program has read so far.
        m_desktop.queue.remove(entry);
        m_desktop.keyboard.follow(entry.message);
    }

    std::optional<MSG> findTimer()
    {
        std::lock_guard guard(m_desktop.lock);
        // Due timers become messages only at this point, after everything else has come up empty.
        m_desktop.timers.postDue(clockNow(), m_desktop.cursor, m_desktop.queue);
        const auto entry = m_desktop.queue.findTimer(
            [&](const MessageQueue::Entry& each) { return isWanted(each.message); });
        if (!entry)
            return std::nullopt;
        takeOut(*entry);
        return entry->message;
    }

    bool letUserAct()
    {
        // Copied under the lock but called without it: a guide that posts a message needs that
        // same lock, and would otherwise block itself.
        std::function<bool()> guide;
        {
            std::lock_guard guard(m_desktop.lock);
            // A program that asks for one window leaves the others' input there, and the user goes on
            // meanwhile.
            if (!m_window && m_desktop.queue.hasInput())
                return false;
            guide = m_desktop.userGuide;
        }
        // Set on both outcomes, so a mere look takes back what an earlier wait has set.
        m_desktop.isWaitingForUser = m_purpose == Purpose::WaitFor;
        // The guide is asked only when the user has nothing to do.
        return m_desktop.user.actFor(m_first, m_last) || (guide && guide());
    }

    Desktop& m_desktop = Desktop::instance();
    HWND m_window;
    UINT m_first;
    UINT m_last;
    Purpose m_purpose;
};

// When a timer is due, or the user may have found what he waits for.
std::optional<uint64_t> nextMoment(const Desktop& desktop)
{
    // In milliseconds. With a guide or a busy user, a timer due in 5 ms wakes the loop after 5,
    // and one due in 50 after 10.
    constexpr uint64_t kPause = 10;
    const auto due = desktop.timers.nextDue();
    if (!desktop.userGuide && !desktop.user.isBusy())
        return due;
    const uint64_t next = clockNow() + kPause;
    return due ? std::min(*due, next) : next;
}

// The caller holds the lock; waiting releases it and takes it back before returning.
void waitForChange(Desktop& desktop, std::unique_lock<std::mutex>& guard)
{
    const auto due = nextMoment(desktop);
    if (!due) {
        desktop.changed.wait(guard);
        return;
    }
    if (!isClockFrozen()) {
        const uint64_t now = clockNow();
        // The numbers are unsigned: for a moment that has passed, such as 90 at time 100, the
        // difference would wrap round to a huge wait.
        desktop.changed.wait_for(guard, std::chrono::milliseconds(*due > now ? *due - now : 0));
        return;
    }
    // Another thread may be about to post, and gets a moment for it.
    if (desktop.changed.wait_for(guard, std::chrono::microseconds(50)) == std::cv_status::timeout)
        moveClockTo(*due);
}

BOOL failWithInvalidWindow()
{
    SetLastError(ERROR_INVALID_WINDOW_HANDLE);
    return FALSE;
}

}

BOOL PeekMessageW(MSG* message, HWND window, UINT first, UINT last, UINT remove)
{
    using enum MessageSearch::Purpose;
    const auto found = MessageSearch(window, first, last, remove & PM_REMOVE ? Take : Look).run();
    if (found)
        *message = *found;
    return found.has_value();
}

BOOL GetMessageW(MSG* message, HWND window, UINT first, UINT last)
{
    Desktop& desktop = Desktop::instance();
    for (bool hasAsked = false;;) {
        // Checked in each round, since the window may be destroyed while the loop waits. The -1
        // sets this failure apart from the FALSE of WM_QUIT.
        if (window && window != kNoWindow && !desktop.windows.find(window)) {
            failWithInvalidWindow();
            return -1;
        }
        uint64_t seen = 0;
        {
            // Read before the search: whatever comes during it makes the counter differ, and the
            // loop searches again instead of sleeping past it.
            std::lock_guard guard(desktop.lock);
            seen = desktop.changes;
        }
        if (const auto found = MessageSearch(window, first, last, MessageSearch::Purpose::WaitFor).run()) {
            *message = *found;
            return message->message != WM_QUIT;
        }

        std::unique_lock guard(desktop.lock);
        // The handler runs without the lock, and a new search follows because it may have posted
        // something. It is not asked again until the counter has changed, so a wake without news
        // does not repeat it.
        if (desktop.waitHandler && !hasAsked) {
            const auto handler = desktop.waitHandler;
            guard.unlock();
            handler();
            hasAsked = true;
            continue;
        }
        // Something may have come since the search.
        if (desktop.changes == seen)
            waitForChange(desktop, guard);
        hasAsked = desktop.changes == seen;
    }
}

BOOL PostMessageW(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    if (window && !desktop.windows.find(window))
        return failWithInvalidWindow();
    desktop.post({ window, message, wParam, lParam, 0, {} });
    return TRUE;
}

void PostQuitMessage(INT exitCode)
{
    PostMessageW(nullptr, WM_QUIT, static_cast<WPARAM>(exitCode), 0);
}

BOOL TranslateMessage(const MSG* message)
{
    const bool isSystemKey = message->message == WM_SYSKEYDOWN;
    if (message->message != WM_KEYDOWN && !isSystemKey)
        return message->message == WM_KEYUP || message->message == WM_SYSKEYUP;

    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    // With the keys for "ab" both waiting, the character of a goes in front of the key of b, so
    // the program reads them in typing order. A key that types nothing posts nothing, yet the
    // answer is still TRUE.
    if (const WCHAR character = desktop.keyboard.characterOf(static_cast<INT>(message->wParam)))
        desktop.queue.postNext(desktop.stamped(
            { message->hwnd, isSystemKey ? WM_SYSCHAR : WM_CHAR, character, message->lParam, 0, {} }));
    return TRUE;
}

LRESULT DispatchMessageW(const MSG* message)
{
    // The lParam of a timer message is its procedure, which is called directly; the window
    // procedure does not see such a message.
    if (message->message == WM_TIMER && message->lParam) {
        const auto procedure = reinterpret_cast<TIMERPROC>(message->lParam);
        procedure(message->hwnd, WM_TIMER, message->wParam, GetTickCount());
        return 0;
    }
    return message->hwnd ? SendMessageW(message->hwnd, message->message, message->wParam, message->lParam)
                         : 0;
}

// There are no accelerator tables, so no key is one of theirs.
INT TranslateAcceleratorW(HWND, HACCEL, MSG*)
{
    return 0;
}

UINT_PTR SetTimer(HWND window, UINT_PTR id, UINT milliseconds, TIMERPROC procedure)
{
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    // A null window passes, as timers may belong to none. For an unknown one the FALSE becomes 0,
    // which is no timer id.
    if (window && !desktop.windows.find(window))
        return failWithInvalidWindow();
    // A loop that waits on another thread has a new moment to wake at.
    desktop.wake();
    return desktop.timers.set(window, id, milliseconds, procedure, clockNow());
}

BOOL KillTimer(HWND window, UINT_PTR id)
{
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    if (desktop.timers.kill(window, id))
        return TRUE;
    SetLastError(ERROR_INVALID_PARAMETER);
    return FALSE;
}
