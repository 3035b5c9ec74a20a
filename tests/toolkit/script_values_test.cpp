#include "tests/toolkit/toolkit_test.h"
#include "toolkit/peers/ui_widget_gstate.h"
#include "toolkit/script_values.h"
#include "toolkit/text_utilities.h"
#include <limits>

using namespace Vantix;

namespace {

constexpr double kInfinity = std::numeric_limits<double>::infinity();

TEST(ScriptValues, RefuseWhatDoesNotFit)
{
    // Runs a call that is expected to fail and gives the number of its error.
    const auto codeOf = [](auto work) { return answerCode(nullptr, work); };
    EXPECT_EQ(codeOf([] { getRequiredArgument({ 1 }, 1); }), 20);
    // A null that is present counts as given; only an index past the end, as in the line above, is
    // a missing argument.
    EXPECT_TRUE(getRequiredArgument({ nullptr }, 0).isNull());
    EXPECT_EQ(codeOf([] { getNumberArgument(kInfinity); }), 19);
    EXPECT_EQ(codeOf([] { getNumberArgument(-1, Sign::NotNegative); }), 41);
    // Text is not converted, even when it looks like a number, and has another code than a number
    // out of range.
    EXPECT_EQ(codeOf([] { getNumberArgument("1"); }), 47);
    EXPECT_EQ(getNumberArgument(-1), -1);
    EXPECT_EQ(codeOf([] { getIntegerInRange(5, 0, 4); }), 41);
    // A fraction gets the same code as a number outside the range. Both ends belong to the range,
    // so 4 passes and 5 fails.
    EXPECT_EQ(codeOf([] { getIntegerInRange(2.5, 0, 4); }), 41);
    EXPECT_EQ(getIntegerInRange(4, 0, 4), 4);
    EXPECT_EQ(codeOf([] { getUnsignedArgument(-1); }), 41);
    // The largest value of 32 bits, given as a double, must arrive without loss.
    EXPECT_EQ(getUnsignedArgument(4294967295.0), 4294967295U);
}

TEST(TextUtilities, SplitTypeAndDescription)
{
    // The type ends at the brace, and blanks around both parts are dropped. A text that starts
    // with a brace has no type in front to split off and comes back whole as the first part.
    for (auto [specification, type, rest] : std::initializer_list<std::array<const char*, 3>> {
             { "palette", "palette", "" },
             { "window{}", "window", "{}" },
             { "dialog \n { text:'a' } ", "dialog", "{ text:'a' }" },
             { "{ a:1 }", "{ a:1 }", "" },
         }) {
        String foundType;
        String foundRest;
        // The function returns true just when there is a description; the expected value is read
        // from the first character of the third column.
        EXPECT_EQ(splitTypeSpecification(specification, foundType, foundRest), *rest != 0);
        EXPECT_EQ(foundType, type);
        EXPECT_EQ(foundRest, rest);
    }
}

TEST(TextUtilities, KnowAccelerators)
{
    // The index is that of the marked letter in the unstripped text: in "a&&b&c" the c is at 5. A
    // doubled sign stands for a plain one, and a sign at the end marks nothing but is still
    // removed.
    for (auto [text, index, stripped] : std::initializer_list<std::tuple<const char*, int, const char*>> {
             { "&OK", 1, "OK" },
             { "a&&b&c", 5, "a&bc" },
             { "a&&b", -1, "a&b" },
             { "Datei (&F)", 8, "Datei (F)" },
             { "end&", -1, "end" },
         }) {
        EXPECT_EQ(findAcceleratorIndex(text), index) << text;
        EXPECT_EQ(stripAccelerators(text), stripped) << text;
    }
}

TEST(TextUtilities, FindItemsOfLists)
{
    // Whole items are compared, so neither a part of an item nor two items at once are found. Two
    // commas in a row enclose an empty item.
    EXPECT_TRUE(listContainsItem("left,top", "top"));
    EXPECT_FALSE(listContainsItem("left,top", "to"));
    EXPECT_FALSE(listContainsItem("left,top", "left,top"));
    EXPECT_TRUE(listContainsItem("left,,top", ""));
}

TEST(TextUtilities, WriteNumbersWithFourDigitsAtLeast)
{
    // Short numbers are filled up with zeros; longer ones keep all their digits.
    EXPECT_EQ(formatHex4(0), "0000");
    EXPECT_EQ(formatHex4(0xABCDE), "ABCDE");
}

TEST(TextUtilities, HaveThreeDotsWhereTheFontHasNoEllipsis)
{
    struct State : DummyWidgetGState
    {
        explicit State(double width)
            : width(width)
        {
        }
        VxCore::Point measureString(const String& text, bool) const override
        {
            // Two dots measure 6 and any other text the given width, so each case sets how wide
            // the ellipsis character seems.
            return { text == ".." ? 6 : width, 10 };
        }
        double width;
    };
    // The character must be wider than two dots: 9 passes, but 6 and 0 give three dots.
    EXPECT_EQ(getEllipsis(State(9)), u"\u2026");
    EXPECT_EQ(getEllipsis(State(6)), "...");
    EXPECT_EQ(getEllipsis(State(0)), "...");
}

TEST(TextUtilities, CutTextsToTheirWidth)
{
    // Each character is 1 wide, so widths are counts. For the end, 7 less 3 dots leaves "abcd";
    // for the middle the 4 left are shared as "ab" and "ij". With width 4 just one character is
    // left, too few for both sides, so only the dots remain.
    const auto measure = [](const String& text) { return static_cast<double>(text.length()); };
    for (auto [text, width, mode, expected] :
        std::initializer_list<std::tuple<const char*, int, Truncation, const char*>> {
            { "abcdefgh", 5, Truncation::None, "abcdefgh" },
            { "abcdefgh", 5, Truncation::End, "abcde" },
            { "abcdefgh", 7, Truncation::EndWithEllipsis, "abcd..." },
            { "abcdefghij", 7, Truncation::Middle, "ab...ij" },
            { "abcde", 4, Truncation::Middle, "..." },
            { "abc", 5, Truncation::EndWithEllipsis, "abc" },
        }) {
        String result;
        // The result is true for all modes but None, even for "abc", which fits and is not cut.
        EXPECT_EQ(truncateText(text, width, mode, "...", measure, result), mode != Truncation::None);
        EXPECT_EQ(result.toUtf8(), expected);
    }
}

}
