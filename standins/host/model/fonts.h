#pragma once

#include "standins/host/model/value.h"
#include "standins/windows/font_file.h"
#include <unordered_map>

namespace host {

// A font of this computer.
struct Font
{
    std::string file;
    std::u16string postScriptName;
    std::u16string family;
    std::u16string style;

    std::u16string name() const { return family + u' ' + style; }
};

// By name. Where there are none, the built-in face of the dialogs stands for them.
std::vector<Font> findFonts(const std::string& folder);
const std::vector<Font>& installedFonts();

// What a text gets that asks for no font.
const Font& defaultFont();
// Null when there is no such font.
const Font* findFont(std::u16string_view postScriptName);
const Font* findFont(std::u16string_view family, std::u16string_view style);

// Four lists of names side by side, as plug-ins read them. Fonts that have come or gone since are noticed
// here.
Value describeFonts();

// In shares of the font size: how far the letters of a line reach from where it begins on its base line. Down
// counts as positive.
struct LineExtent
{
    double left = 0;
    double top = 0;
    double right = 0;
    double bottom = 0;
    // Where the next letter would begin.
    double advance = 0;
};

// Measures each letter once.
class LineMeter
{
public:
    explicit LineMeter(const Font& font)
        : m_font(openFontFile(font.file))
    {
    }

    LineExtent measure(std::u16string_view line);

private:
    FontFile::Extent extentOf(char16_t letter) const;

    std::shared_ptr<FontFile> m_font;
    std::unordered_map<char16_t, FontFile::Extent> m_letters;
};

// Kept for the next text with that font. The reference is valid until another font is asked for.
LineMeter& meterOf(const Font& font);

}
