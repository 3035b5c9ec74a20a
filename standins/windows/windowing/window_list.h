#pragma once

#include "standins/windows/drawing/surface.h"
#include "standins/windows/window.h"
#include "standins/windows/windowing/scroll_range.h"
#include "standins/windows/windowing/window_classes.h"
#include <cstddef>
#include <map>
#include <mutex>
#include <optional>
#include <unordered_map>

class Control;
struct IDropTarget;

struct Window
{
    HWND handle = nullptr;
    std::shared_ptr<const WindowClass> windowClass;
    WNDPROC procedure = nullptr;
    HINSTANCE instance = nullptr;
    DWORD thread = 0;

    // The desktop is the parent of every top-level window. Children are in order from the front.
    Window* parent = nullptr;
    std::vector<Window*> children;
    HWND owner = nullptr;

    DWORD style = 0;
    DWORD extendedStyle = 0;
    std::u16string text;
    LONG_PTR id = 0;
    LONG_PTR userData = 0;
    std::vector<std::byte> extraBytes;
    std::map<std::u16string, HANDLE> properties;
    HMENU menu = nullptr;
    HMENU systemMenu = nullptr;
    HICON icons[2] = {};
    ScrollRange scrollRanges[2];
    // Which keyboard cues are hidden (UISF_HIDEFOCUS, UISF_HIDEACCEL).
    WORD hiddenCues = 0;
    BYTE opacity = 255;
    std::optional<DWORD> transparentColor;

    // Within the parent's client area; the client area and the shape within the window itself.
    RECT place = {};
    RECT client = {};
    std::optional<Region> shape;
    // Where a minimised or maximised window returns to.
    RECT normalPlace = {};
    bool wasShown = false;
    // It comes back with its owner, which is minimised.
    bool isHiddenWithOwner = false;
    bool isFrameActive = false;

    // What has to be drawn again of the client area, and whether its ground and the frame have to be.
    Region update;
    bool isGroundDue = false;
    bool isFrameDue = false;
    // Of a top-level window, for itself and all within it.
    std::shared_ptr<Surface> surface;
    // The lasting device context of a class with CS_OWNDC; it goes with the window.
    std::shared_ptr<void> ownContext;
    // Of a window of one of the system's own classes.
    std::shared_ptr<Control> control;

    // What is dragged over it goes there.
    std::shared_ptr<IDropTarget> dropTarget;

    // Being destroyed, and gone.
    bool isEnding = false;
    bool isDestroyed = false;

    bool has(DWORD styles) const { return (style & styles) == styles; }
    bool hasExtended(DWORD styles) const { return (extendedStyle & styles) == styles; }
    bool isDesktop() const { return !parent && !isDestroyed; }
    bool isTopLevel() const { return parent && parent->isDesktop(); }
    // Itself and all that it is in.
    bool isVisible() const;

    SIZE size() const { return { place.right - place.left, place.bottom - place.top }; }
    SIZE clientSize() const { return { client.right - client.left, client.bottom - client.top }; }
    // On the screen.
    POINT origin() const;
    POINT clientOrigin() const;
};

// Held while one works with a window: a message may destroy it at any moment, and then it stays what it was,
// without relatives.
using WindowHold = std::shared_ptr<Window>;

// All windows as a tree. They are changed by the thread that they belong to alone; only which handles there
// are may be asked by any.
class WindowList
{
public:
    WindowList();

    WindowHold add(Window window);
    // The window must have no children left.
    void remove(Window& window);
    void clear();

    // Null for a handle that is none.
    WindowHold find(HWND window) const;
    WindowHold desktop() const { return find(kDesktop); }
    bool isInside(HWND window, HWND ancestor) const;
    std::vector<HWND> childrenOf(HWND parent) const;
    std::vector<HWND> descendantsOf(HWND parent) const;

private:
    static inline const HWND kDesktop = reinterpret_cast<HWND>(UINT_PTR { 0x10000 });

    mutable std::mutex m_lock;
    std::unordered_map<HWND, WindowHold> m_windows;
    UINT_PTR m_lastHandle = 0x10000;
};

// The window, or null with ERROR_INVALID_WINDOW_HANDLE.
WindowHold windowOf(HWND handle);
Window& topLevelOf(Window& window);
