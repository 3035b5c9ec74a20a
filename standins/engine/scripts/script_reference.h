#pragma once

#include "standins/engine/engine.h"
#include "standins/engine/script_object.h"
#include <js/Class.h>
#include <js/RootingAPI.h>
#include <mozilla/LinkedList.h>

namespace VxScript {

// Holds an object of a script for native code, as long as its engine lives.
class ScriptReference final : public VxCore::ScriptObject, public mozilla::LinkedListElement<ScriptReference>
{
public:
    // For an object of the script that runs.
    ScriptReference(JSContext* context, JS::HandleObject object);

    // Undefined when the engine is gone.
    bool toScript(JSContext* context, JS::MutableHandleValue result) const;
    // The engine is gone.
    void letGo();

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
    JS::PersistentRootedObject m_object;
};

}
