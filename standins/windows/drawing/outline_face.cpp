/*
 * Supplies widths and glyphs for one font file at one size, and decides which texts need the
 * shaper. The font files are shared by all faces, while each face keeps its own widths, glyphs and
 * shaped lines once they have been asked for. A null from shape() means that the text can be
 * written letter by letter with widthOf and glyphOf; both turn to the widest font for letters that
 * the face's own font lacks.
 */
#include "standins/windows/drawing/outline_face.h"

#include "standins/windows/drawing/letter_reader.h"
#include "standins/windows/drawing/shaper.h"
#include <algorithm>
#include <cmath>

namespace {

const std::string kWidestFont = "/usr/share/fonts/truetype/dejavu/DejaVuSansCondensed.ttf";

// One file serves every size. They last as long as the process.
FontFile* openFont(const std::string& file)
{
    // The map is never destroyed, because faces hold plain references to its fonts. A file that
    // could not be opened stays in it as null and is not tried again.
    static auto& fonts = *new std::map<std::string, std::shared_ptr<FontFile>>;
    const auto [found, isNew] = fonts.try_emplace(file);
    if (isNew)
        found->second = openFontFile(file);
    // The comparison ends the recursion: when the widest font is missing too, the result is null.
    return found->second || file == kWidestFont ? found->second.get() : openFont(kWidestFont);
}

// From the first to the last of each range: letters that are joined, stacked or written from the right, marks
// on others, and signs that are not seen.
constexpr std::pair<char32_t, char32_t> kDependentLetters[] = { { 0x0300, 0x036F }, { 0x0483, 0x0489 },
    { 0x0590, 0x109F }, { 0x1AB0, 0x1AFF }, { 0x1DC0, 0x1DFF }, { 0x200B, 0x200F }, { 0x2028, 0x202E },
    { 0x2060, 0x206F }, { 0x20D0, 0x20FF }, { 0xFB1D, 0xFDFF }, { 0xFE00, 0xFE2F }, { 0xFE70, 0xFEFF },
    { 0x1F3FB, 0x1F3FF } };

bool isDependent(char32_t letter)
{
    return std::ranges::any_of(kDependentLetters,
        [letter](const auto& range) { return range.first <= letter && letter <= range.second; });
}

}

std::shared_ptr<OutlineFace> OutlineFace::open(const std::string& file, INT size)
{
    FontFile* font = openFont(file);
    return font ? std::shared_ptr<OutlineFace>(new OutlineFace(*font, size)) : nullptr;
}

INT OutlineFace::sizeForLineHeight(const std::string& file, INT height)
{
    const FontFile* font = openFont(file);
    return font ? font->sizeForLineHeight(height) : height;
}

OutlineFace::OutlineFace(FontFile& font, INT size)
    : m_font(font)
    , m_size(size)
{
    // The measures are set here and not in the initializer list because widthOf uses m_widths,
    // which is constructed after m_measures.
    const auto [ascent, descent, greatestWidth] = m_font.measures(size);
    m_measures = { ascent, descent, widthOf('x'), greatestWidth };
}

FontFile* OutlineFace::fontWith(char32_t letter) const
{
    if (m_font.has(letter))
        return &m_font;
    FontFile* widest = openFont(kWidestFont);
    return widest && widest->has(letter) ? widest : nullptr;
}

INT OutlineFace::widthOf(char32_t letter)
{
    if (letter == U'\t')
        return kTabSpaces * widthOf(U' ');
    const auto [found, isNew] = m_widths.try_emplace(letter);
    if (isNew) {
        FontFile* font = fontWith(letter);
        // A letter that neither font has is left to the face's own font.
        found->second = (font ? *font : m_font).widthOf(letter, m_size);
    }
    return found->second;
}

const Typeface::Glyph& OutlineFace::glyphOf(char32_t letter, double scale)
{
    const INT size = std::max(static_cast<INT>(std::lround(m_size * scale)), 1);
    // The size is in the upper half of the key and the letter in the lower. Scales that round to
    // the same size share a glyph: size 12 at 1.25 is 15. References into this map stay valid when
    // it grows.
    const auto [found, isNew] = m_glyphs.try_emplace(static_cast<uint64_t>(size) << 32 | letter);
    // Spaces and control characters keep the empty glyph.
    if (isNew && letter > U' ') {
        FontFile* font = fontWith(letter);
        found->second = (font ? *font : m_font).glyphOf(letter, size);
    }
    return found->second;
}

bool OutlineFace::canWrite(std::u16string_view text) const
{
    // The table has to begin with its lowest range, or this shortcut would let dependent letters
    // through. Halves of pairs lie above it and so reach the loop.
    constexpr char16_t kFirstDependent = kDependentLetters[0].first;
    if (std::ranges::all_of(text, [](char16_t unit) { return unit < kFirstDependent; }))
        return true;
    for (LetterReader letters(text); !letters.isAtEnd();)
        if (const char32_t letter = letters.next();
            letter >= kFirstDependent && (isDependent(letter) || !fontWith(letter)))
            return false;
    return true;
}

std::shared_ptr<const ShapedLine> OutlineFace::shape(std::u16string_view text, TextDirection direction)
{
    if (direction != TextDirection::RightToLeft && canWrite(text))
        return nullptr;
    // What is measured is drawn soon after, and again and again.
    constexpr std::size_t kMostLines = 5000;
    auto& lines = m_lines[static_cast<std::size_t>(direction)];
    const auto found = lines.find(text);
    if (found != lines.end())
        return found->second;
    // Lines handed out earlier survive this, as their holders share them.
    if (lines.size() >= kMostLines)
        lines.clear();
    const FontFile::Names names = m_font.names();
    const Shaper::Font font { names.family, names.style, m_size, m_measures.ascent, widthOf(U'\t') };
    return lines.emplace(text, shaper().shape(text, font, direction)).first->second;
}
