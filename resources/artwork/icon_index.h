#pragma once

#include "resources/artwork/picture.h"
#include "resources/resource.h"

// The index of the pictures, and for each resolution a data file that holds them.
std::vector<Resource> makeIconIndex(const std::vector<Picture>& pictures);
