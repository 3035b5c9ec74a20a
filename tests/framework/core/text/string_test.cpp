/*
 * Checks CStr, a text held as UTF-8 bytes together with its number of characters, and
 * CStrIterator, which walks it by characters and knows its byte offset. Copies share one body
 * until one of them changes. Many tests run through tables of cases with the expected result
 * beside each input. After operations that could cut a character or spoil the count, expectWhole
 * recounts the text in both directions.
 */
#include "framework/core/text/string.h"

#include "framework/core/memory/block.h"
#include "framework/core/memory/memory_container.h"
#include "framework/core/text/string_table.h"
#include "framework/core/text/utf8.h"
#include <gmock/gmock.h>

#if defined(__SANITIZE_ADDRESS__)
// Declared by hand for builds with the address sanitizer, whose runtime defines it.
extern "C" int __sanitizer_install_malloc_and_free_hooks(
    void (*allocated)(const volatile void*, size_t), void (*freed)(const volatile void*));
#endif

namespace Zalmo {

// What a failed comparison shows.
void PrintTo(const CStr& text, std::ostream* out)
{
    *out << '"' << text.view() << "\" (" << text.length() << ')';
}

namespace {

// Passes the length along, so that NULs inside the text and broken sequences arrive unshortened.
CStr utf8(std::string_view bytes)
{
    CStr text;
    return text.assignUtf8(bytes.data(), static_cast<uint32_t>(bytes.size()));
}

std::vector<std::string> texts(const std::vector<CStr>& pieces)
{
    std::vector<std::string> result;
    for (const CStr& piece : pieces)
        result.emplace_back(piece.view());
    return result;
}

// As many characters as the length says, whichever way one walks.
void expectWhole(const CStr& text)
{
    uint32_t forwards = 0;
    // Goes by byte offsets and not by length(), so that a wrong stored count shows up.
    for (CStrIterator position = text.begin(); position.byteOffset() < text.byteLength(); ++position)
        ++forwards;
    uint32_t backwards = 0;
    for (CStrIterator position = text.end(); position.byteOffset() > 0; --position)
        ++backwards;
    EXPECT_EQ(forwards, text.length()) << text.view();
    EXPECT_EQ(backwards, text.length()) << text.view();
}

TEST(String, RepairsDamagedUtf8)
{
    using namespace std::string_view_literals;
    struct Case
    {
        std::string_view given;
        std::string_view kept;
        uint32_t characters;
    };
    for (const auto& [given, kept, characters] : {
             Case { "A\xA9"
                    "B"sv,
                 "AcB", 3 },
             Case { "A\x80"
                    "B"sv,
                 "A?B", 3 },
             Case { "caf\xE9 x"sv, "caf? x", 6 },
             Case { "end\xF0\x9F\x98"sv, "end???", 6 },
             Case { "a\0b"sv, "a\0b"sv, 3 },
             Case { "\xE2\x82\xAC \xF0\x9F\x98\x80"sv, "\xE2\x82\xAC \xF0\x9F\x98\x80", 3 },
             Case { "\xFD\xBF\xBF\xBF\xBF\xBF"sv, "\xFD\xBF\xBF\xBF\xBF\xBF", 1 },
         }) {
        const CStr text = utf8(given);
        EXPECT_EQ(text.view(), kept);
        EXPECT_EQ(text.length(), characters) << given;
        expectWhole(text);
    }
    EXPECT_EQ(CStr("caf\xE9"), "caf?");
}

TEST(String, ConvertsBetweenEncodings)
{
    // A surrogate without its partner is kept as three bytes of its own, 1 + 3 = 4 with the a, and
    // comes back unchanged.
    const char16_t loneSurrogate[] = { 'a', 0xD83D };
    EXPECT_EQ(CStr(loneSurrogate, 2).byteLength(), 4u);
    EXPECT_EQ(CStr(loneSurrogate, 2).wstring(), std::u16string(loneSurrogate, 2));
    EXPECT_EQ(CStr(u"\U0001F600").length(), 1u);
    EXPECT_EQ(CStr(u"\U0001F600").wstring(), u"\U0001F600");

    CStr beyond;
    EXPECT_EQ(utf8ByteCount("\xE2\x82\xAC\x61\x62", 2), 4u);
    // The first value is replaced by U+FFFD at once. The other two lie beyond Unicode but get
    // bytes of their own, four and six; UTF-16 cannot express them, so wstring gives U+FFFD for
    // them.
    const char32_t units[] = { 0x7FFFFFFF, 0x110000, 0x4000000 };
    beyond.assignUtf32(units, 0, 3);
    EXPECT_EQ(beyond.view(), "\xEF\xBF\xBD\xF4\x90\x80\x80\xFC\x84\x80\x80\x80\x80");
    EXPECT_EQ(beyond.wstring(), u"\uFFFD\uFFFD\uFFFD");

    CStr text;
    text.assignStdString("na\xC3\xAFve \xFF", CStr::kUtf8CodePage);
    EXPECT_EQ(text, CStr(u"na\u00EFve \uFFFD"));
    EXPECT_EQ(text.toStdString(), "na\xC3\xAFve \xEF\xBF\xBD");
    EXPECT_TRUE(text.assignStdString("", CStr::kUtf8CodePage).isEmpty());
    EXPECT_EQ(text.toStdString(), "");

    CMemoryBlock block(1);
    CStr(u"a\u20ACb").toUtf16Block(block);
    // Start and count are in units here, which skips the a and takes two characters; for
    // multi-byte text below they are in bytes, three of which make up the euro sign.
    EXPECT_EQ(text.assignUtf16(block, 1, 2), CStr(u"\u20ACb"));
    CStr(u"a\u20ACb").toMultiByteBytes(block, CStr::kUtf8CodePage);
    EXPECT_EQ(text.assignMultiByte(block, 1, 3, CStr::kUtf8CodePage), CStr(u"\u20AC"));
    EXPECT_EQ(text.assignMultiByte("ab", CStr::kUtf8CodePage), "ab");
}

TEST(String, ConvertsTextWithALengthByte)
{
    // The first byte is the length, so the c behind the two letters is not read.
    const uint8_t given[] = { 2, 'a', 'b', 'c' };
    CStr text;
    EXPECT_EQ(text.assignPascal(given, CStr::kUtf8CodePage), "ab");

    // One length byte and at most 255 bytes of text, even if a larger limit is passed. Of the
    // two-byte letters below, 127 fit, which makes 254 bytes.
    uint8_t buffer[256];
    EXPECT_TRUE(text.toPascal(buffer, 2, CStr::kUtf8CodePage));
    EXPECT_FALSE(CStr(U'x', 300).toPascal(buffer, 1000, CStr::kUtf8CodePage));
    EXPECT_EQ(buffer[0], 255);
    EXPECT_EQ(buffer[255], 'x');
    // No character is cut in two.
    EXPECT_FALSE(CStr(U'\u00E9', 300).toPascal(buffer, 1000, CStr::kUtf8CodePage));
    EXPECT_EQ(buffer[0], 254);
}

TEST(String, LendsTerminatedTextUntilTheNextCall)
{
    // The text itself dies at the end of this line; the pointer leads to a buffer shared by these
    // calls, so the next call overwrites what first points to.
    const char* first = CStr("first").utf8();
    EXPECT_STREQ(first, "first");
    const char* second = CStr("other").utf8();
    EXPECT_STREQ(second, "other");
    EXPECT_EQ(first, second);
    EXPECT_EQ(CStr().utf16()[0], 0);
    EXPECT_EQ(std::u32string(CStr(u"\u20AC").utf32()), U"\u20AC");
    EXPECT_STREQ(CStr(u"\u20AC").multiByte(CStr::kUtf8CodePage), "\xE2\x82\xAC");
}

TEST(String, CopiesABodyOnlyBeforeItChanges)
{
    const CStr original("text");
    CStr copy(original);
    EXPECT_EQ(copy.view().data(), original.view().data());
    EXPECT_NE(original.uniqueCopy().view().data(), original.view().data());
    copy.appendChar('!');
    EXPECT_EQ(original, "text");
    EXPECT_EQ(copy, "text!");

    // The argument is the very text that changes, so its old bytes must last until they are
    // inserted: te + text! + xt!.
    CStr& itself = copy;
    copy = itself;
    copy.insert(CStrIterator(copy, 2), itself);
    EXPECT_EQ(copy, "tetext!xt!");
    expectWhole(copy);
}

#if defined(__SANITIZE_ADDRESS__)
int allocations;

TEST(String, CostsOneAllocationWhenShortAndNoneWhenCopied)
{
    __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t) { ++allocations; }, [](const volatile void*) {});
    allocations = 0;
    const CStr ascii("fifteen bytes..");
    // The counts are kept in variables and compared at the end, as the checks themselves may
    // allocate.
    const int forAscii = allocations;
    const CStr wide(u"fifteen bytes..");
    const int forWide = allocations - forAscii;
    const CStr copy(wide);
    const bool areEqual = ascii == copy;
    const int all = allocations;

