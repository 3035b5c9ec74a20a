#pragma once

#include "scriptobjects/linkora/vo_string.h"
#include <cstdint>
#include <optional>

namespace VxObjects {

// The programs that this user's programs have launched lately. They may still be starting, and cannot be
// reached yet.
void noteLaunched(const VoString& specifier, uint32_t processId);
std::optional<uint32_t> findLaunched(const VoString& specifier);

}
