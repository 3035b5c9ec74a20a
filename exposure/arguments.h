#pragma once

#include "exposure/enum_objects.h"
#include "exposure/proxy_base.h"
#include "exposure/unit_values.h"
#include "hostactions/error_codes.h"
#include "standins/engine/array.h"
#include <optional>

// What scripts hand over, as native values. One line reads an argument or a written property:
//     Plexa::StringArg name(arguments, 0);
//     Plexa::BoolArg intoSelection(arguments, 1, Plexa::kOptional);
//     rename(Plexa::StringArg(value).value());
// A value of the wrong type raises the error that names the type, and the argument.
namespace Plexa {

enum Need : bool { kRequired, kOptional };

// Stands for a value that is no argument but was written to a property.
constexpr uint32_t kNoArgument = 0xFFFFFFFF;

[[noreturn]] void throwArgumentError(uint32_t index, int code);
// Error 1200 for an object of another class.
[[noreturn]] void throwWrongClass(uint32_t index, ClassNumber expected);

// Error 1220 for a null in the place of an object.
[[noreturn]] void throwMissingObject(ClassNumber expected);
template <class T> T& requireObject(T* object)
{
    if (!object)
        throwMissingObject(T::kClassNumber);
    return *object;
}

// An argument that was not given, or is undefined or null.
bool isArgumentMissing(const VxCore::BasicArray& arguments, uint32_t index);

// A copy in which every script array has become an engine array.
VxCore::Variant flattenScriptArray(const VxCore::Variant& value);

// Each converts a value or answers the code of the error that says what was expected.
int convert(const VxCore::Variant& value, bool& result);
int convert(const VxCore::Variant& value, int32_t& result);
int convert(const VxCore::Variant& value, int64_t& result);
int convert(const VxCore::Variant& value, double& result);
int convert(const VxCore::Variant& value, VxCore::String& result);
int convert(const VxCore::Variant& value, VxCore::FileSpec& result);
int convert(const VxCore::Variant& value, VxCore::Array& result);
int convert(const VxCore::Variant& value, VxCore::Point& result);
int convert(const VxCore::Variant& value, VxCore::Rect& result);
int convert(const VxCore::Variant& value, VxCore::UnitValue& result);
int convert(const VxCore::Variant& value, UnitPoint& result);
int convert(const VxCore::Variant& value, UnitRect& result);
int convertEnumValue(const VxCore::Variant& value, FourCharID typeID, int32_t& number);
template <ScriptEnum E> int convert(const VxCore::Variant& value, E& result)
{
    int32_t number = 0;
    int code = convertEnumValue(value, kEnumTypeID<E>, number);
    result = static_cast<E>(number);
    return code;
}

[[noreturn]] void throwMissingValue();

// Errors 1240 and 1239 for a number that is too small or too large.
void requireRange(double number, double minimum, double maximum);
void requireRangeOf(const MemberDescription& member, double number);

// A converted value, or nothing when an optional one is missing.
template <class T> class Argument
{
public:
    Argument(const VxCore::BasicArray& arguments, uint32_t index, Need need = kRequired)
    {
        if (!isArgumentMissing(arguments, index))
            assign(arguments[index], index);
        else if (need == kRequired)
            throwArgumentError(index, Fault::RequiredValueMissing);
    }
    explicit Argument(const VxCore::Variant& written) { assign(written, kNoArgument); }

    bool isMissing() const { return !m_value; }
    const T* get() const { return m_value ? &*m_value : nullptr; }
    T valueOr(T other) const { return m_value.value_or(std::move(other)); }
    // Error 1200 when missing.
    const T& value() const
    {
        if (!m_value)
            throwMissingValue();
        return *m_value;
    }

private:
    void assign(const VxCore::Variant& value, uint32_t index)
    {
        if (int code = convert(value, m_value.emplace()))
            throwArgumentError(index, code);
    }

    std::optional<T> m_value;
};

using BoolArg = Argument<bool>;
using IntegerArg = Argument<int32_t>;
using LargeIntegerArg = Argument<int64_t>;
using DoubleArg = Argument<double>;
using StringArg = Argument<VxCore::String>;
using FileSpecArg = Argument<VxCore::FileSpec>;
using ArrayArg = Argument<VxCore::Array>;
using PointArg = Argument<VxCore::Point>;
using RectArg = Argument<VxCore::Rect>;
using UnitValueArg = Argument<VxCore::UnitValue>;
using UnitPointArg = Argument<UnitPoint>;
using UnitRectArg = Argument<UnitRect>;

// An enumeration value: Plexa::EnumArg<Direction> direction(arguments, 0);
template <ScriptEnum E> using EnumArg = Argument<E>;

// Any value as it is; null counts as given.
class VariantArg
{
public:
    VariantArg(const VxCore::BasicArray& arguments, uint32_t index, Need need = kRequired);

    const VxCore::Variant* get() const { return m_value; }

private:
    const VxCore::Variant* m_value;
};

// Null for a null, and for an undefined that is optional.
VxCore::LiveObject* convertObject(const VxCore::Variant& value, uint32_t index, Need need);

// An object of one class: Plexa::ObjectArg<CLxDocument> target(arguments, 0, Plexa::kOptional);
// Null is accepted and gives no object.
template <class T> class ObjectArg
{
public:
    ObjectArg(const VxCore::BasicArray& arguments, uint32_t index, Need need = kRequired)
        : ObjectArg(arguments[index], index, need)
    {
    }
    explicit ObjectArg(const VxCore::Variant& written)
        : ObjectArg(written, kNoArgument, kRequired)
    {
    }

    const LiveRef<T>& value() const { return m_object; }
    T* get() const { return m_object.get(); }
    T* operator->() const { return m_object.get(); }
    explicit operator bool() const { return bool(m_object); }

private:
    ObjectArg(const VxCore::Variant& value, uint32_t index, Need need)
    {
        VxCore::LiveObject* object = convertObject(value, index, need);
        m_object = liveCast<T>(object);
        if (object && !m_object)
            throwWrongClass(index, T::kClassNumber);
    }

    LiveRef<T> m_object;
};

}
