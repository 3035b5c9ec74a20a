#pragma once

#include "standins/engine/error.h"
#include <js/TypeDecls.h>

namespace VxScript {

class ScriptSources;

// Gives the running script an Error whose "number" is the code pushed last and whose message is the full
// text. An exception that the script has already stays. The answer is always false.
bool raise(JSContext* context, const VxCore::Error& error);

// Takes the script's exception away and tells it as an error: with its code, and with the place and the text
// where it happened.
VxCore::Error::Entry takeException(JSContext* context, const ScriptSources& sources);

}
