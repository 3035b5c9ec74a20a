#pragma once

#include <cstdint>

// 0 for an editor that is new enough, 'PiH0' for an older one, 'fbar' when it does not say.
int32_t checkHostVersion();
