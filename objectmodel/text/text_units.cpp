#include "objectmodel/text/text_units.h"

#include "exposure/unit_values.h"
#include "hostactions/units.h"

namespace {

constexpr struct
{
    HostID unit;
    const char* textUnit;
} kUnits[] = { { '#Rlt', "pointsUnit" }, { '#Prc', "percentUnit" }, { '#Pxl', "pixelsUnit" } };

}

HostUnitDouble getTextLength(const CLxHostDescriptor& values, TypeID key)
{
    HostUnitDouble length = values.getUnitDouble(key);
    for (const auto& [unit, textUnit] : kUnits) {
        if (length.unit == TypeID(textUnit))
            length.unit = unit;
    }
    return length;
}

TypeID toTextUnit(HostID unit)
{
    for (const auto& known : kUnits) {
        if (known.unit == unit)
            return known.textUnit;
    }
    Plexa::throwError(Fault::Internal);
}

void readTextLength(HostUnitDouble length, uint32_t documentID, VxCore::Variant& value)
{
    VxCore::UnitValue result;
    Plexa::copyUnitOf(value, result);
    hostDoubleToUnitValue(length, UnitAxis::TypeSize, documentID, result);
    value = result;
}
