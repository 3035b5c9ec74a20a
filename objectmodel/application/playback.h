#pragma once

#include "hostactions/host_descriptor.h"

// What the job that runs now was played with. Scripts see it as the Application's playbackDisplayDialogs and
// playbackParameters; what a script puts there goes into the job's result.
struct Playback
{
    uint32_t dialogMode = 0;
    CLxHostDescriptor parameters;

    static Playback& current();
};
