#pragma once

#include <string>

namespace host {

// Windows paths.
std::u16string programFile();

// Made when it is missing.
std::u16string preferencesFolder();

}
