#pragma once

#include <cstdint>

namespace Zalmo {

enum class Then : uint8_t { GoOn, Throw };

// Writes a failed check into the debug log, on the main thread, and throws a CDebugError if wanted. The texts
// are literals. From another thread the report is posted, and this returns at once.
void reportDebugError(const char* message, const char* file, uint32_t line, Then then);
void postDebugEvent(const char* message, const char* file, uint32_t line, Then then);

}
