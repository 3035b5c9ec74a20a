#pragma once

#include <string>

// The script classes and enumerations as programs see them that drive the plug-in from outside.
std::string describeTypes();
