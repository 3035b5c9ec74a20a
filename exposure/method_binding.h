#pragma once

#include "exposure/arguments.h"
#include "exposure/script_class.h"
#include <functional>
#include <tuple>

// Lets C++ functions answer for methods of scripts. A row holds the method's description and the function;
// the function's parameters say what the arguments have to be, and its result becomes the method's:
//     void CLxApplication::doAction(const VxCore::String& action, const VxCore::String& set);
//     { method("doAction", 'DoAc', kActionParameters), bind<&CLxApplication::doAction> },
// A std::optional is an argument that may be missing; a pointer is a script object, and null for null.
namespace Plexa {

template <class Object> using MethodFunction = void (*)(Object&, const VxCore::BasicArray&, VxCore::Variant&);

template <class Object> struct MethodRow
{
    MemberDescription description;
    // Null for a method that the class has by name only.
    MethodFunction<Object> function = nullptr;

    constexpr bool isAnswered() const { return function; }
};

template <class Object>
inline constexpr RowFunctions kRowFunctions<MethodRow<Object>> = {
    .call =
        [](const void* row, VxCore::LiveObject& object, const VxCore::BasicArray& arguments,
            VxCore::Variant& result) {
            static_cast<const MethodRow<Object>*>(row)->function(
                RowTarget<Object>::of(object), arguments, result);
            return true;
        },
};

// How the argument for a parameter of type T is read and kept during the call.
template <class T> struct ParameterValue
{
    ParameterValue(const VxCore::BasicArray& arguments, uint32_t index)
        : argument(arguments, index)
    {
    }
    const T& get() const { return argument.value(); }

    Argument<T> argument;
};

template <class T> struct ParameterValue<std::optional<T>>
{
    ParameterValue(const VxCore::BasicArray& arguments, uint32_t index)
    {
        if (!isArgumentMissing(arguments, index))
            value = ParameterValue<T>(arguments, index).get();
    }
    const std::optional<T>& get() const { return value; }

    std::optional<T> value;
};

template <class T> struct ParameterValue<T*>
{
    ParameterValue(const VxCore::BasicArray& arguments, uint32_t index)
        : object(arguments, index)
    {
    }
    T* get() const { return object.get(); }

    ObjectArg<T> object;
};

// An object of any class, which the function judges itself; null also for a value that is no object.
template <> struct ParameterValue<VxCore::LiveObject*>
{
    ParameterValue(const VxCore::BasicArray& arguments, uint32_t index)
        : value(arguments, index)
    {
    }
    VxCore::LiveObject* get() const { return value.get()->getLiveObject(); }

    VariantArg value;
};

// Here null counts as given.
template <class T> struct ParameterValue<std::optional<T*>>
{
    ParameterValue(const VxCore::BasicArray& arguments, uint32_t index)
        : object(arguments, index, kOptional)
        , isGiven(!arguments[index].isUndefined())
    {
    }
    std::optional<T*> get() const { return isGiven ? std::optional(object.get()) : std::nullopt; }

    ObjectArg<T> object;
    bool isGiven;
};

// Ids reach scripts as signed numbers and come back so.
template <> struct ParameterValue<uint32_t>
{
    ParameterValue(const VxCore::BasicArray& arguments, uint32_t index)
        : id(static_cast<uint32_t>(IntegerArg(arguments, index).value()))
    {
    }
    uint32_t get() const { return id; }

    uint32_t id;
};

template <class T> void putResult(VxCore::Variant& out, T&& result)
{
    using Result = std::remove_cvref_t<T>;
    if constexpr (ScriptEnum<Result>)
        setEnumValue(result, out);
    else if constexpr (std::is_same_v<Result, uint32_t>)
        out = static_cast<int32_t>(result);
    else
        out = std::forward<T>(result);
}

// Calls a function with the arguments as values of its parameters. Value says how one is read and kept, such
// as ParameterValue.
template <template <class> class Value, class Result, class... Parameters> struct TypedCall
{
    template <class Function, class Object>
    static void run(
        Function function, Object& object, const VxCore::BasicArray& arguments, VxCore::Variant& result)
    {
        run(function, object, arguments, result, std::index_sequence_for<Parameters...>());
    }

private:
    template <class Function, class Object, std::size_t... Index>
    static void run(Function function, Object& object, const VxCore::BasicArray& arguments,
        VxCore::Variant& result, std::index_sequence<Index...>)
    {
        // Braces keep the order: the first wrong argument is the one that is reported.
        std::tuple<Value<std::remove_cvref_t<Parameters>>...> values { Value<std::remove_cvref_t<Parameters>>(
            arguments, Index)... };
        if constexpr (std::is_void_v<Result>)
            std::invoke(function, object, std::get<Index>(values).get()...);
        else
            putResult(result, std::invoke(function, object, std::get<Index>(values).get()...));
    }
};

template <template <class> class Value, class Class, class Result, class... Parameters>
TypedCall<Value, Result, Parameters...> typedCallOf(Result (Class::*)(Parameters...));
template <template <class> class Value, class Class, class Result, class... Parameters>
TypedCall<Value, Result, Parameters...> typedCallOf(Result (Class::*)(Parameters...) const);
template <template <class> class Value, class Class, class Result, class... Parameters>
TypedCall<Value, Result, Parameters...> typedCallOf(Result (*)(Class&, Parameters...));

template <auto Function, class Object>
void bind(Object& object, const VxCore::BasicArray& arguments, VxCore::Variant& result)
{
    decltype(typedCallOf<ParameterValue>(Function))::run(Function, object, arguments, result);
}

}
