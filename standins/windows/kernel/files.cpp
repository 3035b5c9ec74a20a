/*
 * Carries out the Win32 file calls with POSIX ones. Names become host paths first, and an empty
 * path ends the call; CreateFileW puts what it opens behind a handle, which later calls turn back
 * into an object with objectOf. Reading and writing take any KernelObject and so serve mailslots
 * too, while size, position and flushing need the descriptor of an OpenFile. failWithSystemError
 * goes by errno, so it has to follow the failed call at once.
 */
#include "standins/windows/files.h"

#include "standins/windows/errors.h"
#include "standins/windows/kernel/drives.h"
#include "standins/windows/kernel/file_facts.h"
#include "standins/windows/kernel/mailslot.h"
#include "standins/windows/kernel/open_file.h"
#include "standins/windows/kernel/out_text.h"
#include "standins/windows/kernel/utf8.h"
#include "standins/windows/whole_files.h"
#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

BOOL fail(DWORD error)
{
    SetLastError(error);
    return FALSE;
}

DWORD lowHalf(int64_t value)
{
    return static_cast<DWORD>(value);
}

DWORD highHalf(int64_t value)
{
    return static_cast<DWORD>(value >> 32);
}

// A file that is found under a name in other letters may get these.
std::string withLastNameOf(const std::string& path, std::u16string_view windowsPath)
{
    const std::size_t end = windowsPath.find_last_not_of(u"\\/") + 1;
    const std::size_t begin = windowsPath.substr(0, end).find_last_of(u"\\/:") + 1;
    return fs::path(path).replace_filename(narrowName(windowsPath.substr(begin, end - begin)));
}

BOOL moveToAnotherDrive(const std::string& from, const std::string& to)
{
    std::error_code error;
    if (!fs::is_regular_file(from, error))
        return fail(ERROR_NOT_SAME_DEVICE);
    if (fs::exists(fs::symlink_status(to, error)))
        return fail(ERROR_ALREADY_EXISTS);
    // The source is removed only after the copy has succeeded, so a failure here leaves it in
    // place.
    if (!copyWholeFile(from, to, Flush::Yes))
        return FALSE;
    return unlink(from.c_str()) == 0 ? TRUE : failWithSystemError();
}

}

HANDLE CreateFileW(const WCHAR* path, DWORD access, DWORD share, SECURITY_ATTRIBUTES*, DWORD disposition,
    DWORD flagsAndAttributes, HANDLE)
{
    // The null check comes first because isMailslotName takes a string_view, which must not be
    // made from a null pointer.
    if (path && isMailslotName(path)) {
        const auto slot = openMailslot(path, access, disposition);
        return slot ? openHandle(slot) : INVALID_HANDLE_VALUE;
    }
    const bool isRead = disposition == OPEN_EXISTING && !(access & (GENERIC_WRITE | FILE_APPEND_DATA));
    const std::string hostPath = isRead ? hostPathOf(path) : exactHostPathOf(path);
    if (hostPath.empty())
        return INVALID_HANDLE_VALUE;
    const auto file = OpenFile::open(hostPath, access, share, disposition, flagsAndAttributes);
    return file ? openHandle(file) : INVALID_HANDLE_VALUE;
}

HANDLE CreateFileA(const char* path, DWORD access, DWORD share, SECURITY_ATTRIBUTES* security,
    DWORD disposition, DWORD flagsAndAttributes, HANDLE pattern)
{
    return CreateFileW(widenName(path ? path : "").c_str(), access, share, security, disposition,
        flagsAndAttributes, pattern);
}

BOOL ReadFile(HANDLE handle, void* buffer, DWORD size, DWORD* sizeRead, OVERLAPPED*)
{
    const auto object = objectOf<KernelObject>(handle);
    DWORD ignored;
    DWORD& count = sizeRead ? *sizeRead : ignored;
    // Set before the object is asked, so that a handle that is not open reports 0 bytes.
    count = 0;
    return object && object->read(buffer, size, count);
}

BOOL WriteFile(HANDLE handle, const void* buffer, DWORD size, DWORD* sizeWritten, OVERLAPPED*)
{
    const auto object = objectOf<KernelObject>(handle);
    DWORD ignored;
    DWORD& count = sizeWritten ? *sizeWritten : ignored;
    count = 0;
    return object && object->write(buffer, size, count);
}

DWORD GetFileSize(HANDLE handle, DWORD* high)
{
    const auto file = objectOf<OpenFile>(handle);
    struct stat facts;
    if (!file)
        return INVALID_FILE_SIZE;
    if (fstat(file->descriptor(), &facts) != 0) {
        failWithSystemError();
        return INVALID_FILE_SIZE;
    }
    if (high)
        *high = highHalf(facts.st_size);
    // A file of 4294967295 bytes has a low half equal to INVALID_FILE_SIZE. Only the cleared error
    // tells a caller that this is a size.
    SetLastError(ERROR_SUCCESS);
    return lowHalf(facts.st_size);
}

