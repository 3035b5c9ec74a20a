/*
 * Presents two drives, C and Z, to programs that ask about volumes. findDrive checks a root
 * against the table and sets the last error, so its callers only pass the failure on. Letters,
 * types and labels come from the table, while sizes come from statvfs on the host path behind the
 * root.
 */
#include "standins/windows/volumes.h"

#include "standins/windows/errors.h"
#include "standins/windows/kernel/drives.h"
#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/kernel/out_text.h"
#include <algorithm>
#include <atomic>
#include <limits>
#include <sys/statvfs.h>

namespace {

struct Drive
{
    char16_t letter;
    UINT type;
    std::u16string_view label;
};

constexpr Drive kDrives[] = {
    { u'C', DRIVE_FIXED, u"System" },
    { u'Z', DRIVE_REMOTE, u"Computer" },
};

// Null, with the last error set, unless the path is the root of a drive.
const Drive* findDrive(const WCHAR* root)
{
    const std::u16string_view path = root ? root : u"";
    // Only a bare root like "C:\" passes; "C:" and "C:\a" do not.
    const auto* drive = path.size() == 3 && path.ends_with(u":\\")
        ? std::ranges::find(kDrives, toUpper(path[0]), &Drive::letter)
        : std::end(kDrives);
    if (drive != std::end(kDrives))
        return drive;
    SetLastError(ERROR_PATH_NOT_FOUND);
    return nullptr;
}

}

DWORD GetLogicalDrives()
{
    DWORD drives = 0;
    // Bit 0 stands for A, so C sets bit 2 and Z bit 25. The letters in the table must be upper
    // case for this.
    for (const Drive& drive : kDrives)
        drives |= 1u << (drive.letter - u'A');
    return drives;
}

UINT GetDriveTypeW(const WCHAR* root)
{
    const Drive* drive = findDrive(root);
    return drive ? drive->type : DRIVE_NO_ROOT_DIR;
}

BOOL GetDiskFreeSpaceW(const WCHAR* root, DWORD* sectorsPerCluster, DWORD* bytesPerSector,
    DWORD* freeClusters, DWORD* totalClusters)
{
    struct statvfs facts;
    // Comes before hostPathOf, so that only roots in the table are looked up on the host.
    if (!findDrive(root))
        return FALSE;
    if (statvfs(hostPathOf(root).c_str(), &facts) != 0)
        return failWithSystemError();

    constexpr uint64_t kSector = 512;
    constexpr uint64_t kMostClusters = std::numeric_limits<DWORD>::max();
    // A disk of 2^45 bytes in units of 4096 would have 2^33 clusters, too many for a DWORD.
    // Doubling stops at 16384 bytes, which gives 2^31 clusters of 32 sectors.
    uint64_t cluster = std::max<uint64_t>(facts.f_frsize, kSector);
    const uint64_t size = facts.f_blocks * facts.f_frsize;
    // A large disk has larger clusters, so that their number fits.
    while (size / cluster > kMostClusters)
        cluster *= 2;
    *sectorsPerCluster = static_cast<DWORD>(cluster / kSector);
    *bytesPerSector = kSector;
    *freeClusters = static_cast<DWORD>(facts.f_bavail * facts.f_frsize / cluster);
    *totalClusters = static_cast<DWORD>(size / cluster);
    return TRUE;
}

// The places without a name are not written, so a caller finds in them what it put there.
BOOL GetVolumeInformationW(
    const WCHAR* root, WCHAR* label, DWORD labelSize, DWORD*, DWORD*, DWORD*, WCHAR*, DWORD)
{
    const Drive* drive = findDrive(root);
    if (!drive)
        return FALSE;
    if (writeText(drive->label, label, labelSize) == drive->label.size())
        return TRUE;
    SetLastError(ERROR_INSUFFICIENT_BUFFER);
    return FALSE;
}

UINT SetErrorMode(UINT mode)
{
    static std::atomic<UINT> current = 0;
    // Stores the new mode and returns the one before in a single step, so threads cannot get
    // between the two.
    return current.exchange(mode);
}
