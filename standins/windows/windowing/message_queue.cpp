/*
 * Holds posted messages and input in one list and timer messages in another, as entries numbered
 * by one counter. A caller finds an entry with its own filter, gets a copy, and removes it later
 * by number, which tells whether it was still there. Removing a button press also marks the
 * entries it overtook. Nothing here takes a lock; that is left to the callers.
 */
#include "standins/windows/windowing/message_queue.h"

#include "standins/windows/windowing/desktop.h"
#include <algorithm>

namespace {

std::optional<MessageQueue::Entry> findIn(
    const std::deque<MessageQueue::Entry>& entries, const MessageQueue::Filter& isWanted)
{
    const auto found = std::ranges::find_if(entries, isWanted);
    return found == entries.end() ? std::nullopt : std::optional(*found);
}

}

void MessageQueue::postInput(const MSG& message)
{
    // Only the last entry counts: move, key, move stays three entries. The merged move gets a new
    // number, so a remove of the old one answers false.
    const bool isAnotherMove = message.message == WM_MOUSEMOVE && !m_entries.empty()
        && m_entries.back().isInput && m_entries.back().message.message == WM_MOUSEMOVE;
    if (isAnotherMove)
        m_entries.pop_back();
    m_entries.push_back({ message, true, ++m_lastNumber });
}

void MessageQueue::postTimer(const MSG& message)
{
    // A timer that falls due five times before the loop looks leaves one message, not five.
    const bool waits = std::ranges::any_of(m_timers, [&](const Entry& other) {
        return other.message.hwnd == message.hwnd && other.message.wParam == message.wParam;
    });
    if (!waits)
        m_timers.push_back({ message, false, ++m_lastNumber });
}

std::optional<MessageQueue::Entry> MessageQueue::find(const Filter& isWanted) const
{
    return findIn(m_entries, isWanted);
}

std::optional<MessageQueue::Entry> MessageQueue::findTimer(const Filter& isWanted) const
{
    return findIn(m_timers, isWanted);
}

bool MessageQueue::remove(const Entry& entry)
{
    const auto isSame = [&](const Entry& other) { return other.number == entry.number; };
    const auto taken = std::ranges::find_if(m_entries, isSame);
    // WM_NULL for posted messages, so a posted WM_LBUTTONDOWN does not count as a held press.
    const UINT kind = taken != m_entries.end() && taken->isInput ? taken->message.message : WM_NULL;
    if (kind == WM_LBUTTONDOWN || kind == WM_RBUTTONDOWN || kind == WM_MBUTTONDOWN) {
        m_heldPress = entry.number;
        // If press 6 is taken while 4 and 5 still wait before it, both get passedBy 6.
        std::for_each(m_entries.begin(), taken, [&](Entry& older) { older.passedBy = m_heldPress; });
    } else if (kind == WM_LBUTTONUP || kind == WM_RBUTTONUP || kind == WM_MBUTTONUP) {
        m_heldPress = 0;
    }
    return std::erase_if(m_entries, isSame) + std::erase_if(m_timers, isSame) > 0;
}

bool MessageQueue::waitsForCapture(const Entry& entry) const
{
    // Zero has to be ruled out first, as m_heldPress is 0 too when no button is held.
    return entry.isInput && entry.message.message >= WM_MOUSEFIRST && entry.passedBy
        && entry.passedBy == m_heldPress && Desktop::instance().capture;
}

bool MessageQueue::hasInput() const
{
    return std::ranges::any_of(
        m_entries, [&](const Entry& entry) { return entry.isInput && !waitsForCapture(entry); });
}

void MessageQueue::forgetWindow(HWND window)
{
    for (std::deque<Entry>* queue : { &m_entries, &m_timers })
        std::erase_if(*queue, [&](const Entry& entry) { return entry.message.hwnd == window; });
}
