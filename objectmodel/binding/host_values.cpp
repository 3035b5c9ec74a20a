/*
 * Translates between the numbers of script enumerations and the editor's ids by searching table
 * rows in order. A failed conversion or lookup throws, so callers need no check for a missing row.
 */
#include "objectmodel/binding/host_values.h"

#include "exposure/arguments.h"
#include "hostactions/errors.h"
#include <algorithm>

int32_t readEnumNumber(const VxCore::Variant& value, FourCharID enumType)
{
    int32_t number = 0;
    if (int code = Plexa::convertEnumValue(value, enumType, number))
        Plexa::throwError(code);
    return number;
}

HostID toHostValue(std::span<const HostEnumValue> values, int32_t number)
{
    const auto value = std::ranges::find(values, number, &HostEnumValue::number);
    if (value == values.end())
        Plexa::throwError(Fault::Internal);
    return toTypeID(value->id);
}

int32_t fromHostValue(std::span<const HostEnumValue> values, HostID id)
{
    // Row ids are turned into type ids before comparing, since a key may be a character code or a
    // name.
    const auto value = std::ranges::find(values, id, [](const auto& row) { return toTypeID(row.id); });
    if (value == values.end())
        Plexa::throwError(Fault::Internal);
    return value->number;
}
