#pragma once

#include "standins/engine/live/table_object.h"
#include "standins/engine/values/value_object.h"

namespace VxScript {

// The script class UnitValue.
class UnitValueObject final : public TableObject<UnitValueObject>, public ValueObject
{
public:
    static constexpr const char* kHelpText =
        "A number with its unit: `new UnitValue(3, \"cm\")` or `new UnitValue(\"3 cm\")`. Only lengths of a "
        "document, such as `document.width`, know how many pixels an inch has.";

    explicit UnitValueObject(const VxCore::UnitValue& value);

    VxCore::Variant toValue() const override { return value; }
    int clone(LiveObject*& copy) override;
    // From a text such as "10 px", from a number and a unit, or from another one.
    int initialize(const VxCore::BasicArray& arguments, VxCore::Error* error) override;
    void valueOf(VxCore::Variant& result) override { result = value.value; }
    void toString(VxCore::String& text) override { text = value.toString(); }

    VxCore::UnitValue value;
};

}
