#pragma once

#include "standins/windows/files.h"

// What the system tells about the entry at a real path. False, with the last error set, when there is none.
bool readFileFacts(const std::string& hostPath, WIN32_FILE_ATTRIBUTE_DATA& facts);
