#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

class WindowElement;

// What only windows have: the buttons for the enter and the escape key, their state, and their methods.
class WindowProperties : public UIElementProperties
{
public:
    WindowProperties();
};

// Error 24 for a call on anything but a window.
WindowElement& requireWindow(ElementBase& element);

}
