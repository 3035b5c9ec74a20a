#pragma once

#include "standins/engine/file_spec.h"

namespace VxCore {

struct STANDIN_API FileUtils
{
    enum SpecialDir {
        Startup = 1,
        Package = 2,
        AllUsersData = 6,
        UserData = 7,
        CommonFiles = 8,
        SharedScripts = 11,
    };

    // The folder of the running program.
    static FileSpec getStartupDir() { return getSpecialDir(Startup); }
    // Empty for a number without a folder.
    static FileSpec getSpecialDir(int number);
};

}
