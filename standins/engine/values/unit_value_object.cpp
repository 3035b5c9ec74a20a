/*
 * Gives scripts a UnitValue as an object with members. The table of members and initialize turn
 * script arguments into native values through a few helpers, which throw an Error with
 * kBadArgument for text they can't use. Both directions of a unit's name go through UnitValue's
 * own parse and toString, so the unit table stays the only list of names.
 */
#include "standins/engine/values/unit_value_object.h"

namespace VxScript {

using VxCore::Error;
using VxCore::String;
using VxCore::UnitValue;
using VxCore::Variant;

namespace {

UnitValue parseText(const Variant& text)
{
    UnitValue value;
    if (UnitValue::parse(text.toString(), value))
        return value;
    Error error;
    error.pushWithArgument(VxCore::kBadArgument, text);
    throw error;
}

// Puts a number in front because parse wants one: "cm" is read as "0 cm".
uint32_t unitOf(const Variant& name)
{
    return parseText(u"0 " + name.toString()).unit;
}

// The reverse of unitOf: "0 cm" loses its first character and the blank. A unit without a text
// gives an empty name.
Variant nameOf(uint32_t unit)
{
    return String(UnitValue(0, unit).toString().view().substr(1)).trimmed();
}

// Takes its value as a copy, so the caller's stays unchanged when the conversion throws.
UnitValue converted(UnitValue value, const Variant& unitName)
{
    if (value.convert(unitOf(unitName)))
        return value;
    Error error;
    error.pushWithArgument(VxCore::kBadArgument, unitName);
    throw error;
}

// Putting "type" only changes the unit and keeps the number, so 3 cm becomes 3 mm; "convert"
// recalculates it to 30 mm. "as" returns the recalculated number and leaves the object alone.
constexpr TableMember<UnitValueObject> kMembers[] = {
    { .name = "value",
        .signature = "number",
        .get = [](UnitValueObject& object) -> Variant { return object.value.value; },
        .put = [](UnitValueObject& object,
                   const Variant& number) { object.value.value = number.toNumber(); } },
    { .name = "type",
        .signature = "string",
        .get = [](UnitValueObject& object) { return nameOf(object.value.unit); },
        .put = [](UnitValueObject& object, const Variant& name) { object.value.unit = unitOf(name); } },
    { .name = "as",
        .signature = "number,unit:string",
        .call = [](UnitValueObject& object, const VxCore::BasicArray& arguments) -> Variant {
            return converted(object.value, arguments[0]).value;
        } },
    { .name = "convert",
        .signature = "undefined,unit:string",
        .call = [](UnitValueObject& object, const VxCore::BasicArray& arguments) -> Variant {
            object.value = converted(object.value, arguments[0]);
            return {};
        } },
};

}

UnitValueObject::UnitValueObject(const UnitValue& value)
    : TableObject("UnitValue", kMembers)
    , value(value)
{
}

int UnitValueObject::clone(LiveObject*& copy)
{
    copy = new UnitValueObject(value);
    return VxCore::kDone;
}

int UnitValueObject::initialize(const VxCore::BasicArray& arguments, Error* error)
{
    // Without arguments the value from the constructor stays.
    if (arguments.isEmpty())
        return VxCore::kDone;
    // A UnitValue is tested first and makes further arguments irrelevant; it is copied whole, with
    // its base.
    if (const UnitValue* other = arguments[0].getUnitValue())
        value = *other;
    else if (arguments.length() > 1)
        value = UnitValue(arguments[0].toNumber(), unitOf(arguments[1]));
    else
        value = parseText(arguments[0]);
    return VxCore::kDone;
}

}
