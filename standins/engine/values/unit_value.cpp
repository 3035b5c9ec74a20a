/*
 * Reads, converts, compares and writes numbers with a unit. One table of unit texts serves both
 * directions: parse searches it for a name, and toString takes the first row of a unit. Absolute
 * units convert through their count per inch, while pixels and percent need the value's own base,
 * which convert takes as the length of one pixel or as the whole of 100 %. compare builds on
 * convert but works on copies, so neither side changes.
 */
#include "standins/engine/unit_value.h"

#include "standins/engine/values/number_text.h"
#include <cmath>

namespace VxCore {

namespace {

// The first text of a unit is the one that is written.
constexpr struct
{
    const char* text;
    uint32_t unit;
} kUnitTexts[] = {
    { "px", kUnitPixels },
    { "pixel", kUnitPixels },
    { "pixels", kUnitPixels },
    { "pt", kUnitPoints },
    { "point", kUnitPoints },
    { "points", kUnitPoints },
    { "tpt", kUnitTraditionalPoints },
    { "pc", kUnitPicas },
    { "pica", kUnitPicas },
    { "picas", kUnitPicas },
    { "tpc", kUnitTraditionalPicas },
    { "%", kUnitPercent },
    { "percent", kUnitPercent },
    { "mm", kUnitMillimetres },
    { "millimeter", kUnitMillimetres },
    { "millimeters", kUnitMillimetres },
    { "millimetre", kUnitMillimetres },
    { "millimetres", kUnitMillimetres },
    { "in", kUnitInches },
    { "inch", kUnitInches },
    { "inches", kUnitInches },
    { "cm", kUnitCentimetres },
    { "centimeter", kUnitCentimetres },
    { "centimeters", kUnitCentimetres },
    { "centimetre", kUnitCentimetres },
    { "centimetres", kUnitCentimetres },
};

// How many of an absolute unit make an inch; 0 for pixels, percent and the like. The extra digits keep whole
// numbers whole: 216 points are 76.2 mm, not 76.19999999999999.
long double countPerInch(uint32_t unit)
{
    switch (unit) {
    case kUnitPoints:
        return 72;
    case kUnitTraditionalPoints:
        return 72.27L;
    case kUnitPicas:
        return 6;
    case kUnitTraditionalPicas:
        return 72.27L / 12;
    case kUnitMillimetres:
        return 25.4L;
    case kUnitInches:
        return 1;
    case kUnitCentimetres:
        return 2.54L;
    default:
        return 0;
    }
}

// Gives false and leaves the value alone when a side has no fixed length. Equal units succeed
// before that test, so pixels to pixels works although their count is 0. Example: 216 points
// become 216 * 25.4 / 72 = 76.2 mm.
bool convertAbsolute(double& value, uint32_t from, uint32_t to)
{
    if (from == to)
        return true;
    if (countPerInch(from) == 0 || countPerInch(to) == 0)
        return false;
    value = static_cast<double>(value * countPerInch(to) / countPerInch(from));
    return true;
}

}

// Writes the result only on success. In "-3 cm" the sign comes off first, then the number 3, and "
// cm" is trimmed and looked up. A number without a name gets kUnitNone; an unknown name gives
// false.
bool UnitValue::parse(const String& text, UnitValue& result)
{
    // Kept in a local because rest is only a view of it.
    String trimmed = text.trimmed();
    std::u16string_view rest = trimmed;
    bool negative = rest.starts_with(u'-');
    if (negative || rest.starts_with(u'+'))
        rest.remove_prefix(1);

    double number = 0;
    std::size_t length = NumberText::readPrefix(rest, number);
    if (length == 0)
        return false;
    if (negative)
        number = -number;

    String name = String(rest.substr(length)).trimmed();
    if (name.isEmpty()) {
        result = UnitValue(number, kUnitNone);
        return true;
    }
    for (const auto& row : kUnitTexts) {
        if (name.ucmp(row.text) != 0)
            continue;
        result = UnitValue(number, row.unit);
        return true;
    }
    return false;
}

// Works on a copy of the number and stores it with the new unit at the end, so a failed conversion
// leaves the value as it was. The base is not changed.
bool UnitValue::convert(uint32_t newUnit)
{
    if (unit == newUnit)
        return true;

    double converted = value;
    if (unit == kUnitPercent) {
        // With a base of 200 pixels, 50 % is 50 * 200 / 100 = 100, still in the base's unit;
        // convertAbsolute then takes it to the new one.
        converted *= baseValue / 100;
        if (baseValue == 0 || !convertAbsolute(converted, baseUnit, newUnit))
            return false;
    } else if (newUnit == kUnitPercent) {
        if (baseValue == 0 || !convertAbsolute(converted, unit, baseUnit))
            return false;
        converted *= 100 / baseValue;
    } else if (unit == kUnitPixels) {
        // Here the base is the length of one pixel: with 0.5 mm, 10 pixels are 5 mm and then 0.5
        // cm.
        converted *= baseValue;
        if (baseValue == 0 || !convertAbsolute(converted, baseUnit, newUnit))
            return false;
    } else if (newUnit == kUnitPixels) {
        // A base in pixels is the whole of a percentage and says nothing about one pixel.
        if (baseValue == 0 || baseUnit == kUnitPixels || !convertAbsolute(converted, unit, baseUnit))
            return false;
        converted /= baseValue;
        // Eleven pixels stay eleven on their way through inches.
        if (std::abs(converted - std::round(converted)) < 1e-9)
            converted = std::round(converted);
    } else if (!convertAbsolute(converted, unit, newUnit)) {
        return false;
    }
    value = converted;
    unit = newUnit;
    return true;
}

// Tries the other value in this unit first, then this one in the other's unit, since either may
// have the base that is needed. When both fail, the bare numbers are compared.
int UnitValue::compare(const UnitValue& other) const
{
    double left = value;
    double right = other.value;
    UnitValue converted = other;
    if (converted.convert(unit)) {
        right = converted.value;
    } else {
        converted = *this;
        if (converted.convert(other.unit))
            left = converted.value;
    }
    return left < right ? -1 : left > right;
}

String UnitValue::toString() const
{
    String text = String::fromNumber(value);
    // A unit without a row is written as the number alone.
    for (const auto& row : kUnitTexts)
        if (row.unit == unit)
            return text + " " + row.text;
    return text;
}

}
