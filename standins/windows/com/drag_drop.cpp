/*
 * Ties drop targets to windows and runs a drag as a loop inside DoDragDrop. Each turn asks the
 * source whether to go on, finds the target under the cursor, tells it that the drag entered or
 * moved, and reports the effect to the source. Then the loop waits for the next key or mouse
 * message. A target is held by a shared pointer, so it outlives being revoked in the middle of a
 * drag.
 */
#include "standins/windows/drag_drop.h"

#include "standins/windows/input.h"
#include "standins/windows/messages.h"
#include "standins/windows/window.h"
#include "standins/windows/window_messages.h"
#include "standins/windows/windowing/window_list.h"
#include <algorithm>

namespace {

// Takes one reference, which the deleter gives back when the last shared pointer goes; copies of
// the pointer do not count on the object.
std::shared_ptr<IDropTarget> held(IDropTarget& target)
{
    target.AddRef();
    return { &target, [](IDropTarget* object) { object->Release(); } };
}

// Of the window there, or else of the nearest one that it is in.
std::shared_ptr<IDropTarget> targetAt(POINT place)
{
    // Ends at the window without a parent, which is not asked for a target itself.
    for (WindowHold window = windowOf(WindowFromPoint(place)); window && window->parent;
         window = windowOf(window->parent->handle))
        if (window->dropTarget)
            return window->dropTarget;
    return nullptr;
}

constexpr struct
{
    INT key;
    DWORD bit;
} kKeys[] = {
    { VK_LBUTTON, MK_LBUTTON },
    { VK_RBUTTON, MK_RBUTTON },
    { VK_MBUTTON, MK_MBUTTON },
    { VK_SHIFT, MK_SHIFT },
    { VK_CONTROL, MK_CONTROL },
    { VK_MENU, MK_ALT },
};

DWORD heldKeys()
{
    DWORD keys = 0;
    // A negative state means that the key is down.
    for (const auto& [key, bit] : kKeys)
        keys |= GetKeyState(key) < 0 ? bit : 0;
    return keys;
}

// All that the user does while this lives is for the drag: a hidden window has the mouse, and keys go to no
// other window.
class DragInput
{
public:
    DragInput()
        : m_window(
            CreateWindowExW(0, u"STATIC", nullptr, WS_POPUP, 0, 0, 0, 0, nullptr, nullptr, nullptr, nullptr))
    {
        // From here on mouse messages come to the hidden window, and wait() takes the loss of the
        // capture as the end of the drag.
        SetCapture(m_window);
    }
    ~DragInput() { DestroyWindow(m_window); }
    DragInput(const DragInput&) = delete;
    DragInput& operator=(const DragInput&) = delete;

    // False when another window took the mouse.
    bool wait()
    {
        MSG message;
        while (GetCapture() == m_window) {
            if (GetMessageW(&message, nullptr, 0, 0) <= 0) {
                // The loops around this one have to end as well.
                PostQuitMessage(static_cast<INT>(message.wParam));
                return false;
            }
            // Stays set once Escape was pressed, so the next question to the source carries it.
            m_hasEscape |= message.message == WM_KEYDOWN && message.wParam == VK_ESCAPE;
            // Key and mouse messages end the wait and are not dispatched, so no window acts on
            // them. The others are, which keeps windows painting during the drag.
            if ((message.message >= WM_KEYFIRST && message.message <= WM_KEYLAST)
                || (message.message >= WM_MOUSEFIRST && message.message <= WM_MOUSELAST))
                return true;
            DispatchMessageW(&message);
        }
        return false;
    }
    bool hasEscape() const { return m_hasEscape; }

private:
    HWND m_window;
    bool m_hasEscape = false;
};

class SystemDrag
{
public:
    SystemDrag(IDataObject& data, IDropSource& source, DWORD allowedEffects)
        : m_data(data)
        , m_source(source)
        , m_allowedEffects(allowedEffects)
    {
    }

    HRESULT run(DWORD& effect)
    {
        HRESULT answer = S_OK;
        // S_OK means go on; any other answer ends the loop and, unless it leads to a drop, is the
        // result.
        while ((answer = m_source.QueryContinueDrag(m_input.hasEscape(), heldKeys())) == S_OK) {
            follow();
            m_source.GiveFeedback(m_effect);
            if (!m_input.wait()) {
                answer = DRAGDROP_S_CANCEL;
                break;
            }
        }
        // An effect other than none implies a target, because follow() sets none where there is no
        // target; drop() relies on this.
        if (answer == DRAGDROP_S_DROP && m_effect != DROPEFFECT_NONE)
            return drop(effect);
        leave();
        return answer;
    }

private:
    static POINTL cursor()
    {
        POINT place;
        GetCursorPos(&place);
        return { place.x, place.y };
    }

    void follow()
    {
        const POINTL place = cursor();
        auto target = targetAt({ place.x, place.y });
        // Compares the objects, so moving between child windows that lead to the same target
        // counts as moving within it.
        const bool isNew = target != m_target;
        if (isNew) {
            // The old target hears that the drag left before the new one hears that it came.
            leave();
            m_target = std::move(target);
        }
        // Starts afresh from all allowed effects each time, since the target narrows the value in
        // place.
        m_effect = m_target ? m_allowedEffects : DROPEFFECT_NONE;
        if (m_target && isNew)
            m_target->DragEnter(&m_data, heldKeys(), place, &m_effect);
        else if (m_target)
            m_target->DragOver(heldKeys(), place, &m_effect);
    }

    void leave()
    {
        // Forgets the target before telling it, so that it hears of the leaving only once.
        if (const auto target = std::exchange(m_target, nullptr))
            target->DragLeave();
    }

    HRESULT drop(DWORD& effect)
    {
        effect = m_allowedEffects;
        // A target that gets the drop is not also told that the drag left. A failure of its own
        // goes back to the caller of DoDragDrop.
        const HRESULT result = m_target->Drop(&m_data, heldKeys(), cursor(), &effect);
        return SUCCEEDED(result) ? DRAGDROP_S_DROP : result;
    }

    IDataObject& m_data;
    IDropSource& m_source;
    DWORD m_allowedEffects;
    DragInput m_input;
    std::shared_ptr<IDropTarget> m_target;
    // What would happen here.
    DWORD m_effect = DROPEFFECT_NONE;
};

}

HRESULT RegisterDragDrop(HWND handle, IDropTarget* target)
{
    const WindowHold window = windowOf(handle);
    if (!window || window->isDesktop())
        return DRAGDROP_E_INVALIDHWND;
    if (!target)
        return E_INVALIDARG;
    // One target for each window; another needs RevokeDragDrop first.
    if (window->dropTarget)
        return DRAGDROP_E_ALREADYREGISTERED;
    window->dropTarget = held(*target);
    return S_OK;
}

HRESULT RevokeDragDrop(HWND handle)
{
    const WindowHold window = windowOf(handle);
    if (!window)
        return DRAGDROP_E_INVALIDHWND;
    return std::exchange(window->dropTarget, nullptr) ? S_OK : DRAGDROP_E_NOTREGISTERED;
}

HRESULT DoDragDrop(IDataObject* data, IDropSource* source, DWORD allowedEffects, DWORD* effect)
{
    if (!data || !source || !effect)
        return E_INVALIDARG;
    *effect = DROPEFFECT_NONE;
    return SystemDrag(*data, *source, allowedEffects).run(*effect);
}
