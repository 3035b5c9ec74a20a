#pragma once

#include "scriptobjects/linkora/message.h"

namespace VxObjects {

// Programs send scripts, and what a script answers by itself, with two for each backslash. The receiver takes
// one away again.
VoString withDoubledBackslashes(std::string_view text);
VoString withSingleBackslashes(std::string_view text);

// Results that are the value of a script come as they are, so the other results carry this header.
constexpr const char* kHasDoubledBackslashes = "Doubled-Backslashes";

}
