#include "toolkit/properties/window_properties.h"

#include "toolkit/elements/windows/window_element.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/factory.h"
#include "toolkit/peers/window_interface.h"
#include "toolkit/script_values.h"
#include <cmath>

namespace Vantix {

WindowElement& requireWindow(ElementBase& element)
{
    if (auto* window = elementAs<WindowElement>(&element))
        return *window;
    throw RuntimeError(VxCore::kUnknownMethod);
}

namespace {

// Values.

Variant asControl(ElementBase&, const Variant& value)
{
    if (value.isNull())
        return value;
    validateValueType(value, VxCore::ValueKind::LiveObject);
    const ElementBase* element = elementOf(value);
    if (!element || element->isContainer())
        throw RuntimeError(VxCore::kBadArgument, value);
    return value;
}

Variant asOpacity(ElementBase&, const Variant& value)
{
    return getNumberInRange(value, 0, 1);
}

template <auto Getter> Variant askingWindow(ElementBase&, UIWidget& widget)
{
    return (widget.getWindowInterface().*Getter)();
}

template <auto Setter> bool tellingWindow(ElementBase&, UIWidget& widget, const Variant& value)
{
    (widget.getWindowInterface().*Setter)(widgetValue<decltype(Plexa::parameterOf(Setter))>(value));
    return true;
}

// The button's widget, or none.
template <void (UIWidgetWindowInterface::*Setter)(const UIWidget*)>
bool tellButton(ElementBase&, UIWidget& widget, const Variant& value)
{
    const ElementBase* button = elementOf(value);
    (widget.getWindowInterface().*Setter)(button ? button->getValidWidget() : nullptr);
    return true;
}

// Methods.

VxCore::Rect findSurroundings(const Variant& relativeTo)
{
    ElementBase* window = elementAs<WindowElement>(relativeTo);
    const Variant frame = window ? window->readProperty(kVnProperty_FrameBounds) : Variant();
    if (const Bounds* bounds = valueAs<Bounds>(frame))
        return bounds->getEdges();
    return toScriptUnits(frameworkInfo().getCenterBounds());
}

// In the middle, and on the screen. Of a window that is too large the start is seen.
int findPlace(double from, double to, int length, double screenStart, double screenEnd)
{
    int place = clamped(int64_t { VxCore::toInt32(from + (to - from) * 0.5) } - length / 2);
    if (double(place) + length > screenEnd)
        place = clamped(int64_t { VxCore::toInt32(screenEnd) } - length);
    return place < screenStart ? VxCore::toInt32(screenStart) : place;
}

Variant center(ElementBase& element, const BasicArray& arguments)
{
    WindowElement& window = requireWindow(element);
    if (window.readProperty(kVnProperty_Size).isUndefined()) {
        window.setPendingCenter(arguments[0]);
        return {};
    }
    const VxCore::Rect screen = toScriptUnits(frameworkInfo().getMainScreenBounds());
    const VxCore::Rect around = findSurroundings(arguments[0]);
    const Variant frame = window.readProperty(kVnProperty_FrameSize);
    const Dimension* size = valueAs<Dimension>(frame);
    if (!size)
        throw RuntimeError(VxCore::kBadArgument, "frameSize");
    const Place place { findPlace(around.left, around.right, size->width(), screen.left, screen.right),
        findPlace(around.top, around.bottom, size->height(), screen.top, screen.bottom) };
    window.writeProperty(kVnProperty_FrameLocation, newObject<Point>(place));
    return {};
}

Variant close(ElementBase& element, const BasicArray& arguments)
{
    requireWindow(element).close(arguments[0]);
    return {};
}

Variant findElement(ElementBase& element, const BasicArray& arguments)
{
    const Variant name = getRequiredArgument(arguments, 0);
    WindowElement& window = requireWindow(element);
    if (window.readProperty(kVnProperty_Name) == name)
        return &window;
    ElementBase* found = window.findElementByProperty(kVnProperty_Name, name);
    return found ? Variant(found) : Variant(nullptr);
}

Variant update(ElementBase& element, const BasicArray&)
{
    UIWidget* widget = requireWindow(element).getPresentWidget();
    if (!widget)
        throw RuntimeError(VxCore::kNotAvailable);
    widget->getWindowInterface().update();
    return {};
}

using Window = UIWidgetWindowInterface;
constexpr PropertyRow kMembers[] = {
    { .member = { "cancelElement", 'cncl', kSharedReadWrite, "object" },
        .accept = asControl,
        .tell = tellButton<&Window::setCancelWidget> },
    { .member = { "center", 'cntr', kSharedMethod, "undefined,window:object" }, .call = center },
    { .member = { "close", 'clos', kSharedMethod, "undefined,return:any" }, .call = close },
    { .member = { "defaultElement", 'dflt', kSharedReadWrite, "object" },
        .accept = asControl,
        .tell = tellButton<&Window::setDefaultWidget> },
    { .member = { "findElement", 'fdel', kSharedMethod, "object,name:string" }, .call = findElement },
    { .member = { "maximized", 'mxmz', kSharedReadWrite, "boolean;;;false" },
        .initial = false,
        .accept = asBoolean,
        .ask = askingWindow<&Window::getMaximized>,
        .tell = tellingWindow<&Window::setMaximized> },
    { .member = { "minimized", 'mnmz', kSharedReadWrite, "boolean;;;false" },
        .initial = false,
        .accept = asBoolean,
        .ask = askingWindow<&Window::getMinimized>,
        .tell = tellingWindow<&Window::setMinimized> },
    { .member = { "opacity", 'opcy', kSharedReadWrite, "number;0;1;1" },
        .initial = 1,
        .accept = asOpacity,
        .ask = askingWindow<&Window::getOpacity>,
        .tell = tellingWindow<&Window::setOpacity> },
    { .member = { "update", 'updt', kSharedMethod, "undefined" }, .call = update },
};
constinit const PropertyTable kTable(kMembers);

}

WindowProperties::WindowProperties()
    : UIElementProperties(kTable)
{
}

}
