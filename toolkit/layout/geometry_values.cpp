/*
 * Defines four geometry values, each through a Kind that joins its names, length and member table
 * with, where there is one, a reader for the engine's rectangles or points. Bounds works out some
 * members from its edges and marks unset ones with two special numbers; in the others each name
 * stands for one item. Constructors that take doubles round them first, while script values are
 * read by GeometryValue.
 */
#include "toolkit/layout/geometry_values.h"

namespace Vantix {

namespace {

using Row = GeometryValue::MemberRow;

int rounded(double number)
{
    return VxCore::toInt32(number + 0.5);
}

// A member that is one of the numbers.
template <std::size_t Index> Variant readItem(const GeometryValue& value)
{
    return value.item(Index);
}
template <std::size_t Index> void writeItem(GeometryValue& value, int number)
{
    value.setItem(Index, number);
}
template <std::size_t Index> constexpr Row itemRow(const char* name, int id)
{
    return { { name, id, kSharedReadWrite, nullptr }, readItem<Index>, writeItem<Index> };
}

// The members of bounds, for the horizontal edges 0 and 2 and the vertical edges 1 and 3.
template <std::size_t Origin> bool isSet(const GeometryValue& value)
{
    // Items 0 and 1 are compared with -2000, items 2 and 3 with -2001. An edge that lies exactly
    // on its marker counts as unset.
    return value.item(Origin) != (Origin < 2 ? Bounds::kUnsetOrigin : Bounds::kUnsetEnd);
}
template <std::size_t Edge> Variant readEdge(const GeometryValue& value)
{
    // An unset edge reads as an empty Variant instead of its marker number.
    return isSet<Edge>(value) ? Variant(value.item(Edge)) : Variant();
}
template <std::size_t Origin> void writeOrigin(GeometryValue& value, int number)
{
    // The first origin turns a stored extent into an edge: width 50 and then left 10 give right
    // 60. This has to happen before the origin is stored, because isSet looks at it. Later origins
    // leave the far edge in place, so left 20 then makes the width 40.
    if (!isSet<Origin>(value) && isSet<Origin + 2>(value))
        value.setItem(Origin + 2, clamped(int64_t { number } + value.item(Origin + 2)));
    value.setItem(Origin, number);
}
template <std::size_t Origin> Variant readExtent(const GeometryValue& value)
{
    if (!isSet<Origin + 2>(value))
        return {};
    // With left 10 and right 60 the width is 50. Without an origin the item already is the extent,
    // so nothing is subtracted.
    return clamped(int64_t { value.item(Origin + 2) } - (isSet<Origin>(value) ? value.item(Origin) : 0));
}
template <std::size_t Origin> void writeExtent(GeometryValue& value, int number)
{
    // Left 10 and width 30 store 40. Without a left edge 30 itself is stored, and writeOrigin adds
    // the origin to it later.
    value.setItem(Origin + 2, clamped(int64_t { number } + (isSet<Origin>(value) ? value.item(Origin) : 0)));
}

// "x" and "y" act on the same items as "left" and "top", under ids of their own. "right" and
// "bottom" store the number as given, so while the origin is unset it is read back as an extent.
constexpr Row kBoundsMembers[] = {
    { { "left", 'left', kSharedReadWrite, nullptr }, readEdge<0>, writeOrigin<0> },
    { { "right", 'rite', kSharedReadWrite, nullptr }, readEdge<2>, writeItem<2> },
    { { "top", 'top ', kSharedReadWrite, nullptr }, readEdge<1>, writeOrigin<1> },
    { { "bottom", 'botm', kSharedReadWrite, nullptr }, readEdge<3>, writeItem<3> },
    { { "x", 'x   ', kSharedReadWrite, nullptr }, readEdge<0>, writeOrigin<0> },
    { { "y", 'y   ', kSharedReadWrite, nullptr }, readEdge<1>, writeOrigin<1> },
    { { "width", 'wdth', kSharedReadWrite, nullptr }, readExtent<0>, writeExtent<0> },
    { { "height", 'hite', kSharedReadWrite, nullptr }, readExtent<1>, writeExtent<1> },
};
constexpr Row kDimensionMembers[] = { itemRow<0>("width", 'wdth'), itemRow<1>("height", 'hite') };
// The rows are not in the order of the items: the index in each gives the place among left, top,
// right, bottom.
constexpr Row kMarginsMembers[] = { itemRow<0>("left", 'left'), itemRow<2>("right", 'rite'),
    itemRow<1>("top", 'top '), itemRow<3>("bottom", 'botm') };
constexpr Row kPointMembers[] = { itemRow<0>("x", 'x   '), itemRow<1>("y", 'y   ') };

// constinit rules out a set-up at run time, so the tables that the kinds refer to are complete
// before any dynamic initialization begins.
constinit const ComponentTable<Row> kBoundsTable(kBoundsMembers);
constinit const ComponentTable<Row> kDimensionTable(kDimensionMembers);
constinit const ComponentTable<Row> kMarginsTable(kMarginsMembers);
constinit const ComponentTable<Row> kPointTable(kPointMembers);

std::optional<Array> readRect(const Variant& value)
{
    const VxCore::Rect* rect = value.getRect();
    return rect ? std::optional<Array>({ rect->left, rect->top, rect->right, rect->bottom }) : std::nullopt;
}

std::optional<Array> readRectOrNumber(const Variant& value)
{
    // One number serves for all four edges: 5 gives 5, 5, 5, 5.
    return value.isNumber() ? Array { value, value, value, value } : readRect(value);
}

std::optional<Array> readPoint(const Variant& value)
{
    const VxCore::Point* point = value.getPoint();
    return point ? std::optional<Array>({ point->x, point->y }) : std::nullopt;
}

}

// The order of the sets matters: an object with both "x" and "left" is read by x, y, width and
// height. readMembers recognizes a set with sizes by "width" in third place.
const GeometryValue::Kind Bounds::kKind { "Bounds", 'BdID', 4,
    { { "x", "y", "width", "height" }, { "left", "top", "right", "bottom" } }, kBoundsTable, readRect };
const GeometryValue::Kind Dimension::kKind { "Dimension", 'DmID', 2, { { "width", "height" } },
    kDimensionTable };
const GeometryValue::Kind Margins::kKind { "Margins", 'MrID', 4, { { "left", "top", "right", "bottom" } },
    kMarginsTable, readRectOrNumber };
const GeometryValue::Kind Point::kKind { "Point", 'PtID', 2, { { "x", "y" } }, kPointTable, readPoint };

Bounds::Bounds()
    : Bounds(kUnsetOrigin, kUnsetOrigin, kUnsetEnd, kUnsetEnd)
{
}

Bounds::Bounds(int left, int top, int right, int bottom)
    : GeometryValue(kKind, { left, top, right, bottom })
{
}

Bounds::Bounds(const VxCore::Rect& edges)
    : Bounds(rounded(edges.left), rounded(edges.top), rounded(edges.right), rounded(edges.bottom))
{
}

Bounds::Bounds(const Variant& value)
    : GeometryValue(kKind, value)
{
}

VxCore::Rect Bounds::getEdges() const
{
    return { static_cast<double>(item(0)), static_cast<double>(item(1)), static_cast<double>(item(2)),
        static_cast<double>(item(3)) };
}

bool Bounds::isComplete() const
{
    return hasLeft() && hasTop() && hasRight() && hasBottom();
}

Dimension::Dimension(Size size)
    : GeometryValue(kKind, { size.width, size.height })
{
}

Dimension::Dimension(double width, double height)
    : Dimension(Size { rounded(width), rounded(height) })
{
}

Dimension::Dimension(const Variant& value)
    : GeometryValue(kKind, value)
{
}

// 100 by 80 limited to 60 by 90 becomes 60 by 80 and gives true. An unset member, being -1, stays
// unset under a maximum of 0 or more; an unset member of the maximum would win and make this one
// unset.
bool Dimension::limitTo(const Dimension& maximum)
{
    const Size before = getSize();
    setItem(0, std::min(width(), maximum.width()));
    setItem(1, std::min(height(), maximum.height()));
    return getSize() != before;
}

// An unset member gives way to a minimum of 0 or more: -1 by 30 raised to 20 by 10 becomes 20 by
// 30.
bool Dimension::raiseTo(const Dimension& minimum)
{
    const Size before = getSize();
    setItem(0, std::max(width(), minimum.width()));
    setItem(1, std::max(height(), minimum.height()));
    return getSize() != before;
}

Margins::Margins()
    : GeometryValue(kKind, { 0, 0, 0, 0 })
{
}

Margins::Margins(const VxCore::Rect& edges)
    : GeometryValue(
        kKind, { rounded(edges.left), rounded(edges.top), rounded(edges.right), rounded(edges.bottom) })
{
}

Margins::Margins(const Variant& value)
    : GeometryValue(kKind, value)
{
}

VxCore::Rect Margins::getEdges() const
{
    return { static_cast<double>(item(0)), static_cast<double>(item(1)), static_cast<double>(item(2)),
        static_cast<double>(item(3)) };
}

Point::Point(Place place)
    : GeometryValue(kKind, { place.x, place.y })
{
}

Point::Point(double x, double y)
    : Point(Place { rounded(x), rounded(y) })
{
}

Point::Point(const Variant& value)
    : GeometryValue(kKind, value)
{
}

}
