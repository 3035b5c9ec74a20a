#pragma once

#include <cstdint>

struct MSG;

namespace Zalmo {

// Seconds: a moment on the system's clock, or a span. The clock counts 2^32 milliseconds, almost 50 days, and
// then starts again at 0, so moments are never compared or subtracted as numbers: ask isAfter and since.
struct CTime
{
    double seconds = 0;

    static CTime now();
    static CTime doubleClickTime();
    static CTime caretBlinkTime();
    // On the same clock as now().
    static CTime fromMessage(const MSG& message);

    static constexpr CTime fromMilliseconds(int32_t count) { return { count / 1000.0 }; }
    static constexpr CTime fromHundredths(int32_t count) { return { count / 100.0 }; }
    static constexpr CTime fromTenths(int32_t count) { return { count / 10.0 }; }
    static constexpr CTime fromTicks(int32_t count) { return { count / 60.0 }; }
    int32_t toMilliseconds() const;
    int64_t toMilliseconds64() const;
    int32_t toHundredths() const;
    int32_t toTenths() const;
    int32_t toTicks() const;

    // The seconds from another moment to this one, also across a restart of the clock; less than 0 when the
    // other one is later. Right for moments that lie less than 24 days apart.
    double since(CTime other) const;
    bool isAfter(CTime other) const { return since(other) > 0; }

    friend constexpr bool operator==(CTime, CTime) = default;
};

// Nothing happens on the thread meanwhile.
void sleepFor(CTime time);

}
