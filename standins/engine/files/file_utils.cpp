#include "standins/engine/file_utils.h"

#include "standins/windows/files.h"
#include "standins/windows/modules.h"

namespace VxCore {

namespace {

FileSpec programFolder()
{
    char16_t path[1024] = {};
    GetModuleFileNameW(nullptr, path, std::size(path));
    return FileSpec(path).getParent();
}

FileSpec systemFolder(INT number)
{
    char16_t path[MAX_PATH] = {};
    SHGetSpecialFolderPathW(nullptr, path, number, TRUE);
    return FileSpec(path);
}

}

FileSpec FileUtils::getSpecialDir(int number)
{
    switch (number) {
    case Startup:
    case Package:
        return programFolder();
    case AllUsersData:
        return systemFolder(CSIDL_COMMON_APPDATA);
    case UserData:
        return systemFolder(CSIDL_APPDATA);
    case CommonFiles:
    case SharedScripts:
        return systemFolder(CSIDL_PROGRAM_FILES_COMMON);
    default:
        return {};
    }
}

}
