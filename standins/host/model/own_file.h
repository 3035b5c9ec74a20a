#pragma once

#include <string>
#include <string_view>

namespace host {

// The files that this editor writes. There are no pixels and no brushes: a few lines of text say what was
// saved and how, and the first line says what kind of file it is. In a thumbnail they are a picture's
// comment.
enum class OwnFile { Image, Style, Brush, Thumbnail };

// With its line feed.
std::string_view firstLineOf(OwnFile kind);

// The text begins with the first line of its kind. A file that another program has made is left alone.
void writeOwnFile(const std::u16string& path, std::string_view text);

// Refuses a file that is missing. A folder can be opened like a file, but not read.
void requireReadable(const std::u16string& path);

}
