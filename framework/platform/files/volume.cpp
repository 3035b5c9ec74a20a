/*
 * Finds the root of a volume from a path, a drive's number or a folder of the system, and asks
 * Windows about that root. The root is fixed at construction, while each answer is fetched anew.
 * The yes-or-no questions and the sizes go through getDriveType, getRootAttributes and
 * getDiskFreeSpace, which are virtual, so overriding one of these also changes the answers built
 * on it.
 */
#include "framework/platform/files/volume.h"

#include "framework/core/errors/exception.h"
#include "framework/platform/files/directory.h"
#include "framework/platform/files/path.h"
#include "framework/platform/files/special_folders.h"
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/volumes.h"
#include <bit>

namespace Zalmo {

namespace {

constexpr uint64_t kFloppyCapacity = 1474560;

// Keeps the system from showing a message about an empty drive.
class QuietErrors
{
public:
    // The mode belongs to the whole process, so the old one is kept and put back as soon as the
    // query's scope ends.
    QuietErrors()
        : m_before(SetErrorMode(SEM_FAILCRITICALERRORS))
    {
    }
    QuietErrors(const QuietErrors&) = delete;
    ~QuietErrors() { SetErrorMode(m_before); }

private:
    UINT m_before;
};

std::u16string rootOf(std::u16string_view path)
{
    std::u16string root(splitPath(path).root);
    // Windows expects the root with its backslash in calls such as GetVolumeInformationW.
    appendPathSeparator(root);
    return root;
}

std::u16string rootOfDrive(uint32_t index)
{
    DWORD drives = GetLogicalDrives();
    // Each round clears the lowest set bit and so skips one drive. With A, C and D the mask is
    // 1101 in binary; index 1 clears A, and the lowest bit left is number 2, which gives "C:\". An
    // index too high ends with no bits.
    for (; drives && index > 0; --index)
        drives &= drives - 1;
    if (!drives)
        throw CSystemError(ERROR_INVALID_DRIVE);
    return { static_cast<char16_t>(u'A' + std::countr_zero(drives)), u':', u'\\' };
}

std::u16string rootOf(VolumeKind kind, uint32_t index)
{
    if (kind == VolumeKind::Drive)
        return rootOfDrive(index);
    return rootOf(kind == VolumeKind::System ? getSystemDirectoryPath() : getCurrentDirectoryPath());
}

uint64_t bytesIn(uint32_t clusters, const CDiskSpace& space)
{
    // Widening the first factor makes the whole product 64 bits: 2000000 clusters of 8 sectors of
    // 512 bytes are 8192000000 bytes, too many for 32.
    return uint64_t { clusters } * space.sectorsPerCluster * space.bytesPerSector;
}

}

CVolume::CVolume(const CVolEntry& entry)
    : m_root(rootOf(entry.widePath()))
{
}

CVolume::CVolume(VolumeKind kind, uint32_t index)
    : m_root(rootOf(kind, index))
{
}

bool CVolume::exists() const
{
    // A drive without a disk still has a type, so the root's attributes must be readable too.
    return getDriveType() != DRIVE_NO_ROOT_DIR && getRootAttributes() != INVALID_FILE_ATTRIBUTES;
}

bool CVolume::isFixed() const
{
    return getDriveType() == DRIVE_FIXED;
}

bool CVolume::isRemovable() const
{
    return getDriveType() == DRIVE_REMOVABLE || isCDROM();
}

bool CVolume::isFloppy() const
{
    // An unreadable drive has capacity 0, which would pass the size test, so exists() is asked
    // first.
    return getDriveType() == DRIVE_REMOVABLE && exists() && getCapacity() <= kFloppyCapacity;
}

bool CVolume::isCDROM() const
{
    return getDriveType() == DRIVE_CDROM;
}

bool CVolume::isRemote() const
{
    return getDriveType() == DRIVE_REMOTE;
}

uint64_t CVolume::getCapacity() const
{
    const CDiskSpace space = getDiskFreeSpace();
    return bytesIn(space.totalClusters, space);
}

uint64_t CVolume::getFreeSpace() const
{
    const CDiskSpace space = getDiskFreeSpace();
    return bytesIn(space.freeClusters, space);
}

CStr CVolume::getLabel() const
{
    const QuietErrors quiet;
    char16_t label[MAX_PATH] = {};
    const BOOL isKnown =
        GetVolumeInformationW(m_root.c_str(), label, std::size(label), nullptr, nullptr, nullptr, nullptr, 0);
    return isKnown ? CStr(label) : CStr();
}

CDirectory CVolume::getRootDirectory() const
{
    return CDirectory(CVolEntry::atPath(m_root));
}

uint32_t CVolume::getRootAttributes() const
{
    const QuietErrors quiet;
    return GetFileAttributesW(m_root.c_str());
}

uint32_t CVolume::getDriveType() const
{
    return GetDriveTypeW(m_root.c_str());
}

CDiskSpace CVolume::getDiskFreeSpace() const
{
    const QuietErrors quiet;
    CDiskSpace space;
    const BOOL isKnown = GetDiskFreeSpaceW(m_root.c_str(), &space.sectorsPerCluster, &space.bytesPerSector,
        &space.freeClusters, &space.totalClusters);
    // On failure a fresh zeroed record is returned, whatever the call may have written into the
    // other.
    return isKnown ? space : CDiskSpace();
}

// One bit stands for each drive; an index for VolumeKind::Drive has to be less than this count.
uint32_t countLogicalDrives()
{
    return static_cast<uint32_t>(std::popcount(GetLogicalDrives()));
}

}
