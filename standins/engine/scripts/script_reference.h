#pragma once

#include "standins/engine/engine.h"
#include "standins/engine/script_object.h"
#include <js/Class.h>
#include <js/RootingAPI.h>
#include <jsapi.h>
#include <mozilla/LinkedList.h>

namespace VxScript {

// Holds an object of a script for native code, as long as its engine lives. References that belong to live
// objects keep it only while a script can reach one of those.
class ScriptReference final : public VxCore::ScriptObject, public mozilla::LinkedListElement<ScriptReference>
{
public:
    // For an object of the script that runs.
    ScriptReference(JSContext* context, JS::HandleObject object);

    // Undefined when the engine is gone.
    bool toScript(JSContext* context, JS::MutableHandleValue result) const;
    // The engine is gone, or the object cannot be asked for any more.
    void letGo();

    void trace(JSTracer* tracer)
    {
        if (m_object)
            JS::TraceEdge(tracer, &m_object, "script object of native code");
    }
    // For the present collection: references that belong to live objects, and whether there are others.
    void count() { ++m_counted; }
    bool isHeldElsewhere() { return referenceCount() > std::exchange(m_counted, 0); }
    // Answers whether the object has outlived the collection.
    bool update(JSTracer* tracer) { return JS_UpdateWeakPointerAfterGC(tracer, &m_object); }

    Engine* getEngine() const override;
    VxCore::String getClassName() const override;
    bool isFunction() const override;
    bool isArray() const override;
    bool isSame(const ScriptObject& other) const override;
    int getNames(VxCore::SimpleArray<VxCore::String>& names) const override;
    int get(const VxCore::String& name, VxCore::Variant& value, VxCore::Error* error) const override;
    int put(const VxCore::String& name, const VxCore::Variant& value, VxCore::Error* error) override;
    int apply(const VxCore::Variant& self, const VxCore::BasicArray& arguments, VxCore::Variant& result,
        VxCore::Error* error) override;
    int call(const VxCore::String& name, const VxCore::BasicArray& arguments, VxCore::Variant& result,
        VxCore::Error* error) override;
    VxCore::String toString() const override;
    double toNumber() const override;

private:
    js::ESClass getKind() const;
    template <class Work> int run(Work work, VxCore::Variant& result, VxCore::Error* error) const;
    template <class Work> VxCore::Variant convert(Work work) const;

    Engine::Implementation* m_engine;
    JS::Heap<JSObject*> m_object;
    int m_counted = 0;
};

}
