#include "scriptobjects/libraries/proxy_object.h"

namespace VxObjects {

using VxCore::BasicArray;
using VxCore::Error;
using VxCore::kSecondName;
using VxCore::kSharedMethod;
using VxCore::String;
using VxCore::Variant;

struct ProxyObject::Members
{
    template <auto Table>
    static void define(ProxyObject& object, const BasicArray& arguments, Variant& result)
    {
        result = object.define(object.*Table, arguments);
    }

    static constexpr Plexa::ComponentRow<ProxyObject> kRows[] = {
        { "__defineGetter__", 2000, kSharedMethod | kSecondName, "boolean,propName:string,funcName:string",
            define<&ProxyObject::m_getters> },
        { "__defineSetter__", 2001, kSharedMethod | kSecondName, "boolean,propName:string,funcName:string",
            define<&ProxyObject::m_setters> },
    };
    static const Table kTable;
};
constinit const ProxyObject::Table ProxyObject::Members::kTable(kRows);

ProxyObject::ProxyObject()
    : TableObject("ProxyObject", Members::kTable)
{
    // Each object has names of its own.
    setVocabulary(nullptr);
}

int ProxyObject::clone(LiveObject*& copy)
{
    copy = new ProxyObject;
    return VxCore::kDone;
}

bool ProxyObject::define(Methods& methods, const BasicArray& arguments)
{
    if (arguments[0].isUndefined())
        return false;
    const String name = arguments[0].toString();
    const String method = arguments[1].isMissing() ? String() : arguments[1].toString();
    uint32_t id = 0;
    uint32_t kind = 0;
    const bool isKnown = getIDForName(name, id, kind, VxCore::kJavaScriptNames) == VxCore::kDone;
    if (method.isEmpty()) {
        if (isKnown) {
            methods.erase(id);
            deleteID(id);
        }
        return true;
    }
    if (!isKnown)
        createIDForName(name, id, VxCore::kJavaScriptNames | VxCore::kReadWriteProperty);
    methods.insert_or_assign(id, method);
    return true;
}

template <class Default>
int ProxyObject::invokeFor(Methods& methods, uint32_t id, const BasicArray& arguments, Variant& result,
    Error* error, Default byDefault)
{
    const auto found = methods.find(id);
    if (found == methods.end())
        return byDefault();
    // The method itself reads and writes the plain property, which may even be the method.
    const VxCore::Ref<LiveObject> keep(this);
    auto own = methods.extract(found);
    const int code = canInvoke(own.mapped()) ? invoke(own.mapped(), arguments, result, error) : byDefault();
    methods.insert(std::move(own));
    return code;
}

int ProxyObject::get(uint32_t id, Variant& value, Error* error)
{
    return invokeFor(m_getters, id, {}, value, error, [&] { return TableObject::get(id, value, error); });
}

int ProxyObject::put(uint32_t id, const Variant& value, Error* error)
{
    Variant ignored;
    return invokeFor(
        m_setters, id, { value }, ignored, error, [&] { return TableObject::put(id, value, error); });
}

}
