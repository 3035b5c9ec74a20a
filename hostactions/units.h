#pragma once

#include "hostactions/typed_values.h"
#include "standins/engine/unit_value.h"

namespace VxCore {
class Variant;
}

// Lengths between the editor and scripts. The editor has doubles in '#Pxl' (pixels), '#Rlt' (points, 72 an
// inch), '#Prc' (percent of the document) or '#Mlm'; scripts have unit values, or plain numbers, which are
// meant in the user's own unit.

// Says what a percentage is of and which of the user's units a plain number has. A type size is no part of
// the document, so it has no percentage.
enum class UnitAxis { Vertical, Horizontal, TypeSize };

// The unit of the user's rulers, or of type; 0 when the editor names an unknown one.
uint32_t getPreferredUnit(UnitAxis axis);

// The unit that the result has already is the wanted one; without a unit it gets the preferred one.
void hostDoubleToUnitValue(
    HostUnitDouble length, UnitAxis axis, uint32_t documentID, VxCore::UnitValue& result);

// Two or four unit values in the preferred unit, as scripts see points and rectangles.
VxCore::Variant hostDoublesToUnitPoint(HostUnitDouble x, HostUnitDouble y, uint32_t documentID);
VxCore::Variant hostDoublesToUnitRect(HostUnitDouble left, HostUnitDouble top, HostUnitDouble right,
    HostUnitDouble bottom, uint32_t documentID);

double unitValueToHost(const VxCore::UnitValue& value, UnitAxis axis, TypeID hostUnit, uint32_t documentID);
// For a document that does not exist yet: there is nothing to take a percentage of.
double unitValueToHostAtResolution(
    const VxCore::UnitValue& value, UnitAxis axis, TypeID hostUnit, double resolution);

// In the first of points, percent and pixels that the value can have without a document. Percent of a type
// size is error 1200.
HostUnitDouble toHostUnitDouble(const VxCore::UnitValue& value, UnitAxis axis = UnitAxis::Horizontal);
