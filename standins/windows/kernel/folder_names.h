#pragma once

#include <string>

// The entry of the folder that has this name in another letter case, of several the first one; the name
// itself when there is none.
std::string findIgnoringCase(const std::string& folder, const std::string& name);
