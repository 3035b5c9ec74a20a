#pragma once

#include <bit>
#include <cstdint>
#include <vector>

namespace Plexa {

// Finds the place of a member in its table by the member's id, without going through the table.
class IdIndex
{
public:
    static constexpr std::size_t kNone = 0xFFFF;

    explicit IdIndex(std::size_t count = 0)
        // At most half of the slots are taken.
        : m_slots(std::bit_ceil(2 * count + 2))
        , m_shift(32 - std::countr_zero(m_slots.size()))
    {
    }

    // The first place counts. Adding must not go beyond the count that was given.
    void add(uint32_t id, std::size_t place)
    {
        Slot& slot = m_slots[find(id)];
        if (slot.place == kNone)
            slot = { id, static_cast<uint16_t>(place) };
    }

    std::size_t operator[](uint32_t id) const { return m_slots[find(id)].place; }

private:
    struct Slot
    {
        uint32_t id = 0;
        uint16_t place = kNone;
    };

    std::size_t find(uint32_t id) const
    {
        std::size_t position = id * 0x9E3779B1U >> m_shift;
        while (m_slots[position].place != kNone && m_slots[position].id != id)
            position = (position + 1) & (m_slots.size() - 1);
        return position;
    }

    std::vector<Slot> m_slots;
    uint32_t m_shift;
};

}
