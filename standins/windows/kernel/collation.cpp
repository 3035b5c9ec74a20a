/*
 * Orders UTF-16 texts by their letters rather than by code unit, and changes the case of buffers.
 * CompareStringW checks its arguments and hands two views to compare, which walks both texts in
 * step. A difference between base letters ends the walk at once, while differences in marks, case
 * and width are only noted in Differences and decide when letters and lengths are the same. The
 * flags leave out some of these lesser differences.
 */
#include "standins/windows/errors.h"
#include "standins/windows/kernel/letter_case.h"
#include "standins/windows/text.h"
#include <algorithm>
#include <compare>
#include <string_view>

namespace {

// The letters without their marks, for the ranges in which letters come with marks built in.
struct BaseLetters
{
    char16_t first;
    std::u16string_view bases;
};

// Each string holds one base per code unit from first on, so its length sets the end of the range.
// Units without a base stand for themselves, and unassigned ones are kept as escapes so that later
// entries do not shift.
constexpr BaseLetters kBaseLetters[] = {
    { 0x00C0,
        u"AAAAAAÆCEEEEIIIIÐNOOOOO×ØUUUUYÞßaaaaaaæceeeeiiiiðnooooo÷øuuuuyþy"
        u"AaAaAaCcCcCcCcDdĐđEeEeEeEeEeGgGgGgGgHhĦħIiIiIiIiIıĲĳJjKkĸLlLlLlĿ"
        u"ŀŁłNnNnNnŉŊŋOoOoOoŒœRrRrRrSsSsSsSsTtTtŦŧUuUuUuUuUuUuWwYyYZzZzZzſ" },
    { 0x01CD, u"AaIiOoUuUuUuUuUuǝAaAaÆæǤǥGgKkOoOoƷʒjǱǲǳGgǶǷNnAaÆæØøAaAaEeEeIiIiOoOoRrRrUuUuSsTt" },
    { 0x0386, u"Α·ΕΗΙ\u038BΟ\u038DΥΩιΑΒΓΔΕΖΗΘΙΚΛΜΝΞΟΠΡ\u03A2ΣΤΥΦΧΨΩΙΥαεηιυαβγδεζηθικλμνξοπρςστυφχψωιυουω" },
    { 0x1E00,
        u"AaBbBbBbCcDdDdDdDdDdEeEeEeEeEeFfGgHhHhHhHhHhIiIiKkKkKkLlLlLlLlMm"
        u"MmMmNnNnNnNnOoOoOoOoPpPpRrRrRrRrSsSsSsSsSsTtTtTtTtUuUuUuUuUuVvVv"
        u"WwWwWwWwWwXxXxYyZzZzZzhtwyẚſẜẝẞẟAaAaAaAaAaAaAaAaAaAaAaAaEeEeEeEe"
        u"EeEeEeEeIiIiOoOoOoOoOoOoOoOoOoOoOoOoUuUuUuUuUuUuUuYyYyYyYyỺỻỼỽỾỿ" },
};

char16_t withoutMark(char16_t unit)
{
    if (unit < 0xC0)
        return unit;
    // For é, 0xE9, the first range gives index 0x29, which is e.
    for (const auto& [first, bases] : kBaseLetters)
        if (unit >= first && unit < first + bases.size())
            return bases[unit - first];
    return unit;
}

// Wide Latin forms and narrow kana count as the usual ones.
char16_t withUsualWidth(char16_t unit)
{
    constexpr std::u16string_view kKana = u"・ヲァィゥェォャュョッーアイウエオカキクケコサシスセソタチツテト"
                                          u"ナニヌネノハヒフヘホマミムメモヤユヨラリルレロワン゛゜";
    if (unit == 0x3000)
        return u' ';
    if (unit < 0xFF01 || unit > 0xFF9F)
        return unit;
    // The wide forms lie 0xFEE0 above ASCII: 0xFF21 becomes 0x41, A.
    if (unit <= 0xFF5E)
        return unit - 0xFEE0;
    // The kana string has an entry for each unit from 0xFF65 to 0xFF9F, so the index stays inside
    // it; 0xFF71 gives index 12, ア.
    return unit >= 0xFF65 ? kKana[unit - 0xFF65] : unit;
}

bool isMark(char16_t unit)
{
    return unit >= 0x300 && unit < 0x370;
}

// Signs come first, then digits, then letters.
int rankOf(char16_t unit)
{
    if (unit >= '0' && unit <= '9')
        return 1;
    return isLetter(unit) ? 2 : 0;
}

std::u16string_view takeMarks(std::u16string_view& text)
{
    std::size_t count = 0;
    while (count < text.size() && isMark(text[count]))
        ++count;
    const std::u16string_view marks = text.substr(0, count);
    text.remove_prefix(count);
    return marks;
}

void skipCommonStart(std::u16string_view& first, std::u16string_view& second)
{
    const std::size_t count = std::ranges::mismatch(first, second).in1 - first.begin();
    first.remove_prefix(count);
    second.remove_prefix(count);
}

// The first difference decides, letters before marks before case before width, each over the whole text.
struct Differences
{
    std::strong_ordering marks = std::strong_ordering::equal;
    std::strong_ordering letterCase = std::strong_ordering::equal;
    std::strong_ordering width = std::strong_ordering::equal;
};

void note(std::strong_ordering& difference, std::strong_ordering found)
{
    if (difference == 0)
        difference = found;
}

// Answers how the letters themselves compare and notes the lesser differences. Small letters and usual widths
// come first.
std::strong_ordering compareUnits(char16_t first, char16_t second, Differences& differences)
{
    const char16_t usualFirst = withUsualWidth(first);
    const char16_t usualSecond = withUsualWidth(second);
    // False sorts before true, so a unit already in its usual form comes first.
    note(differences.width, (usualFirst != first) <=> (usualSecond != second));

    const char16_t smallFirst = toLower(usualFirst);
    const char16_t smallSecond = toLower(usualSecond);
    note(differences.letterCase, (smallFirst != usualFirst) <=> (smallSecond != usualSecond));
    // Marks are compared on the small letters, so É and é differ in case only.
    note(differences.marks, smallFirst <=> smallSecond);

    const char16_t letter = withoutMark(smallFirst);
    const char16_t otherLetter = withoutMark(smallSecond);
    if (letter == otherLetter)
        return std::strong_ordering::equal;
    const auto byRank = rankOf(letter) <=> rankOf(otherLetter);
    return byRank != 0 ? byRank : letter <=> otherLetter;
}

std::strong_ordering compare(std::u16string_view first, std::u16string_view second, DWORD flags)
{
    Differences differences;
    for (;;) {
        // Units that are the same cannot change the order. What is left may begin with marks on
        // the last shared letter, so these are taken before the next letters are compared.
        skipCommonStart(first, second);
        const auto firstMarks = takeMarks(first);
        const auto secondMarks = takeMarks(second);
        note(differences.marks, firstMarks <=> secondMarks);
        if (first.empty() || second.empty())
            break;
        // "Ab" against "aC" notes the first as greater in case, but then b before c returns less
        // and the note no longer matters.
        if (const auto letters = compareUnits(first.front(), second.front(), differences); letters != 0)
            return letters;
        first.remove_prefix(1);
        second.remove_prefix(1);
    }

    // The text that ran out first is the beginning of the other, lesser differences aside, and
    // comes first.
    if (first.size() != second.size())
        return first.size() <=> second.size();
    if (!(flags & NORM_IGNORENONSPACE) && differences.marks != 0)
        return differences.marks;
    if (!(flags & NORM_IGNORECASE) && differences.letterCase != 0)
        return differences.letterCase;
    return flags & NORM_IGNOREWIDTH ? std::strong_ordering::equal : differences.width;
}

std::u16string_view viewOf(const WCHAR* text, INT length)
{
    // Here a negative length leaves the terminator out, so it takes no part in the comparison.
    return length < 0 ? std::u16string_view(text) : std::u16string_view(text, length);
}

}

INT CompareStringW(
    LCID, DWORD flags, const WCHAR* first, INT firstLength, const WCHAR* second, INT secondLength)
{
    if (!first || !second) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return 0;
    }
    if (flags & ~(NORM_IGNORECASE | NORM_IGNORENONSPACE | NORM_IGNOREWIDTH)) {
        SetLastError(ERROR_INVALID_FLAGS);
        return 0;
    }
    const auto order = compare(viewOf(first, firstLength), viewOf(second, secondLength), flags);
    return order < 0 ? CSTR_LESS_THAN : order > 0 ? CSTR_GREATER_THAN : CSTR_EQUAL;
}

DWORD CharLowerBuffW(WCHAR* text, DWORD length)
{
    for (DWORD i = 0; i < length; ++i)
        text[i] = toLower(text[i]);
    return length;
}

DWORD CharUpperBuffW(WCHAR* text, DWORD length)
{
    for (DWORD i = 0; i < length; ++i)
        text[i] = toUpper(text[i]);
    return length;
}
