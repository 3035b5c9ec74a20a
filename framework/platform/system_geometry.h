/*
 * Copies points and rectangles field by field between the framework's types and the system's, in
 * whatever units they come; nothing here scales them for a display.
 */
#pragma once

#include "framework/core/values/point.h"
#include "framework/core/values/rect.h"
#include "standins/windows/types.h"

namespace Zalmo {

// The framework's places and the system's.
constexpr CRect fromSystem(const RECT& rect)
{
    return { rect.left, rect.top, rect.right, rect.bottom };
}
constexpr CPoint fromSystem(POINT point)
{
    return { point.x, point.y };
}
constexpr RECT toSystem(const CRect& rect)
{
    return { rect.left, rect.top, rect.right, rect.bottom };
}
constexpr POINT toSystem(CPoint point)
{
    return { point.x, point.y };
}

}