// Moves by a signed 64-bit offset built from both halves. A distance of -1 with a high half of 0
// means 4294967295 bytes forward; with no high half it means one byte back.
DWORD SetFilePointer(HANDLE handle, LONG distance, LONG* distanceHigh, DWORD origin)
{
    const auto file = objectOf<OpenFile>(handle);
    if (!file)
        return INVALID_SET_FILE_POINTER;

    // Without a high half the low one has a sign of its own.
    const int64_t offset = distanceHigh
        ? static_cast<int64_t>(static_cast<uint64_t>(*distanceHigh) << 32 | static_cast<DWORD>(distance))
        : distance;
    // Indexed by origin, whose values run from 0 to FILE_END, which is 2; the check below keeps
    // the index within the array.
    constexpr int kOrigins[] = { SEEK_SET, SEEK_CUR, SEEK_END };
    if (origin > FILE_END) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return INVALID_SET_FILE_POINTER;
    }
    const off_t position = lseek(file->descriptor(), offset, kOrigins[origin]);
    if (position < 0) {
        SetLastError(errno == EINVAL ? ERROR_NEGATIVE_SEEK : ERROR_INVALID_FUNCTION);
        return INVALID_SET_FILE_POINTER;
    }
    if (distanceHigh)
        *distanceHigh = static_cast<LONG>(highHalf(position));
    SetLastError(ERROR_SUCCESS);
    return lowHalf(position);
}

BOOL SetEndOfFile(HANDLE handle)
{
    const auto file = objectOf<OpenFile>(handle);
    if (!file)
        return FALSE;
    const off_t position = lseek(file->descriptor(), 0, SEEK_CUR);
    struct stat facts;
    if (position < 0 || fstat(file->descriptor(), &facts) != 0)
        return failWithSystemError();
    // Growing reserves the space now, so that a full disk is reported here and not by a later
    // write: with 100 bytes and position 300, 200 are reserved from 100 on. posix_fallocate
    // returns its error instead of setting errno. Any error but ENOSPC is passed over, as
    // ftruncate can still set the length.
    if (position > facts.st_size) {
        errno = posix_fallocate(file->descriptor(), facts.st_size, position - facts.st_size);
        if (errno == ENOSPC)
            return failWithSystemError();
    }
    return ftruncate(file->descriptor(), position) == 0 ? TRUE : failWithSystemError();
}

BOOL FlushFileBuffers(HANDLE handle)
{
    const auto file = objectOf<OpenFile>(handle);
    if (!file)
        return FALSE;
    return fsync(file->descriptor()) == 0 ? TRUE : failWithSystemError();
}

DWORD GetFinalPathNameByHandleW(HANDLE handle, WCHAR* buffer, DWORD size, DWORD)
{
    const auto file = objectOf<OpenFile>(handle);
    if (!file)
        return 0;
    std::error_code error;
    // The link in /proc leads to where the open file is now, even if it was renamed after it was
    // opened.
    const fs::path path = fs::read_symlink("/proc/self/fd/" + std::to_string(file->descriptor()), error);
    if (error)
        return fail(ERROR_PATH_NOT_FOUND);
    return writeText(u"\\\\?\\" + toWindowsPath(path.native()), buffer, size);
}

BOOL DeleteFileW(const WCHAR* path)
{
    const std::string hostPath = exactHostPathOf(path);
    if (hostPath.empty())
        return FALSE;
    // unlink would remove a file that is open or read-only without complaint, so both refusals of
    // Windows have to be made before it.
    if (OpenFile::isHeld(hostPath))
        return fail(ERROR_SHARING_VIOLATION);
    WIN32_FILE_ATTRIBUTE_DATA facts;
    if (!readFileFacts(hostPath, facts))
        return FALSE;
    if (facts.dwFileAttributes & (FILE_ATTRIBUTE_READONLY | FILE_ATTRIBUTE_DIRECTORY))
        return fail(ERROR_ACCESS_DENIED);
    return unlink(hostPath.c_str()) == 0 ? TRUE : failWithSystemError();
}

BOOL MoveFileW(const WCHAR* from, const WCHAR* to)
{
    return MoveFileExW(from, to, 0);
}

BOOL MoveFileExW(const WCHAR* from, const WCHAR* to, DWORD flags)
{
    const std::string source = exactHostPathOf(from);
    // When the source has failed, the second name is not looked at, so the last error stays that
    // of the first.
    std::string target = source.empty() ? source : exactHostPathOf(to);
    if (target.empty())
        return FALSE;
    if (target == source)
        target = withLastNameOf(source, to);
    // Worked out after the target may have got its new letters. If both paths are still equal, the
    // file is moved onto itself, which RENAME_NOREPLACE would refuse because the name exists.
    const bool replaces = flags & MOVEFILE_REPLACE_EXISTING || target == source;
    if (OpenFile::isHeld(source) || (replaces && OpenFile::isHeld(target)))
        return fail(ERROR_SHARING_VIOLATION);
    const unsigned kind = replaces ? 0 : RENAME_NOREPLACE;
    if (renameat2(AT_FDCWD, source.c_str(), AT_FDCWD, target.c_str(), kind) == 0)
        return TRUE;
    return errno == EXDEV && !replaces ? moveToAnotherDrive(source, target) : failWithSystemError();
}

BOOL CreateDirectoryW(const WCHAR* path, SECURITY_ATTRIBUTES*)
{
    const std::string hostPath = exactHostPathOf(path);
    if (hostPath.empty())
        return FALSE;
    return mkdir(hostPath.c_str(), 0777) == 0 ? TRUE : failWithSystemError();
}

BOOL RemoveDirectoryW(const WCHAR* path)
{
    const std::string hostPath = exactHostPathOf(path);
    if (hostPath.empty())
        return FALSE;
    if (rmdir(hostPath.c_str()) == 0)
        return TRUE;
    // rmdir answers ENOTDIR for a plain file and also for a link to a folder, so these are told
    // apart below. Other causes, such as a folder that is not empty, are passed on.
    if (errno != ENOTDIR)
        return failWithSystemError();
    // A link to a folder goes alone; what it leads to stays.
    std::error_code error;
    if (!fs::is_directory(hostPath, error))
        return fail(ERROR_DIRECTORY);
    return unlink(hostPath.c_str()) == 0 ? TRUE : failWithSystemError();
}
