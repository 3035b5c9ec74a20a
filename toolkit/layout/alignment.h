#pragma once

#include "toolkit/named_numbers.h"

namespace Vantix {

class VantixBase;

enum Alignment { kTop = 1, kBottom, kLeft, kRight, kFill, kCenter, kBefore, kAfter };

// What scripts see as Alignment and WritingDirection.
constexpr NamedNumber kAlignments[] = { { "TOP", kTop }, { "BOTTOM", kBottom }, { "LEFT", kLeft },
    { "RIGHT", kRight }, { "FILL", kFill }, { "CENTER", kCenter }, { "BEFORE", kBefore },
    { "AFTER", kAfter } };
constexpr NamedNumber kWritingDirections[] = { { "LTR", 0 }, { "RTL", 1 } };

// Gives the toolkit object both, as "Alignment" and "WritingDirection".
void registerLayoutProperties(VantixBase& toolkit);

}
