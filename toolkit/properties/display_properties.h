#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// Whether and how an element is seen.
class DisplayProperties : public UIElementProperties
{
public:
    DisplayProperties();
};

}
