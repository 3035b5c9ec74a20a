#pragma once

#include "standins/engine/file_spec.h"

namespace VxObjects {

// The scripts of a folder and then the folders in it, a line for each: its name and its place.
VxCore::String listScripts(VxCore::FileSpec folder);

}
