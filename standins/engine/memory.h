#pragma once

#include "standins/engine/live_object.h"

namespace VxCore {

// Is shown the references of an object one by one.
class ReferenceVisitor
{
public:
    // One that the object owns. The collector empties it when the object cannot be reached any more, so that
    // objects which hold each other go.
    virtual void visit(Variant& value) = 0;
    // One that the object owns and lets go of itself.
    virtual void visit(LiveObject& object) = 0;
    // An object that scripts reach through this one, which does not own it.
    virtual void visitNeighbour(LiveObject& object) = 0;

protected:
    ~ReferenceVisitor() = default;
};

// What the collector asks of objects that hold values of scripts or much memory, or that are used by native
// code. An object or a component answers getAs with it.
class MemoryHolder
{
public:
    static constexpr uint32_t kInterfaceID = 'mHld';

    // In bytes, roughly. The sooner the collector comes.
    virtual std::size_t getHeldMemory() const { return 0; }
    // As long as it is, the object stays although no script holds it any more.
    virtual bool isInUse() const { return false; }
    // Whether scripts can come by it again although none holds it. What they have added to it is still there
    // then, and so is what their weak maps have for it.
    virtual bool canBeFound() const { return false; }
    // What is left out here stays as long as the object does: it counts as held by native code.
    virtual void visitReferences(ReferenceVisitor&) { }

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
