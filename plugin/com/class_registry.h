#pragma once

#include "standins/engine/string.h"

namespace Plexa {

// The default value of a key in the part of the registry that knows classes and kinds of files; empty without
// one.
VxCore::String readDefault(const VxCore::String& key);
// A user who may not write there can still run scripts.
void writeDefault(const VxCore::String& key, const VxCore::String& value);

}
