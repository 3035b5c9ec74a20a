/*
 * Makes the one shared counter on first use and never destroys it.
 */
#include "hostactions/event_count.h"

EventCount& EventCount::get()
{
    static auto& count = *new EventCount;
    return count;
}
