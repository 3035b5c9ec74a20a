#pragma once

#include "standins/windows/drawing/typeface.h"
#include <unordered_map>

// The face that needs no font and never changes, so that a test can count on every width.
class BuiltInFace : public Typeface
{
public:
    // So many times the usual size.
    BuiltInFace(INT size, bool isBold);

    const Measures& measures() const override { return m_measures; }
    INT widthOf(char32_t letter) override
    {
        return m_measures.greatestWidth * (letter == U'\t' ? kTabSpaces : 1);
    }
    const Glyph& glyphOf(char32_t letter, double scale) override;

private:
    Glyph drawn(char32_t letter, INT size) const;

    INT m_size;
    bool m_isBold;
    Measures m_measures;
    std::unordered_map<uint64_t, Glyph> m_glyphs;
};
