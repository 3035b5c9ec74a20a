#include "framework/platform/files/directory.h"

#include "framework/core/errors/exception.h"
#include "framework/platform/files/file.h"
#include "framework/platform/files/path.h"
#include "framework/platform/files/path_text.h"
#include "framework/platform/files/shell_actions.h"
#include "framework/platform/files/special_folders.h"
#include "framework/platform/files/volume.h"
#include "standins/windows/errors.h"
#include "standins/windows/files.h"

namespace Zalmo {

namespace {

struct ShellFolder
{
    SystemFolder folder;
    INT id;
};

constexpr ShellFolder kShellFolders[] = {
    { SystemFolder::Desktop, CSIDL_DESKTOPDIRECTORY },
    { SystemFolder::Documents, CSIDL_PERSONAL },
    { SystemFolder::ApplicationData, CSIDL_APPDATA },
    { SystemFolder::Programs, CSIDL_PROGRAM_FILES },
    { SystemFolder::CommonPrograms, CSIDL_PROGRAM_FILES_COMMON },
    { SystemFolder::LocalApplicationData, CSIDL_LOCAL_APPDATA },
    { SystemFolder::SharedApplicationData, CSIDL_COMMON_APPDATA },
    { SystemFolder::Programs32, CSIDL_PROGRAM_FILESX86 },
    { SystemFolder::CommonPrograms32, CSIDL_PROGRAM_FILES_COMMONX86 },
};

std::u16string pathOf(SystemFolder folder)
{
    switch (folder) {
    case SystemFolder::System:
        return getSystemDirectoryPath();
    case SystemFolder::Windows:
        return getWindowsDirectoryPath();
    case SystemFolder::Temporary:
    case SystemFolder::TemporaryItems:
    case SystemFolder::Swap:
        return getTempPath();
    default:
        break;
    }
    for (const ShellFolder& known : kShellFolders)
        if (known.folder == folder)
            return getSpecialFolderPath(known.id, true);
    return getCurrentDirectoryPath();
}

std::u16string pathOf(SystemFolder folder, const CVolEntry& root)
{
    switch (folder) {
    case SystemFolder::Temporary:
    case SystemFolder::TemporaryItems:
    case SystemFolder::Swap: {
        const std::u16string temporary = getTempPath();
        const CVolume volume(CVolEntry::atPath(temporary));
        return volume.getRootDirectory().isSamePath(root) ? temporary : root.widePath();
    }
    case SystemFolder::System:
    case SystemFolder::Windows:
    case SystemFolder::ApplicationData:
    case SystemFolder::LocalApplicationData:
    case SystemFolder::SharedApplicationData:
        return pathOf(folder);
    default:
        return getCurrentDirectoryPath();
    }
}

std::u16string levelsAbove(std::u16string path, uint32_t levels)
{
    parentPathLevels(path, levels);
    return path;
}

struct Search
{
    HANDLE handle;
    ~Search()
    {
        if (handle != INVALID_HANDLE_VALUE)
            FindClose(handle);
    }
};

}

CDirectory::CDirectory(const CVolEntry& entry)
    : CVolEntry(entry)
{
    appendPathSeparator(m_path);
}

CDirectory::CDirectory(const CVolEntry& entry, uint32_t levelsUp)
    : CDirectory(atPath(levelsAbove(entry.widePath(), levelsUp)))
{
}

CDirectory::CDirectory(const CStr& path)
    : CDirectory(atPath(pathFromText(path)))
{
    if (!exists())
        throw CSystemError(ERROR_DIRECTORY);
}

CDirectory::CDirectory(const CDirectory& parent, const CStr& name, IfMissing ifMissing)
    : CDirectory(atPath(parent.childPath(name)))
{
    if (ifMissing == IfMissing::Create && !CVolEntry::exists())
        OSThrowLastFalse(CreateDirectoryW(m_path.c_str(), nullptr));
    else if (!exists())
        throw CSystemError(ERROR_DIRECTORY);
}

CDirectory::CDirectory(SystemFolder folder)
    : CDirectory(atPath(pathOf(folder)))
{
}

CDirectory::CDirectory(SystemFolder folder, const CVolEntry& root)
    : CDirectory(atPath(pathOf(folder, root)))
{
}

void CDirectory::remove() const
{
    // What a link leads to belongs to another folder.
    if (!(GetFileAttributesW(m_path.c_str()) & FILE_ATTRIBUTE_REPARSE_POINT))
        for (const CVolEntry& child : getChildren())
            child.remove();
    OSThrowLastFalse(RemoveDirectoryW(m_path.c_str()));
}

bool CDirectory::isRoot() const
{
    const CPathParts parts = splitPath(m_path);
    return parts.root.size() == m_path.size() && !isEmpty();
}

bool CDirectory::resolvePath(const CStr& path, IfMissing ifMissing)
{
    const CDirectory wanted(atPath(pathFromText(path)));
    if (wanted.exists()) {
        *this = wanted;
        return true;
    }
    CDirectory parent;
    CStr name;
    return ifMissing == IfMissing::Create && splitPathText(wanted.getPath(), '\\', parent, name, ifMissing)
        && parent.getSubdirectory(name, *this, ifMissing);
}

bool CDirectory::resolveShellItem(const ITEMIDLIST* item)
{
    std::u16string path = getShellItemPath(item);
    if (path.empty())
        return false;
    slashesToBackslashes(path);
    *this = CDirectory(atPath(std::move(path)));
    return true;
}

std::vector<CVolEntry> CDirectory::getChildren() const
{
    std::vector<CVolEntry> children;
    if (!exists())
        return children;
    WIN32_FIND_DATAW found;
    const Search search { FindFirstFileW((m_path + u'*').c_str(), &found) };
    if (search.handle == INVALID_HANDLE_VALUE) {
        if (GetLastError() != ERROR_FILE_NOT_FOUND)
            OSThrowLast();
        return children;
    }
    do {
        const std::u16string_view name = found.cFileName;
        if (name != u"." && name != u"..")
            children.push_back(atPath(m_path + found.cFileName));
    } while (FindNextFileW(search.handle, &found));
    if (GetLastError() != ERROR_NO_MORE_FILES)
        OSThrowLast();
    return children;
}

bool CDirectory::getSubdirectory(const CStr& name, CDirectory& directory, IfMissing ifMissing) const
{
    try {
        directory = CDirectory(*this, name, ifMissing);
        return true;
    } catch (const CSystemError&) {
        return false;
    }
}

bool CDirectory::getFile(const CStr& name, CFile& file, IfMissing ifMissing) const
{
    try {
        file = CFile(*this, name, ifMissing);
        return true;
    } catch (const CSystemError&) {
        return false;
    }
}

bool CDirectory::containsEntry(const CStr& name) const
{
    return entryKindAt(childPath(name)) != EntryKind::None;
}

bool CDirectory::containsDirectory(const CStr& name) const
{
    return entryKindAt(childPath(name)) == EntryKind::Directory;
}

bool CDirectory::containsFile(const CStr& name) const
{
    return entryKindAt(childPath(name)) == EntryKind::File;
}

std::u16string CDirectory::childPath(const CStr& name) const
{
    return isEmpty() ? std::u16string() : m_path + pathFromText(name);
}

}
