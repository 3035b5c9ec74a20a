#pragma once

#include "standins/windows/window_messages.h"

// What the system's own child windows understand and tell. They tell their parent: with WM_COMMAND (the
// notification in the high word of wParam, the id in the low word, the window in lParam), WM_DRAWITEM,
// WM_CTLCOLOREDIT and its like, WM_HSCROLL and WM_VSCROLL.

// "STATIC"
constexpr DWORD SS_LEFT = 0;
constexpr DWORD SS_CENTER = 1;
constexpr DWORD SS_RIGHT = 2;
constexpr DWORD SS_NOPREFIX = 0x80;
constexpr DWORD SS_NOTIFY = 0x100;

// "BUTTON"
constexpr DWORD BS_PUSHBUTTON = 0;
constexpr DWORD BS_DEFPUSHBUTTON = 1;
constexpr DWORD BS_CHECKBOX = 2;
constexpr DWORD BS_AUTOCHECKBOX = 3;
constexpr DWORD BS_RADIOBUTTON = 4;
constexpr DWORD BS_3STATE = 5;
constexpr DWORD BS_AUTO3STATE = 6;
constexpr DWORD BS_GROUPBOX = 7;
constexpr DWORD BS_AUTORADIOBUTTON = 9;
constexpr DWORD BS_OWNERDRAW = 0xB;
constexpr DWORD BS_TYPEMASK = 0xF;
constexpr DWORD BS_MULTILINE = 0x2000;
constexpr DWORD BS_NOTIFY = 0x4000;

constexpr UINT BM_GETCHECK = 0xF0;
constexpr UINT BM_SETCHECK = 0xF1;
constexpr UINT BM_GETSTATE = 0xF2;
constexpr UINT BM_SETSTATE = 0xF3;
constexpr UINT BM_SETSTYLE = 0xF4;
constexpr UINT BM_CLICK = 0xF5;

constexpr WPARAM BST_UNCHECKED = 0;
constexpr WPARAM BST_CHECKED = 1;
constexpr WPARAM BST_INDETERMINATE = 2;
constexpr WPARAM BST_PUSHED = 4;
constexpr WPARAM BST_FOCUS = 8;

constexpr WORD BN_CLICKED = 0;
constexpr WORD BN_DOUBLECLICKED = 5;
constexpr WORD BN_SETFOCUS = 6;
constexpr WORD BN_KILLFOCUS = 7;

// "EDIT"
constexpr DWORD ES_LEFT = 0;
constexpr DWORD ES_CENTER = 0x1;
constexpr DWORD ES_RIGHT = 0x2;
constexpr DWORD ES_MULTILINE = 0x4;
constexpr DWORD ES_PASSWORD = 0x20;
constexpr DWORD ES_AUTOVSCROLL = 0x40;
constexpr DWORD ES_AUTOHSCROLL = 0x80;
constexpr DWORD ES_READONLY = 0x800;
constexpr DWORD ES_WANTRETURN = 0x1000;

constexpr UINT EM_GETSEL = 0xB0;
constexpr UINT EM_SETSEL = 0xB1;
constexpr UINT EM_GETRECT = 0xB2;
constexpr UINT EM_SETRECT = 0xB3;
constexpr UINT EM_GETLINECOUNT = 0xBA;
constexpr UINT EM_REPLACESEL = 0xC2;
constexpr UINT EM_CANUNDO = 0xC6;
constexpr UINT EM_UNDO = 0xC7;
constexpr UINT EM_SETREADONLY = 0xCF;
constexpr UINT EM_GETPASSWORDCHAR = 0xD2;
constexpr UINT EM_SETMARGINS = 0xD3;
constexpr UINT EM_GETMARGINS = 0xD4;

constexpr WPARAM EC_LEFTMARGIN = 1;
constexpr WPARAM EC_RIGHTMARGIN = 2;

constexpr WORD EN_SETFOCUS = 0x100;
constexpr WORD EN_KILLFOCUS = 0x200;
constexpr WORD EN_CHANGE = 0x300;

