#pragma once

#include "standins/engine/live_object.h"

namespace VxCore {

// For objects that hold far more memory than others, or that code outside of scripts uses. An object answers
// getAs with it.
class MemoryHolder
{
public:
    static constexpr uint32_t kInterfaceID = 'mHld';

    // In bytes, roughly. The sooner the collector comes.
    virtual std::size_t getHeldMemory() const = 0;
    // As long as it is, the object stays although no script holds it any more.
    virtual bool isInUse() const { return false; }

protected:
    ~MemoryHolder() = default;
};

// Asks the object again how much it holds.
STANDIN_API void heldMemoryChanged(const LiveObject& object);

}

namespace VxScript {

// For those who have nothing else to do, a few times a second: frees what scripts have left behind when none
// has run since the last call.
STANDIN_API void collectWhenQuiet();

}
