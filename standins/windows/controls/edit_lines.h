#pragma once

#include "standins/windows/types.h"
#include <string_view>
#include <vector>

// A text set in lines: where they break, and which place of the text lies where. Points are relative to the
// text's top left corner, however far it is scrolled.
class EditLines
{
public:
    enum class Alignment { Left, Centre, Right };

    // A width of 0 breaks lines only where the text does.
    EditLines(std::u16string_view text, HFONT font, INT wrapWidth);
    void align(Alignment alignment, INT width);

    std::size_t count() const { return m_lines.size(); }
    std::u16string_view line(std::size_t index) const;
    std::size_t startOf(std::size_t index) const { return m_lines[index].start; }
    std::size_t endOf(std::size_t index) const { return m_lines[index].end; }
    std::size_t lineAt(std::size_t place) const;
    POINT pointOf(std::size_t place) const;
    std::size_t placeAt(POINT point) const;

private:
    struct Line
    {
        std::size_t start;
        // Without what ends the line.
        std::size_t end;
        INT indent;
    };

    void addParagraph(std::size_t start, std::size_t end, INT wrapWidth);

    std::u16string_view m_text;
    HFONT m_font;
    std::vector<Line> m_lines;
};
