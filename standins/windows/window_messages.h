#pragma once

#include "standins/windows/types.h"

// The messages that windows get, their parameters and what these may hold.

constexpr UINT WM_NULL = 0x00;
constexpr UINT WM_CREATE = 0x01;
constexpr UINT WM_DESTROY = 0x02;
constexpr UINT WM_MOVE = 0x03;
constexpr UINT WM_SIZE = 0x05;
constexpr UINT WM_ACTIVATE = 0x06;
constexpr UINT WM_SETFOCUS = 0x07;
constexpr UINT WM_KILLFOCUS = 0x08;
constexpr UINT WM_ENABLE = 0x0A;
constexpr UINT WM_SETREDRAW = 0x0B;
constexpr UINT WM_SETTEXT = 0x0C;
constexpr UINT WM_GETTEXT = 0x0D;
constexpr UINT WM_GETTEXTLENGTH = 0x0E;
constexpr UINT WM_PAINT = 0x0F;
constexpr UINT WM_CLOSE = 0x10;
constexpr UINT WM_QUIT = 0x12;
constexpr UINT WM_ERASEBKGND = 0x14;
constexpr UINT WM_SYSCOLORCHANGE = 0x15;
constexpr UINT WM_SHOWWINDOW = 0x18;
constexpr UINT WM_ACTIVATEAPP = 0x1C;
constexpr UINT WM_CANCELMODE = 0x1F;
constexpr UINT WM_SETCURSOR = 0x20;
constexpr UINT WM_MOUSEACTIVATE = 0x21;
constexpr UINT WM_CHILDACTIVATE = 0x22;
constexpr UINT WM_GETMINMAXINFO = 0x24;
constexpr UINT WM_DRAWITEM = 0x2B;
constexpr UINT WM_MEASUREITEM = 0x2C;
constexpr UINT WM_SETFONT = 0x30;
constexpr UINT WM_GETFONT = 0x31;
constexpr UINT WM_WINDOWPOSCHANGING = 0x46;
constexpr UINT WM_WINDOWPOSCHANGED = 0x47;
constexpr UINT WM_NOTIFY = 0x4E;
constexpr UINT WM_NOTIFYFORMAT = 0x55;
constexpr UINT WM_CONTEXTMENU = 0x7B;
constexpr UINT WM_STYLECHANGING = 0x7C;
constexpr UINT WM_STYLECHANGED = 0x7D;
constexpr UINT WM_DISPLAYCHANGE = 0x7E;
constexpr UINT WM_GETICON = 0x7F;
constexpr UINT WM_SETICON = 0x80;
constexpr UINT WM_NCCREATE = 0x81;
constexpr UINT WM_NCDESTROY = 0x82;
// The window's rectangle, in its parent's client area, becomes that of the client area.
constexpr UINT WM_NCCALCSIZE = 0x83;
constexpr UINT WM_NCHITTEST = 0x84;
constexpr UINT WM_NCPAINT = 0x85;
constexpr UINT WM_NCACTIVATE = 0x86;
constexpr UINT WM_GETDLGCODE = 0x87;

// The same order as the messages of the client area, from WM_MOUSEMOVE on.
constexpr UINT WM_NCMOUSEMOVE = 0xA0;
constexpr UINT WM_NCLBUTTONDOWN = 0xA1;
constexpr UINT WM_NCLBUTTONUP = 0xA2;
constexpr UINT WM_NCLBUTTONDBLCLK = 0xA3;
constexpr UINT WM_NCXBUTTONDBLCLK = 0xAD;

constexpr UINT WM_KEYFIRST = 0x100;
constexpr UINT WM_KEYDOWN = 0x100;
constexpr UINT WM_KEYUP = 0x101;
constexpr UINT WM_CHAR = 0x102;
constexpr UINT WM_DEADCHAR = 0x103;
constexpr UINT WM_SYSKEYDOWN = 0x104;
constexpr UINT WM_SYSKEYUP = 0x105;
constexpr UINT WM_SYSCHAR = 0x106;
constexpr UINT WM_SYSDEADCHAR = 0x107;
constexpr UINT WM_UNICHAR = 0x109;
constexpr UINT WM_KEYLAST = 0x109;

