/*
 * Provides the one Playback, built on the first call to current().
 */
#include "objectmodel/playback.h"

Playback& Playback::current()
{
    static Playback playback;
    return playback;
}
