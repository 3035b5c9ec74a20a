#include "scriptobjects/libraries/tagged_values.h"

#include "standins/engine/engine.h"
#include "standins/engine/live_object.h"
#include <algorithm>

namespace VxObjects {

using VxCore::Ref;
using VxCore::String;
using VxCore::Variant;

namespace {

Variant evaluate(const String& script)
{
    constexpr int kFlags = 10000;
    Variant result;
    if (VxScript::Engine* engine = VxScript::Engine::getCurrent())
        engine->evaluate(script, result, -1, kFlags);
    return result;
}

}

Variant toVariant(const TaggedData& value, ObjectReference objects)
{
    switch (value.type) {
    case TaggedData::Undefined:
        return {};
    case TaggedData::Boolean:
        return value.value.integer != 0;
    case TaggedData::Double:
        return value.value.number;
    case TaggedData::Object:
        return objects == ObjectReference::Given ? Variant(Ref<VxCore::LiveObject>::adopt(value.value.object))
                                                 : Variant(value.value.object);
    case TaggedData::GivenObject:
        return Variant(Ref<VxCore::LiveObject>::adopt(value.value.object));
    case TaggedData::Integer:
        return value.value.integer;
    case TaggedData::Unsigned:
        return value.value.unsignedInteger;
    case TaggedData::Script:
        return evaluate(value.value.text);
    default:
        return value.value.text ? String(value.value.text) : String();
    }
}

TaggedData taggedInteger(TaggedData::Type type, int32_t value)
{
    return { .value = { .integer = value }, .type = type, .unused = 0 };
}

TaggedData taggedNumber(double value)
{
    return { .value = { .number = value }, .type = TaggedData::Double, .unused = 0 };
}

bool holdsText(const TaggedData& value)
{
    constexpr uint32_t kOthers[] = { TaggedData::Undefined, TaggedData::Boolean, TaggedData::Double,
        TaggedData::Object, TaggedData::GivenObject, TaggedData::Integer, TaggedData::Unsigned };
    return std::ranges::find(kOthers, value.type) == std::end(kOthers);
}

}
