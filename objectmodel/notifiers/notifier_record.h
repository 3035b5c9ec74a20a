#pragma once

#include "standins/engine/file_spec.h"
#include "standins/host/types.h"

class CLxHostDescriptor;

// A script file and the events after which it runs.
struct NotifierRecord
{
    // Four characters are a code, such as "Opn ", and "All " is every event. Any other text is one whose id
    // the editor gives out.
    VxCore::String event;
    VxCore::FileSpec file;
    // What the event has to be about, in the same form; empty for anything.
    VxCore::String eventClass;
    uint32_t id = 0;

    bool isFor(HostID playedEvent, const CLxHostDescriptor& arguments) const;
};
