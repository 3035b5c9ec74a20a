#pragma once

#include "standins/engine/string.h"

// Numbers as scripts write and read them.
namespace VxCore::NumberText {

String write(double number, int radix);

// The whole text as a number: blanks around it are skipped, an empty text is 0, anything else is NaN.
double read(std::u16string_view text);

// A decimal number at the start of the text, without its sign; 0 units when there is none.
std::size_t readPrefix(std::u16string_view text, double& number);

}
