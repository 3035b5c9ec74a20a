#pragma once

#include "standins/engine/memory.h"
#include "toolkit/engine_types.h"
#include <algorithm>

namespace Vantix {

// The values that an element holds, and how each one stands to the widget's.
class PropertyStore
{
public:
    enum Mark : uint8_t {
        // The widget knows better.
        Stale = 1,
        // The widget has not got it yet.
        Pending = 2,
        // The widget alone knows: a write is not compared with what was written before.
        LivesInWidget = 4,
        // The widget before the present one had it: it is no news.
        Restored = 8,
        // Not given by a script: the next layout works it out again.
        WorkedOut = 16,
    };
    struct Entry
    {
        uint32_t id;
        uint8_t marks = 0;
        Variant value = {};
    };

    // A value with all its marks, and the way back to it.
    Entry getEntry(uint32_t id) const
    {
        const Entry* entry = entryOf(id);
        return entry ? *entry : Entry { id };
    }
    void restore(const Entry& entry)
    {
        put(entry.id, entry.value);
        makeEntry(entry.id).marks = entry.marks;
    }

    // Null when none is held.
    const Variant* find(uint32_t id) const
    {
        const Entry* entry = entryOf(id);
        return entry && !entry->value.isUndefined() ? &entry->value : nullptr;
    }
    void put(uint32_t id, Variant value)
    {
        // The old value may be an object whose end comes back here.
        const Variant previous = std::exchange(makeEntry(id).value, std::move(value));
    }

    bool has(uint32_t id, Mark mark) const
    {
        const Entry* entry = entryOf(id);
        return entry && (entry->marks & mark);
    }
    void set(uint32_t id, Mark mark, bool isSet = true)
    {
        if (!isSet && !entryOf(id))
            return;
        uint8_t& marks = makeEntry(id).marks;
        marks = static_cast<uint8_t>(isSet ? marks | mark : marks & ~mark);
    }

    // Leaves none. The end of one may come back here, so they are the caller's.
    std::vector<Variant> takeValues()
    {
        std::vector<Variant> values;
        for (Entry& entry : m_entries)
            values.push_back(std::exchange(entry.value, {}));
        return values;
    }

    void visitValues(VxCore::ReferenceVisitor& visitor)
    {
        for (Entry& entry : m_entries)
            visitor.visit(entry.value);
    }

    std::vector<uint32_t> getIDs() const
    {
        std::vector<uint32_t> ids;
        for (const Entry& entry : m_entries)
            if (!entry.value.isUndefined())
                ids.push_back(entry.id);
        return ids;
    }

private:
    const Entry* entryOf(uint32_t id) const
    {
        auto found =
            std::find_if(m_entries.begin(), m_entries.end(), [id](auto& each) { return each.id == id; });
        return found == m_entries.end() ? nullptr : &*found;
    }
    Entry& makeEntry(uint32_t id)
    {
        const Entry* entry = entryOf(id);
        return entry ? const_cast<Entry&>(*entry) : m_entries.emplace_back(Entry { id });
    }

    // An element has some twenty of them: going through them is faster than a table.
    std::vector<Entry> m_entries;
};

}
