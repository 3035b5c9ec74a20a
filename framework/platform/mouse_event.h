#pragma once

#include "framework/core/process/pointer_event.h"
#include "framework/core/values/object_id.h"

namespace Zalmo {

// A mouse button went down or up.
class CMouseEvent : public CPointerEvent
{
public:
    CObjID button;
    // mouseDown or mouseUp of the framework's ids.
    CObjID message;

    CMouseEvent() = default;
    CMouseEvent(CDoublePoint position, CKeyModifiers modifiers, CTime time, CObjID button, CObjID message)
        : CMouseEvent(CPointerEvent(position, modifiers, time), button, message)
    {
    }
    CMouseEvent(const CPointerEvent& event, CObjID button, CObjID message)
        : CPointerEvent(event)
        , button(button)
        , message(message)
    {
    }

    // However hard a pen is pressed.
    friend bool operator==(const CMouseEvent& left, const CMouseEvent& right)
    {
        return left.samePositionAndModifiers(right) && left.time == right.time && left.button == right.button
            && left.message == right.message;
    }
};

}
