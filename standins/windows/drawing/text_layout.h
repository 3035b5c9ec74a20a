#pragma once

#include "standins/windows/drawing/typeface.h"
#include <optional>
#include <string>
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
    char32_t next();
    // How many units are still to come.
    std::size_t left() const { return m_rest.size(); }

private:
    std::u16string_view m_rest;
};

INT widthOf(std::u16string_view text, Typeface& typeface);

// A text as DrawTextW shows it: without its "&", in lines.
class TextLayout
{
public:
    struct Line
    {
        std::u16string_view text;
        INT width;
        // Which unit of the line is underlined.
        std::optional<std::size_t> mnemonic;
    };

    TextLayout(std::u16string_view text, UINT format, INT width, Typeface& typeface);
    TextLayout(const TextLayout&) = delete;
    TextLayout& operator=(const TextLayout&) = delete;

    const std::vector<Line>& lines() const { return m_lines; }
    INT width() const;

private:
    void takeMnemonics(std::u16string_view text);
    void addLine(std::size_t start, std::size_t end);
    void addWrapped(std::size_t start, std::size_t end, INT width);

    Typeface& m_typeface;
    std::u16string m_text;
    std::optional<std::size_t> m_mnemonic;
    std::vector<Line> m_lines;
};
