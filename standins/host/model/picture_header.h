#pragma once

#include "standins/host/model/value.h"

namespace host {

// What the picture files of other programs say of themselves: size and resolution, as the event that makes a
// document describes it. Empty for a file that does not tell.
Descriptor describePicture(const std::string& file);

}
