#include "toolkit/properties/geometry_properties.h"

#include "toolkit/elements/element_base.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/runtime_error.h"

namespace Vantix {

namespace {

Ref<Dimension> limited(ElementBase& element, Ref<Dimension> size)
{
    const Variant minimum = element.readProperty(kVnProperty_MinimumSize);
    if (const Dimension* least = valueAs<Dimension>(minimum))
        size->raiseTo(*least);
    const Variant maximum = element.readProperty(kVnProperty_MaximumSize);
    if (const Dimension* most = valueAs<Dimension>(maximum))
        size->limitTo(*most);
    return size;
}

void storeSize(ElementBase& element, const Ref<Dimension>& size)
{
    element.storeProperty(kVnProperty_Size, renewed(element, kVnProperty_Size, size));
}

void writeSize(ElementBase& element, const Variant& value)
{
    storeSize(element, limited(element, newObject<Dimension>(value)));
}

// The children of a container without a native window of its own move with it.
void storeLocation(ElementBase& element, const Ref<Point>& location)
{
    element.storeProperty(kVnProperty_Location, renewed(element, kVnProperty_Location, location));
    if (element.isContainer() && !element.has(kIsWindow))
        element.resendLocations();
}

void writeLocation(ElementBase& element, const Variant& value)
{
    storeLocation(element, newObject<Point>(value));
}

void readBounds(ElementBase&, Variant& value)
{
    if (value.isUndefined())
        throw RuntimeError(VxCore::kUnknownMember, "bounds");
}

void writeBounds(ElementBase& element, const Variant& value)
{
    const auto bounds = newObject<Bounds>(value);
    const int64_t left = bounds->item(0);
    const int64_t top = bounds->item(1);
    storeLocation(element, newObject<Point>(Place { clamped(left), clamped(top) }));
    const Size size { clamped(bounds->item(2) - left), clamped(bounds->item(3) - top) };
    storeSize(element, limited(element, newObject<Dimension>(size)));
}

// A size that no longer fits gets a new value: the store would not see a change of the one that it holds.
void fitSize(ElementBase& element, const Dimension& limit, bool (Dimension::*fit)(const Dimension&))
{
    const Variant held = element.getPropertyValue(kVnProperty_Size);
    const Dimension* present = valueAs<Dimension>(held);
    if (!present)
        return;
    const auto size = newObject<Dimension>(present->getSize());
    if ((size.get()->*fit)(limit))
        element.workOutProperty(kVnProperty_Size, size);
}

void writeMaximumSize(ElementBase& element, const Variant& value)
{
    const auto maximum = newObject<Dimension>(value);
    const Variant minimum = element.readProperty(kVnProperty_MinimumSize);
    if (const Dimension* least = valueAs<Dimension>(minimum))
        maximum->raiseTo(*least);
    fitSize(element, *maximum, &Dimension::limitTo);
    element.storeProperty(kVnProperty_MaximumSize, renewed(element, kVnProperty_MaximumSize, maximum));
}

void writeMinimumSize(ElementBase& element, const Variant& value)
{
    const auto minimum = newObject<Dimension>(value);
    const Variant maximum = element.readProperty(kVnProperty_MaximumSize);
    if (const Dimension* most = valueAs<Dimension>(maximum))
        minimum->limitTo(*most);
    fitSize(element, *minimum, &Dimension::raiseTo);
    element.storeProperty(kVnProperty_MinimumSize, renewed(element, kVnProperty_MinimumSize, minimum));
}

void readMaximumSize(ElementBase& element, Variant& value)
{
    const UIWidget* widget = element.getValidWidget();
    if (value.isUndefined() && widget)
        value = newObject<Dimension>(widget->getMaximumSize());
}

void readMinimumSize(ElementBase& element, Variant& value)
{
    const UIWidget* widget = element.getValidWidget();
    if (value.isUndefined())
        value = newObject<Dimension>(widget ? widget->getMinimumSize() : Size());
}

// What the script has set of it stays, the rest is worked out.
void readPreferredSize(ElementBase& element, Variant& value)
{
    const Dimension* held = valueAs<Dimension>(value);
    if (held && !held->isPartial())
        return;
    // Controls keep it, or a field would grow with what the user has typed.
    if (!held && element.isContainer())
        element.markWorkedOut(kVnProperty_PreferredSize);
    Size size = element.getPreferredSize();
    if (held && held->hasWidth())
        size.width = held->width();
    if (held && held->hasHeight())
        size.height = held->height();
    value = newObject<Dimension>(size);
    element.storePropertyValue(kVnProperty_PreferredSize, value, ElementBase::From::Widget);
}

Variant askLocation(ElementBase&, UIWidget& widget)
{
    return newObject<Point>(toScriptUnits(widget.getLocation()));
}

bool tellLocation(ElementBase&, UIWidget& widget, const Variant& value)
{
    if (const Point* location = valueAs<Point>(value))
        widget.setLocation(toDeviceUnits(location->getXY()));
    return true;
}

Variant askSize(ElementBase&, UIWidget& widget)
{
    return newObject<Dimension>(toScriptUnits(widget.getSize()));
}

bool tellSize(ElementBase&, UIWidget& widget, const Variant& value)
{
    if (const Dimension* size = valueAs<Dimension>(value))
        widget.setSize(toDeviceUnits(size->getSize()));
    return true;
}

constexpr PropertyRow kMembers[] = {
    { .member = { "bounds", 'bnds', kSharedReadWrite, "Bounds" },
        .write = writeBounds,
        .read = readBounds,
        .isBound = true },
    { .member = { "location", 'locn', kSharedReadWrite, "Point" },
        .write = writeLocation,
        .isBound = true,
        .ask = askLocation,
        .tell = tellLocation },
    { .member = { "maximumSize", 'mxsz', kSharedReadWrite, "Dimension" },
        .write = writeMaximumSize,
        .read = readMaximumSize,
        .isBound = true },
    { .member = { "minimumSize", 'mnsz', kSharedReadWrite, "Dimension" },
        .write = writeMinimumSize,
        .read = readMinimumSize,
        .isBound = true },
    { .member = { "placement", 'bnds', kSharedReadWrite | kSecondName, nullptr } },
    { .member = { "preferredSize", 'psiz', kSharedReadWrite, "Dimension" },
        .accept = asValue<Dimension, 'psiz'>,
        .read = readPreferredSize,
        .isBound = true },
    { .member = { "size", 'size', kSharedReadWrite, "Dimension" },
        .write = writeSize,
        .isBound = true,
        .ask = askSize,
        .tell = tellSize },
    { .member = { "windowBounds", 'wndb', kSharedReadOnly, "Bounds" } },
};
constinit const PropertyTable kTable(kMembers);

}

GeometryProperties::GeometryProperties()
    : UIElementProperties(kTable)
{
}

void putBounds(ElementBase& element, const Variant& argument)
{
    const int code = element.put(kVnProperty_Bounds, argument, nullptr);
    if (code == VxCore::kDone)
        return;
    RuntimeError failure(
        Error(VxCore::kBadArgument, "This stands in the place of the bounds; undefined leaves them out"));
    failure.pushWithArgument(code, argument);
    throw failure;
}

}
