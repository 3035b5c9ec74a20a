#pragma once

#include "framework/core/text/string.h"
#include <cstdint>
#include <string>

namespace Zalmo {

class CDirectory;
class CVolEntry;

enum class VolumeKind : int32_t {
    // That of the current folder.
    Current = 0,
    // The present drives in the order of their letters.
    Drive = 1,
    // That of the system.
    System = 2,
};

struct CDiskSpace
{
    uint32_t sectorsPerCluster = 0;
    uint32_t bytesPerSector = 0;
    uint32_t freeClusters = 0;
    uint32_t totalClusters = 0;
};

// A disk volume, known by its root. A drive that cannot be read answers false, 0 or an empty text, and the
// user is not asked to insert a disk.
class CVolume
{
public:
    CVolume() = default;
    // The volume on which the entry lies, or would lie.
    explicit CVolume(const CVolEntry& entry);
    // The index counts drives; behind the last one ERROR_INVALID_DRIVE is thrown.
    explicit CVolume(VolumeKind kind, uint32_t index = 0);
    virtual ~CVolume() = default;

    virtual bool exists() const;
    virtual bool isFixed() const;
    virtual bool isRemovable() const;
    // A diskette of 1.44 MB or less.
    virtual bool isFloppy() const;
    virtual bool isCDROM() const;
    virtual bool isRemote() const;
    virtual bool isOpticalDrive() const { return isCDROM(); }
    virtual bool isSpecialVolume() const { return false; }
    // In bytes.
    virtual uint64_t getCapacity() const;
    virtual uint64_t getFreeSpace() const;
    virtual CStr getLabel() const;
    virtual CDirectory getRootDirectory() const;
    virtual uint32_t getRootAttributes() const;
    virtual uint32_t getDriveType() const;
    virtual CDiskSpace getDiskFreeSpace() const;

    friend bool operator==(const CVolume& left, const CVolume& right) { return left.m_root == right.m_root; }

private:
    std::u16string m_root;
};

uint32_t countLogicalDrives();

}
