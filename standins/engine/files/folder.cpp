#include "standins/engine/folder.h"

#include "standins/windows/files.h"
#include <algorithm>

namespace VxCore {

FileFilter::~FileFilter() = default;

std::vector<FileSpec> Folder::list(const FileSpec& folder, const String& pattern)
{
    std::vector<FileSpec> entries;
    // Without a folder, the pattern would be looked for at the root of the disk.
    if (folder.isEmpty())
        return entries;
    const String path = folder.getPath() + u"\\";
    WIN32_FIND_DATAW found {};
    HANDLE search = FindFirstFileW((path + pattern).data(), &found);
    for (BOOL isFound = search != INVALID_HANDLE_VALUE; isFound; isFound = FindNextFileW(search, &found))
        if (found.cFileName != std::u16string_view(u".") && found.cFileName != std::u16string_view(u".."))
            entries.emplace_back(path + found.cFileName);
    if (search != INVALID_HANDLE_VALUE)
        FindClose(search);
    std::sort(entries.begin(), entries.end(),
        [](const FileSpec& left, const FileSpec& right) { return left.getPath() < right.getPath(); });
    return entries;
}

int Folder::iterate(const FileSpec& folder, FileFilter& filter)
{
    if (!folder.isFolder())
        return kFileNotFound;
    for (const FileSpec& file : list(folder, filter.getPattern()))
        if (file.isFile())
            if (int code = filter.onFile(file))
                return code;
    for (const FileSpec& inner : list(folder, u"*"))
        if (inner.isFolder())
            if (int code = filter.onFolder(inner))
                return code;
    return kDone;
}

}
