#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// The members of the entries of menus. The prototype has them too: MenuElement.find("copy").
class MenuElementProperties : public UIElementProperties
{
public:
    MenuElementProperties();
};

}
