#pragma once

#include "standins/host/model/value.h"

namespace host {

enum class DialogMode : uint32_t { ErrorsOnly, All, None };

// An event that is being played.
struct Event
{
    HostID id;
    Descriptor arguments;
    DialogMode dialogMode = DialogMode::None;
    // What the one who plays it gets back.
    Descriptor answer = {};

    // What the event is aimed at.
    const Reference& target() const { return arguments.get<Reference>('null'); }
    // The same where it may be one thing or a list of them.
    std::vector<Reference> targets() const;
};

}
