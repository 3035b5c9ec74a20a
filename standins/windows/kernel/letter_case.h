#pragma once

#include <string>
#include <string_view>

// Letter case by the tables of Unicode, one unit for one unit, whatever the locale of the process.
char16_t toLower(char16_t unit);
char16_t toUpper(char16_t unit);
bool isLetter(char16_t unit);

std::u16string toLower(std::u16string_view text);
bool equalsIgnoringCase(std::u16string_view first, std::u16string_view second);
