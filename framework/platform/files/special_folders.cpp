/*
 * Asks Windows for its well-known folders and gives each path the same form, with backslashes and
 * a separator at the end, so that a name can be appended directly.
 */
#include "framework/platform/files/special_folders.h"

#include "framework/core/process/process.h"
#include "framework/platform/files/ask_for_path.h"
#include "framework/platform/files/path.h"
#include "standins/windows/errors.h"

namespace Zalmo {

namespace {

std::u16string asFolder(std::u16string path)
{
    slashesToBackslashes(path);
    appendPathSeparator(path);
    return path;
}

}

std::u16string getSystemDirectoryPath()
{
    return asFolder(askForPath(GetSystemDirectoryW));
}

std::u16string getWindowsDirectoryPath()
{
    return asFolder(askForPath(GetWindowsDirectoryW));
}

std::u16string getTempPath()
{
    // GetTempPathW takes the size before the buffer, the reverse of the order in which askForPath
    // passes them.
    return asFolder(askForPath([](WCHAR* path, DWORD size) { return GetTempPathW(size, path); }));
}

std::u16string getCurrentDirectoryPath()
{
    return asFolder(askForPath([](WCHAR* path, DWORD size) { return GetCurrentDirectoryW(size, path); }));
}

std::u16string getSpecialFolderPath(INT folder, bool create)
{
    // The process's window becomes the owner of anything the shell shows; without a process there
    // is no owner.
    CProcess* process = CProcess::getCurrent();
    char16_t path[MAX_PATH] = {};
    OSThrowFalse(
        SHGetSpecialFolderPathW(process ? process->getWindowHandle() : nullptr, path, folder, create),
        ERROR_PATH_NOT_FOUND);
    return asFolder(path);
}

}
