#include "exposure/proxy_base.h"

#include "exposure/guard.h"
#include "exposure/lookup.h"
#include "hostactions/errors.h"

namespace Plexa {

using VxCore::Error;
using VxCore::LiveObject;
using VxCore::String;
using VxCore::Variant;

namespace {

constexpr FourCharID kApplicationID = 'capp';
constexpr FourCharID kTypenameID = 'pTNm';
constexpr uint32_t kLiveObjectServices = 'm  $';

LiveObject* theApplication = nullptr;

}

const ScriptClass* findClassOf(LiveObject* object)
{
    void* const services = object ? object->getAs(kLiveObjectServices) : nullptr;
    return services ? static_cast<LiveObjectServices*>(services)->getClassDescription() : nullptr;
}

void setApplicationObject(LiveObject* application)
{
    theApplication = application;
}

template <class Base> void TProxyBase<Base>::describe(const ScriptClass& scriptClass)
{
    if (!this->isValid())
        throwError(Fault::ObjectNotCreated);
    this->setObjectID(scriptClass.code);
    this->setVocabulary(&scriptClass);
}

// Names.

template <class Base>
int TProxyBase<Base>::getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags)
{
    const MemberDescription* member =
        findMemberByName(*getClassDescription(), name, flags & VxCore::kNamingMask);
    if (!member)
        return Base::getIDForName(name, id, kind, flags);
    return guarded([&] {
        kind = engineMemberKind(*member);
        id = member->id;
    });
}

template <class Base> int TProxyBase<Base>::getNameForID(uint32_t id, String& name, uint32_t flags) const
{
    uint32_t mode = flags & VxCore::kNamingMask;
    const MemberDescription* member = getClassDescription()->find(id);
    if (!member || !isPresentInMode(*member, mode))
        return Base::getNameForID(id, name, flags);
    switch (mode) {
    case kJavaScript:
        name = member->name;
        return VxCore::kDone;
    case kTerminology:
        name = getJavaScriptTerminologyName(*member);
        return VxCore::kDone;
    case kCom:
        name = getComName(*member);
        return VxCore::kDone;
    default:
        return VxCore::kFailed;
    }
}

template <class Base> int TProxyBase<Base>::enumerate(VxCore::SimpleArray<uint32_t>& ids, uint32_t flags)
{
    int result = Base::enumerate(ids, flags);
    if (result == VxCore::kDone)
        listMemberIDs(*getClassDescription(), ids, flags);
    return result;
}

template <class Base> uint32_t TProxyBase<Base>::getType(uint32_t id) const
{
    const MemberDescription* member = getClassDescription()->find(id);
    if (!member)
        return Base::getType(id);
    return member->kind == Kind::WriteOnly ? static_cast<uint32_t>(VxCore::kUnknownMemberKind)
                                           : engineMemberKind(*member);
}

template <class Base> int TProxyBase<Base>::getClassInfo(uint32_t id, String& signature) const
{
    const MemberDescription* member = getClassDescription()->find(id);
    if (!member)
        return Base::getClassInfo(id, signature);
    signature = getSignature(*member);
    return VxCore::kDone;
}

// Access. A hook that does not know the id leaves it to the engine.

namespace {

bool getCommonProperty(const LiveObject& object, uint32_t id, Variant& value)
{
    if (id == kApplicationID)
        value = theApplication;
    else if (id == kTypenameID)
        value = object.getClassName();
    else
        return false;
    return true;
}

}

template <class Base> int TProxyBase<Base>::get(uint32_t id, Variant& value, Error* error)
{
    const MemberDescription* member = getClassDescription()->find(id);
    bool isAnswered = false;
    int result = guarded(error, [&] {
        if (!member)
            return;
        if (member->kind == Kind::WriteOnly)
            throwError(Fault::PropertyWriteOnly);
        if (member->kind == Kind::Method)
            throwError(Fault::NotAProperty);
        isAnswered = getCommonProperty(*this, id, value) || getProperty(id, value);
    });
    return result || isAnswered ? result : Base::get(id, value, error);
}

template <class Base> int TProxyBase<Base>::put(uint32_t id, const Variant& value, Error* error)
{
    const MemberDescription* member = getClassDescription()->find(id);
    bool isAnswered = false;
    int result = guarded(error, [&] {
        if (!member)
            return;
        if (member->kind == Kind::Method)
            throwError(Fault::NotAProperty);
        if (member->kind == Kind::ReadOnly || member->kind == Kind::Elements)
            throwError(Fault::PropertyReadOnly);
        isAnswered = putProperty(id, value);
    });
    if (result)
        return result;
    return isAnswered ? this->invokeAutostore(error) : Base::put(id, value, error);
}

template <class Base>
int TProxyBase<Base>::call(uint32_t id, const VxCore::BasicArray& arguments, Variant& result, Error* error)
{
    const MemberDescription* member = getClassDescription()->find(id);
    bool isAnswered = false;
    int code = guarded(error, [&] {
        if (!member)
            return;
        if (member->kind != Kind::Method)
            throwError(Fault::NotAMethod);
        isAnswered = callMethod(id, arguments, result);
    });
    return code || isAnswered ? code : Base::call(id, arguments, result, error);
}

// The object itself.

template <class Base> void* TProxyBase<Base>::getAs(uint32_t number) const
{
    auto* self = const_cast<TProxyBase*>(this);
    void* answer = nullptr;
    int failure = guarded([&] {
        answer = self->castTo(ClassNumber(number));
        if (!answer)
            answer = self->getInterface(number);
    });
    if (answer || failure)
        return answer;
    if (number == kLiveObjectServices)
        return static_cast<LiveObjectServices*>(self);
    return Base::getAs(number);
}

template <class Base> void* TProxyBase<Base>::getAs(uint32_t number)
{
    return static_cast<const TProxyBase*>(this)->getAs(number);
}

template <class Base> int TProxyBase<Base>::clone(LiveObject*& copy)
{
    return guarded([&] {
        LiveRef<LiveObject> cloned = cloneObject();
        copy = cloned.get();
        if (copy)
            copy->addRef();
    });
}

template <class Base> void TProxyBase<Base>::toString(String& text)
{
    text = u"[" + this->getClassName();
    uint32_t id = 0;
    uint32_t kind = 0;
    Variant name;
    if (getIDForName(u"name", id, kind, kJavaScript) == VxCore::kDone
        && get(id, name, nullptr) == VxCore::kDone && name.isString())
        text += u" " + *name.getString();
    text += u']';
}

// The hooks.

template <class Base> bool TProxyBase<Base>::getProperty(FourCharID id, Variant& value)
{
    return getClassDescription()->read(*this, id, value);
}

template <class Base> bool TProxyBase<Base>::putProperty(FourCharID id, const Variant& value)
{
    return getClassDescription()->write(*this, id, value);
}

template <class Base>
bool TProxyBase<Base>::callMethod(FourCharID id, const VxCore::BasicArray& arguments, Variant& result)
{
    return getClassDescription()->call(*this, id, arguments, result);
}

template <class Base> void* TProxyBase<Base>::castTo(ClassNumber number)
{
    return number == getClassDescription()->number ? this : nullptr;
}

template <class Base> void* TProxyBase<Base>::getInterface(uint32_t)
{
    return nullptr;
}

template <class Base> LiveRef<LiveObject> TProxyBase<Base>::cloneObject()
{
    throwError(Fault::CloneNotAllowed);
}

template class TProxyBase<LiveObject>;
template class TProxyBase<VxCore::LiveCollection>;

}
