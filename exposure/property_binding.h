#pragma once

#include "exposure/host_members.h"
#include "exposure/method_binding.h"

// Lets C++ functions answer for properties of scripts, as method_binding.h does for methods:
//     { property("mode", 'OMde', Kind::ReadOnly, 'enum', 'e080'), reading<&CLxDocument::getMode> },
// A row with a host key needs no function for reading.
namespace Plexa {

template <class Object> struct PropertyRow
{
    MemberDescription description;
    void (*read)(Object&, VxCore::Variant&) = nullptr;
    void (*write)(Object&, const VxCore::Variant&) = nullptr;

    constexpr bool isAnswered() const { return read || write || description.hostKey.isGiven(); }
};

template <class Object>
inline constexpr RowFunctions kRowFunctions<PropertyRow<Object>> = {
    .read =
        [](const void* row, VxCore::LiveObject& object, VxCore::Variant& value) {
            const auto& property = *static_cast<const PropertyRow<Object>*>(row);
            Object& target = RowTarget<Object>::of(object);
            if (property.read)
                property.read(target, value);
            else if constexpr (std::is_base_of_v<CLxTargetGenerator, Object>)
                return readHostMember(CLxActionUtils(), target, property.description, value);
            return property.read != nullptr;
        },
    .write =
        [](const void* row, VxCore::LiveObject& object, const VxCore::Variant& value) {
            const auto& property = *static_cast<const PropertyRow<Object>*>(row);
            if (property.write)
                property.write(RowTarget<Object>::of(object), value);
            return property.write != nullptr;
        },
};

template <auto Getter, class Object> void reading(Object& object, VxCore::Variant& value)
{
    if constexpr (std::is_same_v<std::invoke_result_t<decltype(Getter), Object&>, UnitPoint>) {
        UnitPointResult result(value);
        result.point = std::invoke(Getter, object);
        result.commit();
    } else {
        putResult(value, std::invoke(Getter, object));
    }
}

template <class Class, class Parameter>
std::remove_cvref_t<Parameter> parameterOf(void (Class::*)(Parameter));

// Without a value it is the error for a value of the wrong type. Null is an object that the setter judges.
template <auto Setter, class Object> void writingOrTypeError(Object& object, const VxCore::Variant& value)
{
    using Parameter = decltype(parameterOf(Setter));
    if constexpr (std::is_pointer_v<Parameter>)
        std::invoke(
            Setter, object, ObjectArg<std::remove_const_t<std::remove_pointer_t<Parameter>>>(value).get());
    else
        std::invoke(Setter, object, Argument<Parameter>(value).value());
}

// Without a value it is error 1200, except for numbers.
template <auto Setter, class Object> void writingOrInternalError(Object& object, const VxCore::Variant& value)
{
    using Parameter = decltype(parameterOf(Setter));
    if (!std::is_floating_point_v<
            Parameter> && (std::is_pointer_v<Parameter> ? value.isUndefined() : value.isMissing()))
        throwMissingValue();
    writingOrTypeError<Setter>(object, value);
}

}
