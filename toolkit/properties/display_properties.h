#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// Whether and how an element is seen.
class DisplayProperties : public UIElementProperties
{
public:
    DisplayProperties();
};

// Other than the elements in it, a window is hidden until a script shows it.
class WindowDisplayProperties : public DisplayProperties
{
public:
    WindowDisplayProperties();
};

}
