#pragma once

#include "standins/engine/error.h"
#include <js/CallArgs.h>
#include <js/TypeDecls.h>

namespace VxScript {

class ScriptSources;

// Gives the running script an Error whose "number" is the code pushed last and whose message is the full
// text. An exception that the script has already stays. The answer is always false.
bool raise(JSContext* context, const VxCore::Error& error);

// The same for the C++ exception that is being handled.
bool raiseCaught(JSContext* context) noexcept;

// Does what the script library asks of native code. The library knows no C++ exceptions, so they become the
// script's.
template <class Work> bool guard(JSContext* context, Work work) noexcept
{
    try {
        return work();
    } catch (...) {
        return raiseCaught(context);
    }
}

// A native function for scripts that may throw.
template <JSNative function> bool guarded(JSContext* context, unsigned count, JS::Value* values)
{
    return guard(context, [&] { return function(context, count, values); });
}

// Takes the script's exception away and tells it as an error: with its code, and with the place and the text
// where it happened.
VxCore::Error::Entry takeException(JSContext* context, const ScriptSources& sources);

}
