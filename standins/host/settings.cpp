/*
 * Looks a text up by what stands before its first "=", and falls back on the rest, or nothing
 * without that sign.
 */
#include "standins/host/settings.h"

#include "standins/host/model/text.h"

namespace host {

std::optional<std::u16string> Settings::translate(std::string_view text) const
{
    const std::size_t end = text.find('=');
    if (const auto known = translations.find(std::string(text.substr(0, end))); known != translations.end())
        return known->second;
    return end != text.npos ? std::optional(toUtf16(text.substr(end + 1))) : std::nullopt;
}

}