    EXPECT_EQ(forAscii, 1);
    EXPECT_EQ(forWide, 1);
    EXPECT_EQ(all, 2);
    EXPECT_TRUE(areEqual);
}
#endif

TEST(String, GrowsAndShrinksWithItsText)
{
    CStr text;
    std::string expected;
    for (int i = 0; i < 1000; ++i) {
        text.appendChar('a' + i % 26);
        expected += static_cast<char>('a' + i % 26);
    }
    EXPECT_EQ(text.view(), expected);
    text.truncate(10);
    EXPECT_EQ(text, "abcdefghij");
    text.truncate(0);
    EXPECT_TRUE(text.isEmpty());
}

TEST(String, TakesCountsBehindTheEndAsTheEnd)
{
    CStr text(u"\u20ACuro");
    // The text has four characters; 100 is cut down to the three behind the euro sign. A start
    // beyond the end, or an end before its start, gives an empty text.
    EXPECT_EQ(text.substring(CStrIterator(text, 1), 100), "uro");
    EXPECT_EQ(CStr(text, 3, 5), "o");
    EXPECT_TRUE(CStr(text, 9, 1).isEmpty());
    EXPECT_TRUE(CStr(text, text.end(), text.begin()).isEmpty());
    EXPECT_EQ(text.cut(CStrIterator(text, 2), 100), "ro");
    text.erase(text.end(), 3);
    EXPECT_EQ(text, CStr(u"\u20ACu"));

    // Positions from before a change lead nowhere else than into the text.
    const CStrIterator stale = text.end();
    // The old end was at byte 4 and the new text has only 3 bytes, so stale now points behind it.
    text = CStr(u"\u20AC");
    text.insert(stale, "!");
    text.erase(stale, 7);
    expectWhole(text);
}

