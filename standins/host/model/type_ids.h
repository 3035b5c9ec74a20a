#pragma once

#include "standins/host/types.h"
#include <string>
#include <string_view>

namespace host {

// The id of a name. Four characters are a code and stand for themselves; any other text gets a number below
// the codes, which it keeps for the session.
HostID typeID(std::string_view name);

// The name of an id; empty for a number that was never given out.
std::string nameOf(HostID id);

// For people: always valid UTF-8, and a number where there is no name.
std::string displayName(HostID id);

// Such as 'Lyr ' or "layerSection".
std::u16string quoted(HostID id);

}
