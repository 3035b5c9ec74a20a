/*
 * Carries values between native variants and the script library, in both directions. Plain values
 * are copied, native arrays become new script arrays, and live objects travel as wrappers that are
 * taken off again on the way back. Other script objects, arrays among them, reach native code as a
 * ScriptReference and not as a copy. The functions answer false on failure and leave a pending
 * exception to their caller.
 */
#include "standins/engine/scripts/script_values.h"

#include "standins/engine/files/file_objects.h"
#include "standins/engine/live/live_wrapper.h"
#include "standins/engine/scripts/engine_implementation.h"
#include "standins/engine/values/unit_value_object.h"
#include <js/Array.h>
#include <js/Conversions.h>
#include <js/Object.h>
#include <js/Wrapper.h>

namespace VxScript {

using VxCore::ValueKind;
using VxCore::Variant;
using LiveRef = VxCore::Ref<VxCore::LiveObject>;

namespace {

// Makes a copy, so later changes on one side do not show on the other. Nested arrays come back
// here through toScript(). The rooted vector keeps finished items alive while the next ones are
// made, as that may start a collection.
bool arrayToScript(JSContext* context, const VxCore::Array& array, JS::MutableHandleValue result)
{
    JS::RootedValueVector items(context);
    JS::RootedValue item(context);
    for (const Variant& value : array)
        if (!toScript(context, value, &item) || !items.append(item))
            return false;
    JSObject* object = JS::NewArrayObject(context, items);
    if (object)
        result.setObject(*object);
    return object != nullptr;
}

// Wrappers belong to an engine, so without a current one this fails and leaves the result as it
// was.
bool objectToScript(JSContext* context, const LiveRef& object, JS::MutableHandleValue result)
{
    Engine::Implementation* engine = Engine::Implementation::current(context);
    JSObject* wrapper = engine ? engine->wrappers.wrap(context, *object) : nullptr;
    if (wrapper)
        result.setObject(*wrapper);
    return wrapper != nullptr;
}

}

bool toScript(JSContext* context, const VxCore::String& text, JS::MutableHandleValue result)
{
    // The length is passed along, so a zero character inside the text does not end it.
    JSString* string = JS_NewUCStringCopyN(context, text.data(), text.length());
    if (string)
        result.setString(string);
    return string != nullptr;
}

bool toScript(JSContext* context, const Variant& value, JS::MutableHandleValue result)
{
    switch (value.kind()) {
    case ValueKind::Undefined:
        result.setUndefined();
        return true;
    case ValueKind::Null:
        result.setNull();
        return true;
    case ValueKind::Boolean:
        result.setBoolean(value.toBoolean());
        return true;
    case ValueKind::Number:
        result.setNumber(value.toNumber());
        return true;
    case ValueKind::String:
        return toScript(context, *value.getString(), result);
    case ValueKind::ScriptObject:
        // The cast relies on each script object in a variant being a ScriptReference. If its
        // engine is gone, the script gets undefined.
        return static_cast<ScriptReference*>(value.getScriptObject())->toScript(context, result);
    case ValueKind::LiveObject:
        return objectToScript(context, LiveRef(value.getLiveObject()), result);
    // Scripts see a point as an array: x 3 and y 4 become [3, 4].
    case ValueKind::Point:
        return arrayToScript(context, VxCore::Array { value.getPoint()->x, value.getPoint()->y }, result);
    case ValueKind::Rect: {
        const VxCore::Rect& rect = *value.getRect();
        // Scripts find the sides by index, so this order must stay: left is 0, top 1, right 2 and
        // bottom 3.
        return arrayToScript(context, VxCore::Array { rect.left, rect.top, rect.right, rect.bottom }, result);
    }
    case ValueKind::Array:
        return arrayToScript(context, *value.getArray(), result);
    case ValueKind::FileSpec:
        return objectToScript(context, FileObject::make(*value.getFileSpec()), result);
    case ValueKind::UnitValue:
        return objectToScript(context, LiveRef::adopt(new UnitValueObject(*value.getUnitValue())), result);
    }
    // Reached only by a kind that has no case above; a new kind needs one.
    return false;
}

namespace {

bool objectToNative(JSContext* context, JS::HandleObject object, Variant& result)
{
    // Looks through the wrappers between compartments, so that a live object is also recognized
    // when it comes from another engine's script.
    JS::RootedObject unwrapped(context, js::UncheckedUnwrap(object));
    if (LiveWrapper* wrapper = LiveWrapper::of(unwrapped)) {
        VxCore::LiveObject* live = wrapper->object();
        // An object that only stands for a value turns back into that value, so native code does
        // not meet the object made for scripts.
        auto* valueObject = dynamic_cast<const ValueObject*>(live);
        result = valueObject ? valueObject->toValue() : Variant(live);
        return true;
    }

    js::ESClass kind = js::ESClass::Other;
    if (!JS::GetBuiltinClass(context, object, &kind))
        return false;
    // Boxed values count as plain ones: new Number(5) arrives as 5 and new String("5") as the text
    // "5". Dates, functions and arrays stay references.
    bool isBoxed = kind == js::ESClass::Number || kind == js::ESClass::String || kind == js::ESClass::Boolean;
    if (!isBoxed) {
        result = VxCore::Ref<VxCore::ScriptObject>::adopt(new ScriptReference(context, object));
        return true;
    }
    JS::RootedValue plain(context);
    // May run a script's valueOf(). The outcome is never an object, so toNative() does not come
    // back here.
    return JS::ToPrimitive(context, object, JSTYPE_NUMBER, &plain) && toNative(context, plain, result);
}

}

bool toNative(JSContext* context, JS::HandleValue value, Variant& result)
{
    if (value.isObject()) {
        JS::RootedObject object(context, &value.toObject());
        return objectToNative(context, object, result);
    }
    if (value.isNumber())
        result = value.toNumber();
    else if (value.isBoolean())
        result = value.toBoolean();
    else if (value.isNull())
        result = nullptr;
    else if (value.isUndefined())
        result.clear();
    else {
        // Strings end up here, but so do the remaining kinds: the BigInt 10n becomes the text
        // "10", while a symbol cannot be converted and fails.
        VxCore::String text;
        if (!toText(context, value, text))
            return false;
        // Counts bytes, two for each character, so 10 characters count as 20. This must happen
        // before the text is moved away below.
        if (ScriptRuntime* const runtime = ScriptRuntime::get())
            runtime->noteText(text.length() * sizeof(char16_t));
        result = std::move(text);
    }
    return true;
}

// Appends in the order of the call. After a failure the arguments before the bad one remain in the
// result.
bool toNative(JSContext* context, const JS::CallArgs& arguments, VxCore::Array& result)
{
    for (unsigned i = 0; i < arguments.length(); ++i) {
        Variant value;
        if (!toNative(context, arguments[i], value))
            return false;
        result.append(std::move(value));
    }
    return true;
}

// Converts the object for "this" first, then the arguments in order. If one of them fails, the
// function is not called.
bool callScript(JSContext* context, const Variant& self, JS::HandleValue function,
    const VxCore::BasicArray& arguments, JS::MutableHandleValue result)
{
    JS::RootedValue thisValue(context);
    JS::RootedValue value(context);
    JS::RootedValueVector values(context);
    if (!toScript(context, self, &thisValue))
        return false;
    for (const Variant& argument : arguments)
        if (!toScript(context, argument, &value) || !values.append(value))
            return false;
    return JS::Call(context, thisValue, function, values, result);
}

bool toText(JSContext* context, JS::HandleValue value, VxCore::String& result)
{
    JS::RootedString string(context, JS::ToString(context, value));
    // A string may be stored as joined pieces; only a linear one has its characters in one row.
    // This step can fail for lack of memory.
    JSLinearString* text = string ? JS_EnsureLinearString(context, string) : nullptr;
    if (!text)
        return false;
    // From here on nothing may start a collection, which could move or free the characters that
    // the pointers below refer to.
    JS::AutoCheckCannotGC noCollection(context);
    std::size_t length = JS::GetLinearStringLength(text);
    if (JS::LinearStringHasLatin1Chars(text)) {
        const JS::Latin1Char* units = JS::GetLatin1LinearStringChars(noCollection, text);
        // Latin-1 codes equal the first 256 of Unicode, so each byte simply widens: 0xE9 becomes
        // 0x00E9.
        result = std::u16string(units, units + length);
    } else {
        const char16_t* units = JS::GetTwoByteLinearStringChars(noCollection, text);
        result = std::u16string(units, length);
    }
    return true;
}

// A name may be stored as an integer, so index 0 goes through a number value and becomes "0".
bool toText(JSContext* context, JS::HandleId name, VxCore::String& result)
{
    JS::RootedValue value(context);
    return JS_IdToValue(context, name, &value) && toText(context, value, result);
}

}
