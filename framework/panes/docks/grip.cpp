/*
 * Paints a drag bar from one edge to the other and then, if it can be moved, its two marks. All
 * places are taken along the axis, so the same steps serve bars that move sideways and bars that
 * move up and down.
 */
#include "framework/panes/docks/grip.h"

#include "framework/drawing/interface_brightness.h"
#include "framework/drawing/system_port.h"

namespace Zalmo {

void drawGrip(CSystemPort& port, const CRect& rect, Axis axis, Movable movable)
{
    constexpr int32_t kHalfLength = 5;
    const int32_t start = axis.start(rect);
    const int32_t end = axis.end(rect);
    const CBrush edge = dimmedBrush(kColor_Divider);
    port.fillRect(axis.cut(rect, start, start + 1), edge);
    port.fillRect(axis.cut(rect, start + 1, end - 1), dimmedBrush(kColor_Field));
    port.fillRect(axis.cut(rect, end - 1, end), edge);
    if (movable == Movable::No)
        return;

    const CBrush mark = dimmedMarkBrush(kColor_StrongDivider);
    const Axis along { !axis.isVertical };
    const int32_t middle = start + (end - start) / 2;
    const int32_t center = along.start(rect) + along.length(rect) / 2;
    const CRect marks = along.cut(rect, center - kHalfLength, center + kHalfLength + 1);
    // For a bar from 0 to 7 the middle is 3, so the marks lie at 2 and 4, each 1 thick and 11
    // long.
    for (const int32_t line : { middle - 1, middle + 1 })
        port.fillRect(axis.cut(marks, line, line + 1), mark);
}

}
