#pragma once

#include "framework/core/process/key_modifiers.h"
#include "framework/core/values/point.h"
#include "framework/core/values/time.h"

namespace Zalmo {

// Where the pointer was at some moment, and how hard a pen was pressed. Pens give more samples than there are
// messages; they wait in a queue until a tracker takes them. Main thread only.
class CPointerEvent
{
public:
    CDoublePoint position;
    CKeyModifiers modifiers;
    CTime time;
    float pressure = 1;
    uint8_t flags = 0;

    CPointerEvent() = default;
    CPointerEvent(
        CDoublePoint position, CKeyModifiers modifiers, CTime time, float pressure = 1, uint8_t flags = 0);
    explicit CPointerEvent(const MSG& message);

    bool samePositionAndModifiers(const CPointerEvent& other) const;

    static void queuePush(const CPointerEvent& sample);
    // The oldest sample; false when there is none.
    static bool queuePop(CPointerEvent& sample);
    static void queueClear();
};

}
