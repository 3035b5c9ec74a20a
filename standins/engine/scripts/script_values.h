#pragma once

#include "standins/engine/array.h"
#include <js/CallArgs.h>
#include <js/TypeDecls.h>

// Values on their way between native code and the script that runs. False means that the script has got an
// exception.
namespace VxScript {

bool toScript(JSContext* context, const VxCore::Variant& value, JS::MutableHandleValue result);
bool toScript(JSContext* context, const VxCore::String& text, JS::MutableHandleValue result);
bool toNative(JSContext* context, JS::HandleValue value, VxCore::Variant& result);
bool toNative(JSContext* context, const JS::CallArgs& arguments, VxCore::Array& result);

// Calls a function of a script.
bool callScript(JSContext* context, const VxCore::Variant& self, JS::HandleValue function,
    const VxCore::BasicArray& arguments, JS::MutableHandleValue result);

// The text that the value becomes in a script.
bool toText(JSContext* context, JS::HandleValue value, VxCore::String& result);
bool toText(JSContext* context, JS::HandleId name, VxCore::String& result);

}
