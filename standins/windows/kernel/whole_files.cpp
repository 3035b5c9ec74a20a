#include "standins/windows/whole_files.h"

#include "standins/windows/errors.h"
#include "standins/windows/kernel/drives.h"
#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <functional>
#include <sys/file.h>
#include <sys/random.h>
#include <sys/stat.h>
#include <unistd.h>
#include <vector>

namespace fs = std::filesystem;

namespace {

struct OpenDescriptor
{
    const int number;
    ~OpenDescriptor()
    {
        if (number >= 0)
            close(number);
    }
};

// What the links lead to, whether it is there or not.
fs::path behindLinks(fs::path path)
{
    constexpr int kMostLinks = 40;

    std::error_code error;
    for (int count = 0; count < kMostLinks && fs::is_symlink(path, error); ++count)
        path = path.parent_path() / fs::read_symlink(path, error);
    return path;
}

// Other users cannot guess its name and put something there. Where the file system can do that, it gets the
// name when it is complete, so that nothing is left of it when the program is killed before.
class NewFile
{
public:
    NewFile(const fs::path& folder, mode_t permissions)
        : m_path(folder / newName())
        , m_descriptor(
              canBeNamed() ? open(folder.c_str(), O_TMPFILE | O_WRONLY | O_CLOEXEC, permissions) : -1)
        , m_hasName(m_descriptor < 0)
    {
        if (m_hasName)
            m_descriptor = open(m_path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, permissions);
    }
    ~NewFile()
    {
        const int reason = errno;
        if (m_descriptor >= 0) {
            close(m_descriptor);
            unlink(m_path.c_str());
        }
        errno = reason;
    }
    NewFile(const NewFile&) = delete;
    NewFile& operator=(const NewFile&) = delete;

    int descriptor() const { return m_descriptor; }

    bool replace(const fs::path& other) const
    {
        const std::string self = "/proc/self/fd/" + std::to_string(m_descriptor);
        return (m_hasName || linkat(AT_FDCWD, self.c_str(), AT_FDCWD, m_path.c_str(), AT_SYMLINK_FOLLOW) == 0)
            && rename(m_path.c_str(), other.c_str()) == 0;
    }

private:
    // Without /proc there is no way to name a file that is open.
    static bool canBeNamed() { return access("/proc/self/fd", F_OK) == 0; }
    static std::string newName()
    {
        uint64_t number = 0;
        return getentropy(&number, sizeof number) == 0 ? ".new-" + std::to_string(number) : "";
    }

    const fs::path m_path;
    int m_descriptor;
    const bool m_hasName;
};

void passPermissions(const struct stat& old, int file)
{
    mode_t permissions = old.st_mode & 0777;
    // Only an administrator can give files away. A group that could not read the old one must not read the
    // new one.
    if (fchown(file, old.st_uid, old.st_gid) != 0 && fchown(file, -1, old.st_gid) != 0)
        permissions &= ~S_IRWXG;
    fchmod(file, permissions);
}

using Writer = std::function<bool(int file)>;

bool replaceFile(const std::string& path, mode_t permissions, Flush flush, const Writer& write)
{
    struct stat old = {};
    {
        // The system knows who may write there, and which links not to follow.
        const OpenDescriptor there { open(path.c_str(), O_WRONLY | O_CLOEXEC) };
        const bool isThere = there.number >= 0 && fstat(there.number, &old) == 0;
        if (path.empty() || (!isThere && errno != ENOENT))
            return false;
        // A device or a pipe has nothing to lose and must stay what it is.
        if (isThere && !S_ISREG(old.st_mode))
            return write(there.number);
    }

    const bool isThere = old.st_mode != 0;
    const fs::path target = behindLinks(path);
    const NewFile file(target.parent_path(), isThere ? 0600 : permissions);
    if (file.descriptor() < 0)
        return false;
    if (isThere)
        passPermissions(old, file.descriptor());
    const bool isFlushed = flush == Flush::Yes || (flush == Flush::IfItReplaces && isThere);
    return write(file.descriptor()) && (!isFlushed || fsync(file.descriptor()) == 0) && file.replace(target);
}

bool writeAll(int file, std::string_view bytes)
{
    while (!bytes.empty()) {
        const ssize_t count = write(file, bytes.data(), bytes.size());
        if (count < 0 && errno != EINTR)
            return false;
        bytes.remove_prefix(std::max<ssize_t>(count, 0));
    }
    return true;
}

bool copyAll(int from, int to)
{
    std::vector<char> buffer(1 << 20);
    for (;;) {
        const ssize_t count = read(from, buffer.data(), buffer.size());
        if (count == 0 || (count < 0 && errno != EINTR))
            return count == 0;
        if (count > 0 && !writeAll(to, { buffer.data(), static_cast<std::size_t>(count) }))
            return false;
    }
}

}

BOOL writeWholeFile(const std::string& path, std::string_view content, unsigned permissions, Flush flush)
{
    const auto write = [&](int file) { return writeAll(file, content); };
    return replaceFile(path, permissions, flush, write) ? TRUE : failWithSystemError();
}

BOOL copyWholeFile(const std::string& from, const std::string& to, Flush flush)
{
    // A pipe might keep us waiting, and a device has no end.
    const OpenDescriptor source { open(from.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC) };
    struct stat facts = {};
    if (source.number < 0 || fstat(source.number, &facts) != 0)
        return failWithSystemError();
    if (!S_ISREG(facts.st_mode)) {
        SetLastError(ERROR_ACCESS_DENIED);
        return FALSE;
    }
    const auto copy = [&](int file) { return copyAll(source.number, file); };
    return replaceFile(to, facts.st_mode & 0777, flush, copy) ? TRUE : failWithSystemError();
}

FileLock::FileLock(const std::string& path)
    : m_file(open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600))
{
    while (m_file >= 0 && flock(m_file, LOCK_EX) != 0 && errno == EINTR) { }
}

FileLock::~FileLock()
{
    if (m_file >= 0)
        close(m_file);
}
