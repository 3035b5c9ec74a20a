/*
 * Describes the members that elements share and the rules for writing them. The rows of the table
 * tie a member to its functions: accept checks a script's value and returns the form to keep,
 * write does the storing itself, and ask and tell connect the member with the widget. Values that
 * break a rule end in a RuntimeError. The enabled state and the two directions also reach the
 * children when the element is a container.
 */
#include "toolkit/properties/component_properties.h"

#include "toolkit/elements/element_base.h"
#include "toolkit/layout/alignment.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/script_values.h"

namespace Vantix {

namespace {

// A number or a name for each direction, or the name that stands for both.
Variant asAlignment(ElementBase&, const Variant& value)
{
    // A value that is no array is kept as text without a check against the known names.
    auto array = variantToArray(value);
    if (!array)
        return value.toString();
    if (array->length() < 2)
        throw RuntimeError(VxCore::kBadArgument, value);
    for (std::size_t i = 0; i < 2; ++i) {
        const Variant item = (*array)[i];
        // Text entries stay as they are; others must be known alignments and are replaced by their
        // names. Entries after the second are left alone.
        if (item.isString())
            continue;
        const NamedNumber* alignment = findNamed(kAlignments, item);
        if (!alignment)
            throw RuntimeError(VxCore::kBadArgument, item);
        array->put(i, alignment->name);
    }
    return *array;
}

Variant asCreationProperties(ElementBase&, const Variant& value)
{
    const Ref<LiveObject> properties = variantToLiveObject(value);
    if (!properties)
        throw RuntimeError(VxCore::kWrongType, value);
    return properties;
}

Variant asHelpTip(ElementBase&, const Variant& value)
{
    // Null becomes an empty tip instead of being turned into text and localized.
    return value.isNull() ? String() : value.toString().localize();
}

Variant asFirstType(ElementBase& element, const Variant& value)
{
    // The type can be written as long as no value is stored; after that a second write throws.
    if (element.hasPropertyValue(kVnProperty_Type))
        throw RuntimeError(VxCore::kFailed, "Can not redefine an element's type");
    return value.toString();
}

void writeEnabled(ElementBase& element, const Variant& value)
{
    const bool isEnabled = value.toBoolean();
    if (!element.isContainer())
        return element.storeProperty(kVnProperty_Enabled, isEnabled);
    // A container does not store the value here but hands it to its children, and just when it
    // changes. An undefined state counts as enabled, like the initial value in the table: writing
    // true then does nothing, writing false disables the children.
    const Variant present = element.readProperty(kVnProperty_Enabled);
    if (isEnabled != (present.isUndefined() || present.toBoolean()))
        element.setChildrenEnabled(isEnabled);
}

// Null is the direction of the container around.
template <uint32_t ID> void writeDirection(ElementBase& element, const Variant& value)
{
    // The number is stored even if the script gave a name, so that readers such as tellDirection()
    // can compare numbers.
    Variant direction = nullptr;
    if (!value.isMissing()) {
        const NamedNumber* known = findNamed(kWritingDirections, value);
        if (!known)
            throw RuntimeError(VxCore::kBadArgument, value);
        direction = known->number;
    }
    element.storeProperty(ID, direction);
    // This has to follow the storing, as spreadDirection() is told the id and not the new value.
    if (element.isContainer())
        element.spreadDirection(ID);
}

template <uint32_t ID, void (UIWidget::*Setter)(bool)>
bool tellDirection(ElementBase& element, UIWidget& widget, const Variant& value)
{
    // The widget needs a definite direction, so a missing value is replaced by the inherited one.
    // Direction 0 calls the setter with true, any other number with false.
    const Variant direction = value.isMissing() ? element.getInheritedValue(ID, nullptr) : value;
    (widget.*Setter)(direction.toInteger() == 0);
    return true;
}

Variant toSource(ElementBase& element, const BasicArray&)
{
    return element.getElementType() + " { " + element.appendPropertySource() + " }";
}

// The id given to writeDirection and tellDirection must be that of the row. They store and look up
// under it, so a wrong one would change the other direction.
constexpr PropertyRow kMembers[] = {
    { .member = { "alignment", 'alin', kSharedReadWrite, "string;;;center" }, .accept = asAlignment },
    { .member = { "children", 'chld', kSharedReadOnly, "object;;;;true" } },
    { .member = { "properties", 'cprp', kSharedReadWrite, "object" }, .accept = asCreationProperties },
    { .member = { "enabled", 'enbl', kSharedReadWrite, "boolean;;;true" },
        .initial = true,
        .write = writeEnabled,
        .ask = asking<&UIWidget::getEnabled>,
        .tell = telling<&UIWidget::setEnabled> },
    { .member = { "helpTip", 'htip', kSharedReadWrite, "string" },
        .initial = "",
        .accept = asHelpTip,
        .tell = telling<&UIWidget::setHelpTip> },
    { .member = { "indent", 'indt', kSharedReadWrite, "number;0;;0" }, .accept = asUnsigned },
    { .member = { "layoutDirection", 'ldir', kSharedReadWrite | VxCore::kReservedMark, "number" },
        .write = writeDirection<'ldir'>,
        .tell = tellDirection<'ldir', &UIWidget::setLayoutDirection> },
    { .member = { "parent", 'prnt', kSharedReadOnly, "object" } },
    { .member = { "textDirection", 'tdir', kSharedReadWrite, "number" },
        .write = writeDirection<'tdir'>,
        .tell = tellDirection<'tdir', &UIWidget::setTextDirection> },
    { .member = { "window", 'wind', kSharedReadOnly, "object" } },
    { .member = { "toSource", '2src', kSharedMethod, "string" }, .call = toSource },
    { .member = { "type", 'type', kSharedReadWrite, "string" }, .accept = asFirstType },
    { .member = { "", 'name', VxCore::kReadOnlyProperty | VxCore::kReservedMark, nullptr } },
};
// Set up at compile time, so the table is ready before constructors of other static objects run.
constinit const PropertyTable kTable(kMembers);

}

ComponentProperties::ComponentProperties()
    : UIElementProperties(kTable)
{
}

}
