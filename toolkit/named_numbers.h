#pragma once

#include "toolkit/engine_types.h"
#include <span>

namespace Vantix {

struct NamedNumber
{
    const char* name;
    int number;
};

// The row for a number, or for a name in any case of letters. Null for anything else.
const NamedNumber* findNamed(std::span<const NamedNumber> names, const Variant& value);

// The numbers as constants of a script object, such as Alignment.TOP.
Ref<LiveObject> newConstants(std::span<const NamedNumber> names);

// For the row of a member that gives them.
template <const auto& names, class Object> void readConstants(Object&, Variant& value)
{
    value = newConstants(names);
}

}
