/*
 * Hands out one shared Playback, built at the first call.
 */
#include "objectmodel/application/playback.h"

Playback& Playback::current()
{
    static Playback playback;
    return playback;
}
