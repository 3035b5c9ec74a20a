#pragma once

#include "standins/windows/font_file.h"
#include <string_view>

class ShapedLine;
struct LOGFONTW;

// What a tab leaves free.
constexpr INT kTabSpaces = 4;

// Automatic takes it from the first letter that has one. The lines of a wrapped text have that of the whole
// text, whatever they begin with.
enum class TextDirection : uint8_t { Automatic, LeftToRight, RightToLeft };

// The letters of one face in one size. Measures are taken once for each letter and do not depend on the scale
// at which text is drawn.
class Typeface
{
public:
    struct Measures
    {
        INT ascent;
        INT descent;
        INT averageWidth;
        INT greatestWidth;
    };

    using Glyph = FontFile::Glyph;

    virtual ~Typeface() = default;

    virtual const Measures& measures() const = 0;
    virtual INT widthOf(char32_t letter) = 0;
    virtual const Glyph& glyphOf(char32_t letter, double scale) = 0;
    // Null for a text whose letters can be written one after the other.
    virtual std::shared_ptr<const ShapedLine> shape(
        std::u16string_view text, TextDirection direction = TextDirection::Automatic)
    {
        return nullptr;
    }
};

// The one that is most like what is asked for. Until real fonts are switched on, that is a face built in, of
// which every letter is 7 wide, 10 high above the base line and 3 below it; letters of twice the usual size
// are twice as large.
std::shared_ptr<Typeface> findTypeface(const LOGFONTW& description);

bool areFontsReal();
void setFontsReal(bool areReal);
