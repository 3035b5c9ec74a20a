#pragma once

#include "standins/windows/drawing/typeface.h"
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class ShapedLine;

// A text set in lines: where they break, and which place of the text lies where. Points are relative to the
// text's top left corner, however far it is scrolled.
class EditLines
{
public:
    enum class Alignment { Left, Centre, Right };

    // A width of 0 breaks lines only where the text does.
    EditLines(std::u16string text, HFONT font, INT wrapWidth);
    void align(Alignment alignment, INT width);

    std::size_t count() const { return m_lines.size(); }
    // The widest one.
    INT width() const { return m_width; }
    std::u16string_view line(std::size_t index) const;
    std::size_t startOf(std::size_t index) const { return m_lines[index].start; }
    std::size_t endOf(std::size_t index) const { return m_lines[index].end; }
    INT indentOf(std::size_t index) const { return m_lines[index].indent; }
    // The last place where the caret stands in this line: where it is only full, its end is the start of the
    // next one.
    std::size_t lastPlaceOf(std::size_t index) const;
    std::size_t lineAt(std::size_t place) const;
    POINT pointOf(std::size_t place) const;
    std::size_t placeAt(POINT point) const;
    // How far a place is from the left, if it belongs to the line.
    INT columnOf(std::size_t index, std::size_t place) const;
    // From where to where the text between two places of a line is seen: in several parts where directions
    // mix.
    std::vector<std::pair<INT, INT>> columnsOf(std::size_t index, std::size_t start, std::size_t end) const;
    bool beginsAtRight(std::size_t index) const;
    TextDirection directionOf(std::size_t index) const { return m_lines[index].direction; }
    // Between the units of one letter, where no caret stands.
    bool isInLetter(std::size_t place) const;

private:
    struct Line
    {
        std::size_t start;
        // Without what ends the line.
        std::size_t end;
        INT indent;
        bool isWrapped;
        // That of its paragraph.
        TextDirection direction;
    };

    void addParagraph(std::size_t start, std::size_t end, INT wrapWidth);
    std::size_t wholeLetter(std::size_t place) const;
    // Null where `m_places` tells how the line is drawn.
    std::shared_ptr<const ShapedLine> shaped(std::size_t index) const;

    std::u16string m_text;
    Typeface& m_typeface;
    // How much of its paragraph there is before each unit.
    std::vector<INT> m_places;
    INT m_lineHeight;
    INT m_width = 0;
    std::vector<Line> m_lines;
};
