#pragma once

#include "standins/windows/types.h"

// How the bits of a brush, of a source and of what is there already go together: a table with one answer for
// each of the eight combinations, which is what the number of an operation is.
class RasterOperation
{
public:
    // One of BitBlt's.
    explicit constexpr RasterOperation(DWORD operation)
        : m_table(static_cast<uint8_t>(operation >> 16))
    {
    }

    // SetROP2 numbers the four combinations without a source, from 1.
    static constexpr RasterOperation ofMixMode(INT mode)
    {
        const DWORD table = static_cast<DWORD>(mode - 1);
        return RasterOperation(((table & 3) * 5 | (table >> 2) * 5 << 4) << 16);
    }

    constexpr bool needsSource() const { return (m_table >> 2 & 0x33) != (m_table & 0x33); }
    constexpr bool needsTarget() const { return (m_table >> 1 & 0x55) != (m_table & 0x55); }

    constexpr uint32_t operator()(uint32_t brush, uint32_t source, uint32_t target) const
    {
        uint32_t result = 0;
        for (int combination = 0; combination < 8; ++combination) {
            if (!(m_table >> combination & 1))
                continue;
            result |= (combination & 4 ? brush : ~brush) & (combination & 2 ? source : ~source)
                & (combination & 1 ? target : ~target);
        }
        return result;
    }

private:
    uint8_t m_table;
};
