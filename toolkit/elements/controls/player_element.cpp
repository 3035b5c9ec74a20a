#include "toolkit/elements/controls/player_element.h"

#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/control_properties.h"
#include "toolkit/properties/display_properties.h"
#include "toolkit/properties/geometry_properties.h"
#include "toolkit/properties/player_properties.h"
#include "toolkit/properties/title_properties.h"

namespace Vantix {

constinit const ElementClass MoviraPlayerElement::kClass {
    .name = "MoviraPlayer",
    .types = { { "moviraplayer" } },
    .interfaceID = 'M  )',
    .attributes = kIsControl | kHasGraphics | kTakesFocus | kHasTitle,
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<ControlProperties>, shared<MoviraPlayerProperties>, placedTitle<0> },
    .help = { .text = "Shows a movie.", .arguments = "movie" },
};

void MoviraPlayerElement::applyArguments(const BasicArray& arguments)
{
    m_movie = arguments[0];
    putCreationPropertiesFromArgument(1, arguments);
}

int MoviraPlayerElement::createWidgets(Error* error)
{
    const int code = ElementBase::createWidgets(error);
    Variant result;
    return code || m_movie.isUndefined() ? code : call(kVnProperty_loadMovie, { m_movie }, result, error);
}

}
