#pragma once

#include "toolkit/elements/element_base.h"
#include "toolkit/layout/geometry_value.h"

// The geometry that scripts read from elements and write to them. Each takes any reasonable value of a
// script: an array, an object with the names, a text of either, the engine's own points and rectangles.
namespace Vantix {

// A rectangle by its edges. While the left edge is unset, the right one holds the width; the same for top and
// bottom.
class Bounds : public GeometryValue
{
public:
    static const Kind kKind;
    static constexpr int kUnsetOrigin = -2000;
    static constexpr int kUnsetEnd = -2001;

    Bounds();
    Bounds(int left, int top, int right, int bottom);
    explicit Bounds(const VxCore::Rect& edges);
    explicit Bounds(const Variant& value);

    VxCore::Rect getEdges() const;
    bool isComplete() const;
    bool hasLeft() const { return item(0) != kUnsetOrigin; }
    bool hasTop() const { return item(1) != kUnsetOrigin; }
    bool hasRight() const { return item(2) != kUnsetEnd; }
    bool hasBottom() const { return item(3) != kUnsetEnd; }
};

class Dimension : public GeometryValue
{
public:
    static const Kind kKind;
    // A preferred size may leave one member to the toolkit.
    static constexpr int kUnset = -1;

    explicit Dimension(Size size = {});
    Dimension(double width, double height);
    explicit Dimension(const Variant& value);

    int width() const { return item(0); }
    int height() const { return item(1); }
    Size getSize() const { return { width(), height() }; }
    bool hasWidth() const { return width() != kUnset; }
    bool hasHeight() const { return height() != kUnset; }
    bool isPartial() const { return !hasWidth() || !hasHeight(); }

    // Both answer whether anything changed.
    bool limitTo(const Dimension& maximum);
    bool raiseTo(const Dimension& minimum);
};

class Margins : public GeometryValue
{
public:
    static const Kind kKind;

    Margins();
    explicit Margins(const VxCore::Rect& edges);
    explicit Margins(const Variant& value);

    VxCore::Rect getEdges() const;
};

class Point : public GeometryValue
{
public:
    static const Kind kKind;

    explicit Point(Place place = {});
    Point(double x, double y);
    explicit Point(const Variant& value);

    Place getXY() const { return { item(0), item(1) }; }
};

// A value that replaces the one of the member. It differs from it even when it measures the same: a script
// may have changed the old one in place.
template <class Value> Ref<Value> renewed(ElementBase& element, uint32_t id, Ref<Value> value)
{
    const Variant present = element.getPropertyValue(id);
    if (const LiveObject* replaced = present.getLiveObject())
        value->setObjectID(replaced->getObjectID() + 1);
    return value;
}

// For the rows of members that hold a geometry value.
template <class Value, uint32_t ID> Variant asValue(ElementBase& element, const Variant& value)
{
    const auto accepted = newObject<Value>(value);
    const Variant present = element.getPropertyValue(ID);
    const bool isSame = present.getLiveObject() && present.getLiveObject() == value.getLiveObject();
    return isSame ? renewed(element, ID, accepted) : accepted;
}

}
