#pragma once

#include "standins/engine/engine.h"
#include "standins/engine/live_object.h"
#include <js/GCVector.h>
#include <js/RootingAPI.h>
#include <mozilla/LinkedList.h>
#include <unordered_map>

namespace VxScript {

class LiveWrapper;

// What the scripts of one engine see of live objects: one wrapper for an object as long as a script holds it,
// and a prototype for each class.
class LiveWrappers : public mozilla::LinkedListElement<LiveWrappers>
{
public:
    explicit LiveWrappers(Engine::Implementation& engine);

    // Null when memory is exhausted.
    JSObject* wrap(JSContext* context, VxCore::LiveObject& object);

    // What objects of the class inherit. Collections have the methods of arrays as well.
    JSObject* prototypeOf(JSContext* context, const VxCore::String& className, bool isCollection);

    void invalidate(const VxCore::String& className);

    // Keeps a wrapper whose object has got a property from a script: the property would go with the object.
    bool keep(LiveWrapper& wrapper);
    // Objects that hold each other through such properties would never be freed.
    void dropAddedProperties();

    // Lets go of all objects. Wrappers that a script still holds answer errors from now on.
    void releaseAll();

    void heldMemoryChanged(const VxCore::LiveObject& object);

    // Marks the wrappers of objects that are in use for the present collection.
    void traceUsed(JSTracer* tracer);
    // Forgets the wrappers that it has found dead.
    void sweep(JSTracer* tracer);

private:
    Engine::Implementation& m_engine;
    std::unordered_map<const VxCore::LiveObject*, LiveWrapper*> m_wrappers;
    std::unordered_map<VxCore::String, JS::PersistentRootedObject> m_prototypes;
    JS::PersistentRooted<JS::GCVector<JSObject*, 0, js::SystemAllocPolicy>> m_kept;
};

}
