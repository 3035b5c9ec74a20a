/*
 * Keeps and copies the properties of value objects that scripts make. In CreatableCached a read is
 * answered from the map, or from the class description's default, which then enters the map; a
 * write passes a range check and a search for cycles before it is stored. Both classes copy from
 * another object one property at a time, through get on the source and put on the target. Failed
 * engine operations leave as exceptions by way of throwOnEngineResult.
 */
#include "exposure/creatable.h"

#include "exposure/arguments.h"
#include "hostactions/errors.h"
#include <set>

namespace Plexa {

using VxCore::Error;
using VxCore::LiveObject;
using VxCore::String;
using VxCore::Variant;

namespace {

// A write to this ID means the object as a whole: putProperty then copies from the given object
// instead of storing it.
constexpr FourCharID kObjectValue = 0;

}

void throwOnEngineResult(int result, const Error& error)
{
    if (result == VxCore::kDone)
        return;
    // An operation may fail without leaving an entry; the result code is then all there is to
    // report.
    if (error.isEmpty())
        throw Error(result);
    throw error;
}

namespace {

void copyProperty(LiveObject& source, LiveObject& target, FourCharID id)
{
    Variant value;
    Error error;
    throwOnEngineResult(source.get(id, value, &error), error);
    throwOnEngineResult(target.put(id, value, &error), error);
}

}

bool CreatableCached::getProperty(FourCharID id, Variant& value)
{
    if (!getClassDescription()->find(id))
        return false;
    auto property = m_properties.find(static_cast<int32_t>(id));
    if (property != m_properties.end()) {
        value = property->second;
        return true;
    }
    getDefault(id, value);
    // Reached only if getDefault did not throw, so a property without a default stays unset and
    // the next read asks again.
    m_properties[static_cast<int32_t>(id)] = value;
    return true;
}

void CreatableCached::getDefault(FourCharID id, Variant& value)
{
    const ScriptClass& description = *getClassDescription();
    if (!description.read(*this, id, value))
        throwError(
            Fault::PropertyNotInitialized, String(description.name) + "." + description.find(id)->name);
}

Variant CreatableCached::readProperty(FourCharID id)
{
    Variant value;
    // False means that the class has no such ID, which is a mistake of the native caller and not
    // of the script.
    if (!getProperty(id, value))
        throwError(Fault::Internal);
    return value;
}

bool CreatableCached::putProperty(FourCharID id, const Variant& value)
{
    const MemberDescription* member = getClassDescription()->find(id);
    if (!member)
        return false;
    if (id == kObjectValue) {
        copyObject(value);
        return true;
    }
    // A value that is no number passes; it fails when the class reads it.
    requireRangeOf(*member, value.toNumber());
    // Objects that hold each other would never be freed.
    if (isHeldBy(value))
        throwError(Fault::IllegalArgument, "An object cannot hold itself");
    m_properties[static_cast<int32_t>(id)] = value;
    return true;
}

// Searches outward from the value through the properties of each cached object it meets. If a
// holds b and b holds this object, storing a here is refused: the list grows to a, b, this, and
// the third step finds the match.
bool CreatableCached::isHeldBy(const Variant& value) const
{
    // Each once, however many ways lead to it.
    std::set<const CreatableCached*> known;
    std::vector<const CreatableCached*> holders;
    const auto add = [&](const Variant& held) {
        // Numbers, texts and objects of other kinds give null here and drop out of the search.
        const auto* holder = dynamic_cast<const CreatableCached*>(held.getLiveObject());
        if (holder && known.insert(holder).second)
            holders.push_back(holder);
    };
    add(value);
    // Goes by index because add appends to the vector during the loop, which may move its elements
    // and would invalidate iterators.
    for (std::size_t i = 0; i < holders.size(); ++i) {
        if (holders[i] == this)
            return true;
        for (const auto& [id, held] : holders[i]->m_properties)
            add(held);
    }
    return false;
}

void CreatableCached::copyObject(const Variant& value)
{
    LiveObject* source = value.getLiveObject();
    const ScriptClass* sourceClass = findClassOf(source);
    // Classes are compared by code, so the source may be any object of the same class, not just a
    // CreatableCached.
    if (!sourceClass || sourceClass->code != getClassDescription()->code)
        throwError(Fault::IllegalArgument, String(getClassDescription()->name) + " expected");
    // The object value is left out because writing it is itself a request for such a copy.
    for (const MemberDescription& member : sourceClass->members)
        if (member.kind == Kind::ReadWrite && member.id != kObjectValue)
            copyProperty(*source, *this, member.id);
}

void CreatableDirect::copyProperties(LiveObject* source)
{
    if (!source)
        throwError(Fault::NullPointer);
    VxCore::SimpleArray<uint32_t> ids;
    uint32_t everyMode = kJavaScript | kTerminology | kCom;
    // enumerate takes no Error, so a result other than 0 is thrown as a bare code.
    if (int result = source->enumerate(ids, VxCore::kListReadWrite | everyMode))
        throwError(result);
    for (uint32_t id : ids)
        copyProperty(*source, *this, id);
}

}