TEST(String, ComparesAsPeopleRead)
{
    struct Case
    {
        const char* left;
        const char* right;
        int matchingCase;
        int ignoringCase;
    };
    // Letters decide first, then lower case goes before upper: a comes before A and both before B,
    // although the byte of B is smaller than that of a.
    for (const auto& [left, right, matchingCase, ignoringCase] : {
             Case { "", "a", -1, -1 },
             Case { "a", "", 1, 1 },
             Case { "", "", 0, 0 },
             Case { "a", "A", -1, 0 },
             Case { "B", "a", 1, 1 },
         }) {
        EXPECT_EQ(CStr(left).compare(right), matchingCase) << left << ' ' << right;
        EXPECT_EQ(CStr(left).compare(right, CStr::Case::Ignore), ignoringCase) << left << ' ' << right;
    }
    EXPECT_EQ(CStr(u"r\u00E9sum\u00E9").compare("resume", CStr::Case::Match, CStr::Marks::Ignore), 0);
    EXPECT_LT(CStr("apple"), CStr("Banana"));

    const CStr text(u"One \U0001F600 Two");
    EXPECT_TRUE(text.contains(u"\U0001F600 t", CStr::Case::Ignore));
    EXPECT_FALSE(text.contains(u"\U0001F600 t"));
    EXPECT_TRUE(text.contains("Two"));
    EXPECT_FALSE(text.contains(""));
    EXPECT_TRUE(text.startsWith(CStr("one"), CStr::Case::Ignore));
    EXPECT_TRUE(text.endsWith(CStr("Two")));
}

