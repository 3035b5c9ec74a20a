#pragma once

#include "exposure/host_members.h"
#include <span>

// What the editor calls the values of a script enumeration, as rows of a table:
//     constexpr HostEnumValue kGridSizes[] = { { GridSize::NONE, 'None' }, { GridSize::SMALL, 'Sml ' } };
// A value without a row, and an id without one, are error 1200. Where an id has several rows, the first one
// says how it is read.
struct HostEnumValue
{
    constexpr HostEnumValue(auto number, Plexa::HostKey id)
        : number(static_cast<int32_t>(number))
        , id(id)
    {
    }

    int32_t number;
    Plexa::HostKey id;
};

// The number of an enumeration value that a script has written.
int32_t readEnumNumber(const VxCore::Variant& value, FourCharID enumType);

HostID toHostValue(std::span<const HostEnumValue> values, int32_t number);
template <class Enum>
requires std::is_enum_v<Enum> HostID toHostValue(std::span<const HostEnumValue> values, Enum value)
{
    return toHostValue(values, static_cast<int32_t>(value));
}
int32_t fromHostValue(std::span<const HostEnumValue> values, HostID id);
