#pragma once

#include "standins/windows/data_object.h"

// Dragging things to the windows of any program. All programs are one process here: code that registers a
// target or starts a drag can play another program.

struct POINTL
{
    LONG x;
    LONG y;
};

constexpr DWORD DROPEFFECT_NONE = 0;
constexpr DWORD DROPEFFECT_COPY = 1;
constexpr DWORD DROPEFFECT_MOVE = 2;
constexpr DWORD DROPEFFECT_LINK = 4;

// Among the keys of mouse messages, for dragging only.
constexpr DWORD MK_ALT = 0x20;

// The effect goes in as what the source allows and comes out as what would happen.
inline constexpr GUID IID_IDropTarget { 0x122, 0, 0, { 0xC0, 0, 0, 0, 0, 0, 0, 0x46 } };
struct IDropTarget : IUnknown
{
    virtual HRESULT DragEnter(IDataObject* data, DWORD keys, POINTL place, DWORD* effect) = 0;
    virtual HRESULT DragOver(DWORD keys, POINTL place, DWORD* effect) = 0;
    virtual HRESULT DragLeave() = 0;
    virtual HRESULT Drop(IDataObject* data, DWORD keys, POINTL place, DWORD* effect) = 0;

protected:
    ~IDropTarget() = default;
};

constexpr HRESULT DRAGDROP_E_NOTREGISTERED = static_cast<HRESULT>(0x80040100);
constexpr HRESULT DRAGDROP_E_ALREADYREGISTERED = static_cast<HRESULT>(0x80040101);
constexpr HRESULT DRAGDROP_E_INVALIDHWND = static_cast<HRESULT>(0x80040102);

// One target a window. The window holds a reference until it is told to forget the target, or goes.
STANDIN_API HRESULT RegisterDragDrop(HWND window, IDropTarget* target);
STANDIN_API HRESULT RevokeDragDrop(HWND window);

// What the source says when it is asked whether the drag goes on.
constexpr HRESULT DRAGDROP_S_DROP = 0x40100;
constexpr HRESULT DRAGDROP_S_CANCEL = 0x40101;
constexpr HRESULT DRAGDROP_S_USEDEFAULTCURSORS = 0x40102;

inline constexpr GUID IID_IDropSource { 0x121, 0, 0, { 0xC0, 0, 0, 0, 0, 0, 0, 0x46 } };
struct IDropSource : IUnknown
{
    virtual HRESULT QueryContinueDrag(BOOL isEscapePressed, DWORD keys) = 0;
    virtual HRESULT GiveFeedback(DWORD effect) = 0;

protected:
    ~IDropSource() = default;
};

// Follows the mouse over all windows until the source says that it is over, and answers with what that said.
STANDIN_API HRESULT DoDragDrop(IDataObject* data, IDropSource* source, DWORD allowedEffects, DWORD* effect);

// The shell draws a picture of what is dragged, if it has this class: there is none here until one is
// registered (com_servers.h). Sources give it the picture, targets tell it what happens.
inline constexpr GUID CLSID_DragDropHelper { 0x4657278A, 0x411B, 0x11D2,
    { 0x83, 0x9A, 0x00, 0xC0, 0x4F, 0xD9, 0x18, 0xD0 } };

struct SHDRAGIMAGE
{
    SIZE sizeDragImage;
    // Of the cursor in the picture.
    POINT ptOffset;
    HBITMAP hbmpDragImage;
    // What of it cannot be seen.
    DWORD crColorKey;
};

inline constexpr GUID IID_IDragSourceHelper { 0xDE5BF786, 0x477A, 0x11D2,
    { 0x83, 0x9D, 0x00, 0xC0, 0x4F, 0xD9, 0x18, 0xD0 } };
struct IDragSourceHelper : IUnknown
{
    // The bitmap is the helper's when that succeeds.
    virtual HRESULT InitializeFromBitmap(SHDRAGIMAGE* image, IDataObject* data) = 0;

protected:
    ~IDragSourceHelper() = default;
};

inline constexpr GUID IID_IDropTargetHelper { 0x4657278B, 0x411B, 0x11D2,
    { 0x83, 0x9A, 0x00, 0xC0, 0x4F, 0xD9, 0x18, 0xD0 } };
struct IDropTargetHelper : IUnknown
{
    virtual HRESULT DragEnter(HWND window, IDataObject* data, POINT* place, DWORD effect) = 0;
    virtual HRESULT DragLeave() = 0;
    virtual HRESULT DragOver(POINT* place, DWORD effect) = 0;
    virtual HRESULT Drop(IDataObject* data, POINT* place, DWORD effect) = 0;
    virtual HRESULT Show(BOOL isShown) = 0;

protected:
    ~IDropTargetHelper() = default;
};
