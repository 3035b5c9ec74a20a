#pragma once

#include "standins/engine/array.h"
#include "standins/engine/error.h"

namespace VxCore {

// An object, array or function of a script, held by native code. The collector keeps it while it can be used.
// It is empty once the engine is gone: every operation then answers kInvalidObject.
class STANDIN_API ScriptObject : public Refcountable
{
public:
    virtual VxScript::Engine* getEngine() const = 0;
    virtual String getClassName() const = 0;
    virtual bool isFunction() const = 0;
    virtual bool isArray() const = 0;
    virtual bool isSame(const ScriptObject& other) const = 0;
    virtual int getNames(SimpleArray<String>& names) const = 0;
    virtual int get(const String& name, Variant& value, Error* error = nullptr) const = 0;
    virtual int put(const String& name, const Variant& value, Error* error = nullptr) = 0;
    // Calls the object itself, or the function under one of its names.
    virtual int apply(
        const Variant& self, const BasicArray& arguments, Variant& result, Error* error = nullptr) = 0;
    virtual int call(
        const String& name, const BasicArray& arguments, Variant& result, Error* error = nullptr) = 0;
    // They run the object's own "toString" and "valueOf"; what those throw is thrown here as an Error.
    virtual String toString() const = 0;
    virtual double toNumber() const = 0;
};

}
