/*
 * Gives typed reading and writing on top of four raw byte operations that a derived class
 * supplies. A macro stamps out the functions for single values, and these go through readArray and
 * writeArray as arrays of one unit. Both hand on the unit's size, which the byte order needs. The
 * typed functions that read or write into a variable return the stream, so calls can be chained.
 */
#pragma once

#include <cstddef>
#include <cstdint>

namespace Zalmo {

// Named here without its definition, which is enough because the container is passed by reference
// only.
class CMemoryContainer;

// A sequence of bytes to read and write. Values of more than one byte are little-endian, or big-endian while
// byteSwap is set.
class CStream
{
public:
    // With the default, the U16 value 0x1234 is written as 34 12; set, as 12 34. Writer and reader
    // have to use the same setting.
    bool byteSwap = false;

    // Lets a derived stream be deleted through a CStream pointer.
    virtual ~CStream() = default;
    // Gets a count but no width of a unit, so byte order has to be settled before write and after
    // read, in the typed functions.
    virtual CStream& read(void* buffer, uint64_t count) = 0;
    virtual CStream& write(const void* buffer, uint64_t count) = 0;
    virtual void skipRead(uint64_t count) = 0;
    virtual void skipWrite(uint64_t count) = 0;

    // For each kind of value: readU16(value) and value = readU16Value(), writeU16(value) and
    // writeU16Value(value).
#define ZALMO_STREAM_VALUE(Name, Type, Stored)                                                               \
    CStream& read##Name(Type& value)                                                                         \
    {                                                                                                        \
        value = read##Name##Value();                                                                         \
        return *this;                                                                                        \
    }                                                                                                        \
    Type read##Name##Value()                                                                                 \
    {                                                                                                        \
        Stored stored = 0;                                                                                   \
        readArray(&stored, 1);                                                                               \
        return static_cast<Type>(stored);                                                                    \
    }                                                                                                        \
    CStream& write##Name(const Type& value)                                                                  \
    {                                                                                                        \
        return write##Name##Value(value);                                                                    \
    }                                                                                                        \
    CStream& write##Name##Value(Type value)                                                                  \
    {                                                                                                        \
        const Stored stored = static_cast<Stored>(value);                                                    \
        return writeArray(&stored, 1);                                                                       \
    }

    // The last argument is the type kept in the stream. A bool is stored as 1 in one, two or four
    // bytes, and any stored value but 0 reads as true.
    ZALMO_STREAM_VALUE(U8, uint8_t, uint8_t)
    ZALMO_STREAM_VALUE(I8, int8_t, int8_t)
    ZALMO_STREAM_VALUE(U16, uint16_t, uint16_t)
    ZALMO_STREAM_VALUE(I16, int16_t, int16_t)
    ZALMO_STREAM_VALUE(U32, uint32_t, uint32_t)
    ZALMO_STREAM_VALUE(I32, int32_t, int32_t)
    ZALMO_STREAM_VALUE(U64, uint64_t, uint64_t)
    ZALMO_STREAM_VALUE(I64, int64_t, int64_t)
    ZALMO_STREAM_VALUE(F32, float, float)
    ZALMO_STREAM_VALUE(F64, double, double)
    ZALMO_STREAM_VALUE(Bool8, bool, uint8_t)
    ZALMO_STREAM_VALUE(Bool16, bool, uint16_t)
    ZALMO_STREAM_VALUE(Bool32, bool, uint32_t)
#undef ZALMO_STREAM_VALUE

    // Units of up to 16 bytes, each in the stream's byte order.
    template <class Unit> CStream& readArray(Unit* units, uint64_t count)
    {
        // The count is in units, not bytes: three uint16_t arrive as count 3 and width 2.
        return readUnits(units, count, sizeof(Unit));
    }
    template <class Unit> CStream& writeArray(const Unit* units, uint64_t count)
    {
        return writeUnits(units, count, sizeof(Unit));
    }

    // The count comes first: writeFill(4, 0) asks for four zero bytes. Swapped arguments would
    // still compile.
    void writeFill(uint64_t count, uint8_t byte);
    // The next bytes become the container's whole content, which takes over the byte order.
    void readContainer(CMemoryContainer& container, uint64_t count);
    // Takes no count, whereas readContainer has to be told one.
    void writeContainer(const CMemoryContainer& container);

private:
    CStream& readUnits(void* units, uint64_t count, std::size_t width);
    CStream& writeUnits(const void* units, uint64_t count, std::size_t width);
};

}
