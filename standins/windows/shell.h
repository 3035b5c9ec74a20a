#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Opens a file with whatever the driver has installed for that (windows_driver.h), which is told the file
// and, behind a space, the parameters. 32 or less is a failure.
STANDIN_API HINSTANCE ShellExecuteA(HWND owner, const char* verb, const char* file, const char* parameters,
    const char* folder, INT showCommand);
STANDIN_API HINSTANCE ShellExecuteW(HWND owner, const WCHAR* verb, const WCHAR* file, const WCHAR* parameters,
    const WCHAR* folder, INT showCommand);

// A window that accepts files shows it in its extended style. Nothing drops any yet.
STANDIN_API void DragAcceptFiles(HWND window, BOOL accepts);
