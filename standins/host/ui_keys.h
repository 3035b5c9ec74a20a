#pragma once

#include "standins/windows/types.h"
#include <string_view>
#include <vector>

namespace host {

// The keys of a name such as Enter or Ctrl+Shift+A, in the order in which they are held down. None when there
// is no such key.
std::vector<INT> keysNamed(std::string_view name);

}
