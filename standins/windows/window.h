#pragma once

#include "standins/windows/window_class.h"

// Windows: making and finding them, their place, their order, who is active and who has the focus. All of it
// happens at once: the messages that a call leads to have been answered when it returns. A window belongs to
// the thread that made it; other threads may only post messages to it.

constexpr DWORD WS_OVERLAPPED = 0;
constexpr DWORD WS_MAXIMIZEBOX = 0x00010000;
constexpr DWORD WS_TABSTOP = 0x00010000;
constexpr DWORD WS_MINIMIZEBOX = 0x00020000;
constexpr DWORD WS_THICKFRAME = 0x00040000;
constexpr DWORD WS_SYSMENU = 0x00080000;
constexpr DWORD WS_HSCROLL = 0x00100000;
constexpr DWORD WS_VSCROLL = 0x00200000;
constexpr DWORD WS_DLGFRAME = 0x00400000;
constexpr DWORD WS_BORDER = 0x00800000;
constexpr DWORD WS_CAPTION = WS_BORDER | WS_DLGFRAME;
constexpr DWORD WS_MAXIMIZE = 0x01000000;
constexpr DWORD WS_CLIPCHILDREN = 0x02000000;
constexpr DWORD WS_CLIPSIBLINGS = 0x04000000;
constexpr DWORD WS_DISABLED = 0x08000000;
constexpr DWORD WS_VISIBLE = 0x10000000;
constexpr DWORD WS_MINIMIZE = 0x20000000;
constexpr DWORD WS_CHILD = 0x40000000;
constexpr DWORD WS_POPUP = 0x80000000;

constexpr DWORD WS_EX_DLGMODALFRAME = 0x00000001;
constexpr DWORD WS_EX_NOPARENTNOTIFY = 0x00000004;
constexpr DWORD WS_EX_TOPMOST = 0x00000008;
constexpr DWORD WS_EX_ACCEPTFILES = 0x00000010;
constexpr DWORD WS_EX_TRANSPARENT = 0x00000020;
constexpr DWORD WS_EX_MDICHILD = 0x00000040;
constexpr DWORD WS_EX_TOOLWINDOW = 0x00000080;
constexpr DWORD WS_EX_WINDOWEDGE = 0x00000100;
constexpr DWORD WS_EX_CLIENTEDGE = 0x00000200;
constexpr DWORD WS_EX_LAYERED = 0x00080000;
constexpr DWORD WS_EX_NOACTIVATE = 0x08000000;

constexpr INT CW_USEDEFAULT = INT32_MIN;

// WM_NCCREATE and WM_CREATE, lParam.
struct CREATESTRUCTW
{
    void* lpCreateParams;
    HINSTANCE hInstance;
    HMENU hMenu;
    HWND hwndParent;
    INT cy;
    INT cx;
    INT y;
    INT x;
    DWORD style;
    const WCHAR* lpszName;
    const WCHAR* lpszClass;
    DWORD dwExStyle;
};

// For a child window the menu is its id. The parent of any other window becomes its owner, or the top-level
// window that the parent is in.
STANDIN_API HWND CreateWindowExW(DWORD extendedStyle, const WCHAR* className, const WCHAR* title, DWORD style,
    INT x, INT y, INT width, INT height, HWND parent, HMENU menu, HINSTANCE instance, void* argument);
STANDIN_API BOOL DestroyWindow(HWND window);
STANDIN_API BOOL IsWindow(HWND window);

