#include "toolkit/layout/alignment.h"

namespace Vantix {

const NamedNumber* findNamed(std::span<const NamedNumber> names, const Variant& value)
{
    const String* text = value.getString();
    for (const NamedNumber& each : names)
        if (text ? text->toUpper() == each.name : value.isNumber() && value.toNumber() == each.number)
            return &each;
    return nullptr;
}

}
