#pragma once

#include "standins/engine/live_component.h"

namespace VxScript {

// The global functions alert, confirm and prompt.
class STANDIN_API GlobalDialogs : public VxCore::LiveComponent
{
public:
    static constexpr const char* kHelpText =
        "What scripts call without an object. `print(text)` writes a line to standard error. The members of "
        "Application can be used in this way, too: `documents` is `app.documents`.";

    GlobalDialogs();
    int call(VxCore::LiveObject& object, uint32_t id, const VxCore::BasicArray& arguments,
        VxCore::Variant& result, VxCore::Error* error) override;
};

}
