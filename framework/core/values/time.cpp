/*
 * Turns the system's millisecond counts into seconds and seconds back into whole units, rounded to
 * the nearest and saturated.
 */
#include "framework/core/values/time.h"

#include "framework/core/values/numbers.h"
#include "standins/windows/messages.h"
#include "standins/windows/threads.h"
#include <algorithm>
#include <cmath>

namespace Zalmo {

namespace {

// 2^32 milliseconds, in seconds.
constexpr double kClockPeriod = 4294967.296;

int32_t rounded(double value)
{
    return truncateToInt32(roundToNearest(value));
}

}

CTime CTime::now()
{
    return { GetTickCount() / 1000.0 };
}

CTime CTime::doubleClickTime()
{
    return { GetDoubleClickTime() / 1000.0 };
}

CTime CTime::caretBlinkTime()
{
    return { GetCaretBlinkTime() / 1000.0 };
}

CTime CTime::fromMessage(const MSG& message)
{
    return { message.time / 1000.0 };
}

int32_t CTime::toMilliseconds() const
{
    // Stops at the greatest int32_t after almost 25 days, half of the clock's range;
    // toMilliseconds64 goes further.
    return rounded(seconds * 1000);
}

int64_t CTime::toMilliseconds64() const
{
    return truncateToInt64(roundToNearest(seconds * 1000));
}

int32_t CTime::toHundredths() const
{
    return rounded(seconds * 100);
}

int32_t CTime::toTenths() const
{
    return rounded(seconds * 10);
}

int32_t CTime::toTicks() const
{
    return rounded(seconds * 60);
}

double CTime::since(CTime other) const
{
    // The remainder lies within half a period of 0. From 4294966.296 to 1 the plain difference is
    // -4294965.296, and this gives 2.
    return std::remainder(seconds - other.seconds, kClockPeriod);
}

void sleepFor(CTime time)
{
    // A negative count would become a huge one in the unsigned DWORD.
    Sleep(static_cast<DWORD>(std::max(time.toMilliseconds(), 0)));
}

}
