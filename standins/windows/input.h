#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"

// Keys, mouse buttons, the cursor's place and the mouse capture.

constexpr INT VK_LBUTTON = 0x01;
constexpr INT VK_RBUTTON = 0x02;
constexpr INT VK_CANCEL = 0x03;
constexpr INT VK_MBUTTON = 0x04;
constexpr INT VK_XBUTTON1 = 0x05;
constexpr INT VK_XBUTTON2 = 0x06;
constexpr INT VK_BACK = 0x08;
constexpr INT VK_TAB = 0x09;
constexpr INT VK_RETURN = 0x0D;
constexpr INT VK_SHIFT = 0x10;
constexpr INT VK_CONTROL = 0x11;
constexpr INT VK_MENU = 0x12;
constexpr INT VK_PAUSE = 0x13;
constexpr INT VK_CAPITAL = 0x14;
constexpr INT VK_ESCAPE = 0x1B;
constexpr INT VK_SPACE = 0x20;
constexpr INT VK_PRIOR = 0x21;
constexpr INT VK_NEXT = 0x22;
constexpr INT VK_END = 0x23;
constexpr INT VK_HOME = 0x24;
constexpr INT VK_LEFT = 0x25;
constexpr INT VK_UP = 0x26;
constexpr INT VK_RIGHT = 0x27;
constexpr INT VK_DOWN = 0x28;
constexpr INT VK_SNAPSHOT = 0x2C;
constexpr INT VK_INSERT = 0x2D;
constexpr INT VK_DELETE = 0x2E;
constexpr INT VK_LWIN = 0x5B;
constexpr INT VK_RWIN = 0x5C;
constexpr INT VK_NUMPAD0 = 0x60;
constexpr INT VK_MULTIPLY = 0x6A;
constexpr INT VK_ADD = 0x6B;
constexpr INT VK_SUBTRACT = 0x6D;
constexpr INT VK_DECIMAL = 0x6E;
constexpr INT VK_DIVIDE = 0x6F;
constexpr INT VK_F1 = 0x70;
constexpr INT VK_F4 = 0x73;
constexpr INT VK_F10 = 0x79;
constexpr INT VK_F12 = 0x7B;
constexpr INT VK_NUMLOCK = 0x90;
constexpr INT VK_SCROLL = 0x91;
constexpr INT VK_OEM_4 = 0xDB;

// The top bit says that the key is down: as of the message taken last, or at this moment. The lowest bit of
// GetKeyState says that it is switched on, that of GetAsyncKeyState that it went down since the last call.
STANDIN_API int16_t GetKeyState(INT key);
STANDIN_API int16_t GetAsyncKeyState(INT key);
// 256 bytes, as of the message taken last: the top bit and the lowest bit.
STANDIN_API BOOL GetKeyboardState(BYTE* keys);

constexpr UINT MAPVK_VK_TO_VSC = 0;
constexpr UINT MAPVK_VSC_TO_VK = 1;
// Without the keys that are held: the capital letter, the sign of the unshifted key. Dead keys have the top
// bit set.
constexpr UINT MAPVK_VK_TO_CHAR = 2;
STANDIN_API UINT MapVirtualKeyW(UINT code, UINT kind);

STANDIN_API BOOL GetCursorPos(POINT* position);
STANDIN_API BOOL SetCursorPos(INT x, INT y);
STANDIN_API HWND GetCapture();
STANDIN_API HWND SetCapture(HWND window);
STANDIN_API BOOL ReleaseCapture();

STANDIN_API UINT GetDoubleClickTime();
STANDIN_API UINT GetCaretBlinkTime();
