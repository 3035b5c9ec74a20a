#pragma once

#include "standins/engine/localizer.h"

namespace Plexa {

// Knows the messages of the exposure layer's error codes, as "$$$/" texts.
class ErrorLocalizer : public VxCore::Localizer
{
public:
    bool getErrorMsg(int code, VxCore::String& message) override;
};

}
