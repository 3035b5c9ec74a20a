#pragma once

#include <string>

// SDL's texts are UTF-8.
std::u16string fromSdl(const char* text);
std::string toSdl(const std::u16string& text);

// On the clipboard of the display a line ends with a line feed.
std::u16string fromClipboard(const char* text);
std::string toClipboard(std::u16string text);