constexpr UINT WM_COMMAND = 0x111;
constexpr UINT WM_SYSCOMMAND = 0x112;
constexpr UINT WM_TIMER = 0x113;
constexpr UINT WM_HSCROLL = 0x114;
constexpr UINT WM_VSCROLL = 0x115;
constexpr UINT WM_INITMENU = 0x116;
constexpr UINT WM_INITMENUPOPUP = 0x117;
constexpr UINT WM_MENUSELECT = 0x11F;
constexpr UINT WM_CHANGEUISTATE = 0x127;
constexpr UINT WM_UPDATEUISTATE = 0x128;
constexpr UINT WM_QUERYUISTATE = 0x129;
constexpr UINT WM_CTLCOLOREDIT = 0x133;
constexpr UINT WM_CTLCOLORLISTBOX = 0x134;
constexpr UINT WM_CTLCOLORBTN = 0x135;
constexpr UINT WM_CTLCOLORSCROLLBAR = 0x137;
constexpr UINT WM_CTLCOLORSTATIC = 0x138;

constexpr UINT WM_MOUSEFIRST = 0x200;
constexpr UINT WM_MOUSEMOVE = 0x200;
constexpr UINT WM_LBUTTONDOWN = 0x201;
constexpr UINT WM_LBUTTONUP = 0x202;
constexpr UINT WM_LBUTTONDBLCLK = 0x203;
constexpr UINT WM_RBUTTONDOWN = 0x204;
constexpr UINT WM_RBUTTONUP = 0x205;
constexpr UINT WM_RBUTTONDBLCLK = 0x206;
constexpr UINT WM_MBUTTONDOWN = 0x207;
constexpr UINT WM_MBUTTONUP = 0x208;
constexpr UINT WM_MBUTTONDBLCLK = 0x209;
constexpr UINT WM_MOUSEWHEEL = 0x20A;
constexpr UINT WM_XBUTTONDOWN = 0x20B;
constexpr UINT WM_XBUTTONUP = 0x20C;
constexpr UINT WM_XBUTTONDBLCLK = 0x20D;
constexpr UINT WM_MOUSEHWHEEL = 0x20E;
constexpr UINT WM_MOUSELAST = 0x20E;

constexpr UINT WM_SIZING = 0x214;
constexpr UINT WM_CAPTURECHANGED = 0x215;
constexpr UINT WM_MOVING = 0x216;
constexpr UINT WM_MDICREATE = 0x220;
constexpr UINT WM_MDIDESTROY = 0x221;
constexpr UINT WM_MDIACTIVATE = 0x222;
constexpr UINT WM_MDIGETACTIVE = 0x229;
constexpr UINT WM_ENTERSIZEMOVE = 0x231;
constexpr UINT WM_EXITSIZEMOVE = 0x232;
constexpr UINT WM_DROPFILES = 0x233;
constexpr UINT WM_NCPOINTERUP = 0x243;
constexpr UINT WM_POINTERUPDATE = 0x245;
constexpr UINT WM_POINTERDOWN = 0x246;
constexpr UINT WM_POINTERUP = 0x247;
constexpr UINT WM_POINTERCAPTURECHANGED = 0x24C;
constexpr UINT WM_POINTERLAST = 0x24F;

constexpr UINT WM_CUT = 0x300;
constexpr UINT WM_COPY = 0x301;
constexpr UINT WM_PASTE = 0x302;
constexpr UINT WM_CLEAR = 0x303;
constexpr UINT WM_UNDO = 0x304;
// Draws the window into the device context in wParam.
constexpr UINT WM_PRINTCLIENT = 0x317;
constexpr UINT WM_THEMECHANGED = 0x31A;
constexpr UINT WM_USER = 0x400;

constexpr WORD LOWORD(UINT_PTR value)
{
    return static_cast<WORD>(value);
}

constexpr WORD HIWORD(UINT_PTR value)
{
    return static_cast<WORD>(value >> 16);
}

