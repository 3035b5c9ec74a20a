#pragma once

#include "framework/platform/files/vol_entry.h"
#include <vector>

struct ITEMIDLIST;

namespace Zalmo {

class CFile;

// The folders that a system has for all users together and for each.
enum class SystemFolder : int32_t {
    Current = 0,
    System = 1,
    Temporary = 2,
    // Two more uses of the temporary folder.
    TemporaryItems = 3,
    Swap = 4,
    Desktop = 5,
    Documents = 6,
    Windows = 7,
    ApplicationData = 8,
    Programs = 9,
    CommonPrograms = 10,
    LocalApplicationData = 11,
    SharedApplicationData = 12,
    Programs32 = 13,
    CommonPrograms32 = 14,
};

// A folder. Its path ends in '\'.
class CDirectory : public CVolEntry
{
public:
    CDirectory() = default;
    explicit CDirectory(const CVolEntry& entry);
    // The folder that many levels above the entry, but no higher than its root.
    CDirectory(const CVolEntry& entry, uint32_t levelsUp);
    // Without a folder there ERROR_DIRECTORY is thrown, or one is made.
    explicit CDirectory(const CStr& path);
    CDirectory(const CDirectory& parent, const CStr& name, IfMissing);
    explicit CDirectory(SystemFolder);
    // The place for temporary files on the volume of that root: the temporary folder when it lies there, else
    // the root itself. Of the other folders only those of the system and for application data are known here.
    CDirectory(SystemFolder, const CVolEntry& root);

    bool exists() const override { return CVolEntry::isDirectory(); }
    bool isFile() const override { return false; }
    bool isDirectory() const override { return true; }
    void remove() const override;
    virtual bool isRoot() const;

    // Becomes the folder at the path; Create also makes the folders above. Without a folder nothing changes.
    bool resolvePath(const CStr& path, IfMissing = IfMissing::Fail);
    // Becomes the folder that the shell shows as that item, or the one a shortcut leads to.
    bool resolveShellItem(const ITEMIDLIST* item);

    std::vector<CVolEntry> getChildren() const;
    // False when it is not there, cannot be made or is of the other kind.
    bool getSubdirectory(const CStr& name, CDirectory& directory, IfMissing) const;
    bool getFile(const CStr& name, CFile& file, IfMissing) const;
    bool containsEntry(const CStr& name) const;
    bool containsDirectory(const CStr& name) const;
    bool containsFile(const CStr& name) const;
    // An empty folder has no children.
    std::u16string childPath(const CStr& name) const;
};

}
