#pragma once

#include <cstdint>
#include <optional>
#include <utility>

// Counts the editor's events, those of the user and of other plug-ins too, so that what was read from the
// editor can be kept until it may have changed.
class EventCount
{
public:
    static EventCount& get();

    // An event of the plug-in is about to be played. Handlers of the editor may read values before it ends.
    void addBeginning() { ++m_changes; }
    void addEnd()
    {
        ++m_changes;
        ++m_ended;
    }

    // Different after each moment at which something may have changed.
    uint32_t getChanges() const { return m_changes; }
    uint32_t getEnded() const { return m_ended; }

private:
    uint32_t m_changes = 0;
    uint32_t m_ended = 0;
};

// A value that was read from the editor. It is gone after the next event.
template <class Value> class UntilNextEvent
{
public:
    Value* get() { return m_value && m_changes == EventCount::get().getChanges() ? &*m_value : nullptr; }
    Value& keep(Value value)
    {
        m_changes = EventCount::get().getChanges();
        return m_value.emplace(std::move(value));
    }
    void reset() { m_value.reset(); }
    // For an event that leaves the value as it is: called after it, with what getChanges has said before it.
    // In vain when anything else has happened meanwhile.
    void keepThroughEvent(uint32_t changesBefore)
    {
        constexpr uint32_t kBeginningAndEnd = 2;
        if (m_changes == changesBefore && EventCount::get().getChanges() == changesBefore + kBeginningAndEnd)
            m_changes += kBeginningAndEnd;
    }

private:
    std::optional<Value> m_value;
    uint32_t m_changes = 0;
};