constexpr LPARAM MAKELPARAM(INT low, INT high)
{
    return static_cast<LPARAM>(DWORD { static_cast<WORD>(low) } | DWORD { static_cast<WORD>(high) } << 16);
}

constexpr WPARAM MAKEWPARAM(INT low, INT high)
{
    return static_cast<WPARAM>(MAKELPARAM(low, high));
}

// Places on the screen may be negative.
constexpr INT GET_X_LPARAM(LPARAM value)
{
    return static_cast<int16_t>(LOWORD(value));
}

constexpr INT GET_Y_LPARAM(LPARAM value)
{
    return static_cast<int16_t>(HIWORD(value));
}

// WM_ACTIVATE, low word of wParam.
constexpr WORD WA_INACTIVE = 0;
constexpr WORD WA_ACTIVE = 1;
constexpr WORD WA_CLICKACTIVE = 2;

// WM_SIZE, wParam.
constexpr WPARAM SIZE_RESTORED = 0;
constexpr WPARAM SIZE_MINIMIZED = 1;
constexpr WPARAM SIZE_MAXIMIZED = 2;
// Another window was restored or maximised. Only programs send these.
constexpr WPARAM SIZE_MAXSHOW = 3;
constexpr WPARAM SIZE_MAXHIDE = 4;

// WM_SHOWWINDOW, lParam: 0 when the window itself was shown or hidden.
constexpr LPARAM SW_PARENTCLOSING = 1;
constexpr LPARAM SW_PARENTOPENING = 3;

// WM_MOUSEACTIVATE, the answer.
constexpr LRESULT MA_ACTIVATE = 1;
constexpr LRESULT MA_ACTIVATEANDEAT = 2;
constexpr LRESULT MA_NOACTIVATE = 3;
constexpr LRESULT MA_NOACTIVATEANDEAT = 4;

// WM_SETICON, wParam.
constexpr WPARAM ICON_SMALL = 0;
constexpr WPARAM ICON_BIG = 1;

// WM_NOTIFYFORMAT: lParam and the answer.
constexpr LPARAM NF_REQUERY = 3;
constexpr LRESULT NFR_UNICODE = 2;

// WM_NCHITTEST, the answer.
constexpr INT HTTRANSPARENT = -1;
constexpr INT HTNOWHERE = 0;
constexpr INT HTCLIENT = 1;
constexpr INT HTCAPTION = 2;
constexpr INT HTSYSMENU = 3;
constexpr INT HTMENU = 5;
constexpr INT HTHSCROLL = 6;
constexpr INT HTVSCROLL = 7;
constexpr INT HTMINBUTTON = 8;
constexpr INT HTMAXBUTTON = 9;
constexpr INT HTLEFT = 10;
constexpr INT HTRIGHT = 11;
constexpr INT HTTOP = 12;
constexpr INT HTTOPLEFT = 13;
constexpr INT HTTOPRIGHT = 14;
constexpr INT HTBOTTOM = 15;
constexpr INT HTBOTTOMLEFT = 16;
constexpr INT HTBOTTOMRIGHT = 17;
constexpr INT HTBORDER = 18;
constexpr INT HTCLOSE = 20;

// WM_SIZING, wParam: the edge that moves.
constexpr WPARAM WMSZ_LEFT = 1;
constexpr WPARAM WMSZ_RIGHT = 2;
constexpr WPARAM WMSZ_TOP = 3;
constexpr WPARAM WMSZ_TOPLEFT = 4;
constexpr WPARAM WMSZ_TOPRIGHT = 5;
constexpr WPARAM WMSZ_BOTTOM = 6;
constexpr WPARAM WMSZ_BOTTOMLEFT = 7;
constexpr WPARAM WMSZ_BOTTOMRIGHT = 8;

// WM_SYSCOMMAND, wParam without its lowest four bits.
constexpr WPARAM SC_SIZE = 0xF000;
constexpr WPARAM SC_MOVE = 0xF010;
constexpr WPARAM SC_MINIMIZE = 0xF020;
constexpr WPARAM SC_MAXIMIZE = 0xF030;
constexpr WPARAM SC_CLOSE = 0xF060;
constexpr WPARAM SC_KEYMENU = 0xF100;
constexpr WPARAM SC_RESTORE = 0xF120;