TEST(String, ComparesBytes)
{
    using namespace std::string_view_literals;
    // -1 because c is less than d once case is ignored; if one text begins the other, the longer
    // is the greater.
    EXPECT_EQ(CStr("abc").compareBytes("ABD", CStr::Case::Ignore), -1);
    EXPECT_EQ(CStr("abc").compareBytes("ab"), 1);
    EXPECT_EQ(CStr().compareBytes(""), 0);
    EXPECT_TRUE(CStr("Zalmo/Window").containsBytes("/win", CStr::Case::Ignore));
    EXPECT_TRUE(CStr("Zalmo").startsWith("Zal"));
    EXPECT_FALSE(CStr("Zal").startsWith("Zalmo"));
    EXPECT_TRUE(CStr("Zalmo").endsWith("MO", CStr::Case::Ignore));

    // A text that ends inside the string's bytes is another text.
    EXPECT_FALSE(utf8("a\0b"sv) == "a");
    EXPECT_TRUE(utf8("a\0b"sv).equalsBytes("a\0b", 3));
    EXPECT_FALSE(CStr("abc").equalsBytes("ab", 2));
    EXPECT_FALSE(utf8("a\0b"sv) == utf8("a\0c"sv));
    EXPECT_TRUE(CStr() == "");
    // A null pointer compares like the empty text.
    EXPECT_TRUE(CStr() == static_cast<const char*>(nullptr));
}

TEST(String, HashesItsBytes)
{
    EXPECT_EQ(CStr().hash(), 0u);
    EXPECT_EQ(CStr("a").hash(), 97u);
    // Each byte is added to 31 times the value so far, which gives 2987074 here.
    EXPECT_EQ(CStr("abcd").hash(), ((97u * 31 + 98) * 31 + 99) * 31 + 100);
    // 32 bytes: the first 16 are folded by exclusive-or, which four equal words take back to 0.
    EXPECT_EQ(
        CStr("abcdabcdabcdabcd0000000000000000").hash(), CStr("wxyzwxyzwxyzwxyz0000000000000000").hash());
}

TEST(String, SearchesAndReplaces)
{
    CStr text("aaa");
    // Overlapping places count, at 0 and at 1. Replacing goes on behind the place it has changed,
    // so only the first is replaced and one a is left.
    EXPECT_EQ(text.countOf("aa"), 2u);
    EXPECT_EQ(text.replaceAll("aa", "b"), 1u);
    EXPECT_EQ(text, "ba");
    EXPECT_EQ(text.replaceAll("", "x"), 0u);
    EXPECT_EQ(text.replaceAll(text, u"\u20AC\u20AC"), 1u);
    expectWhole(text);

    CStr list("a,b,c");
    CStrIterator position = list.begin();
    EXPECT_TRUE(list.replaceNext(position, ",", ", "));
    // Already behind the inserted comma and space; otherwise the new comma would be found again
    // without end.
    EXPECT_EQ(*position, U'b');
    EXPECT_TRUE(list.replaceNext(position, ",", ", "));
    EXPECT_FALSE(list.replaceNext(position, ",", ", "));
    EXPECT_EQ(list, "a, b, c");

    const char32_t from[] = { 'a', 'b' };
    // A target of 0 leaves its character as it is, so b stays.
    const char32_t to[] = { 0x20AC, 0 };
    list.translate(from, to, 2);
    EXPECT_EQ(list, CStr(u"\u20AC, b, c"));
}

