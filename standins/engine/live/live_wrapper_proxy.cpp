/*
 * Lets scripts use live objects through the library's proxies. The handler keeps no state: each
 * proxy carries a pointer to its LiveWrapper in the private slot, and the traps that read, change
 * or run a live object hand their work to that wrapper within perform. Inherited members come from
 * the prototype that was fixed when the proxy was made. makeProxy ties wrapper and proxy together
 * and reports their memory to the collector; finalize undoes both.
 */
#include "standins/engine/live/live_wrapper.h"
#include <js/MemoryFunctions.h>
#include <js/Proxy.h>
#include <jsfriendapi.h>

// Built without run-time type information, since the library's handler class has none to derive from.

namespace VxScript {

namespace {

// What any live object takes beside its proxy, roughly. It lets collections come in time.
constexpr std::size_t kNativeSize = 500;

LiveWrapper& wrapperOf(const JSObject* proxy)
{
    return *static_cast<LiveWrapper*>(js::GetProxyPrivate(proxy).toPrivate());
}

}

namespace {

class LiveWrapperHandler final : public js::BaseProxyHandler
{
public:
    constexpr LiveWrapperHandler()
        : BaseProxyHandler(&family)
    {
    }
    // Its address tells compiled scripts that this is no proxy of a browser's page.
    static constexpr char family = 0;

    bool get(JSContext* context, JS::HandleObject proxy, JS::HandleValue receiver, JS::HandleId name,
        JS::MutableHandleValue result) const override
    {
        LiveWrapper& wrapper = wrapperOf(proxy);
        return wrapper.perform(context, [&] { return wrapper.get(context, name, receiver, result); });
    }

    bool set(JSContext* context, JS::HandleObject proxy, JS::HandleId name, JS::HandleValue value,
        JS::HandleValue receiver, JS::ObjectOpResult& result) const override
    {
        LiveWrapper& wrapper = wrapperOf(proxy);
        return wrapper.perform(context, [&] { return wrapper.set(context, name, value, receiver, result); });
    }

    // Asks the wrapper alone; has goes on to the prototype. The answer is false before perform
    // begins, so it is defined even when the work sets nothing.
    bool hasOwn(JSContext* context, JS::HandleObject proxy, JS::HandleId name, bool* result) const override
    {
        LiveWrapper& wrapper = wrapperOf(proxy);
        *result = false;
        return wrapper.perform(context, [&] { return wrapper.has(context, name, *result); });
    }

    bool has(JSContext* context, JS::HandleObject proxy, JS::HandleId name, bool* result) const override
    {
        if (!hasOwn(context, proxy, name, result))
            return false;
        JS::RootedObject prototype(context, js::GetStaticPrototype(proxy));
        return *result || JS_HasPropertyById(context, prototype, name, result);
    }

    // Combines hasOwn and get, so asking for a descriptor also reads the value. An empty result
    // with true means that there is no such member, while false means that an error is pending.
    bool getOwnPropertyDescriptor(JSContext* context, JS::HandleObject proxy, JS::HandleId name,
        JS::MutableHandle<mozilla::Maybe<JS::PropertyDescriptor>> result) const override
    {
        using Attribute = JS::PropertyAttribute;
        result.reset();
        bool exists = false;
        if (!hasOwn(context, proxy, name, &exists))
            return false;
        if (!exists)
            return true;
        JS::RootedValue receiver(context, JS::ObjectValue(*proxy));
        JS::RootedValue value(context);
        if (!get(context, proxy, receiver, name, &value))
            return false;
        // Members look like plain writable data, read-only ones included; a write is settled in
        // the wrapper's set.
        result.set(mozilla::Some(JS::PropertyDescriptor::Data(
            value, { Attribute::Configurable, Attribute::Enumerable, Attribute::Writable })));
        return true;
    }

    // Passes the bare value to create and drops the attributes: value 1 with writable false does
    // the same as value 1 alone. Without a value, create gets undefined.
    bool defineProperty(JSContext* context, JS::HandleObject proxy, JS::HandleId name,
        JS::Handle<JS::PropertyDescriptor> property, JS::ObjectOpResult& result) const override
    {
        // create takes only a value, so getters and setters cannot be kept. The refusal sits in
        // result while the call returns true, and the library decides whether to throw.
        if (property.isAccessorDescriptor())
            return result.failCantRedefineProp();
        JS::RootedValue value(context);
        if (property.hasValue())
            value = property.value();
        LiveWrapper& wrapper = wrapperOf(proxy);
        return wrapper.perform(
            context, [&] { return wrapper.create(context, name, value) && result.succeed(); });
    }

    bool delete_(JSContext* context, JS::HandleObject proxy, JS::HandleId name,
        JS::ObjectOpResult& result) const override
    {
        LiveWrapper& wrapper = wrapperOf(proxy);
        return wrapper.perform(context, [&] { return wrapper.remove(context, name, result); });
    }

