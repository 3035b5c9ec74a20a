#pragma once

#include "standins/engine/error.h"
#include "standins/engine/variant.h"

namespace Plexa {

// What the user reads about a failed script: the code, the message, and the line where it happened.
VxCore::String describeScriptError(const VxCore::Error& error);

// The text of what a script has ended with. Some values have none, such as an array that holds a closed
// document; the script has done its work all the same.
VxCore::String describeScriptResult(const VxCore::Variant& result);

}
