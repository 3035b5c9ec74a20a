#pragma once

#include "standins/windows/types.h"
#include <memory>
#include <vector>

struct LOGFONTW;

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

    // How much of each pixel the letter covers, rows from the top. The corner is relative to the place of the
    // letter on the base line.
    struct Glyph
    {
        POINT corner = {};
        SIZE size = {};
        std::vector<uint8_t> coverage;
    };

    virtual ~Typeface() = default;

    virtual const Measures& measures() const = 0;
    virtual INT widthOf(char32_t letter) = 0;
    virtual const Glyph& glyphOf(char32_t letter, double scale) = 0;
};

// The one that is most like what is asked for. Until somebody wants real fonts, that is a face built in, of
// which every letter is 7 wide, 10 high above the base line and 3 below it; letters of twice the usual size
// are twice as large.
std::shared_ptr<Typeface> findTypeface(const LOGFONTW& description);

bool areFontsReal();
void setFontsReal(bool areReal);
