#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// What scripts find at the class itself, as in Window.alert("Done"). The prototype of the windows has it.
class WindowGlobalProperties : public UIElementProperties
{
public:
    WindowGlobalProperties();
};

}
