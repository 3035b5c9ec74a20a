/*
 * Gives native code the use of an object of a script: its properties, calls, class, text and
 * number. A reference joins the list of the engine that owns the object, and that engine does
 * whatever may run a script. For this, run() hands it a small piece of work that gets the object;
 * failure comes back as a code, while the conversions to text and number throw it. Without an
 * engine, such work is refused with kInvalidObject, and a conversion starts from undefined.
 */
#include "standins/engine/scripts/script_reference.h"

#include "standins/engine/scripts/engine_implementation.h"
#include "standins/engine/scripts/script_values.h"
#include <js/Array.h>
#include <js/Conversions.h>
#include <js/Object.h>
#include <js/Wrapper.h>

namespace VxScript {

using VxCore::Error;
using VxCore::String;
using VxCore::Variant;

// The engine is found from the unwrapped object, not from the context. An object that has none is
// dropped at once, so both pointers start out set together or null together.
ScriptReference::ScriptReference(JSContext* context, JS::HandleObject object)
    : m_engine(nullptr)
    , m_object(js::UncheckedUnwrap(object))
{
    // The object may come from the script of another engine.
    m_engine = Engine::Implementation::of(m_object);
    if (m_engine)
        m_engine->references.insertBack(this);
    else
        m_object = nullptr;
}

// Leaves the reference in the engine's list: the list element takes itself out when it is
// destroyed.
void ScriptReference::letGo()
{
    m_engine = nullptr;
    m_object = nullptr;
}

bool ScriptReference::toScript(JSContext* context, JS::MutableHandleValue result) const
{
    result.setUndefined();
    if (m_object)
        result.setObject(*m_object);
    // The object may live in another compartment than the one that runs, which may only touch it
    // through a wrapper. Undefined passes unchanged.
    return JS_WrapValue(context, result);
}

Engine* ScriptReference::getEngine() const
{
    return m_engine ? &m_engine->engine : nullptr;
}

// Enters the realm of the object directly instead of through run(). There is no way to report an
// error from here, so it is cleared, or it would turn up in a later call.
js::ESClass ScriptReference::getKind() const
{
    js::ESClass kind = js::ESClass::Other;
    if (!m_engine)
        return kind;
    JSContext* context = m_engine->runtime.context();
    JS::RootedObject object(context, m_object);
    JSAutoRealm realm(context, object);
    if (!JS::GetBuiltinClass(context, object, &kind))
        JS_ClearPendingException(context);
    return kind;
}

String ScriptReference::getClassName() const
{
    // Whatever can be called comes first, so a callable proxy is a "Function" too. A Map has no
    // case below and is an "Object", like a reference that was let go.
    if (isFunction())
        return "Function";
    switch (getKind()) {
    case js::ESClass::Array:
        return "Array";
    case js::ESClass::Date:
        return "Date";
    case js::ESClass::Error:
        return "Error";
    case js::ESClass::RegExp:
        return "RegExp";
    default:
        return "Object";
    }
}

bool ScriptReference::isFunction() const
{
    return m_object && JS::IsCallable(m_object);
}

bool ScriptReference::isArray() const
{
    return getKind() == js::ESClass::Array;
}

// Compares unwrapped objects, so references made through different wrappers still match. The other
// one must be a ScriptReference as well. An empty reference equals nothing, not even another empty
// one.
bool ScriptReference::isSame(const ScriptObject& other) const
{
    const auto& reference = static_cast<const ScriptReference&>(other);
    return m_object && m_object == reference.m_object;
}

// Everything else may run a script.

namespace {

int refuse(Error* error)
{
    if (error)
        error->push(VxCore::kInvalidObject);
    return VxCore::kInvalidObject;
}

}

template <class Work> int ScriptReference::run(Work work, Variant& result, Error* error) const
{
    if (!m_engine)
        return refuse(error);
    auto withObject = [&](JSContext* context, JS::MutableHandleValue value) {
        // A root for as long as the work lasts: a script may start a collection that moves the
        // object, or cause this reference to be let go.
        JS::RootedObject object(context, m_object);
        return work(context, object, value);
    };
    return m_engine->run(std::ref(withObject), result, error);
}

// Adds the object's own enumerable names, without symbols, behind those already in the list. After
// a failure the names found so far stay there, and only the code tells of it.
int ScriptReference::getNames(VxCore::SimpleArray<String>& names) const
{
    Variant ignored;
    auto work = [&](JSContext* context, JS::HandleObject object, JS::MutableHandleValue) {
        JS::Rooted<JS::IdVector> ids(context, JS::IdVector(context));
        if (!JS_Enumerate(context, object, &ids))
            return false;
        for (std::size_t i = 0; i < ids.length(); ++i) {
            names.emplace_back();
            if (!toText(context, ids[i], names.back()))
                return false;
        }
        return true;
    };
    return run(work, ignored, nullptr);
}

// May run a getter. A property that does not exist gives undefined and counts as success.
int ScriptReference::get(const String& name, Variant& value, Error* error) const
{
    auto work = [&](JSContext* context, JS::HandleObject object, JS::MutableHandleValue result) {
        return JS_GetUCProperty(context, object, name.data(), name.length(), result);
    };
    return run(work, value, error);
}

int ScriptReference::put(const String& name, const Variant& value, Error* error)
{
    Variant ignored;
    auto work = [&](JSContext* context, JS::HandleObject object, JS::MutableHandleValue) {
        JS::RootedValue converted(context);
        // The namespace is needed here, since the member toScript() hides the free functions.
        return VxScript::toScript(context, value, &converted)
            && JS_SetUCProperty(context, object, name.data(), name.length(), converted);
    };
    return run(work, ignored, error);
}

// The object itself is the function. If it cannot be called, the call fails like any other script
// error.
int ScriptReference::apply(
    const Variant& self, const VxCore::BasicArray& arguments, Variant& result, Error* error)
{
    auto work = [&](JSContext* context, JS::HandleObject object, JS::MutableHandleValue value) {
        JS::RootedValue function(context, JS::ObjectValue(*object));
        return callScript(context, self, function, arguments, value);
    };
    return run(work, result, error);
}

int ScriptReference::call(
    const String& name, const VxCore::BasicArray& arguments, Variant& result, Error* error)
{
    if (m_engine)
        return m_engine->engine.callFunction(this, name, arguments, result, error);
    return refuse(error);
}

// Undefined when the engine is gone or about to go: that is no failure of the script.
template <class Work> Variant ScriptReference::convert(Work work) const
{
    Variant result;
    Error error;
    // An engine that is ending is not asked at all, so the result stays undefined. Any other
    // failure is thrown, since the callers have no code to return.
    if (m_engine && !m_engine->isEnding() && run(work, result, &error) != VxCore::kDone)
        throw error;
    return result;
}

// Follows the rules of the language, so an array of 1 and 2 gives "1,2", and a script's own
// toString() may run.
String ScriptReference::toString() const
{
    Variant text = convert([&](JSContext* context, JS::HandleObject object, JS::MutableHandleValue result) {
        JS::RootedValue value(context, JS::ObjectValue(*object));
        JSString* string = JS::ToString(context, value);
        if (string)
            result.setString(string);
        return string != nullptr;
    });
    return text.isString() ? *text.getString() : String();
}

// An object whose valueOf() returns 7 gives 7. The number is set even after a failure, but then
// convert() throws.
double ScriptReference::toNumber() const
{
    return convert([&](JSContext* context, JS::HandleObject object, JS::MutableHandleValue result) {
        JS::RootedValue value(context, JS::ObjectValue(*object));
        double number = 0;
        bool isDone = JS::ToNumber(context, value, &number);
        result.setNumber(number);
        return isDone;
    }).toNumber();
}

}
