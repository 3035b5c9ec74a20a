#pragma once

#include "standins/windows/drawing/renderer.h"
#include "standins/windows/drawing/typeface.h"
#include <string_view>

// A line of text whose letters cannot be written one after the other.
class ShapedLine
{
public:
    // Where the caret stands before a letter, and where it stands after it: further left in a text that runs
    // from right to left.
    struct Letter
    {
        INT start;
        INT end;
        // Whether the next line may begin with it.
        bool canBegin = false;

        INT left() const { return start < end ? start : end; }
        INT width() const { return start < end ? end - start : start - end; }
    };

    virtual ~ShapedLine() = default;

    virtual INT width() const = 0;
    virtual bool beginsAtRight() const = 0;
    // For its parts.
    TextDirection direction() const
    {
        return beginsAtRight() ? TextDirection::RightToLeft : TextDirection::LeftToRight;
    }
    // One for each unit of the text. What belongs to the letter before it, such as an accent, has no width.
    virtual const std::vector<Letter>& letters() const = 0;
    // From 0, 0 on, which lies on the base line.
    virtual void draw(const Canvas& canvas, uint32_t color) const = 0;
};

// Who puts letters in order, joins them, and finds a font for each.
class Shaper
{
public:
    struct Font
    {
        std::string family;
        std::string style;
        INT size;
        INT ascent;
        INT tabWidth;
    };

    virtual ~Shaper() = default;

    virtual std::unique_ptr<ShapedLine> shape(
        std::u16string_view text, const Font& font, TextDirection direction) = 0;
};

// Loaded at the first call, as the renderer is: most texts do without it.
Shaper& shaper();
