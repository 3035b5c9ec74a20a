#pragma once

#include "standins/engine/engine.h"
#include "standins/engine/live_object.h"
#include <js/RootingAPI.h>
#include <mozilla/LinkedList.h>
#include <unordered_map>

namespace VxScript {

class LiveWrapper;

// What the scripts of one engine see of live objects: one wrapper for an object as long as a script holds it,
// and a prototype for each class.
class LiveWrappers final : public mozilla::LinkedListElement<LiveWrappers>
{
public:
    explicit LiveWrappers(Engine::Implementation& engine);
    ~LiveWrappers() { releaseAll(); }

    // Null when memory is exhausted.
    JSObject* wrap(JSContext* context, VxCore::LiveObject& object);

    // What objects of the class inherit. Collections have the methods of arrays as well.
    JSObject* prototypeOf(JSContext* context, const VxCore::String& className, bool isCollection);

    void invalidate(const VxCore::String& className);

    // Scripts have given properties to these objects. Objects that hold each other through them would outlive
    // the engine.
    void noteExtended(LiveWrapper& wrapper);
    void dropAddedProperties();

    // Lets go of all objects. Wrappers that a script still holds answer errors from now on.
    void releaseAll();

    void heldMemoryChanged(const VxCore::LiveObject& object);

    template <class Function> void forEach(Function function) const
    {
        for (const auto& [object, wrapper] : m_wrappers)
            function(const_cast<VxCore::LiveObject&>(*object));
    }
    // Marks the object's wrapper for the present collection. False without one.
    bool trace(JSTracer* tracer, const VxCore::LiveObject& object);
    // Marks what the user sees, and what native code holds of scripts beyond the references that were
    // counted. When they could not be counted, that may be anything.
    enum class Use { Counted, Unknown };
    void traceUsed(JSTracer* tracer, Use use = Use::Counted);
    // Forgets what the collection has found dead.
    void sweep(JSTracer* tracer);

private:
    Engine::Implementation& m_engine;
    std::unordered_map<const VxCore::LiveObject*, LiveWrapper*> m_wrappers;
    mozilla::LinkedList<LiveWrapper> m_extended;
    std::unordered_map<VxCore::String, JS::PersistentRootedObject> m_prototypes;
};

}
