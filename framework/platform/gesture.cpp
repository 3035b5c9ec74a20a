/*
 * Supplies the default pointer event of a gesture and sorts movements into eight directions.
 */
#include "framework/platform/gesture.h"

#include "framework/core/process/mouse.h"

namespace Zalmo {

CGesture::CGesture()
    : m_event(getCursorPosition(), CKeyModifiers(KeyState::Now), CTime::now())
{
}

CSwipeGesture::Direction CSwipeGesture::directionFor(float dx, float dy)
{
    using enum Direction;
    constexpr Direction kDirections[3][3] = {
        // Up, neither, down.
        { UpLeft, Left, DownLeft },
        { Up, Up, Down },
        { UpRight, Right, DownRight },
    };
    const auto signOf = [](float value) { return (value > 0) - (value < 0); };
    // Signs become indexes: dx -3 and dy 0 give [0][1], which is Left.
    return kDirections[signOf(dx) + 1][signOf(dy) + 1];
}

}
