/*
 * Ties at most one drop target to a window and holds a reference to it from registration until
 * revocation.
 */
#include "standins/windows/drag_drop.h"

#include "standins/windows/windowing/window_list.h"
#include <utility>

HRESULT RegisterDragDrop(HWND handle, IDropTarget* target)
{
    const WindowHold window = windowOf(handle);
    if (!window || window->isDesktop())
        return DRAGDROP_E_INVALIDHWND;
    if (!target)
        return E_INVALIDARG;
    if (window->dropTarget)
        return DRAGDROP_E_ALREADYREGISTERED;
    window->dropTarget = target;
    target->AddRef();
    return S_OK;
}

HRESULT RevokeDragDrop(HWND handle)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return DRAGDROP_E_INVALIDHWND;
    // The field is emptied before Release, so code that runs during the release finds no target
    // here.
    IDropTarget* target = std::exchange(window->dropTarget, nullptr);
    if (!target)
        return DRAGDROP_E_NOTREGISTERED;
    target->Release();
    return S_OK;
}
