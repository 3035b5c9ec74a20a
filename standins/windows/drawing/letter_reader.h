#pragma once

#include <string_view>

// A UTF-16 text letter by letter; a half without its other half counts as one.
class LetterReader
{
public:
    explicit LetterReader(std::u16string_view text)
        : m_rest(text)
    {
    }

    bool isAtEnd() const { return m_rest.empty(); }
    // How many units are still to come.
    std::size_t left() const { return m_rest.size(); }

    char32_t next()
    {
        const char16_t first = take();
        const bool isPair =
            (first & 0xFC00) == 0xD800 && !m_rest.empty() && (m_rest.front() & 0xFC00) == 0xDC00;
        return isPair ? 0x10000 + ((first & 0x3FF) << 10) + (take() & 0x3FF) : first;
    }

private:
    char16_t take()
    {
        const char16_t unit = m_rest.front();
        m_rest.remove_prefix(1);
        return unit;
    }

    std::u16string_view m_rest;
};
