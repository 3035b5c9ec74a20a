/*
 * Reads and writes what a window carries: its fields, extra bytes, properties, text and layering.
 * For the window longs, the sign of the index decides: from 0 on it is an offset into the extra
 * bytes, below 0 it names a field. Setting a field reads the old value first and returns it. A
 * change of style also tells the window by message, and the text functions work by messages alone.
 */
#include "standins/windows/errors.h"
#include "standins/windows/shell.h"
#include "standins/windows/windowing/desktop.h"
#include "standins/windows/windowing/window_layout.h"
#include <algorithm>
#include <cstring>

namespace {

LONG_PTR fail(DWORD code)
{
    SetLastError(code);
    return 0;
}

bool hasExtraBytes(const Window& window, INT index, std::size_t size)
{
    // The whole value must fit: of 8 extra bytes, index 4 holds a LONG, but not a LONG_PTR, which
    // would end at 12. The sign is checked first, since the sum is unsigned.
    return index >= 0 && index + size <= window.extraBytes.size();
}

LONG_PTR readValue(const Window& window, INT index)
{
    switch (index) {
    case GWLP_WNDPROC:
        return reinterpret_cast<LONG_PTR>(window.procedure);
    case GWLP_HINSTANCE:
        return reinterpret_cast<LONG_PTR>(window.instance);
    case GWLP_HWNDPARENT:
        // Asked anew each time, as the answer need not be the owner that writeValue sets.
        return reinterpret_cast<LONG_PTR>(GetParent(window.handle));
    case GWLP_ID:
        return window.id;
    case GWL_STYLE:
        // Goes through LONG, so a style with the top bit set comes out negative, as it does from
        // GetWindowLongW.
        return static_cast<LONG>(window.style);
    case GWL_EXSTYLE:
        return static_cast<LONG>(window.extendedStyle);
    case GWLP_USERDATA:
        return window.userData;
    default:
        return fail(ERROR_INVALID_INDEX);
    }
}

void changeStyle(const WindowHold& window, INT index, DWORD value)
{
    DWORD& style = index == GWL_STYLE ? window->style : window->extendedStyle;
    // Holds the old and the new style, so it must be filled before the style is written.
    const STYLESTRUCT change { style, value };
    {
        // The block ends the layout change before the message goes out, so the handler finds it
        // completed.
        const LayoutChange layout(*window);
        style = value;
    }
    SendMessageW(window->handle, WM_STYLECHANGED, index, reinterpret_cast<LPARAM>(&change));
}

void writeValue(const WindowHold& window, INT index, LONG_PTR value)
{
    switch (index) {
    case GWLP_WNDPROC:
        window->procedure = reinterpret_cast<WNDPROC>(value);
        return;
    case GWLP_HINSTANCE:
        window->instance = reinterpret_cast<HINSTANCE>(value);
        return;
    case GWLP_HWNDPARENT:
        // For a window that is not top level the value is ignored.
        if (window->isTopLevel())
            window->owner = reinterpret_cast<HWND>(value);
        return;
    case GWLP_ID:
        window->id = value;
        return;
    case GWL_STYLE:
    case GWL_EXSTYLE:
        changeStyle(window, index, static_cast<DWORD>(value));
        return;
    case GWLP_USERDATA:
        window->userData = value;
        return;
    }
}

template <class Value> Value readExtra(const Window& window, INT index)
{
    // Stays 0 when the index does not fit; the last error then tells this from a stored 0.
    Value value {};
    // Copied bytewise, because an offset need not be aligned for the type.
    if (hasExtraBytes(window, index, sizeof value))
        std::memcpy(&value, window.extraBytes.data() + index, sizeof value);
    else
        SetLastError(ERROR_INVALID_INDEX);
    return value;
}

template <class Value> Value writeExtra(Window& window, INT index, Value value)
{
    // Also sets the error for a bad index, so the check below only has to prevent the write.
    const Value previous = readExtra<Value>(window, index);
    if (hasExtraBytes(window, index, sizeof value))
        std::memcpy(window.extraBytes.data() + index, &value, sizeof value);
    return previous;
}

}

LONG_PTR GetWindowLongPtrW(HWND handle, INT index)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return 0;
    return index >= 0 ? readExtra<LONG_PTR>(*window, index) : readValue(*window, index);
}

