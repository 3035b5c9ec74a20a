#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// The members of every element.
class ComponentProperties : public UIElementProperties
{
public:
    ComponentProperties();
};

}
