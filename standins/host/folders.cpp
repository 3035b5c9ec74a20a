/*
 * Asks Windows where the running program and the user's application data are, and derives the
 * preferences folder from the latter.
 */
#include "standins/host/folders.h"

#include "standins/windows/files.h"
#include "standins/windows/modules.h"

namespace host {

std::u16string programFile()
{
    char16_t path[1024] = {};
    GetModuleFileNameW(nullptr, path, std::size(path));
    return path;
}

std::u16string preferencesFolder()
{
    char16_t settings[MAX_PATH] = {};
    SHGetSpecialFolderPathW(nullptr, settings, CSIDL_APPDATA, TRUE);
    std::u16string folder = settings;
    // CreateDirectoryW makes one level at a time, so the outer folder comes first. Its failure on
    // an existing folder is ignored.
    for (const char16_t* part : { u"\\Oxbel", u"\\Lumivorex" })
        CreateDirectoryW((folder += part).c_str(), nullptr);
    return folder;
}

}
