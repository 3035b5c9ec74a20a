#pragma once

#include "standins/windows/typeface.h"

#include <unordered_map>

// The face that needs no font and never changes, so that a test can count on every width.
class BuiltInFace : public Typeface
{
public:
    // So many times the usual size.
    BuiltInFace(INT size, bool isBold);

    const Measures& measures() const override { return measures_; }
    INT widthOf(char32_t) override { return measures_.greatestWidth; }
    const Glyph& glyphOf(char32_t letter, double scale) override;

private:
    Glyph drawn(char32_t letter, INT size) const;

    INT size_;
    bool isBold_;
    Measures measures_;
    std::unordered_map<uint64_t, Glyph> glyphs_;
};
