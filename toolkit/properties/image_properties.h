#pragma once

#include "toolkit/properties/element_properties.h"

namespace Vantix {

// The picture of an element, which scripts know as "image" and as "icon". A file, a name or the data of a
// picture will do as well.
class ImageProperties : public UIElementProperties
{
public:
    ImageProperties();
};

}
