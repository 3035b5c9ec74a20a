/*
 * Turns script values into short arrays of whole numbers and keeps them in step with the element
 * member they came from. Reading goes through readValue, which tries an array, then an object as a
 * collection or by its names, and last the kind's own reader. The kind also supplies the member
 * table, so get and put serve the named members and leave other ids to LiveArray. Writes refresh
 * the numbers through readAgain before they change one.
 */
#include "toolkit/layout/geometry_value.h"

#include "toolkit/script_values.h"

namespace Vantix {

using VxCore::kBadArgument;
using VxCore::kReadOnly;
using VxCore::kWrongType;

namespace {

constexpr uint32_t kLength = 'lnth';

// A text stands for the object or the array that it describes.
Variant readText(const Variant& value)
{
    if (!value.isString())
        return value;
    const auto object = newObject<LiveObject>();
    const int code = object->parse(value.toString());
    if (code == VxCore::kDone)
        return object;
    Array array;
    // When neither reading works, the code from the attempt as an object is reported, not the one
    // from the array.
    if (array.parse(value.toString()))
        throw RuntimeError(code);
    return array;
}

std::optional<Array> readCollection(LiveObject& object, std::size_t count)
{
    if (!object.getAs(VxCore::LiveCollection::kCollectionID))
        return std::nullopt;
    auto& collection = static_cast<VxCore::LiveCollection&>(object);
    uint32_t length = 0;
    // A collection that is too short is no error here: readValue goes on to look for names.
    if (collection.getLength(length, nullptr) || length < count)
        return std::nullopt;
    Array items;
    for (uint32_t i = 0; i < count; ++i) {
        Variant item;
        throwIfFailed(collection.getByIndex(i, item, nullptr));
        items.append(std::move(item));
    }
    return items;
}

// Nothing for an object that lacks the first name.
std::optional<Array> readMembers(LiveObject& object, std::span<const char* const> names)
{
    Array items;
    for (const char* name : names) {
        Variant item;
        getPropertyByName(object, name, item);
        // The first name alone decides whether a set applies. After that a missing name is an
        // error: for bounds, an object with just x and y throws and is not tried for left and top.
        if (item.isUndefined() && items.isEmpty())
            return std::nullopt;
        if (item.isUndefined())
            throw RuntimeError(kBadArgument);
        items.append(std::move(item));
    }
    return items;
}

Array readMembers(LiveObject& object, const GeometryValue::Kind& kind)
{
    for (const auto& names : kind.names) {
        // A kind with a single set of names leaves the second row null.
        if (!names[0])
            continue;
        auto items = readMembers(object, std::span(names, kind.length));
        if (!items)
            continue;
        const bool givesSize = kind.length == 4 && names[2] == std::string_view("width");
        if (givesSize) {
            // Sizes become far edges: x 10, y 20, width 30, height 40 are stored as 10, 20, 40,
            // 60. The sum is made in 64 bits and then clamped, so it cannot overflow an int.
            for (std::size_t i : { 0, 1 })
                items->put(i + 2, clamped(int64_t { (*items)[i].toInteger() } + (*items)[i + 2].toInteger()));
        }
        return *items;
    }
    throw RuntimeError(kBadArgument);
}

Array readValue(const GeometryValue::Kind& kind, const Variant& given)
{
    const Variant value = readText(given);
    if (const auto array = variantToArray(value)) {
        if (array->length() < kind.length)
            throw RuntimeError(kBadArgument);
        return *array;
    }
    if (value.isLiveObject() || value.isScriptObject()) {
        const Ref<LiveObject> object = variantToLiveObject(value);
        if (!object)
            throw RuntimeError(kBadArgument);
        const auto items = readCollection(*object, kind.length);
        return items ? *items : readMembers(*object, kind);
    }
    const auto items = kind.readOther ? kind.readOther(value) : std::nullopt;
    if (!items)
        throw RuntimeError(kWrongType);
    return *items;
}

}

GeometryValue::GeometryValue(const Kind& kind, std::initializer_list<int> numbers)
    : LiveArray(kind.className, kLength)
    , m_kind(kind)
{
    setPropertyManager(&kind.members.members());
    setVocabulary(&kind);
    for (int number : numbers)
        items().append(number);
}

GeometryValue::GeometryValue(const Kind& kind, const Variant& value)
    : GeometryValue(kind, {})
{
    const Array read = readValue(kind, value);
    // An array may be longer than the kind needs; the items beyond its length are left out.
    for (std::size_t i = 0; i < kind.length; ++i)
        items().append(read[i].toInteger());
}

void* GeometryValue::getAs(uint32_t number) const
{
    // What goes out as void* is a GeometryValue*, so callers must cast it back to that type first
    // and to a derived class after that, as valueAs does.
    return number == m_kind.interfaceID ? const_cast<GeometryValue*>(this) : LiveArray::getAs(number);
}

bool GeometryValue::operator==(const LiveObject& other) const
{
    // Equal numbers are not enough: the object ids must match as well, so a value from renewed
    // differs from the one it replaces.
    const void* same = other.getAs(m_kind.interfaceID);
    return same && getObjectID() == other.getObjectID()
        && items() == static_cast<const GeometryValue*>(same)->items();
}

int GeometryValue::get(uint32_t id, Variant& value, Error* error)
{
    const MemberRow* row = m_kind.members.find(id);
    if (!row)
        return LiveArray::get(id, value, error);
    value = row->read(*this);
    return VxCore::kDone;
}

int GeometryValue::put(uint32_t id, const Variant& value, Error* error)
{
    const MemberRow* row = m_kind.members.find(id);
    if (!row)
        return LiveArray::put(id, value, error);
    const int number = value.toInteger();
    // Must come before the write. If this value holds 0, 0, 10, 10 and the element now gives 5, 5,
    // 15, 15, setting "right" to 20 has to yield 5, 5, 20, 15; the old left and top would
    // otherwise be stored again.
    readAgain();
    row->write(*this, number);
    return invokeAutostore(error);
}

int GeometryValue::putByIndex(uint32_t index, const Variant& value, Error* error)
{
    readAgain();
    return LiveArray::putByIndex(index, value, error);
}

// Many members give a new value each time: the element may have changed since this one was read.
void GeometryValue::readAgain()
{
    const auto [owner, id] = getAutostore();
    Variant present;
    if (!owner || owner->get(id, present, nullptr) != VxCore::kDone)
        return;
    LiveObject* object = present.getLiveObject();
    // Takes over the numbers and nothing else. Without an owner, or when the member now holds
    // another kind of value, they stay as they are.
    if (void* same = object ? object->getAs(m_kind.interfaceID) : nullptr)
        items() = static_cast<GeometryValue*>(same)->items();
}

int GeometryValue::putLength(uint32_t, Error*)
{
    // The kind fixes the length, and the named members address the items by position.
    return kReadOnly;
}

}
