#include "framework/platform/files/file_info.h"

#include "standins/windows/files.h"

namespace Zalmo {

CFileInfo::CFileInfo(const CVolEntry& entry)
    : times(entry.getTimes())
{
    WIN32_FILE_ATTRIBUTE_DATA facts;
    if (!GetFileAttributesExW(entry.widePath().c_str(), GetFileExInfoStandard, &facts))
        return;
    isDirectory = facts.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY;
    size = static_cast<uint64_t>(facts.nFileSizeHigh) << 32 | facts.nFileSizeLow;
    isReadOnly = facts.dwFileAttributes & FILE_ATTRIBUTE_READONLY;
    isHidden = facts.dwFileAttributes & FILE_ATTRIBUTE_HIDDEN;
}

}