TEST(String, MayBeBlank)
{
    EXPECT_TRUE(CStr("  ").isBlank() && CStr().isBlank());
    EXPECT_FALSE(CStr(" a ").isBlank());
}

TEST(String, SplitsAndJoins)
{
    std::vector<CStr> pieces;
    // A separator at the start or after another one gives an empty piece, one at the end does not.
    // Therefore the joined text lacks the last separator.
    CStr("\\a\\\\b\\").split(pieces, '\\');
    EXPECT_THAT(texts(pieces), testing::ElementsAre("", "a", "", "b"));
    CStr joined("old");
    joined.join(pieces, '/');
    EXPECT_EQ(joined, "/a//b");

    pieces.clear();
    CStr().split(pieces, ',');
    EXPECT_TRUE(pieces.empty());
}

TEST(String, TrimsAndExpands)
{
    struct Case
    {
        const char* given;
        void (*change)(CStr&);
        std::string_view expected;
    };
    using namespace std::string_view_literals;
    // The expected texts with NULs need sv, as a plain literal would end at the first NUL.
    for (const auto& [given, change, expected] : {
             Case { "  a b ", [](CStr& text) { text.trimSpaces(); }, "a b" },
             Case { "  a ", [](CStr& text) { text.trimSpaces(CStr::Ends::Trailing); }, "  a" },
             Case { "\t a\r\n", [](CStr& text) { text.trimWhitespace(); }, "a" },
             Case { "   ", [](CStr& text) { text.trimSpaces(); }, "" },
             Case { "Open...", [](CStr& text) { text.stripTrailingEllipsis(); }, "Open" },
             Case { "a\rb", [](CStr& text) { text.expandCarriageReturns(); }, "a\r\nb" },
             Case { "Fish & Chips", [](CStr& text) { text.escapeAmpersands(); }, "Fish && Chips" },
             Case { "MiXed", [](CStr& text) { text.toLowerAscii(); }, "mixed" },
             Case { "MiXed", [](CStr& text) { text.toUpper(); }, "MIXED" },
             Case { "MiXed", [](CStr& text) { text.toUpperAscii(); }, "MIXED" },
             Case { "a", [](CStr& text) { text.prepend("bc"); }, "bca" },
             Case { "a", [](CStr& text) { text.prependChar('b', 2); }, "bba" },
             Case { "abc", [](CStr& text) { text.appendChar(text.removeAt(text.begin())); }, "bca" },
             Case { "a",
                 [](CStr& text) {
                     text.ensureTrailingNul();
                     text.ensureTrailingNul();
                 },
                 "a\0"sv },
             Case { "a",
                 [](CStr& text) {
                     text.appendChar(0, 3);
                     // Takes away one NUL of three; trimTrailingNuls below takes them all.
                     text.removeTrailingNul();
                 },
                 "a\0\0"sv },
             Case { "a",
                 [](CStr& text) {
                     text.appendChar(0, 3);
                     text.trimTrailingNuls();
                 },
                 "a" },
         }) {
        CStr text(given);
        change(text);
        EXPECT_EQ(text.view(), expected) << given;
    }
}

TEST(String, KnowsTheMnemonicsOfControlTexts)
{
    struct Case
    {
        const char* text;
        char32_t mnemonic;
        const char* stripped;
    };
    // Pairs are read from the left: in &&&x the first two stand for one &, and the third marks the
    // x. A mnemonic in brackets goes together with its brackets, and an & at the very end is plain
    // text.
    for (const auto& [text, mnemonic, stripped] : {
             Case { "Save &As", 'A', "Save As" },
             Case { "Fish && Chips", 0, "Fish & Chips" },
             Case { "&&&x", 'x', "&x" },
             Case { "&File", 'F', "File" },
             Case { "Open (&O)", 'O', "Open " },
             Case { "At the end &", 0, "At the end &" },
         }) {
        EXPECT_EQ(CStr(text).getMnemonic(), mnemonic) << text;
        CStr changed(text);
        changed.stripMnemonic();
        EXPECT_EQ(changed, stripped);
    }
}

