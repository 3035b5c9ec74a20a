#pragma once

#include "standins/windows/types.h"
#include <cstdint>

namespace Zalmo {

class CFile;

enum class OpenMode : int32_t {
    // Other programs may write the file meanwhile.
    Read = 0,
    ReadWrite = 1,
    ReadOnlyForAll = 2,
};

// An open file. Reading and writing share one position and move all the bytes asked for. What fails throws
// the system's error and leaves the file open.
class CFilePort
{
public:
    CFilePort() = default;
    CFilePort(const CFile& file, OpenMode mode);
    CFilePort(const CFilePort&) = delete;
    CFilePort& operator=(const CFilePort&) = delete;
    virtual ~CFilePort();

    virtual bool isOpen() const { return m_handle; }
    // The file must exist.
    virtual void open(const CFile& file, OpenMode mode);
    virtual void close();

    virtual uint64_t getSize() const;
    // New bytes are 0. The position is then the end.
    virtual void setSize(uint64_t size);
    virtual uint64_t getPosition() const;
    virtual void setPosition(uint64_t position);
    virtual void movePosition(int64_t distance);

    virtual void write(const void* buffer, uint64_t count);
    void writeAt(const void* buffer, uint64_t count, uint64_t position);
    void writeAtRelative(const void* buffer, uint64_t count, int64_t distance);
    // Throws ERROR_HANDLE_EOF when fewer bytes are left.
    virtual void read(void* buffer, uint64_t count);
    void readAt(void* buffer, uint64_t count, uint64_t position);
    void readAtRelative(void* buffer, uint64_t count, int64_t distance);
    virtual void flush();

private:
    uint64_t seek(int64_t distance, DWORD origin) const;

    // Null while closed.
    HANDLE m_handle = nullptr;
};

}
