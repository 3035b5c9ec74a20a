/*
 * Reads what the host knows about files and reports it in the Windows structures. Queries by path
 * translate the path first and go through readFileFacts, while GetFileInformationByHandle asks the
 * open descriptor instead. toFileTime serves them all, and the system time as well. A failing
 * system call sets the last error through failWithSystemError.
 */
#include "standins/windows/kernel/file_facts.h"

#include "standins/windows/errors.h"
#include "standins/windows/kernel/drives.h"
#include "standins/windows/kernel/open_file.h"
#include "standins/windows/kernel/utf8.h"
#include <ctime>
#include <fcntl.h>
#include <sys/stat.h>

namespace {

// A template because statx and stat have different time types with the same member names.
template <class Time> FILETIME toFileTime(const Time& time)
{
    constexpr int64_t kSecondsFrom1601To1970 = 11644473600;
    // Counts steps of 100 nanoseconds from 1601: the start of 1970 gives 116444736000000000, and a
    // further 250 nanoseconds add 2.
    const int64_t steps = (time.tv_sec + kSecondsFrom1601To1970) * 10000000 + time.tv_nsec / 100;
    return { static_cast<DWORD>(steps), static_cast<DWORD>(steps >> 32) };
}

DWORD attributesOf(const std::string& path, const struct statx& entry, bool isLink)
{
    // The link bit comes on top of the kind of the target. A file is read-only when it has no
    // write bit for owner, group or others, whoever runs the program; folders are not marked so.
    DWORD attributes = isLink ? FILE_ATTRIBUTE_REPARSE_POINT : 0;
    if (S_ISDIR(entry.stx_mode))
        attributes |= FILE_ATTRIBUTE_DIRECTORY;
    else if (!(entry.stx_mode & 0222))
        attributes |= FILE_ATTRIBUTE_READONLY;
    // Without a slash rfind gives npos, and adding 1 makes it 0, the start of the name.
    if (path.compare(path.rfind('/') + 1, 1, ".") == 0)
        attributes |= FILE_ATTRIBUTE_HIDDEN;
    return attributes ? attributes : FILE_ATTRIBUTE_NORMAL;
}

}

bool readFileFacts(const std::string& path, WIN32_FILE_ATTRIBUTE_DATA& facts)
{
    constexpr unsigned kWanted = STATX_BASIC_STATS | STATX_BTIME;
    struct statx entry;
    if (statx(AT_FDCWD, path.c_str(), AT_SYMLINK_NOFOLLOW, kWanted, &entry) != 0)
        return failWithSystemError();
    const bool isLink = S_ISLNK(entry.stx_mode);
    // A link that leads nowhere is still an entry of its folder, with the facts of its own.
    if (struct statx target; isLink && statx(AT_FDCWD, path.c_str(), 0, kWanted, &target) == 0)
        entry = target;

    // Not every file system keeps a creation time. The mask tells, and the last write time fills
    // in.
    const bool hasBirth = entry.stx_mask & STATX_BTIME;
    facts = { .dwFileAttributes = attributesOf(path, entry, isLink),
        .ftCreationTime = toFileTime(hasBirth ? entry.stx_btime : entry.stx_mtime),
        .ftLastAccessTime = toFileTime(entry.stx_atime),
        .ftLastWriteTime = toFileTime(entry.stx_mtime),
        .nFileSizeHigh = static_cast<DWORD>(entry.stx_size >> 32),
        .nFileSizeLow = static_cast<DWORD>(entry.stx_size) };
    return true;
}

BOOL GetFileAttributesExW(const WCHAR* path, GET_FILEEX_INFO_LEVELS, void* information)
{
    const std::string hostPath = hostPathOf(path);
    return !hostPath.empty()
        && readFileFacts(hostPath, *static_cast<WIN32_FILE_ATTRIBUTE_DATA*>(information));
}

DWORD GetFileAttributesW(const WCHAR* path)
{
    WIN32_FILE_ATTRIBUTE_DATA facts;
    return GetFileAttributesExW(path, GetFileExInfoStandard, &facts) ? facts.dwFileAttributes
                                                                     : INVALID_FILE_ATTRIBUTES;
}

BOOL GetFileInformationByHandle(HANDLE handle, BY_HANDLE_FILE_INFORMATION* information)
{
    const auto file = objectOf<OpenFile>(handle);
    struct stat entry;
    if (!file)
        return FALSE;
    // stat has no creation time, so the last write time stands for it below. Device and inode
    // numbers fill the volume and index fields, so two handles to one file give the same values.
    if (fstat(file->descriptor(), &entry) != 0)
        return failWithSystemError();
    *information = { .dwFileAttributes =
                         S_ISDIR(entry.st_mode) ? FILE_ATTRIBUTE_DIRECTORY : FILE_ATTRIBUTE_NORMAL,
        .ftCreationTime = toFileTime(entry.st_mtim),
        .ftLastAccessTime = toFileTime(entry.st_atim),
        .ftLastWriteTime = toFileTime(entry.st_mtim),
        .dwVolumeSerialNumber = static_cast<DWORD>(entry.st_dev),
        .nFileSizeHigh = static_cast<DWORD>(entry.st_size >> 32),
        .nFileSizeLow = static_cast<DWORD>(entry.st_size),
        .nNumberOfLinks = static_cast<DWORD>(entry.st_nlink),
        .nFileIndexHigh = static_cast<DWORD>(entry.st_ino >> 32),
        .nFileIndexLow = static_cast<DWORD>(entry.st_ino) };
    return TRUE;
}

void GetSystemTimeAsFileTime(FILETIME* time)
{
    timespec now;
    // Read from the system directly, so a frozen clock does not stop it.
    clock_gettime(CLOCK_REALTIME, &now);
    *time = toFileTime(now);
}
