#pragma once

#include <string>
#include <string_view>
#include <vector>

// Parts with blanks stand in double quotes; a quotation mark inside a part has a backslash before it.
std::vector<std::u16string> splitCommandLine(std::u16string_view line);
std::u16string joinCommandLine(const std::vector<std::u16string>& parts);
