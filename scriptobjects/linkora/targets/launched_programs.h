#pragma once

#include "scriptobjects/linkora/vo_string.h"
#include <cstdint>
#include <optional>

namespace VxObjects {

// The programs that those of this user have launched lately. They may still be starting, and nobody can reach
// them yet.
void noteLaunched(const VoString& specifier, uint32_t processId);
std::optional<uint32_t> findLaunched(const VoString& specifier);

}
