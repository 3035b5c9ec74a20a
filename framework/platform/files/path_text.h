#pragma once

#include "framework/platform/files/vol_entry.h"

// Paths as texts from outside: what is there, and which entries they name.

namespace Zalmo {

class CFile;

bool pathExists(const CStr& path);
bool isFilePath(const CStr& path);
bool isDirectoryPath(const CStr& path);

// Each sets the entry and answers true when something of its kind is there.
bool resolveEntryPath(const CStr& path, CVolEntry& entry);
bool resolveFileEntry(const CVolEntry& entry, CFile& file);
bool resolveDirectoryEntry(const CVolEntry& entry, CDirectory& directory);

// The folder that holds what the path names, and its name there, which need not exist. Create makes the
// folder with all above it. A path without a separator means a volume and has no name.
bool splitPathText(
    const CStr& path, char32_t separator, CDirectory& parent, CStr& name, IfMissing = IfMissing::Fail);
// The separator is '/' when there is one in the path.
bool splitPathTextAuto(const CStr& path, CDirectory& parent, CStr& name, IfMissing = IfMissing::Fail);

}
