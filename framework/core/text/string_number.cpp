#include "framework/core/text/localize.h"
#include "framework/core/text/string.h"
#include "framework/core/text/string_data.h"
#include <algorithm>
#include <charconv>
#include <clocale>
#include <cmath>
#include <cstdlib>

// Numbers as text and back. Only the "localized" forms know the user's decimal separator; the C library's
// locale has no say.

namespace Zalmo {

namespace {

constexpr int kSignificantDigits = 13;
constexpr uint32_t kMostDecimals = 300;
constexpr char32_t kFullWidthZero = 0xFF10;

template <class... Format> CStr format(Format... arguments)
{
    // The greatest double has 309 digits in front of its decimals.
    char buffer[320 + kMostDecimals];
    const char* end = std::to_chars(buffer, buffer + sizeof(buffer), arguments...).ptr;
    return CStr(buffer, static_cast<uint32_t>(end - buffer));
}

// Anything but a digit counts as the digit 0.
uint64_t digitsValue(std::string_view digits)
{
    uint64_t value = 0;
    for (char byte : digits)
        value = value * 10 + (byte >= '1' && byte <= '9' ? byte - '0' : 0);
    return value;
}

uint64_t signedValue(std::string_view text)
{
    const bool hasSign = text.starts_with('+') || text.starts_with('-');
    const uint64_t value = digitsValue(text.substr(hasSign));
    return text.starts_with('-') ? -value : value;
}

void replaceLast(CStr& text, char32_t wanted, char32_t replacement)
{
    CStrIterator position = text.end();
    if (wanted != replacement && position.findPrevious(wanted))
        text.replaceWithChar(position, 1, replacement);
}

}

CStr CStr::fromInteger(int32_t value)
{
    return format(value);
}

CStr CStr::fromInt64(int64_t value)
{
    return format(value);
}

CStr CStr::fromUInt32(uint32_t value)
{
    return format(value);
}

CStr CStr::fromUInt64(uint64_t value)
{
    return format(value);
}

CStr CStr::fromDouble(double value)
{
    return format(value, std::chars_format::general, kSignificantDigits);
}

CStr CStr::fromDoubleRounded(double value, uint32_t decimals, Digits digits)
{
    decimals = std::min(decimals, kMostDecimals);
    const double power = std::pow(10.0, decimals);
    const double scaled = value >= 0 ? std::floor(value * power + 0.5) : std::ceil(value * power - 0.5);
    // A value that is too great for the detour has no decimals to round.
    const double rounded = std::isfinite(scaled) ? scaled / power : value;
    return digits == Digits::Fixed ? format(rounded, std::chars_format::fixed, static_cast<int>(decimals))
                                   : fromDouble(rounded);
}

CStr CStr::fromDoubleLocalized(double value)
{
    CStr text = fromDouble(value);
    text.localizeDecimalPoint();
    return text;
}

CStr CStr::fromDoubleLocalized(double value, uint32_t decimals, Digits digits)
{
    CStr text = fromDoubleRounded(value, decimals, digits);
    text.localizeDecimalPoint();
    return text;
}

int32_t CStr::toInt32() const
{
    return static_cast<int32_t>(signedValue(view()));
}

int64_t CStr::toInt64() const
{
    return static_cast<int64_t>(signedValue(view()));
}

uint32_t CStr::toUInt32() const
{
    return static_cast<uint32_t>(digitsValue(view()));
}

uint64_t CStr::toUInt64() const
{
    return digitsValue(view());
}

double CStr::toDouble() const
{
    static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
    return strtod_l(std::string(view()).c_str(), nullptr, plain);
}

double CStr::toDoubleLocalized() const
{
    CStr text(*this);
    for (char32_t digit = 0; digit < 10; ++digit)
        text.replaceAll(CStr(kFullWidthZero + digit), CStr('0' + digit));
    text.normalizeDecimalPoint();
    return text.toDouble();
}

void CStr::localizeDecimalPoint()
{
    replaceLast(*this, '.', getDecimalSeparator());
}

void CStr::normalizeDecimalPoint()
{
    replaceLast(*this, getDecimalSeparator(), '.');
}

}
