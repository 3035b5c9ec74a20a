#include "exposure/collection_base.h"

#include "exposure/arguments.h"
#include "exposure/guard.h"
#include "hostactions/errors.h"

namespace Plexa {

using VxCore::BasicArray;
using VxCore::Error;
using VxCore::LiveObject;
using VxCore::String;
using VxCore::Variant;

enum Members : FourCharID {
    kItem = 0,
    kCount = 'cnte',
    kParent = 'ctnr',
    kGetByName = 'mByN',
    kIndexOf = 'pidx',
};

LiveCollectionBase::LiveCollectionBase(const ScriptClass& scriptClass, ElementNames names)
    : TMemoryHolder(scriptClass)
    , m_names(names)
{
}

LiveRef<LiveObject> LiveCollectionBase::getByName(const String&)
{
    throwError(Fault::NoElementsByName);
}

LiveRef<LiveObject> LiveCollectionBase::getByID(int32_t)
{
    throwError(Fault::NoElementsByID);
}

void LiveCollectionBase::visitReferences(VxCore::ReferenceVisitor& visitor)
{
    if (m_parent)
        visitor.visit(*m_parent);
}

void* LiveCollectionBase::getAs(uint32_t number) const
{
    if (void* answer = TMemoryHolder::getAs(number))
        return answer;
    auto* self = const_cast<LiveCollectionBase*>(this);
    if (number == 'm  !' && m_names == ElementNames::Yes)
        return static_cast<CollectionByNameServices*>(self);
    if (number == 'm  "')
        return static_cast<CollectionByIDServices*>(self);
    return nullptr;
}

int LiveCollectionBase::getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags)
{
    int result = TProxyBase::getIDForName(name, id, kind, flags);
    if (result != VxCore::kUnknownMember || m_names == ElementNames::No || flags != kJavaScript)
        return result;
    return guarded([&] {
        id = getNextID();
        kind = VxCore::kReadOnlyProperty;
        m_namesByID[id] = name;
    });
}

int LiveCollectionBase::get(uint32_t id, Variant& value, Error* error)
{
    if (id == kCount)
        return guarded(error, [&] { value = getCount(); });
    if (id == kParent)
        return guarded(error, [&] { value = getParent(); });

    int result = TProxyBase::get(id, value, error);
    auto name = m_namesByID.find(id);
    if (result != VxCore::kUnknownMember || name == m_namesByID.end())
        return result;
    return guarded(error, [&] {
        LiveRef<LiveObject> element = getByName(name->second);
        if (!element)
            throwError(Fault::Internal);
        value = element;
    });
}

int LiveCollectionBase::call(uint32_t id, const BasicArray& arguments, Variant& result, Error* error)
{
    if (id == kItem)
        return guarded(error, [&] { result = getItem(arguments); });
    if (id == kIndexOf)
        return guarded(error, [&] { result = getIndexOf(arguments); });
    if (id != kGetByName)
        return TProxyBase::call(id, arguments, result, error);
    return guarded(error, [&] {
        requireNames();
        result = getByName(StringArg(arguments, 0).value());
    });
}

void LiveCollectionBase::requireNames() const
{
    if (m_names == ElementNames::No)
        throwError(Fault::NoElementsByName);
}

// Scripts count from 1 here, or give a name.
LiveRef<LiveObject> LiveCollectionBase::getItem(const BasicArray& arguments)
{
    if (arguments.length() != 1)
        throwError(Fault::IllegalArgument, "Number or name expected");
    if (const String* name = arguments[0].getString()) {
        requireNames();
        return getByName(*name);
    }
    int32_t number = arguments[0].isNumber() ? arguments[0].toInteger() : 0;
    if (number < 1)
        throwError(Fault::IllegalArgument, "Number from 1 on expected");
    return getElement(static_cast<uint32_t>(number) - 1);
}

uint32_t LiveCollectionBase::getIndexOf(const BasicArray& arguments)
{
    if (arguments.length() != 1)
        throwError(Fault::IllegalArgument, "One element expected");
    LiveObject* wanted = arguments[0].getLiveObject();
    if (!wanted)
        throwError(Fault::ObjectExpected);
    for (uint32_t position = 0, count = getCount(); position < count; ++position)
        if (getElement(position) == wanted)
            return position;
    throwError(Fault::NoSuchElement);
}

int LiveCollectionBase::getLength(uint32_t& length, Error* error)
{
    return guarded(error, [&] { length = getCount(); });
}

int LiveCollectionBase::putLength(uint32_t, Error*)
{
    return VxCore::kWriteRefused;
}

int LiveCollectionBase::getByIndex(uint32_t index, Variant& value, Error* error)
{
    LiveRef<LiveObject> element;
    if (int result = guarded(error, [&] { element = getElement(index); }))
        return result;
    if (!element)
        return VxCore::kOutOfRange;
    value = element;
    return VxCore::kDone;
}

int LiveCollectionBase::putByIndex(uint32_t, const Variant&, Error*)
{
    return VxCore::kWriteRefused;
}

}
