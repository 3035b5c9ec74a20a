#pragma once

#include "toolkit/layout/layout_run.h"
#include <array>

namespace Vantix {

// The numbers are those that scripts pass.
enum class LayoutMode {
    // Nothing happens when the container has bounds already.
    Auto = 0,
    // As large as the children need, from the innermost container on.
    Recalculate = 1,
    // The container keeps its size, the children are measured anew.
    Refit = 2,
    // The children move to their places in the container's present size; those that fill it share the change.
    Resize = 3,
};

// What happens to an alignment that is unknown, or that does not fit to those before it.
enum class BadWords { Repair, Refuse };

enum class Orientation { Other, Row, Column, Stack };

// By axis.
using Lengths = std::array<Length, 2>;
using Alignments = std::array<int, 2>;

// A child of a container that was resized. The next resize begins with the original sizes again, so that all
// is back in its place when the container is, whatever could not follow it for a time.
struct ResizedChild
{
    Zalmo::AliveGuard<ElementBase> element;
    Size original;
    Size result;
};
using ResizedChildren = std::vector<ResizedChild>;

// A group's children may draw beyond it; its container finds by how much under this name.
constexpr const char* kMarginOverlap = ".marginOverlap";

// One layout of the children of one container: what the steps of a layout manager work on. A handler that one
// of them runs may begin another.
struct LayoutPass
{
    // Of the container. Throws when there is none.
    Variant readSetting(PropertyID id) const;
    bool isAlong(Axis axis) const;
    // An unknown orientation measures its children as a column does, and places them as a stack.
    bool isAddedUp(Axis axis) const;
    Length getMargins(Axis axis) const { return whole(margins[axis].lead + margins[axis].trail); }
    // Around a content of that size.
    Lengths getFrameSize(Lengths content) const;
    ResizedChildren getResizedChildren() const;

    ElementBase& container;
    const LayoutMode mode;
    const BadWords badWords;
    Orientation orientation = Orientation::Other;
    bool isRightToLeft = false;
    Length spacing = 0;
    Edges margins[2] = {};
    std::vector<LayoutChild> children = {};
    // By axis, in the order of their places.
    std::vector<LayoutRun> runs[2] = {};
    // What came of the children at the last resize.
    ResizedChildren earlier = {};
    // Whether all sizes were those that came out, so that the same pass would change nothing.
    bool isSettled = true;
};

}
