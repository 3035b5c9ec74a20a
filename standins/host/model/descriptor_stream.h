#pragma once

#include "standins/host/model/value.h"
#include <string_view>

namespace host {

// A descriptor as bytes that outlive the session: ids are written by name.
std::string toStream(const Descriptor& descriptor);

// Damaged bytes are refused.
Descriptor fromStream(std::string_view bytes);

}
