/*
 * Lists the entries of a folder that match a pattern. FindFirstFileW takes the path apart, gathers
 * and sorts the matching names and puts them into a FileSearch behind a handle; FindNextFileW
 * takes one entry after another from it, and FindClose ends it. The names are fixed at the start,
 * but the facts of an entry are read only when its turn comes.
 */
#include "standins/windows/errors.h"
#include "standins/windows/kernel/drives.h"
#include "standins/windows/kernel/file_facts.h"
#include "standins/windows/kernel/kernel_object.h"
#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/kernel/utf8.h"
#include <algorithm>
#include <filesystem>
#include <vector>

namespace fs = std::filesystem;

namespace {

// The entries of a folder that match a pattern, as they were when the search began, in the order of their
// names.
class FileSearch : public KernelObject
{
public:
    FileSearch(std::string folder, std::vector<std::u16string> names)
        : m_folder(std::move(folder))
        , m_names(std::move(names))
    {
    }

    bool next(WIN32_FIND_DATAW& data)
    {
        while (m_position < m_names.size()) {
            const std::u16string& name = m_names[m_position++];
            // What has gone since the search began is passed over.
            WIN32_FILE_ATTRIBUTE_DATA facts;
            // cFileName has MAX_PATH units with the terminator, so a name of that length or more
            // does not fit and is passed over too.
            if (name.size() >= MAX_PATH || !readFileFacts(m_folder + "/" + narrowName(name), facts))
                continue;
            data = { .dwFileAttributes = facts.dwFileAttributes,
                .ftCreationTime = facts.ftCreationTime,
                .ftLastAccessTime = facts.ftLastAccessTime,
                .ftLastWriteTime = facts.ftLastWriteTime,
                .nFileSizeHigh = facts.nFileSizeHigh,
                .nFileSizeLow = facts.nFileSizeLow,
                .dwReserved0 = 0,
                .dwReserved1 = 0,
                .cFileName = {},
                .cAlternateFileName = {} };
            // The empty cFileName above filled the array with zeros, so the copied name is
            // terminated.
            std::ranges::copy(name, data.cFileName);
            return true;
        }
        return false;
    }

private:
    std::string m_folder;
    std::vector<std::u16string> m_names;
    std::size_t m_position = 0;
};

// A star stands for any number of units and ? for exactly one; case does not matter. On a mismatch
// the last star takes one unit more and the rest is tried again. For abcb and *b, the b at index 1
// fits but c follows, so the star grows until the last b ends the name.
bool matches(std::u16string_view name, std::u16string_view pattern)
{
    std::size_t at = 0;
    std::size_t afterStar = pattern.npos;
    std::size_t retryAt = 0;
    std::size_t next = 0;
    while (at < name.size()) {
        if (next < pattern.size() && pattern[next] == u'*') {
            afterStar = ++next;
            retryAt = at;
        } else if (next < pattern.size()
            && (pattern[next] == u'?' || toLower(pattern[next]) == toLower(name[at]))) {
            ++next;
            ++at;
        } else if (afterStar != pattern.npos) {
            next = afterStar;
            at = ++retryAt;
        } else {
            return false;
        }
    }
    // The name is used up, so only stars, which can stand for nothing, may be left.
    return pattern.find_first_not_of(u'*', next) == pattern.npos;
}

}

HANDLE FindFirstFileW(const WCHAR* path, WIN32_FIND_DATAW* data)
{
    const std::u16string_view whole = path ? path : u"";
    // Without a separator npos + 1 is 0, and the whole path is the pattern, searched for in the
    // current folder.
    const std::size_t nameStart = whole.find_last_of(u"\\/:") + 1;
    std::u16string_view pattern = whole.substr(nameStart);
    const std::string folder = toHostPath(nameStart ? whole.substr(0, nameStart) : u".");
    std::error_code error;
    if (pattern.empty() || folder.empty() || !fs::is_directory(folder, error)) {
        SetLastError(pattern.empty() ? ERROR_FILE_NOT_FOUND : ERROR_PATH_NOT_FOUND);
        return INVALID_HANDLE_VALUE;
    }
    // A name without a dot matches as well: once every name had one.
    if (pattern == u"*.*")
        pattern = u"*";

    std::vector<std::u16string> names;
    for (const char16_t* own : { u".", u".." })
        if (matches(own, pattern))
            names.push_back(own);
    const std::size_t ownCount = names.size();
    for (auto entry = fs::directory_iterator(folder, error); !error && entry != fs::directory_iterator();
         entry.increment(error)) {
        std::u16string name = widenRealName(entry->path().filename().native());
        if (matches(name, pattern))
            names.push_back(std::move(name));
    }
    if (error) {
        // failWithSystemError reads errno, which the calls that take an error_code need not leave
        // set.
        errno = error.value();
        failWithSystemError();
        return INVALID_HANDLE_VALUE;
    }
    // The folder's own . and .. stay in front. Names that differ only in case are equal in the
    // first half of the pair, and the second half gives them a fixed order.
    std::ranges::sort(names.begin() + ownCount, names.end(), {},
        [](const std::u16string& name) { return std::pair(toLower(name), name); });

    const auto search = std::make_shared<FileSearch>(folder, std::move(names));
    // The first entry is read before a handle exists, so a search without a result leaves nothing
    // to close.
    if (!search->next(*data)) {
        SetLastError(ERROR_FILE_NOT_FOUND);
        return INVALID_HANDLE_VALUE;
    }
    return openHandle(search);
}

BOOL FindNextFileW(HANDLE handle, WIN32_FIND_DATAW* data)
{
    const auto search = objectOf<FileSearch>(handle);
    if (!search)
        return FALSE;
    if (search->next(*data))
        return TRUE;
    SetLastError(ERROR_NO_MORE_FILES);
    return FALSE;
}

BOOL FindClose(HANDLE handle)
{
    return objectOf<FileSearch>(handle) && closeHandle(handle);
}
