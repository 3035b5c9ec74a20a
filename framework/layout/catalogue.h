#pragma once

#include <cstdint>
#include <span>

namespace Zalmo {

// The language of layouts as data: what an editor for descriptions can offer. The keywords are made from it.

struct KelWord
{
    const char* name;
    int32_t number;
};
// The words "bool", "frame", "horizontal", "placement" and "vertical" name a list each; for any other name
// std::invalid_argument is thrown.
std::span<const KelWord> kelEnumeration(const char* name);

struct KelAttribute
{
    const char* name;
    // The enumeration of its values, or an empty text.
    const char* type = "";
};
enum class ViewChildren : bool { None, Some };
std::span<const KelAttribute> kelAttributes(ViewChildren children);

struct KelParameter
{
    enum class Direction : uint8_t { In, Out };
    enum class Count : uint8_t { One, AnyNumber };

    Direction direction;
    Count count;
};
struct KelFunction
{
    enum class Use : uint8_t { Value, Statement };

    const char* name;
    Use use;
    std::span<const KelParameter> parameters;
};
std::span<const KelFunction> kelFunctions();

}
