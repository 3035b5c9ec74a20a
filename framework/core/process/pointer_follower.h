#pragma once

#include "framework/core/values/object_id.h"
#include "framework/core/values/time.h"

namespace Zalmo {

class CPointerEvent;

// Follows the pointer while a mouse button is held (see CProcess::trackerStep).
class PointerFollower
{
public:
    // The button that is held.
    virtual CObjID getButton() const = 0;
    // True when the pointer had moved.
    virtual bool handleEvent(const CPointerEvent& sample) = 0;
    virtual bool wantsTicks() const = 0;
    virtual void dispatchTick(CTime now) = 0;
    virtual void stop() = 0;

protected:
    ~PointerFollower() = default;
};

}
