/*
 * Answers where the well-known folders are, as Windows paths. The system folders are fixed texts,
 * the current one is asked of the host, and the special ones come from a table whose entries are
 * completed with the folder of the user. Each answer leaves through writeText.
 */
#include "standins/windows/errors.h"
#include "standins/windows/files.h"
#include "standins/windows/kernel/home_folder.h"
#include "standins/windows/kernel/out_text.h"
#include "standins/windows/kernel/utf8.h"
#include <algorithm>
#include <filesystem>
#include <pwd.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

struct SpecialFolder
{
    INT id;
    // A path without a drive lies in the folder of the user.
    std::u16string_view path;
};

// An entry counts as complete only if it starts with C: in just this form. The empty path is the
// user's folder itself.
constexpr SpecialFolder kSpecialFolders[] = {
    { CSIDL_PROFILE, u"" },
    { CSIDL_PERSONAL, u"\\Documents" },
    { CSIDL_DESKTOPDIRECTORY, u"\\Desktop" },
    { CSIDL_APPDATA, u"\\AppData\\Roaming" },
    { CSIDL_LOCAL_APPDATA, u"\\AppData\\Local" },
    { CSIDL_COMMON_APPDATA, u"C:\\ProgramData" },
    { CSIDL_PROGRAM_FILES, u"C:\\Program Files" },
    { CSIDL_PROGRAM_FILESX86, u"C:\\Program Files (x86)" },
    { CSIDL_PROGRAM_FILES_COMMON, u"C:\\Program Files\\Common Files" },
    { CSIDL_PROGRAM_FILES_COMMONX86, u"C:\\Program Files (x86)\\Common Files" },
};

const std::u16string& userFolder()
{
    // Runs once, on the first call, even with several threads; later calls share the text, which
    // is never destroyed.
    static const auto& folder = *new std::u16string([] {
        const passwd* user = getpwuid(getuid());
        const std::u16string path =
            u"C:\\Users\\" + (user && user->pw_name ? widenName(user->pw_name) : u"User");
        // Programs expect that every user has these.
        for (const char16_t* folder : { u"\\Desktop", u"\\Documents" })
            makeFolders(toHostPath(path + folder));
        return path;
    }());
    return folder;
}

}

UINT GetSystemDirectoryW(WCHAR* buffer, UINT size)
{
    return writeText(u"C:\\Windows\\System32", buffer, size);
}

UINT GetWindowsDirectoryW(WCHAR* buffer, UINT size)
{
    return writeText(u"C:\\Windows", buffer, size);
}

DWORD GetTempPathW(DWORD size, WCHAR* buffer)
{
    // The separator at the end belongs to the answer, since callers append a file name directly.
    return writeText(u"C:\\Temp\\", buffer, size);
}

DWORD GetCurrentDirectoryW(DWORD size, WCHAR* buffer)
{
    std::error_code error;
    const fs::path folder = fs::current_path(error);
    if (error) {
        SetLastError(ERROR_PATH_NOT_FOUND);
        return 0;
    }
    return writeText(toWindowsPath(folder.native()), buffer, size);
}

BOOL SHGetSpecialFolderPathW(HWND, WCHAR* buffer, INT id, BOOL create)
{
    const auto* folder = std::ranges::find(kSpecialFolders, id, &SpecialFolder::id);
    if (folder == std::end(kSpecialFolders))
        return FALSE;
    std::u16string path(folder->path);
    if (!path.starts_with(u"C:"))
        path.insert(0, userFolder());
    // The terminator needs a place too: with a MAX_PATH of 260, a path of 259 units still fits.
    if (path.size() >= MAX_PATH)
        return FALSE;

    // Callers that do not ask whether it is there must not end up in another place.
    writeText(path, buffer, MAX_PATH);
    const std::string hostPath = toHostPath(path);
    std::error_code error;
    // makeFolders is also content when something else has the name already, so a last look makes
    // sure that it is a folder. Without create, nothing is made and a missing folder gives FALSE,
    // though the buffer is filled.
    return (!create || makeFolders(hostPath)) && fs::is_directory(hostPath, error);
}
