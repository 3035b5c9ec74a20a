#pragma once

#include "exposure/arguments.h"
#include "exposure/script_class.h"
#include "hostactions/host_descriptor.h"
#include "hostactions/host_list.h"
#include "objectmodel/layers/art_layer.h"

// Filters and adjustments have the editor play one event on the layer's pixels. Their arguments go into the
// event under keys of its own:
//
//     constexpr EventArgument kMotionBlur[] = { integer("Angle", 'Angl'), pixels("Radius", 'Dstn') };
//     ...
//     filter("applyMotionBlur", 'F003', 'MtnB', kArguments<kMotionBlur>),

// Numbers of a script's enumeration as values of the editor's.
struct HostChoices
{
    FourCharID hostType;
    std::pair<int, FourCharID> values[6];

    FourCharID find(int number) const;
};

struct EventArgument
{
    // Puts what one argument means, alone or with those that follow it.
    using Put = void (*)(CLxHostDescriptor& event, const VxCore::BasicArray& arguments, uint32_t index);
    enum class Form { Own, Integer, Number, Boolean, Choice, Path, Center, OffsetX, OffsetY };

    // "25", "0.01" or "true", and the number of a choice: programs read it in the description.
    constexpr EventArgument orElse(const char* value) const
    {
        EventArgument argument = *this;
        argument.description = description.optional(value);
        return argument;
    }
    bool hasFallback() const { return description.defaultValue; }
    double getFallback() const;
    // Nothing goes into the event for one that is missing.
    constexpr EventArgument optional() const
    {
        EventArgument argument = *this;
        argument.description.isOptional = true;
        return argument;
    }
    constexpr EventArgument help(const char* text) const
    {
        EventArgument argument = *this;
        argument.description.helpText = text;
        return argument;
    }
    // The event holds it before the arguments of the other rows.
    constexpr EventArgument first() const
    {
        EventArgument argument = *this;
        argument.comesFirst = true;
        return argument;
    }

    Plexa::ParameterDescription description;
    Form form;
    FourCharID unit = 0;
    const HostChoices* choices = nullptr;
    Put put = nullptr;
    bool comesFirst = false;
};

constexpr EventArgument integer(const char* name, int key)
{
    return { Plexa::parameter(name, key, 'long'), EventArgument::Form::Integer };
}
constexpr EventArgument number(const char* name, int key)
{
    return { Plexa::parameter(name, key, 'doub'), EventArgument::Form::Number };
}
constexpr EventArgument pixels(const char* name, int key)
{
    return { Plexa::parameter(name, key, 'doub'), EventArgument::Form::Number, '#Pxl' };
}
constexpr EventArgument percent(const char* name, int key)
{
    return { Plexa::parameter(name, key, 'doub'), EventArgument::Form::Number, '#Prc' };
}
constexpr EventArgument boolean(const char* name, int key)
{
    return { Plexa::parameter(name, key, 'bool'), EventArgument::Form::Boolean };
}
constexpr EventArgument file(const char* name, int key)
{
    return { Plexa::parameter(name, key, 'fss '), EventArgument::Form::Path };
}
constexpr EventArgument choice(const char* name, int key, int enumType, const HostChoices& choices)
{
    return { Plexa::parameter(name, key, 'enum', enumType), EventArgument::Form::Choice, 0, &choices };
}
// A point of the document, from 0 to 1 on each axis.
constexpr EventArgument center(const char* name, int key)
{
    return { Plexa::parameter(name, key, 'UPt '), EventArgument::Form::Center };
}
// What no other form fits. Without a function the event does not hold it.
constexpr EventArgument own(const Plexa::ParameterDescription& description, EventArgument::Put put = nullptr)
{
    return { .description = description, .form = EventArgument::Form::Own, .put = put };
}

// The arguments of a method, and the same as the class describes them.
struct EventArguments
{
    std::span<const EventArgument> arguments;
    std::span<const Plexa::ParameterDescription> descriptions;
};
template <const auto& arguments>
inline constexpr auto kDescriptions = [] {
    std::array<Plexa::ParameterDescription, std::size(arguments)> descriptions {};
    for (std::size_t i = 0; i < descriptions.size(); ++i)
        descriptions[i] = arguments[i].description;
    return descriptions;
}();
template <const auto& arguments>
inline constexpr EventArguments kArguments { arguments, kDescriptions<arguments> };

struct PixelEventRow
{
    // Puts what takes the layer, or all arguments.
    using Complete = void (*)(
        CLxArtLayer& layer, const VxCore::BasicArray& arguments, CLxHostDescriptor& event);
    enum class Text : bool { Refused, Allowed };

    constexpr bool isAnswered() const { return event.isGiven(); }
    constexpr PixelEventRow available(
        Plexa::Presence terminology, Plexa::Presence com, Plexa::Presence javaScript) const
    {
        PixelEventRow row = *this;
        row.description = description.available(terminology, com, javaScript);
        return row;
    }
    constexpr PixelEventRow notInTerminology() const
    {
        return available(Plexa::kAbsent, Plexa::kListed, Plexa::kListed);
    }

    Plexa::MemberDescription description;
    Plexa::HostKey event;
    Text text;
    std::span<const EventArgument> arguments;
    Complete complete = nullptr;
};

constexpr PixelEventRow pixelEvent(PixelEventRow::Text text, const char* name, int id, Plexa::HostKey event,
    const EventArguments& arguments, PixelEventRow::Complete complete)
{
    return { Plexa::method(name, id, arguments.descriptions).unlistedInTerminology(), event, text,
        arguments.arguments, complete };
}
constexpr PixelEventRow filter(const char* name, int id, Plexa::HostKey event,
    const EventArguments& arguments = {}, PixelEventRow::Complete complete = nullptr)
{
    return pixelEvent(PixelEventRow::Text::Allowed, name, id, event, arguments, complete);
}
constexpr PixelEventRow adjustment(const char* name, int id, Plexa::HostKey event,
    const EventArguments& arguments = {}, PixelEventRow::Complete complete = nullptr)
{
    return pixelEvent(PixelEventRow::Text::Refused, name, id, event, arguments, complete);
}

// Error 1220 for what is no point of two numbers.
CLxHostList hostPoints(const VxCore::BasicArray& points);
CLxHostList hostIntegers(const VxCore::BasicArray& numbers);

// Numbers, switches and choices have numbers for those that are missing.
template <class Argument>
auto valueOf(const VxCore::BasicArray& arguments, uint32_t index, const EventArgument& argument)
{
    using Value = std::remove_cvref_t<decltype(std::declval<Argument>().value())>;
    return Argument(arguments, index, argument.hasFallback() ? Plexa::kOptional : Plexa::kRequired)
        .valueOr(static_cast<Value>(argument.getFallback()));
}

void playPixelEvent(const PixelEventRow& row, CLxArtLayer& layer, const VxCore::BasicArray& arguments);

template <>
inline constexpr Plexa::RowFunctions Plexa::kRowFunctions<PixelEventRow> = {
    .call =
        [](const void* row, VxCore::LiveObject& object, const VxCore::BasicArray& arguments,
            VxCore::Variant&) {
            playPixelEvent(*static_cast<const PixelEventRow*>(row), Plexa::RowTarget<CLxArtLayer>::of(object),
                arguments);
            return true;
        },
};
