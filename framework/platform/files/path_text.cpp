#include "framework/platform/files/path_text.h"

#include "framework/platform/files/directory.h"
#include "framework/platform/files/file.h"
#include "framework/platform/files/path.h"
#include "framework/platform/files/volume.h"

namespace Zalmo {

bool pathExists(const CStr& path)
{
    return entryKindAt(pathFromText(path)) != EntryKind::None;
}

bool isFilePath(const CStr& path)
{
    return entryKindAt(pathFromText(path)) == EntryKind::File;
}

bool isDirectoryPath(const CStr& path)
{
    return entryKindAt(pathFromText(path)) == EntryKind::Directory;
}

bool resolveEntryPath(const CStr& path, CVolEntry& entry)
{
    const CVolEntry wanted = CVolEntry::atPath(pathFromText(path));
    if (!wanted.exists())
        return false;
    entry = wanted;
    return true;
}

bool resolveFileEntry(const CVolEntry& entry, CFile& file)
{
    return file.resolvePath(entry.getPath());
}

bool resolveDirectoryEntry(const CVolEntry& entry, CDirectory& directory)
{
    return directory.resolvePath(entry.getPath());
}

bool splitPathText(const CStr& path, char32_t separator, CDirectory& parent, CStr& name, IfMissing ifMissing)
{
    CStr text = CStr(path).localize();
    if (text.isNotEmpty() && *text.last() == separator)
        text.truncate(text.length() - 1);
    if (text.isEmpty())
        return false;

    CStrIterator split = text.end();
    if (!split.findPrevious(separator)) {
        const CVolume volume(CVolEntry::atPath(pathFromText(text)));
        if (!volume.exists())
            return false;
        parent = volume.getRootDirectory();
        name.clear();
        return true;
    }
    const CStr above = text.substringTo(split);
    name = text.substringFrom(++split);
    return parent.resolvePath(above, ifMissing);
}

bool splitPathTextAuto(const CStr& path, CDirectory& parent, CStr& name, IfMissing ifMissing)
{
    const CStr text = CStr(path).localize();
    return splitPathText(text, text.pathSeparator(), parent, name, ifMissing);
}

}
