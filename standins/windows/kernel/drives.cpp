/*
 * Translates between Windows paths and places in the real file system, with C: for the home folder
 * and Z: for the root of the host. findPlace completes relative paths with the current folder,
 * partsOf breaks up the rest, and resolve joins it to the root of the drive, matching letter case
 * where that is asked for. The functions that take a WCHAR pointer also set the last error.
 */
#include "standins/windows/kernel/drives.h"

#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/kernel/folder_names.h"
#include "standins/windows/kernel/home_folder.h"
#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/kernel/utf8.h"
#include <algorithm>
#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <unistd.h>
#include <vector>

namespace fs = std::filesystem;

namespace {

bool isSeparator(char16_t unit)
{
    return unit == u'\\' || unit == u'/';
}

// Separators in a row and single dots add nothing, and a\..\..\b gives just b.
std::vector<std::string> partsOf(std::u16string_view path)
{
    std::vector<std::string> parts;
    while (!path.empty()) {
        const auto end = std::ranges::find_if(path, isSeparator);
        const std::string part = narrowName({ path.begin(), end });
        path.remove_prefix(std::min<std::size_t>(end - path.begin() + 1, path.size()));
        // The way up ends at the root of the drive, so no path leaves the folder behind C:.
        if (part == ".." && !parts.empty())
            parts.pop_back();
        else if (!part.empty() && part != "." && part != "..")
            parts.push_back(part);
    }
    return parts;
}

bool exists(const std::string& path)
{
    return faccessat(AT_FDCWD, path.c_str(), F_OK, AT_SYMLINK_NOFOLLOW) == 0;
}

enum class LetterCase { Any, AsWritten };

std::string resolve(std::string root, const std::vector<std::string>& parts, LetterCase letterCase)
{
    std::string asWritten = root;
    for (const std::string& part : parts)
        asWritten += "/" + part;
    if (parts.empty())
        return root.empty() ? "/" : root;
    // The spelling given wins when it exists, which saves the search through the folders.
    // AsWritten does not look for other spellings, so a new file keeps the case it was given.
    if (letterCase == LetterCase::AsWritten || exists(asWritten))
        return asWritten;

    std::string path = std::move(root);
    // Each part is looked up in the folder found for the parts before it, so a folder written in
    // another case does not spoil the rest.
    for (const std::string& part : parts)
        path += "/" + (exists(path + "/" + part) ? part : findIgnoringCase(path + "/", part));
    return path;
}

std::string findPlace(std::u16string_view path, LetterCase onRealDrive)
{
    // A name with a terminator inside would be cut there and mean another file.
    if (path.empty() || path.find(u'\0') != path.npos)
        return {};
    // Network names begin with two separators and have no place here.
    if (path.size() >= 2 && isSeparator(path[0]) && isSeparator(path[1]))
        return {};

    std::u16string whole;
    if (path.size() < 2 || path[1] != u':') {
        std::error_code error;
        whole = toWindowsPath(fs::current_path(error).native());
        // A leading separator means the root of the current drive, so of the current folder only
        // C: or Z: is kept.
        whole = isSeparator(path[0]) ? whole.substr(0, 2) : whole + u'\\';
        whole += path;
        path = whole;
    }
    const char16_t drive = toUpper(path[0]);
    // Behind C: other spellings are tried even for exact paths; onRealDrive is for Z: alone.
    if (drive == u'C')
        return resolve(homeFolder(), partsOf(path.substr(2)), LetterCase::Any);
    if (drive == u'Z')
        return resolve("", partsOf(path.substr(2)), onRealDrive);
    return {};
}

std::string requirePlace(std::string place)
{
    if (place.empty())
        SetLastError(ERROR_PATH_NOT_FOUND);
    return place;
}

}

std::string toHostPath(std::u16string_view path)
{
    return findPlace(path, LetterCase::Any);
}

std::string toExactHostPath(std::u16string_view path)
{
    return findPlace(path, LetterCase::AsWritten);
}

std::u16string toWindowsPath(std::string_view hostPath)
{
    std::error_code error;
    std::string path = fs::absolute(hostPath, error).lexically_normal();
    const std::string home = homeFolder();
    // The character after the home folder must be a separator, or /home/me2 would pass for a part
    // of /home/me.
    const bool isInHome = path.starts_with(home) && (path.size() == home.size() || path[home.size()] == '/');
    std::u16string result = isInHome ? u"C:" : u"Z:";
    result += widenRealName(isInHome ? std::string_view(path).substr(home.size()) : path);
    // The home folder itself leaves only the drive and needs the separator of its root.
    if (result.size() == 2)
        result += u'/';
    std::ranges::replace(result, u'/', u'\\');
    return result;
}

std::string hostPathOf(const WCHAR* windowsPath)
{
    return requirePlace(windowsPath ? toHostPath(windowsPath) : std::string());
}

std::string exactHostPathOf(const WCHAR* windowsPath)
{
    return requirePlace(windowsPath ? toExactHostPath(windowsPath) : std::string());
}

BOOL failWithSystemError()
{
    constexpr std::pair<int, DWORD> kErrors[] = {
        { ENOENT, ERROR_FILE_NOT_FOUND },
        { ENOTDIR, ERROR_PATH_NOT_FOUND },
        { ELOOP, ERROR_PATH_NOT_FOUND },
        { EACCES, ERROR_ACCESS_DENIED },
        { EPERM, ERROR_ACCESS_DENIED },
        { EROFS, ERROR_ACCESS_DENIED },
        { EISDIR, ERROR_ACCESS_DENIED },
        { EBUSY, ERROR_SHARING_VIOLATION },
        { EEXIST, ERROR_ALREADY_EXISTS },
        { ENOTEMPTY, ERROR_DIR_NOT_EMPTY },
        { ENOSPC, ERROR_DISK_FULL },
        { EDQUOT, ERROR_DISK_FULL },
        { ENAMETOOLONG, ERROR_INVALID_NAME },
        { EXDEV, ERROR_NOT_SAME_DEVICE },
        { EBADF, ERROR_ACCESS_DENIED },
        { ENOMEM, ERROR_NOT_ENOUGH_MEMORY },
    };
    // errno must still be that of the failed call, so nothing that may change it can come in
    // between. Several errors share one code, and unlisted ones become ERROR_GEN_FAILURE.
    const auto* found = std::ranges::find(kErrors, errno, &std::pair<int, DWORD>::first);
    SetLastError(found == std::end(kErrors) ? ERROR_GEN_FAILURE : found->second);
    return FALSE;
}
