#pragma once

#include "standins/windows/input.h"
#include "standins/windows/window.h"

// The message queue and its timers.

struct MSG
{
    HWND hwnd;
    UINT message;
    WPARAM wParam;
    LPARAM lParam;
    DWORD time;
    POINT pt;
};

constexpr UINT PM_NOREMOVE = 0;
constexpr UINT PM_REMOVE = 1;
constexpr UINT PM_NOYIELD = 2;

// Posted messages and input come in their order, WM_PAINT when there is nothing else, timers last. A range of
// 0 to 0 takes every message; a window takes its own messages and those of its children.
//
// The window that a key or a click is for is found out here, so that it reaches the window that has the
// focus, or lies under the cursor, when its turn comes. Taking a click activates its window first.
STANDIN_API BOOL PeekMessageW(MSG* message, HWND window, UINT first, UINT last, UINT remove);

// Waits until there is a message: one already posted, one from another thread, or a due timer. 0 for WM_QUIT.
STANDIN_API BOOL GetMessageW(MSG* message, HWND window, UINT first, UINT last);
STANDIN_API BOOL PostMessageW(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
STANDIN_API void PostQuitMessage(INT exitCode);
// Queues the character of a key that was pressed: before all that waits.
STANDIN_API BOOL TranslateMessage(const MSG* message);
STANDIN_API LRESULT DispatchMessageW(const MSG* message);
STANDIN_API BOOL TranslateMDISysAccel(HWND client, MSG* message);
STANDIN_API INT TranslateAcceleratorW(HWND window, HACCEL table, MSG* message);

using TIMERPROC = void (*)(HWND window, UINT message, UINT_PTR id, DWORD time);

// Without a window the id is not looked at and a fresh one is answered. A timer posts at most one message
// that waits; KillTimer leaves that message in the queue.
STANDIN_API UINT_PTR SetTimer(HWND window, UINT_PTR id, UINT milliseconds, TIMERPROC procedure);
STANDIN_API BOOL KillTimer(HWND window, UINT_PTR id);