// "SCROLLBAR": its numbers are set and read with these (scroll.h); wParam asks for a new picture.
constexpr DWORD SBS_HORZ = 0;
constexpr DWORD SBS_VERT = 1;
constexpr UINT SBM_SETSCROLLINFO = 0xE9;
constexpr UINT SBM_GETSCROLLINFO = 0xEA;

// "COMBOBOX": a field with a list that drops down; nothing can be typed.
constexpr DWORD CBS_DROPDOWNLIST = 0x003;
constexpr DWORD CBS_OWNERDRAWFIXED = 0x010;
constexpr DWORD CBS_HASSTRINGS = 0x200;

constexpr UINT CB_ADDSTRING = 0x143;
constexpr UINT CB_DELETESTRING = 0x144;
constexpr UINT CB_GETCOUNT = 0x146;
constexpr UINT CB_GETCURSEL = 0x147;
constexpr UINT CB_GETLBTEXT = 0x148;
constexpr UINT CB_GETLBTEXTLEN = 0x149;
constexpr UINT CB_INSERTSTRING = 0x14A;
constexpr UINT CB_RESETCONTENT = 0x14B;
constexpr UINT CB_SETCURSEL = 0x14E;
constexpr UINT CB_SHOWDROPDOWN = 0x14F;
constexpr UINT CB_GETITEMDATA = 0x150;
constexpr UINT CB_SETITEMDATA = 0x151;
// The item -1 is the field.
constexpr UINT CB_SETITEMHEIGHT = 0x153;
constexpr UINT CB_GETITEMHEIGHT = 0x154;
constexpr UINT CB_SETEXTENDEDUI = 0x155;
constexpr UINT CB_GETDROPPEDSTATE = 0x157;
constexpr UINT CB_SETDROPPEDWIDTH = 0x160;
constexpr LRESULT CB_ERR = -1;

// A choice in the open list tells SELENDOK, CLOSEUP and SELCHANGE, in this order.
constexpr WORD CBN_SELCHANGE = 1;
constexpr WORD CBN_SETFOCUS = 3;
constexpr WORD CBN_KILLFOCUS = 4;
constexpr WORD CBN_DROPDOWN = 7;
constexpr WORD CBN_CLOSEUP = 8;
constexpr WORD CBN_SELENDOK = 9;
constexpr WORD CBN_SELENDCANCEL = 10;

// "tooltips_class32"
constexpr DWORD TTS_ALWAYSTIP = 1;

constexpr UINT TTF_IDISHWND = 0x0001;
constexpr UINT TTF_SUBCLASS = 0x0010;
constexpr UINT TTF_TRANSPARENT = 0x0100;
constexpr UINT TTF_DI_SETITEM = 0x8000;

constexpr UINT TTM_SETDELAYTIME = WM_USER + 3;
constexpr UINT TTM_RELAYEVENT = WM_USER + 7;
constexpr UINT TTM_SETMAXTIPWIDTH = WM_USER + 24;
constexpr UINT TTM_POP = WM_USER + 28;
constexpr UINT TTM_ADDTOOLW = WM_USER + 50;

constexpr WPARAM TTDT_AUTOPOP = 2;
constexpr WPARAM TTDT_INITIAL = 3;

struct TOOLINFOW
{
    UINT cbSize;
    UINT uFlags;
    HWND hwnd;
    UINT_PTR uId;
    RECT rect;
    HINSTANCE hinst;
    WCHAR* lpszText;
    LPARAM lParam;
};

// In place of a text: the tip asks the tool's window for it, with WM_NOTIFY.
inline WCHAR* const LPSTR_TEXTCALLBACKW = reinterpret_cast<WCHAR*>(~UINT_PTR { 0 });
constexpr UINT TTN_GETDISPINFOW = static_cast<UINT>(-530);

struct NMTTDISPINFOW
{
    NMHDR hdr;
    WCHAR* lpszText;
    WCHAR szText[80];
    HINSTANCE hinst;
    UINT uFlags;
    LPARAM lParam;
};