// The keys and buttons held, in wParam of the mouse messages.
constexpr WPARAM MK_LBUTTON = 0x01;
constexpr WPARAM MK_RBUTTON = 0x02;
constexpr WPARAM MK_SHIFT = 0x04;
constexpr WPARAM MK_CONTROL = 0x08;
constexpr WPARAM MK_MBUTTON = 0x10;
constexpr WPARAM MK_XBUTTON1 = 0x20;
constexpr WPARAM MK_XBUTTON2 = 0x40;
constexpr WORD XBUTTON1 = 1;
constexpr WORD XBUTTON2 = 2;

// One notch of the wheel.
constexpr INT WHEEL_DELTA = 120;

// Keyboard cues: WM_CHANGEUISTATE and WM_UPDATEUISTATE say in the low word of wParam what to do with the bits
// of the high word; WM_QUERYUISTATE answers the bits.
constexpr WORD UIS_SET = 1;
constexpr WORD UIS_CLEAR = 2;
constexpr WORD UIS_INITIALIZE = 3;
constexpr WORD UISF_HIDEFOCUS = 1;
constexpr WORD UISF_HIDEACCEL = 2;

// WM_PRINTCLIENT, lParam.
constexpr LPARAM PRF_NONCLIENT = 0x02;
constexpr LPARAM PRF_CLIENT = 0x04;
constexpr LPARAM PRF_ERASEBKGND = 0x08;
constexpr LPARAM PRF_CHILDREN = 0x10;

// WM_NOTIFY, lParam: this, at the head of what the notification carries.
struct NMHDR
{
    HWND hwndFrom;
    UINT_PTR idFrom;
    UINT code;
};

// WM_WINDOWPOSCHANGING and WM_WINDOWPOSCHANGED, lParam.
struct WINDOWPOS
{
    HWND hwnd;
    HWND hwndInsertAfter;
    INT x;
    INT y;
    INT cx;
    INT cy;
    UINT flags;
};

// WM_GETMINMAXINFO, lParam.
struct MINMAXINFO
{
    POINT ptReserved;
    POINT ptMaxSize;
    POINT ptMaxPosition;
    POINT ptMinTrackSize;
    POINT ptMaxTrackSize;
};

// WM_STYLECHANGED, lParam.
struct STYLESTRUCT
{
    DWORD styleOld;
    DWORD styleNew;
};

// Owners of controls with drawn items get these with WM_MEASUREITEM and WM_DRAWITEM.
constexpr UINT ODT_MENU = 1;
constexpr UINT ODT_LISTBOX = 2;
constexpr UINT ODT_COMBOBOX = 3;
constexpr UINT ODT_BUTTON = 4;

constexpr UINT ODA_DRAWENTIRE = 1;
constexpr UINT ODA_SELECT = 2;
constexpr UINT ODA_FOCUS = 4;

constexpr UINT ODS_SELECTED = 0x001;
constexpr UINT ODS_GRAYED = 0x002;
constexpr UINT ODS_DISABLED = 0x004;
constexpr UINT ODS_CHECKED = 0x008;
constexpr UINT ODS_FOCUS = 0x010;
constexpr UINT ODS_NOACCEL = 0x100;
constexpr UINT ODS_NOFOCUSRECT = 0x200;
constexpr UINT ODS_COMBOBOXEDIT = 0x1000;

struct MEASUREITEMSTRUCT
{
    UINT CtlType;
    UINT CtlID;
    UINT itemID;
    UINT itemWidth;
    UINT itemHeight;
    UINT_PTR itemData;
};

struct DRAWITEMSTRUCT
{
    UINT CtlType;
    UINT CtlID;
    UINT itemID;
    UINT itemAction;
    UINT itemState;
    HWND hwndItem;
    HDC hDC;
    RECT rcItem;
    UINT_PTR itemData;
};
