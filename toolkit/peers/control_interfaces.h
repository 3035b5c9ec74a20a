#pragma once

#include "toolkit/engine_types.h"

namespace Vantix {

// How the back end's dialogs know the buttons of the enter and the escape key.
class UIWidgetButtonInterface
{
public:
    virtual ~UIWidgetButtonInterface() = default;
    virtual bool isCancel() const = 0;
    virtual void setCancel(bool isCancel) = 0;
    virtual bool isDefault() const = 0;
    virtual void setDefault(bool isDefault) = 0;
};

}
