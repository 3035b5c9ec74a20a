#include "standins/windows/kernel/mailslot.h"

#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/kernel/drives.h"
#include "standins/windows/kernel/home_folder.h"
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
#include <sys/epoll.h>
#include <sys/stat.h>
#include <thread>
#include <time.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

constexpr std::u16string_view kPrefix = u"\\\\.\\mailslot\\";
constexpr const char* kBell = "/bell";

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

// The bytes of the bell that are locked: by the program that serves the name, and by all who put a message
// into the folder, which the former waits for before it reads the last ones.
enum class Part : uint8_t { Name, Folder };

// Locks belong to the open file, so that two slots of one process keep each other out as well.
struct flock lockOf(Part part, short type)
{
    struct flock lock = {};
    lock.l_type = type;
    lock.l_whence = SEEK_SET;
    lock.l_start = static_cast<off_t>(part);
    lock.l_len = 1;
    return lock;
}

bool lock(int bell, Part part, short type)
{
    struct flock wanted = lockOf(part, type);
    return fcntl(bell, F_OFD_SETLK, &wanted) == 0;
}

int openBell(const std::string& path)
{
    return open(path.c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC);
}

// Who takes an abandoned folder away only reads there.
bool isServed(int bell)
{
    struct flock lock = lockOf(Part::Name, F_RDLCK);
    return fcntl(bell, F_OFD_GETLK, &lock) == 0 && lock.l_type != F_UNLCK;
}

bool isStillAt(const std::string& path, int file)
{
    struct stat there;
    struct stat open;
    return stat(path.c_str(), &there) == 0 && fstat(file, &open) == 0 && there.st_ino == open.st_ino
        && there.st_dev == open.st_dev;
}

// Those of programs that were killed, whose names may never come again.
void removeAbandoned(const fs::path& folders)
{
    constexpr time_t kShortestRest = 60;

    std::error_code error;
    for (const auto& entry : fs::directory_iterator(folders, error)) {
        const std::string folder = entry.path();
        const std::string away = folder + "-" + std::to_string(getpid());
        const int bell = openBell(folder + kBell);
        struct stat facts;
        // A young one may be that of a program that is just starting.
        const bool isOld =
            bell >= 0 && stat(folder.c_str(), &facts) == 0 && time(nullptr) - facts.st_mtime > kShortestRest;
        // Who wants the name meanwhile waits, and only one takes the folder away.
        if (isOld && lock(bell, Part::Name, F_RDLCK) && lock(bell, Part::Folder, F_WRLCK)
            && isStillAt(folder + kBell, bell) && rename(folder.c_str(), away.c_str()) == 0)
            fs::remove_all(away, error);
        close(bell);
    }
}

