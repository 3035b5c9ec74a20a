/*
 * Turns a script's call of a filter or adjustment into one event that the editor plays on a
 * layer's pixels. playPixelEvent() looks for missing arguments, fills the descriptor from the
 * row's table of arguments, checks the document and the layer, and only then plays the event.
 * put() picks the conversion by the form of the argument, and the helpers above it change units,
 * points and choices into the editor's values.
 */
#include "objectmodel/layers/pixel_event.h"

#include "framework/core/values/numbers.h"
#include "hostactions/active_document.h"
#include "hostactions/events.h"
#include "hostactions/layer_changes.h"
#include "hostactions/units.h"
#include "objectmodel/layers/art_layer.h"
#include "objectmodel/layers/layer_change.h"
#include <charconv>
#include <cmath>

using namespace Plexa;
using VxCore::BasicArray;

CLxHostList hostPoints(const VxCore::BasicArray& points)
{
    CLxHostList list;
    for (const VxCore::Variant& each : points) {
        VxCore::Point point;
        if (convert(each, point) != 0)
            throwError(Fault::IllegalArgument, "Points of two numbers expected");
        CLxHostDescriptor values;
        values.putDouble('Hrzn', point.x);
        values.putDouble('Vrtc', point.y);
        list.putObject('Pnt ', values);
    }
    return list;
}

CLxHostList hostIntegers(const VxCore::BasicArray& numbers)
{
    CLxHostList list;
    for (const VxCore::Variant& each : numbers) {
        int32_t number = 0;
        // convert() gives 0 on success and otherwise an error code, which is thrown as it is.
        if (const int code = convert(each, number))
            throwError(code);
        list.putInteger(number);
    }
    return list;
}

FourCharID HostChoices::find(int number) const
{
    // Places of the table that are not filled hold 0 for both numbers, so without the test of host
    // a script number 0 could match one of them.
    for (const auto& [script, host] : values)
        if (script == number && host)
            return host;
    throwError(Fault::Internal);
}

double EventArgument::getFallback() const
{
    const std::string_view text = hasFallback() ? description.defaultValue : "";
    // from_chars() leaves the number alone when the text is not numeric, so "true" stays 1 and
    // "false" or no text stays 0, while "0.01" becomes 0.01.
    double number = text == "true";
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

namespace {

double partOfDocument(const VxCore::UnitValue& value, UnitAxis axis, const CLxArtLayer& layer)
{
    // The middle of an axis comes as 50 percent and is returned as 0.5.
    return unitValueToHost(value, axis, '#Prc', layer.getDocumentID()) / 100;
}

int32_t wholePixels(const VxCore::UnitValue& value, UnitAxis axis, const CLxArtLayer& layer)
{
    // Truncating alone would turn 2.7 pixels into 2; rounded first, they become 3.
    return Zalmo::truncateToInt32(std::round(unitValueToHost(value, axis, '#Pxl', layer.getDocumentID())));
}

CLxHostDescriptor centerPoint(const UnitPoint& center, const CLxArtLayer& layer)
{
    CLxHostDescriptor point;
    point.putDouble('Hrzn', partOfDocument(center.x, UnitAxis::Horizontal, layer));
    point.putDouble('Vrtc', partOfDocument(center.y, UnitAxis::Vertical, layer));
    return point;
}

int32_t choiceOf(const BasicArray& arguments, uint32_t index, const EventArgument& argument)
{
    // The fallback is a number of the script's enumeration, so put() passes it through find() just
    // like a given one.
    if (argument.hasFallback() && isArgumentMissing(arguments, index))
        return static_cast<int32_t>(argument.getFallback());
    const VariantArg given(arguments, index);
    int32_t number = 0;
    if (const int code = convertEnumValue(*given.get(), argument.description.valueClass, number))
        throwArgumentError(index, code);
    return number;
}

void put(CLxHostDescriptor& event, const EventArgument& argument, const BasicArray& arguments, uint32_t index,
    const CLxArtLayer& layer)
{
    using enum EventArgument::Form;
    const FourCharID key = argument.description.id;
    // Comes before the test for missing arguments, so the argument's own function is called for a
    // missing one too.
    if (argument.form == Own) {
        if (argument.put)
            argument.put(event, arguments, index);
        return;
    }
    // With a fallback the argument goes on instead, and valueOf() or choiceOf() supplies the
    // default.
    if (argument.description.isOptional && !argument.hasFallback() && isArgumentMissing(arguments, index))
        return;
    switch (argument.form) {
    case Own:
        return;
    case Integer:
        return event.putInteger(key, valueOf<IntegerArg>(arguments, index, argument));
    case Number: {
        const double value = valueOf<DoubleArg>(arguments, index, argument);
        return argument.unit ? event.putUnitDouble(key, argument.unit, value) : event.putDouble(key, value);
    }
    case Boolean:
        return event.putBoolean(key, valueOf<BoolArg>(arguments, index, argument));
    case Choice:
        return event.putEnumerated(
            key, argument.choices->hostType, argument.choices->find(choiceOf(arguments, index, argument)));
    case Path:
        return event.putPath(key, FileSpecArg(arguments, index).value());
    case Center:
        return event.putObject(key, 'Pnt ', centerPoint(UnitPointArg(arguments, index).value(), layer));
    case OffsetX:
        return event.putInteger(
            key, wholePixels(UnitValueArg(arguments, index).value(), UnitAxis::Horizontal, layer));
    case OffsetY:
        return event.putInteger(
            key, wholePixels(UnitValueArg(arguments, index).value(), UnitAxis::Vertical, layer));
    }
}

// The first missing one is named, whatever the order in which the event holds them.
void requireArguments(std::span<const EventArgument> expected, const BasicArray& arguments)
{
    for (uint32_t index = 0; index < expected.size(); ++index)
        if (!expected[index].description.isOptional && isArgumentMissing(arguments, index))
            throwArgumentError(index, Fault::RequiredValueMissing);
}

void requirePixels(const CLxArtLayer& layer, PixelEventRow::Text text)
{
    // Tested first, so a hidden text layer gets the error for hidden layers.
    if (!layer.getVisible())
        throwPluginError(Fault::CannotFilterOrAdjustHiddenLayer);
    if (text == PixelEventRow::Text::Refused && layer.isTextLayer())
        throwPluginError(Fault::CannotAdjustTextLayer);
}

}

void playPixelEvent(const PixelEventRow& row, CLxArtLayer& layer, const BasicArray& arguments)
{
    requireArguments(row.arguments, arguments);
    CLxHostDescriptor event;
    // Two passes over one table: the arguments marked by first(), then the others. The index stays
    // that of the script's argument, wherever the event holds the value.
    for (const bool isFirst : { true, false })
        for (uint32_t index = 0; index < row.arguments.size(); ++index)
            if (row.arguments[index].comesFirst == isFirst)
                put(event, row.arguments[index], arguments, index, layer);

    requireFrontmostDocumentOf(layer);
    requirePixels(layer, row.text);
    // Lives until the function returns, so it spans both complete() and the playing of the event.
    const LayerChange change(layer);
    if (row.complete)
        row.complete(layer, arguments, event);
    const TypeID id = row.event.stringID ? TypeID(row.event.stringID) : TypeID(row.event.code);
    layerChanges().addPixelEvent(id);
    // Holds for rows without arguments and for calls whose optional arguments are all missing,
    // unless complete() has put something in.
    if (event.getCount() == 0)
        playEventNoArgs(id);
    else
        playEvent(id, event);
}
