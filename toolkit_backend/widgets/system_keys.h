#pragma once

#include "framework/controls/system_control.h"
#include "toolkit_backend/widgets/widget_control.h"

namespace Vantix {

// Controls of the system have their keys before the window has, so that their elements hear of them there.
template <class Control> class SystemKeys : public Control
{
public:
    using Control::Control;

protected:
    bool tellKey(const Zalmo::CKeyboardMessage&) override { return false; }
    LRESULT handleKeyMessage(const Zalmo::CNativeMessage& message) override
    {
        const Zalmo::AliveGuard self(*this);
        const Zalmo::CKeyboardMessage key(message.message, message.wParam, message.lParam);
        return Control::tellKey(key) || !self ? 0 : Control::handleKeyMessage(message);
    }
};

}
