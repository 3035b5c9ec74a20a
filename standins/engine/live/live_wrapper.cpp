/*
 * Carries out what scripts do with a live object: reading, writing, listing and deleting its
 * members, calling its methods and making new objects of its class. A name goes through find to an
 * id, the object is asked by that id, and values are converted on the way in and out. A name that
 * the object doesn't know goes on to the prototype. Methods become functions that hold the proxy
 * and the id, and callMethod brings their calls back here. After letGo there is no object or
 * engine left, and perform refuses the operation.
 */
#include "standins/engine/live/live_wrapper.h"

#include "standins/engine/scripts/script_values.h"
#include <jsfriendapi.h>

namespace VxScript {

using VxCore::Error;
using VxCore::kDone;
using VxCore::kUnknownMember;
using VxCore::LiveObject;
using VxCore::String;
using VxCore::Variant;

namespace {

// The slots of a method's function object.
constexpr std::size_t kOwner = 0;
constexpr std::size_t kMethodID = 1;

}

LiveWrapper::LiveWrapper(Engine::Implementation& engine, LiveObject& object)
    : m_engine(&engine)
    , m_object(&object)
    , m_holder(static_cast<const VxCore::MemoryHolder*>(object.getAs(VxCore::MemoryHolder::kInterfaceID)))
{
    bool isCollection = dynamic_cast<VxCore::LiveCollection*>(&object);
    bool isArray = isCollection && dynamic_cast<VxCore::LiveArray*>(&object);
    m_elements = isArray ? Elements::Array : isCollection ? Elements::Collection : Elements::None;
    // True only for the very object that the engine has under this class name. Another object with
    // the same class name is at another address, so it counts as an instance.
    m_isClass = engine.globalObject->findClass(object.getClassName()) == &object;
    // Names that find learns for one object serve others with the same vocabulary. Without a
    // vocabulary, find asks the object each time.
    if (engine.globalObject == &object)
        m_names = &engine.globalObject->knownNames();
    else
        m_names = object.getVocabulary() ? &engine.runtime.namesOf(object.getVocabulary()) : nullptr;
    engine.runtime.expectRelease();
}

LiveWrapper::~LiveWrapper()
{
    letGo();
}

// The runtime is reached through m_engine, so the object is handed over before that is cleared.
// The destructor may come after an earlier call; then m_object is empty and the list has been
// left, and nothing happens twice.
void LiveWrapper::letGo(ScriptRuntime::Leaves state)
{
    if (m_object)
        m_engine->runtime.releaseLater(std::move(m_object), state);
    if (isInList())
        LinkedListElement::remove();
    m_holder = nullptr;
    m_engine = nullptr;
    m_names = nullptr;
}

void LiveWrapper::trace(JSTracer* tracer)
{
    // These functions are held in plain memory that the collector doesn't know. It must be shown
    // them here, to keep them alive and to correct the pointers when it moves them.
    for (Method& method : m_methods)
        JS::TraceEdge(tracer, &method.function, "method");
    // Other tracers only look at the proxy itself.
    if (m_object && tracer->isMarkingTracer())
        m_engine->runtime.references().markBehind(tracer, *m_object);
}

bool LiveWrapper::refuse(JSContext* context) const
{
    Error error;
    error.pushWithArgument(VxCore::kInvalidObject, m_object ? m_object->getClassName() : String("Object"));
    return raise(context, error);
}

// Raises what an operation on the member of that name has answered.
bool LiveWrapper::fail(JSContext* context, int code, Error& error, JS::HandleId name)
{
    String text;
    // What the operation itself has put into the error wins. The object's text for the code is
    // only made when that is empty.
    if (error.isEmpty() && toText(context, name, text)) {
        String message;
        m_object->getErrorText(message, code, text);
        error.push(code, message);
    }
    return raise(context, error);
}

int LiveWrapper::find(JSContext* context, JS::HandleId name, Member& member)
{
    if (const Member* known = m_names ? m_names->find(name) : nullptr) {
        member = *known;
        return kDone;
    }
    // Symbols have no text to ask the object with. As unknown members they are looked for in the
    // prototype.
    if (name.isSymbol())
        return kUnknownMember;
    // A collection may take any name for that of an element, and an enumeration refuses those that it lacks.
    bool isCommon = m_engine->runtime.isCommonName(name);
    if (isCommon && m_elements == Elements::Collection)
        return kUnknownMember;

    String text;
    if (!toText(context, name, text))
        return VxCore::kFailed;
    int code = m_object->getIDForName(text, member.id, member.kind, VxCore::kJavaScriptNames);
    // Only names that were found are kept, so one that is missing now is asked for again next time
    // and may have been added meanwhile.
    if (code == kDone && m_names)
        m_names->keep(context, name, text, member);
    // For a common name any refusal means unknown, so that get and set go on to the prototype
    // instead of raising an error.
    return isCommon && code != kDone ? int { kUnknownMember } : code;
}

bool LiveWrapper::getLength(JSContext* context, uint32_t& length)
{
    Error error;
    int code = collection().getLength(length, &error);
    return code == kDone || raise(context, error.isEmpty() ? Error(code) : error);
}

bool LiveWrapper::has(JSContext* context, JS::HandleId name, bool& result)
{
    result = isLength(name);
    if (result)
        return true;
    if (isElement(name)) {
        uint32_t length = 0;
        bool isDone = getLength(context, length);
        // With a length of 3, element 2 exists and 3 does not. If the length can't be had, the
        // answer false makes this result void.
        result = static_cast<uint32_t>(name.toInt()) < length;
        return isDone;
    }
    Member member;
    int code = find(context, name, member);
    // A collection that takes any name says only now whether there is such an element.
    if (code == kDone && m_elements == Elements::Collection && member.kind != VxCore::kMethod) {
        Variant value;
        code = m_object->get(member.id, value, nullptr);
    }
    result = code == kDone;
    return true;
}

// A collection lists its elements, any other object its properties.
bool LiveWrapper::list(JSContext* context, JS::MutableHandleIdVector names)
{
    if (isCollection()) {
        uint32_t length = 0;
        if (!getLength(context, length))
            return false;
        for (uint32_t i = 0; i < length; ++i)
            if (!names.append(JS::PropertyKey::Int(static_cast<int32_t>(i))))
                return false;
        return true;
    }
    return listMembers(context, VxCore::kListReadWrite | VxCore::kListReadOnly, names);
}

bool LiveWrapper::listMembers(
    JSContext* context, VxCore::ListingFlags kinds, JS::MutableHandleIdVector names) const
{
    VxCore::SimpleArray<uint32_t> ids;
    if (int code = m_object->enumerate(ids, VxCore::kJavaScriptNames | kinds))
        return raise(context, Error(code));
    JS::RootedId name(context);
    for (uint32_t id : ids) {
        String text;
        if (m_object->getNameForID(id, text, VxCore::kJavaScriptNames) != kDone || text.isEmpty())
            continue;
        JS::TwoByteChars characters(text.data(), text.length());
        if (!JS_CharsToId(context, characters, &name) || !names.append(name))
            return false;
    }
    return true;
}

bool LiveWrapper::get(
    JSContext* context, JS::HandleId name, JS::HandleValue receiver, JS::MutableHandleValue result)
{
    if (isLength(name)) {
        uint32_t length = 0;
        bool isDone = getLength(context, length);
        result.setNumber(length);
        return isDone;
    }
    if (isElement(name))
        return getElement(context, name, result);

    bool isFromScript = false;
    // A class in the script may define a name that the native object has too. The walk through the
    // prototypes is needed only for an object that such a class has made.
    if (m_isExtended && !isOverridden(context, name, isFromScript))
        return false;
    Error error;
    Member member;
    // An overridden name counts as unknown, which sends it to the prototype, where the script's
    // version comes first.
    int code = isFromScript ? int { kUnknownMember } : find(context, name, member);
    if (code == kDone) {
        if (member.kind == VxCore::kMethod)
            return getMethod(context, name, member.id, result);
        Variant value;
        code = m_object->get(member.id, value, &error);
        if (code == kDone)
            return toScript(context, value, result);
        // The shared names may hold a member that this object lacks. Forgetting it makes the next
        // find ask the object again, and this access goes on to the prototype.
        if (code == kUnknownMember && m_names)
            m_names->forget(name);
    }

    JS::RootedObject prototype(context, js::GetStaticPrototype(m_proxy));
    bool isInherited = code == kUnknownMember;
    // A collection that takes any name may have no element "map", but it has that method of arrays.
    if (!isInherited && isCollection() && !JS_HasPropertyById(context, prototype, name, &isInherited))
        return false;
    if (!isInherited)
        return fail(context, code, error, name);
    if (m_isClass && name == m_engine->runtime.prototypeName()) {
        result.setObjectOrNull(
            m_engine->wrappers.prototypeOf(context, m_object->getClassName(), isCollection()));
        return result.isObject();
    }
    // A getter in the prototype must run on the receiver, not on the prototype.
    return JS_ForwardGetPropertyTo(context, prototype, name, receiver, result);
}

bool LiveWrapper::getElement(JSContext* context, JS::HandleId name, JS::MutableHandleValue result)
{
    Error error;
    Variant value;
    int code = collection().getByIndex(static_cast<uint32_t>(name.toInt()), value, &error);
    if (code == kDone)
        return toScript(context, value, result);
    // Beyond the end there is nothing, as in an array.
    result.setUndefined();
    return code == VxCore::kOutOfRange || fail(context, code, error, name);
}

bool LiveWrapper::set(JSContext* context, JS::HandleId name, JS::HandleValue value, JS::HandleValue receiver,
    JS::ObjectOpResult& result)
{
    bool isFromScript = false;
    if (m_isExtended && !isOverridden(context, name, isFromScript))
        return false;
    Member member;
    // An element needs no lookup: put goes by the index and ignores the id, and putByIndex decides
    // what an index beyond the end means.
    int code = isElement(name) ? int { kDone } : find(context, name, member);
    if (code == kUnknownMember || isFromScript) {
        // Ends in "create" for a new property of this object, and in a new variable for one of the global
        // object.
        JS::RootedObject prototype(context, js::GetStaticPrototype(m_proxy));
        return JS_ForwardSetPropertyTo(context, prototype, name, value, receiver, result);
    }
    Error error;
    if (code != kDone)
        return fail(context, code, error, name);
    return put(context, name, member.id, value) && result.succeed();
}

bool LiveWrapper::create(JSContext* context, JS::HandleId name, JS::HandleValue value)
{
    uint32_t id = 0;
    if (!isElement(name)) {
        String text;
        if (!toText(context, name, text))
            return false;
        constexpr uint32_t kProperty = VxCore::kJavaScriptNames | VxCore::kReadWriteProperty;
        Error error;
        uint32_t kind = 0;
        // createIDForName also succeeds for a known name, so this must be asked before it. Only
        // ids that are really new are noted, and dropAddedProperties leaves the object's other
        // members alone.
        bool isNew = m_object->getIDForName(text, id, kind, VxCore::kJavaScriptNames) != kDone;
        // There must be room to note it, or it would stay for good.
        if (isNew && m_addedProperties.size() == m_addedProperties.capacity())
            m_addedProperties.reserve(2 * m_addedProperties.size() + 1);
        if (int code = m_object->createIDForName(text, id, kProperty))
            return fail(context, code, error, name);
        if (isNew) {
            m_addedProperties.push_back(id);
            m_engine->wrappers.noteExtended(*this);
        }
    }
    return put(context, name, id, value);
}

void LiveWrapper::dropAddedProperties()
{
    // The list is emptied before the first deleteID, which may run other code by releasing a
    // value. An id that remove has deleted before is still in it, so the answers are not looked
    // at.
    for (uint32_t id : std::exchange(m_addedProperties, {}))
        m_object->deleteID(id);
}

bool LiveWrapper::put(JSContext* context, JS::HandleId name, uint32_t id, JS::HandleValue value)
{
    Variant native;
    if (!convert(context, value, native))
        return false;
    Error error;
    int code = isElement(name) ? collection().putByIndex(static_cast<uint32_t>(name.toInt()), native, &error)
                               : m_object->put(id, native, &error);
    return code == kDone || fail(context, code, error, name);
}

bool LiveWrapper::remove(JSContext* context, JS::HandleId name, JS::ObjectOpResult& result)
{
    Member member;
    int code = kDone;
    if (isElement(name)) {
        Error error;
        code = collection().deleteByIndex(static_cast<uint32_t>(name.toInt()), &error);
    } else if (find(context, name, member) == kDone) {
        code = m_object->deleteID(member.id);
    }
    // An unknown name leaves kDone, so deleting it succeeds, as it does for plain script objects.
    // A member that the object won't give up ends in failCantDelete, which scripts notice as an
    // exception only in strict mode.
    return code == kDone ? result.succeed() : result.failCantDelete();
}

// Methods.

bool LiveWrapper::getMethod(JSContext* context, JS::HandleId name, uint32_t id, JS::MutableHandleValue result)
{
    // Goes by id, so two names of one method give the same function, which bears the name that was
    // asked for first.
    for (const Method& method : m_methods) {
        if (method.id != id)
            continue;
        result.setObject(*method.function);
        return true;
    }
    JSObject* function = makeMethod(context, name, id);
    if (!function)
        return false;
    m_methods.push_back({ id, JS::Heap<JSObject*>(function) });
    result.setObject(*function);
    return true;
}

JSObject* LiveWrapper::makeMethod(JSContext* context, JS::HandleId name, uint32_t id) const
{
    JSFunction* function = js::NewFunctionByIdWithReserved(context, callMethod, 0, 0, name);
    if (!function)
        return nullptr;
    JSObject* object = JS_GetFunctionObject(function);
    // The function keeps the proxy alive as long as a script holds it, and callMethod finds its
    // way back by these two slots. The proxy must exist by now.
    js::SetFunctionNativeReserved(object, kOwner, JS::ObjectValue(*m_proxy));
    js::SetFunctionNativeReserved(object, kMethodID, JS::PrivateUint32Value(id));
    return object;
}

bool LiveWrapper::callMethod(JSContext* context, unsigned count, JS::Value* values)
{
    JS::CallArgs arguments = JS::CallArgsFromVp(count, values);
    JSObject* function = &arguments.callee();
    uint32_t id = js::GetFunctionNativeReserved(function, kMethodID).toPrivateUint32();
    JS::RootedObject owner(context, &js::GetFunctionNativeReserved(function, kOwner).toObject());

    // A method taken off its object still belongs to it, unless it is called on another one of the class.
    LiveWrapper* wrapper = of(owner);
    LiveWrapper* self = arguments.thisv().isObject() ? of(&arguments.thisv().toObject()) : nullptr;
    // After f = a.f, a plain f() works on a. f.call(b) works on b if a and b have the same class
    // name, and otherwise still on a.
    if (self && self != wrapper && self->isOfClassOf(*wrapper))
        wrapper = self;
    return wrapper->perform(context, [&] { return wrapper->call(context, id, arguments); });
}

bool LiveWrapper::isOfClassOf(const LiveWrapper& other) const
{
    return m_object && other.m_object && m_object->getClassName() == other.m_object->getClassName();
}

bool LiveWrapper::call(JSContext* context, uint32_t id, const JS::CallArgs& arguments)
{
    VxCore::Array native;
    if (!convert(context, arguments, native))
        return false;
    Error error;
    Variant result;
    int code = m_object->call(id, native, result, &error);
    if (code == kDone)
        return toScript(context, result, arguments.rval());
    if (error.isEmpty()) {
        String message;
        m_object->getErrorText(message, code, id, false);
        error.push(code, message);
    }
    return raise(context, error);
}

// Classes.

bool LiveWrapper::apply(JSContext* context, const JS::CallArgs& arguments)
{
    VxCore::Array native;
    if (!convert(context, arguments, native))
        return false;
    Error error;
    Variant result;
    int code = m_object->apply(native, result, &error);
    if (code == kDone)
        return toScript(context, result, arguments.rval());
    // A class that is called without "new" makes an object all the same.
    return code == VxCore::kUnknownMethod ? construct(context, arguments) : raise(context, error);
}

bool LiveWrapper::construct(JSContext* context, const JS::CallArgs& arguments)
{
    Error error;
    // Only the registered object of a class can make others. Using "new" on an instance ends here.
    if (m_engine->globalObject->findClass(m_object->getClassName()) != m_object) {
        error.pushWithArgument(kUnknownMember, m_object->getClassName());
        return raise(context, error);
    }
    VxCore::Array native;
    if (!convert(context, arguments, native))
        return false;
    LiveObject* made = nullptr;
    int code = m_object->clone(made);
    // Takes over the reference from clone before the code is looked at, so that an object is
    // released on the failing ways out too.
    auto object = VxCore::Ref<LiveObject>::adopt(made);
    if (code == kDone && object)
        code = object->initialize(native, &error);
    // A clone may answer kDone, which is zero, and yet give no object. The error is then
    // kNoObject.
    if (code != kDone || !object)
        return raise(context, error.isEmpty() ? Error(code ? code : int { VxCore::kNoObject }) : error);
    return toScript(context, object, arguments.rval()) && extend(context, arguments);
}

// The object that was made has the members of the script's class that extends this one.
bool LiveWrapper::extend(JSContext* context, const JS::CallArgs& arguments)
{
    // For "new Native()" the new target is this proxy, and there is nothing to add. For "class
    // Mine extends Native" it is Mine, whose prototype the new object gets.
    if (!arguments.isConstructing() || &arguments.newTarget().toObject() == m_proxy)
        return true;
    JS::RootedObject object(context, &arguments.rval().toObject());
    JS::RootedObject extending(context, &arguments.newTarget().toObject());
    JS::RootedValue value(context);
    if (!JS_GetProperty(context, extending, "prototype", &value))
        return false;
    LiveWrapper* made = of(object);
    if (!made || !value.isObject())
        return true;
    JS::RootedObject native(context, js::GetStaticPrototype(object));
    JS::RootedObject prototype(context, &value.toObject());
    made->m_isExtended = true;
    return showMethods(context, *made, native) && JS_SetPrototype(context, object, prototype);
}

// Objects find their methods themselves, but "super" looks for them in the prototype of the class.
bool LiveWrapper::showMethods(JSContext* context, LiveWrapper& instance, JS::HandleObject prototype)
{
    JS::RootedIdVector names(context);
    if (!instance.listMembers(context, VxCore::kListMethods, &names))
        return false;
    JS::RootedId name(context);
    JS::RootedObject method(context);
    for (std::size_t i = 0; i < names.length(); ++i) {
        name = names[i];
        // The prototype serves the whole class, so a name that is there already, perhaps from an
        // earlier instance, is left as it is.
        bool isShown = false;
        if (!JS_HasOwnPropertyById(context, prototype, name, &isShown))
            return false;
        Member member;
        if (isShown || instance.find(context, name, member) != kDone)
            continue;
        // The function belongs to this class object, not to the instance. In super.f() the
        // script's object is "this", and callMethod works on that one if it has the same class
        // name.
        method = makeMethod(context, name, member.id);
        if (!method || !JS_DefinePropertyById(context, prototype, name, method, 0))
            return false;
    }
    return true;
}

// Whether the name belongs to a script's class between the object and the native class.
bool LiveWrapper::isOverridden(JSContext* context, JS::HandleId name, bool& result)
{
    JS::RootedObject native(
        context, m_engine->wrappers.prototypeOf(context, m_object->getClassName(), isCollection()));
    JS::RootedObject prototype(context, js::GetStaticPrototype(m_proxy));
    // Stops before the native prototype, so what showMethods puts there doesn't count as the
    // script's. If Mine defines f but not g, f is found in Mine.prototype and g is not. The result
    // must come in as false, or the loop doesn't run.
    while (!result && prototype && prototype != native)
        if (!JS_HasOwnPropertyById(context, prototype, name, &result)
            || !JS_GetPrototype(context, prototype, &prototype))
            return false;
    return true;
}

}