// The bell with its lock; -1 with the last error set.
int serve(const std::string& folder)
{
    constexpr int kMostAttempts = 100;

    makeFolders(fs::path(folder).parent_path());
    removeAbandoned(fs::path(folder).parent_path());
    for (int attempt = 0; attempt < kMostAttempts; ++attempt) {
        if (mkdir(folder.c_str(), 0700) != 0 && errno != EEXIST)
            break;
        const std::string path = folder + kBell;
        const bool isThere = mkfifo(path.c_str(), 0600) == 0 || errno == EEXIST;
        const int bell = isThere ? openBell(path) : -1;
        // The one who served it before is just taking the folder away.
        if (bell < 0 && errno == ENOENT)
            continue;
        if (bell < 0)
            break;
        const bool isMine = lock(bell, Part::Name, F_WRLCK);
        if (isMine && isStillAt(path, bell))
            return bell;
        const bool isTaken = !isMine && isServed(bell);
        close(bell);
        if (isTaken) {
            SetLastError(ERROR_ALREADY_EXISTS);
            return -1;
        }
        if (!isMine)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    failWithSystemError();
    return -1;
}

// The same clock for all processes.
std::string placeInOrder()
{
    timespec now;
    clock_gettime(CLOCK_MONOTONIC, &now);
    char place[32];
    std::snprintf(place, sizeof place, "%012lld%09ld", static_cast<long long>(now.tv_sec), now.tv_nsec);
    return place;
}

// In their order. There may be more when the folder could not be read.
std::deque<std::string> messagesIn(const std::string& folder, std::error_code& error)
{
    std::deque<std::string> names;
    for (const auto& entry : fs::directory_iterator(folder, error)) {
        std::string name = entry.path().filename();
        if (name[0] >= '0' && name[0] <= '9')
            names.push_back(std::move(name));
    }
    std::ranges::sort(names);
    return names;
}

// Tells of each ring once, or an unread mailslot would keep its program awake.
int bellWatch()
{
    static const int watch = epoll_create1(EPOLL_CLOEXEC);
    return watch;
}

// The program that serves the name may be another one since the writer was opened.
bool putInto(const std::string& folder, const std::string& unfinished, const std::string& author)
{
    const int bell = openBell(folder + kBell);
    const bool isDone = lock(bell, Part::Folder, F_RDLCK)
        && rename(unfinished.c_str(), (folder + "/" + placeInOrder() + author).c_str()) == 0;
    // The pipe may be full: then there is ringing enough.
    [[maybe_unused]] const ssize_t rung = isDone ? write(bell, "!", 1) : 0;
    close(bell);
    return isDone;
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
        if (isWhole && putInto(m_folder, unfinished, author))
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

std::shared_ptr<Mailslot> Mailslot::create(std::u16string_view name, DWORD maximumSize)
{
    std::string folder = folderOf(name);
    const std::string start = placeInOrder();
    const int bell = serve(folder);
    if (bell < 0)
        return nullptr;
    epoll_event wanted = {};
    wanted.events = EPOLLIN | EPOLLET;
    epoll_ctl(bellWatch(), EPOLL_CTL_ADD, bell, &wanted);
    // What a server that died has left goes, also when the machine has started anew since, and its clock with
    // it. Other programs may have written to this one from the moment when it had the lock.
    std::error_code error;
    for (const std::string& message : messagesIn(folder, error))
        if (message < start || message > placeInOrder())
            unlink((folder + "/" + message).c_str());
    return std::shared_ptr<Mailslot>(new Mailslot(std::move(folder), bell, maximumSize));
}

Mailslot::Mailslot(std::string folder, int bell, DWORD maximumSize)
    : m_folder(std::move(folder))
    , m_bell(bell)
    , m_maximumSize(maximumSize ? maximumSize : MAILSLOT_NO_MESSAGE - 1)
{
}

Mailslot::~Mailslot()
{
    if (closeToMail()) {
        std::error_code error;
        fs::remove_all(m_folder, error);
    }
    close(m_bell);
}

bool Mailslot::closeToMail()
{
    std::lock_guard guard(m_lock);
    // Another one may have the name when the folder was deleted.
    if (m_isClosed || !isThere())
        return m_isClosed;
    // One that was killed here has left its folder, and a later process may have its number.
    const std::string closed = m_folder + "-" + placeInOrder() + "-" + std::to_string(getpid());
    if (rename(m_folder.c_str(), closed.c_str()) != 0)
        return false;
    m_folder = closed;
    m_isClosed = m_mayHoldMore = true;
    // Not for ever: one of the writers may be stopped.
    for (int wait = 0; wait < 1000 && !lock(m_bell, Part::Folder, F_WRLCK); ++wait)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return true;
}

bool Mailslot::isThere() const
{
    return isStillAt(m_folder + kBell, m_bell);
}

bool Mailslot::isGone()
{
    constexpr std::chrono::milliseconds kInterval(100);

    std::lock_guard guard(m_lock);
    const auto now = std::chrono::steady_clock::now();
    if (now < m_nextCheck)
        return false;
    if (!isThere())
        return true;
    m_nextCheck = now + kInterval;
    return false;
}

void Mailslot::lookForMessages()
{
    if (!m_waiting.empty())
        return;
    for (char rings[512]; ::read(m_bell, rings, sizeof rings) > 0;)
        m_mayHoldMore = true;
    if (!m_mayHoldMore)
        return;
    // A search may miss a file that arrives meanwhile and still find a later one: what is that young waits
    // for the next search, or it would be read out of its turn.
    const std::string now = placeInOrder();
    std::error_code error;
    m_waiting = messagesIn(m_folder, error);
    m_mayHoldMore = error || !m_waiting.empty();
    m_waiting.erase(std::ranges::lower_bound(m_waiting, now), m_waiting.end());
}

Mailslot::Waiting Mailslot::getWaiting()
{
    std::lock_guard guard(m_lock);
    lookForMessages();
    while (!m_waiting.empty()) {
        const std::string path = m_folder + "/" + m_waiting.front();
        struct stat facts = {};
        if (stat(path.c_str(), &facts) != 0)
            break;
        if (facts.st_size <= m_maximumSize)
            return { m_waiting.size(), static_cast<DWORD>(facts.st_size) };
        unlink(path.c_str());
        m_waiting.pop_front();
    }
    m_waiting.clear();
    return { 0, MAILSLOT_NO_MESSAGE };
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
    const int bell = openBell(folder + kBell);
    if (bell < 0) {
        failWithSystemError();
        return nullptr;
    }
    const bool isThere = isServed(bell);
    close(bell);
    if (isThere)
        return std::make_shared<MailslotWriter>(std::move(folder));
    SetLastError(ERROR_FILE_NOT_FOUND);
    return nullptr;
}

HANDLE CreateMailslotA(const char* name, DWORD maximumSize, DWORD, SECURITY_ATTRIBUTES*)
{
    const std::u16string wideName = widenName(name ? name : "");
    if (!isMailslotName(wideName)) {
        SetLastError(ERROR_INVALID_NAME);
        return INVALID_HANDLE_VALUE;
    }
    const auto slot = Mailslot::create(wideName, maximumSize);
    return slot ? openHandle(slot) : INVALID_HANDLE_VALUE;
}

BOOL GetMailslotInfo(HANDLE handle, DWORD* maximumSize, DWORD* nextSize, DWORD* count, DWORD* readTimeout)
{
    const auto slot = objectOf<Mailslot>(handle);
    if (!slot)
        return FALSE;
    if (slot->isGone()) {
        SetLastError(ERROR_FILE_NOT_FOUND);
        return FALSE;
    }
    const Mailslot::Waiting waiting = slot->getWaiting();
    for (const auto& [place, value] :
        { std::pair { maximumSize, DWORD { 0 } }, { nextSize, waiting.nextSize },
            { count, static_cast<DWORD>(waiting.count) }, { readTimeout, DWORD { 0 } } })
        if (place)
            *place = value;
    return TRUE;
}

BOOL closeToMail(HANDLE handle)
{
    const auto slot = objectOf<Mailslot>(handle);
    return slot && slot->closeToMail();
}

bool waitForMail(DWORD milliseconds)
{
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(milliseconds);
    epoll_event rung[16];
    for (;;) {
        const auto left =
            std::chrono::ceil<std::chrono::milliseconds>(end - std::chrono::steady_clock::now());
        const int pause = static_cast<int>(std::max<int64_t>(left.count(), 0));
        const int count = epoll_wait(bellWatch(), rung, std::size(rung), pause);
        if (count >= 0 || errno != EINTR || pause == 0)
            return count > 0;
    }
}
