#pragma once

#include "toolkit/engine_types.h"
#include <span>

namespace Vantix {

class VantixBase;

struct NamedNumber
{
    const char* name;
    int number;
};

enum Alignment { kTop = 1, kBottom, kLeft, kRight, kFill, kCenter, kBefore, kAfter };

// What scripts see as Alignment and WritingDirection.
constexpr NamedNumber kAlignments[] = { { "TOP", kTop }, { "BOTTOM", kBottom }, { "LEFT", kLeft },
    { "RIGHT", kRight }, { "FILL", kFill }, { "CENTER", kCenter }, { "BEFORE", kBefore },
    { "AFTER", kAfter } };
constexpr NamedNumber kWritingDirections[] = { { "LTR", 0 }, { "RTL", 1 } };

// The row for a number, or for a name in any case of letters. Null for anything else.
const NamedNumber* findNamed(std::span<const NamedNumber> names, const Variant& value);

// Gives the toolkit object both, as "Alignment" and "WritingDirection".
void registerLayoutProperties(VantixBase& toolkit);

}
