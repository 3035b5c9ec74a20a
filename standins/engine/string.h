#pragma once

#include "standins/export.h"
#include <string>
#include <string_view>

namespace VxCore {

// The engine's text: UTF-16, always followed by a NUL. 8-bit text given to it or taken from it is UTF-8.
class STANDIN_API String
{
public:
    String() = default;
    String(const char* utf8);
    String(std::string_view utf8);
    String(const std::string& utf8)
        : String(std::string_view(utf8))
    {
    }
    String(const char16_t* text);
    String(std::u16string_view text)
        : m_text(text)
    {
    }
    String(std::u16string text)
        : m_text(std::move(text))
    {
    }

    bool isEmpty() const { return m_text.empty(); }
    std::size_t length() const { return m_text.size(); }
    char16_t operator[](std::size_t index) const { return m_text[index]; }
    const char16_t* data() const { return m_text.c_str(); }
    std::u16string_view view() const { return m_text; }
    operator std::u16string_view() const { return m_text; }
    std::string toUtf8() const;

    void clear() { m_text.clear(); }
    String& operator+=(std::u16string_view text);
    String& operator+=(const String& text) { return *this += text.view(); }
    String& operator+=(const char16_t* text) { return *this += std::u16string_view(text); }
    String& operator+=(const char* utf8) { return *this += String(utf8); }
    String& operator+=(char16_t unit);
    friend String operator+(String left, const String& right) { return std::move(left += right); }

    // Less than 0, 0 or more than 0; ucmp takes letters that differ in case as equal.
    int cmp(const String& other) const { return m_text.compare(other.m_text); }
    int ucmp(const String& other) const;
    String toLower() const;
    String toUpper() const;
    // Each word with a capital first letter and small ones after it.
    String toMixed() const;
    // Without the blanks and line ends around it.
    String trimmed() const;
    static bool isBlank(char16_t unit);

    // Turns every line end into CR (1), CR LF (2), LF (3), which is what scripts see, or what the system's
    // own texts have (0).
    String& convertLF(int mode);

    // Resolves a "$$$/" text through the localizers, in place; other texts stay.
    String& localize();

    // Numbers as scripts write them.
    static String fromNumber(double number, int radix = 10);

    friend bool operator==(const String& left, const String& right) { return left.m_text == right.m_text; }
    friend bool operator==(const String& left, std::u16string_view right) { return left.m_text == right; }
    friend bool operator==(const String& left, const char16_t* right) { return left.m_text == right; }
    friend bool operator==(const String& left, const char* right) { return left == String(right); }
    friend bool operator<(const String& left, const String& right) { return left.m_text < right.m_text; }

private:
    std::u16string m_text;
};

// One unit per byte, 0 to 255: how scripts see binary data.
class STANDIN_API Encoder
{
public:
    static String fromBinary(std::string_view bytes);
    static std::string toBinary(const String& text);
};

}

template <> struct std::hash<VxCore::String>
{
    std::size_t operator()(const VxCore::String& text) const
    {
        return std::hash<std::u16string_view>()(text.view());
    }
};
