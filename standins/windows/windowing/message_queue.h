#pragma once

#include "standins/windows/messages.h"
#include <deque>
#include <functional>
#include <optional>
#include <vector>

// Messages and input in the order in which they came; the messages of timers wait until there is no other.
class MessageQueue
{
public:
    struct Entry
    {
        MSG message;
        // From the keyboard or the mouse: the window that it is for is found when it is taken.
        bool isInput;
        uint64_t number;
        // The press that was taken before it though it came later, by a look at another window.
        uint64_t passedBy = 0;
    };

    using Filter = std::function<bool(const Entry&)>;

    void post(const MSG& message) { m_entries.push_back({ message, false, ++m_lastNumber }); }
    // Moves of the mouse are one message until that is taken.
    void postInput(const MSG& message);
    // For what a message has led to: it comes before all that waits.
    void postNext(const MSG& message) { m_entries.push_front({ message, false, ++m_lastNumber }); }
    // Input that was taken by a loop that leaves it to the next one, too.
    void putBack(MSG input)
    {
        input.hwnd = nullptr;
        m_entries.push_front({ input, true, ++m_lastNumber });
    }
    void postTimer(const MSG& message);

    std::optional<Entry> find(const Filter& isWanted) const;
    std::optional<Entry> findTimer(const Filter& isWanted) const;
    // Answers whether it was still there.
    bool remove(const Entry& entry);
    // Whether it is older than the press whose window has the mouse now, and no business of that window.
    bool waitsForCapture(const Entry& entry) const;
    bool hasInput() const;
    void forgetWindow(HWND window);

private:
    std::deque<Entry> m_entries;
    std::deque<Entry> m_timers;
    uint64_t m_lastNumber = 0;
    // Until its release is taken, too.
    uint64_t m_heldPress = 0;
};
