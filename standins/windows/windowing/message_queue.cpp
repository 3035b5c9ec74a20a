#include "standins/windows/windowing/message_queue.h"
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
    const bool isAnotherMove = message.message == WM_MOUSEMOVE && !m_entries.empty()
        && m_entries.back().isInput && m_entries.back().message.message == WM_MOUSEMOVE;
    if (isAnotherMove)
        m_entries.pop_back();
    m_entries.push_back({ message, true, ++m_lastNumber });
}

void MessageQueue::postTimer(const MSG& message)
{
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
    return std::erase_if(m_entries, isSame) + std::erase_if(m_timers, isSame) > 0;
}

bool MessageQueue::hasInput() const
{
    return std::ranges::any_of(m_entries, &Entry::isInput);
}

void MessageQueue::forgetWindow(HWND window)
{
    for (std::deque<Entry>* queue : { &m_entries, &m_timers })
        std::erase_if(*queue, [&](const Entry& entry) { return entry.message.hwnd == window; });
}
