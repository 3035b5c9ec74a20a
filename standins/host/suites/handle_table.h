#pragma once

#include "standins/host/model/host_error.h"
#include <cstdint>
#include <deque>
#include <memory>
#include <new>
#include <optional>
#include <vector>

namespace host {

// Gives out handles for the values of one kind and knows them again: a null, stale or foreign handle is
// refused, never followed. A handle is a number of 31 bits, because scripts carry handles as integers.
template <class T, class Handle, uint32_t Kind> class HandleTable
{
public:
    Handle add(T value)
    {
        const uint32_t index = takeSlot();
        Slot& slot = slotAt(index);
        slot.value.emplace(std::move(value));
        ++m_count;
        return reinterpret_cast<Handle>(
            std::uintptr_t { slot.generation << (kKindBits + kIndexBits) | index << kKindBits | Kind });
    }

    T& at(Handle handle) { return *slotOf(handle).value; }

    // Frees the handle.
    T take(Handle handle)
    {
        Slot& slot = slotOf(handle);
        T value = std::move(*slot.value);
        slot.value.reset();
        slot.generation = (slot.generation + 1) & kLastGeneration;
        --m_count;
        try {
            m_free.push_back(indexOf(handle));
        } catch (const std::bad_alloc&) {
            // The slot rests for good. Freeing never fails.
        }
        return value;
    }

    std::size_t count() const { return m_count; }

private:
    static constexpr uint32_t kKindBits = 3, kIndexBits = 20, kLastGeneration = 0xFF;
    // A slot is not reused before so many others were, which keeps stale handles from meeting a new value.
    static constexpr std::size_t kResting = 256;

    static constexpr uint32_t kBlockSize = 256;

    struct Slot
    {
        uint32_t generation = 0;
        std::optional<T> value;
    };

    static uint32_t indexOf(Handle handle)
    {
        return reinterpret_cast<std::uintptr_t>(handle) >> kKindBits & ((1u << kIndexBits) - 1);
    }

    Slot& slotAt(uint32_t index) { return m_blocks[index / kBlockSize][index % kBlockSize]; }

    uint32_t takeSlot()
    {
        const bool isFull = m_slotCount == 1u << kIndexBits;
        if (m_free.size() > kResting || (isFull && !m_free.empty())) {
            const uint32_t index = m_free.front();
            m_free.pop_front();
            return index;
        }
        if (isFull)
            throw Refusal { kMemoryFull };
        if (m_slotCount % kBlockSize == 0)
            m_blocks.push_back(std::make_unique<Slot[]>(kBlockSize));
        return m_slotCount++;
    }

    Slot& slotOf(Handle handle)
    {
        const auto number = reinterpret_cast<std::uintptr_t>(handle);
        if (!number)
            throw Refusal { kNullHandle };
        const uint32_t index = indexOf(handle);
        if ((number & ((1u << kKindBits) - 1)) != Kind || index >= m_slotCount)
            throw Refusal { kFreedHandle };
        Slot& slot = slotAt(index);
        if (!slot.value || slot.generation != number >> (kKindBits + kIndexBits))
            throw Refusal { kFreedHandle };
        return slot;
    }

    // Values stay in their place while others are added.
    std::vector<std::unique_ptr<Slot[]>> m_blocks;
    uint32_t m_slotCount = 0;
    std::deque<uint32_t> m_free;
    std::size_t m_count = 0;
};

}
