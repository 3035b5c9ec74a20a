#include "framework/core/text/string_data.h"
#include <algorithm>
#include <cstring>
#include <utility>

namespace Zalmo {

CStrData::CStrData(uint32_t byteLength)
{
    setByteLength(byteLength);
}

CStrData::CStrData(const CStrData& other)
    : CStrData(other.m_byteLength)
{
    characters = other.characters;
    std::memcpy(m_bytes, other.m_bytes, m_byteLength);
}

CStrData::~CStrData()
{
    if (m_bytes != m_short)
        freeMemory(m_bytes, m_capacity);
}

void CStrData::setByteLength(uint32_t byteLength)
{
    // A text that grows piece by piece gets room for more.
    if (byteLength > m_capacity)
        setCapacity(
            m_byteLength ? std::max<std::size_t>(byteLength, m_capacity + m_capacity / 2) : byteLength);
    else if (byteLength < m_capacity / 4)
        setCapacity(byteLength);
    m_byteLength = byteLength;
}

void CStrData::setCapacity(std::size_t wanted)
{
    const std::size_t capacity = (wanted + kStep - 1) / kStep * kStep;
    if (capacity == m_capacity)
        return;
    if (m_bytes == m_short) {
        m_bytes = static_cast<char*>(allocMemory(capacity));
        std::memcpy(m_bytes, m_short, m_byteLength);
    } else if (capacity > kStep) {
        m_bytes = static_cast<char*>(reallocMemory(m_bytes, capacity));
    } else {
        std::memcpy(m_short, m_bytes, kStep);
        freeMemory(std::exchange(m_bytes, m_short));
    }
    m_capacity = capacity;
}

}
