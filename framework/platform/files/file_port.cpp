#include "framework/platform/files/file_port.h"

#include "framework/core/errors/exception.h"
#include "framework/platform/files/file.h"
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include <algorithm>

namespace Zalmo {

namespace {

struct OpenRights
{
    DWORD access;
    DWORD share;
};

OpenRights rightsFor(OpenMode mode)
{
    switch (mode) {
    case OpenMode::ReadWrite:
        return { GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ };
    case OpenMode::ReadOnlyForAll:
        return { GENERIC_READ, FILE_SHARE_READ };
    default:
        return { GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE };
    }
}

// The system counts the bytes of one call in 32 bits.
DWORD pieceOf(uint64_t count)
{
    return static_cast<DWORD>(std::min<uint64_t>(count, 1u << 30));
}

// A low half of all ones may be a part of a large number.
uint64_t joined(DWORD high, DWORD low)
{
    if (low == INVALID_FILE_SIZE)
        OSThrowLast();
    return static_cast<uint64_t>(high) << 32 | low;
}

}

CFilePort::CFilePort(const CFile& file, OpenMode mode)
{
    CFilePort::open(file, mode);
}

CFilePort::~CFilePort()
{
    CFilePort::close();
}

void CFilePort::open(const CFile& file, OpenMode mode)
{
    close();
    const OpenRights rights = rightsFor(mode);
    const HANDLE handle = CreateFileW(file.widePath().c_str(), rights.access, rights.share, nullptr,
        OPEN_EXISTING, FILE_ATTRIBUTE_NORMAL, nullptr);
    OSThrowLastFalse(handle != INVALID_HANDLE_VALUE);
    m_handle = handle;
}

void CFilePort::close()
{
    if (m_handle)
        CloseHandle(m_handle);
    m_handle = nullptr;
}

uint64_t CFilePort::getSize() const
{
    DWORD high = 0;
    const DWORD low = GetFileSize(m_handle, &high);
    return joined(high, low);
}

void CFilePort::setSize(uint64_t size)
{
    setPosition(size);
    OSThrowLastFalse(SetEndOfFile(m_handle));
}

uint64_t CFilePort::getPosition() const
{
    return seek(0, FILE_CURRENT);
}

void CFilePort::setPosition(uint64_t position)
{
    seek(static_cast<int64_t>(position), FILE_BEGIN);
}

void CFilePort::movePosition(int64_t distance)
{
    seek(distance, FILE_CURRENT);
}

uint64_t CFilePort::seek(int64_t distance, DWORD origin) const
{
    LONG high = static_cast<LONG>(distance >> 32);
    const DWORD low = SetFilePointer(m_handle, static_cast<LONG>(distance), &high, origin);
    return joined(static_cast<DWORD>(high), low);
}

void CFilePort::write(const void* buffer, uint64_t count)
{
    for (const auto* bytes = static_cast<const uint8_t*>(buffer); count > 0;) {
        DWORD written = 0;
        OSThrowLastFalse(WriteFile(m_handle, bytes, pieceOf(count), &written, nullptr));
        if (written == 0)
            throw CSystemError(ERROR_DISK_FULL);
        bytes += written;
        count -= written;
    }
}

void CFilePort::writeAt(const void* buffer, uint64_t count, uint64_t position)
{
    setPosition(position);
    write(buffer, count);
}

void CFilePort::writeAtRelative(const void* buffer, uint64_t count, int64_t distance)
{
    movePosition(distance);
    write(buffer, count);
}

void CFilePort::read(void* buffer, uint64_t count)
{
    for (auto* bytes = static_cast<uint8_t*>(buffer); count > 0;) {
        DWORD arrived = 0;
        OSThrowLastFalse(ReadFile(m_handle, bytes, pieceOf(count), &arrived, nullptr));
        if (arrived == 0)
            throw CSystemError(ERROR_HANDLE_EOF);
        bytes += arrived;
        count -= arrived;
    }
}

void CFilePort::readAt(void* buffer, uint64_t count, uint64_t position)
{
    setPosition(position);
    read(buffer, count);
}

void CFilePort::readAtRelative(void* buffer, uint64_t count, int64_t distance)
{
    movePosition(distance);
    read(buffer, count);
}

void CFilePort::flush()
{
    OSThrowLastFalse(FlushFileBuffers(m_handle));
}

}
