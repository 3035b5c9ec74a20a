#pragma once

#include "standins/windows/com.h"

namespace host {

// By this id other programs get the editor's own automation object, which shows and hides its window: the
// property "Visible".
inline constexpr GUID kAutomationClass { 0x4C784844, 0x4853, 0x11E6,
    { 0x9A, 0x2B, 0x4C, 0x58, 0x48, 0x53, 0x00, 0x01 } };

// Offers the object as long as it lives.
class AutomationOffer
{
public:
    explicit AutomationOffer(bool& isVisible);
    AutomationOffer(const AutomationOffer&) = delete;
    AutomationOffer& operator=(const AutomationOffer&) = delete;
    ~AutomationOffer();

private:
    DWORD m_cookie = 0;
};

}
