#include "standins/engine/live_object.h"

#include "standins/engine/live/live_object_extras.h"
#include "standins/engine/script_object.h"
#include "standins/engine/values/notation_reader.h"
#include <utility>

namespace VxCore {

// Access by id. Component and object are held meanwhile: what they do may let go of either.

template <class Access>
int LiveObject::askComponents(LiveComponent& first, uint32_t id, Error* error, Access access)
{
    Ref<LiveObject> keep(this);
    for (Ref<LiveComponent> component = &first;;) {
        Error failure;
        int code = access(*component, error ? &failure : nullptr);
        if (code == kUnknownMember || code == kUnknownMethod)
            component = lookupComponent(id, component.get());
        else
            component.reset();
        if (component)
            continue;
        if (!failure.isEmpty())
            error->push(failure);
        return code;
    }
}

int LiveObject::get(uint32_t id, Variant& value, Error* error)
{
    if (LiveComponent* component = lookupComponent(id))
        return askComponents(*component, id, error,
            [&](LiveComponent& each, Error* failure) { return each.get(*this, id, value, failure); });
    // Without an entry in the error: many classes ask here first and then go on looking.
    const Variant* held = m_extras ? m_extras->findValue(id) : nullptr;
    if (!held)
        return kUnknownMember;
    value = *held;
    return kDone;
}

int LiveObject::put(uint32_t id, const Variant& value, Error* error)
{
    if (LiveComponent* component = lookupComponent(id))
        return askComponents(*component, id, error,
            [&](LiveComponent& each, Error* failure) { return each.put(*this, id, value, failure); });
    if (Variant* held = m_extras ? m_extras->findValue(id) : nullptr) {
        LiveObject* child = value.getLiveObject();
        // A value that is bound to this object and now held by it must not hold it in turn.
        if (child && child->m_extras && child->m_extras->autostore.parent == this)
            child->setAutostore(this, child->m_extras->autostore.id, ParentHold::Weak);
        Variant previous = std::exchange(*held, value);
        return kDone;
    }
    return setError(*this, getType(id) == kUnknownMemberKind ? kUnknownMember : kReadOnly, id, error);
}

int LiveObject::call(uint32_t id, const BasicArray& arguments, Variant& result, Error* error)
{
    Ref<LiveObject> keep(this);
    if (LiveComponent* component = lookupComponent(id))
        return askComponents(*component, id, error, [&](LiveComponent& each, Error* failure) {
            return each.call(*this, id, arguments, result, failure);
        });
    const Variant* held = m_extras ? m_extras->findValue(id) : nullptr;
    if (!held || !held->isFunction())
        return setError(*this, kUnknownMethod, id, error);
    Ref<ScriptObject> function(held->getScriptObject());
    return function->apply(this, arguments, result, error);
}

int LiveObject::apply(const BasicArray&, Variant&, Error* error)
{
    if (error)
        error->pushWithArgument(kUnknownMethod, getClassName());
    return kUnknownMethod;
}

// Access by name.

namespace {

int refuse(int code, const String& name, Error* error)
{
    if (error && error->getCode() != code)
        error->pushWithArgument(code, name);
    return code;
}

}

int LiveObject::get(const String& name, Variant& value, Error* error)
{
    uint32_t id = 0;
    uint32_t kind = 0;
    int code = getIDForName(name, id, kind, kJavaScriptNames);
    if (code == kDone)
        code = get(id, value, error);
    return code ? refuse(code, name, error) : kDone;
}

int LiveObject::put(const String& name, const Variant& value, Error* error)
{
    uint32_t id = 0;
    int code = createIDForName(name, id, kJavaScriptNames | kReadWriteProperty);
    return code ? refuse(code, name, error) : put(id, value, error);
}

int LiveObject::call(const String& name, const BasicArray& arguments, Variant& result, Error* error)
{
    uint32_t id = 0;
    uint32_t kind = 0;
    if (getIDForName(name, id, kind, kJavaScriptNames) != kDone)
        return refuse(kUnknownMethod, name, error);
    return call(id, arguments, result, error);
}

bool LiveObject::canInvoke(const String& name)
{
    Variant member;
    return get(name, member) == kDone && member.isFunction();
}

int LiveObject::invoke(const String& name, const BasicArray& arguments, Variant& result, Error* error)
{
    Ref<LiveObject> keep(this);
    Variant member;
    if (get(name, member) != kDone || !member.isFunction())
        return refuse(kUnknownMethod, name, error);
    return member.getScriptObject()->apply(this, arguments, result, error);
}

int LiveObject::parse(const String& text, Error* error, uint32_t)
{
    Ref<LiveObject> keep(this);
    return NotationReader(text, error).readObject(*this);
}

}
