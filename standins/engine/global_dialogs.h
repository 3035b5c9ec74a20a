#pragma once

#include "standins/engine/live_component.h"

namespace VxScript {

// The global functions alert, confirm and prompt.
class STANDIN_API GlobalDialogs : public VxCore::LiveComponent
{
public:
    GlobalDialogs();
    int call(VxCore::LiveObject& object, uint32_t id, const VxCore::BasicArray& arguments,
        VxCore::Variant& result, VxCore::Error* error) override;
};

}
