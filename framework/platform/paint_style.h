#pragma once

#include "framework/platform/color.h"
#include "framework/platform/system_bitmap.h"
#include <array>

namespace Zalmo {

// 8 x 8 pixels in two colours, a row a byte, from the highest byte of the first word down; the highest bit is
// the leftmost pixel. Set bits have the foreground colour: all of them set is no pattern but plain colour.
struct Pattern
{
    uint32_t top = 0xFFFFFFFF;
    uint32_t bottom = 0xFFFFFFFF;

    constexpr bool isSolid() const { return (top & bottom) == 0xFFFFFFFF; }
    friend constexpr bool operator==(Pattern, Pattern) = default;
};

constexpr Pattern kCheckerboard { 0xAA55AA55, 0xAA55AA55 };

// The same as the rows of a bitmap of the system, where a clear bit has the foreground colour.
using PatternRows = std::array<uint16_t, 8>;
PatternRows patternToBitmapRows(Pattern pattern);
Pattern bitmapRowsToPattern(const PatternRows& rows);

// How new pixels go together with those that are there. Any other number counts as Copy.
enum class TransferMode : int32_t { Copy, Or, Xor, BitClear, NotCopy, NotOr, NotXor, NotBitClear };

// Whether what lies behind a text or a pattern is painted over.
enum class BackMode : int32_t { Transparent, Opaque };

INT transferModeToGdi(TransferMode mode);
INT backModeToGdi(BackMode mode);

// What brushes and pens paint with: a bitmap, else a pattern, else the colour.
struct PaintStyle
{
    CColor color = kBlack;
    CColor backColor = kWhite;
    Pattern pattern;
    CSystemBitmap bitmap;
    TransferMode mode = TransferMode::Copy;

    // A bitmap equals only itself, not its copies.
    friend bool operator==(const PaintStyle&, const PaintStyle&) = default;
};

}
