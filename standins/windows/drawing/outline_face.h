#pragma once

#include "standins/windows/drawing/typeface.h"
#include <map>
#include <string>
#include <unordered_map>

// A face from a font file. Letters that it has not come from a font with all those of Europe, and so do all
// when there is no such file. Whatever else there is to write is left to the shaper.
class OutlineFace : public Typeface
{
public:
    // Null when there is no font at all.
    static std::shared_ptr<OutlineFace> open(const std::string& file, INT size);
    // The size of the letters of which a line is so high.
    static INT sizeForLineHeight(const std::string& file, INT height);

    const Measures& measures() const override { return m_measures; }
    INT widthOf(char32_t letter) override;
    const Glyph& glyphOf(char32_t letter, double scale) override;
    std::shared_ptr<const ShapedLine> shape(std::u16string_view text, TextDirection direction) override;

private:
    OutlineFace(FontFile& font, INT size);

    // Null when neither has the letter.
    FontFile* fontWith(char32_t letter) const;
    bool canWrite(std::u16string_view text) const;

    FontFile& m_font;
    INT m_size;
    Measures m_measures;
    std::unordered_map<char32_t, INT> m_widths;
    std::unordered_map<uint64_t, Glyph> m_glyphs;
    // By text direction.
    std::map<std::u16string, std::shared_ptr<const ShapedLine>, std::less<>> m_lines[3];
};
