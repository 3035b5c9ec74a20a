#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// Where an element is and how large.
class GeometryProperties : public UIElementProperties
{
public:
    GeometryProperties();
};

// Gives a new element the bounds that the script has put among its arguments. Many forget them, and have the
// text there.
void putBounds(ElementBase& element, const Variant& argument);

}
