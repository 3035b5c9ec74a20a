#pragma once

#include "standins/engine/live_collection.h"
#include "standins/engine/memory.h"
#include "standins/engine/scripts/engine_implementation.h"
#include "standins/engine/scripts/script_errors.h"
#include "standins/engine/scripts/script_values.h"
#include <js/CallArgs.h>
#include <js/Class.h>
#include <vector>

namespace VxScript {

// A live object as the scripts of one engine see it: the private part of a proxy, whose operations it carries
// out. Each answers false when the script has got an exception.
class LiveWrapper : public mozilla::LinkedListElement<LiveWrapper>
{
public:
    // Null for any other object.
    static LiveWrapper* of(JSObject* object);

    // For the library, when a script makes a key of a weak map of a live object.
    static bool keepAsKey(JSContext* context, JS::HandleObject object);

    LiveWrapper(Engine::Implementation& engine, VxCore::LiveObject& object);
    ~LiveWrapper();

    // Makes the proxy, which owns this from then on.
    JSObject* makeProxy(JSContext* context, JS::HandleObject prototype);
    JS::Heap<JSObject*>& proxy() { return m_proxy; }

    // Null when the engine is gone.
    VxCore::LiveObject* object() const { return m_object.get(); }
    bool isCollection() const { return m_elements != Elements::None; }
    bool isArray() const { return m_elements == Elements::Array; }
    bool isClass() const { return m_isClass; }

    // Carries an operation out, and keeps the engine meanwhile.
    template <class Operation> bool perform(JSContext* context, Operation operation)
    {
        return guard(context, [&] {
            if (!m_object || !m_object->isValid())
                return refuse(context);
            Engine::Implementation::Use use(*m_engine);
            m_engine->runtime.releaseNow();
            return operation();
        });
    }

    bool get(JSContext* context, JS::HandleId name, JS::HandleValue receiver, JS::MutableHandleValue result);
    bool set(JSContext* context, JS::HandleId name, JS::HandleValue value, JS::HandleValue receiver,
        JS::ObjectOpResult& result);
    // Makes a property for a new name.
    bool create(JSContext* context, JS::HandleId name, JS::HandleValue value);
    bool remove(JSContext* context, JS::HandleId name, JS::ObjectOpResult& result);
    // Takes back what "create" has made.
    void dropAddedProperties();
    bool hasAddedProperties() const { return !m_addedProperties.empty(); }

    // Of the object's own names, without those that it inherits.
    bool has(JSContext* context, JS::HandleId name, bool& result);
    bool list(JSContext* context, JS::MutableHandleIdVector names);

    bool apply(JSContext* context, const JS::CallArgs& arguments);
    bool construct(JSContext* context, const JS::CallArgs& arguments);

    // What the collector knows of the object's memory, and how it hears of a change.
    std::size_t knownMemory() const { return m_knownMemory; }
    void tellMemory();
    bool isInUse() const
    {
        return m_holder
            && (m_holder->isInUse() || ((m_isKey || hasAddedProperties()) && m_holder->canBeFound()));
    }

    void trace(JSTracer* tracer);
    // Leaves the object to the runtime, which releases it when it may.
    void letGo(ScriptRuntime::Leaves state = ScriptRuntime::Leaves::Alive);

private:
    bool refuse(JSContext* context) const;

    enum class Elements { None, Collection, Array };
    struct Method
    {
        uint32_t id;
        JS::Heap<JSObject*> function;
    };

    VxCore::LiveCollection& collection() const { return static_cast<VxCore::LiveCollection&>(*m_object); }
    bool isElement(JS::HandleId name) const { return name.isInt() && isCollection(); }
    bool isLength(JS::HandleId name) const
    {
        return isCollection() && name == m_engine->runtime.lengthName();
    }
    int find(JSContext* context, JS::HandleId name, Member& member);
    bool listMembers(JSContext* context, VxCore::ListingFlags kinds, JS::MutableHandleIdVector names) const;
    bool getLength(JSContext* context, uint32_t& length);
    bool getElement(JSContext* context, JS::HandleId name, JS::MutableHandleValue result);
    bool getMethod(JSContext* context, JS::HandleId name, uint32_t id, JS::MutableHandleValue result);
    bool put(JSContext* context, JS::HandleId name, uint32_t id, JS::HandleValue value);
    // The conversion may have run a script or a collection. Native code must not meet what that has left.
    template <class Value, class Native>
    bool convert(JSContext* context, const Value& value, Native& native) const
    {
        const bool isDone = toNative(context, value, native);
        m_engine->runtime.releaseNow();
        return isDone;
    }
    bool fail(JSContext* context, int code, VxCore::Error& error, JS::HandleId name);

    bool extend(JSContext* context, const JS::CallArgs& arguments);
    bool showMethods(JSContext* context, LiveWrapper& instance, JS::HandleObject prototype);
    bool isOverridden(JSContext* context, JS::HandleId name, bool& result);

    JSObject* makeMethod(JSContext* context, JS::HandleId name, uint32_t id) const;
    static bool callMethod(JSContext* context, unsigned count, JS::Value* values);
    bool isOfClassOf(const LiveWrapper& other) const;
    bool call(JSContext* context, uint32_t id, const JS::CallArgs& arguments);

    Engine::Implementation* m_engine;
    VxCore::Ref<VxCore::LiveObject> m_object;
    // Null when the object's names are its own.
    MemberNames* m_names;
    // Null for most objects.
    const VxCore::MemoryHolder* m_holder;
    std::size_t m_knownMemory = 0;
    Elements m_elements;
    bool m_isClass;
    // Whether it was made by a script's class that extends a native one.
    bool m_isExtended = false;
    // Whether a weak map may have a value for it.
    bool m_isKey = false;
    JS::Heap<JSObject*> m_proxy;
    // Made once, so that a method is the same function at each access.
    std::vector<Method> m_methods;
    std::vector<uint32_t> m_addedProperties;
};

}
