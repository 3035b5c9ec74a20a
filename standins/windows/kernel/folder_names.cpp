#include "standins/windows/kernel/folder_names.h"

#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/kernel/utf8.h"
#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <linux/magic.h>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <sys/inotify.h>
#include <sys/stat.h>
#include <sys/vfs.h>
#include <unistd.h>

namespace {

// Below that, a folder is listed faster than it is watched.
constexpr std::size_t kMany = 500;

// The names in a folder, found without regard to case.
class Names
{
public:
    void add(const std::string& name) { m_names.emplace(toLower(widenName(name)), name); }
    void remove(const std::string& name) { m_names.erase({ toLower(widenName(name)), name }); }
    std::size_t size() const { return m_names.size(); }

    std::string find(const std::string& name) const
    {
        const std::u16string lower = toLower(widenName(name));
        const auto found = m_names.lower_bound({ lower, {} });
        return found != m_names.end() && found->first == lower ? found->second : name;
    }

private:
    std::set<std::pair<std::u16string, std::string>> m_names;
};

Names namesIn(const std::string& folder)
{
    Names names;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(folder, error))
        names.add(entry.path().filename());
    return names;
}

// Elsewhere, such as on a network drive, changes by other machines are not reported.
bool tellsOfChanges(const std::string& folder)
{
    constexpr uint32_t kXFS = 0x58465342,
                       kLocal[] = { EXT4_SUPER_MAGIC, kXFS, BTRFS_SUPER_MAGIC, F2FS_SUPER_MAGIC, TMPFS_MAGIC,
                           OVERLAYFS_SUPER_MAGIC };
    struct statfs system
    {
    };
    return statfs(folder.c_str(), &system) == 0
        && std::ranges::find(kLocal, static_cast<uint32_t>(system.f_type)) != std::end(kLocal);
}

// The names in large folders. The system tells of every change there, whichever program makes it, before
// that program goes on.
class WatchedFolders
{
public:
    WatchedFolders()
        : m_changes(inotify_init1(IN_NONBLOCK | IN_CLOEXEC))
    {
    }
    ~WatchedFolders() { close(m_changes); }
    WatchedFolders(const WatchedFolders&) = delete;
    WatchedFolders& operator=(const WatchedFolders&) = delete;

    // Null when the folder is not watched.
    const Names* find(const std::string& folder)
    {
        // Another folder may have this path by now. That is looked up first: one that was deleted, and whose
        // number was given to the other, is no longer among the watched ones after the changes.
        const std::optional<Identity> present = identify(folder);
        followChanges();
        const auto known = m_watches.find(folder);
        if (known == m_watches.end() || !present)
            return nullptr;
        const auto watched = m_folders.find(known->second);
        return watched != m_folders.end() && watched->second.identity == *present ? &watched->second.names
                                                                                  : nullptr;
    }

    void watch(const std::string& folder)
    {
        constexpr std::size_t kMost = 16;
        if (m_folders.size() == kMost)
            forgetAll();
        const int watch = inotify_add_watch(
            m_changes, folder.c_str(), IN_CREATE | IN_DELETE | IN_MOVED_FROM | IN_MOVED_TO | IN_ONLYDIR);
        const std::optional<Identity> identity = identify(folder);
        if (watch < 0 || !identity)
            return;
        // What changes from now on is told, so it does not matter whether the list has it already.
        m_folders[watch] = { *identity, namesIn(folder) };
        m_watches[folder] = watch;
    }

private:
    using Identity = std::pair<dev_t, ino_t>;
    struct Folder
    {
        Identity identity;
        Names names;
    };

    static std::optional<Identity> identify(const std::string& folder)
    {
        struct stat facts
        {
        };
        return stat(folder.c_str(), &facts) == 0 ? std::optional(Identity(facts.st_dev, facts.st_ino))
                                                 : std::nullopt;
    }

    void followChanges()
    {
        alignas(inotify_event) char buffer[64 * 1024];
        for (ssize_t length; (length = read(m_changes, buffer, sizeof buffer)) > 0 || errno == EINTR;) {
            for (const char* next = buffer; next < buffer + length;) {
                const auto& change = *reinterpret_cast<const inotify_event*>(next);
                next += sizeof change + change.len;
                follow(change);
            }
        }
    }
    void follow(const inotify_event& change)
    {
        if (change.mask & IN_Q_OVERFLOW)
            return forgetAll();
        const auto folder = m_folders.find(change.wd);
        if (folder == m_folders.end())
            return;
        if (change.mask & IN_IGNORED)
            m_folders.erase(folder);
        else if (change.mask & (IN_CREATE | IN_MOVED_TO))
            folder->second.names.add(change.name);
        else if (change.mask & (IN_DELETE | IN_MOVED_FROM))
            folder->second.names.remove(change.name);
    }
    void forgetAll()
    {
        for (const auto& [watch, folder] : m_folders)
            inotify_rm_watch(m_changes, watch);
        m_folders.clear();
        m_watches.clear();
    }

    const int m_changes;
    std::map<int, Folder> m_folders;
    // By path.
    std::map<std::string, int> m_watches;
};

}

std::string findIgnoringCase(const std::string& folder, const std::string& name)
{
    static std::mutex lock;
    static auto& watched = *new std::unique_ptr<WatchedFolders>;
    static pid_t owner = 0;

    std::lock_guard guard(lock);
    // A program that was forked would take the changes away from this one.
    if (watched && owner == getpid()) {
        if (const Names* names = watched->find(folder))
            return names->find(name);
    }
    const Names names = namesIn(folder);
    if (names.size() >= kMany && tellsOfChanges(folder)) {
        if (!watched || owner != getpid())
            watched = std::make_unique<WatchedFolders>();
        owner = getpid();
        watched->watch(folder);
    }
    return names.find(name);
}
