/*
 * Keeps waiting messages in two queues, one for timers and one for the rest, and lets a caller
 * look first and take later. A search runs from the front and hands out a copy, leaving the queue
 * as it was. Removal goes by the copy's number, which both queues draw from one counter, so the
 * two steps may lie apart.
 */
#include "standins/windows/message_queue.h"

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
    // Only the last entry is looked at: a move that follows a click stays separate, which keeps
    // moves and clicks in order.
    const bool isAnotherMove = message.message == WM_MOUSEMOVE && !entries_.empty() && entries_.back().isInput
        && entries_.back().message.message == WM_MOUSEMOVE;
    // The new move gets a fresh number, so a copy of the replaced one no longer removes anything.
    if (isAnotherMove)
        entries_.pop_back();
    entries_.push_back({ message, true, ++lastNumber_ });
}

void MessageQueue::postTimer(const MSG& message)
{
    const bool waits = std::ranges::any_of(timers_, [&](const Entry& other) {
        return other.message.hwnd == message.hwnd && other.message.wParam == message.wParam;
    });
    if (!waits)
        timers_.push_back({ message, false, ++lastNumber_ });
}

std::optional<MessageQueue::Entry> MessageQueue::find(const Filter& isWanted) const
{
    return findIn(entries_, isWanted);
}

std::optional<MessageQueue::Entry> MessageQueue::findTimer(const Filter& isWanted) const
{
    return findIn(timers_, isWanted);
}

bool MessageQueue::remove(const Entry& entry)
{
    const auto isSame = [&](const Entry& other) { return other.number == entry.number; };
    return std::erase_if(entries_, isSame) + std::erase_if(timers_, isSame) > 0;
}

bool MessageQueue::hasInput() const
{
    return std::ranges::any_of(entries_, &Entry::isInput);
}

void MessageQueue::forgetWindow(HWND window)
{
    for (std::deque<Entry>* queue : { &entries_, &timers_ })
        std::erase_if(*queue, [&](const Entry& entry) { return entry.message.hwnd == window; });
}
