/*
 * Holds the words, attributes and functions of the layout language in constant tables and hands
 * them out as spans. Attributes refer to their enumeration by name, and kelEnumeration turns that
 * name into the list of words. The spans point to static data, so callers may keep them.
 */
#include "framework/layout/catalogue.h"

#include <algorithm>
#include <stdexcept>
#include <string_view>

namespace Zalmo {

namespace {

constexpr KelWord kBool[] = { { "true", 1 }, { "false", 0 } };
constexpr KelWord kFrame[] = { { "frame_none", 0 }, { "frame_bevel", 1 }, { "frame_rectangle", 2 } };
// The first three words have the same numbers as in kVertical, while 4 and 5 mean other sides
// there. A number can therefore be read back just with its own enumeration.
constexpr KelWord kHorizontal[] = { { "align_fill", 1 }, { "align_center", 2 }, { "align_proportional", 3 },
    { "align_left", 4 }, { "align_right", 5 } };
constexpr KelWord kPlacement[] = { { "place_column", 0 }, { "place_row", 1 }, { "place_offscreen", 2 } };
constexpr KelWord kVertical[] = { { "align_fill", 1 }, { "align_center", 2 }, { "align_proportional", 3 },
    { "align_top", 4 }, { "align_bottom", 5 } };

constexpr struct
{
    const char* name;
    std::span<const KelWord> words;
} kEnumerations[] = {
    { "bool", kBool },
    { "frame", kFrame },
    { "horizontal", kHorizontal },
    { "placement", kPlacement },
    { "vertical", kVertical },
};

constexpr KelAttribute kAttributesOfViews[] = {
    { "horizontal", "horizontal" },
    { "vertical", "vertical" },
    { "outset" },
    { "top_outset" },
    { "left_outset" },
    { "bottom_outset" },
    { "right_outset" },
    { "height" },
    { "width" },
    { "inset" },
    { "top_inset" },
};
// Attributes for the view itself and for its children share an enumeration: horizontal and
// child_horizontal both refer to "horizontal".
constexpr KelAttribute kAttributesOfContainers[] = {
    { "placement", "placement" },
    { "horizontal", "horizontal" },
    { "vertical", "vertical" },
    { "child_horizontal", "horizontal" },
    { "child_vertical", "vertical" },
    { "margin" },
    { "margin_height" },
    { "margin_width" },
    { "margin_top" },
    { "margin_left" },
    { "margin_bottom" },
    { "margin_right" },
    { "outset" },
    { "top_outset" },
    { "left_outset" },
    { "bottom_outset" },
    { "right_outset" },
    { "height" },
    { "width" },
    { "spacing" },
    { "inset" },
    { "top_inset" },
};

using enum KelParameter::Direction;
using enum KelParameter::Count;
constexpr KelParameter kAlignCenters[] = { { In, One }, { In, One }, { In, AnyNumber }, { Out, One },
    { Out, AnyNumber } };
// Two single parameters and an open one make at least two. The first two alone serve dim, which
// takes exactly two.
constexpr KelParameter kTwoOrMore[] = { { In, One }, { In, One }, { In, AnyNumber } };
constexpr KelParameter kStep[] = { { In, One }, { In, One }, { Out, One }, { Out, AnyNumber } };

using enum KelFunction::Use;
constexpr KelFunction kFunctions[] = {
    { "align_centers", Statement, kAlignCenters },
    { "dim", Value, std::span(kTwoOrMore).first(2) },
    { "in", Value, kTwoOrMore },
    { "max", Value, kTwoOrMore },
    { "min", Value, kTwoOrMore },
    { "step", Statement, kStep },
};

}

std::span<const KelWord> kelEnumeration(const char* name)
{
    // The comparison through string_view is one of contents, not of pointers. The name must not be
    // null.
    const auto found = std::ranges::find_if(
        kEnumerations, [&](const auto& row) { return std::string_view(row.name) == name; });
    if (found == std::end(kEnumerations))
        throw std::invalid_argument("Enum name not found.");
    return found->words;
}

std::span<const KelAttribute> kelAttributes(ViewChildren children)
{
    if (children == ViewChildren::Some)
        return kAttributesOfContainers;
    return kAttributesOfViews;
}

std::span<const KelFunction> kelFunctions()
{
    return kFunctions;
}

}
