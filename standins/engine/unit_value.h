#pragma once

#include "standins/engine/string.h"
#include <cstdint>

namespace VxCore {

enum Unit : uint32_t {
    kUnitPixels = 0x8150588C,
    kUnitPoints = 0x8150538C,
    kUnitTraditionalPoints = 0x8150548C,
    kUnitPicas = 0x8153508C,
    kUnitTraditionalPicas = 0x8150438C,
    kUnitPercent = 0x81504E8C,
    kUnitMillimetres = 0x814D4D8C,
    kUnitInches = 'inch',
    kUnitCentimetres = 'cmtr',
    kUnitNone = 'NoTp',
    kUnitUnknown = '****',
};

// A number with a unit. The base says what one pixel or one percent is worth.
class STANDIN_API UnitValue
{
public:
    UnitValue() = default;
    UnitValue(double value, uint32_t unit)
        : value(value)
        , unit(unit)
    {
    }
    UnitValue(double value, uint32_t unit, double baseValue, uint32_t baseUnit)
        : value(value)
        , baseValue(baseValue)
        , unit(unit)
        , baseUnit(baseUnit)
    {
    }

    // "10 px", "2.54cm", "50%"; a text without a number or with an unknown unit is refused.
    static bool parse(const String& text, UnitValue& result);

    // Changes the value into another unit; false, and nothing changed, when there is no way between them.
    bool convert(uint32_t newUnit);

    // Compares in the unit of this value; values that cannot be converted compare by their numbers.
    int compare(const UnitValue& other) const;

    String toString() const;

    friend bool operator==(const UnitValue&, const UnitValue&) = default;

    double value = 0;
    double baseValue = 0;
    uint32_t unit = kUnitNone;
    uint32_t baseUnit = kUnitNone;
};

}
