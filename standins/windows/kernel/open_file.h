#pragma once

#include "standins/windows/kernel/kernel_object.h"
#include <string>
#include <sys/types.h>

// One open file with what its opener allows other openers to do with it meanwhile.
class OpenFile : public KernelObject
{
public:
    // Null with the last error set. The file is emptied or made as the disposition says; whether it was there
    // before is told as the system does, by ERROR_ALREADY_EXISTS.
    static std::shared_ptr<OpenFile> open(
        const std::string& path, DWORD access, DWORD share, DWORD disposition, DWORD attributes);
    ~OpenFile() override;

    int descriptor() const { return m_descriptor; }

    BOOL read(void* buffer, DWORD size, DWORD& sizeRead) override;
    BOOL write(const void* buffer, DWORD size, DWORD& sizeWritten) override;

    // Whether this process has the file open without sharing it for deletion.
    static bool isHeld(const std::string& path);

private:
    OpenFile(int descriptor, DWORD access, DWORD share);
    bool allows(DWORD access) const;
    bool isSameFile(dev_t device, ino_t node) const { return device == m_device && node == m_node; }

    int m_descriptor;
    DWORD m_access;
    DWORD m_share;
    dev_t m_device = 0;
    ino_t m_node = 0;
    bool m_isPipe = false;
};
