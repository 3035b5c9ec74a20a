/*
 * Keeps one wrapper per live object for the scripts of an engine and finds it again by the
 * object's address, so that scripts meet the same proxy each time. wrap makes a missing one, with
 * a prototype cached by class name whose methods lead back to the live object. The map does not
 * own the wrappers, their proxies do: sweep strikes out dead ones after a collection, and
 * releaseAll cuts off the rest.
 */
#include "standins/engine/live/live_wrappers.h"

#include "standins/engine/live/live_wrapper.h"
#include "standins/engine/scripts/script_values.h"
#include <jsapi.h>

namespace VxScript {

using VxCore::LiveObject;
using VxCore::String;

// What live objects inherit from the prototypes of their classes.

using Inherited = bool (*)(JSContext* context, LiveObject& self, JS::MutableHandleValue result);

namespace {

bool convertToString(JSContext* context, LiveObject& self, JS::MutableHandleValue result)
{
    String text;
    self.toString(text);
    return toScript(context, text, result);
}

bool convertToValue(JSContext* context, LiveObject& self, JS::MutableHandleValue result)
{
    VxCore::Variant value;
    self.valueOf(value);
    return toScript(context, value, result);
}

// Gives the class that the global object knows by this name, or the realm's plain Object when it
// knows none.
bool findConstructor(JSContext* context, LiveObject& self, JS::MutableHandleValue result)
{
    if (LiveObject* found =
            Engine::Implementation::current(context)->globalObject->findClass(self.getClassName()))
        return toScript(context, found, result);
    JS::RootedObject plain(context);
    bool isDone = JS_GetClassObject(context, JSProto_Object, &plain);
    result.setObjectOrNull(plain);
    return isDone;
}

// Makes a native function of each helper at compile time. When this is no live object, the call
// gives undefined without an error.
template <Inherited function> bool callInherited(JSContext* context, unsigned count, JS::Value* values)
{
    JS::CallArgs arguments = JS::CallArgsFromVp(count, values);
    arguments.rval().setUndefined();
    LiveWrapper* self =
        arguments.thisv().isObject() ? LiveWrapper::of(&arguments.thisv().toObject()) : nullptr;
    // The prototype itself has nothing to show.
    return !self
        || self->perform(context, [&] { return function(context, *self->object(), arguments.rval()); });
}

constexpr JSFunctionSpec kInheritedMethods[] = {
    JS_FN("toString", callInherited<convertToString>, 0, 0),
    JS_FN("valueOf", callInherited<convertToValue>, 0, 0),
    JS_FS_END,
};
constexpr JSPropertySpec kInheritedProperties[] = {
    JS_PSG("constructor", callInherited<findConstructor>, 0),
    JS_PS_END,
};

}

LiveWrappers::LiveWrappers(Engine::Implementation& engine)
    : m_engine(engine)
{
    engine.runtime.addWrappers(*this);
}

// isCollection matters only when a class name is first seen, as later calls get the cached
// prototype. The map roots the prototypes, so they stay until releaseAll even when no object of
// the class is left.
JSObject* LiveWrappers::prototypeOf(JSContext* context, const String& className, bool isCollection)
{
    auto found = m_prototypes.find(className);
    if (found != m_prototypes.end())
        return found->second;
    JS::RootedObject parent(
        context, isCollection ? JS::GetRealmArrayPrototype(context) : JS::GetRealmObjectPrototype(context));
    JS::RootedObject prototype(context, JS_NewObjectWithGivenProto(context, nullptr, parent));
    if (!prototype || !JS_DefineFunctions(context, prototype, kInheritedMethods)
        || !JS_DefineProperties(context, prototype, kInheritedProperties))
        return nullptr;
    m_prototypes.try_emplace(className, context, prototype);
    return prototype;
}

JSObject* LiveWrappers::wrap(JSContext* context, LiveObject& object)
{
    auto found = m_wrappers.find(&object);
    if (found != m_wrappers.end())
        return found->second->proxy();

    auto wrapper = std::make_unique<LiveWrapper>(m_engine, object);
    JS::RootedObject prototype(context);
    // The global object is tested before isClass. Classes inherit from the prototype of functions,
    // where scripts find call and apply.
    if (m_engine.globalObject == &object)
        prototype = JS::GetRealmObjectPrototype(context);
    else if (wrapper->isClass())
        prototype = JS::GetRealmFunctionPrototype(context);
    else
        prototype = prototypeOf(context, object.getClassName(), wrapper->isCollection());
    JSObject* proxy = prototype ? wrapper->makeProxy(context, prototype) : nullptr;
    if (!proxy)
        return nullptr;
    // From here on the proxy's finalizer deletes the wrapper. If the unique_ptr still held it when
    // the insertion throws, it would be deleted twice.
    LiveWrapper* const owned = wrapper.release();
    try {
        m_wrappers[&object] = owned;
    } catch (...) {
        // One that is not in the list would not hear of the end of its engine.
        owned->letGo();
        throw;
    }
    return proxy;
}

void LiveWrappers::invalidate(const String& className)
{
    // invalidate is virtual and may run code that changes the map, so the objects are collected
    // first. The references keep them alive until all have been told.
    std::vector<VxCore::Ref<LiveObject>> objects;
    for (const auto& [object, wrapper] : m_wrappers)
        if (object->getClassName() == className)
            objects.emplace_back(wrapper->object());
    for (const auto& object : objects)
        object->invalidate();
}

void LiveWrappers::noteExtended(LiveWrapper& wrapper)
{
    if (!wrapper.isInList())
        m_extended.insertBack(&wrapper);
}

// popFirst takes shared objects off the list as well, though their properties stay.
void LiveWrappers::dropAddedProperties()
{
    while (LiveWrapper* wrapper = m_extended.popFirst())
        if (!m_engine.globalObject->isShared(*wrapper->object()))
            wrapper->dropAddedProperties();
}

void LiveWrappers::releaseAll()
{
    // The map is emptied before the first letGo, so that nothing called from there finds an entry.
    // The wrappers themselves last until their proxies are finalized.
    for (const auto& [object, wrapper] : std::exchange(m_wrappers, {}))
        wrapper->letGo();
    m_prototypes.clear();
}

void LiveWrappers::heldMemoryChanged(const LiveObject& object)
{
    if (const auto found = m_wrappers.find(&object); found != m_wrappers.end())
        found->second->tellMemory();
}

bool LiveWrappers::trace(JSTracer* tracer, const LiveObject& object)
{
    const auto found = m_wrappers.find(&object);
    if (found == m_wrappers.end())
        return false;
    JS::TraceEdge(tracer, &found->second->proxy(), "live object");
    return true;
}

// For Counted the references must have been counted before, since isHeldElsewhere looks for
// holders beyond that count.
void LiveWrappers::traceUsed(JSTracer* tracer, Use use)
{
    for (const auto& [object, wrapper] : m_wrappers)
        if (use == Use::Unknown || wrapper->isInUse())
            JS::TraceEdge(tracer, &wrapper->proxy(), "object in use");
    for (ScriptReference* reference : m_engine.references)
        if (reference->isHeldElsewhere() || use == Use::Unknown)
            reference->trace(tracer);
}

// Updates the pointers to proxies that have moved and drops the entries of those that died. An
// entry left behind would point to a wrapper that the finalizer deletes.
void LiveWrappers::sweep(JSTracer* tracer)
{
    std::erase_if(m_wrappers, [tracer](const auto& entry) {
        LiveWrapper& wrapper = *entry.second;
        if (JS_UpdateWeakPointerAfterGC(tracer, &wrapper.proxy()))
            return false;
        wrapper.letGo(ScriptRuntime::Leaves::Dead);
        return true;
    });
    for (ScriptReference* reference = m_engine.references.getFirst(); reference;) {
        // remove clears the links, so the next reference is read beforehand.
        ScriptReference* const next = reference->getNext();
        if (!reference->update(tracer)) {
            reference->remove();
            reference->letGo();
        }
        reference = next;
    }
}

}

namespace VxCore {

// An object can have a wrapper in several engines, each with its own amount reported, so all are
// told.
void heldMemoryChanged(const LiveObject& object)
{
    for (VxScript::Engine* engine : VxScript::Engine::getAll())
        engine->implementation().wrappers.heldMemoryChanged(object);
}

}
