#pragma once

#include "standins/host/model/value.h"

namespace host {

// The user's settings in a new editor, an object for each group of them, by its key.
std::vector<Entry> newPreferences();

}
