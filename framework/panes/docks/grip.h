#pragma once

#include "framework/controls/axis.h"

namespace Zalmo {

class CSystemPort;

// A bar that can be dragged along an axis: between two edges, with two short lines in its middle to take hold
// of while it can be moved. The rectangle is all of the bar.
constexpr int32_t kGripThickness = 7;
enum class Movable : bool { No, Yes };
void drawGrip(CSystemPort& port, const CRect& rect, Axis axis, Movable movable);

}
