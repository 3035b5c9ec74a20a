/*
 * Reads two clocks: a steady one for measuring spans, which never steps back, and the system
 * clock, which can be set, for dates.
 */
#include "standins/engine/values/time.h"

#include <chrono>

namespace VxCore {

uint64_t Time::getHiResTimer()
{
    auto now = std::chrono::steady_clock::now().time_since_epoch();
    return static_cast<uint64_t>(std::chrono::duration_cast<std::chrono::microseconds>(now).count());
}

double Time::getUTCTime()
{
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return static_cast<double>(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

}
