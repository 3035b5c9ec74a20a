#pragma once

#include "standins/export.h"
#include "standins/windows/types.h"
#include <memory>
#include <string>
#include <vector>

// A font of this computer, opened. Its letters are asked for in whole pixels for a size, or as they are
// drawn, in shares of the size.
class FontFile
{
public:
    struct Names
    {
        std::string postScript;
        std::string family;
        std::string style;
    };

    struct Measures
    {
        INT ascent;
        INT descent;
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

    // From the place of the letter; down counts as positive. A blank has no sides.
    struct Extent
    {
        double left;
        double top;
        double right;
        double bottom;
        double advance;

        bool isBlank() const { return left == right || top == bottom; }
    };

    virtual ~FontFile() = default;

    virtual Names names() const = 0;
    virtual bool has(char32_t letter) const = 0;
    // The size of the letters of which a line is so high.
    virtual INT sizeForLineHeight(INT height) const = 0;
    virtual Measures measures(INT size) = 0;
    virtual INT widthOf(char32_t letter, INT size) = 0;
    virtual Glyph glyphOf(char32_t letter, INT size) = 0;
    virtual Extent extentOf(char32_t letter) = 0;
};

// Null when the file is no font.
STANDIN_API std::shared_ptr<FontFile> openFontFile(const std::string& file);
