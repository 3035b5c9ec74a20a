#pragma once

#include "hostactions/error_codes.h"
#include "standins/engine/string.h"
#include "standins/host/types.h"

// How the plug-in reports failures to scripts: every one of these throws a VxCore::Error.

namespace VxCore {
class Error;
}

namespace Plexa {

// The text of a code, as the localizers know it.
VxCore::String getErrorMessage(int code);
// With the reason on a line of its own, as earlier entries of an error have it.
VxCore::String getErrorMessage(int code, const VxCore::String& reason);

// Codes from 1000 on: wrong arguments, missing elements and the like.
[[noreturn]] void throwError(int code);
[[noreturn]] void throwError(int code, const VxCore::String& reason);

// Puts the code on top of what the error already says.
[[noreturn]] void throwPushedError(int code, const VxCore::Error& error);

}

// The plug-in's own codes from 8000 on; an unknown one has a text too.
VxCore::String getPluginErrorMessage(uint32_t code);
[[noreturn]] void throwPluginError(uint32_t code);

// The editor refused something: its result with the text that explains it, under the general error 8800.
[[noreturn]] void throwHostError(HostResult result, const VxCore::String* text = nullptr);
[[noreturn]] void throwHostErrorNoText(HostResult result);

// For the results of the suites.
inline void checkHostResult(HostResult result)
{
    if (result != 0)
        throwHostError(result);
}

// For destructors that put something back: a failure of theirs must not hide the one of the operation itself.
template <class Action> void ignoringErrors(Action action) noexcept
{
    try {
        action();
    } catch (...) {
    }
}

// Replaces a "$$$/" text by its translation; any other text stays.
void localizeString(VxCore::String& text);
