#pragma once

#include <string>

// All that scripts find, for the people who write them.
std::string describeForScripts();
