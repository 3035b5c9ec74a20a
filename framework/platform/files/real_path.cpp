/*
 * Answers questions about paths by opening the entries and asking the system about the handles, so
 * that the spelling of a path does not matter. Both functions open through one small owner, which
 * closes its handle at the end of its life, and failed system calls end in a thrown error.
 */
#include "framework/platform/files/real_path.h"

#include "framework/platform/files/ask_for_path.h"
#include "framework/platform/files/directory.h"
#include "framework/platform/files/path.h"

namespace Zalmo {

namespace {

// Opened to be asked about, not to be read: no other program is kept from using the entry.
class AskedEntry
{
public:
    explicit AskedEntry(const CVolEntry& entry)
        : m_handle(
            CreateFileW(entry.widePath().c_str(), 0, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE,
                nullptr, OPEN_EXISTING, FILE_FLAG_BACKUP_SEMANTICS, nullptr))
    {
        // A throw here leaves no object, so the destructor never gets an invalid handle to close.
        OSThrowLastFalse(m_handle != INVALID_HANDLE_VALUE);
    }
    AskedEntry(const AskedEntry&) = delete;
    ~AskedEntry() { CloseHandle(m_handle); }

    HANDLE handle() const { return m_handle; }

private:
    HANDLE m_handle;
};

BY_HANDLE_FILE_INFORMATION factsOf(const CVolEntry& entry)
{
    BY_HANDLE_FILE_INFORMATION facts;
    // The temporary lives until the whole statement ends, so the handle is still open during the
    // call.
    OSThrowLastFalse(GetFileInformationByHandle(AskedEntry(entry).handle(), &facts));
    return facts;
}

}

std::u16string realFolderPath(const CDirectory& folder)
{
    const AskedEntry asked(folder);
    std::u16string path = askForPath([&](WCHAR* buffer, DWORD size) {
        return GetFinalPathNameByHandleW(asked.handle(), buffer, size, 0);
    });
    appendPathSeparator(path);
    return path;
}

bool isSameFile(const CVolEntry& left, const CVolEntry& right)
{
    const BY_HANDLE_FILE_INFORMATION first = factsOf(left);
    const BY_HANDLE_FILE_INFORMATION second = factsOf(right);
    // File indexes are unique only within one volume, so the serial number has to match as well.
    return first.dwVolumeSerialNumber == second.dwVolumeSerialNumber
        && first.nFileIndexHigh == second.nFileIndexHigh && first.nFileIndexLow == second.nFileIndexLow;
}

}
