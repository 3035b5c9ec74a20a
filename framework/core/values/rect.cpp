/*
 * Holds the rectangle conversions that can lose something. They work edge by edge and do not put
 * the edges back in order.
 */
#include "framework/core/values/rect.h"

#include "framework/core/values/numbers.h"

namespace Zalmo {

// Keeps the low 16 bits of an edge: a right edge of 40000 becomes -25536 and may then lie before
// the left one.
CShortRect::CShortRect(const CRect& rect)
    : CShortRect(static_cast<int16_t>(rect.left), static_cast<int16_t>(rect.top),
        static_cast<int16_t>(rect.right), static_cast<int16_t>(rect.bottom))
{
}

CShortRect::CShortRect(const CFloatRect& rect)
    : CShortRect(CRect(rect))
{
}

CShortRect::CShortRect(const CDoubleRect& rect)
    : CShortRect(CRect(rect))
{
}

// The way through doubles is exact, so the only loss is the cut towards zero.
CRect::CRect(const CFloatRect& rect)
    : CRect(CDoubleRect(rect))
{
}

CRect::CRect(const CDoubleRect& rect)
    : CRect(truncateToInt32(rect.left), truncateToInt32(rect.top), truncateToInt32(rect.right),
        truncateToInt32(rect.bottom))
{
}

CFloatRect::CFloatRect(const CRect& rect)
    : CFloatRect(CDoubleRect(rect))
{
}

CFloatRect::CFloatRect(const CDoubleRect& rect)
    : CFloatRect(static_cast<float>(rect.left), static_cast<float>(rect.top), static_cast<float>(rect.right),
        static_cast<float>(rect.bottom))
{
}

}
