/*
 * Turns a key name into virtual-key codes by cutting it at the plus signs and looking up each
 * part. A part that names no key becomes 0, and a single 0 empties the whole result, so a caller
 * gets all the keys or none.
 */
#include "standins/host/ui_keys.h"

#include "standins/windows/input.h"
#include <algorithm>
#include <charconv>
#include <utility>

namespace host {

namespace {

constexpr std::pair<std::string_view, INT> kKeys[] = {
    { "Shift", VK_SHIFT },
    { "Ctrl", VK_CONTROL },
    { "Alt", VK_MENU },
    { "Enter", VK_RETURN },
    { "Escape", VK_ESCAPE },
    { "Tab", VK_TAB },
    { "Space", VK_SPACE },
    { "Backspace", VK_BACK },
    { "Delete", VK_DELETE },
    { "Insert", VK_INSERT },
    { "Home", VK_HOME },
    { "End", VK_END },
    { "PageUp", VK_PRIOR },
    { "PageDown", VK_NEXT },
    { "Left", VK_LEFT },
    { "Right", VK_RIGHT },
    { "Up", VK_UP },
    { "Down", VK_DOWN },
};

INT functionKey(std::string_view number)
{
    int which = 0;
    const char* end = number.data() + number.size();
    const auto read = std::from_chars(number.data(), end, which);
    // The number must fill the whole rest: F5 gives VK_F1 + 4, while F0, F13 and F5x give 0.
    return read.ptr == end && which >= 1 && which <= 12 ? VK_F1 + which - 1 : 0;
}

// 0 for a name that no key has.
INT keyNamed(std::string_view name)
{
    const auto key = std::ranges::find(kKeys, name, [](const auto& key) { return key.first; });
    if (key != std::end(kKeys))
        return key->second;
    if (name.size() > 1)
        return name[0] == 'F' ? functionKey(name.substr(1)) : 0;
    const char sign = name.empty() ? 0 : name[0];
    // Virtual-key codes of capital letters and digits equal their ASCII codes; small letters are
    // refused.
    const bool isOnKey = (sign >= 'A' && sign <= 'Z') || (sign >= '0' && sign <= '9');
    return isOnKey ? sign : 0;
}

}

std::vector<INT> keysNamed(std::string_view name)
{
    std::vector<INT> keys;
    // With <= a trailing plus leaves an empty part, so "Ctrl+" gives no keys.
    for (std::size_t start = 0; start <= name.size();) {
        const std::size_t end = std::min(name.find('+', start), name.size());
        keys.push_back(keyNamed(name.substr(start, end - start)));
        start = end + 1;
    }
    return std::ranges::count(keys, 0) ? std::vector<INT>() : keys;
}

}