    bool ownPropertyKeys(
        JSContext* context, JS::HandleObject proxy, JS::MutableHandleIdVector names) const override
    {
        LiveWrapper& wrapper = wrapperOf(proxy);
        return wrapper.perform(context, [&] { return wrapper.list(context, names); });
    }

    // The library's default would ask for the descriptor of each key, which here reads each value.
    // Descriptors always say enumerable, so the plain list serves.
    bool getOwnEnumerablePropertyKeys(
        JSContext* context, JS::HandleObject proxy, JS::MutableHandleIdVector names) const override
    {
        return ownPropertyKeys(context, proxy, names);
    }

    bool getPrototypeIfOrdinary(JSContext*, JS::HandleObject proxy, bool* isOrdinary,
        JS::MutableHandleObject prototype) const override
    {
        *isOrdinary = true;
        prototype.set(js::GetStaticPrototype(proxy));
        return true;
    }

    // isExtensible always says true, so this has to refuse. Object.freeze fails on live objects
    // for the same reason.
    bool preventExtensions(JSContext*, JS::HandleObject, JS::ObjectOpResult& result) const override
    {
        return result.failCantPreventExtensions();
    }

    bool isExtensible(JSContext*, JS::HandleObject, bool* result) const override
    {
        *result = true;
        return true;
    }

    // typeof gives "function" for classes alone, and the library reaches call and construct only
    // where these two answer true.
    bool isCallable(JSObject* proxy) const override { return wrapperOf(proxy).isClass(); }
    bool isConstructor(JSObject* proxy) const override { return wrapperOf(proxy).isClass(); }

    bool call(JSContext* context, JS::HandleObject proxy, const JS::CallArgs& arguments) const override
    {
        LiveWrapper& wrapper = wrapperOf(proxy);
        return wrapper.perform(context, [&] { return wrapper.apply(context, arguments); });
    }

    bool construct(JSContext* context, JS::HandleObject proxy, const JS::CallArgs& arguments) const override
    {
        LiveWrapper& wrapper = wrapperOf(proxy);
        return wrapper.perform(context, [&] { return wrapper.construct(context, arguments); });
    }

    // Without this Array.isArray would say false, since a proxy is no array by itself.
    bool isArray(JSContext*, JS::HandleObject proxy, JS::IsArrayAnswer* answer) const override
    {
        *answer = wrapperOf(proxy).isArray() ? JS::IsArrayAnswer::Array : JS::IsArrayAnswer::NotArray;
        return true;
    }

    void trace(JSTracer* tracer, JSObject* proxy) const override { wrapperOf(proxy).trace(tracer); }
    bool finalizeInBackground(const JS::Value&) const override { return false; }
    // The proxy owns its wrapper, so the wrapper ends here, even if it let go of its object
    // earlier. The memory is taken back first because the amount is stored in the wrapper.
    void finalize(JS::GCContext*, JSObject* proxy) const override
    {
        LiveWrapper& wrapper = wrapperOf(proxy);
        JS::RemoveAssociatedMemory(proxy, wrapper.knownMemory(), JS::MemoryUse::Embedding1);
        delete &wrapper;
    }
};

}

namespace {

constexpr LiveWrapperHandler handler;

// Of these classes alone the library tells when an object becomes a key.
constexpr JSClass kProxyClass =
    PROXY_CLASS_DEF("Proxy", JSCLASS_IS_DOMJSCLASS | JSCLASS_HAS_RESERVED_SLOTS(1));

}

LiveWrapper* LiveWrapper::of(JSObject* object)
{
    return js::IsProxy(object) && js::GetProxyHandler(object) == &handler ? &wrapperOf(object) : nullptr;
}

bool LiveWrapper::keepAsKey(JSContext*, JS::HandleObject object)
{
    if (LiveWrapper* const wrapper = of(object))
        wrapper->m_isKey = true;
    return true;
}

// On success the proxy owns this wrapper, and its finalizer will delete it. On null the caller
// still owns it.
JSObject* LiveWrapper::makeProxy(JSContext* context, JS::HandleObject prototype)
{
    JS::RootedValue self(context, JS::PrivateValue(this));
    m_proxy =
        js::NewProxyObject(context, &handler, self, prototype, js::ProxyOptions().setClass(&kProxyClass));
    if (m_proxy)
        tellMemory();
    return m_proxy;
}

// The library must get back exactly the amount it was told, so the last one is kept. With nothing
// held the first report is 500; when the holder grows to 2000, 500 is taken back and 2500 added. A
// former amount of 0 means that nothing was reported yet.
void LiveWrapper::tellMemory()
{
    const std::size_t before = m_knownMemory;
    m_knownMemory = kNativeSize + (m_holder ? m_holder->getHeldMemory() : 0);
    if (before > 0)
        JS::RemoveAssociatedMemory(m_proxy, before, JS::MemoryUse::Embedding1);
    JS::AddAssociatedMemory(m_proxy, m_knownMemory, JS::MemoryUse::Embedding1);
}

}
