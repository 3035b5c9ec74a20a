#pragma once

#include "standins/windows/types.h"
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace host {

// The elements of a script's dialog by the names that the script has given them: "field", or "width.field"
// for the one in "width". Many of them have no text to find them by.

// The middle of the element on the screen; nothing when the window has none of that name that can be seen.
std::optional<POINT> findElement(HWND window, std::u16string_view name);
// Those that can be seen, one text for each: by name and type, or by type and place where there is no name.
std::vector<std::string> describeElements(HWND window);

}
