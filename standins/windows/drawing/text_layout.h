#pragma once

#include "standins/windows/drawing/typeface.h"
#include <optional>
#include <string>
#include <string_view>

INT widthOf(std::u16string_view text, Typeface& typeface, TextDirection direction = TextDirection::Automatic);
// How much text there is before each unit, and in all.
void measureUnits(std::u16string_view text, Typeface& typeface, INT* places);
// From where to where a unit of the text reaches.
struct Reach
{
    INT left;
    INT width;
};
Reach reachOf(std::size_t unit, std::u16string_view text, Typeface& typeface,
    TextDirection direction = TextDirection::Automatic);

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
        TextDirection direction = TextDirection::Automatic;
    };

    TextLayout(std::u16string_view text, UINT format, INT width, Typeface& typeface);
    TextLayout(const TextLayout&) = delete;
    TextLayout& operator=(const TextLayout&) = delete;

    const std::vector<Line>& lines() const { return m_lines; }
    INT width() const;

private:
    void takeMnemonics(std::u16string_view text);
    void addLine(std::size_t start, std::size_t end, TextDirection direction = TextDirection::Automatic);
    void addWrapped(std::size_t start, std::size_t end, INT width, bool breaksWords);

    Typeface& m_typeface;
    std::u16string m_text;
    std::optional<std::size_t> m_mnemonic;
    std::vector<Line> m_lines;
};
