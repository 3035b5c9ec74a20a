#pragma once

#include "resources/artwork/resource.h"
#include <ostream>
#include <vector>

// Writes the C++ source that carries the resources in the library.
void writeResourceSource(std::ostream& out, const std::vector<Resource>& resources);
