/*
 * Gives scripts their enumeration types and values as objects, one live object per key. Requests
 * go through getShared, which looks in a map of plain pointers and makes an object only when the
 * key is absent; the destructors take the entries out again. A type object turns a name into a
 * value's ID and that ID into the shared value object. In the other direction, asEnumValue leads
 * native code from a variant back to the IDs and numbers.
 */
#include "exposure/enum_objects.h"

#include "exposure/guard.h"
#include "exposure/lookup.h"
#include "framework/core/lasting.h"
#include "hostactions/errors.h"
#include <map>
#include <utility>

namespace Plexa {

using VxCore::Error;
using VxCore::LiveObject;
using VxCore::String;
using VxCore::Variant;

namespace {

// EnumTypeObject::get receives this ID and the IDs of values alike and tests for this one first,
// so a value with the same ID could not be read.
constexpr FourCharID kTypenameID = 'pTNm';
constexpr uint32_t kEnumValueServices = 'm   ';

}

// The objects that live, without a hold on them: each one leaves with its destructor.
using ValueKey = std::pair<FourCharID, FourCharID>;
namespace {

auto& enumTypeObjects()
{
    return Zalmo::lasting<[] { return std::map<FourCharID, EnumTypeObject*>(); }>();
}
auto& enumValueObjects()
{
    return Zalmo::lasting<[] { return std::map<ValueKey, EnumValueObject*>(); }>();
}

int findTypename(const String& name, uint32_t& id, uint32_t& kind)
{
    // Both outputs are written on failure too, with 0 and the unknown kind, so the caller never
    // sees leftovers.
    bool isTypename = name == u"typename";
    id = isTypename ? kTypenameID : 0;
    kind = isTypename ? VxCore::kReadOnlyProperty : VxCore::kUnknownMemberKind;
    return isTypename ? VxCore::kDone : VxCore::kUnknownMember;
}

}

// Values.

namespace {

const EnumTypeDescription& requireType(FourCharID typeID)
{
    const EnumTypeDescription* type = findEnumType(typeID);
    if (!type)
        throwError(Fault::NoSuchEnumeration);
    return *type;
}

const EnumValueDescription& requireValue(const EnumTypeDescription& type, FourCharID valueID)
{
    const EnumValueDescription* value = findEnumValueByID(type, valueID);
    if (!value)
        throwError(Fault::NoSuchEnumerationValue);
    return *value;
}

}

// m_value is found through m_type, so m_type must stay declared first. An unknown type or value
// throws here, before getShared has entered anything in the map.
EnumValueObject::EnumValueObject(FourCharID typeID, FourCharID valueID)
    : LiveObject(nullptr, false)
    , m_type(&requireType(typeID))
    , m_value(&requireValue(*m_type, valueID))
{
}

EnumValueObject::~EnumValueObject()
{
    // Without this the map would keep a pointer to a dead object, and getShared would hand it out
    // at the next request for the key.
    enumValueObjects().erase({ getTypeID(), getValueID() });
}

void* EnumValueObject::getAs(uint32_t number) const
{
    if (number != kEnumValueServices)
        return nullptr;
    // The cast to the second base has to come before the conversion to void*, because that base
    // may lie at another address than the object. asEnumValue casts back to exactly this type.
    return static_cast<EnumValueServices*>(const_cast<EnumValueObject*>(this));
}

void* EnumValueObject::getAs(uint32_t number)
{
    return std::as_const(*this).getAs(number);
}

int EnumValueObject::getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t)
{
    return findTypename(name, id, kind);
}

int EnumValueObject::get(uint32_t id, Variant& value, Error*)
{
    if (id == kTypenameID) {
        String text;
        toString(text);
        value = text;
    }
    return VxCore::kDone;
}

void EnumValueObject::toString(String& text)
{
    text = String(m_type->name) + u"." + m_value->name;
}

// Types.

namespace {

// Lets a type object exist for an ID that is not in the table, where a value object would throw.
// It has no values, so a lookup of a value name in it fails.
constexpr EnumTypeDescription kUnknownType { "<Unknown enumeration type>", 0, {} };

}

EnumTypeObject::EnumTypeObject(FourCharID typeID)
    : LiveObject(nullptr, false)
    , m_typeID(typeID)
    , m_type(findEnumType(typeID))
{
    if (!m_type)
        m_type = &kUnknownType;
    setVocabulary(m_type);
}

EnumTypeObject::~EnumTypeObject()
{
    // The map key is the requested ID. For an unknown type m_type->id is 0, so erasing by that
    // would miss the entry.
    enumTypeObjects().erase(m_typeID);
}

int EnumTypeObject::getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags)
{
    // Values are searched before "typename", so a value of that name would win.
    if (const EnumValueDescription* value = findEnumValueByName(*m_type, name, flags)) {
        id = value->id;
        kind = VxCore::kReadOnlyProperty;
        return VxCore::kDone;
    }
    // A name that is neither gets the enumeration's own error code in place of the general
    // kUnknownMember.
    return findTypename(name, id, kind) == VxCore::kDone ? VxCore::kDone : Fault::NoSuchEnumerationValue;
}

uint32_t EnumTypeObject::getType(uint32_t) const
{
    return VxCore::kReadOnlyProperty;
}

int EnumTypeObject::get(uint32_t id, Variant& value, Error* error)
{
    if (id == kTypenameID) {
        value = m_type->name;
        return VxCore::kDone;
    }
    // An ID without a value ends here with a result code; further on, requireValue would throw for
    // it.
    if (!findEnumValueByID(*m_type, id))
        return VxCore::kUnknownMember;
    return guarded(error, [&] { setEnumValueByID(m_typeID, id, value); });
}

void EnumTypeObject::toString(String& text)
{
    text = m_type->name;
}

namespace {

// One object at a time for a key.
template <class Object, class Key, class... Arguments>
LiveRef<Object> getShared(std::map<Key, Object*>& objects, const Key& key, Arguments... arguments)
{
    auto found = objects.find(key);
    if (found != objects.end())
        return found->second;
    // The object is made before the map is touched: if the constructor throws, no null entry stays
    // behind for the key.
    LiveRef<Object> object = newProxy<Object>(arguments...);
    // The plain pointer is no hold. A counted one would keep the object alive for good, and its
    // destructor would never clear the entry.
    objects[key] = object.get();
    return object;
}

}

void getEnumTypeObject(FourCharID typeID, Variant& out)
{
    // The type ID is passed twice, first as the map key and then as the constructor's argument.
    out = getShared(enumTypeObjects(), typeID, typeID);
}

LiveRef<LiveObject> getEnumValueObject(FourCharID typeID, FourCharID valueID)
{
    return getShared(enumValueObjects(), ValueKey(typeID, valueID), typeID, valueID);
}

void setEnumValueByID(FourCharID typeID, FourCharID valueID, Variant& out)
{
    out = getEnumValueObject(typeID, valueID);
}

void setEnumValue(FourCharID typeID, int32_t number, Variant& out)
{
    const EnumTypeDescription* type = findEnumType(typeID);
    // The number only serves to find the record. The object is then fetched by the record's ID, so
    // a value reached by number is the same object as one reached by name.
    const EnumValueDescription* value = type ? findValueRecordByNumber(*type, number) : nullptr;
    if (!value)
        throwError(Fault::Internal);
    setEnumValueByID(typeID, value->id, out);
}

const EnumValueServices* asEnumValue(const Variant& value)
{
    LiveObject* object = value.getLiveObject();
    return object ? static_cast<EnumValueServices*>(object->getAs(kEnumValueServices)) : nullptr;
}

}
