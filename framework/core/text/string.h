#pragma once

#include "framework/core/text/string_iterator.h"
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Zalmo {

class CBlock;
class CStrData;
class CStream;

// The framework's text. Copies share one body of UTF-8 text, which is copied before a shared one changes, so
// a string is passed and returned by value like a pointer. Bad input is repaired, never refused; positions
// and counts behind the end mean the end.
//
// 8-bit text given without a code page is ASCII: any other byte becomes '?'. Use u"" or assignUtf8 for more.
class CStr
{
public:
    enum class Case : uint8_t { Ignore, Match };
    enum class Marks : uint8_t { Ignore, Match };
    enum class Locale : uint8_t { Invariant, System };
    enum class Ends : uint8_t { Leading = 1, Trailing = 2, Both = 3 };
    enum class Digits : uint8_t { AsNeeded, Fixed };
    enum class ExtensionOf : uint8_t { FileName, WholePath };

    static constexpr uint32_t kUtf8CodePage = 65001;

    CStr() = default;
    CStr(const char* ascii);
    CStr(const char* ascii, uint32_t length);
    CStr(const char* ascii, uint32_t offset, uint32_t length);
    CStr(const char16_t* text);
    CStr(const char16_t* text, uint32_t count);
    CStr(const char16_t* text, uint32_t offset, uint32_t count);
    CStr(const std::u16string& text);
    explicit CStr(char32_t character, uint32_t count = 1);
    CStr(const CStr& other, const CStrIterator& from, const CStrIterator& to);
    CStr(const CStr& other, const CStrIterator& from, uint32_t count);
    CStr(const CStr& other, uint32_t index, uint32_t count);
    CStr(const CStr& other);
    CStr(CStr&& other) noexcept
        : m_data(std::exchange(other.m_data, nullptr))
    {
    }
    ~CStr()
    {
        if (m_data)
            clear();
    }

    CStr& operator=(const CStr& other);
    CStr& operator=(CStr&& other) noexcept;
    CStr& operator=(const char* ascii);
    CStr& operator=(const char16_t* text);

    CStr& assignAscii(const char* ascii, uint32_t length);
    CStr& assignUtf8(const char* bytes);
    CStr& assignUtf8(const char* bytes, uint32_t length);
    CStr& assignUtf8(const char* bytes, uint32_t offset, uint32_t length);
    CStr& assignUtf8(const CBlock& bytes, uint32_t offset, uint32_t length);
    CStr& assignUtf16(const char16_t* text, uint32_t count);
    CStr& assignUtf16(const char16_t* text, uint32_t offset, uint32_t count);
    // Offset and count in units.
    CStr& assignUtf16(const CBlock& units, uint32_t offset, uint32_t count);
    CStr& assignWString(const std::u16string& text);
    CStr& assignUtf32(const char32_t* text, uint32_t offset, uint32_t count);
    CStr& assignMultiByte(const char* text, uint32_t codePage);
    CStr& assignMultiByte(const char* text, uint32_t offset, uint32_t length, uint32_t codePage);
    CStr& assignMultiByte(const CBlock& text, uint32_t offset, uint32_t length, uint32_t codePage);
    CStr& assignStdString(const std::string& text, uint32_t codePage);
    // The first byte is the length.
    CStr& assignPascal(const uint8_t* text, uint32_t codePage);
    CStr& assignChar(char32_t character, uint32_t count = 1);
    // A copy with a body of its own.
    CStr& assignUnshared(const CStr& other);
    CStr uniqueCopy() const;

    void clear();
    void dropIfShared();

    uint32_t length() const;
    uint32_t byteLength() const;
    bool isEmpty() const { return !m_data; }
    bool isNotEmpty() const { return m_data; }
    // Nothing but blanks.
    bool isBlank() const;
    // A text such as "$$$/Zalmo/Language=<default>".
    bool isLocalizationKey() const;
    uint32_t hash() const;
    // The UTF-8 text; gone with the next change.
    std::string_view view() const;

    CStrIterator begin() const;
    CStrIterator end() const;
    CStrIterator last() const;
    CStr substring(const CStrIterator& from, const CStrIterator& to) const;
    CStr substring(const CStrIterator& from, uint32_t count) const;
    CStr substringFrom(const CStrIterator& from) const;
    CStr substringTo(const CStrIterator& to) const;

    // Terminated text for one call to the system. It stays until the next call of the same operation on any
    // string; main thread only.
    const char* utf8() const;
    const char16_t* utf16() const;
    const char32_t* utf32() const;
    const char* multiByte(uint32_t codePage) const;
    // Terminated text in the caller's block, whose size counts the terminator.
    const char* toUtf8(CBlock& block) const;
    const char16_t* toUtf16Z(CBlock& block) const;
    const char32_t* toUtf32Z(CBlock& block) const;
    const char* toMultiByte(CBlock& block, uint32_t codePage) const;
    // The text alone in the caller's block; the number of bytes or units.
    uint32_t toUtf8Bytes(CBlock& block) const;
    uint32_t toUtf16(CBlock& block) const;
    uint32_t toUtf16Block(CBlock& block) const { return toUtf16(block); }
    uint32_t toUtf32(CBlock& block) const;
    uint32_t toMultiByteBytes(CBlock& block, uint32_t codePage) const;
    uint32_t toWString(std::u16string& text) const;
    std::u16string wstring() const;
    uint32_t toMultiByte(std::string& text, uint32_t codePage) const;
    std::string toStdString(uint32_t codePage = kUtf8CodePage) const;
    // A length byte, then at most `maximum` bytes; false when the text was cut.
    bool toPascal(uint8_t* buffer, uint32_t maximum, uint32_t codePage) const;
    void writeTo(CStream& stream) const;
    void readFrom(CStream& stream);

    // The same characters.
    friend bool operator==(const CStr& left, const CStr& right) { return left.equalsText(right); }
    friend bool operator==(const CStr& left, const char* right) { return left.equalsText(right); }
    friend bool operator<(const CStr& left, const CStr& right) { return left.compare(right) < 0; }
    friend bool operator<=(const CStr& left, const CStr& right) { return left.compare(right) <= 0; }
    friend bool operator>(const CStr& left, const CStr& right) { return left.compare(right) > 0; }
    friend bool operator>=(const CStr& left, const CStr& right) { return left.compare(right) >= 0; }
    bool equalsBytes(const char* bytes, uint32_t length) const;
    bool equalsText(const CStr& other) const;
    bool equalsText(const char* utf8) const;
    // As people sort: -1, 0 or 1.
    int compare(
        const CStr& other, Case = Case::Match, Marks = Marks::Match, Locale = Locale::Invariant) const;
    // As the bytes sort; only A to Z have a case.
    int compareBytes(const CStr& other, Case = Case::Match) const;
    int compareBytes(const char* utf8, Case = Case::Match) const;
    bool startsWith(const CStr& text, Case = Case::Match) const;
    bool startsWith(const char* utf8, Case = Case::Match) const;
    bool endsWith(const CStr& text, Case = Case::Match) const;
    bool endsWith(const char* utf8, Case = Case::Match) const;
    bool contains(const CStr& text, Case = Case::Match) const;
    bool containsBytes(const char* utf8, Case = Case::Match) const;
    // Matches may overlap.
    uint32_t countOf(const CStr& text) const;

    CStr& operator+=(const CStr& text);
    friend CStr operator+(CStr left, const CStr& right) { return std::move(left += right); }
    void appendChar(char32_t character, uint32_t count = 1);
    void prepend(const CStr& text);
    void prependChar(char32_t character, uint32_t count = 1);
    void insert(const CStrIterator& position, const CStr& text);
    void insertChar(const CStrIterator& position, char32_t character, uint32_t count = 1);
    void erase(const CStrIterator& position, uint32_t count = 1);
    char32_t removeAt(const CStrIterator& position);
    CStr cut(const CStrIterator& position, uint32_t count);
    void truncate(uint32_t length);
    void replace(const CStrIterator& position, uint32_t count, const CStr& text);
    void replaceWithChar(
        const CStrIterator& position, uint32_t count, char32_t character, uint32_t repeat = 1);
    uint32_t replaceAll(const CStr& from, const CStr& to);
    CStr withAllReplaced(const CStr& from, const CStr& to) const;
    // The next match from the position on; the position then stands behind the new text.
    bool replaceNext(CStrIterator& position, const CStr& from, const CStr& to);
    // Each character of the first table becomes that of the second at the same index, unless that is 0.
    void translate(const char32_t* from, const char32_t* to, uint32_t count);
    void join(const std::vector<CStr>& pieces, char32_t separator);
    // Adds the pieces to the list; there is no empty last one.
    void split(std::vector<CStr>& pieces, char32_t separator) const;
    void toLower();
    void toUpper();
    void toLowerAscii();
    void toUpperAscii();
    void trimSpaces(Ends = Ends::Both);
    // Everything up to U+0020.
    void trimWhitespace(Ends = Ends::Both);
    void stripTrailingEllipsis();
    void trimTrailingNuls();
    void removeTrailingNul();
    void ensureTrailingNul();
    void expandCarriageReturns();

    // The character behind the '&' of a menu or control text, or 0.
    char32_t getMnemonic() const;
    void stripMnemonic();
    void escapeAmpersands();

    // Turns "$$$/key=default" into the text for the user's language; see CStringTable.
    CStr& localize();
    CStr& unescape();
    // "^1" and so on. The text is localized first. Go from the highest index down: "^1" is also found in
    // "^10".
    bool hasArgument(uint32_t index) const;
    void replaceArgument(uint32_t index, const CStr& text);

    char32_t pathSeparator() const;
    bool isNotPathRoot() const;
    void stripTrailingSeparator();
    void ensureTrailingSeparator();
    void fileName(CStr& name) const;
    void extension(CStr& extension) const;
    void splitExtension(CStr& name, CStr& extension, ExtensionOf = ExtensionOf::FileName) const;
    void toParentFolder();
    void splitPath(CStr& server, CStr& share, CStr& drive, std::vector<CStr>& folders, CStr& fileName) const;
    void composePath(const CStr& server, const CStr& share, const CStr& drive,
        const std::vector<CStr>& folders, const CStr& fileName);

    static CStr fromInteger(int32_t value);
    static CStr fromInt64(int64_t value);
    static CStr fromUInt32(uint32_t value);
    static CStr fromUInt64(uint64_t value);
    static CStr fromDouble(double value);
    static CStr fromDoubleRounded(double value, uint32_t decimals, Digits);
    // With the user's decimal separator.
    static CStr fromDoubleLocalized(double value);
    static CStr fromDoubleLocalized(double value, uint32_t decimals, Digits);
    // A sign, then digits; any other character counts as the digit 0.
    int32_t toInt32() const;
    int64_t toInt64() const;
    uint32_t toUInt32() const;
    uint64_t toUInt64() const;
    double toDouble() const;
    double toDoubleLocalized() const;
    void localizeDecimalPoint();
    void normalizeDecimalPoint();

private:
    // The text that its bytes hold, which must be whole characters of another string.
    void setText(std::string_view text);
    void makeUnique();
    // Room for new text, or for the old one and more. The caller writes the bytes and then sets the character
    // count.
    char* prepareBytes(uint64_t byteLength);
    char* setByteLength(uint64_t byteLength);
    void trim(Ends, bool (*isUnwanted)(char));
    void replaceBytes(uint32_t offset, uint32_t removed, std::string_view inserted);
    // In bytes, always between two characters.
    uint32_t offsetOf(const CStrIterator& position) const;
    uint32_t offsetAfter(uint32_t offset, uint32_t characters) const;

    CStrData* m_data = nullptr;
};

}
