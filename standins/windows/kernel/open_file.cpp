#include "standins/windows/kernel/open_file.h"

#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/kernel/drives.h"
#include <algorithm>
#include <cerrno>
#include <fcntl.h>
#include <linux/magic.h>
#include <mutex>
#include <sys/stat.h>
#include <sys/vfs.h>
#include <unistd.h>
#include <vector>

namespace {

struct OpenFiles
{
    std::mutex lock;
    std::vector<const OpenFile*> files;

    static OpenFiles& instance()
    {
        static auto& files = *new OpenFiles;
        return files;
    }
};

constexpr DWORD kWrites = GENERIC_WRITE | FILE_APPEND_DATA;

int accessMode(DWORD access)
{
    // Asking about a file needs no right to read it.
    if (!(access & (GENERIC_READ | kWrites)))
        return O_PATH;
    const bool appends = (access & kWrites) == FILE_APPEND_DATA;
    const int mode = access & kWrites ? (access & GENERIC_READ ? O_RDWR : O_WRONLY) : O_RDONLY;
    return mode | (appends ? O_APPEND : 0);
}

// One with a name, that a reader may still open.
bool isNamedPipe(const std::string& path)
{
    struct stat facts;
    struct statfs system;
    return stat(path.c_str(), &facts) == 0 && S_ISFIFO(facts.st_mode) && statfs(path.c_str(), &system) == 0
        && system.f_type != PIPEFS_MAGIC;
}

// Opens what is there or makes the file, and tells which.
int openOrMake(const std::string& path, int mode, DWORD disposition, DWORD attributes, bool& existed)
{
    existed = true;
    if (disposition != CREATE_NEW) {
        const int descriptor = ::open(path.c_str(), mode);
        const bool mayMake = disposition == CREATE_ALWAYS || disposition == OPEN_ALWAYS;
        if (descriptor >= 0 || errno != ENOENT || !mayMake)
            return descriptor;
    }

    const mode_t rights = attributes & FILE_ATTRIBUTE_READONLY ? 0444 : 0666;
    const int descriptor = ::open(path.c_str(), mode | O_CREAT | O_EXCL, rights);
    if (descriptor < 0 && errno == EEXIST && disposition != CREATE_NEW)
        return ::open(path.c_str(), mode);
    existed = descriptor < 0;
    return descriptor;
}

// Goes on after an interruption and after a part has been moved, until the call fails or moves nothing.
template <class Transfer> ssize_t transferAll(DWORD size, Transfer transfer)
{
    DWORD done = 0;
    while (done < size) {
        const ssize_t moved = transfer(done, size - done);
        if (moved < 0 && errno == EINTR)
            continue;
        if (moved < 0)
            return done ? done : -1;
        if (moved == 0)
            break;
        done += static_cast<DWORD>(moved);
    }
    return done;
}

}

OpenFile::OpenFile(int descriptor, DWORD access, DWORD share)
    : m_descriptor(descriptor)
    , m_access(access)
    , m_share(share)
{
    struct stat facts;
    if (fstat(descriptor, &facts) == 0) {
        m_device = facts.st_dev;
        m_node = facts.st_ino;
        m_isPipe = !S_ISREG(facts.st_mode);
    }
}

OpenFile::~OpenFile()
{
    OpenFiles& open = OpenFiles::instance();
    std::lock_guard guard(open.lock);
    std::erase(open.files, this);
    close(m_descriptor);
}

bool OpenFile::allows(DWORD access) const
{
    return (!(access & GENERIC_READ) || m_share & FILE_SHARE_READ)
        && (!(access & kWrites) || m_share & FILE_SHARE_WRITE);
}

std::shared_ptr<OpenFile> OpenFile::open(
    const std::string& path, DWORD access, DWORD share, DWORD disposition, DWORD attributes)
{
    bool existed;
    int mode = accessMode(access);
    // Its own reader, the program would not wait for another one, and what it writes would be lost.
    if ((mode & O_ACCMODE) == O_RDWR && isNamedPipe(path))
        mode = (mode & ~O_ACCMODE) | O_WRONLY;
    const int descriptor = openOrMake(path, mode | O_CLOEXEC, disposition, attributes, existed);
    if (descriptor < 0) {
        failWithSystemError();
        return nullptr;
    }

    std::shared_ptr<OpenFile> file(new OpenFile(descriptor, access, share));
    struct stat facts;
    const bool takesFolders = attributes & FILE_FLAG_BACKUP_SEMANTICS;
    if (fstat(descriptor, &facts) == 0 && S_ISDIR(facts.st_mode) && !takesFolders) {
        SetLastError(ERROR_ACCESS_DENIED);
        return nullptr;
    }

    OpenFiles& open = OpenFiles::instance();
    std::unique_lock guard(open.lock);
    const bool isRefused = std::ranges::any_of(open.files, [&](const OpenFile* other) {
        return other->isSameFile(file->m_device, file->m_node)
            && (!other->allows(access) || !file->allows(other->m_access));
    });
    if (isRefused) {
        guard.unlock();
        SetLastError(ERROR_SHARING_VIOLATION);
        return nullptr;
    }
    open.files.push_back(file.get());
    guard.unlock();

    // A pipe has nothing to empty.
    const bool empties =
        S_ISREG(facts.st_mode) && (disposition == CREATE_ALWAYS || disposition == TRUNCATE_EXISTING);
    if (existed && empties && ftruncate(descriptor, 0) != 0) {
        failWithSystemError();
        return nullptr;
    }
    const bool tellsExisted = disposition == CREATE_ALWAYS || disposition == OPEN_ALWAYS;
    SetLastError(existed && tellsExisted ? ERROR_ALREADY_EXISTS : ERROR_SUCCESS);
    return file;
}

bool OpenFile::isHeld(const std::string& path)
{
    struct stat facts;
    if (stat(path.c_str(), &facts) != 0)
        return false;
    OpenFiles& open = OpenFiles::instance();
    std::lock_guard guard(open.lock);
    return std::ranges::any_of(open.files, [&](const OpenFile* file) {
        return file->isSameFile(facts.st_dev, facts.st_ino) && !(file->m_share & FILE_SHARE_DELETE);
    });
}

BOOL OpenFile::read(void* buffer, DWORD size, DWORD& sizeRead)
{
    // What has come through a pipe is given at once: the rest may take long.
    const ssize_t read = transferAll(size, [&](DWORD done, DWORD rest) -> ssize_t {
        return done && m_isPipe ? 0 : ::read(m_descriptor, static_cast<char*>(buffer) + done, rest);
    });
    sizeRead = read < 0 ? 0 : static_cast<DWORD>(read);
    return read < 0 ? failWithSystemError() : TRUE;
}

BOOL OpenFile::write(const void* buffer, DWORD size, DWORD& sizeWritten)
{
    const ssize_t written = transferAll(size, [&](DWORD done, DWORD rest) {
        return ::write(m_descriptor, static_cast<const char*>(buffer) + done, rest);
    });
    sizeWritten = written < 0 ? 0 : static_cast<DWORD>(written);
    // Less than everything means that the disk is full: never a success.
    return written == static_cast<ssize_t>(size) ? TRUE : failWithSystemError();
}
