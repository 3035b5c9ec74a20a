/*
 * Reads letters and their measures from a font file with FreeType. A face has one current size and
 * one slot for the letter loaded last, so the methods that take a size set it first, and take what
 * they need from the slot before anything else is loaded. Lengths come in 64ths of a pixel and
 * leave as whole pixels, except in extentOf(), which gives shares of the em.
 */
#include "standins/rendering/free_type_file.h"
#include <ft2build.h>

#include FT_FREETYPE_H

namespace {

constexpr FT_Int32 kSmooth = FT_LOAD_TARGET_LIGHT;

// To the nearest pixel: 95 is (95 + 32) >> 6 = 1, and 96 is 2.
INT rounded(FT_Pos length)
{
    return static_cast<INT>((length + 32) >> 6);
}

std::string textOrNone(const char* text)
{
    return text ? text : std::string();
}

}

std::shared_ptr<FontFile> FreeTypeFile::open(const std::string& file)
{
    // Made once, at the first call, and shared by all faces. If that fails it stays null, and each
    // later call returns null too.
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    FT_Face face = nullptr;
    if (!library || FT_New_Face(library, file.c_str(), 0, &face))
        return nullptr;
    return std::shared_ptr<FontFile>(new FreeTypeFile(face));
}

FreeTypeFile::~FreeTypeFile()
{
    FT_Done_Face(m_face);
}

FontFile::Names FreeTypeFile::names() const
{
    return { textOrNone(FT_Get_Postscript_Name(m_face)), textOrNone(m_face->family_name),
        textOrNone(m_face->style_name) };
}

bool FreeTypeFile::has(char32_t letter) const
{
    // Index 0 is the glyph for missing letters.
    return FT_Get_Char_Index(m_face, letter);
}

INT FreeTypeFile::sizeForLineHeight(INT height) const
{
    // The descender is below 0, so subtracting it adds. With 2048 units per em, 1900 up and -500
    // down, a height of 24 gives 24 * 2048 / 2400 = 20, rounded down.
    return height * m_face->units_per_EM / (m_face->ascender - m_face->descender);
}

void FreeTypeFile::useSize(INT size)
{
    // Setting a size scales all measures of the face anew, so it is skipped when nothing changes.
    // A width of 0 means the same as the height.
    if (m_face->size->metrics.y_ppem != size)
        FT_Set_Pixel_Sizes(m_face, 0, static_cast<FT_UInt>(size));
}

FontFile::Measures FreeTypeFile::measures(INT size)
{
    useSize(size);
    const FT_Size_Metrics& metrics = m_face->size->metrics;
    return { rounded(metrics.ascender), rounded(-metrics.descender), rounded(metrics.max_advance) };
}

INT FreeTypeFile::widthOf(char32_t letter, INT size)
{
    useSize(size);
    return FT_Load_Char(m_face, letter, kSmooth) ? 0 : rounded(m_face->glyph->advance.x);
}

FontFile::Glyph FreeTypeFile::glyphOf(char32_t letter, INT size)
{
    useSize(size);
    if (FT_Load_Char(m_face, letter, FT_LOAD_RENDER | kSmooth))
        return {};
    const FT_GlyphSlot slot = m_face->glyph;
    const FT_Bitmap& picture = slot->bitmap;
    // FreeType counts upwards from the baseline, while y grows downwards here, hence the minus.
    Glyph glyph { { slot->bitmap_left, -slot->bitmap_top },
        { static_cast<INT>(picture.width), static_cast<INT>(picture.rows) }, {} };
    for (INT y = 0; y < glyph.size.cy; ++y) {
        // A row in memory may be longer than the picture is wide. Only the visible part is copied,
        // so coverage has exactly size.cx bytes a row.
        const uint8_t* row = picture.buffer + y * picture.pitch;
        glyph.coverage.insert(glyph.coverage.end(), row, row + glyph.size.cx);
    }
    return glyph;
}

FontFile::Extent FreeTypeFile::extentOf(char32_t letter)
{
    // Without scaling the metrics are in units of the font, so the current size does not matter:
    // 1024 of 2048 units are 0.5.
    if (FT_Load_Char(m_face, letter, FT_LOAD_NO_SCALE))
        return {};
    const FT_Glyph_Metrics& metrics = m_face->glyph->metrics;
    const auto share = [&](FT_Pos length) { return static_cast<double>(length) / m_face->units_per_EM; };
    const double left = share(metrics.horiBearingX);
    const double top = -share(metrics.horiBearingY);
    return { left, top, left + share(metrics.width), top + share(metrics.height),
        share(metrics.horiAdvance) };
}
