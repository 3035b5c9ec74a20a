#pragma once

#include <string_view>

namespace Zalmo {

// Puts the file in the place of the old one when it is complete: a reader meanwhile, or after a failure,
// finds the old one. False with the system's last error set.
bool writeWholeFile(std::u16string_view path, std::string_view content);
bool copyWholeFile(std::u16string_view from, std::u16string_view to);

}
