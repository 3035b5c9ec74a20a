/*
 * Declares the styles and answers of a message box. A style combines one button set, one icon, a
 * default button and the modality: OK and Cancel with a question mark and the second button as
 * default is 1 + 0x20 + 0x100 = 0x121.
 */
#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

constexpr UINT MB_OK = 0;
constexpr UINT MB_OKCANCEL = 1;
constexpr UINT MB_ABORTRETRYIGNORE = 2;
constexpr UINT MB_YESNOCANCEL = 3;
constexpr UINT MB_YESNO = 4;
constexpr UINT MB_RETRYCANCEL = 5;
constexpr UINT MB_ICONERROR = 0x10;
constexpr UINT MB_ICONQUESTION = 0x20;
// Has the bits of both MB_ICONERROR and MB_ICONQUESTION, so icons must be compared as a whole.
constexpr UINT MB_ICONWARNING = 0x30;
constexpr UINT MB_ICONEXCLAMATION = MB_ICONWARNING;
constexpr UINT MB_ICONINFORMATION = 0x40;
constexpr UINT MB_DEFBUTTON2 = 0x100;
constexpr UINT MB_DEFBUTTON3 = 0x200;
constexpr UINT MB_APPLMODAL = 0;
constexpr UINT MB_SYSTEMMODAL = 0x1000;
constexpr UINT MB_TASKMODAL = 0x2000;
constexpr UINT MB_SETFOREGROUND = 0x10000;

// Answers start at 1, which leaves 0 free for none.
constexpr INT IDOK = 1;
constexpr INT IDCANCEL = 2;
constexpr INT IDABORT = 3;
constexpr INT IDRETRY = 4;
constexpr INT IDIGNORE = 5;
constexpr INT IDYES = 6;
constexpr INT IDNO = 7;

// Answers at once, with what the driver has prepared (windows_driver.h), else with the default button.
STANDIN_API INT MessageBoxW(HWND owner, const WCHAR* text, const WCHAR* caption, UINT style);
STANDIN_API BOOL MessageBeep(UINT kind);
