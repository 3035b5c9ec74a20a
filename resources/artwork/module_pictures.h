#pragma once

#include "resources/artwork/picture.h"
#include "resources/resource.h"

// Pictures that are resources of their own, in both resolutions.
std::vector<Resource> makeModulePictures(std::span<const NumberedPicture> pictures);
