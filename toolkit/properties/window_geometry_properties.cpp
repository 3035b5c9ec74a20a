#include "toolkit/properties/window_geometry_properties.h"

#include "toolkit/elements/element_base.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/window_interface.h"

namespace Vantix {

namespace {

void readFrameBounds(ElementBase& window, Variant& value)
{
    const Variant location = window.readProperty(kVnProperty_FrameLocation);
    const Variant size = window.readProperty(kVnProperty_FrameSize);
    const Point* place = valueAs<Point>(location);
    const Dimension* extent = valueAs<Dimension>(size);
    if (!place || !extent)
        return;
    const auto [x, y] = place->getXY();
    value = newObject<Bounds>(
        x, y, clamped(int64_t { x } + extent->width()), clamped(int64_t { y } + extent->height()));
}

void writeFrameLocation(ElementBase& window, const Variant& value)
{
    window.storeProperty(
        kVnProperty_FrameLocation, renewed(window, kVnProperty_FrameLocation, newObject<Point>(value)));
}

Variant askFrameLocation(ElementBase&, UIWidget& widget)
{
    return newObject<Point>(toScriptUnits(widget.getWindowInterface().getFrameLocation()));
}

bool tellFrameLocation(ElementBase&, UIWidget& widget, const Variant& value)
{
    if (const Point* location = valueAs<Point>(value))
        widget.getWindowInterface().setFrameLocation(toDeviceUnits(location->getXY()));
    return true;
}

Variant askFrameSize(ElementBase&, UIWidget& widget)
{
    const VxCore::Rect frame = widget.getWindowInterface().getFrameBounds();
    const Size size { VxCore::toInt32(frame.right - frame.left), VxCore::toInt32(frame.bottom - frame.top) };
    return newObject<Dimension>(toScriptUnits(size));
}

// It follows the inside of the window.
void readFrameSize(ElementBase& window, Variant& value)
{
    if (window.hasValidWidget())
        value = window.getViewProperty(kVnProperty_FrameSize);
}

constexpr PropertyRow kMembers[] = {
    { .member = { "frameBounds", 'fbnd', kSharedReadOnly, "Bounds" },
        .read = readFrameBounds,
        .isBound = true },
    { .member = { "frameLocation", 'floc', kSharedReadWrite, "Point" },
        .write = writeFrameLocation,
        .isBound = true,
        .ask = askFrameLocation,
        .tell = tellFrameLocation },
    { .member = { "frameSize", 'fsiz', kSharedReadOnly, "Dimension" },
        .read = readFrameSize,
        .isBound = true,
        .ask = askFrameSize },
};
constinit const PropertyTable kTable(kMembers);

}

WindowGeometryProperties::WindowGeometryProperties()
    : UIElementProperties(kTable)
{
}

}
