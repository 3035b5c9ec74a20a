#pragma once

#include "exposure/class_description.h"
#include <string>

// The script classes and enumerations as programs see them that drive the plug-in from outside.
std::string describeTypes();

// What a parameter of the enumeration is when it is left out.
const Plexa::EnumValueDescription& defaultValueOf(
    const Plexa::ParameterDescription& parameter, const Plexa::EnumTypeDescription& type);
