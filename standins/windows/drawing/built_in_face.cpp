/*
 * Draws letters from a table of rows of bits, each bit a square of whole pixels. `glyphOf` rounds
 * the scaled size and keeps one glyph for each size and letter, which `drawn` makes on first use.
 */
#include "standins/windows/drawing/built_in_face.h"

#include "standins/windows/drawing/built_in_letters.h"
#include <algorithm>
#include <cmath>
#include <iterator>

namespace {

constexpr INT kColumns = 5;
constexpr INT kRowsAboveLine = 7;

const auto& rowsOf(char32_t letter)
{
    // Whatever is not between '!' and '~' gets the table's last entry.
    return letter > ' ' && letter < 0x7F ? kBuiltInLetters[letter - '!'] : *std::rbegin(kBuiltInLetters);
}

}

BuiltInFace::BuiltInFace(INT size, bool isBold)
    : m_size(size)
    , m_isBold(isBold)
    , m_measures { 10 * size, 3 * size, 7 * size, 7 * size }
{
}

const Typeface::Glyph& BuiltInFace::glyphOf(char32_t letter, double scale)
{
    const INT size = std::max(static_cast<INT>(std::lround(m_size * scale)), 1);
    // The size is in the upper 32 bits of the key and the letter in the lower.
    const auto [found, isNew] = m_glyphs.try_emplace(static_cast<uint64_t>(size) << 32 | letter);
    // Spaces and control characters keep an empty glyph.
    if (isNew && letter > ' ')
        found->second = drawn(letter, size);
    return found->second;
}

Typeface::Glyph BuiltInFace::drawn(char32_t letter, INT size) const
{
    const auto& rows = rowsOf(letter);
    const INT columns = kColumns + m_isBold;
    Glyph glyph { { size, -kRowsAboveLine * size }, { columns * size, static_cast<INT>(rows.size()) * size },
        {} };
    for (INT y = 0; y < glyph.size.cy; ++y) {
        // The shift leaves bit 0 clear for the sixth column of a bold letter, which only the
        // second copy reaches, through bit 1.
        const INT row = rows[y / size] << 1;
        for (INT x = 0; x < glyph.size.cx; ++x) {
            const INT bit = kColumns - x / size;
            // A bold letter is there twice, one column apart.
            const bool isCovered = row >> bit & 1 || (m_isBold && row >> (bit + 1) & 1);
            glyph.coverage.push_back(isCovered ? 255 : 0);
        }
    }
    return glyph;
}
