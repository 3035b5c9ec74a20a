#include "toolkit/graphics/color_source.h"

#include "toolkit/elements/vantix_base.h"
#include "toolkit/script_values.h"

namespace Vantix {

Color variantToColor(const Variant& value)
{
    const std::optional<Array> parts = variantToArray(value);
    if (!parts)
        throw RuntimeError(VxCore::kWrongType, value);
    if (parts->length() < 3)
        throw RuntimeError(VxCore::kMissingArgument);

    const auto part = [&](std::size_t index) {
        const Variant& number = (*parts)[index];
        throwIfFailed(number.validate(0.0, 1.0), number);
        return static_cast<float>(number.toNumber());
    };
    return { part(0), part(1), part(2), parts->length() > 3 ? part(3) : 1 };
}

Variant colorToVariant(const Color& color)
{
    return Array { color.red, color.green, color.blue, color.alpha };
}

ColorType readColorSource(const BasicArray& arguments, const char* themeKind, String& themeName, Brush& value)
{
    const uint32_t type = getUnsignedArgument(getRequiredArgument(arguments, 0));
    if (type > kThemeColor)
        throw RuntimeError(VxCore::kOutOfRange, type);
    Variant color = getRequiredArgument(arguments, 1);
    if (type == kThemeColor) {
        themeName = color.toString();
        const VantixBase* toolkit = VantixBase::getInstance();
        if (!toolkit || !toolkit->getTheme(themeKind, themeName, color))
            throw RuntimeError(VxCore::kBadArgument, themeName);
    }

    value.hasColor = type == kSolidColor || !color.isNumber();
    if (value.hasColor)
        value.color = variantToColor(color);
    else
        value.themeID = color.toInteger();
    return ColorType(type);
}

}
