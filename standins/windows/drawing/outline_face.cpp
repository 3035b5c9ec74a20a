#include "standins/windows/drawing/outline_face.h"
#include <algorithm>
#include <cmath>
#include <ft2build.h>
#include <map>

#include FT_FREETYPE_H

namespace {

constexpr FT_Int32 kSmooth = FT_LOAD_TARGET_LIGHT;

INT rounded(FT_Pos length)
{
    return static_cast<INT>((length + 32) >> 6);
}

const std::string kWidestFont = "/usr/share/fonts/truetype/dejavu/DejaVuSansCondensed.ttf";

// One face serves every size. They last as long as the process.
FT_Face openFace(const std::string& file)
{
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    static auto& faces = *new std::map<std::string, FT_Face>;
    const auto [found, isNew] = faces.try_emplace(file);
    if (isNew && library && FT_New_Face(library, file.c_str(), 0, &found->second))
        found->second = nullptr;
    return found->second || file == kWidestFont ? found->second : openFace(kWidestFont);
}

void useSize(FT_Face face, INT size)
{
    if (face->size->metrics.y_ppem != size)
        FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(size));
}

}

std::shared_ptr<OutlineFace> OutlineFace::open(const std::string& file, INT size)
{
    const FT_Face face = openFace(file);
    return face ? std::shared_ptr<OutlineFace>(new OutlineFace(face, size)) : nullptr;
}

INT OutlineFace::sizeForLineHeight(const std::string& file, INT height)
{
    const FT_Face face = openFace(file);
    return face ? height * face->units_per_EM / (face->ascender - face->descender) : height;
}

OutlineFace::OutlineFace(FT_Face face, INT size)
    : m_face(face)
    , m_size(size)
{
    useSize(m_face, m_size);
    const FT_Size_Metrics& metrics = m_face->size->metrics;
    m_measures = { rounded(metrics.ascender), rounded(-metrics.descender), widthOf('x'),
        rounded(metrics.max_advance) };
}

FT_Face OutlineFace::faceWith(char32_t letter, INT size) const
{
    const FT_Face widest = FT_Get_Char_Index(m_face, letter) ? nullptr : openFace(kWidestFont);
    const FT_Face face = widest ? widest : m_face;
    useSize(face, size);
    return face;
}

INT OutlineFace::widthOf(char32_t letter)
{
    const auto [found, isNew] = m_widths.try_emplace(letter);
    if (isNew) {
        const FT_Face face = faceWith(letter, m_size);
        if (!FT_Load_Char(face, letter, kSmooth))
            found->second = rounded(face->glyph->advance.x);
    }
    return found->second;
}

const Typeface::Glyph& OutlineFace::glyphOf(char32_t letter, double scale)
{
    const INT size = std::max(static_cast<INT>(std::lround(m_size * scale)), 1);
    const auto [found, isNew] = m_glyphs.try_emplace(static_cast<uint64_t>(size) << 32 | letter);
    Glyph& glyph = found->second;
    if (!isNew)
        return glyph;
    const FT_Face face = faceWith(letter, size);
    if (FT_Load_Char(face, letter, FT_LOAD_RENDER | kSmooth))
        return glyph;
    const FT_GlyphSlot slot = face->glyph;
    glyph.corner = { slot->bitmap_left, -slot->bitmap_top };
    glyph.size = { static_cast<INT>(slot->bitmap.width), static_cast<INT>(slot->bitmap.rows) };
    for (INT y = 0; y < glyph.size.cy; ++y) {
        const uint8_t* row = slot->bitmap.buffer + y * slot->bitmap.pitch;
        glyph.coverage.insert(glyph.coverage.end(), row, row + glyph.size.cx);
    }
    return glyph;
}
