/*
 * Makes pointer samples from messages and keeps one queue of them for the whole process. Samples
 * are added at the back and taken from the front, so a tracker sees them in the order in which
 * they came.
 */
#include "framework/core/process/pointer_event.h"

#include "framework/core/process/mouse.h"
#include "standins/windows/messages.h"
#include <deque>

namespace Zalmo {

namespace {

std::deque<CPointerEvent>& samples()
{
    // Made at the first use, so it is ready even for a caller that runs during static
    // initialization.
    static std::deque<CPointerEvent> queue;
    return queue;
}

}

CPointerEvent::CPointerEvent(
    CDoublePoint position, CKeyModifiers modifiers, CTime time, float pressure, uint8_t flags)
    : position(position)
    , modifiers(modifiers)
    , time(time)
    , pressure(pressure)
    , flags(flags)
{
}

// Pressure stays 1 and flags 0. The modifiers are those of the message taken last, not of this
// moment.
CPointerEvent::CPointerEvent(const MSG& message)
    : CPointerEvent(
        screenPointFromPixel(message.pt), CKeyModifiers(KeyState::OfMessage), CTime::fromMessage(message))
{
}

bool CPointerEvent::samePositionAndModifiers(const CPointerEvent& other) const
{
    return position == other.position && modifiers == other.modifiers;
}

void CPointerEvent::queuePush(const CPointerEvent& sample)
{
    samples().push_back(sample);
}

bool CPointerEvent::queuePop(CPointerEvent& sample)
{
    // The caller's sample is left as it was.
    if (samples().empty())
        return false;
    sample = samples().front();
    samples().pop_front();
    return true;
}

void CPointerEvent::queueClear()
{
    samples().clear();
}

}
