#include "standins/windows/kernel/mailslot.h"

#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/kernel/drives.h"
#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/kernel/open_file.h"
#include "standins/windows/kernel/utf8.h"
#include "standins/windows/mailslots.h"
#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <time.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

constexpr std::u16string_view kPrefix = u"\\\\.\\mailslot\\";
constexpr const char* kServedFile = "/served";

// Any name, whatever it holds, becomes a folder of its own.
std::string folderOf(std::u16string_view name)
{
    constexpr std::size_t kLongestPart = 200;

    std::string folder;
    for (const char byte : narrowName(toLower(name.substr(kPrefix.size())))) {
        const bool isPlain = (byte >= 'a' && byte <= 'z') || (byte >= '0' && byte <= '9') || byte == '-'
            || byte == '_' || byte == '#';
        char code[4];
        std::snprintf(code, sizeof code, "%%%02X", static_cast<unsigned char>(byte));
        folder += isPlain ? std::string(1, byte) : code;
    }
    for (std::size_t end = kLongestPart; end < folder.size(); end += kLongestPart + 1)
        folder.insert(end, 1, '/');
    return homeFolder() + "/Mailslots/" + folder + ".slot";
}

// Locks belong to the open file, so that two slots of one process keep each other out as well.
struct flock wholeFile()
{
    struct flock lock = {};
    lock.l_type = F_WRLCK;
    lock.l_whence = SEEK_SET;
    return lock;
}

bool isServed(const std::string& folder)
{
    const int file = open((folder + kServedFile).c_str(), O_RDWR | O_CLOEXEC);
    if (file < 0)
        return false;
    struct flock lock = wholeFile();
    const bool served = fcntl(file, F_OFD_GETLK, &lock) == 0 && lock.l_type != F_UNLCK;
    close(file);
    return served;
}

bool isStillAt(const std::string& path, int file)
{
    struct stat there;
    struct stat open;
    return stat(path.c_str(), &there) == 0 && fstat(file, &open) == 0 && there.st_ino == open.st_ino
        && there.st_dev == open.st_dev;
}

// The descriptor that holds the lock; -1 with the last error set.
int serve(const std::string& folder)
{
    constexpr int kMostAttempts = 100;

    std::error_code error;
    fs::create_directories(fs::path(folder).parent_path(), error);
    for (int attempt = 0; attempt < kMostAttempts; ++attempt) {
        if (mkdir(folder.c_str(), 0700) != 0 && errno != EEXIST)
            break;
        const std::string path = folder + kServedFile;
        const int file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        // The one who served it before is just taking the folder away.
        if (file < 0 && errno == ENOENT)
            continue;
        if (file < 0)
            break;
        struct flock lock = wholeFile();
        const bool isMine = fcntl(file, F_OFD_SETLK, &lock) == 0;
        if (isMine && isStillAt(path, file))
            return file;
        close(file);
        if (!isMine) {
            SetLastError(ERROR_ALREADY_EXISTS);
            return -1;
        }
    }
    failWithSystemError();
    return -1;
}

// Behind every place.
constexpr const char* kEndOfTime = "9";

// The same clock for all processes.
std::string placeInOrder()
{
    timespec now;
    clock_gettime(CLOCK_MONOTONIC, &now);
    char place[32];
    std::snprintf(place, sizeof place, "%012lld%09ld", static_cast<long long>(now.tv_sec), now.tv_nsec);
    return place;
}

std::deque<std::string> messagesBefore(const std::string& folder, const std::string& place)
{
    std::deque<std::string> names;
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(folder, error)) {
        std::string name = entry.path().filename();
        if (name[0] >= '0' && name[0] <= '9' && name < place)
            names.push_back(std::move(name));
    }
    std::ranges::sort(names);
    return names;
}

class MailslotWriter : public KernelObject
{
public:
    explicit MailslotWriter(std::string folder)
        : m_folder(std::move(folder))
    {
    }

    BOOL write(const void* buffer, DWORD size, DWORD& sizeWritten) override
    {
        static std::atomic<uint32_t> count = 0;
        const std::string author = "-" + std::to_string(getpid()) + "-" + std::to_string(count++);
        const std::string unfinished = m_folder + "/new" + author;
        auto file = OpenFile::open(unfinished, GENERIC_WRITE, 0, CREATE_NEW, FILE_ATTRIBUTE_NORMAL);
        const BOOL isWhole = file && file->write(buffer, size, sizeWritten);
        // The reader may open it as soon as it has its name.
        file.reset();
        if (isWhole && rename(unfinished.c_str(), (m_folder + "/" + placeInOrder() + author).c_str()) == 0)
            return TRUE;
        if (isWhole)
            failWithSystemError();
        unlink(unfinished.c_str());
        sizeWritten = 0;
        return FALSE;
    }

private:
    std::string m_folder;
};

}

