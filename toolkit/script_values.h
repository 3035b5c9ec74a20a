#pragma once

#include "toolkit/runtime_error.h"
#include <optional>

// Reads the arguments and values of scripts. What does not fit is thrown with the value.
namespace Vantix {

// Error 20 when it is undefined; null is a value.
Variant getRequiredArgument(const BasicArray& arguments, std::size_t index);
Array argumentsFrom(const BasicArray& arguments, std::size_t first);

enum class Sign { Any, NotNegative };
double getNumberArgument(const Variant& value, Sign sign = Sign::Any);
double getNumberInRange(const Variant& value, double minimum, double maximum);
uint32_t getUnsignedArgument(const Variant& value);
int32_t getIntegerArgument(const Variant& value);
int32_t getIntegerInRange(const Variant& value, int32_t minimum, int32_t maximum);
double getFiniteNumber(const Variant& value);
void validateValueType(const Variant& value, VxCore::ValueKind kind);

// Nothing for a value that is no array.
std::optional<Array> variantToArray(const Variant& value);

// The live object that the value holds, or a new one with the properties of a plain object of a script. Null
// for anything else.
Ref<LiveObject> variantToLiveObject(const Variant& value);

// The object of that class, by its interface id; null for anything else.
template <class Object> Object* objectAs(const Variant& value)
{
    LiveObject* object = value.getLiveObject();
    return object ? static_cast<Object*>(object->getAs(Object::kInterfaceID)) : nullptr;
}
// The same with an error in place of null.
template <class Object> Object& getObjectArgument(const Variant& value)
{
    if (Object* object = objectAs<Object>(value))
        return *object;
    throw RuntimeError(VxCore::kWrongType, value);
}

int getPropertyByName(LiveObject& object, const String& name, Variant& value);
int putPropertyByName(LiveObject& object, const String& name, const Variant& value);

// Calls methods of the scripts' own objects, such as a layout manager written in a script. The host sets the
// callback; without one the answer is error 7.
using InvokeScriptObjectMethod = int (*)(void* context, Variant* object, const char* methodName,
    const BasicArray* arguments, Variant* result, Error* error);
void setInvokeScriptObjectMethodCallback(InvokeScriptObjectMethod callback, void* context);
int invokeScriptObjectMethod(
    Variant& object, const String& methodName, const BasicArray& arguments, Variant& result, Error* error);

}
