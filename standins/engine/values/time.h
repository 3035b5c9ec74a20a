#pragma once

#include "standins/export.h"
#include <cstdint>

namespace VxCore {

struct STANDIN_API Time
{
    // 60 a second.
    static uint32_t getTicks();
    // Microseconds, for measuring.
    static uint64_t getHiResTimer();
    // Milliseconds since 1970, as a script's Date takes them.
    static double getUTCTime();
};

}
