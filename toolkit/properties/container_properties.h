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

}
