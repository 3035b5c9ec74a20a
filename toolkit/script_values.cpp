/*
 * Turns the loosely typed values of scripts into checked numbers, arrays and live objects, and
 * calls methods on the scripts' own objects. The number readers build on one another: the range
 * checks call the plain readers, and these go through getFiniteNumber. Bad numbers are thrown as
 * RuntimeError, while the property helpers and invokeScriptObjectMethod hand back an engine code.
 * The callback for method calls is shared by the whole program, and calls are refused until it is
 * set.
 */
#include "toolkit/script_values.h"

#include "standins/engine/script_object.h"
#include <cmath>
#include <limits>

namespace Vantix {

using VxCore::kBadArgument;
using VxCore::kOutOfRange;
using VxCore::ScriptObject;
using VxCore::ValueKind;

Variant getRequiredArgument(const BasicArray& arguments, std::size_t index)
{
    const Variant& value = arguments[index];
    if (value.isUndefined())
        throw RuntimeError(VxCore::kMissingArgument);
    return value;
}

// A start at or past the end gives an empty array.
Array argumentsFrom(const BasicArray& arguments, std::size_t first)
{
    Array rest;
    for (std::size_t i = first; i < arguments.length(); ++i)
        rest.append(arguments[i]);
    return rest;
}

// Numbers.

double getFiniteNumber(const Variant& value)
{
    const double number = value.toNumber();
    // NaN has to stop here: it compares false with any limit, so the range checks of the callers
    // would let it through.
    if (!std::isfinite(number))
        throw RuntimeError(kBadArgument, value);
    return number;
}

double getNumberArgument(const Variant& value, Sign sign)
{
    validateValueType(value, ValueKind::Number);
    const double number = getFiniteNumber(value);
    if (sign == Sign::NotNegative && number < 0)
        throw RuntimeError(kOutOfRange, value);
    return number;
}

double getNumberInRange(const Variant& value, double minimum, double maximum)
{
    const double number = getNumberArgument(value);
    if (number < minimum || number > maximum)
        throw RuntimeError(kOutOfRange, value);
    return number;
}

namespace {

template <class Integer> Integer getWholeNumber(const Variant& value)
{
    throwIfFailed(value.validate(ValueKind::Number));
    const double number = getFiniteNumber(value);
    // Tested before the cast, since converting a double that the integer cannot hold is undefined.
    // As uint32_t, -1 is below the minimum, and 2.5 differs from its truncated 2; both throw.
    if (number < std::numeric_limits<Integer>::min() || number > std::numeric_limits<Integer>::max()
        || number != std::trunc(number))
        throw RuntimeError(kOutOfRange, value);
    return static_cast<Integer>(number);
}

}

uint32_t getUnsignedArgument(const Variant& value)
{
    return getWholeNumber<uint32_t>(value);
}

int32_t getIntegerArgument(const Variant& value)
{
    return getWholeNumber<int32_t>(value);
}

int32_t getIntegerInRange(const Variant& value, int32_t minimum, int32_t maximum)
{
    const int32_t number = getIntegerArgument(value);
    if (number < minimum || number > maximum)
        throw RuntimeError(kOutOfRange, value);
    return number;
}

void validateValueType(const Variant& value, ValueKind kind)
{
    throwIfFailed(value.validate(kind), value);
}

// Objects.

std::optional<Array> variantToArray(const Variant& value)
{
    if (const Array* array = value.getArray())
        return *array;
    const Ref<ScriptObject> object = value.getScriptObject();
    if (!object || !object->isArray())
        return std::nullopt;
    // "new Array(4294967295)" takes a script no time.
    constexpr int32_t kMostItems = 1000000;
    Variant length;
    throwIfFailed(object->get("length", length));
    // A longer list throws here, before the first item is read; it does not count as "no array".
    const int32_t count = getIntegerInRange(length, 0, kMostItems);
    Array items;
    for (int32_t i = 0; i < count; ++i) {
        Variant item;
        throwIfFailed(object->get(String::fromNumber(i), item));
        items.append(std::move(item));
    }
    return items;
}

Ref<LiveObject> variantToLiveObject(const Variant& value)
{
    if (LiveObject* object = value.getLiveObject())
        return object;
    const Ref<ScriptObject> object = value.getScriptObject();
    if (!object || object->getClassName() != u"Object")
        return nullptr;

    // A snapshot: later changes to the script's object do not reach it, whereas a live object is
    // handed out itself.
    auto copy = Ref<LiveObject>::adopt(new LiveObject);
    VxCore::SimpleArray<String> names;
    if (object->getNames(names))
        return nullptr;
    for (const String& name : names) {
        Variant property;
        // One failing property drops the whole copy, so callers do not get half an object.
        if (object->get(name, property) || putPropertyByName(*copy, name, property))
            return nullptr;
    }
    return copy;
}

int getPropertyByName(LiveObject& object, const String& name, Variant& value)
{
    uint32_t id = 0;
    uint32_t kind = 0;
    if (int code = object.getIDForName(name, id, kind, VxCore::kJavaScriptNames))
        return code;
    return object.get(id, value, nullptr);
}

// Unlike the reading side this creates the id, so that a name new to the object works, as
// variantToLiveObject needs for its empty copy.
int putPropertyByName(LiveObject& object, const String& name, const Variant& value)
{
    uint32_t id = 0;
    if (int code = object.createIDForName(name, id, VxCore::kJavaScriptNames | VxCore::kReadWriteProperty))
        return code;
    return object.put(id, value, nullptr);
}

// Methods of script objects.

namespace {

struct Invocation
{
    InvokeScriptObjectMethod callback = nullptr;
    void* context = nullptr;
};
// constinit sets the empty state before any constructor of a global runs, so a callback set by one
// of those is not overwritten.
constinit Invocation theInvocation;

}

void setInvokeScriptObjectMethodCallback(InvokeScriptObjectMethod callback, void* context)
{
    theInvocation = { callback, context };
}

int invokeScriptObjectMethod(
    Variant& object, const String& methodName, const BasicArray& arguments, Variant& result, Error* error)
{
    // The UTF-8 name is a temporary that ends with this statement; a callback that keeps the name
    // has to copy it.
    if (theInvocation.callback)
        return theInvocation.callback(
            theInvocation.context, &object, methodName.toUtf8().c_str(), &arguments, &result, error);
    if (error)
        error->pushWithArgument(VxCore::kWriteRefused, methodName);
    return VxCore::kWriteRefused;
}

}
