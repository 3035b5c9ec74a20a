#pragma once

#include "standins/engine/error.h"

namespace Plexa {

// What the user reads about a failed script: the code, the message, and the line where it happened.
VxCore::String describeScriptError(const VxCore::Error& error);

}
