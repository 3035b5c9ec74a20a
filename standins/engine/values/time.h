#pragma once

#include "standins/export.h"
#include <cstdint>

namespace VxCore {

struct STANDIN_API Time
{
    // Microseconds, for measuring.
    static uint64_t getHiResTimer();
    // Milliseconds since 1970, as a script's Date takes them.
    static double getUTCTime();
};

}
