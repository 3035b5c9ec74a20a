/*
 * Checks text comparison, conversion between UTF-8 and UTF-16, and change of case. Most
 * expectations stand in tables of input and result, and the comparisons are run in both
 * directions. Damaged input, short buffers and unknown flags or code pages are included, as
 * callers depend on the exact return values there.
 */
#include "standins/windows/errors.h"
#include "standins/windows/text.h"
#include <gtest/gtest.h>
#include <string>

TEST(Text, ComparesAsPeopleSort)
{
    // Letters weigh more than accents, and accents more than case. "Apple" comes before "apples"
    // because the additional letter outweighs the capital, and "résumé" before "resumes" for the
    // same reason. The flags remove one of these levels, while an unknown flag gives 0.
    const struct
    {
        std::u16string_view first;
        std::u16string_view second;
        DWORD flags;
        INT result;
    } cases[] = {
        { u"apple", u"Banana", 0, CSTR_LESS_THAN },
        { u"apple", u"Apple", 0, CSTR_LESS_THAN },
        { u"apple", u"Apple", NORM_IGNORECASE, CSTR_EQUAL },
        { u"Apple", u"apples", 0, CSTR_LESS_THAN },
        { u"résumé", u"resume", 0, CSTR_GREATER_THAN },
        { u"résumé", u"resume", NORM_IGNORENONSPACE, CSTR_EQUAL },
        { u"RÉSUMÉ", u"resume", NORM_IGNORENONSPACE, CSTR_GREATER_THAN },
        { u"re\u0301sume\u0301", u"resume", NORM_IGNORENONSPACE, CSTR_EQUAL },
        { u"résumé", u"resumes", 0, CSTR_LESS_THAN },
        { u"ＡＢＣ１", u"ABC1", NORM_IGNOREWIDTH, CSTR_EQUAL },
        { u"ＡＢＣ１", u"ABC1", 0, CSTR_GREATER_THAN },
        { u"ｱ", u"ア", NORM_IGNOREWIDTH, CSTR_EQUAL },
        { u"ДОМ", u"дом", NORM_IGNORECASE, CSTR_EQUAL },
        { u"_z", u"1", 0, CSTR_LESS_THAN },
        { u"1", u"a", 0, CSTR_LESS_THAN },
        { u"", u"", 0, CSTR_EQUAL },
        { u"a", u"b", 0x4000000, 0 },
    };
    for (const auto& [first, second, flags, result] : cases) {
        const auto compare = [&](std::u16string_view a, std::u16string_view b) {
            return CompareStringW(LOCALE_INVARIANT, flags, a.data(), static_cast<INT>(a.size()), b.data(),
                static_cast<INT>(b.size()));
        };
        EXPECT_EQ(compare(first, second), result) << testing::PrintToString(first);
        // The results are 1 for less, 2 for equal and 3 for greater, so 4 - result is that of the
        // swapped texts: 1 becomes 3 and 2 stays 2. The 0 of a failure stays 0.
        EXPECT_EQ(compare(second, first), result ? 4 - result : 0) << testing::PrintToString(first);
    }
}

TEST(Text, ConvertsAndMendsDamagedText)
{
    // A sequence that breaks off at the end, E2 82, becomes one replacement character. Bytes that
    // can begin no valid sequence are replaced one by one: C0 AF gives two and ED A0 80, a
    // surrogate in disguise, three.
    const struct
    {
        std::string bytes;
        std::u16string text;
    } cases[] = {
        { "caf\xC3\xA9", u"café" },
        { "\xF0\x9F\x8C\x8A", u"\U0001F30A" },
        { "a\xE2\x82", u"a\uFFFD" },
        { "\xC0\xAF\xED\xA0\x80z", u"\uFFFD\uFFFD\uFFFD\uFFFD\uFFFDz" },
    };
    for (const auto& [bytes, text] : cases) {
        WCHAR out[16];
        const INT size =
            MultiByteToWideChar(CP_ACP, 0, bytes.data(), static_cast<INT>(bytes.size()), out, 16);
        // No terminator is written when the length is given, so the text is built from the
        // returned size.
        EXPECT_EQ(std::u16string(out, size), text);
    }

    char out[8];
    // A length of -1 includes the terminator: two bytes for "é" and one for the null.
    EXPECT_EQ(WideCharToMultiByte(CP_UTF8, 0, u"é", -1, out, 8, nullptr, nullptr), 3);
    EXPECT_STREQ(out, "é");
    // A lone surrogate becomes U+FFFD, which takes three bytes, and the "x" one more.
    EXPECT_EQ(WideCharToMultiByte(CP_UTF8, 0, u"\xD800x", 2, out, 8, nullptr, nullptr), 4);
    // Without a buffer the call just counts.
    EXPECT_EQ(WideCharToMultiByte(CP_UTF8, 0, u"abc", 3, nullptr, 0, nullptr, nullptr), 3);
    EXPECT_EQ(WideCharToMultiByte(CP_UTF8, 0, u"abc", 3, out, 2, nullptr, nullptr), 0);
    EXPECT_EQ(GetLastError(), ERROR_INSUFFICIENT_BUFFER);
    EXPECT_EQ(WideCharToMultiByte(932, 0, u"abc", 3, out, 8, nullptr, nullptr), 0);
}

TEST(Text, ChangesCaseOfEveryAlphabet)
{
    std::u16string text = u"Straße ÉΣЖ i";
    CharUpperBuffW(text.data(), static_cast<DWORD>(text.size()));
    // The text is changed in place and cannot grow, so "ß" stays instead of becoming "SS".
    EXPECT_EQ(text, u"STRAßE ÉΣЖ I");
    CharLowerBuffW(text.data(), static_cast<DWORD>(text.size()));
    EXPECT_EQ(text, u"straße éσж i");
}
