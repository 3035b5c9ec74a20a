#pragma once

#include "standins/engine/unit_value.h"
#include "standins/engine/variant.h"

namespace Plexa {

// Reads a unit value, a number, or a text such as "2 cm"; a calculation that went wrong gives none.
bool readUnitValue(const VxCore::Variant& value, VxCore::UnitValue& result);

// A point with units. Scripts see an array of two unit values; they may also give numbers, or a plain point.
struct UnitPoint
{
    VxCore::UnitValue x;
    VxCore::UnitValue y;

    static bool isValid(const VxCore::Variant& value);
    // An undefined value gives a point without units, an invalid one error 1220.
    static UnitPoint get(const VxCore::Variant& value);
    VxCore::Variant make() const;
};

// A rectangle with units: an array of left, top, right and bottom, or a plain rectangle.
struct UnitRect
{
    VxCore::UnitValue left;
    VxCore::UnitValue top;
    VxCore::UnitValue right;
    VxCore::UnitValue bottom;

    static UnitRect fromPoints(const UnitPoint& topLeft, const UnitPoint& bottomRight);
    static bool isValid(const VxCore::Variant& value);
    static UnitRect get(const VxCore::Variant& value);
    VxCore::Variant make() const;

    bool isEmpty() const;
    // The smallest rectangle around both, in the units of this one. An empty rectangle adds nothing.
    UnitRect unite(const UnitRect& other) const;
};

// The result of a property read. The unit value that the result already holds says which unit is wanted; the
// coordinates start in it.
class UnitPointResult
{
public:
    explicit UnitPointResult(VxCore::Variant& out);
    // Brings both coordinates to one unit and stores them.
    void commit();

    UnitPoint point;

private:
    VxCore::Variant& m_out;
};

class UnitRectResult
{
public:
    explicit UnitRectResult(VxCore::Variant& out)
        : m_out(out)
    {
    }
    void commit();

    UnitRect rect;

private:
    VxCore::Variant& m_out;
};

// The first unit that is one; 'NoTp' when there is none.
uint32_t firstTypedUnit(std::initializer_list<uint32_t> units);

// Takes the unit value that a variant holds, unless its unit is unknown.
void copyUnitOf(const VxCore::Variant& value, VxCore::UnitValue& out);

}
