/*
 * Plays the user: planned steps wait in a queue, and actFor carries out the front one when the
 * program asks for messages of its kind. A step that cannot be done yet goes back to the front,
 * and waitFor ends the process when the patience is used up. The report functions turn keys,
 * characters and mouse into messages; each holds the lock of the desktop while putInput completes
 * and posts them.
 */
#include "standins/windows/user/user.h"

#include "standins/windows/kernel/utf8.h"
#include "standins/windows/monitor.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windows_driver.h"
#include <algorithm>
#include <cstdio>
#include <cstdlib>

namespace {

// The number goes into the high word of wParam; it tells the two X buttons apart, which share
// their messages.
constexpr struct
{
    INT button;
    UINT down;
    UINT up;
    WORD number;
} kButtons[] = {
    { VK_LBUTTON, WM_LBUTTONDOWN, WM_LBUTTONUP, 0 },
    { VK_RBUTTON, WM_RBUTTONDOWN, WM_RBUTTONUP, 0 },
    { VK_MBUTTON, WM_MBUTTONDOWN, WM_MBUTTONUP, 0 },
    { VK_XBUTTON1, WM_XBUTTONDOWN, WM_XBUTTONUP, XBUTTON1 },
    { VK_XBUTTON2, WM_XBUTTONDOWN, WM_XBUTTONUP, XBUTTON2 },
};

// The caller holds the lock of the desktop.
void putInput(Desktop& desktop, MSG message)
{
    desktop.keyboard.setButtons(message);
    // Key messages have smaller numbers and keep their wParam. For the mouse, the keys and buttons
    // held are added to what is there already.
    if (message.message >= WM_MOUSEFIRST)
        message.wParam |= desktop.keyboard.heldWithMouse();
    desktop.queue.postInput(desktop.stamped(message));
    desktop.wake();
}

// A range of 0 to 0 is every message.
bool overlaps(UINT first, UINT last, UINT from, UINT to)
{
    // Both ends count: 5 to 9 and 9 to 12 overlap.
    return (!first && !last) || (first <= to && last >= from);
}

}

void User::add(Step kind, Action action, std::u16string awaited)
{
    // The step being carried out is no longer in the queue, so its followers start at place 0. If
    // it adds B and then C while D waits, the queue is B, C, D.
    m_steps.insert(m_isActing ? m_steps.begin() + m_place++ : m_steps.end(),
        { kind, std::move(action), std::move(awaited) });
}

bool User::actFor(UINT first, UINT last)
{
    // An action may itself lead to a request for messages; no second step begins within the first.
    if (m_steps.empty() || m_isActing)
        return false;
    // Other steps are treated like those of the mouse, within the client area or on the frame.
    const bool isAskedFor = m_steps.front().kind == Step::Key
        ? overlaps(first, last, WM_KEYFIRST, WM_KEYLAST)
        : overlaps(first, last, WM_MOUSEFIRST, WM_MOUSELAST)
            || overlaps(first, last, WM_NCMOUSEMOVE, WM_NCXBUTTONDBLCLK);
    // What he has to find first may still move while the program takes what he has done before.
    if (!isAskedFor || (!m_steps.front().awaited.empty() && Desktop::instance().queue.hasInput()))
        return false;

    // Taken out before it runs, as the action may add steps and so shift what the queue holds.
    Planned next = std::move(m_steps.front());
    m_steps.pop_front();
    m_place = 0;
    m_isActing = true;
    const bool isDone = next.action();
    m_isActing = false;
    if (isDone) {
        m_waited = 0;
        return true;
    }
    waitFor(next.awaited);
    m_steps.push_front(std::move(next));
    return false;
}

void User::waitFor(const std::u16string& awaited)
{
    // The sum grows over all vain attempts at a step; actFor sets it back to 0 once one succeeds.
    m_waited += WindowsDriver::countWaiting(m_lastAsked);
    if (m_waited < WindowsDriver::kPatienceOfUser)
        return;
    const std::u16string complaint = u"The user has waited 10 seconds for " + awaited
        + u"; the active window is " + WindowsDriver::describeWindow(GetActiveWindow()) + u'\n';
    std::fputs(narrow(complaint).c_str(), stderr);
    // Ends at once, without running destructors or exit handlers.
    std::_Exit(1);
}

void reportKey(INT key, bool isDown)
{
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    putInput(desktop, isDown ? desktop.keyboard.press(key) : desktop.keyboard.release(key));
}

void reportCharacter(WCHAR character)
{
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    // The 1 is the repeat count.
    putInput(desktop, { nullptr, WM_CHAR, character, 1, 0, {} });
}

void reportCursor(POINT place)
{
    MONITORINFO monitor { .cbSize = sizeof(MONITORINFO) };
    GetMonitorInfoW(MonitorFromPoint(place, MONITOR_DEFAULTTONEAREST), &monitor);
    const RECT& area = monitor.rcMonitor;
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    // It stops at the edges.
    desktop.cursor = { std::clamp(place.x, area.left, area.right - 1),
        std::clamp(place.y, area.top, area.bottom - 1) };
    // The message itself holds no place, so the cursor has to be set before.
    putInput(desktop, { nullptr, WM_MOUSEMOVE, 0, 0, 0, {} });
}

void reportButton(INT button, bool isDown)
{
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    // A button that is not in the table reports nothing.
    for (const auto& row : kButtons)
        if (row.button == button)
            putInput(desktop, { nullptr, isDown ? row.down : row.up, MAKEWPARAM(0, row.number), 0, 0, {} });
}

void reportWheel(INT delta)
{
    Desktop& desktop = Desktop::instance();
    std::lock_guard guard(desktop.lock);
    // The high word holds the delta, also a negative one: -120 becomes 0xFF88.
    putInput(desktop, { nullptr, WM_MOUSEWHEEL, MAKEWPARAM(0, delta), 0, 0, {} });
}
