#include "toolkit/elements/group_element.h"

#include "toolkit/properties/childname_properties.h"
#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/container_properties.h"
#include "toolkit/properties/display_properties.h"
#include "toolkit/properties/geometry_properties.h"

namespace Vantix {

constinit const ElementClass GroupElement::kClass {
    .name = "Group",
    .types = { { "group" } },
    .interfaceID = 'M  #',
    .attributes = kIsContainer | kHasGraphics | kHasBackgroundColors,
    .components = { own<ChildnameProperties>, shared<ComponentProperties>, shared<ContainerProperties>,
        shared<GeometryProperties>, shared<DisplayProperties> },
    .help = { .text = "Holds elements that are laid out together." },
};

}
