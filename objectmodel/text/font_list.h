#pragma once

#include "standins/engine/string.h"
#include <vector>

// The names of the editor's fonts. The editor looks through all fonts to tell them, so it is asked once.

using FontNames = std::vector<VxCore::String>;

// One kind of names, such as "fontFamilyName", for all fonts in the editor's order. Error 8500 when the
// editor has not told them.
const FontNames& getFontNames(const char* kind);

// 0 as well when the editor tells nothing of fonts.
uint32_t getFontCount();

void refreshFontList();
