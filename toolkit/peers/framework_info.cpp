#include "toolkit/peers/framework_info.h"

#include "toolkit/elements/element_base.h"
#include "toolkit/events/key_state.h"
#include <algorithm>

namespace Vantix {

namespace {

// What a class is like unless the platform says otherwise. Panels have measures for each type.
struct ClassDefaults
{
    const char* name;
    Size preferredSize;
    const char* orientation = "";
};
constexpr ClassDefaults kDefaults[] = {
    { "Window", { 50, 30 }, "column" },
    { "Panel", { 1, 1 }, "column" },
    { "Group", { 1, 1 }, "row" },
    { "StaticText", { 80, 20 } },
    { "EditText", { 80, 20 } },
    { "Button", { 100, 20 } },
    { "Image", { 40, 40 } },
    { "IconButton", { 40, 40 } },
    { "RadioButton", { 80, 20 } },
    { "Checkbox", { 80, 20 } },
    { "Scrollbar", { 120, 16 } },
    { "Slider", { 120, 16 } },
    { "Progressbar", { 120, 16 } },
    { "ListItem", { 80, 20 } },
    { "DropDownList", { 80, 20 } },
    { "ListBox", { 80, 80 } },
};

const ClassDefaults* findDefaults(const String& className)
{
    const auto* found = std::find_if(std::begin(kDefaults), std::end(kDefaults),
        [&](const ClassDefaults& each) { return className == each.name; });
    return found == std::end(kDefaults) ? nullptr : found;
}

struct ContainerDefaults
{
    const char* className;
    // Null for all other types.
    const char* type;
    VxCore::Rect margins;
    int spacing;
};
constexpr ContainerDefaults kContainers[] = {
    { "Window", nullptr, { 15, 15, 15, 15 }, 15 },
    { "Panel", "tabbedpanel", { 0, 0, 0, 0 }, 10 },
    { "Panel", "tab", { 5, 5, 5, 5 }, 5 },
    { "Panel", nullptr, { 15, 10, 15, 10 }, 10 },
    { "Group", nullptr, { 0, 0, 0, 0 }, 10 },
};

const ContainerDefaults& defaultsOf(const ElementBase& element)
{
    static constexpr ContainerDefaults kNone {};
    const auto* found =
        std::find_if(std::begin(kContainers), std::end(kContainers), [&](const ContainerDefaults& each) {
            return element.getClassName() == each.className
                && (!each.type || element.getElementType() == each.type);
        });
    return found == std::end(kContainers) ? kNone : *found;
}

}

Size FrameworkInfo::getScreenSize() const
{
    const VxCore::Rect screen = getMainScreenBounds();
    return { VxCore::toInt32(screen.right - screen.left), VxCore::toInt32(screen.bottom - screen.top) };
}

Size FrameworkInfo::getElementPreferredSize(ElementBase& element) const
{
    constexpr int kMostRows = 4;
    Size size;
    getDefaultPreferredSize(element.getClassName(), size);
    if (element.getClassName() != "ListBox")
        return size;
    const bool hasItems = !element.readProperty(kVnProperty_Items).isUndefined();
    const int rows = hasItems ? static_cast<int>(element.getChildren().size()) : kMostRows;
    return { size.width, 20 * std::clamp(rows, 1, kMostRows) };
}

bool FrameworkInfo::getDefaultPreferredSize(const String& className, Size& size) const
{
    const ClassDefaults* defaults = findDefaults(className);
    size = defaults ? defaults->preferredSize : Size { 80, 40 };
    return defaults;
}

Size FrameworkInfo::getListItemSize(ElementBase&) const
{
    Size size;
    getDefaultPreferredSize("ListItem", size);
    return size;
}

VxCore::Rect FrameworkInfo::getDefaultMargins(ElementBase& element) const
{
    return defaultsOf(element).margins;
}

FrameworkInfo::Spacing FrameworkInfo::getDefaultSpacing(ElementBase& element) const
{
    const int spacing = defaultsOf(element).spacing;
    return { spacing, spacing };
}

Size FrameworkInfo::getWindowTypeInset(ElementBase& element) const
{
    const ElementBase* window = element.getWindow();
    const bool isPalette = window && window->getElementType().view().ends_with(u"palette");
    return isPalette ? Size { 5, 5 } : Size { 10, 10 };
}

String FrameworkInfo::getDefaultOrientation(ElementBase& element) const
{
    const ClassDefaults* defaults = findDefaults(element.getClassName());
    return defaults ? defaults->orientation : "";
}

KeyState FrameworkInfo::getKeyState() const
{
    return {};
}

}
