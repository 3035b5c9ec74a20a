#pragma once

#include "exposure/class_description.h"

namespace Plexa {

// Every enumeration type that scripts know, in the order in which engines get them as globals.
std::span<const EnumTypeDescription> enumTypeTable();

}
