#pragma once

#include "toolkit/properties/element_properties.h"
#include "toolkit/properties/property_ids.h"
#include <memory>

namespace Vantix {

// What kind of element it is.
enum Attribute : uint32_t {
    kIsWindow = 0x1,
    kIsContainer = 0x2,
    kIsControl = 0x4,
    // Its shortcut key calls "notify" as well.
    kShortcutNotifies = 0x8,
    kHoldsItems = 0x10,
    kIsScrollbar = 0x20,
    kHasText = 0x40,
    kIsMultilineText = 0x80,
    // The "&" of its text makes its shortcut key.
    kHasMnemonic = 0x100,
    kHasImage = 0x200,
    kHasGraphics = 0x400,
    kHasBackgroundColors = 0x800,
    kHasTextSelection = 0x1000,
    kIsScrollingText = 0x2000,
    kTakesFocus = 0x8000,
    kHasBooleanValue = 0x10000,
    kHasNumericValue = 0x40000,
    kCyclesFocus = 0x400000,
    kHasTitle = 0x1000000,
};

// Bits of the style word: what the creation properties gave. Each class has bits of its own from 0x10 on.
enum Style : uint32_t {
    kHasCreationName = 1,
    kHasCreationStyle = 2,
    kHasCreationTheme = 4,
};

// A component that a class brings to its elements: one for all of them, or one for each.
struct ComponentMaker
{
    UIElementProperties* (*make)() = nullptr;
    bool isShared = true;

    friend bool operator==(const ComponentMaker&, const ComponentMaker&) = default;
};
template <class Component>
constexpr ComponentMaker shared { []() -> UIElementProperties* { return new Component; }, true };
template <class Component>
constexpr ComponentMaker own { []() -> UIElementProperties* { return new Component; }, false };

// A type under which scripts make elements of the class, and the class of the containers that take it: "*"
// for all, the empty text for none, as for windows.
struct ElementType
{
    const char* name = nullptr;
    const char* container = "*";
};

// What the authors of dialogs read of a class, beside its members.
struct ElementHelp
{
    const char* text = "";
    // The names of what "add" takes after the bounds, where the class reads it itself.
    const char* arguments = "";
    // "multiselect:boolean,items:string[]"
    const char* creationProperties = "";
    // "onClose,onMove": beside the default one, and those that come with the attributes.
    const char* handlers = "";
};

// A script class of elements, as data. A control is little more than that:
//
//     class CheckboxElement : public TElement<CheckboxElement>
//     {
//     public:
//         static const ElementClass kClass;
//         using TElement::TElement;
//     };
//
//     constinit const ElementClass CheckboxElement::kClass {
//         .name = "Checkbox",
//         .types = { { "checkbox" } },
//         .interfaceID = 'M  &',
//         .attributes = kIsControl | kShortcutNotifies | kHasText | kHasMnemonic | kHasGraphics | kTakesFocus
//             | kHasBooleanValue,
//         .defaultEvent = "onClick",
//         .arguments = { kVnProperty_Text },
//         .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
//             shared<ControlProperties>, shared<TextProperties>, shared<BoolValueProperties> },
//         .help = { .text = "A box to tick, with a text." },
//     };
//
// The back end makes one of them with its widget creator: that is the prototype, which registers the class
// and its types.
struct ElementClass
{
    const char* name;
    // The first one is that of the prototype.
    ElementType types[8];
    // Under which "getAs" gives the element; 0 for none.
    uint32_t interfaceID = 0;
    uint32_t attributes = 0;
    // The handler that a notification without a name calls.
    const char* defaultEvent = "";
    // The members that take the arguments of "add" after the bounds, in this order. The creation properties
    // follow them.
    PropertyID arguments[4] = {};
    // Where two have the same member, the later one answers.
    ComponentMaker components[12] = {};
    ElementHelp help = {};
};

// The components that all elements of a class share; they go with the last element.
class SharedComponents
{
public:
    static std::shared_ptr<SharedComponents> of(const ElementClass& elementClass);

    // Made when it is first asked for.
    UIElementProperties& get(const ComponentMaker& maker);

private:
    std::vector<std::pair<ComponentMaker, Ref<UIElementProperties>>> m_components;
};

}
