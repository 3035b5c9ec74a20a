#include "standins/engine/values/number_text.h"
#include <charconv>
#include <cmath>
#include <limits>

namespace VxCore::NumberText {

namespace {

// Scripts write whole numbers out up to this many digits, and small ones down to this many zeros.
constexpr int kLongestWhole = 21;
constexpr int kMostZeros = 6;

String fromAscii(std::string_view text)
{
    return std::u16string(text.begin(), text.end());
}

std::string withPoint(const std::string& digits, int place)
{
    const auto whole = static_cast<std::size_t>(place);
    return digits.substr(0, whole) + '.' + digits.substr(whole);
}

// The shortest digits that read back as the same number, placed as scripts place them.
String writeDecimal(double number)
{
    char buffer[32] = {};
    char* end = std::to_chars(buffer, std::end(buffer), number, std::chars_format::scientific).ptr;
    std::string_view written(buffer, static_cast<std::size_t>(end - buffer));

    std::size_t mark = written.find('e');
    int exponent = std::atoi(written.data() + mark + 1);
    std::string digits(1, written[0]);
    if (mark > 1)
        digits += written.substr(2, mark - 2);

    int count = static_cast<int>(digits.size());
    int point = exponent + 1;
    if (point > kLongestWhole || point <= -kMostZeros) {
        if (count > 1)
            digits = withPoint(digits, 1);
        return fromAscii(digits + (exponent < 0 ? "e-" : "e+") + std::to_string(std::abs(exponent)));
    }
    if (point <= 0)
        return fromAscii("0." + std::string(static_cast<std::size_t>(-point), '0') + digits);
    if (point >= count)
        return fromAscii(digits + std::string(static_cast<std::size_t>(point - count), '0'));
    return fromAscii(withPoint(digits, point));
}

String writeInRadix(double number, int radix)
{
    constexpr const char* kDigits = "0123456789abcdefghijklmnopqrstuvwxyz";
    constexpr int kMostPlaces = 52;

    double whole = std::floor(number);
    double fraction = number - whole;
    std::string digits;
    do {
        double digit = std::fmod(whole, radix);
        digits.insert(digits.begin(), kDigits[static_cast<int>(digit)]);
        whole = (whole - digit) / radix;
    } while (whole > 0);

    if (fraction > 0)
        digits += '.';
    for (int places = 0; fraction > 0 && places < kMostPlaces; ++places) {
        fraction *= radix;
        digits += kDigits[static_cast<int>(fraction)];
        fraction -= std::floor(fraction);
    }
    return fromAscii(digits);
}

}

String write(double number, int radix)
{
    if (std::isnan(number))
        return u"NaN";
    if (number == 0)
        return u"0";
    if (number < 0)
        return u"-" + write(-number, radix);
    if (std::isinf(number))
        return u"Infinity";
    if (radix != 10 && radix >= 2 && radix <= 36)
        return writeInRadix(number, radix);
    return writeDecimal(number);
}

std::size_t readPrefix(std::u16string_view text, double& number)
{
    std::string narrow;
    for (char16_t unit : text) {
        bool belongs = (unit >= u'0' && unit <= u'9') || unit == u'.' || unit == u'e' || unit == u'E'
            || unit == u'+' || unit == u'-';
        if (!belongs)
            break;
        narrow += static_cast<char>(unit);
    }
    if (narrow.empty() || narrow[0] == '-')
        return 0;
    auto [end, failure] = std::from_chars(narrow.data(), narrow.data() + narrow.size(), number);
    if (failure == std::errc::invalid_argument)
        return 0;
    if (failure == std::errc::result_out_of_range)
        number = std::strtod(narrow.c_str(), nullptr);
    return static_cast<std::size_t>(end - narrow.data());
}

namespace {

double readHexadecimal(std::u16string_view digits)
{
    double number = 0;
    for (char16_t unit : digits) {
        int digit = unit >= u'0' && unit <= u'9' ? unit - u'0'
            : unit >= u'a' && unit <= u'f'       ? unit - u'a' + 10
            : unit >= u'A' && unit <= u'F'       ? unit - u'A' + 10
                                                 : -1;
        if (digit < 0)
            return std::numeric_limits<double>::quiet_NaN();
        number = number * 16 + digit;
    }
    return number;
}

}

double read(std::u16string_view text)
{
    String trimmed = String(text).trimmed();
    std::u16string_view rest = trimmed;
    if (rest.empty())
        return 0;
    if (rest.size() > 2 && rest[0] == u'0' && (rest[1] == u'x' || rest[1] == u'X'))
        return readHexadecimal(rest.substr(2));

    bool negative = rest[0] == u'-';
    if (negative || rest[0] == u'+')
        rest.remove_prefix(1);
    double number = std::numeric_limits<double>::quiet_NaN();
    if (rest == u"Infinity")
        number = std::numeric_limits<double>::infinity();
    else if (readPrefix(rest, number) != rest.size() || rest.empty())
        return std::numeric_limits<double>::quiet_NaN();
    return negative ? -number : number;
}

}
