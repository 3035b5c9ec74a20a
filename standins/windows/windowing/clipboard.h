#pragma once

#include "standins/windows/clipboard.h"
#include <string>

// What is on the clipboard.
std::u16string& clipboardText();
// A control puts it there.
void copyText(std::u16string_view text);
// The same, with what other programs have copied meanwhile.
const std::u16string& textToPaste();
