/*
 * Reads points and rectangles with units out of script values and writes them back as arrays of
 * unit values. Both overloads of read try the plain point or rectangle first, whose coordinates
 * get no unit, and then an array by way of readElements, readElement and readUnitValue. isValid
 * and get share them and differ in what they do about a failure. The result classes collect the
 * coordinates of a property read; commit settles on one unit where units differ, and then stores
 * the array.
 */
#include "exposure/unit_values.h"

#include "hostactions/errors.h"
#include "standins/engine/array.h"
#include "standins/engine/live_object.h"
#include <cmath>
#include <span>

namespace Plexa {

using VxCore::Array;
using VxCore::UnitValue;
using VxCore::Variant;

// Callers may use the result only after true: an infinite number or NaN is written to it before
// the last line refuses it.
bool readUnitValue(const Variant& value, UnitValue& result)
{
    if (const UnitValue* unitValue = value.getUnitValue())
        result = *unitValue;
    else if (value.isNumber())
        result = UnitValue(value.toNumber(), VxCore::kUnitNone);
    else if (!value.isString() || !UnitValue::parse(*value.getString(), result))
        return false;
    return std::isfinite(result.value);
}

namespace {

// An element of a point or rectangle may also be an object that stands for its value.
bool readElement(const Variant& element, UnitValue& result)
{
    // An object is asked for its value once. If that value is a live object again, it is refused,
    // so the recursion goes no deeper than one level.
    if (VxCore::LiveObject* object = element.getLiveObject()) {
        Variant value;
        object->valueOf(value);
        return !value.isLiveObject() && readElement(value, result);
    }
    return readUnitValue(element, result);
}

// The array must have exactly as many elements as there are results. A bad element stops the
// reading, and the results before it have been overwritten by then.
bool readElements(const Variant& value, std::initializer_list<UnitValue*> results)
{
    const Array* array = value.getArray();
    if (!array || array->length() != results.size())
        return false;
    std::size_t index = 0;
    for (UnitValue* result : results)
        if (!readElement((*array)[index++], *result))
            return false;
    return true;
}

UnitValue withoutUnit(double number)
{
    return UnitValue(number, VxCore::kUnitNone);
}

}

// Points.

namespace {

bool read(const Variant& value, UnitPoint& point)
{
    if (const VxCore::Point* plain = value.getPoint()) {
        point = { withoutUnit(plain->x), withoutUnit(plain->y) };
        return true;
    }
    return readElements(value, { &point.x, &point.y });
}

}

bool UnitPoint::isValid(const Variant& value)
{
    UnitPoint point;
    return read(value, point);
}

UnitPoint UnitPoint::get(const Variant& value)
{
    UnitPoint point;
    if (!value.isUndefined() && !read(value, point))
        throwError(Fault::IllegalArgument, getErrorMessage(Fault::UnitPointExpected));
    return point;
}

Variant UnitPoint::make() const
{
    return Array { x, y };
}

// Rectangles.

namespace {

bool read(const Variant& value, UnitRect& rect)
{
    if (const VxCore::Rect* plain = value.getRect()) {
        rect = { withoutUnit(plain->left), withoutUnit(plain->top), withoutUnit(plain->right),
            withoutUnit(plain->bottom) };
        return true;
    }
    return readElements(value, { &rect.left, &rect.top, &rect.right, &rect.bottom });
}

}

UnitRect UnitRect::fromPoints(const UnitPoint& topLeft, const UnitPoint& bottomRight)
{
    return { topLeft.x, topLeft.y, bottomRight.x, bottomRight.y };
}

bool UnitRect::isValid(const Variant& value)
{
    UnitRect rect;
    return read(value, rect);
}

UnitRect UnitRect::get(const Variant& value)
{
    UnitRect rect;
    if (!value.isUndefined() && !read(value, rect))
        throwError(Fault::IllegalArgument, getErrorMessage(Fault::UnitRectangleExpected));
    return rect;
}

Variant UnitRect::make() const
{
    return Array { left, top, right, bottom };
}

// Both the width and the height must be zero. A rectangle with equal top and bottom but different
// left and right is a line, and unite still counts it.
bool UnitRect::isEmpty() const
{
    return left.compare(right) == 0 && top.compare(bottom) == 0;
}

UnitRect UnitRect::unite(const UnitRect& other) const
{
    // When both are empty, this test comes first and gives back this rectangle, with its own
    // position and units.
    if (other.isEmpty())
        return *this;
    if (isEmpty())
        return other;

    // Ties keep the first argument, which is the edge of this rectangle.
    auto smaller = [](const UnitValue& a, const UnitValue& b) { return b.compare(a) < 0 ? b : a; };
    auto larger = [](const UnitValue& a, const UnitValue& b) { return b.compare(a) > 0 ? b : a; };
    UnitRect united { smaller(left, other.left), smaller(top, other.top), larger(right, other.right),
        larger(bottom, other.bottom) };
    // An edge taken from the other rectangle still has the unit it had there, so each goes back to
    // the unit of the same edge here. With left edges of 2 cm and 10 mm, the smaller one is 10 mm
    // and becomes 1 cm.
    united.left.convert(left.unit);
    united.top.convert(top.unit);
    united.right.convert(right.unit);
    united.bottom.convert(bottom.unit);
    return united;
}

// Results.

uint32_t firstTypedUnit(std::initializer_list<uint32_t> units)
{
    for (uint32_t unit : units)
        if (unit != VxCore::kUnitNone)
            return unit;
    return VxCore::kUnitNone;
}

// The number is copied along with the unit. If the variant holds no unit value, or one of unknown
// unit, out keeps what it had.
void copyUnitOf(const Variant& value, UnitValue& out)
{
    const UnitValue* held = value.getUnitValue();
    if (held && held->unit != VxCore::kUnitUnknown)
        out = *held;
}

namespace {

// A coordinate without a unit agrees with any other, so a plain 5 beside 3 cm does not count as
// different.
bool differ(const UnitValue& left, const UnitValue& right)
{
    return left.unit != right.unit && left.unit != VxCore::kUnitNone && right.unit != VxCore::kUnitNone;
}

// A failed conversion throws. In commit this happens before the result is stored, so the script's
// variant is left as it was.
void convertAll(std::initializer_list<UnitValue*> values, uint32_t unit)
{
    for (UnitValue* value : values)
        if (!value->convert(unit))
            throwError(Fault::Internal);
}

}

UnitPointResult::UnitPointResult(Variant& out)
    : m_out(out)
{
    UnitValue wanted;
    copyUnitOf(out, wanted);
    // Only the unit of the held value matters; its number is dropped and both coordinates start at
    // zero.
    if (wanted.unit != VxCore::kUnitNone)
        point = { UnitValue(0, wanted.unit), UnitValue(0, wanted.unit) };
}

void UnitPointResult::commit()
{
    // The unit of x wins: with x in cm and y in mm, y is converted to cm.
    if (differ(point.x, point.y))
        convertAll({ &point.y }, point.x.unit);
    m_out = point.make();
}

void UnitRectResult::commit()
{
    // The names refer to the members of rect, so a conversion changes what make reads below.
    auto& [left, top, right, bottom] = rect;
    // The first coordinate with a unit decides for all four: no unit, cm, mm, mm gives cm.
    if (differ(left, top) || differ(top, right) || differ(right, bottom))
        convertAll({ &left, &top, &right, &bottom },
            firstTypedUnit({ left.unit, top.unit, right.unit, bottom.unit }));
    m_out = rect.make();
}

}