std::shared_ptr<Mailslot> Mailslot::create(std::u16string_view name)
{
    std::string folder = folderOf(name);
    const std::string start = placeInOrder();
    const int lock = serve(folder);
    if (lock < 0)
        return nullptr;
    // What a server that died has left goes, also when the machine has started anew since, and its clock with
    // it. Others may have written to this one from the moment when it had the lock.
    for (const std::string& message : messagesBefore(folder, kEndOfTime))
        if (message < start || message > placeInOrder())
            unlink((folder + "/" + message).c_str());
    return std::shared_ptr<Mailslot>(new Mailslot(std::move(folder), lock));
}

Mailslot::Mailslot(std::string folder, int lock)
    : m_folder(std::move(folder))
    , m_servedLock(lock)
{
}

Mailslot::~Mailslot()
{
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(m_folder, error))
        if (entry.path().filename() != kServedFile + 1)
            unlink(entry.path().c_str());
    unlink((m_folder + kServedFile).c_str());
    rmdir(m_folder.c_str());
    close(m_servedLock);
}

void Mailslot::lookForMessages()
{
    if (!m_waiting.empty())
        return;
    // A search may miss a file that arrives meanwhile and still find a later one: what is that young waits
    // for the next search, or it would be read out of its turn.
    m_waiting = messagesBefore(m_folder, placeInOrder());
}

Mailslot::Waiting Mailslot::getWaiting()
{
    std::lock_guard guard(m_lock);
    lookForMessages();
    struct stat facts = {};
    if (!m_waiting.empty() && stat((m_folder + "/" + m_waiting.front()).c_str(), &facts) != 0)
        m_waiting.clear();
    if (m_waiting.empty())
        return { 0, MAILSLOT_NO_MESSAGE };
    return { m_waiting.size(), static_cast<DWORD>(facts.st_size) };
}

BOOL Mailslot::read(void* buffer, DWORD size, DWORD& sizeRead)
{
    std::lock_guard guard(m_lock);
    lookForMessages();
    if (m_waiting.empty()) {
        SetLastError(ERROR_SEM_TIMEOUT);
        return FALSE;
    }
    const std::string path = m_folder + "/" + m_waiting.front();
    const auto file = OpenFile::open(path, GENERIC_READ, 0, OPEN_EXISTING, FILE_ATTRIBUTE_NORMAL);
    if (!file) {
        // The next search finds it again if it is still there.
        m_waiting.clear();
        return FALSE;
    }
    struct stat facts = {};
    if (fstat(file->descriptor(), &facts) == 0 && facts.st_size > size) {
        SetLastError(ERROR_INSUFFICIENT_BUFFER);
        return FALSE;
    }
    const BOOL isRead = file->read(buffer, size, sizeRead);
    unlink(path.c_str());
    m_waiting.pop_front();
    return isRead;
}

bool isMailslotName(std::u16string_view path)
{
    return equalsIgnoringCase(path.substr(0, kPrefix.size()), kPrefix);
}

std::shared_ptr<KernelObject> openMailslot(std::u16string_view name, DWORD access, DWORD disposition)
{
    std::string folder = folderOf(name);
    if (!(access & GENERIC_WRITE) || disposition != OPEN_EXISTING) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return nullptr;
    }
    if (!isServed(folder)) {
        SetLastError(ERROR_FILE_NOT_FOUND);
        return nullptr;
    }
    return std::make_shared<MailslotWriter>(std::move(folder));
}

HANDLE CreateMailslotA(const char* name, DWORD, DWORD, SECURITY_ATTRIBUTES*)
{
    const std::u16string wideName = widenName(name ? name : "");
    if (!isMailslotName(wideName)) {
        SetLastError(ERROR_INVALID_NAME);
        return INVALID_HANDLE_VALUE;
    }
    const auto slot = Mailslot::create(wideName);
    return slot ? openHandle(slot) : INVALID_HANDLE_VALUE;
}

BOOL GetMailslotInfo(HANDLE handle, DWORD* maximumSize, DWORD* nextSize, DWORD* count, DWORD* readTimeout)
{
    const auto slot = objectOf<Mailslot>(handle);
    if (!slot)
        return FALSE;
    const Mailslot::Waiting waiting = slot->getWaiting();
    for (const auto& [place, value] :
        { std::pair { maximumSize, DWORD { 0 } }, { nextSize, waiting.nextSize },
            { count, static_cast<DWORD>(waiting.count) }, { readTimeout, DWORD { 0 } } })
        if (place)
            *place = value;
    return TRUE;
}
