#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// Where an element is and how large.
class GeometryProperties : public UIElementProperties
{
public:
    GeometryProperties();
};

}
