#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// What a control can do with the keyboard, and "notify", which acts as if the user had used it.
class ControlProperties : public UIElementProperties
{
public:
    ControlProperties();
};

}
