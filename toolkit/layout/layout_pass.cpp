/*
 * Answers, for one container, what its settings hold, how its orientation treats each axis, and
 * how large its frame gets.
 */
#include "toolkit/layout/layout_pass.h"

#include "toolkit/runtime_error.h"

namespace Vantix {

Variant LayoutPass::readSetting(PropertyID id) const
{
    Variant value;
    const int code = container.get(id, value, nullptr);
    // A defined value is taken whatever the code was; an undefined one throws, with kUnknownMember
    // when the code is 0.
    if (value.isUndefined())
        throw RuntimeError(code ? code : VxCore::kUnknownMember, id);
    return value;
}

bool LayoutPass::isAlong(Axis axis) const
{
    return orientation == (axis == kHorizontal ? Orientation::Row : Orientation::Column);
}

bool LayoutPass::isAddedUp(Axis axis) const
{
    return isAlong(axis) || (axis == kVertical && orientation == Orientation::Other);
}

Lengths LayoutPass::getFrameSize(Lengths content) const
{
    const Size frame = container.getFrameSize({ clamped(content[0]), clamped(content[1]) });
    return { frame.width, frame.height };
}

}
