#pragma once

#include "toolkit/engine_types.h"
#include <span>

namespace Vantix {

struct NamedNumber
{
    const char* name;
    int number;
};

// What scripts see as Alignment and WritingDirection.
constexpr NamedNumber kAlignments[] = { { "TOP", 1 }, { "BOTTOM", 2 }, { "LEFT", 3 }, { "RIGHT", 4 },
    { "FILL", 5 }, { "CENTER", 6 }, { "BEFORE", 7 }, { "AFTER", 8 } };
constexpr NamedNumber kWritingDirections[] = { { "LTR", 0 }, { "RTL", 1 } };

// The row for a number, or for a name in any case of letters. Null for anything else.
const NamedNumber* findNamed(std::span<const NamedNumber> names, const Variant& value);

}
