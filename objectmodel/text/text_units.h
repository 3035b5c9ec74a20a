#pragma once

#include "hostactions/host_descriptor.h"

namespace VxCore {
class Variant;
}

// The editor's texts have names of their own for points, percent and pixels. These functions translate them.

HostUnitDouble getTextLength(const CLxHostDescriptor& values, TypeID key);
// Error 1200 for any other unit.
TypeID toTextUnit(HostID unit);

// As a script reads it: in the unit that the value has already, or in the user's unit for type.
void readTextLength(HostUnitDouble length, uint32_t documentID, VxCore::Variant& value);
