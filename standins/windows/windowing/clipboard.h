#pragma once

#include "standins/windows/clipboard.h"
#include <string>

// What is on the clipboard.
std::u16string& clipboardText();
// The same, with what other programs have copied meanwhile.
const std::u16string& textToPaste();
