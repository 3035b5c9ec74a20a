/*
 * Changes and compares letter case unit by unit. ASCII is worked out directly, and other units go
 * to a locale object that is kept apart from the locale of the process.
 */
#include "standins/windows/kernel/letter_case.h"
#include <algorithm>
#include <clocale>
#include <cwctype>
#include <locale.h>

namespace {

locale_t unicodeTables()
{
    static const locale_t tables = [] {
        // Where nothing but the last one is installed, only the letters of ASCII have two cases.
        locale_t found = nullptr;
        // The first name that newlocale accepts is kept; the empty one stands for the locale of
        // the environment.
        for (const char* name : { "C.UTF-8", "", "C" })
            found = found ? found : newlocale(LC_CTYPE_MASK, name, nullptr);
        return found;
    }();
    return tables;
}

}

char16_t toLower(char16_t unit)
{
    if (unit < 0x80)
        return unit >= 'A' && unit <= 'Z' ? unit + 32 : unit;
    return static_cast<char16_t>(towlower_l(unit, unicodeTables()));
}

char16_t toUpper(char16_t unit)
{
    if (unit < 0x80)
        return unit >= 'a' && unit <= 'z' ? unit - 32 : unit;
    return static_cast<char16_t>(towupper_l(unit, unicodeTables()));
}

bool isLetter(char16_t unit)
{
    if (unit < 0x80)
        return (unit | 32) >= 'a' && (unit | 32) <= 'z';
    return iswalpha_l(unit, unicodeTables());
}

std::u16string toLower(std::u16string_view text)
{
    std::u16string lower(text);
    for (char16_t& unit : lower)
        unit = toLower(unit);
    return lower;
}

bool equalsIgnoringCase(std::u16string_view first, std::u16string_view second)
{
    // With both ends given, texts of different length are unequal, so a mere prefix does not
    // match.
    return std::equal(first.begin(), first.end(), second.begin(), second.end(),
        [](char16_t a, char16_t b) { return a == b || toLower(a) == toLower(b); });
}
