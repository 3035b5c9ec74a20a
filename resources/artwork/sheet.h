#pragma once

#include "resources/artwork/picture.h"

// Writes all pictures in all their looks, once for each interface theme on its ground, for people to look at.
void writeSheets(const std::string& folder, const std::vector<Picture>& pictures, int scale);
