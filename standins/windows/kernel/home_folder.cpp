#include "standins/windows/kernel/home_folder.h"

#include "standins/windows/files.h"
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <mutex>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

struct HomeFolder
{
    std::string wanted;
    std::string path;
    // Why there is none.
    std::string error;
};

// Null when the user has left it to us.
const char* chosenHomeFolder()
{
    const char* home = std::getenv("DIRIVO_HOME");
    return home && *home ? home : nullptr;
}

std::string wantedHomeFolder()
{
    if (const char* home = chosenHomeFolder())
        return home;
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data)
        return std::string(data) + "/dirivo";
    const char* home = std::getenv("HOME");
    // Services may start without one.
    if (const passwd* user = home && *home ? nullptr : getpwuid(geteuid()))
        home = user->pw_dir;
    return std::string(home ? home : "") + "/.local/share/dirivo";
}

std::string ownerOf(const struct stat& facts)
{
    const passwd* user = getpwuid(facts.st_uid);
    return " belongs to " + (user ? std::string(user->pw_name) : "user " + std::to_string(facts.st_uid));
}

// Empty when it is this user, or an administrator who lets this user write there, and when there is no such
// file.
std::string otherOwnerOf(const fs::path& path)
{
    struct stat facts;
    if (lstat(path.c_str(), &facts) != 0 || facts.st_uid == geteuid())
        return {};
    const bool isGiven = facts.st_uid == 0 && !S_ISLNK(facts.st_mode) && eaccess(path.c_str(), W_OK) == 0;
    return isGiven ? std::string() : path.native() + ownerOf(facts);
}

// Who may write to a volume that was mounted, as for a container, is for the administrator to say. It often
// belongs to nobody who works there.
bool isVolume(const fs::path& folder)
{
    struct statx facts = {};
    return statx(AT_FDCWD, folder.c_str(), 0, 0, &facts) == 0 && facts.stx_attributes & STATX_ATTR_MOUNT_ROOT;
}

std::string whyNotMade(const fs::path& folder)
{
    const int error = errno;
    // Often the folder of another user is in the way.
    std::string other;
    for (fs::path above = folder; error == EACCES && other.empty() && above.has_relative_path();)
        other = otherOwnerOf(above = above.parent_path());
    return folder.native() + " cannot be made: " + (other.empty() ? std::strerror(error) : other);
}

// Why the folder cannot be the home of this user; empty when it is ready.
std::string prepare(const fs::path& home)
{
    // An administrator who has worked here has left files that the user cannot change.
    for (const char* name :
        { "", "Mailslots", "Program Files", "Temp", "Users", "Windows", "registry", "registry.lock" })
        if (std::string other = otherOwnerOf(*name ? home / name : home); !other.empty())
            return other;
    if (!chosenHomeFolder())
        chmod(home.c_str(), S_IRWXU);
    struct stat facts = {};
    if (stat(home.c_str(), &facts) == 0 && facts.st_mode & (S_IWGRP | S_IWOTH) && !isVolume(home))
        return home.native() + ownerOf(facts) + ", and others may write to it";
    for (const char* folder : { "Windows/System32", "Users", "Program Files", "Temp" })
        if (!makeFolders(home / folder))
            return whyNotMade(home / folder);
    return access(home.c_str(), R_OK | W_OK | X_OK) == 0 ? "" : home.native() + ": " + std::strerror(errno);
}

HomeFolder findHomeFolder(const std::string& wanted)
{
    // Nothing can be found or made in a device.
    constexpr const char* kNowhere = "/dev/null";

    std::string error = makeFolders(wanted) ? "" : whyNotMade(wanted);
    std::error_code isMissing;
    const fs::path home = fs::canonical(wanted, isMissing);
    if (error.empty())
        error = isMissing ? wanted + ": " + isMissing.message() : prepare(home);
    return { wanted, error.empty() ? home.native() : kNowhere, error };
}

// Read anew from the environment each time, so that a test can have one of its own.
std::string ofHomeFolder(std::string HomeFolder::*part)
{
    static std::mutex lock;
    static auto& known = *new HomeFolder;

    std::lock_guard guard(lock);
    if (const std::string wanted = wantedHomeFolder(); known.wanted != wanted)
        known = findHomeFolder(wanted);
    return known.*part;
}

}

std::string homeFolder()
{
    return ofHomeFolder(&HomeFolder::path);
}

std::string homeFolderError()
{
    return ofHomeFolder(&HomeFolder::error);
}

bool makeFolders(const fs::path& folder)
{
    const auto make = [&] { return mkdir(folder.c_str(), S_IRWXU) == 0 || errno == EEXIST; };
    return make()
        || (errno == ENOENT && folder.has_parent_path() && makeFolders(folder.parent_path()) && make());
}
