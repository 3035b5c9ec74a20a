/*
 * Makes elements whose abilities follow from an attribute word, both for the built-in class
 * "Custom" and for classes that the application defines at run time. For "Custom" the word is
 * looked up by type; a defined class brings its own in a DefinedClass, which its elements share
 * through an ElementClassHolder. In either case typeChanged() turns the attributes into components
 * by way of kAbilities. defineClass() registers a first element without a parent, and
 * newInstance() passes the holder on from there.
 */
#include "toolkit/elements/controls/custom_element.h"

#include "toolkit/properties/childname_properties.h"
#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/container_properties.h"
#include "toolkit/properties/control_properties.h"
#include "toolkit/properties/display_properties.h"
#include "toolkit/properties/geometry_properties.h"
#include "toolkit/properties/image_properties.h"
#include "toolkit/properties/text_properties.h"
#include "toolkit/properties/value_properties.h"

namespace Vantix {

// ControlProperties is missing from the components although kIsControl is set, because
// typeChanged() attaches it as an ability.
constinit const ElementClass CustomElement::kClass {
    .name = "Custom",
    .types = { { "customView" }, { "customButton" }, { "customBoundedValue" } },
    .attributes = kIsControl | kHasGraphics,
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties> },
    .help = { .text = "An element that draws itself in `onDraw`. A `\"customButton\"` has a `text` and a "
                      "`value` too, and a `\"customBoundedValue\"` the members of a slider." },
};

namespace {

// Read when a class is defined, so a later change does not reach classes that exist already.
constinit WidgetCreator theWidgetCreator = nullptr;

// What the types of "Custom" have beside the attributes of the class.
struct CustomType
{
    const char* name;
    uint32_t attributes;
};
// Together with the bits of the class, "customView" gets ControlProperties and ImageProperties,
// for example. A type that is not listed has the bits of the class alone.
constexpr CustomType kCustomTypes[] = {
    { "customView", kHasImage | kHasBackgroundColors },
    { "customButton",
        kShortcutNotifies | kHasText | kHasMnemonic | kHasImage | kHasBackgroundColors | kTakesFocus
            | kHasBooleanValue },
    { "customBoundedValue", kHasMnemonic | kHasBackgroundColors | kTakesFocus | kHasNumericValue },
};

uint32_t attributesOf(const String& type)
{
    for (const CustomType& each : kCustomTypes)
        if (type == each.name)
            return CustomElement::kClass.attributes | each.attributes;
    return CustomElement::kClass.attributes;
}

// What an attribute brings to the element.
struct Ability
{
    Attribute attribute;
    ComponentMaker component;
};
// Components are attached in this order, so the order of the rows matters. A bit without a row,
// such as kTakesFocus, brings no component.
constexpr Ability kAbilities[] = {
    { kIsControl, shared<ControlProperties> },
    { kHasText, shared<TextProperties> },
    { kHasTextSelection, shared<TextSelectProperties> },
    { kHasImage, shared<ImageProperties> },
    // Of the two kinds of "value" the number wins.
    { kHasBooleanValue, shared<BoolValueProperties> },
    { kHasNumericValue, shared<ValueProperties> },
};

struct DefinedClass : ElementClass
{
    DefinedClass(const String& className, const String& typeName, uint32_t attributeWord)
        : ElementClass(CustomElement::kClass)
        , className(className.toUtf8())
        , typeName(typeName.toUtf8())
    {
        // The table points into this object's own strings, so a DefinedClass must not be copied or
        // moved: the pointers would still lead to the old one. The parameter hides the member,
        // hence "this->".
        name = this->className.c_str();
        types[0] = { this->typeName.c_str() };
        attributes = attributeWord;
        // A container's five components overwrite the three copied from "Custom", starting at the
        // first slot.
        if (attributes & kIsContainer)
            std::ranges::copy(
                std::array { own<ChildnameProperties>, shared<ComponentProperties>,
                    shared<ContainerProperties>, shared<GeometryProperties>, shared<DisplayProperties> },
                components);
    }

    std::string className;
    std::string typeName;
};

}

CustomElement::CustomElement(WidgetCreator creator)
    : ElementBase(kClass, creator)
{
}

CustomElement::CustomElement(const ElementClassHolder& holder, const String& type, ElementBase* parent)
    : ElementClassHolder(holder)
    , ElementBase(holder.elementClass ? *holder.elementClass : kClass, type, parent)
{
    // Needed here so that a new element has its abilities before newInstance() applies the
    // arguments.
    CustomElement::typeChanged(type);
}

void CustomElement::defineClass(
    const String& className, const String& type, uint32_t attributes, VxCore::Listener* listener)
{
    ElementRegistry& registry = ElementRegistry::get();
    // Before anything has changed.
    registry.requireNewType(type, "*");
    const ElementClassHolder holder { std::make_shared<DefinedClass>(className, type, attributes) };
    registry.setWidgetCreator(className, {}, theWidgetCreator);
    // This element holds the class by its shared pointer, which keeps the table alive after the
    // local holder is gone.
    registry.addClass(className, *newObject<CustomElement>(holder, type, nullptr));
    registry.addType(type, className, "*", listener);
}

void CustomElement::setWidgetCreator(WidgetCreator creator)
{
    theWidgetCreator = creator;
}

Ref<ElementBase> CustomElement::newInstance(
    ElementBase& parent, const String& type, const BasicArray& arguments)
{
    const auto element = newObject<CustomElement>(static_cast<ElementClassHolder&>(*this), type, &parent);
    element->applyArguments(arguments);
    return element;
}

void CustomElement::typeChanged(const String& type)
{
    // All earlier abilities go before new ones come. From "customView" to "customBoundedValue",
    // the control and image components are removed, then control and number value attached.
    for (UIElementProperties* ability : std::exchange(m_abilities, {}))
        removeComponent(ability);
    // A defined class keeps its attributes whatever the type. For "Custom" they have to be set
    // before has() is asked below.
    if (!elementClass)
        setAttributes(attributesOf(type));
    for (const Ability& ability : kAbilities)
        if (has(ability.attribute))
            m_abilities.push_back(&attach(ability.component));
}

}