TEST(String, ReplacesArguments)
{
    CStr text("Copy ^1 of ^2");
    EXPECT_TRUE(text.hasArgument(2));
    EXPECT_FALSE(text.hasArgument(3));
    text.replaceArgument(1, "x");
    EXPECT_EQ(text, "Copy x of ^2");
    text.replaceArgument(2, "");
    EXPECT_EQ(text, "Copy x of ");
}

TEST(String, TakesPathsApart)
{
    struct Case
    {
        const char* path;
        const char* name;
        const char* extension;
        const char* parent;
    };
    for (const auto& [path, name, extension, parent] : {
             Case { "C:\\a\\b.txt", "b.txt", "txt", "C:\\a\\" },
             Case { "C:\\a\\", "a", "", "C:\\" },
             Case { "C:\\", "", "", "C:\\" },
             Case { "/usr/a.b/c", "c", "", "/usr/a.b/" },
             Case { "\\\\server\\share", "share", "", "\\\\server\\" },
             Case { "\\\\server", "server", "", "\\\\server" },
             Case { "name.tar.gz", "name.tar.gz", "gz", "name.tar.gz" },
             Case { "", "", "", "" },
         }) {
        CStr part;
        CStr(path).fileName(part);
        EXPECT_EQ(part, name) << path;
        CStr(path).extension(part);
        EXPECT_EQ(part, extension) << path;
        part = path;
        part.toParentFolder();
        EXPECT_EQ(part, parent) << path;
    }

    CStr folder("C:/a");
    // Adds the kind of separator that the path already uses.
    folder.ensureTrailingSeparator();
    EXPECT_EQ(folder, "C:/a/");
    folder.stripTrailingSeparator();
    EXPECT_EQ(folder, "C:/a");
}

TEST(String, SplitsAndComposesPaths)
{
    for (const char* path :
        { "C:\\a\\b\\file.txt", "\\\\server\\share\\a\\file.txt", "a\\file.txt", "file.txt" }) {
        CStr server, share, drive, name, composed;
        std::vector<CStr> folders;
        // Parts that a path lacks must not leave separators behind when it is put together again;
        // the bare file name comes back as it was.
        CStr(path).splitPath(server, share, drive, folders, name);
        EXPECT_EQ(name, "file.txt") << path;
        composed.composePath(server, share, drive, folders, name);
        EXPECT_EQ(composed, path);
    }
}

TEST(String, TravelsThroughStreams)
{
    for (bool byteSwap : { false, true }) {
        CMemoryContainer stream(16);
        stream.byteSwap = byteSwap;
        const CStr text(u"\u20ACuro");
        text.writeTo(stream);
        CStr().writeTo(stream);
        // Two numbers of 4 bytes and 6 bytes of text, then a single number for the empty text.
        EXPECT_EQ(stream.getSize(), 4u + 4 + 6 + 4);

        // The number of characters, which damage has made far too great.
        stream.block().data()[5] = 0x7F;
        stream.setReadPosition(0);
        CStr read("old");
        read.readFrom(stream);
        EXPECT_EQ(read, text);
        // The count comes from the bytes and not from the damaged number.
        expectWhole(read);
        read.readFrom(stream);
        EXPECT_TRUE(read.isEmpty());
        read = "old";
        // Nothing is left to read; the old text is gone all the same.
        EXPECT_ANY_THROW(read.readFrom(stream));
        EXPECT_TRUE(read.isEmpty());
    }
}

