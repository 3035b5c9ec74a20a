#pragma once

#include "standins/windows/types.h"
#include <string>

// Folders that the system knows. A failure throws its error.

namespace Zalmo {

std::u16string getSystemDirectoryPath();
std::u16string getWindowsDirectoryPath();
std::u16string getTempPath();
std::u16string getCurrentDirectoryPath();
// A folder of the shell by its CSIDL number.
std::u16string getSpecialFolderPath(INT folder, bool create);

}
