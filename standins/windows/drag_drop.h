#pragma once

#include "standins/windows/com.h"

// What windows take that is dragged over them. Nothing is dragged yet; windows only say that they are ready.

struct POINTL
{
    LONG x;
    LONG y;
};

struct IDataObject;

constexpr DWORD DROPEFFECT_NONE = 0;
constexpr DWORD DROPEFFECT_COPY = 1;
constexpr DWORD DROPEFFECT_MOVE = 2;
constexpr DWORD DROPEFFECT_LINK = 4;

inline constexpr GUID IID_IDropTarget { 0x122, 0, 0, { 0xC0, 0, 0, 0, 0, 0, 0, 0x46 } };

// The effect goes in as what the source allows and comes out as what would happen.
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
