#pragma once

#include "exposure/error_localizer.h"

// The plug-in's own localizer: knows the exposure layer's error texts and has the editor translate every
// "$$$/" text.
class LumivorexLocalizer : public Plexa::ErrorLocalizer
{
public:
    using Plexa::ErrorLocalizer::ErrorLocalizer;
    bool getGlossa(
        VxCore::String& text, const VxCore::String& first = {}, const VxCore::String& second = {}) override;
    bool getLocale(VxCore::String& locale) override;
    bool getErrorMsg(int code, VxCore::String& message) override;
};
