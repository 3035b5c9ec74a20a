#include "scriptobjects/libraries/tagged_values.h"

#include "standins/engine/engine.h"
#include "standins/engine/error.h"
#include "standins/engine/live_object.h"

namespace VxObjects {

using VxCore::String;
using VxCore::Variant;

namespace {

Variant evaluate(const String& script)
{
    constexpr int kFlags = 10000;
    Variant result;
    VxScript::Engine* const engine = VxScript::Engine::getCurrent();
    if (engine && !engine->evaluate(script, result, -1, kFlags))
        throw VxCore::Error(engine->getError());
    return result;
}

}

Variant toVariant(const TaggedData& value)
{
    switch (value.type) {
    case TaggedData::Undefined:
        return {};
    case TaggedData::Boolean:
        return value.value.integer != 0;
    case TaggedData::Double:
        return value.value.number;
    case TaggedData::Object:
    // A library has no means to hold an object, so there is no reference that it could give away.
    case TaggedData::GivenObject:
        return value.value.object;
    case TaggedData::Integer:
        return value.value.integer;
    case TaggedData::Unsigned:
        return value.value.unsignedInteger;
    case TaggedData::Script:
        return evaluate(value.value.text);
    case TaggedData::String:
        return String(value.value.text);
    default:
        return {};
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
    return value.type == TaggedData::String || value.type == TaggedData::Script;
}

}
