#include "toolkit/properties/value_properties.h"

#include "toolkit/elements/element_base.h"
#include "toolkit/peers/ui_widget.h"
#include "toolkit/script_values.h"
#include <algorithm>

namespace Vantix {

namespace {

// Numbers between limits.

double readNumber(ElementBase& element, PropertyID id)
{
    return element.readProperty(id).toNumber();
}

void writeValue(ElementBase& element, const Variant& value)
{
    const double minimum = readNumber(element, kVnProperty_MinValue);
    const double maximum = readNumber(element, kVnProperty_MaxValue);
    element.storeProperty(kVnProperty_Value, std::max(minimum, std::min(getFiniteNumber(value), maximum)));
}

void writeMinimum(ElementBase& element, const Variant& value)
{
    const double minimum = getFiniteNumber(value);
    for (PropertyID id : { kVnProperty_Value, kVnProperty_MaxValue })
        if (readNumber(element, id) < minimum)
            element.storeProperty(id, minimum);
    element.storeProperty(kVnProperty_MinValue, minimum);
}

void writeMaximum(ElementBase& element, const Variant& value)
{
    const double maximum = getFiniteNumber(value);
    for (PropertyID id : { kVnProperty_Value, kVnProperty_MinValue })
        if (readNumber(element, id) > maximum)
            element.storeProperty(id, maximum);
    element.storeProperty(kVnProperty_MaxValue, maximum);
}

// Widgets take and give the three together.
template <double ValueAndLimits::*Member> Variant askValue(ElementBase&, UIWidget& widget)
{
    return widget.getValueAndLimits().*Member;
}
template <double ValueAndLimits::*Member>
bool tellValue(ElementBase& element, UIWidget& widget, const Variant& value)
{
    ValueAndLimits all { readNumber(element, kVnProperty_Value), readNumber(element, kVnProperty_MinValue),
        readNumber(element, kVnProperty_MaxValue) };
    all.*Member = value.toNumber();
    widget.setValueAndLimits(all);
    return true;
}

using Write = void (*)(ElementBase& element, const Variant& value);

constexpr PropertyRow valueRow(Write write)
{
    return { .member = { "value", 'valu', kSharedReadWrite, "number;;;0" },
        .initial = 0,
        .write = write,
        .ask = askValue<&ValueAndLimits::value>,
        .tell = tellValue<&ValueAndLimits::value> };
}
constexpr PropertyRow minimumRow(Write write)
{
    return { .member = { "minvalue", 'mnvl', kSharedReadWrite, "number;;;0" },
        .initial = 0,
        .write = write,
        .ask = askValue<&ValueAndLimits::minimum>,
        .tell = tellValue<&ValueAndLimits::minimum> };
}
constexpr PropertyRow maximumRow(Write write)
{
    return { .member = { "maxvalue", 'mxvl', kSharedReadWrite, "number;;;100" },
        .initial = 1,
        .write = write,
        .ask = askValue<&ValueAndLimits::maximum>,
        .tell = tellValue<&ValueAndLimits::maximum> };
}

constexpr PropertyRow kValueMembers[] = { valueRow(writeValue), minimumRow(writeMinimum),
    maximumRow(writeMaximum) };
constinit const PropertyTable kValueTable(kValueMembers);

template <Write write> void writeFromZero(ElementBase& element, const Variant& value)
{
    write(element, std::max(0.0, getFiniteNumber(value)));
}
void writeZero(ElementBase& element, const Variant&)
{
    writeMinimum(element, 0);
}

constexpr PropertyRow kProgressMembers[] = { valueRow(writeFromZero<writeValue>), minimumRow(writeZero),
    maximumRow(writeFromZero<writeMaximum>) };
constinit const PropertyTable kProgressTable(kProgressMembers);

// Truths.

void writeTruth(ElementBase& element, const Variant& value)
{
    element.storeProperty(kVnProperty_Value, value.toBoolean());
}

void writeRadioTruth(ElementBase& element, const Variant& value)
{
    const std::vector<ElementBase*> group = element.getRadioGroup();
    if (value.toBoolean())
        for (const Ref<ElementBase>& button : std::vector<Ref<ElementBase>>(group.rbegin(), group.rend()))
            if (button.get() != &element)
                button->storeProperty(kVnProperty_Value, false);
    writeTruth(element, value);
}

constexpr PropertyRow truthRow(Write write)
{
    return { .member = { "value", 'valu', kSharedReadWrite, "boolean;;;false" },
        .initial = false,
        .write = write,
        .ask = asking<&UIWidget::getState>,
        .tell = telling<&UIWidget::setState> };
}

constexpr PropertyRow kTruthMembers[] = { truthRow(writeTruth) };
constinit const PropertyTable kTruthTable(kTruthMembers);
constexpr PropertyRow kRadioMembers[] = { truthRow(writeRadioTruth) };
constinit const PropertyTable kRadioTable(kRadioMembers);

// Scrolling.

Variant asDelta(ElementBase&, const Variant& value)
{
    return getNumberArgument(value);
}

template <double ScrollDeltas::*Member> Variant askDelta(ElementBase&, UIWidget& widget)
{
    return widget.getScrollDeltas().*Member;
}
template <double ScrollDeltas::*Member> bool tellDelta(ElementBase&, UIWidget& widget, const Variant& value)
{
    ScrollDeltas deltas = widget.getScrollDeltas();
    deltas.*Member = value.toNumber();
    widget.setScrollDeltas(deltas);
    return true;
}

constexpr PropertyRow kScrollingMembers[] = {
    { .member = { "stepdelta", 'stpd', kSharedReadWrite, "number;0;;1" },
        .initial = 1,
        .accept = asDelta,
        .ask = askDelta<&ScrollDeltas::step>,
        .tell = tellDelta<&ScrollDeltas::step> },
    { .member = { "jumpdelta", 'jmpd', kSharedReadWrite, "number;0" },
        .initial = 1,
        .accept = asDelta,
        .ask = askDelta<&ScrollDeltas::jump>,
        .tell = tellDelta<&ScrollDeltas::jump> },
};
constinit const PropertyTable kScrollingTable(kScrollingMembers);

}

ValueProperties::ValueProperties()
    : UIElementProperties(kValueTable)
{
}

ProgressbarValueProperties::ProgressbarValueProperties()
    : ValueProperties(kProgressTable)
{
}

BoolValueProperties::BoolValueProperties()
    : UIElementProperties(kTruthTable)
{
}

RadioBtnBoolValueProperties::RadioBtnBoolValueProperties()
    : BoolValueProperties(kRadioTable)
{
}

ScrollingProperties::ScrollingProperties()
    : UIElementProperties(kScrollingTable)
{
}

}
