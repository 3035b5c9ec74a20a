/*
 * Checks conversions of strings and variants: numbers to text and back, integers, UTF-8, raw
 * bytes, line ends and letter case. Most tests run a table of inputs through one conversion, with
 * rows on both sides of the points where the result changes its form.
 */
#include "standins/engine/string.h"
#include "standins/engine/variant.h"
#include <cmath>
#include <gmock/gmock.h>

using namespace VxCore;

TEST(Text, WritesNumbersAsScriptsDo)
{
    // Plain digits are used below 1e21 and down to 0.000001; beyond these an exponent appears. The
    // last row is 2.5 in base 2: 10 for the 2 and .1 for the half.
    const struct
    {
        double number;
        int radix;
        const char* text;
    } cases[] = {
        { -0.0, 10, "0" },
        { 100, 10, "100" },
        { -1.5, 10, "-1.5" },
        { 0.1 + 0.2, 10, "0.30000000000000004" },
        { 123456789012345680000.0, 10, "123456789012345680000" },
        { 1e21, 10, "1e+21" },
        { 1.25e-7, 10, "1.25e-7" },
        { 0.000001, 10, "0.000001" },
        { 5e-324, 10, "5e-324" },
        { -INFINITY, 10, "-Infinity" },
        { 255, 16, "ff" },
        { -2.5, 2, "-10.1" },
    };
    for (const auto& [number, radix, text] : cases)
        EXPECT_EQ(String::fromNumber(number, radix).toUtf8(), text);
}

TEST(Text, ReadsNumbersAsScriptsDo)
{
    const std::pair<const char*, double> cases[] = {
        { "", 0 },
        { " \n12 ", 12 },
        { "-.5e1", -5 },
        { "0x1F", 31 },
        { "-Infinity", -INFINITY },
        { "1e999", INFINITY },
    };
    for (const auto& [text, number] : cases)
        EXPECT_EQ(Variant(text).toNumber(), number) << text;
    // Unlike blank text, which reads as 0, these give NaN. It differs even from itself, so it
    // needs isnan and a loop of its own.
    for (const char* text : { "1 2", "12px", "--1", "inf", "0x", "0xg" })
        EXPECT_TRUE(std::isnan(Variant(text).toNumber())) << text;
}

TEST(Text, IntegersTruncateAndClamp)
{
    EXPECT_EQ(Variant(-2.9).toInteger(), -2);
    EXPECT_EQ(Variant("no number").toInteger(), 0);
    EXPECT_EQ(Variant(3e9).toInteger(), INT32_MAX);
    EXPECT_EQ(Variant(-INFINITY).toLargeInteger(), INT64_MIN);
    // As a double this literal rounds up to 2^63, one more than INT64_MAX, so it has to be
    // clamped.
    EXPECT_EQ(Variant(9223372036854775807.0).toLargeInteger(), INT64_MAX);
}

TEST(Text, KeepsCharactersAndBytes)
{
    std::string text = "Gr\xC3\xBC\xC3\x9F \xF0\x9F\x98\x80";
    // Length counts UTF-16 units: five for the letters and the space, two for the character beyond
    // U+FFFF.
    EXPECT_EQ(String(text).length(), 7u);
    EXPECT_EQ(String(text).toUtf8(), text);

    std::string bytes { '\0', '\x7F', '\x80', '\xFF' };
    EXPECT_EQ(Encoder::fromBinary(bytes), std::u16string_view(u"\0\x7F\x80\xFF", 4));
    EXPECT_EQ(Encoder::toBinary(Encoder::fromBinary(bytes)), bytes);
}

TEST(Text, ConvertsLineEnds)
{
    // The input has "\r\n" as one line end, then "\n" and "\r" as two, hence one break after a and
    // two after b.
    const std::pair<int, const char16_t*> cases[] = { { 1, u"a\rb\r\rc" }, { 2, u"a\r\nb\r\n\r\nc" },
        { 3, u"a\nb\n\nc" } };
    for (const auto& [mode, text] : cases)
        EXPECT_EQ(String(u"a\r\nb\n\rc").convertLF(mode), text) << mode;
}

TEST(Text, ComparesAndChangesLetterCase)
{
    // The literals are split because a hex escape takes in all hex digits that follow, and the e
    // would become part of it.
    EXPECT_EQ(String("stra\xC3\x9F"
                     "e \xC3\x84")
                  .ucmp("STRA\xC3\x9F"
                        "E \xC3\xA4"),
        0);
    EXPECT_LT(String("ab").ucmp("ABC"), 0);
    EXPECT_NE(String("a").cmp("A"), 0);
    EXPECT_EQ(String("ARIAL black-face").toMixed(), "Arial Black-Face");
}
