#pragma once

#include "framework/core/memory/memory.h"
#include <atomic>
#include <cstdint>

namespace Zalmo {

// The body that equal strings share: whole UTF-8 sequences without a terminator. It is never empty. Short
// text lies in the body itself, so that it costs one allocation.
class CStrData
{
public:
    explicit CStrData(uint32_t byteLength);
    // A copy with one owner.
    CStrData(const CStrData& other);
    ~CStrData();
    CStrData& operator=(const CStrData&) = delete;

    static void* operator new(std::size_t size) { return allocMemory(size); }
    static void operator delete(void* memory) { freeMemory(memory); }

    void retain() { m_owners.fetch_add(1, std::memory_order_relaxed); }
    void release()
    {
        if (m_owners.fetch_sub(1, std::memory_order_acq_rel) == 1)
            delete this;
    }
    bool isShared() const { return m_owners.load(std::memory_order_acquire) > 1; }

    char* bytes() { return m_bytes; }
    uint32_t byteLength() const { return m_byteLength; }
    // Keeps the bytes as far as they fit.
    void setByteLength(uint32_t byteLength);

    uint32_t characters = 0;

private:
    static constexpr std::size_t kStep = 16;

    void setCapacity(std::size_t wanted);

    char* m_bytes = m_short;
    uint32_t m_byteLength = 0;
    std::atomic<int32_t> m_owners = 1;
    std::size_t m_capacity = kStep;
    char m_short[kStep];
};

}
