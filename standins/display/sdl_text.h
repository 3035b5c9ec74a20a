#pragma once

#include <string>

// SDL's texts are UTF-8.
std::u16string fromSdl(const char* text);
std::string toSdl(const std::u16string& text);
