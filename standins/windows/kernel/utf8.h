#pragma once

#include <string>
#include <string_view>

// Between UTF-8 and UTF-16. Damaged text becomes U+FFFD.
std::u16string widen(std::string_view text);
std::string narrow(std::u16string_view text);

// The same for names of files, which may hold any bytes: a damaged byte becomes a lone surrogate and comes
// back as the byte it was, so that a file with such a name can still be opened.
std::u16string widenName(std::string_view name);
std::string narrowName(std::u16string_view name);

// For names as the real file system has them, where a backslash is a letter: it becomes a lone surrogate,
// too.
std::u16string widenRealName(std::string_view name);
