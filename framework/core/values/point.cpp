/*
 * Holds the point conversions that can lose something. Fractions are cut by the saturating
 * functions of numbers.h, and the 16-bit forms go through CPoint first.
 */
#include "framework/core/values/point.h"
#include <cmath>

namespace Zalmo {

namespace {

int16_t low16(int32_t value)
{
    // 70000 becomes 4464, which is 70000 - 65536.
    return static_cast<int16_t>(value);
}

}

CShortPoint::CShortPoint(const CPoint& point)
    : CShortPoint(low16(point.x), low16(point.y))
{
}

// A coordinate of 1e10 first becomes the greatest int32_t, whose low 16 bits are -1.
CShortPoint::CShortPoint(const CFloatPoint& point)
    : CShortPoint(CPoint(point))
{
}

CShortPoint::CShortPoint(const CDoublePoint& point)
    : CShortPoint(CPoint(point))
{
}

CPoint::CPoint(const CFloatPoint& point)
    : CPoint(truncateToInt32(point.x), truncateToInt32(point.y))
{
}

CPoint::CPoint(const CDoublePoint& point)
    : CPoint(truncateToInt32(point.x), truncateToInt32(point.y))
{
}

CFloatPoint::CFloatPoint(const CDoublePoint& point)
    : CFloatPoint(static_cast<float>(point.x), static_cast<float>(point.y))
{
}

CPoint CDoublePoint::floorToPoint() const
{
    return CPoint(CDoublePoint(std::floor(x), std::floor(y)));
}

CPoint CDoublePoint::roundToPoint() const
{
    // -2.5 becomes -2, where roundToNearest gives -3.
    return CDoublePoint(x + 0.5, y + 0.5).floorToPoint();
}

}
