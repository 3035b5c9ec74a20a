#include "toolkit/elements/controls/text_elements.h"

#include "toolkit/properties/component_properties.h"
#include "toolkit/properties/control_properties.h"
#include "toolkit/properties/display_properties.h"
#include "toolkit/properties/geometry_properties.h"
#include "toolkit/properties/text_properties.h"

namespace Vantix {

namespace {

struct Option
{
    const char* name;
    uint32_t bit;
};

// The bits of the creation properties that are given as true.
uint32_t readOptions(const ElementBase& element, std::span<const Option> options)
{
    uint32_t bits = 0;
    for (const Option& option : options)
        if (element.getCreationProperty(option.name).toBoolean())
            bits |= option.bit;
    return bits;
}

// A property of its own, which scripts give with the creation properties too.
void takeJustify(ElementBase& element)
{
    const Variant justify = element.takeCreationProperty("justify");
    if (!justify.isUndefined())
        element.writeProperty(kVnProperty_Justify, justify);
}

}

constinit const ElementClass StaticTextElement::kClass {
    .name = "StaticText",
    .types = { { "statictext" } },
    .interfaceID = 'M  3',
    .attributes = kIsControl | kHasText | kHasMnemonic | kHasGraphics,
    .arguments = { kVnProperty_Text },
    .components = { shared<ComponentProperties>, shared<GeometryProperties>, shared<DisplayProperties>,
        shared<ControlProperties>, shared<TextProperties> },
    .help = { .text = "A text that the user reads.",
        .creationProperties = "multiline:boolean,scrolling:boolean,truncate:\"middle\"|\"end\"",
        .handlers = "onClick" },
};

void StaticTextElement::applyCreationProperties()
{
    static constexpr Option kOptions[] = { { "multiline", kIsMultilineText },
        { "scrolling", kIsScrollingText } };
    ElementBase::applyCreationProperties();
    setAttributes(getAttributes() | readOptions(*this, kOptions));
    takeJustify(*this);
}

constinit const ElementClass EditTextElement::kClass {
    .name = "EditText",
    .types = { { "edittext" } },
    .interfaceID = 'M  (',
    .attributes =
        kIsControl | kHasText | kHasGraphics | kHasBackgroundColors | kHasTextSelection | kTakesFocus,
    .defaultEvent = "onChange",
    .arguments = { kVnProperty_Text },
    .components = { shared<ComponentProperties>, shared<ControlProperties>, shared<GeometryProperties>,
        shared<DisplayProperties>, shared<TextProperties>, shared<TextSelectProperties> },
    .help = { .text =
                  "A text that the user writes. `onChanging` is called at each letter, and `onChange` when "
                  "the user leaves the field or presses Enter, which then does not press OK; neither when "
                  "the script sets `text`. With `enterKeySignalsOnChange` only Enter calls `onChange`. With "
                  "`multiline`, Enter begins a new line only where no OK button waits for it, or with "
                  "`wantReturn` beside it.",
        .creationProperties = "enterKeySignalsOnChange:boolean,multiline:boolean,noecho:boolean,"
                              "readonly:boolean,wantReturn:boolean",
        .handlers = "onChanging,onEnterKey" },
};

void EditTextElement::applyCreationProperties()
{
    static constexpr Option kOptions[] = { { "enterKeySignalsOnChange", kEnterKeySignalsOnChange },
        { "borderless", kBorderless }, { "multiline", kMultiline }, { "noecho", kNoEcho },
        { "readonly", kReadOnly }, { "scrolling", kScrolling }, { "wantReturn", kWantReturn } };
    ElementBase::applyCreationProperties();
    const uint32_t bits = readOptions(*this, kOptions);
    addStyle(bits & kMultiline ? bits : bits & ~kWantReturn);
    takeJustify(*this);
}

}
