#pragma once

#include "exposure/script_enums.h"
#include "hostactions/events.h"

// Scripts number the dialog modes in another way than the editor does.

constexpr HostDialogMode toHostDialogMode(DialogModes mode)
{
    if (mode == DialogModes::ALL)
        return kAllDialogs;
    return mode == DialogModes::ERROR ? kErrorDialogs : kNoDialogs;
}

constexpr DialogModes toScriptDialogMode(uint32_t mode)
{
    if (mode == kAllDialogs)
        return DialogModes::ALL;
    return mode == kErrorDialogs ? DialogModes::ERROR : DialogModes::NO;
}

// Events are played under another mode for the time being.
class DialogModeScope
{
public:
    explicit DialogModeScope(HostDialogMode mode)
        : m_former(applicationDialogMode)
    {
        applicationDialogMode = mode;
    }
    DialogModeScope(const DialogModeScope&) = delete;
    DialogModeScope& operator=(const DialogModeScope&) = delete;
    ~DialogModeScope() { applicationDialogMode = m_former; }

private:
    uint32_t m_former;
};
