#pragma once

#include <cstdint>

// The system's milliseconds without the overflow of GetTickCount. They never go back.
uint64_t clockNow();
bool isClockFrozen();

// Moves a frozen clock; a running one stays as it is.
void moveClockTo(uint64_t moment);

// Lets time pass, frozen or not, without waiting for it.
void passTime(uint64_t milliseconds);
