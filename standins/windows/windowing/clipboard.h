#pragma once

#include "standins/windows/clipboard.h"
#include <string>

// What is on the clipboard.
std::u16string& clipboardText();
