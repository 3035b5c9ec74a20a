#pragma once

#include "resources/resource.h"
#include <ostream>
#include <vector>

// Writes the C++ source that carries the resources in the library: the function that the header declares.
void writeResourceSource(std::ostream& out, const std::vector<Resource>& resources, const std::string& header,
    const std::string& function);
