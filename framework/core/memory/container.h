#pragma once

#include "framework/core/memory/stream.h"

namespace Zalmo {

// What every container throws when more is read than it holds.
[[noreturn]] void throwEndOfData();

// A stream with a size and a position, which never lies behind the end. Reading past the end throws and moves
// nothing; writing there makes the container longer. A subclass only stores bytes: size and position change
// here, after its hook has returned.
class CContainer : public CStream
{
public:
    uint64_t getSize() const { return m_size; }
    uint64_t getPosition() const { return m_position; }

    CStream& read(void* buffer, uint64_t count) override;
    CStream& write(const void* buffer, uint64_t count) override;
    void skipRead(uint64_t count) override;
    void skipWrite(uint64_t count) override;
    virtual void readAt(void* buffer, uint64_t count, uint64_t position);
    virtual void writeAt(const void* buffer, uint64_t count, uint64_t position);
    virtual void flush() { }

    void setSize(uint64_t size);
    void setReadPosition(uint64_t position);
    void setWritePosition(uint64_t position);

    // On to the next multiple.
    void alignRead(uint64_t alignment);
    void alignWrite(uint64_t alignment);
    void alignFill(uint64_t alignment, uint8_t byte);

    // The source's bytes from its position on, which should be its start, become the whole content.
    void copyFrom(CContainer& source);

protected:
    // For content that is there already, or that changed behind the container's back.
    void resetSize(uint64_t size);

    virtual void setSizeImpl(uint64_t size) = 0;
    virtual void setPositionImpl(uint64_t position) = 0;
    // At the position.
    virtual void readImpl(void* buffer, uint64_t count) = 0;
    virtual void writeImpl(const void* buffer, uint64_t count) = 0;

private:
    void moveTo(uint64_t position);
    uint64_t distanceToMultiple(uint64_t alignment) const;

    uint64_t m_size = 0;
    uint64_t m_position = 0;
};

}