TEST(StringIterator, WalksAndSearches)
{
    const CStr text(u"a\u20ACb\u20ACc");
    CStrIterator position(text, 3);
    EXPECT_EQ(*position, U'\u20AC');
    position.moveTo(1);
    EXPECT_EQ(position.byteOffset(), 1u);
    // next returns the character and then moves on, to the b; stepToNext and stepToPrevious move
    // first and return what they reach.
    EXPECT_EQ(position.next(), U'\u20AC');
    EXPECT_EQ(position.stepToNext(), U'\u20AC');
    EXPECT_EQ(position.stepToPrevious(), U'b');
    // A distance that leads out of the text stops at its end or start.
    EXPECT_EQ(CStrIterator(position, 10), text.end());
    EXPECT_EQ(CStrIterator(position, -10), text.begin());

    EXPECT_TRUE(position.findNext(0x20AC));
    EXPECT_EQ(position.index(), 3u);
    EXPECT_TRUE(position.findPrevious(0x20AC));
    EXPECT_EQ(position.index(), 1u);
    // A search that fails moves to the end, from where the backward search below starts.
    EXPECT_FALSE(position.findNext('x'));
    EXPECT_TRUE(position.isAtEnd());
    EXPECT_TRUE(position.findPreviousText(u"\u20ACc"));
    EXPECT_EQ(position.index(), 3u);
    EXPECT_FALSE(position.findNext(""));
    position.moveToLast();
    EXPECT_EQ(*position, U'c');
    EXPECT_TRUE(position.isNotAtStartOfText());
    position.moveToStart();
    EXPECT_FALSE(position.isNotAtStartOfText());
    EXPECT_FALSE(position.findPrevious('a'));
    EXPECT_EQ(*text.end(), 0u);
}

TEST(StringNumbers, AreWritten)
{
    EXPECT_EQ(CStr::fromInteger(-2147483647 - 1), "-2147483648");
    EXPECT_EQ(CStr::fromUInt64(18446744073709551615u), "18446744073709551615");
    EXPECT_EQ(CStr::fromDouble(0.1), "0.1");
    EXPECT_EQ(CStr::fromDouble(1e20), "1e+20");

    struct Case
    {
        double value;
        uint32_t decimals;
        CStr::Digits digits;
        const char* text;
    };
    // 1.125 and 2.5 are exact in binary and thus real ties, which go away from zero. Fixed fills
    // up with zeros, and 1e308 keeps its exponent.
    for (const auto& [value, decimals, digits, text] : {
             Case { 1.125, 2, CStr::Digits::Fixed, "1.13" },
             Case { -1.125, 2, CStr::Digits::Fixed, "-1.13" },
             Case { 2.5, 0, CStr::Digits::AsNeeded, "3" },
             Case { 2, 3, CStr::Digits::Fixed, "2.000" },
             Case { 1e308, 2, CStr::Digits::AsNeeded, "1e+308" },
         })
        EXPECT_EQ(CStr::fromDoubleRounded(value, decimals, digits), text);
}

TEST(StringNumbers, AreRead)
{
    // A character behind the sign that is no digit counts as the digit 0: 12a gives 120, and 1.5
    // goes through 1 and 10 to 105. What overflows wraps, so 2^32 + 1 becomes 1.
    for (auto [text, value] : { std::pair { "-12", -12 }, { "12a", 120 }, { "+", 0 }, { "1.5", 105 },
             { "", 0 }, { "4294967297", 1 } })
        EXPECT_EQ(CStr(text).toInt32(), value) << text;
    EXPECT_EQ(CStr("-9223372036854775808").toInt64(), INT64_MIN);
    EXPECT_EQ(CStr("4294967295").toUInt32(), 4294967295u);
    EXPECT_EQ(CStr("18446744073709551615").toUInt64(), 18446744073709551615u);
    // Spaces before the number and text behind it are passed over, and without a number the result
    // is 0.
    EXPECT_EQ(CStr(" 2.5 mm").toDouble(), 2.5);
    EXPECT_EQ(CStr("mm").toDouble(), 0);
    EXPECT_EQ(CStr(u"\uFF11\uFF12").toDoubleLocalized(), 12);
}

}
}
