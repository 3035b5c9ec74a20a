#pragma once

#include "framework/platform/files/vol_entry.h"

namespace Zalmo {

// The facts about an entry at one moment. What cannot be read counts as a hidden, empty file.
struct CFileInfo
{
    CFileInfo() = default;
    explicit CFileInfo(const CVolEntry& entry);

    CEntryTimes times;
    bool isDirectory = false;
    uint64_t size = 0;
    bool isReadOnly = false;
    bool isHidden = true;
};

}
