#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace host {

// A PNG file with a plain grey square, since there are no pixels to make a picture of. The text is its
// comment.
std::string makeThumbnail(int32_t side, std::string_view text);

// Where the text begins in it.
constexpr std::size_t kTextInThumbnail = 53;

}
