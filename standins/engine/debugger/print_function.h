#pragma once

#include <js/TypeDecls.h>

namespace VxScript {

// Gives the scripts of an engine the function "print", which tells its debugger a text, or else
// writes it to standard error.
bool definePrint(JSContext* context, JS::HandleObject global);

}
