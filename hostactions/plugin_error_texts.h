#pragma once

#include <cstdint>
#include <string>

// The text of one of the plug-in's own error codes, as a "$$$/" text that is not translated yet.
std::string pluginErrorText(uint32_t code);
