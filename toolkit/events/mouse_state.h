#pragma once

#include "toolkit/engine_types.h"

namespace Vantix {

// One event of the mouse: what happened, where, and to which element.
struct MouseState
{
    enum class EventType : int32_t { None, MouseDown, MouseUp, Click, MouseMove, MouseOver, MouseOut };
    static constexpr int kNoButton = -1;

    EventType type = EventType::None;
    int button = kNoButton;
    int screenX = 0;
    int screenY = 0;
    // In the element.
    int clientX = 0;
    int clientY = 0;
    // Of a click: how many there were.
    int detail = 0;
    Ref<LiveObject> target;
    // The other element, when the mouse enters or leaves.
    Ref<LiveObject> relatedTarget;

    bool hasEventType() const { return type != EventType::None; }
    // "mousedown" and so on; empty without an event.
    String getEventTypeName() const;
    static EventType findEventType(const String& name);
    String getLogInfo() const;
};

// The mouse buttons that are held, 1 to 5 as bits 1, 2, 4, 8 and 16.
class MouseButtonsState
{
public:
    MouseButtonsState(uint32_t state = 0)
        : m_state(state)
    {
    }
    bool operator==(const MouseButtonsState& other) const = default;

    uint32_t getState() const { return m_state; }
    void setState(uint32_t state) { m_state = state; }
    bool noButtonsArePressed() const { return m_state == 0; }
    bool buttonIsPressed(uint32_t buttons) const { return m_state & buttons; }
    bool buttonComboIsPressed(uint32_t buttons) const { return m_state == buttons; }
    // The button of that number, from 1 on, and no other.
    bool onlyButtonIsPressed(int number) const { return (m_state & 0x1f) == 1u << (number - 1); }
    String getLogInfo() const;

private:
    uint32_t m_state;
};

}