// Synchronous and re-entrant. Another thread's window gets nothing (0, with ERROR_ACCESS_DENIED).
STANDIN_API LRESULT SendMessageW(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

// Relatives. GetParent answers the owner of an owned top-level window.
STANDIN_API HWND GetParent(HWND window);
STANDIN_API BOOL IsChild(HWND parent, HWND window);
STANDIN_API HWND GetDesktopWindow();

constexpr UINT GA_PARENT = 1;
constexpr UINT GA_ROOT = 2;
constexpr UINT GA_ROOTOWNER = 3;
STANDIN_API HWND GetAncestor(HWND window, UINT kind);

constexpr UINT GW_HWNDFIRST = 0;
constexpr UINT GW_HWNDLAST = 1;
constexpr UINT GW_HWNDNEXT = 2;
constexpr UINT GW_HWNDPREV = 3;
constexpr UINT GW_OWNER = 4;
constexpr UINT GW_CHILD = 5;
STANDIN_API HWND GetWindow(HWND window, UINT relation);

using WNDENUMPROC = BOOL (*)(HWND window, LPARAM argument);

// From the front to the back; children with their own children. The procedure ends it by answering FALSE.
STANDIN_API BOOL EnumChildWindows(HWND parent, WNDENUMPROC procedure, LPARAM argument);
STANDIN_API BOOL EnumThreadWindows(DWORD thread, WNDENUMPROC procedure, LPARAM argument);
STANDIN_API HWND FindWindowW(const WCHAR* className, const WCHAR* title);

STANDIN_API INT GetClassNameW(HWND window, WCHAR* buffer, INT size);
STANDIN_API DWORD GetWindowThreadProcessId(HWND window, DWORD* process);

// What a window carries. An index of 0 and above is a place in the extra bytes of its class.
constexpr INT GWLP_WNDPROC = -4;
constexpr INT GWLP_HINSTANCE = -6;
constexpr INT GWLP_HWNDPARENT = -8;
constexpr INT GWLP_ID = -12;
constexpr INT GWL_STYLE = -16;
constexpr INT GWL_EXSTYLE = -20;
constexpr INT GWLP_USERDATA = -21;

STANDIN_API LONG_PTR GetWindowLongPtrW(HWND window, INT index);
STANDIN_API LONG_PTR SetWindowLongPtrW(HWND window, INT index, LONG_PTR value);
STANDIN_API LONG GetWindowLongW(HWND window, INT index);
STANDIN_API LONG SetWindowLongW(HWND window, INT index, LONG value);

STANDIN_API BOOL SetPropW(HWND window, const WCHAR* name, HANDLE value);
STANDIN_API HANDLE GetPropW(HWND window, const WCHAR* name);

STANDIN_API INT GetWindowTextLengthW(HWND window);
STANDIN_API INT GetWindowTextW(HWND window, WCHAR* buffer, INT size);
STANDIN_API BOOL SetWindowTextW(HWND window, const WCHAR* text);

constexpr DWORD LWA_COLORKEY = 1;
constexpr DWORD LWA_ALPHA = 2;
STANDIN_API BOOL SetLayeredWindowAttributes(HWND window, DWORD colorKey, BYTE alpha, DWORD flags);

// Place and order.
constexpr UINT SWP_NOSIZE = 0x001;
constexpr UINT SWP_NOMOVE = 0x002;
constexpr UINT SWP_NOZORDER = 0x004;
constexpr UINT SWP_NOREDRAW = 0x008;
constexpr UINT SWP_NOACTIVATE = 0x010;
constexpr UINT SWP_FRAMECHANGED = 0x020;
constexpr UINT SWP_SHOWWINDOW = 0x040;
constexpr UINT SWP_HIDEWINDOW = 0x080;
constexpr UINT SWP_NOCOPYBITS = 0x100;
constexpr UINT SWP_NOOWNERZORDER = 0x200;
constexpr UINT SWP_NOSENDCHANGING = 0x400;

inline const HWND HWND_TOP = nullptr;
inline const HWND HWND_BOTTOM = reinterpret_cast<HWND>(UINT_PTR { 1 });
inline const HWND HWND_TOPMOST = reinterpret_cast<HWND>(~UINT_PTR { 0 });
inline const HWND HWND_NOTOPMOST = reinterpret_cast<HWND>(~UINT_PTR { 1 });

STANDIN_API BOOL SetWindowPos(HWND window, HWND insertAfter, INT x, INT y, INT width, INT height, UINT flags);
STANDIN_API BOOL MoveWindow(HWND window, INT x, INT y, INT width, INT height, BOOL repaint);
STANDIN_API BOOL BringWindowToTop(HWND window);
STANDIN_API BOOL GetWindowRect(HWND window, RECT* rectangle);
STANDIN_API BOOL GetClientRect(HWND window, RECT* rectangle);
STANDIN_API BOOL ClientToScreen(HWND window, POINT* point);
STANDIN_API BOOL ScreenToClient(HWND window, POINT* point);
// Null stands for the screen. A rectangle is two points.
STANDIN_API INT MapWindowPoints(HWND from, HWND to, POINT* points, UINT count);
STANDIN_API HWND WindowFromPoint(POINT point);
STANDIN_API HWND ChildWindowFromPoint(HWND parent, POINT point);

struct WINDOWPLACEMENT
{
    UINT length;
    UINT flags;
    UINT showCmd;
    POINT ptMinPosition;
    POINT ptMaxPosition;
    // On the screen, for a top-level window; within the parent for a child.
    RECT rcNormalPosition;
};

STANDIN_API BOOL GetWindowPlacement(HWND window, WINDOWPLACEMENT* placement);

// Showing, enabling, activation, focus.
constexpr INT SW_HIDE = 0;
constexpr INT SW_SHOWNORMAL = 1;
constexpr INT SW_SHOWMINIMIZED = 2;
constexpr INT SW_SHOWMAXIMIZED = 3;
constexpr INT SW_MAXIMIZE = 3;
constexpr INT SW_SHOWNOACTIVATE = 4;
constexpr INT SW_SHOW = 5;
constexpr INT SW_MINIMIZE = 6;
constexpr INT SW_SHOWMINNOACTIVE = 7;
constexpr INT SW_SHOWNA = 8;
constexpr INT SW_RESTORE = 9;

STANDIN_API BOOL ShowWindow(HWND window, INT command);
STANDIN_API BOOL IsWindowVisible(HWND window);
STANDIN_API BOOL IsIconic(HWND window);
STANDIN_API BOOL IsZoomed(HWND window);
STANDIN_API BOOL EnableWindow(HWND window, BOOL enable);
STANDIN_API BOOL IsWindowEnabled(HWND window);
STANDIN_API HWND GetActiveWindow();
STANDIN_API HWND SetActiveWindow(HWND window);
STANDIN_API HWND GetForegroundWindow();
STANDIN_API BOOL SetForegroundWindow(HWND window);
STANDIN_API HWND GetFocus();
STANDIN_API HWND SetFocus(HWND window);