LONG_PTR SetWindowLongPtrW(HWND handle, INT index, LONG_PTR value)
{
    const WindowHold window = windowOf(handle);
    // The desktop can be read, but not changed.
    if (!window || window->isDesktop())
        return 0;
    if (index >= 0)
        return writeExtra(*window, index, value);
    // Must be read before the write. For an unknown index this sets the error, and writeValue then
    // does nothing.
    const LONG_PTR previous = readValue(*window, index);
    writeValue(window, index, value);
    return previous;
}

LONG GetWindowLongW(HWND handle, INT index)
{
    const WindowHold window = windowOf(handle);
    // Only the extra bytes need a version of their own, since reading 8 bytes where 4 are meant
    // would take in the neighbour or run past the end. Fields, and a handle without a window, go
    // the common way, and the result is cut to 32 bits.
    if (window && index >= 0)
        return readExtra<LONG>(*window, index);
    return static_cast<LONG>(GetWindowLongPtrW(handle, index));
}

LONG SetWindowLongW(HWND handle, INT index, LONG value)
{
    const WindowHold window = windowOf(handle);
    if (window && index >= 0)
        return writeExtra(*window, index, value);
    return static_cast<LONG>(SetWindowLongPtrW(handle, index, value));
}

BOOL SetPropW(HWND handle, const WCHAR* name, HANDLE value)
{
    const WindowHold window = windowOf(handle);
    // A second value under the same name replaces the first.
    if (window)
        window->properties[name] = value;
    return window != nullptr;
}

HANDLE GetPropW(HWND handle, const WCHAR* name)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return nullptr;
    // Looked up with find, as the brackets would add an empty entry for a missing name.
    const auto found = window->properties.find(name);
    return found == window->properties.end() ? nullptr : found->second;
}

INT GetClassNameW(HWND handle, WCHAR* buffer, INT size)
{
    const WindowHold window = windowOf(handle);
    if (!window || !window->windowClass || size <= 0)
        return 0;
    // A name that does not fit is cut.
    const std::size_t length = window->windowClass->name.copy(buffer, size - 1);
    // copy() writes no end mark. A buffer of 4 gets "But" of "Button" and the answer 3.
    buffer[length] = 0;
    return static_cast<INT>(length);
}

INT GetWindowTextLengthW(HWND window)
{
    return static_cast<INT>(SendMessageW(window, WM_GETTEXTLENGTH, 0, 0));
}

INT GetWindowTextW(HWND window, WCHAR* buffer, INT size)
{
    if (size <= 0)
        return 0;
    // Leaves an empty text if the window's procedure writes nothing.
    buffer[0] = 0;
    return static_cast<INT>(SendMessageW(window, WM_GETTEXT, size, reinterpret_cast<LPARAM>(buffer)));
}

BOOL SetWindowTextW(HWND window, const WCHAR* text)
{
    return windowOf(window) && SendMessageW(window, WM_SETTEXT, 0, reinterpret_cast<LPARAM>(text));
}

BOOL SetLayeredWindowAttributes(HWND handle, DWORD colorKey, BYTE alpha, DWORD flags)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return FALSE;
    if (!window->hasExtended(WS_EX_LAYERED)) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return FALSE;
    }
    // Lives until the return, so key and opacity count as one change of layout.
    const LayoutChange change(*window);
    // Without LWA_COLORKEY an earlier key is dropped, while without LWA_ALPHA the opacity stays.
    window->transparentColor = flags & LWA_COLORKEY ? std::optional(colorKey) : std::nullopt;
    if (flags & LWA_ALPHA)
        window->opacity = alpha;
    return TRUE;
}

void DragAcceptFiles(HWND window, BOOL accepts)
{
    // Reads the style and writes it back with the one bit changed, so the others survive. As a
    // style change it also sends WM_STYLECHANGED.
    const auto style = GetWindowLongPtrW(window, GWL_EXSTYLE);
    SetWindowLongPtrW(
        window, GWL_EXSTYLE, accepts ? style | WS_EX_ACCEPTFILES : style & ~LONG_PTR { WS_EX_ACCEPTFILES });
}
