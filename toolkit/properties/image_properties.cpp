#include "toolkit/properties/image_properties.h"

#include "toolkit/elements/vantix_base.h"
#include "toolkit/graphics/ui_image.h"
#include "toolkit/peers/ui_widget.h"

namespace Vantix {

namespace {

Variant asImage(ElementBase& element, const Variant& value)
{
    if (elementOf(value) == &element)
        throw RuntimeError(VxCore::kBadArgument, value);
    if (objectAs<UIImage>(value))
        return value;
    VantixBase* toolkit = VantixBase::getInstance();
    if (!toolkit)
        throw RuntimeError(kNotInitialized);
    Variant image;
    Error error;
    if (int code = toolkit->call("newImage", { value }, image, &error))
        throw error.isEmpty() ? RuntimeError(code, value) : RuntimeError(error);
    return image;
}

bool tellImage(ElementBase&, UIWidget& widget, const Variant& value)
{
    if (const UIImage* image = objectAs<UIImage>(value))
        widget.setImage(*image);
    return true;
}

constexpr PropertyRow kMembers[] = {
    { .member = { "icon", 'imag', kSharedReadWrite | kSecondName, nullptr },
        .accept = asImage,
        .tell = tellImage },
    { .member = { "image", 'imag', kSharedReadWrite, "string" } },
};
constinit const PropertyTable kTable(kMembers);

}

ImageProperties::ImageProperties()
    : UIElementProperties(kTable)
{
}

}
