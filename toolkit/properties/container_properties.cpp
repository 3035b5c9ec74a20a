/*
 * Defines the members of containers: their layout settings and the methods that add and remove
 * children. The read functions fill in a platform default while a setting is undefined, and the
 * accept functions check or convert what scripts write. add() creates the child, applies its
 * resource text, creates its widgets and sets its bounds before inserting it, and takes it out
 * again if one of these steps throws. remove() finds the child by index, element or name. A new
 * container gets its layout manager in initialize().
 */
#include "toolkit/properties/container_properties.h"

#include "toolkit/elements/windows/window_element.h"
#include "toolkit/layout/auto_layout_manager.h"
#include "toolkit/layout/geometry_values.h"
#include "toolkit/peers/factory.h"
#include "toolkit/properties/geometry_properties.h"
#include "toolkit/script_values.h"
#include "toolkit/text_utilities.h"
#include <algorithm>
#include <array>

namespace Vantix {

namespace {

// Defaults of the platform.

void readAlignChildren(ElementBase& element, Variant& value)
{
    // Just undefined calls for the default; null or a stored value passes through unchanged.
    if (value.isUndefined())
        value = frameworkInfo().getDefaultAlignment(element);
}

void readMargins(ElementBase& element, Variant& value)
{
    // The platform's margins are converted to script units before they are wrapped in a new
    // object.
    if (value.isUndefined())
        value = newObject<Margins>(toScriptUnits(frameworkInfo().getDefaultMargins(element)));
}

void readOrientation(ElementBase& element, Variant& value)
{
    if (value.isUndefined())
        value = frameworkInfo().getDefaultOrientation(element);
}

void readSpacing(ElementBase& element, Variant& value)
{
    if (!value.isUndefined())
        return;
    const FrameworkInfo::Spacing spacing = frameworkInfo().getDefaultSpacing(element);
    // The default depends on the orientation, so it can change with it as long as no spacing is
    // set. An undefined orientation counts as a row; "column", for example, gets spacing.other.
    const Variant orientation = element.readProperty(kVnProperty_Orientation);
    const bool isRow = orientation.isUndefined() || orientation.toString() == "row";
    value = isRow ? spacing.row : spacing.other;
}

// Values that scripts write.

Variant asAlignChildren(ElementBase&, const Variant& value)
{
    const auto array = variantToArray(value);
    if (!array)
        return value.toString();
    // An array needs exactly two entries, but the entries themselves are not checked here. A
    // single value is kept as text.
    if (array->length() != 2)
        throw RuntimeError(VxCore::kBadArgument, value);
    return *array;
}

Variant asSpacing(ElementBase&, const Variant& value)
{
    // Negative numbers become 0, so -5 is kept as 0.
    return std::max(value.toInteger(), 0);
}

Variant asLayout(ElementBase&, const Variant& value)
{
    if (!value.isNull() && !value.isLiveObject() && !value.isScriptObject())
        throw RuntimeError(VxCore::kNoObject, value);
    return value;
}

// Methods.

bool isOrHasButton(ElementBase& element, const char* name)
{
    // A button is compared by its own name and text. A container is searched for a button inside
    // it, because add() may bring in a whole group with its buttons at once.
    if (element.getClassName() == "Button")
        return element.readProperty(kVnProperty_Name).toString().ucmp(name) == 0
            || element.readProperty(kVnProperty_Text).toString().ucmp(name) == 0;
    using enum ElementBase::Match;
    return element.isContainer() && std::ranges::any_of(std::array { Name, Text, Member }, [&](auto match) {
        return element.findElementByClassAndText("Button", name, match) != nullptr;
    });
}

// A dialog that was shown without a default or a cancel button, or has lost it, may get one now. The user
// sees at once what Return presses. The whole dialog is searched only then, not for each new element.
void lookForButtonsIn(ElementBase& child)
{
    if (!isOrHasButton(child, WindowElement::kDefaultElementName)
        && !isOrHasButton(child, WindowElement::kCancelElementName))
        return;
    auto* window = elementAs<WindowElement>(child.getWindow());
    // One of the two having been worked out is enough to search again, and
    // findDefaultAndCancelElements() then looks for both.
    if (window
        && (window->isWorkedOut(kVnProperty_DefaultElement)
            || window->isWorkedOut(kVnProperty_CancelElement)))
        window->findDefaultAndCancelElements();
}

Variant add(ElementBase& container, const BasicArray& arguments)
{
    if (!container.isContainer())
        throw RuntimeError(VxCore::kFailed, ": Can only add() to a container element");
    if (arguments.isEmpty())
        throw RuntimeError(kTypeRequired);

    String type;
    String resourceText;
    const bool hasText = splitTypeSpecification(arguments[0].toString(), type, resourceText);
    if (!container.isTypeRegisteredAnywhere(type))
        throw RuntimeError(kUnknownType, type);
    Array creationArguments;
    // The first two arguments are the type and the bounds, so the child's own start at index 2:
    // add("button", undefined, "OK") passes on just "OK". With a resource text they are ignored,
    // as the text describes the child.
    for (std::size_t i = 2; !hasText && i < arguments.length(); ++i)
        creationArguments.append(arguments[i]);

    const Ref<ElementBase> child = container.createChild(type, creationArguments);
    try {
        if (hasText)
            child->applyResourceText(resourceText);
        // Widgets are created now just if the container has a valid one already. By then the
        // resource text has been applied, so its values are there when the widgets are made.
        Error error;
        if (container.hasValidWidget() && child->createWidgets(&error))
            throw RuntimeError(error);
        // Bounds from the argument come last and so win over those from the resource text.
        if (!arguments[1].isUndefined())
            putBounds(*child, arguments[1]);
    } catch (...) {
        // The reference held in child keeps the element alive during this removal. The error then
        // goes on to the caller.
        container.removeChild(*child);
        throw;
    }
    container.insertChild(*child, -1);
    // This has to wait until the child is inserted, as the search goes through the window that the
    // child belongs to.
    lookForButtonsIn(*child);
    return child;
}

ElementBase* findChild(ElementBase& container, const Variant& wanted, const BasicArray& arguments)
{
    const auto& children = container.getChildren();
    // With three children the indexes 0 to 2 are valid. An empty container has the upper limit -1,
    // so no index fits.
    if (wanted.isNumber())
        return children[static_cast<std::size_t>(
            getIntegerInRange(wanted, 0, static_cast<int32_t>(children.size()) - 1))];

    Variant found = wanted;
    if (!wanted.isLiveObject()) {
        // A name is first tried as a member, and just if there is none as an argument for the
        // container's "find" method. A member that holds no object, such as "spacing", gives null,
        // and remove() then does nothing.
        const bool isMember = container.get(wanted.toString(), found) == VxCore::kDone;
        if (isMember && !found.isLiveObject())
            return nullptr;
        if (!isMember)
            container.call("find", arguments, found);
    }
    // A name may be that of any member: "parent" is an element, but no child.
    ElementBase* child = elementOf(found);
    if (std::find(children.begin(), children.end(), child) == children.end())
        throw RuntimeError(VxCore::kBadArgument, wanted);
    return child;
}

Variant remove(ElementBase& container, const BasicArray& arguments)
{
    if (ElementBase* child = findChild(container, getRequiredArgument(arguments, 0), arguments))
        container.removeChild(*child);
    return {};
}

constexpr PropertyRow kMembers[] = {
    { .member = { "add", 'add ', kSharedMethod, "object,type:string,bounds:object,optional:any" },
        .call = add },
    { .member = { "alignChildren", 'alch', kSharedReadWrite, "string;;;center" },
        .accept = asAlignChildren,
        .read = readAlignChildren },
    { .member = { "children", 'chld', kSharedReadOnly, "object;;;;true" } },
    { .member = { "layout", 'laot', kSharedReadWrite, "LayoutManager" }, .accept = asLayout },
    { .member = { "margins", 'mrgn', kSharedReadWrite, "number" },
        .accept = asValue<Margins, 'mrgn'>,
        .read = readMargins,
        .isBound = true },
    { .member = { "orientation", 'ornt', kSharedReadWrite, "string" },
        .accept = asText,
        .read = readOrientation },
    { .member = { "remove", 'remv', kSharedMethod, "undefined,index:number" }, .call = remove },
    { .member = { "spacing", 'spcg', kSharedReadWrite, "number" }, .accept = asSpacing, .read = readSpacing },
};
constinit const PropertyTable kTable(kMembers);

}

ContainerProperties::ContainerProperties()
    : UIElementProperties(kTable)
{
}

void ContainerProperties::initialize(ElementBase& element)
{
    // The manager goes in through the ordinary property, so a script can later put another object
    // or null in its place.
    element.put(kVnProperty_Layout, newAutoLayoutManager(element), nullptr);
}

Variant findChildByText(ElementBase& container, const BasicArray& arguments)
{
    const Variant wanted = getRequiredArgument(arguments, 0);
    // The loop runs over a copy, so it stays valid even if reading a text changes the list of
    // children. The first match in order wins.
    for (const Ref<ElementBase>& child : container.copyOfChildren()) {
        Variant text;
        // A child whose text cannot be read ends the whole search with an error rather than being
        // skipped.
        throwIfFailed(child->get(kVnProperty_Text, text, nullptr));
        if (text.toString() == wanted.toString())
            return child;
    }
    return nullptr;
}

}
