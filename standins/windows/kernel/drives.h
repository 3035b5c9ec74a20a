#pragma once

#include "standins/windows/types.h"
#include <string>

// The place of the path in the real file system; empty, with ERROR_PATH_NOT_FOUND, when it has none.
std::string hostPathOf(const WCHAR* windowsPath);
// The same for what is written, renamed or deleted.
std::string exactHostPathOf(const WCHAR* windowsPath);

// Turns errno into the last error of the thread. Answers FALSE, so that a failing call can return it.
BOOL failWithSystemError();
