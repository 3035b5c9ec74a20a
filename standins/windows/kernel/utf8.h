#pragma once

#include "standins/windows/files.h"
#include <string>
#include <string_view>

// Between UTF-8 and UTF-16. Damaged text becomes U+FFFD.
std::u16string widen(std::string_view text);
std::string narrow(std::u16string_view text);

// The same for names, as narrowName has them, in which a backslash separates.
std::u16string widenName(std::string_view name);
