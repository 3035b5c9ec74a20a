#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// A window with the frame that the system draws around it. The geometry of all elements is that of its
// inside.
class WindowGeometryProperties : public UIElementProperties
{
public:
    WindowGeometryProperties();
};

}
