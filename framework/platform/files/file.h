#pragma once

#include "framework/platform/files/vol_entry.h"

namespace Zalmo {

// A file. To read and write it, open a CFilePort or a CFileContainer on it; framework/core/whole_file.h
// replaces all of it at once.
class CFile : public CVolEntry
{
public:
    CFile() = default;
    explicit CFile(const CVolEntry& entry)
        : CVolEntry(entry)
    {
    }
    // Without a file there ERROR_FILE_NOT_FOUND is thrown, or an empty file is made.
    explicit CFile(const CStr& path);
    CFile(const CDirectory& directory, const CStr& name, IfMissing);

    bool exists() const override { return CVolEntry::isFile(); }
    bool isFile() const override { return true; }
    bool isDirectory() const override { return false; }

    // Becomes the file at the path; Create also makes the folders above. Without a file nothing changes.
    bool resolvePath(const CStr& path, IfMissing = IfMissing::Fail);
};

}
