#pragma once

#include <cstdint>

// What depends on the user's language and place. Each is worked out once per process; main thread only.

namespace Zalmo {

class CStr;

// A code such as "en_US": the process's answer, or without a process that of the string table and the system.
CStr getUILanguage();
CStr computeUILanguage();

// Some scripts cannot be read below a size of their own.
int32_t minimumFontSizeForLanguage(int32_t size);
void defaultDialogFontName(CStr& name);

char32_t getDecimalSeparator();
char32_t getThousandsSeparator();
char32_t getPositiveSign();
char32_t getNegativeSign();
char32_t getPercentSign();

uint8_t getSystemFontCharset();
uint32_t getAnsiCodePage();

}
