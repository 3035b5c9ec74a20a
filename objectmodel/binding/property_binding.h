#pragma once

#include "objectmodel/binding/host_members.h"
#include "objectmodel/binding/method_binding.h"

// Lets C++ functions answer for properties of scripts, as method_binding.h does for methods:
//     { property("mode", 'OMde', Kind::ReadOnly, 'enum', 'e080'), reading<&CLxDocument::getMode> },
// A row with a host key needs no function for reading.
namespace Plexa {

template <class Object> struct PropertyRow
{
    MemberDescription description;
    void (*read)(Object&, VxCore::Variant&) = nullptr;
    void (*write)(Object&, const VxCore::Variant&) = nullptr;
};

template <auto Getter, class Object> void reading(Object& object, VxCore::Variant& value)
{
    putResult(value, std::invoke(Getter, object));
}

template <class Class, class Parameter>
std::remove_cvref_t<Parameter> parameterOf(void (Class::*)(Parameter));

// With the errors of arguments when there is no value. Null is an object that the setter judges.
template <auto Setter, class Object> void writingGiven(Object& object, const VxCore::Variant& value)
{
    using Parameter = decltype(parameterOf(Setter));
    if constexpr (std::is_pointer_v<Parameter>)
        std::invoke(
            Setter, object, ObjectArg<std::remove_const_t<std::remove_pointer_t<Parameter>>>(value).get());
    else
        std::invoke(Setter, object, Argument<Parameter>(value).value());
}

// With error 1200 instead, except for numbers.
template <auto Setter, class Object> void writing(Object& object, const VxCore::Variant& value)
{
    using Parameter = decltype(parameterOf(Setter));
    if (!std::is_floating_point_v<
            Parameter> && (std::is_pointer_v<Parameter> ? value.isUndefined() : value.isMissing()))
        throwMissingValue();
    writingGiven<Setter>(object, value);
}

// The bodies of getProperty and putProperty.
template <class Object, std::size_t Properties>
bool getPropertyOf(const PropertyRow<Object> (&properties)[Properties], Object& object, FourCharID id,
    VxCore::Variant& value)
{
    const auto row = std::ranges::find(properties, id, [](const auto& row) { return row.description.id; });
    if (row == std::end(properties))
        return false;
    if (!row->read) {
        if constexpr (std::is_base_of_v<CLxTargetGenerator, Object>)
            return readHostMember(CLxActionUtils(), object, row->description, value);
        return false;
    }
    row->read(object, value);
    return true;
}

template <class Object, std::size_t Properties>
bool putPropertyOf(const PropertyRow<Object> (&properties)[Properties], Object& object, FourCharID id,
    const VxCore::Variant& value)
{
    const auto row = std::ranges::find(properties, id, [](const auto& row) { return row.description.id; });
    if (row == std::end(properties) || !row->write)
        return false;
    row->write(object, value);
    return true;
}

// The class's own table: its properties and then its methods.
template <class Object, std::size_t Properties>
constexpr auto membersOf(const PropertyRow<Object> (&properties)[Properties])
{
    std::array<MemberDescription, Properties> members;
    std::ranges::transform(properties, members.begin(), &PropertyRow<Object>::description);
    return members;
}
template <class Object, std::size_t Properties, std::size_t Methods>
constexpr auto membersOf(
    const PropertyRow<Object> (&properties)[Properties], const MethodRow<Object> (&methods)[Methods])
{
    std::array<MemberDescription, Properties + Methods> members;
    const auto place = std::ranges::copy(membersOf(properties), members.begin()).out;
    std::ranges::transform(methods, place, &MethodRow<Object>::description);
    return members;
}

}
