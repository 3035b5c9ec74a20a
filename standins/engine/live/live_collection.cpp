#include "standins/engine/live_collection.h"

namespace VxCore {

namespace {

// A write far beyond the end is a mistake, not a wish for that much memory.
constexpr uint32_t kMostItems = 0x1000000;

}

LiveCollection::LiveCollection(const char* className, uint32_t length, bool takesNewProperties)
    : LiveObject(className, takesNewProperties)
    , m_length(length)
{
}

LiveCollection::~LiveCollection() = default;

void* LiveCollection::getAs(uint32_t number) const
{
    if (number == kCollectionID)
        return const_cast<LiveCollection*>(this);
    return LiveObject::getAs(number);
}

int LiveCollection::getLength(uint32_t& length, Error*)
{
    length = m_length;
    return kDone;
}

int LiveCollection::putLength(uint32_t, Error*)
{
    return kWriteRefused;
}

int LiveCollection::getByIndex(uint32_t, Variant&, Error*)
{
    return kOutOfRange;
}

int LiveCollection::putByIndex(uint32_t, const Variant&, Error*)
{
    return kWriteRefused;
}

int LiveCollection::deleteByIndex(uint32_t, Error*)
{
    return kWriteRefused;
}

LiveArray::LiveArray(const char* className, uint32_t lengthID)
    : LiveCollection(className, 0, true)
    , m_lengthID(lengthID)
{
}

LiveArray::~LiveArray() = default;

int LiveArray::getIDForName(const String& name, uint32_t& id, uint32_t& kind, uint32_t flags)
{
    if (name != u"length")
        return LiveCollection::getIDForName(name, id, kind, flags);
    id = m_lengthID;
    kind = kReadWriteProperty;
    return kDone;
}

int LiveArray::getNameForID(uint32_t id, String& name, uint32_t flags) const
{
    if (id != m_lengthID)
        return LiveCollection::getNameForID(id, name, flags);
    name = u"length";
    return kDone;
}

uint32_t LiveArray::getType(uint32_t id) const
{
    return id == m_lengthID ? kReadWriteProperty : LiveCollection::getType(id);
}

int LiveArray::get(uint32_t id, Variant& value, Error* error)
{
    if (id != m_lengthID)
        return LiveCollection::get(id, value, error);
    uint32_t length = 0;
    int code = getLength(length, error);
    if (code == kDone)
        value = length;
    return code;
}

int LiveArray::put(uint32_t id, const Variant& value, Error* error)
{
    if (id != m_lengthID)
        return LiveCollection::put(id, value, error);
    double length = value.toNumber();
    int code =
        length >= 0 && length <= kMostItems ? putLength(static_cast<uint32_t>(length), error) : kOutOfRange;
    return setError(*this, code, id, error);
}

void LiveArray::toString(String& text)
{
    text = m_items.toString();
}

int LiveArray::getLength(uint32_t& length, Error*)
{
    length = static_cast<uint32_t>(m_items.length());
    return kDone;
}

int LiveArray::putLength(uint32_t length, Error*)
{
    if (length > kMostItems)
        return kOutOfRange;
    m_items.setLength(length);
    return kDone;
}

int LiveArray::getByIndex(uint32_t index, Variant& value, Error*)
{
    if (index >= m_items.length())
        return kOutOfRange;
    value = m_items[index];
    return kDone;
}

int LiveArray::putByIndex(uint32_t index, const Variant& value, Error* error)
{
    uint32_t length = 0;
    if (int code = getLength(length, error))
        return code;
    if (index >= kMostItems)
        return kOutOfRange;
    // A class that fixes the length refuses here.
    if (index >= length)
        if (int code = putLength(index + 1, error))
            return code;
    m_items.put(index, value);
    return invokeAutostore(error);
}

int LiveArray::deleteByIndex(uint32_t index, Error* error)
{
    if (index >= m_items.length())
        return kOutOfRange;
    m_items.put(index, {});
    return invokeAutostore(error);
}

}
