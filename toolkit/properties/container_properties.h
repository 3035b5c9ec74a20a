#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// The members of containers.
class ContainerProperties : public UIElementProperties
{
public:
    ContainerProperties();

    // Each container has a layout manager of its own.
    void initialize(ElementBase& element) override;
};

// The method "find" of lists and tabbed panels: the first child whose text is the argument, or null.
Variant findChildByText(ElementBase& container, const BasicArray& arguments);

}
