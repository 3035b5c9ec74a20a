#pragma once

#include "standins/host/model/value.h"

namespace host {

// As the log writes it: a descriptor is a list of [key, type, value], a reference a list of [form, class,
// ...].
std::string toJson(const Descriptor& descriptor);
std::string toJson(const Reference& reference);
// The JSON string of a code or a name.
std::string toJson(HostID id);

}
