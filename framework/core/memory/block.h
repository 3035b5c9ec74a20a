#pragma once

#include "framework/core/memory/memory.h"
#include <cstddef>
#include <cstdint>

namespace Zalmo {

// Bytes that grow. Storage is taken in steps of the granularity; a block of size 0 has none. Offsets and
// counts behind the end mean the end. The subclasses say where the bytes live.
class CBlock
{
public:
    enum class Contents : uint8_t { Drop, Keep };

    virtual ~CBlock() = default;

    std::size_t size() const { return m_size; }
    std::size_t granularity() const { return m_granularity; }
    bool isEmpty() const { return m_size == 0; }
    uint8_t* data() { return m_data; }
    const uint8_t* data() const { return m_data; }
    // The bytes as an array of T.
    template <class T> T* as() { return reinterpret_cast<T*>(m_data); }
    template <class T> const T* as() const { return reinterpret_cast<const T*>(m_data); }

    // New bytes have no defined value.
    void setSize(std::size_t size, Contents contents = Contents::Keep);
    // With Keep, only the new bytes are set.
    void setSizeFill(std::size_t size, uint8_t byte, Contents contents = Contents::Drop);
    void clear() { setSize(0); }
    void truncateBy(std::size_t count);

    // The copy keeps this block's granularity.
    CBlock& operator=(const CBlock& other);
    void setData(const void* source, std::size_t offset, std::size_t length);
    void copyFrom(const CBlock& source, std::size_t offset, std::size_t length);
    void fill(std::size_t offset, std::size_t count, uint8_t byte);

    void insertGap(std::size_t offset, std::size_t count);
    void insertFill(std::size_t offset, std::size_t count, uint8_t byte);
    void insertBytes(std::size_t offset, const CBlock& source, std::size_t sourceOffset, std::size_t count);
    // A null source leaves the gap as it is.
    void insertRaw(std::size_t offset, const void* source, std::size_t sourceOffset, std::size_t count);
    // The block as an array of units of that width.
    void insertByte(std::size_t index, uint8_t value);
    void insertWord(std::size_t index, uint16_t value);
    void insertDoubleWord(std::size_t index, uint32_t value);

    void erase(std::size_t offset, std::size_t count);
    // Moves bytes over the target's from an offset on, into the whole of the target, or to memory (may be
    // null).
    void cutInto(std::size_t offset, std::size_t count, CBlock& target, std::size_t targetOffset);
    void cutInto(std::size_t offset, std::size_t count, CBlock& target);
    void cutInto(std::size_t offset, std::size_t count, void* target, std::size_t targetOffset);

    // The block as an array of pointers. Behind the end there is null, and nothing is stored.
    std::size_t pointerCount() const { return m_size / sizeof(void*); }
    void* getPointer(std::size_t index) const;
    void* setPointer(std::size_t index, void* pointer);

    friend bool operator==(const CBlock& left, const CBlock& right);

protected:
    explicit CBlock(std::size_t granularity)
        : m_granularity(granularity ? granularity : 1)
    {
    }
    CBlock(const CBlock&) = delete;

    // Sets m_data to storage of the new capacity, or throws and changes nothing.
    virtual void reallocate(std::size_t newCapacity, std::size_t oldCapacity, Contents contents) = 0;
    // Frees the storage and sets m_data to null.
    virtual void release(std::size_t capacity) = 0;

    uint8_t* m_data = nullptr;

private:
    std::size_t roundUp(std::size_t size) const;

    std::size_t m_size = 0;
    std::size_t m_granularity;
};

// Storage on the C heap and on the process heap.
struct CHeapStorage
{
    static void* reallocate(void* memory, std::size_t size) { return reallocMemory(memory, size); }
    static void release(void* memory, std::size_t size) { freeMemory(memory, size); }
};
struct ProcessHeapStorage
{
    static void* reallocate(void* memory, std::size_t size) { return reallocProcessHeap(memory, size); }
    static void release(void* memory, std::size_t) { freeProcessHeap(memory); }
};

// The constructors that all blocks have.
template <class Storage> class CBlockIn : public CBlock
{
public:
    CBlockIn()
        : CBlock(1)
    {
    }
    explicit CBlockIn(std::size_t size, std::size_t granularity = 1)
        : CBlock(granularity)
    {
        setSize(size);
    }
    CBlockIn(std::size_t size, uint8_t fillByte, std::size_t granularity)
        : CBlock(granularity)
    {
        setSizeFill(size, fillByte);
    }
    CBlockIn(const CBlockIn& other)
        : CBlockIn(static_cast<const CBlock&>(other))
    {
    }
    explicit CBlockIn(const CBlock& other)
        : CBlockIn(other, other.granularity())
    {
    }
    CBlockIn(const CBlock& other, std::size_t granularity)
        : CBlockIn(other, 0, other.size(), granularity)
    {
    }
    CBlockIn(const CBlock& other, std::size_t offset, std::size_t length)
        : CBlockIn(other, offset, length, other.granularity())
    {
    }
    CBlockIn(const CBlock& other, std::size_t offset, std::size_t length, std::size_t granularity)
        : CBlock(granularity)
    {
        copyFrom(other, offset, length);
    }
    CBlockIn(const void* source, std::size_t offset, std::size_t length, std::size_t granularity)
        : CBlock(granularity)
    {
        setData(source, offset, length);
    }
    ~CBlockIn() override { Storage::release(m_data, size()); }

    using CBlock::operator=;
    CBlockIn& operator=(const CBlockIn& other)
    {
        CBlock::operator=(other);
        return *this;
    }

protected:
    void reallocate(std::size_t newCapacity, std::size_t, Contents) override
    {
        m_data = static_cast<uint8_t*>(Storage::reallocate(m_data, newCapacity));
    }
    void release(std::size_t capacity) override
    {
        Storage::release(m_data, capacity);
        m_data = nullptr;
    }
};

// The framework's array of pointers.
class CObjectBlock : public CBlockIn<CHeapStorage>
{
public:
    using CBlockIn::CBlockIn;
    using CBlockIn::operator=;
};

class CMemoryBlock : public CBlockIn<CHeapStorage>
{
public:
    using CBlockIn::CBlockIn;
    using CBlockIn::operator=;
};

class CPointerBlock : public CBlockIn<ProcessHeapStorage>
{
public:
    using CBlockIn::CBlockIn;
    using CBlockIn::operator=;
};

}
