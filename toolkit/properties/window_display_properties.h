#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// Whether a window is seen. Other than the elements in it, it is hidden until a script shows it.
class WindowDisplayProperties : public UIElementProperties
{
public:
    WindowDisplayProperties();
};

}
