#pragma once

#include "framework/platform/files/vol_entry.h"

namespace Zalmo {

enum class Overwrite : uint8_t { No, Yes };

// Copies a file, or a folder with all that is in it, and answers the copy. Without a new name it keeps its
// own. A file that is there already stays when it is not to be overwritten (the answer is empty) or when it
// is the source itself. A folder does not go into itself: then ERROR_CANNOT_MAKE is thrown.
CVolEntry copyEntry(
    const CVolEntry& source, const CDirectory& destination, Overwrite, const CStr& newName = {});
// Overwrites files of the same name. Nothing happens unless there are two folders.
void copyDirectoryContents(const CDirectory& source, const CDirectory& destination);

}
