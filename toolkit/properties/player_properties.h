#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// What scripts do with the movie of a player element.
class MoviraPlayerProperties : public UIElementProperties
{
public:
    MoviraPlayerProperties();

    // Whatever is called, there has to be a player: error -33 without one.
    int call(
        LiveObject& object, uint32_t id, const BasicArray& arguments, Variant& result, Error* error) override;
};

}
