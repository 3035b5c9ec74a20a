#pragma once

#include "standins/windows/drawing/typeface.h"
#include <string>
#include <unordered_map>

using FT_Face = struct FT_FaceRec_*;

// A face from a font file. Letters that it has not come from a font with nearly all of them, and so do all
// when there is no such file.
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

private:
    OutlineFace(FT_Face face, INT size);

    // At the size.
    FT_Face faceWith(char32_t letter, INT size) const;

    FT_Face m_face;
    INT m_size;
    Measures m_measures;
    std::unordered_map<char32_t, INT> m_widths;
    std::unordered_map<uint64_t, Glyph> m_glyphs;
};
